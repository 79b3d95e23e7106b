/*
 * Passes the WORDING macro the names for skill menus, shortcuts, level-ups and the arena.
 * SkillDetailUI is shared with equipment.h: 76 and 80 are here, 77 to 79 there, so neither list
 * holds the whole group.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
WORDING(Common_Unselectable) WORDING(SkillMenuUI3) WORDING(SkillDetailUI6) WORDING(SkillDetailUI7)
WORDING(SkillDetailUI51) WORDING(SkillDetailUI54) WORDING(SkillDetailUI56) WORDING(SkillDetailUI60)
WORDING(SkillDetailUI71) WORDING(SkillDetailUI72) WORDING(SkillDetailUI73) WORDING(SkillDetailUI74)
WORDING(SkillDetailUI76) WORDING(SkillDetailUI80) WORDING(SkillDetailUI93) WORDING(ItemCheckUI47)
WORDING(ShortcutChangeUI11_D) WORDING(ShortcutItemUseUI6) WORDING(DLevelUPUI3) WORDING(DLevelUPUI4)
WORDING(DLevelUPUI5) WORDING(DLevelUPUI6) WORDING(DArenaUI16) WORDING(DArenaUI17) WORDING(DArenaUI18)
WORDING(DArenaUI19) WORDING(DArenaUI20) WORDING(DArenaUI21)
}  // namespace Text
