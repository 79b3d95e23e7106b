#pragma once
#include "core/StringTable.h"

/// Wordings that the client names itself. The language files may hold more.
enum StringTable::TableData : uint16_t {
#define KEY(name) name,
#include "core/WordingKeys.inc"
#undef KEY
  NONE_DATA
};
