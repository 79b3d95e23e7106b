#pragma once
#include "data/DataAbstract.h"

/// A level of a character.
struct LevelsElement {
  int16_t level = 0;
  int64_t needExpToThisLv = 0;  ///< from the one before
  int32_t skillPoint = 0;
  int32_t KeyGet() const { return level; }
  void Columns(TableRow& row);
};

class LevelsData : public DataParseImmediateListAbstract<int32_t, LevelsElement> {
 public:
  LevelsData();
  using DataParseImmediateListAbstract::Find;
  const LevelsElement* Find(const int32_t& level);
  int32_t maxLv();
  /// -1 from the last level on.
  int64_t GetNeedExpToNextLv(int32_t nowLv);
  int64_t GetSumExpToLv(int32_t nowLv);
};
