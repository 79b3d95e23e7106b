#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/ArcanaDatas.h"
#include "battleroyale/MyArcanaDatas.h"
#include "battleroyale/PvPvEBattleRoyalCountPanel.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/PvPvEBattleRoyalMessageData.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/IMainUI.h"
#include "net/messages/BattleRoyalItems.h"
#include "resources/EffectManager.h"
#include "resources/UISoundManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/Toast.h"

namespace {

/// Each record takes the place of the one that `isSame` finds, or is new.
template <class T, class Same>
void Merge(std::vector<T>& list, const std::vector<T>& news, Same isSame) {
  for (auto& one : news) {
    auto known = std::ranges::find_if(list, [&](const T& old) { return isSame(old, one); });
    if (known == list.end()) {
      list.push_back(one);
    } else {
      *known = one;
    }
  }
}

void Place(const Ref<EffectController>& area, const PvPvEBattleRoyalEndBossInfo& boss) {
  if (!area) return;
  area->object().position({boss.pos_x, 0, boss.pos_z});
  area->object().localScale({boss.area_size, 1, boss.area_size});
}

}  // namespace

// --- end bosses

void PvPvEBattleRoyalController::OnUpdateEndBossInfo(const PvPvEBattleRoyalEndBossInfoEventPacket& packet) {
  auto isActive = [this] {
    return std::ranges::count(endBossInfoList, false, &PvPvEBattleRoyalEndBossInfo::is_finished) > 0;
  };
  bool wasActive = isActive();
  if (packet.is_send_all) {
    endBossInfoList.clear();
    endBossPlayerInfoList.clear();
    ForgetBossTexts();
    for (auto& [boss, area] : std::exchange(endBossAreaObj, {})) EffectManager::instance()->RemoveEffect(area.get());
  }
  Merge(endBossInfoList, packet.end_boss_info_list,
        [](auto& a, auto& b) { return a.boss_session_no == b.boss_session_no; });
  Merge(endBossPlayerInfoList, packet.player_info_list,
        [](auto& a, auto& b) { return a.boss_session_no == b.boss_session_no && a.character_no == b.character_no; });
  constexpr int32_t bossAppears = 6000;
  if (!wasActive && isActive() && UIManager::inst->mainUI) UIManager::inst->mainUI->ShowGameEventMessage(bossAppears);
  bool bossesChanged = packet.is_send_all || !packet.end_boss_info_list.empty();
  if (bossesChanged || !packet.player_info_list.empty()) {
    PlayerController::inst->UpdateEndBossRanking();
    for (auto& other : OPCManager::inst->opcList()) {
      if (other) other->UpdateEndBossRanking();
    }
    WatchBossAreas();
  }
  if (bossesChanged) MarkBossAreas();
}

/// Counts down for a player who has left a boss's area.
void PvPvEBattleRoyalController::WatchBossAreas() {
  for (auto& info : endBossPlayerInfoList) {
    if (info.character_no != PlayerController::inst->playerNo) continue;
    auto text = outOfCircleTextNos.find(info.boss_session_no);
    bool isLeaving = !info.lost_permission && info.is_outside_area && info.is_inside_area_once;
    if (isLeaving && text == outOfCircleTextNos.end()) {
      double end = frameClock.realTime + info.outside_area_allowed_time / 1000.0;
      outOfCircleTextNos[info.boss_session_no] = InformTextWindow::ShowPersistentText([end] {
        double left = end - frameClock.realTime;
        return left < 0 || PlayerController::inst->isDead ? std::string() : Say(Text::DPvPvEDungeonUI20, left);
      });
    } else if (!isLeaving && text != outOfCircleTextNos.end()) {
      InformTextWindow::DeletePersistentText(text->second);
      outOfCircleTextNos.erase(text);
    }
  }
}

void PvPvEBattleRoyalController::ForgetBossTexts() {
  for (auto& [boss, text] : std::exchange(outOfCircleTextNos, {})) {
    if (InformTextWindow::existInstance()) InformTextWindow::DeletePersistentText(text);
  }
}

void PvPvEBattleRoyalController::MarkBossAreas() {
  for (auto& boss : endBossInfoList) {
    auto area = endBossAreaObj.find(boss.boss_session_no);
    if (area == endBossAreaObj.end()) {
      if (!boss.is_finished) StartTask(CreateBossArea(boss.boss_session_no));
    } else if (boss.is_finished) {
      EffectManager::instance()->RemoveEffect(area->second.get());
      endBossAreaObj.erase(area);
    } else {
      Place(area->second, boss);
    }
  }
}

