#pragma once
#include "net/messages/PvpRoom.h"
#include "types/RoomType.h"
#include "types/SeatNo.h"

class FieldPlayerController;
struct ArenaPlayerInfo;
struct ArenaPlayerInfoResponsePacket;
struct ArenaResultEventPacket;
struct ArenaResultRankingEventPacket;
struct ArenaRoundInfoResponsePacket;
struct PvPvEBattleRoyalAreaInfoEventPacket;
struct PvPvEBattleRoyalCircleDataResponsePacket;
struct PvPvEBattleRoyalClearConditionDataResponsePacket;
struct PvPvEBattleRoyalDungeonLogEventPacket;
struct PvPvEBattleRoyalEndBossInfoEventPacket;
struct PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket;
struct PvPvEBattleRoyalPlayerDataResponsePacket;
struct PvPvEBattleRoyalPreparationStatusDataResponsePacket;
struct PvPvEBattleRoyalShopObjectLineupInfoResponsePacket;
struct PvPvEBattleRoyalWarpEventPacket;
struct PvPvEBattleRoyalWaveInfoResponsePacket;
struct RoomTimerInfoResponsePacket;
struct ScoreAttackArenaGetInfoResponsePacket;

/// Runs one room battle, from its preparation to the way back.
class DungeonControllerSuperClass : public Component {
 public:
  using PvState = PvController::PvState;
  using RoomType = ::RoomType;

  virtual RoomType roomType() const = 0;
  virtual bool enablePreparationCamera() const = 0;
  virtual bool enableResultCamera() const = 0;
  virtual bool isWatching() const = 0;
  virtual bool inPreparation() const = 0;
  virtual Vector3 CameraAngleOffset() const { return {}; }
  PvState GetState() const { return state; }
  /// Seconds that are left, never below 0.
  virtual int32_t GetCountTime() const { return 0; }
  /// Characters only show their emotions for now.
  virtual bool isWarpEmotioningTime() const { return false; }
  virtual void StartWatch() {}

  // --- what happens in the fight
  virtual void OnDamage(FieldPlayerController* /*attacker*/, FieldPlayerController* /*hit*/, int32_t /*damage*/) {}
  virtual void OnKilled(SeatNo) {}
  virtual void OnRevive(SeatNo) {}

  // --- what the server tells of the room; each kind of room takes what concerns it
  virtual void ResponseNotify(PvpNotifyType) {}
  virtual void ReceiveEnemyCountNotify(int32_t /*remaining*/, int32_t /*most*/) {}
  virtual void OnUpdateTimerInfo(const RoomTimerInfoResponsePacket&) {}
  virtual void OnUpdatePlayerInfo(const ArenaPlayerInfoResponsePacket&) {}
  virtual void OnUpdatePlayerInfo(const ArenaPlayerInfo&) {}
  virtual void OnUpdatePlayerInfo(const ScoreAttackArenaGetInfoResponsePacket&) {}
  virtual void OnUpdatePlayerInfo(const PvPvEBattleRoyalPlayerDataResponsePacket&) {}
  virtual void OnUpdateArenaRound(const ArenaRoundInfoResponsePacket&) {}
  virtual void OnPlayerFinish(const ArenaResultEventPacket&) {}
  /// The local player has left a battle royale, by an exit or not.
  virtual void OnPlayerFinish(bool /*escaped*/) {}
  virtual void OnUpdateRankingResult(const ArenaResultRankingEventPacket&) {}
  virtual void OnScoreAdd(int32_t /*wave*/, int32_t /*score*/) {}
  virtual void OnUpdateDamageArea(const PvPvEBattleRoyalCircleDataResponsePacket&) {}
  virtual void OnUpdateClearCondition(const PvPvEBattleRoyalClearConditionDataResponsePacket&) {}
  virtual void OnUpdateEndBossInfo(const PvPvEBattleRoyalEndBossInfoEventPacket&) {}
  virtual void OnUpdateTowerWave(const PvPvEBattleRoyalWaveInfoResponsePacket&) {}
  virtual void OnDungeonLog(const PvPvEBattleRoyalDungeonLogEventPacket&) {}
  virtual void OnPlayerWarp(const PvPvEBattleRoyalWarpEventPacket&) {}
  virtual void OnUpdateAreaInfo(const PvPvEBattleRoyalAreaInfoEventPacket&) {}
  virtual void OpenShop(const PvPvEBattleRoyalShopObjectLineupInfoResponsePacket&) {}
  virtual void OnReceiveEquipAndSkillChange(const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket&) {}
  virtual void OnReceivePreparationStatusChange(const PvPvEBattleRoyalPreparationStatusDataResponsePacket&) {}

 protected:
  PvState state = PvState::Non;
};
