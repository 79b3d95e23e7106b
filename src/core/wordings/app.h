#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
WORDING(AuthUI1) WORDING(AuthUI2) WORDING(AuthUI3) WORDING(AuthUI4) WORDING(AuthUI5) WORDING(AuthUI6) WORDING(AuthUI7)
WORDING(AuthUI8) WORDING(AuthUI9) WORDING(TitleUI1) WORDING(TitleUI2) WORDING(TitleUI5) WORDING(TitleUI6)
WORDING(TitleUI7) WORDING(TitleUI9) WORDING(TitleUI14) WORDING(TitleUI15) WORDING(TitleUI16) WORDING(TitleUI17)
WORDING(TitleUI19) WORDING(TitleUI20) WORDING(TitleUI26) WORDING(TitleUI27) WORDING(TitleUI28)
WORDING(CharacterCreateUI1) WORDING(CharacterCreateUI2) WORDING(CharacterCreateUI12) WORDING(CharacterCreateUI13)
WORDING(CharacterCreateUI14) WORDING(CharacterCreateUI15) WORDING(CharacterCreateUI16) WORDING(CharacterCreateUI18)
WORDING(CharacterCreateUI19) WORDING(CharacterCreateUI20) WORDING(CharacterCreateUI21) WORDING(CharacterCreateUI22)
WORDING(CharacterCreateUI28) WORDING(CharacterCreateUI29) WORDING(CharacterCreateUI30) WORDING(CharacterCreateUI31)
WORDING(CharacterCreateUI32) WORDING(CharacterCreateUI33) WORDING(CharacterCreateUI34) WORDING(RenameUI1)
WORDING(RenameUI3) WORDING(CharaNameChangeUI14) WORDING(CharaNameChangeUI15) WORDING(DataDownloadUI1)
WORDING(DataDownloadUI2) WORDING(DataDownloadUI3) WORDING(DataDownloadUI4) WORDING(DataDownloadUI5)
WORDING(DataDownloadUI6) WORDING(DataDownloadUI7) WORDING(DataDownloadUI8) WORDING(DataDownloadUI10)
WORDING(DataDownloadUI11)
}  // namespace Text
