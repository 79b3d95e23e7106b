#include "improvement/EquipUpgradeOkDialog.h"

#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "core/Wordings.h"
#include "core/wordings/improvement.h"
#include "core/wordings/items.h"
#include "core/wordings/widgets.h"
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
  auto rate = [](const Bag& item) { return Say(Text::DBuildStatusRateUI3, item.build_status_rate); };
  auto* dialog =
      UIUtil::CreatePanelUI<EquipUpgradeOkDialog>("UGUI/Dialog/EquipUpgradeOkDialog", CanvasManager::Layer::Dialog);
  dialog->Fill({}, {.title = Say(Text::DBuildStatusRateUI9), .yesText = Say(Text::CloseUI1)});
  dialog->messageText2->text(Say(Text::EquipUogradeResultUI17));
  dialog->itemTitle->text(Say(Text::DBuildStatusRateUI10));
  dialog->costTitle->text(Say(Text::DBuildStatusRateUI2));
  dialog->costMoneyLabel->text(Say(Text::EquipUpgradeItemSelectUI44));
  dialog->costValue->text(CommonUtil::GetColoredAmountText(costMoney) + " " + GameConstants::goldPrefix());
  dialog->costItemName->text(costItem.itemElement()->fullName());
  dialog->costItemIcon->Set(
      ItemCellDispData(costItem), [dialog, costItem](ItemDetailsIcon*) { dialog->itemDetail.Open(costItem); },
      ItemDetailsIcon::_BuildStatusRate);
  ItemCellDispData data(afterItem);
  std::string gained = UIUtil::SetColorTag(UIUtil::ColorTag::buildStatusRate, rate(costItem));
  data.values = {fmt::format("{}: {}⇒{}", Say(Text::ItemDetailUI119_D), rate(baseItem), gained)};
  dialog->itemCell->SetInfo(data, [dialog, afterItem](ItemCell*) { dialog->itemDetail.Open(afterItem); });
  return dialog;
}
