/*
 * Hands the WORDING macro the names for damage types, range types, item data and one title format.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
WORDING(DamageTypePhysics) WORDING(DamageTypeMagic) WORDING(DamageTypeHeal) WORDING(RangeTypeMelee)
WORDING(RangeTypeMidrange) WORDING(RangeTypeRanged) WORDING(ItemDataUI10) WORDING(ItemDataUI11) WORDING(ItemDataUI12)
WORDING(ItemDataUI13) WORDING(CharacterTitleFormat1)
}  // namespace Text
