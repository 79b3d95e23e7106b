#include "net/messages/BattleRoyalRecords.h"

#include "net/Wire.h"

void PvPvEBattleRoyalCharacterRankInfo::Fields(Wire& w) {
  w.int32(season_id, rank, ap);
  if (w.since(1)) w.uint16(sub_rank, num_stars);
  if (w.since(2)) w.uint16(ranking);
}

void PvPvEBattleRoyalArcanaData::Fields(Wire& w) { w.int32(arcana_id, arcana_lv); }

const PvPvEBattleRoyalArcanaElement* PvPvEBattleRoyalArcanaData::element() const {
  NotBuilt("find an arcana's record");
  return nullptr;
}

const PvPvEBattleRoyalArcanaEffectElement* PvPvEBattleRoyalArcanaData::effectElement() const {
  NotBuilt("find an arcana's effect");
  return nullptr;
}

void PvPvEBattleRoyalArcanaInfo::Fields(Wire& w) {
  for (auto& arcana : w.list32(my_arcana_array)) w.record(arcana);
  for (auto& arcana : w.list32(pickable_arcana_array)) w.record(arcana);
}
