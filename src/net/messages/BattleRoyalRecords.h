/*
 * Holds an arcana as id and level, and the two lists that show what a player has and what can be
 * picked.
 */
#pragma once
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"

// Declared by name alone, which is enough because these types are used here through pointers.
struct PvPvEBattleRoyalArcanaElement;
struct PvPvEBattleRoyalArcanaEffectElement;

/// A power and its level.
struct PvPvEBattleRoyalArcanaData {
  int32_t arcana_id = 0, arcana_lv = 0;
  void Fields(Wire& w);
  const PvPvEBattleRoyalArcanaElement* element() const;
  const PvPvEBattleRoyalArcanaEffectElement* effectElement() const;
};

struct PvPvEBattleRoyalArcanaInfo {
  std::vector<PvPvEBattleRoyalArcanaData> my_arcana_array;
  std::vector<PvPvEBattleRoyalArcanaData> pickable_arcana_array;  ///< on offer
  void Fields(Wire& w);
};
