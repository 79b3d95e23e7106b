#include "rooms/ArenaRoomController.h"

#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalPreparationController.h"
#include "battleroyale/PvPvEWatchingController.h"
#include "core/Collections.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "field/AttackCollisionManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "net/messages/BattleRoyalMatch.h"
#include "rooms/ArenaRoomCountPanel.h"
#include "rooms/ArenaRoomResult.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/Toast.h"

namespace {

double SecondsUntil(DateTime moment) {
  return std::chrono::duration<double>(moment - SceneManager::serverTimeManager->EmulationTime()).count();
}

}  // namespace

Task ArenaRoomController::Create(PvpRoomDetailInfo roomInfo) {
  const ArenaFieldElement* element = gr().arenaFieldData.Find(roomInfo.any_master_id);
  if (!element) co_return;
  Ref room = SceneObject::Create("ArenaRoomController")->Add<ArenaRoomController>();
  room->myRoomDetailInfo = roomInfo;
  room->arenaElement = element;
  room->countDownDisped = true;
  if (SecondsLeft(roomInfo) > 0) {
    room->state = PvState::Waiting;
    room->SetCountTime(roomInfo.getTime, roomInfo.waitTime_sec);
  } else {
    room->state = PvState::Playing;
    room->preparationsComplete = true;
    NetManager::inst->ClearInfoReqRetryWaitList();
  }
  room->SetConsistentTime(roomInfo.getTime, roomInfo.waitTime_sec + static_cast<double>(roomInfo.duration_sec));
  TellServer(ArenaPlayerInfoRequestPacket());
  TellServer(ArenaRoundInfoRequestPacket());
  TellServer(PvPvEBattleRoyalObjectDataRequestPacket());
  co_await Until([room] { return !room || room->recievePlayerDataList; });
  if (room && !room->IsPlaying(PlayerController::inst->playerNo)) room->SkipToResult();
}

// --- players

const ArenaPlayerInfo* ArenaRoomController::FindPlayer(int32_t character_no) const {
  return FindIn(playerDataList, character_no, &ArenaPlayerInfo::character_no);
}
bool ArenaRoomController::IsPlaying(int32_t character_no) const {
  auto* player = FindPlayer(character_no);
  return player && !player->is_disconnected_player;
}
int32_t ArenaRoomController::WeaponCategory(int32_t character_no) const {
  auto* player = FindPlayer(character_no);
  return player ? player->weapon_sub_type : 0;
}
int32_t ArenaRoomController::GetTeamType(int32_t playerNo) const {
  auto* player = FindPlayer(playerNo);
  return player ? player->team_type : 0;
}

void ArenaRoomController::OnUpdatePlayerInfo(const ArenaPlayerInfoResponsePacket& packet) {
  recievePlayerDataList = true;
  playerDataList = packet.arena_player_info_list;
  if (countPanel) countPanel->UpdatePlayerDatas(playerDataList);
  if (auto* own = FindPlayer(PlayerController::inst->playerNo)) ShowOwnPotions(*own);
}

void ArenaRoomController::OnUpdatePlayerInfo(const ArenaPlayerInfo& info) {
  auto known = std::ranges::find(playerDataList, info.character_no, &ArenaPlayerInfo::character_no);
  if (known == playerDataList.end()) {
    playerDataList.push_back(info);
  } else {
    *known = info;
  }
  if (countPanel) countPanel->UpdatePlayerData(info);
  if (info.character_no == PlayerController::inst->playerNo) ShowOwnPotions(info);
}

void ArenaRoomController::ShowOwnPotions(const ArenaPlayerInfo& info) {
  OnUpdatePotionCount(info.potion_num);
  ShowPouch();
}

std::optional<std::pair<ServerApiResult, int32_t>> ArenaRoomController::PotionAnswer(const PacketPtr& packet) const {
  auto answer = MessageIn<ArenaPotionUseResponsePacket>(packet);
  if (!answer) return {};
  return std::pair(answer->result, answer->potion_num);
}

// --- before the battle

void ArenaRoomController::WaitingStateExec() {
  CountUICreate();
  CreatePreparationUI();
  CountDown();
  if (countPanel && GetCountTimeRaw() <= countDownEmotionStartTime())
    countPanel->OnUpdatePreparationCompleteCount(0, 0);
  CountDownEffectExec();
}

void ArenaRoomController::CreatePreparationUI() {
  if (preparationsComplete || _inPreparation) return;
  _inPreparation = true;
  auto closed = [room = Ref(this)] {
    if (!room) return;
    room->preparationController = nullptr;
    room->_inPreparation = false;
    room->preparationsComplete = true;
  };
  auto* opened = PvPvEBattleRoyalPreparationController::Create(closed, nullptr, true);
  if (_inPreparation) preparationController = opened;
}

void ArenaRoomController::OnReceiveEquipAndSkillChange(
    const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket& packet) {
  if (preparationController) preparationController->OnReceiveEquipAndSkillChange(packet);
}

