#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalTowerArcanaPickDialog.h"
#include "battleroyale/PvPvEBattleRoyalTowerWaveClearDialog.h"
#include "field/AttackCollisionManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/messages/Matching.h"
#include "skills/ShortCutManager.h"

void PvPvEBattleRoyalController::OnUpdateTowerWave(const PvPvEBattleRoyalWaveInfoResponsePacket& packet) {
  towerWaveInfoPacket = packet;
  std::chrono::duration<double> age = SceneManager::serverTimeManager->EmulationTime() - packet.wave_start_time;
  towerWaveStartTime = frameClock.realTime - age.count();
  if (countPanel) countPanel->OnUpdateTowerWave(packet);
  if (PlayerController::inst->isDead || state > PvState::Finish || packet.wave_no < 1 || !packet.wave_cleared) return;
  DeleteDialog(DialogType::Exit);
  waveClear.Stop();
  waveClear = StartTask(StartWaveClear());
}

Task PvPvEBattleRoyalController::StartWaveClear() {
  CreateDialog(DialogType::WAVE_ClearSlowMotion, [] { return SceneObject::Create("SlowMotion"); });
  CreateDialog(DialogType::WAVE_Clear, [this] { return PvPvEBattleRoyalTowerWaveClearDialog::Create({}, this); });
  co_await SlowMotion();
  DeleteDialog(DialogType::WAVE_ClearSlowMotion);
}

void PvPvEBattleRoyalController::OnUpdateTimerInfo(const RoomTimerInfoResponsePacket& responsePacket) {
  DungeonControllerSuperClass::OnUpdateTimerInfo(responsePacket);
  if (!isUpToPlaying() || PlayerController::inst->isDead) return;
  if (isCountStop) return OnTimerStopped();
  DeleteDialog(DialogType::WAVE_Arcana);
  if (state != PvState::Playing) return;
  ClearFight();
  BattleStartUICreate();
}

/// Between two waves the player picks an arcana.
void PvPvEBattleRoyalController::OnTimerStopped() {
  countDownDisped = false;
  DeleteDialog(DialogType::Exit);
  CreateDialog(DialogType::WAVE_Arcana, [this] {
    auto picked = [room = Ref(this)] {
      if (!room) return;
      if (room->isCountStop) room->CountDownEffectCreate(std::min(room->GetCountStopTimeRaw(), 3.f));
      room->countDownDisped = true;
    };
    return PvPvEBattleRoyalTowerArcanaPickDialog::Create(picked, this);
  });
}

void PvPvEBattleRoyalController::OnUpdateClearCondition(
    const PvPvEBattleRoyalClearConditionDataResponsePacket& packet) {
  clearCondition = packet.clear_condition_data;
  if (countPanel) countPanel->OnUpdateClearCondition(clearCondition);
}

void PvPvEBattleRoyalController::PlayContDownEmotion(const WarpInfos& warpInfos) {
  if (!isSoloDungeon()) return DungeonControllerSuperClass::PlayContDownEmotion(warpInfos);
  if (!std::exchange(countDownEmoPlayed, true)) PlayerController::inst->DoIdling();
}
