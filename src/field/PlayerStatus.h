#pragma once
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"

struct ChrStatResponsePacket;
struct InspectionNotifyResponsePacket;

/// The local character's numbers, as the game server last told them.
class PlayerStatus {
 public:
  Event<const PlayerStatus&, bool> onUpdateStatus;  ///< everything is new; true at login
  Event<int32_t, int32_t> onUpdateHP;               ///< now and at most
  Event<int64_t> onUpdateMoney, onUpdateShard, onUpdateGX;

  int32_t charaNo = 0;

  // Setting one of these is announced.
  int64_t money() const { return m_money; }
  void money(int64_t value) { onUpdateMoney(m_money = value); }
  int64_t shard() const { return m_shard; }
  void shard(int64_t value) { onUpdateShard(m_shard = value); }
  int64_t gx() const { return m_gx; }  ///< arena coins
  void gx(int64_t value) { onUpdateGX(m_gx = value); }
  int32_t hp() const { return m_hp; }
  void hp(int32_t value);  ///< held between 0 and `maxHp`
  int32_t maxHp() const { return m_maxHp; }
  void maxHp(int32_t value) { m_maxHp = value, onUpdateHP(m_hp, m_maxHp); }

  int64_t gxTodayEarned = 0, gxTodayEarnedLimit = 0;
  int64_t experience = 0, needExperience = 0;
  int16_t level = 0;
  int32_t dungeonLv = 0;
  int64_t dungeonExp = 0, dungeonNeedExp = 0;
  int32_t sp = 0;  ///< the skill gauge
  int32_t appendBagStackSize = 0, appendGarageStackSize = 0;
  PvPvEBattleRoyalCharacterRankInfo pvpve_rank_info;

  /// The power now, and the best there was.
  int32_t Inspection() const { return inspection; }
  void Inspection(int32_t value);
  int32_t MaxInspection() const { return maxInspection; }
  void MaxInspection(int32_t value);
  /// The highest market that the best power opens.
  int32_t marketTier();

  void UpdateStatus(const ChrStatResponsePacket& packet) { Set(packet, false); }
  void SetStatus(const ChrStatResponsePacket& packet) { Set(packet, true); }
  void SetMaxInspection(const InspectionNotifyResponsePacket& packet);

 private:
  void Set(const ChrStatResponsePacket& packet, bool atLogin);
  int64_t m_money = 0, m_shard = 0, m_gx = 0;
  int32_t m_hp = 0, m_maxHp = 0, inspection = 0, maxInspection = 0;
  std::optional<int32_t> knownMarketTier;
};
