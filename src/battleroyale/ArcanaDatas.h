#pragma once
#include "net/messages/BattleRoyalRecords.h"

struct PvPvEBattleRoyalArcanaPickResponsePacket;

/// The arcana that a character has collected in a battle royale, and those it may choose from.
class ArcanaDatas {
 public:
  virtual ~ArcanaDatas() = default;
  PvPvEBattleRoyalArcanaInfo data;
  int32_t lastEffectIndex = 0;  ///< whose effect a skill used last
  Event<const std::vector<PvPvEBattleRoyalArcanaData>&> onUpdatePicked;

  virtual void SetData(const PvPvEBattleRoyalArcanaInfo& info) { data = info, onUpdatePicked(data.my_arcana_array); }
  /// One more, in place of another one or not.
  virtual void SetData(const PvPvEBattleRoyalArcanaPickResponsePacket&) { NotBuilt("picked arcana"); }
  virtual void Reset() { lastEffectIndex = 0, SetData(PvPvEBattleRoyalArcanaInfo()); }
  /// Leaves only what a character can still take.
  void CheckLineup(std::vector<PvPvEBattleRoyalArcanaData>&) { NotBuilt("full slots of arcana"); }
};
