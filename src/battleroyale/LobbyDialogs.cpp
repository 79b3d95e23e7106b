#include "battleroyale/LobbyDialogs.h"

#include "api/CommonUtil.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "core/Wordings.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "net/messages/BattleRoyalResults.h"
#include "social/PartyManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/FrameWindowSingleView.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"

// --- the hours of ranked matches

void ArenaInfoDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(_timeInfoLabel, "_timeInfoLabel"), t(_timeInfoText, "_timeInfoText"), t(_subMessage, "_subMessage");
}

std::string ArenaInfoDialog::HoursText(const Hours& rankMatchTime) {
  std::string text;
  for (size_t i = 0; i < rankMatchTime.size(); ++i) {
    auto& [from, to] = rankMatchTime[i];
    if (i > 0) text += i % 2 ? " / " : "\n";
    bool allDay = to - from >= std::chrono::minutes(24 * 60 - 1);  // so it is in every time zone
    text += allDay ? "00:00 - 24:00" : DateUtil::GetLocalTimeString(from) + " - " + DateUtil::GetLocalTimeString(to);
  }
  return text;
}

ArenaInfoDialog* ArenaInfoDialog::Create(const Hours& rankMatchTime) {
  auto* dialog = UIUtil::CreatePanelUI<ArenaInfoDialog>("UGUI/Lobby/ArenaInfoDialog", CanvasManager::Layer::Dialog);
  dialog->Fill({}, {.title = Say(Text::DLobbyUI62),
                    .message = Say(Text::DLobbyUI63),
                    .yesText = Say(Text::CloseUI1),
                    .bgType = BackgroundType::BlurButton});
  dialog->_timeInfoLabel->text(Say(Text::DLobbyUI60));
  dialog->_timeInfoText->text(HoursText(rankMatchTime));
  dialog->_subMessage->text(Say(Text::DLobbyUI64));
  return dialog;
}

// --- more entries

void EnterCountRecoverDialog::Widgets(Template& t) {
  YesNoDialog::Widgets(t);
  t(_beforeGemValueText, "_beforeGemValueText"), t(_afterGemValueText, "_afterGemValueText");
  t(_recoverCountRemainText, "_recoverCountRemainText");
}

EnterCountRecoverDialog* EnterCountRecoverDialog::Create(Function<void(bool)> resultAction,
                                                         const PvPvEBattleRoyalEnterCountInfo& enterInfo,
                                                         int32_t recoverCount) {
  auto* group = gr().pvPvEBattleRoyalEnterCountGroupData.Find(enterInfo.enter_count_group_id);
  int32_t most = group ? group->maxRecoverCount : 0, remaining = most - enterInfo.recover_count;
  int64_t gems = GameSystem::inst->gemManager->data.gem, price = group ? recoverCount * group->costGem : 0;
  bool possible = remaining >= 1 && gems >= price;
  auto* dialog = UIUtil::CreatePanelUI<EnterCountRecoverDialog>("UGUI/Lobby/EnterCountRecoverDialog",
                                                                CanvasManager::Layer::Dialog);
  dialog->Fill(std::move(resultAction), {.title = Say(Text::DLobbyUI7),
                                         .message = remaining < 1   ? Say(Text::DLobbyUI21)
                                                    : gems >= price ? Say(Text::DLobbyUI23, price)
                                                                    : Say(Text::DLobbyUI22, price - gems),
                                         .noText = Say(possible ? Text::YesNoUI2 : Text::CloseUI1),
                                         .bgType = BackgroundType::Tint});
  dialog->_yesButton->object().active(possible);
  dialog->_recoverCountRemainText->text(Say(Text::DLobbyUI20, remaining, most));
  dialog->_beforeGemValueText->text(CommonUtil::GetColoredAmountText(gems));
  dialog->_afterGemValueText->text(CommonUtil::GetColoredAmountText(gems - price));
  return dialog;
}

// --- the party's chat

FrameWindowSingleView* LobbyChatContentViewController::Create() {
  auto* view = UIUtil::CreateUI<GuildBulletinBoardContentView>(GuildBulletinBoardContentView::path);
  view->object().Add<LobbyChatContentViewController>();
  auto* window = FrameWindowSingleView::Create(view, {.kind = UIManagerKind::LOBBY_CHAT});
  window->onCloseWindowEvent.Add(window, [] { MainMenuExec::SetNoticeState(UIManagerKind::LOBBY_CHAT, false); });
  return window;
}

Task LobbyChatContentViewController::OnStarted() {
  co_await HomeChatContentViewController::OnStarted();
  PartyManager::inst->onPartyInfoUpdated.Add(this, [this](auto&) { UpdateLocked(); });
}
