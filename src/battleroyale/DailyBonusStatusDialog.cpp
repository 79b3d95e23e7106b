#include "battleroyale/DailyBonusStatusDialog.h"

#include "app/GameConstants.h"
#include "battleroyale/ApprisalWindow.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/ConstData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "types/UIManagerKind.h"
#include "ui/framework/HelpContentExec.h"
#include "ui/framework/UIUtil.h"

using Dialog = DailyBonusStatusDialog;
using Kind = UIManagerKind;

void Dialog::Widgets(Template& t) {
  DialogBase::Widgets(t);
  t(titleText, "titleText", Title), t(helpButton, "helpButton");
  t(goldTitle, "goldTitle"), t(goldHelpButton, "goldHelpButton"), t(goldText, "goldText");
  t(itemTitle, "itemTitle"), t(itemHelpButton, "itemHelpButton"), t(itemGrid, "itemGrid");
  t(closeButton, "closeButton", Cancel);
}

void Dialog::RegistEvent() {
  for (auto [button, kind] : {std::pair{helpButton.get(), Kind::DAILY_BONUS},
                              {goldHelpButton.get(), Kind::DAILY_BONUS_GOLD},
                              {itemHelpButton.get(), Kind::DAILY_BONUS_ITEM}}) {
    std::string page = gr().contentsData.GetHelpURL(static_cast<int32_t>(kind));
    button->object().active(!page.empty());
    Clicked(button, [page] { HelpContentExec::Create({}, page); });
  }
  Clicked(closeButton.get(), [this] { Close(); });
  Clicked(backgroundButton(), [this] { Close(); });
}

void Dialog::SetTitle(const Ref<Label>& label, Kind kind, const char* rateName) {
  float rate = gr().constData.GetValue(rateName, 0.f);
  label->text(gr().contentsData.GetName(kind) + Format(" +{0:F0}%", rate * 100));
}

Dialog* Dialog::Create(const PvPvEBattleRoyalDailyBonusInfoResponsePacket& packet) {
  auto* dialog = UIUtil::CreatePanelUI<Dialog>("UGUI/Apprisal/DailyBonusStatusDialog", CanvasManager::Layer::SceneUI);
  dialog->SetBackgroundType(BackgroundType::BlurButton);
  dialog->titleText->text(gr().contentsData.GetName(Kind::DAILY_BONUS));
  dialog->SetTitle(dialog->goldTitle, Kind::DAILY_BONUS_GOLD, "GoldBoostGoldRate");
  dialog->SetTitle(dialog->itemTitle, Kind::DAILY_BONUS_ITEM, "ItemBoostRate");
  dialog->goldText->SetText(Say(Text::DApprisalUI32), Format("{0:N0} / {1:N0} {2}", packet.gold_boost_today_amount,
                                                             packet.gold_boost_limit, GameConstants::goldPrefix()));
  for (auto& boost : packet.item_boost_data_list) {
    if (!gr().itemData.Find(boost.item_no)) continue;
    auto* icon = UIUtil::CreateUI<ApprisalDailyBonusItemIcon>(ApprisalDailyBonusItemIcon::resourcePath,
                                                              &dialog->itemGrid->content->object());
    icon->SetData(boost);
    icon->itemIcon->onClick.Add(
        dialog, [dialog, no = boost.item_no](auto*) { dialog->itemDetail.Open(no, dialog->taskBlockGroup); });
  }
  return dialog;
}
