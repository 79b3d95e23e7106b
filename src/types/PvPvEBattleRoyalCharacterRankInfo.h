/*
 * Plain rank numbers of one season, with 0 as the default.
 */
#pragma once

class Wire;

struct PvPvEBattleRoyalCharacterRankInfo {
  int32_t season_id = 0;
  int32_t rank = 0;
  int32_t ap = 0;
  int32_t sub_rank = 0;
  int32_t num_stars = 0;
  int32_t ranking = 0;
  void Fields(Wire& w);
};
