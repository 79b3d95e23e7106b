#pragma once
#include "rooms/ArenaController.h"

struct ScoreAttackArenaElement;

/// The player fights waves of monsters for points, against the clock.
class ScoreAttackArenaController : public ArenaController {
 public:
  static Task Create(PvpRoomDetailInfo roomInfo);

  RoomType roomType() const override { return RoomType::ScoreAttackArena; }
  bool enablePreparationCamera() const override { return false; }
  bool isWatching() const override { return false; }
  bool inPreparation() const override { return false; }
  bool enableArcana() const override { return true; }
  bool isPlayingOrWatching() const { return state == PvState::Playing; }
  std::string GetCountTimeText(float in_time) const override;
  int32_t GetTeamType(int32_t playerNo) const override;

  const std::optional<ScoreAttackArenaGetInfoResponsePacket>& lastInfoResponse() const { return info; }
  int64_t totalScore() const { return currentWaveScore + pastWaveScoreSum; }
  int32_t maxWave() const { return lastWave; }
  /// How many monsters each wave has.
  const std::map<int32_t, int32_t>& mobCountTable() const { return mobCounts; }
  int32_t duration() const { return myRoomDetailInfo.duration_sec; }

  void OnUpdatePlayerInfo(const ScoreAttackArenaGetInfoResponsePacket& packet);
  void OnScoreAdd(int32_t wave, int64_t value);
  void OnRevive(SeatNo seatNo) override;

 private:
  AnyRequest PotionRequest() const override { return ScoreAttackArenaPotionUseRequestPacket(); }
  std::optional<std::pair<ServerApiResult, int32_t>> PotionAnswer(const PacketPtr& packet) const override;
  IArenaRoomCountPanel* MakeCountPanel() override;
  AnyRequest PlayerDataRequest() const override { return ScoreAttackArenaGetInfoRequestPacket(); }
  void OnBattleStart() override { SetCountTime(frameClock.realTime, myRoomDetailInfo.duration_sec); }
  void RoomInfoUpdate(const PvpRoomDetailInfo& info) override;
  void WaitingStateExec() override;
  void OnWaveStart(const ScoreAttackArenaGetInfoResponsePacket& packet);
  void PickArcana();
  SceneObject* ShowScore();
  Task ResultDisp() override;

  const ScoreAttackArenaElement* arenaElement = nullptr;
  std::optional<ScoreAttackArenaGetInfoResponsePacket> info;
  int64_t currentWaveScore = 0, pastWaveScoreSum = 0;
  std::map<int32_t, int32_t> mobCounts;
  int32_t lastWave = 0;
};
