#pragma once

struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket;
struct PvPvEBattleRoyalPreparationStatusDataResponsePacket;

/// What is open while a room waits for its start.
class IPvPvEBattleRoyalPreparationController {
 public:
  virtual ~IPvPvEBattleRoyalPreparationController() = default;
  /// -1 for a player whom it doesn't show.
  virtual int32_t GetTeamIndex(int32_t playerNo) const = 0;
  virtual void Close() = 0;
  virtual void OnReceiveEquipAndSkillChange(const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket&) = 0;
  virtual void OnReceivePreparationStatusChange(const PvPvEBattleRoyalPreparationStatusDataResponsePacket&) = 0;
};
