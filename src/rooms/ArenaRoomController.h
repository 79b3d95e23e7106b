#pragma once
#include "rooms/ArenaController.h"

class ArenaRoomResultDialogController;
class IPvPvEBattleRoyalPreparationController;
class PvPvEWatchingController;
struct ArenaFieldElement;

/// A battle of two teams, fought in rounds.
class ArenaRoomController : public ArenaController {
 public:
  static Task Create(PvpRoomDetailInfo roomInfo);

  RoomType roomType() const override { return RoomType::Arena; }
  bool enablePreparationCamera() const override { return !preparationsComplete; }
  bool isWatching() const override { return watchingController.alive(); }
  bool inPreparation() const override { return _inPreparation; }
  bool enableArcana() const override { return false; }
  bool isPlayingOrWatching() const { return state == PvState::Playing || isWatching(); }

  const ArenaRoundInfo& roundInfo() const { return arenaRoundInfo; }
  bool IsPlaying(int32_t character_no) const;
  int32_t WeaponCategory(int32_t character_no) const;
  int32_t GetTeamType(int32_t playerNo) const override;

  // --- what the server tells
  void OnUpdatePlayerInfo(const ArenaPlayerInfoResponsePacket& packet);
  void OnUpdatePlayerInfo(const ArenaPlayerInfo& info);
  void OnUpdateArenaRound(const ArenaRoundInfoResponsePacket& packet);
  void OnUpdateRankingResult(const ArenaResultRankingEventPacket& packet);
  void OnReceiveEquipAndSkillChange(const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket& packet) override;
  void OnReceivePreparationStatusChange(const PvPvEBattleRoyalPreparationStatusDataResponsePacket& packet) override;
  void OnRevive(SeatNo seatNo) override;
  void StartWatch() override;

  /// The clock of the whole match goes on through the rounds.
  virtual void SetConsistentTime(double getTime, double remainSec);
  float GetConsistentTimeRaw() const override;
  int32_t GetConsistentTime() const override { return std::max(0, static_cast<int32_t>(GetConsistentTimeRaw())); }

 private:
  AnyRequest PotionRequest() const override { return ArenaPotionUseRequestPacket(); }
  std::optional<std::pair<ServerApiResult, int32_t>> PotionAnswer(const PacketPtr& packet) const override;
  IArenaRoomCountPanel* MakeCountPanel() override;
  AnyRequest PlayerDataRequest() const override { return ArenaPlayerInfoRequestPacket(); }
  void OnBattleStart() override;
  void RoomInfoUpdate(const PvpRoomDetailInfo& info) override;
  void WaitingStateExec() override;
  void CreatePreparationUI();
  void ShowOwnPotions(const ArenaPlayerInfo& info);
  const ArenaPlayerInfo* FindPlayer(int32_t character_no) const;
  void EndRound();
  void EndWatching();
  Task InvalidMatchExec();
  Task ResultDisp() override;
  Task ShowResult() override;

  const ArenaFieldElement* arenaElement = nullptr;
  std::vector<ArenaPlayerInfo> playerDataList;
  bool recievePlayerDataList = false;
  ArenaRoundInfo arenaRoundInfo;
  std::vector<ArenaTeamInfo> arenaTeamList;
  std::optional<ArenaResultRankingEventPacket> rankingResult;
  Ref<ArenaRoomResultDialogController> resultController;
  bool _inPreparation = false, preparationsComplete = false;
  int32_t preparationsCompleteCount = 0;
  Ref<PvPvEWatchingController> watchingController;
  Ref<IPvPvEBattleRoyalPreparationController> preparationController;  // while it is open
  double consistentGetTime = 0, consistentRemainSec = 0;
};
