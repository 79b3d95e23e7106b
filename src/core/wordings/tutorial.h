/*
 * Passes the WORDING macro the names for the tutorial: one for the voice, then the numbered
 * TutorialUI and TutorialTextUI groups, and at the end the TutorialDungeonText names, which carry
 * a word such as Boss or Potion in place of a number. TutorialUI runs from 1 to 14 without a gap,
 * but TutorialTextUI has, for example, no 23 and nothing from 25 to 31.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
// TutorialTextUI doesn't rise by number: 69 stands between 9 and 10, 70 to 73 between 11 and 12,
// and 37 before 32. To find out whether a number is taken, search for the full name and don't go
// by its neighbours.
WORDING(TutorialVoice)
WORDING(TutorialUI1) WORDING(TutorialUI2) WORDING(TutorialUI3) WORDING(TutorialUI4) WORDING(TutorialUI5)
WORDING(TutorialUI6) WORDING(TutorialUI7) WORDING(TutorialUI8) WORDING(TutorialUI9) WORDING(TutorialUI10)
WORDING(TutorialUI11) WORDING(TutorialUI12) WORDING(TutorialUI13) WORDING(TutorialUI14) WORDING(TutorialTextUI1)
WORDING(TutorialTextUI2) WORDING(TutorialTextUI3) WORDING(TutorialTextUI4) WORDING(TutorialTextUI5)
WORDING(TutorialTextUI6) WORDING(TutorialTextUI7) WORDING(TutorialTextUI8) WORDING(TutorialTextUI9)
WORDING(TutorialTextUI69) WORDING(TutorialTextUI10) WORDING(TutorialTextUI11) WORDING(TutorialTextUI70)
WORDING(TutorialTextUI71) WORDING(TutorialTextUI72) WORDING(TutorialTextUI73) WORDING(TutorialTextUI12)
WORDING(TutorialTextUI13) WORDING(TutorialTextUI93) WORDING(TutorialTextUI14) WORDING(TutorialTextUI15)
WORDING(TutorialTextUI16) WORDING(TutorialTextUI74) WORDING(TutorialTextUI89) WORDING(TutorialTextUI37)
WORDING(TutorialTextUI32) WORDING(TutorialTextUI33) WORDING(TutorialTextUI34) WORDING(TutorialTextUI35)
WORDING(TutorialTextUI36) WORDING(TutorialTextUI46) WORDING(TutorialTextUI38) WORDING(TutorialTextUI39)
WORDING(TutorialTextUI40) WORDING(TutorialTextUI90) WORDING(TutorialTextUI91) WORDING(TutorialTextUI92)
WORDING(TutorialTextUI41) WORDING(TutorialTextUI42) WORDING(TutorialTextUI66) WORDING(TutorialTextUI67)
WORDING(TutorialTextUI17) WORDING(TutorialTextUI18) WORDING(TutorialTextUI19) WORDING(TutorialTextUI20)
WORDING(TutorialTextUI78) WORDING(TutorialTextUI21) WORDING(TutorialTextUI22) WORDING(TutorialTextUI75)
WORDING(TutorialTextUI76) WORDING(TutorialTextUI77) WORDING(TutorialTextUI24) WORDING(TutorialTextUI68)
WORDING(TutorialTextUI45) WORDING(TutorialTextUI56) WORDING(TutorialTextUI88) WORDING(TutorialTextUI50)
WORDING(TutorialTextUI51) WORDING(TutorialTextUI52) WORDING(TutorialTextUI55) WORDING(TutorialTextUI79)
WORDING(TutorialTextUI80) WORDING(TutorialTextUI81) WORDING(TutorialTextUI82) WORDING(TutorialTextUI83)
WORDING(TutorialTextUI84) WORDING(TutorialTextUI85) WORDING(TutorialTextUI86) WORDING(TutorialTextUI87)
WORDING(TutorialTextUI94) WORDING(TutorialTextUI95) WORDING(TutorialDungeonText_Prepare)
WORDING(TutorialDungeonText_Intro) WORDING(TutorialDungeonText_Relic) WORDING(TutorialDungeonText_Lv)
WORDING(TutorialDungeonText_Boss) WORDING(TutorialDungeonText_Dead) WORDING(TutorialDungeonText_Portal)
WORDING(TutorialDungeonText_Potion) WORDING(TutorialDungeonText_TactialItem) WORDING(TutorialDungeonText_Subbag)
WORDING(TutorialDungeonText_Wave) WORDING(TutorialDungeonText_Sonar) WORDING(TutorialDungeonText_RemainingTime)
}  // namespace Text
