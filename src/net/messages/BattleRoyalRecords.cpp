/*
 * Lays out the rank and arcana records for the network, and finds the table rows of an arcana in
 * GlobalResources by id and level. The rows aren't stored in the record, so a changed id or level
 * counts from the next call.
 */
#include "net/messages/BattleRoyalRecords.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "net/Wire.h"

void PvPvEBattleRoyalCharacterRankInfo::Fields(Wire& w) {
  w.int32(season_id, rank, ap);
  // Later additions stay behind the older fields, in version order.
  if (w.since(1)) w.uint16(sub_rank, num_stars);
  if (w.since(2)) w.uint16(ranking);
}

void PvPvEBattleRoyalArcanaData::Fields(Wire& w) { w.int32(arcana_id, arcana_lv); }

const PvPvEBattleRoyalArcanaElement* PvPvEBattleRoyalArcanaData::element() const {
  return GlobalResources::instance().pvPvEBattleRoyalArcanaData.Find(arcana_id, arcana_lv);
}

const PvPvEBattleRoyalArcanaEffectElement* PvPvEBattleRoyalArcanaData::effectElement() const {
  const auto* arcana = element();
  // Without an arcana row the search uses id 0, which avoids reading through a null pointer.
  return GlobalResources::instance().pvPvEBattleRoyalArcanaEffectData.Find(arcana ? arcana->effectId : 0);
}

void PvPvEBattleRoyalArcanaInfo::Fields(Wire& w) {
  for (auto& arcana : w.list32(my_arcana_array)) w.record(arcana);
  for (auto& arcana : w.list32(pickable_arcana_array)) w.record(arcana);
}
