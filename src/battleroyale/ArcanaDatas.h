#pragma once
#include "net/messages/BattleRoyalItems.h"

/// The arcana that a character has collected in a battle royale, and those it may choose from.
class ArcanaDatas {
 public:
  using Arcana = PvPvEBattleRoyalArcanaData;
  using List = std::vector<Arcana>;
  virtual ~ArcanaDatas() = default;
  PvPvEBattleRoyalArcanaInfo data;
  int32_t lastEffectIndex = 0;  ///< whose effect a skill used last
  Event<const List&> onUpdatePicked;

  virtual void SetData(const PvPvEBattleRoyalArcanaGetInfoResponsePacket& response) { SetData(response.arcana_info); }
  virtual void SetData(const PvPvEBattleRoyalArcanaInfo& info) { data = info, onUpdatePicked(data.my_arcana_array); }
  /// One more, in place of another one or not. It ends the offer.
  virtual void SetData(const PvPvEBattleRoyalArcanaPickResponsePacket& response);
  virtual void AddArcanaData(const Arcana& arcana);
  virtual void Reset();

  static int32_t arcanaSlotNum();
  bool IsFull() const { return std::ssize(data.my_arcana_array) >= arcanaSlotNum(); }
  bool Owns(int32_t id) const { return GetCurrentLv(id) > 0; }
  /// With all slots full, only higher levels of what is owned can be had.
  void CheckLineup(List& lineup) const;
  int32_t GetCurrentLv(int32_t id) const;
  int32_t GetNextLv(int32_t id) const { return GetCurrentLv(id) + 1; }
};