Task PvPvEBattleRoyalController::CreateBossArea(SeatNo boss) {
  endBossAreaObj[boss] = nullptr;
  auto effect = co_await EffectManager::instance()->StartEffect("END_BOSS_AREA", 10, 0);
  auto area = endBossAreaObj.find(boss);
  if (area == endBossAreaObj.end() || area->second) {  // the boss is gone, or has come back and has one
    EffectManager::instance()->RemoveEffect(effect.get());
    co_return;
  }
  if (!effect) co_return;
  effect->autoDestroy = false;
  area->second = effect;
  auto info = std::ranges::find(endBossInfoList, boss, &PvPvEBattleRoyalEndBossInfo::boss_session_no);
  if (info != endBossInfoList.end()) Place(effect, *info);
}

int32_t PvPvEBattleRoyalController::HighestEndBossRanking(int32_t team_type, int32_t character_no) const {
  int32_t best = 0;
  for (auto& boss : endBossInfoList) {
    if (boss.is_finished) continue;
    auto player = std::ranges::find_if(endBossPlayerInfoList, [&](auto& info) {
      return info.boss_session_no == boss.boss_session_no && info.character_no == character_no;
    });
    if (player == endBossPlayerInfoList.end()) continue;
    if (player->lost_permission) {
      if (!player->is_outside_area && best == 0) best = -1;
      continue;
    }
    auto place = std::ranges::find(boss.damage_ranking, team_type);
    if (place == boss.damage_ranking.end()) continue;
    auto rank = static_cast<int32_t>(place - boss.damage_ranking.begin()) + 1;
    best = best < 1 ? rank : std::min(best, rank);
  }
  return best;
}

bool PvPvEBattleRoyalController::IsTargeting(SeatNo endBossSeatNo) const {
  auto boss = std::ranges::find(endBossInfoList, endBossSeatNo, &PvPvEBattleRoyalEndBossInfo::boss_session_no);
  return boss != endBossInfoList.end() && !boss->is_finished && boss->is_fighting;
}

// --- what else happens

void PvPvEBattleRoyalController::OnDungeonLog(const PvPvEBattleRoyalDungeonLogEventPacket& response) {
  using AnnounceType = PvPvEBattleRoyalInGameEventElement::AnnounceType;
  using UISound = UISoundManager::SoundType;
  auto* event = response.event_type == PvPvEBattleRoyalDungeonLogEventType::InGameEvent
                    ? gr().pvPvEBattleRoyalInGameEventData.Find(response.value1)
                    : nullptr;
  if (event) {
    if (!response.is_finish && isPlayingOrWatching()) {
      UISoundManager::PlaySound(event->announceType == AnnounceType::Guardian ? UISound::DungeonEvent_Guardian
                                                                              : UISound::DungeonEvent);
    }
    if (countPanel) countPanel->OnEventReceive(response.is_finish, *event);
  }
  if (isPlayingOrWatching()) DungeonControllerSuperClass::OnDungeonLog(response);
}

void PvPvEBattleRoyalController::OnUpdateAreaInfo(const PvPvEBattleRoyalAreaInfoEventPacket& packet) {
  if (countPanel) countPanel->OnUpdateAreaInfo(packet);
}

void PvPvEBattleRoyalController::OpenShop(const PvPvEBattleRoyalShopObjectLineupInfoResponsePacket& packet) {
  auto lineup = packet;
  GameSystem::inst->arcanaData->CheckLineup(lineup.lineup);
  if (lineup.lineup.empty()) {
    return Toast(Text::DPvPvEBattleRoyalShop6);
  }
  MainMenuExec::CreateUIManager(
      UIManagerKind::ARCANA_SHOP,
      MainMenuExec::Arguments(lineup, SceneManager::battleRoyalObjectManager->lastInteractShop));
}

void PvPvEBattleRoyalController::OnReceiveEquipAndSkillChange(
    const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket& packet) {
  if (preparationController) preparationController->OnReceiveEquipAndSkillChange(packet);
}

void PvPvEBattleRoyalController::OnReceivePreparationStatusChange(
    const PvPvEBattleRoyalPreparationStatusDataResponsePacket& packet) {
  preparationsCompleteCount =
      static_cast<int32_t>(std::ranges::count(packet.status_array, PvPvEBattleRoyalPreparationStatus_prepared));
  if (countPanel && state == PvState::Waiting && static_cast<float>(GetCountTime()) > countDownEmotionStartTime()) {
    countPanel->OnUpdatePreparationCompleteCount(preparationsCompleteCount, battleRoyalElement->startPlayerNumMax);
  }
  if (preparationController) preparationController->OnReceivePreparationStatusChange(packet);
}

void PvPvEBattleRoyalController::OnPickUpPouchItem(const ItemElement& itemElement, Vector3 position) {
  auto* panel = dynamic_cast<PvPvEBattleRoyalCountPanel*>(countPanel.get());
  if (itemElement.sellPriceGold > 0 && panel) panel->ShowGainedGold(itemElement.sellPriceGold, position);
}
