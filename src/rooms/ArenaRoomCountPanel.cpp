#include "rooms/ArenaRoomCountPanel.h"

#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/ChatBaloon.h"
#include "hud/OverheadPanelFPC.h"
#include "hud/StatusBar.h"
#include "net/NetManager.h"
#include "rooms/ArenaRoomController.h"
#include "rooms/SmallPanels.h"
#include "social/ChatDatas.h"
#include "ui/framework/UIUtil.h"

void ArenaRoomCountPanel::Widgets(Template& t) {
  t.list(_memberStatuses, "_memberStatuses", 2);
  t.list(_enemyStatuses, "_enemyStatuses", 3);
  t.list(_memberChat, "_memberChat", 2);
  t(_preparationCountText, "_preparationCountText");
  t.optional(_preparationCountRoot, "_preparationCountRoot");
  t(_timer, "_timer");
}

ArenaRoomCountPanel* ArenaRoomCountPanel::Create(ArenaRoomController* controller) {
  auto* panel = UIUtil::CreateUI<ArenaRoomCountPanel>(resourcePath);
  panel->controller = controller;
  if (!panel->_preparationCountRoot) panel->_preparationCountRoot = panel->_preparationCountText->object().parent();
  for (auto* bars : {&panel->_memberStatuses, &panel->_enemyStatuses}) {
    for (auto& bar : *bars) bar->object().active(false);
  }
  GameSystem::inst->chatDatas->onLogAdded.Add(panel, [panel](const ChatElement& line) { panel->OnChatReveive(line); });
  NetManager::inst->onPlayerHpUpdate.Add(
      panel, [panel](int32_t playerNo, int32_t hpPer) { panel->OnHpUpdate(playerNo, hpPer); });
  return panel;
}

// --- time and readiness

void ArenaRoomCountPanel::OnUpdate() {
  if (!controller || !IsOnline()) return;
  _timer->text(TimerText());
  ShowPrepared();
}

std::string ArenaRoomCountPanel::TimerText() const {
  auto& round = controller->roundInfo();
  if (round.now_round < 1) return "--:--";
  float seconds = 0;
  if (round.round_state == ArenaRoundState::Fighting) seconds = static_cast<float>(controller->GetCountTime());
  if (round.round_state == ArenaRoundState::Ready) {
    seconds = std::chrono::duration<float>(round.round_end_time - round.round_start_time).count();
  }
  return controller->GetCountTimeText(seconds);
}

void ArenaRoomCountPanel::OnUpdatePreparationCompleteCount(int32_t count, int32_t max) {
  prepareCompleteCount = count;
  prepareCompleteMax = max;
}

void ArenaRoomCountPanel::ShowPrepared() {
  _preparationCountRoot->active(prepareCompleteMax > 0);
  if (prepareCompleteMax > 0) _preparationCountText->text(ReadinessText(prepareCompleteCount, prepareCompleteMax));
}

// --- the players

void ArenaRoomCountPanel::UpdatePlayerDatas(const std::vector<ArenaPlayerInfo>& datas) {
  for (auto& data : datas) UpdatePlayerData(data);
}

void ArenaRoomCountPanel::UpdatePlayerData(const ArenaPlayerInfo& data) {
  PlayerController& own = *PlayerController::inst;
  if (data.character_no == own.playerNo) return;
  bool isAlly = data.team_type == static_cast<int32_t>(own.teamType);
  auto& bars = isAlly ? _memberStatuses : _enemyStatuses;
  auto found = std::ranges::find(bars, data.character_no, [](auto& bar) { return bar->playerNo; });
  if (found == bars.end()) found = std::ranges::find(bars, 0, [](auto& bar) { return bar->playerNo; });
  if (found == bars.end()) return;
  ArenaStatusBar& bar = **found;
  bar.playerNo = data.character_no;
  bar.nameText->text(data.character_name);
  StatusBar::ShowWeapon(*bar.weaponImage, data.weapon_sub_type);
  UpdateHP(bar, data.hp_per, isAlly);
  bar.object().active(true);
}

void ArenaRoomCountPanel::UpdateHP(ArenaStatusBar& statusBar, int32_t hpPer, bool isAlly) {
  StatusBar::ShowHp(*statusBar.hpImage, static_cast<float>(hpPer) / 100, hpPer < 1, statusBar.hpWarning);
  if (!isAlly) statusBar.hpImage->color(StatusBar::hpColor25);
  UIExtension::CanvasGroup(statusBar.object()).alpha(hpPer < 1 ? 0.5f : 1);
}

void ArenaRoomCountPanel::OnHpUpdate(int32_t playerNo, int32_t hpPer) {
  for (auto* bars : {&_memberStatuses, &_enemyStatuses}) {
    auto found = std::ranges::find(*bars, playerNo, [](auto& bar) { return bar->playerNo; });
    if (found != bars->end()) return UpdateHP(**found, hpPer, bars == &_memberStatuses);
  }
}

void ArenaRoomCountPanel::OnChatReveive(const ChatElement& element) {
  if (!element.chat_type || element.chat_type->type != ChatType::TEAM) return;
  if (element.character_id == PlayerController::inst->playerNo) {
    return PlayerController::inst->overheadPanel->AddChatMessage(element);
  }
  if (GameSystem::isPvPPreparation()) return;
  for (size_t i = 0; i < std::min(_memberStatuses.size(), _memberChat.size()); ++i) {
    if (_memberStatuses[i]->playerNo != element.character_id) continue;
    ChatBaloon::Create(*_memberChat[i], element.message, true);
  }
}

SceneObject* ArenaRoomCountPanel::GetTutorialFocusObject(FocusObjectType type) {
  if (type == FocusObjectType::MainUI_MemberStatus) return _memberStatuses[0]->object().parent();
  return type == FocusObjectType::MainUI_Timer ? _timer->object().parent() : nullptr;
}
