#include "rooms/ScoreAttackArenaController.h"

#include "api/CommonUtil.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalTowerArcanaPickDialog.h"
#include "core/wordings/market.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "field/AttackCollisionManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "net/messages/BattleRoyalMatch.h"
#include "rooms/ScoreAttackArenaCountPanel.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIManager.h"

Task ScoreAttackArenaController::Create(PvpRoomDetailInfo roomInfo) {
  const ScoreAttackArenaElement* element = gr().scoreAttackArenaData.Find(roomInfo.any_master_id);
  if (!element) co_return;
  Ref room = SceneObject::Create("ScoreAttackArenaController")->Add<ScoreAttackArenaController>();
  room->myRoomDetailInfo = roomInfo;
  room->arenaElement = element;
  for (auto* monster : gr().fieldMonsterData.Find(element->fieldNo)) {
    room->mobCounts[monster->popGroupNo] += monster->spawnCount;
    room->lastWave = std::max(room->lastWave, monster->popGroupNo);
  }
  if (SecondsLeft(roomInfo) > 0) {
    room->state = PvState::Waiting;
    room->SetCountTime(roomInfo.getTime, roomInfo.waitTime_sec);
  } else {
    room->state = PvState::Playing;
    room->SetCountTime(roomInfo.getTime, roomInfo.waitTime_sec + static_cast<double>(roomInfo.duration_sec));
    room->countDownDisped = true;
    NetManager::inst->ClearInfoReqRetryWaitList();
  }
  TellServer(ScoreAttackArenaGetInfoRequestPacket());
  TellServer(PvPvEBattleRoyalObjectDataRequestPacket());
  co_await Until([room] { return !room || room->info; });
  if (room && room->info->field_state == ScoreAttackArenaFieldState::Ended) room->SkipToResult();
}

std::string ScoreAttackArenaController::GetCountTimeText(float in_time) const {
  return in_time > 100'000'000 ? "∞" : GetCountTimeMillisecondsText(std::max(in_time, 0.f), false);
}

int32_t ScoreAttackArenaController::GetTeamType(int32_t playerNo) const {
  PlayerController& player = *PlayerController::inst;
  return playerNo == player.playerNo ? static_cast<int32_t>(player.teamType) : 0;
}

std::optional<std::pair<ServerApiResult, int32_t>> ScoreAttackArenaController::PotionAnswer(
    const PacketPtr& packet) const {
  auto answer = MessageIn<ScoreAttackArenaPotionUseResponsePacket>(packet);
  if (!answer) return {};
  return std::pair(answer->result, answer->potion_num);
}

// --- waves

void ScoreAttackArenaController::OnUpdatePlayerInfo(const ScoreAttackArenaGetInfoResponsePacket& packet) {
  using FieldState = ScoreAttackArenaFieldState;
  if (countPanel) countPanel->UpdatePlayerData(packet);
  OnUpdatePotionCount(packet.potion_num);
  ShowPouch();
  bool isNew = !info || info->now_wave_no != packet.now_wave_no || info->field_state != packet.field_state;
  info = packet;
  if (!isNew) return;
  if (packet.field_state == FieldState::EntryWait) return PickArcana();
  if (packet.field_state == FieldState::Ready || packet.field_state == FieldState::Started) {
    DeleteDialog(DialogType::WAVE_Arcana);
  }
  if (packet.field_state == FieldState::Started) OnWaveStart(packet);
}

void ScoreAttackArenaController::OnWaveStart(const ScoreAttackArenaGetInfoResponsePacket& packet) {
  currentWaveScore = pastWaveScoreSum = 0;
  for (auto& wave : packet.wave_score_list) pastWaveScoreSum += wave.wave_score;
  ClearFight();
  countDownDisped = false;
  BattleStartUICreate();
}

void ScoreAttackArenaController::PickArcana() {
  CreateDialog(DialogType::WAVE_Arcana, [this] {
    auto picked = [count = 0]() mutable {
      if (++count != 3) return;
      TellServer(PvPvEBattleRoyalSetPreparationStatusRequestPacket{PvPvEBattleRoyalPreparationStatus_prepared});
    };
    return PvPvEBattleRoyalTowerArcanaPickDialog::Create(picked, this);
  });
}

void ScoreAttackArenaController::OnScoreAdd(int32_t wave, int64_t value) {
  if (info && wave == info->now_wave_no) currentWaveScore = value;
}

// --- states

void ScoreAttackArenaController::RoomInfoUpdate(const PvpRoomDetailInfo& detail) {
  ArenaController::RoomInfoUpdate(detail);
  if (state != PvState::Playing) return;
  SetCountTime(detail.getTime, detail.waitTime_sec + static_cast<double>(detail.duration_sec));
}

void ScoreAttackArenaController::WaitingStateExec() {
  CountUICreate();
  CountDown();
  CountDownEffectExec();
}

IArenaRoomCountPanel* ScoreAttackArenaController::MakeCountPanel() {
  auto* panel = ScoreAttackArenaCountPanel::Create(this);
  if (info) panel->UpdatePlayerData(*info);
  return panel;
}

void ScoreAttackArenaController::OnRevive(SeatNo seatNo) {
  if (seatNo == PlayerController::inst->seatId && state == PvState::Playing) UIManager::MainUIVisible(true);
}

// --- the end

SceneObject* ScoreAttackArenaController::ShowScore() {
  std::string key = fmt::format("HIGHSCORE{}", arenaElement->id);
  int64_t score = info ? info->total_score : 0, before = CommonUtil::GetLong(key), best = std::max(score, before);
  bool isRecord = before < score;
  if (isRecord) CommonUtil::SetLong(key, best);
  std::string message = Format("<align=left>{0}:<size=150%>{1,20:N0}</size>\n\n{2}:<size=150%>{3,20:N0}</size> ",
                               Say("TrialUI1"), score, Say("TrialUI2"), best) +
                        (isRecord ? "<color=red>new</color>" : "   .");
  return &OkDialog::Create({}, {Say(Text::Common_Result), message})->object();
}

Task ScoreAttackArenaController::ResultDisp() {
  LeaveBattle();
  co_await Seconds(1);
  DeleteDialog(DialogType::Exit);
  DeleteDialog(DialogType::WAVE_Arcana);
  co_await Until([this] { return dialogQueues.empty(); });
  co_await Gone(Ref(ShowScore()));
  co_await ShowOutcome();
}
