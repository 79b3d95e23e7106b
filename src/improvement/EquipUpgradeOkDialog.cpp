#include "improvement/EquipUpgradeOkDialog.h"

#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "core/Wordings.h"
#include "items/screens/ItemCell.h"
#include "ui/framework/UIUtil.h"

void EquipUpgradeOkDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(itemTitle, "itemTitle"), t(costTitle, "costTitle"), t(costMoneyLabel, "costMoneyLabel"), t(costValue, "costValue");
  t(costItemName, "costItemName"), t(messageText2, "messageText2"), t(itemCell, "itemCell");
  t(costItemIcon, "costItemIcon");
}

EquipUpgradeOkDialog* EquipUpgradeOkDialog::CreateBuildStatusRateSuccessDialog(const Bag& baseItem,
                                                                               const Bag& afterItem, int64_t costMoney,
                                                                               const Bag& costItem) {
  auto word = [](Text key) -> auto& { return Say(key); };
  auto rate = [](const Bag& item) { return Say(Text::DBuildStatusRateUI3, item.build_status_rate); };
  auto* dialog =
      UIUtil::CreatePanelUI<EquipUpgradeOkDialog>("UGUI/Dialog/EquipUpgradeOkDialog", CanvasManager::Layer::Dialog);
  dialog->Fill({}, {.title = word(Text::DBuildStatusRateUI9), .yesText = word(Text::CloseUI1)});
  dialog->messageText2->text(word(Text::EquipUogradeResultUI17));
  dialog->itemTitle->text(word(Text::DBuildStatusRateUI10));
  dialog->costTitle->text(word(Text::DBuildStatusRateUI2));
  dialog->costMoneyLabel->text(word(Text::EquipUpgradeItemSelectUI44));
  dialog->costValue->text(CommonUtil::GetColoredAmountText(costMoney) + " " + GameConstants::goldPrefix());
  dialog->costItemName->text(costItem.itemElement()->fullName());
  dialog->costItemIcon->Set(
      ItemCellDispData(costItem), [dialog, costItem](ItemDetailsIcon*) { dialog->itemDetail.Open(costItem); },
      ItemDetailsIcon::_BuildStatusRate);
  ItemCellDispData data(afterItem);
  std::string gained = UIUtil::SetColorTag(UIUtil::ColorTag::buildStatusRate, rate(costItem));
  data.values = {fmt::format("{}: {}⇒{}", word(Text::ItemDetailUI119_D), rate(baseItem), gained)};
  dialog->itemCell->SetInfo(data, [dialog, afterItem](ItemCell*) { dialog->itemDetail.Open(afterItem); });
  return dialog;
}
