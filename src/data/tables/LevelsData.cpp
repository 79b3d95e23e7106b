/*
 * Loads the level table and answers lookups of levels and the experience between them.
 */
#include "data/tables/LevelsData.h"

void LevelsElement::Columns(TableRow& row) {
  row.int16(level, "level");
  row.skip(24);
  row.int64(needExpToThisLv, "needExpToThisLv");
  row.int32(skillPoint, "skillPoint");
}

LevelsData::LevelsData() : DataParseImmediateListAbstract("Levels") {}

const LevelsElement* LevelsData::Find(const int32_t& level) {
  auto& levels = DataParseImmediateListAbstract::Find(level);
  return levels.empty() ? nullptr : levels[0];
}

// Gives 0 for an empty table.
int32_t LevelsData::maxLv() {
  int32_t most = 0;
  for (auto& [level, elements] : elements()) most = std::max(most, level);
  return most;
}

// The cost of a step is stored with the level it leads to, so level 4 asks for the record of level
// 5.
int64_t LevelsData::GetNeedExpToNextLv(int32_t nowLv) {
  return FieldOf(Find(nowLv + 1), &LevelsElement::needExpToThisLv, -1);
}

int64_t LevelsData::GetSumExpToLv(int32_t nowLv) {
  int64_t sum = 0;
  for (int32_t level = 1, last = std::min(nowLv, maxLv()); level <= last; ++level) sum += GetNeedExpToNextLv(level);
  return sum;
}