void ArenaRoomController::OnReceivePreparationStatusChange(
    const PvPvEBattleRoyalPreparationStatusDataResponsePacket& packet) {
  preparationsCompleteCount =
      static_cast<int32_t>(std::ranges::count(packet.status_array, PvPvEBattleRoyalPreparationStatus_prepared));
  if (countPanel && state == PvState::Waiting && static_cast<float>(GetCountTime()) > countDownEmotionStartTime()) {
    countPanel->OnUpdatePreparationCompleteCount(preparationsCompleteCount, arenaElement->startPlayerNumMax);
  }
  if (preparationController) preparationController->OnReceivePreparationStatusChange(packet);
}

void ArenaRoomController::RoomInfoUpdate(const PvpRoomDetailInfo& info) {
  ArenaController::RoomInfoUpdate(info);
  SetConsistentTime(info.getTime, info.waitTime_sec + static_cast<double>(info.duration_sec));
}

void ArenaRoomController::SetConsistentTime(double getTime, double remainSec) {
  consistentGetTime = getTime;
  consistentRemainSec = remainSec;
}
float ArenaRoomController::GetConsistentTimeRaw() const {
  return static_cast<float>(consistentRemainSec - (frameClock.realTime - consistentGetTime));
}

IArenaRoomCountPanel* ArenaRoomController::MakeCountPanel() {
  auto* panel = ArenaRoomCountPanel::Create(this);
  panel->UpdatePlayerDatas(playerDataList);
  return panel;
}

// --- the rounds

void ArenaRoomController::OnBattleStart() {
  SetConsistentTime(frameClock.realTime, myRoomDetailInfo.duration_sec);
  CountUICreate();
  if (countPanel) countPanel->OnUpdatePreparationCompleteCount(0, 0);
  ClearFight();
}

void ArenaRoomController::OnUpdateArenaRound(const ArenaRoundInfoResponsePacket& packet) {
  if (!isUpToPlaying()) return;
  arenaRoundInfo = packet.arena_round_info;
  arenaTeamList = packet.arena_team_info_list.value_or(std::vector<ArenaTeamInfo>());
  if (countPanel) {
    countPanel->UpdateRoundData(arenaRoundInfo);
    countPanel->UpdateTeamData(arenaTeamList);
  }
  if (arenaRoundInfo.is_invalid_battle) {
    StartTask(InvalidMatchExec());
    return;
  }
  bool isReady = arenaRoundInfo.round_state == ArenaRoundState::Ready;
  if (arenaRoundInfo.round_state == ArenaRoundState::Fighting) BattleStartUICreate();
  SceneManager::invalidGamePlay(arenaRoundInfo.round_state != ArenaRoundState::Fighting);
  countDownDisped = !isReady;
  if (isReady) nextPlayerDataGetTime = 0;
  if (arenaRoundInfo.round_state == ArenaRoundState::Finished) EndRound();
  SetCountTime(frameClock.realTime,
               SecondsUntil(isReady ? arenaRoundInfo.round_start_time : arenaRoundInfo.round_end_time));
}

void ArenaRoomController::EndRound() {
  ShortCutManager::m_inst->AllButtonCancel();
  ClearFight();
  for (auto& other : OPCManager::inst->opcList()) {
    if (other) other->attackCollisionManager->Dispose();
  }
  EndWatching();
}

Task ArenaRoomController::InvalidMatchExec() {
  state = PvState::Result;
  Toast(Text::DPvPvEDungeonUI24);
  SceneManager::invalidGamePlay(true);
  co_await Seconds(3);
  CountUIDelete();
  ExitExec();
}

// --- watching

void ArenaRoomController::StartWatch() {
  if (isWatching() || arenaRoundInfo.round_state != ArenaRoundState::Fighting) return;
  auto players = std::make_shared<ArenaWatchablePlayerDatas>();
  players->UpdateInfo();
  watchingController = PvPvEWatchingController::Create(players);
  UIManager::dungeonPanelActive(true);
}

void ArenaRoomController::EndWatching() {
  if (!watchingController) return;
  watchingController->End();
  watchingController = nullptr;
  UIManager::MainUIVisible(true);
}

void ArenaRoomController::OnRevive(SeatNo seatNo) {
  if (seatNo != PlayerController::inst->seatId || state != PvState::Playing) return;
  EndWatching();
  UIManager::MainUIVisible(true);
}

// --- the end

void ArenaRoomController::OnUpdateRankingResult(const ArenaResultRankingEventPacket& packet) {
  rankingResult = packet;
  if (resultController) resultController->UpdateRanking(packet);
}

Task ArenaRoomController::ResultDisp() {
  EndWatching();
  LeaveBattle();
  co_await ShowOutcome();
}

Task ArenaRoomController::ShowResult() {
  resultController = ArenaRoomResultDialogController::Create(ArenaRoomResultDialog::Create(), *resultResponse,
                                                             rankingResult, *arenaElement);
  double latest = frameClock.realTime + RESULT_DISP_TIME;
  co_await Until([&] { return !resultController || frameClock.realTime >= latest; });
  if (resultController) resultController->Close();
}
