/*
 * Plain records that pair an amount with an item, given by item_no, by a uid or by both, plus a
 * list of attributes.
 */
#pragma once
#include "types/DateTime.h"
#include "types/RandomStatus.h"

class Wire;

struct AmountItemInfo {
  int32_t item_no = 0;
  int32_t item_amount = 0;
  void Fields(Wire& w);
};

struct MinimumItemInfo {
  int32_t item_no = 0;
  int32_t item_amount = 0;
  int64_t item_uid = 0;
};

struct AmountStackInfo {
  int64_t item_uid = 0;
  int32_t item_amount = 0;
};

struct AmountItemDateInfo {
  int32_t item_no = 0;
  int32_t item_amount = 0;
  // Without a value this is the clock's epoch, not an undefined time.
  DateTime get_date;
};

/// One stack picked for a request about several items.
struct ItemUidAndAmount {
  int64_t itemUid = 0;
  int32_t amount = 0;
  void Fields(Wire& w);
};

struct ItemAttributeData {
  // A missing list is distinct from an empty one.
  std::optional<std::vector<int32_t>> item_attribute_id_list;  ///< 0 is an empty slot
  void Fields(Wire& w);
};
