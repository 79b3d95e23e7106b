/*
 * Passes a list of names, one at a time, to the WORDING macro that comes in through
 * core/StringTable.h, all inside namespace Text. The names are grouped by prefix, such as avatar
 * parts, character creation, the hair salon and colour changes. The other headers of this folder
 * follow the same pattern with lists of their own.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
// No semicolons stand between the entries, so the macro has to bring along whatever its expansion
// needs at the end.
WORDING(Common_AvatarPartName_Hair) WORDING(Common_AvatarPartName_HairColor) WORDING(Common_AvatarPartName_Faice)
WORDING(Common_AvatarPartName_SkinColor) WORDING(ShortcutChangeUI12) WORDING(CharacterCreateUI3)
WORDING(CharacterCreateUI5) WORDING(CharacterCreateUI6) WORDING(CharacterCreateUI7) WORDING(CharacterCreateUI9)
WORDING(HairSalonMenuUI2) WORDING(HairSalonMenuUI3) WORDING(HairSalonMenuUI4) WORDING(HairSalonMenuUI15)
WORDING(HairSalonMenuUI16) WORDING(HairSalonMenuUI17) WORDING(HairSalonMenuUI19) WORDING(HairSalonMenuUI20)
WORDING(HairSalonMenuUI28) WORDING(HairSalonMenuUI29) WORDING(HairSalonMenuUI30) WORDING(HairSalonMenuUI31)
WORDING(HairSalonMenuUI32) WORDING(HairSalonMenuUI34) WORDING(HairSalonMenuUI35) WORDING(HairSalonMenuUI36)
WORDING(HairSalonMenuUI37) WORDING(HairSalonMenuUI38) WORDING(HairSalonMenuUI39) WORDING(HairSalonMenuUI40)
WORDING(HairSalonMenuUI41) WORDING(HairSalonMenuUI42) WORDING(HairSalonMenuUI43) WORDING(HairSalonMenuUI44)
WORDING(HairSalonMenuUI45) WORDING(HairSalonMenuUI46) WORDING(HairSalonMenuUI47) WORDING(HairSalonMenuUI48)
WORDING(HairSalonMenuUI49) WORDING(HairSalonMenuUI50) WORDING(ChangeGenderUI5) WORDING(ChangeGenderUI6)
WORDING(AvatarColorChangeUI1) WORDING(AvatarColorChangeUI2) WORDING(AvatarColorChangeUI3) WORDING(AvatarColorChangeUI5)
WORDING(AvatarColorChangeUI6) WORDING(AvatarColorChangeUI7) WORDING(AvatarColorChangeUI8) WORDING(AvatarColorChangeUI9)
WORDING(AvatarColorChangeUI10) WORDING(AvatarColorChangeUI11) WORDING(StandByMotionMenu2) WORDING(StandByMotionMenu3)
WORDING(StandByMotionMenu4)
}  // namespace Text
