/*
 * Passes the WORDING macro the names for login bonuses, achievements, rankings, the pictorial
 * book, the battle pass and the start, finish and wave banners. Entries with the same prefix stand
 * together and rise by number, which makes a name quick to find and a double entry easy to see.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
// Some prefixes continue in other headers: BattlePassUI goes from 4 to 6 because BattlePassUI5 is
// in widgets.h, LoginBonusUI24 is in shop.h, and DArenaUI16 to 21 are in skills.h. Look there
// before adding a number that seems to be free, since all these headers put their names in the one
// namespace Text.
WORDING(Common_Error_Title) WORDING(Common_Confirm_Title) WORDING(Common_MasterRankPoint) WORDING(Common_TowerWave)
WORDING(LoginBonusUI17) WORDING(LoginBonusUI18) WORDING(LoginBonusUI20) WORDING(LoginBonusUI21) WORDING(LoginBonusUI29)
WORDING(LoginBonusUI30) WORDING(LoginBonusUI31) WORDING(AchievementMenuUI4) WORDING(AchievementMenuUI5)
WORDING(AchievementMenuUI6) WORDING(AchievementMenuUI7) WORDING(AchievementMenuUI8) WORDING(AchievementMenuUI14)
WORDING(AchievementMenuUI16) WORDING(AchievementMenuUI17) WORDING(AchievementMenuUI19) WORDING(AchievementMenuUI20)
WORDING(AchievementMenuUI23) WORDING(AchievementMenuUI24) WORDING(AchievementMenuUI25) WORDING(AchievementMenuUI26)
WORDING(AchievementMenuUI27) WORDING(AchievementMenuUI28) WORDING(AchievementMenuUI29) WORDING(AchievementMenuUI30)
WORDING(AchievementMenuUI31) WORDING(AchievementMenuUI32) WORDING(AchievementMenuUI34) WORDING(AchievementClearUI1)
WORDING(CommonRunkingUI1) WORDING(CommonRunkingUI5) WORDING(CharacterBarUI1) WORDING(RecyclePointUI42)
WORDING(SoloRankingPeriodNotify) WORDING(DPictorialBookUI1) WORDING(DPictorialBookUI2) WORDING(DPictorialBookUI3)
WORDING(DPictorialBookUI4) WORDING(DPictorialBookUI5) WORDING(DPictorialBookUI6) WORDING(DPictorialBookUI7)
WORDING(DPictorialBookUI8) WORDING(DPictorialBookUI9) WORDING(DPictorialBookUI10) WORDING(DPictorialBookUI13)
WORDING(DPictorialBookUI14) WORDING(DPictorialBookUI16) WORDING(DPictorialBookUI17) WORDING(DPictorialBookUI18)
WORDING(DPictorialBookUI19) WORDING(DPictorialBookUI20) WORDING(DPictorialBookUI21) WORDING(DPictorialBookUI22)
WORDING(DPictorialBookUI23) WORDING(DPictorialBookUI25) WORDING(DPictorialBookUI26) WORDING(DPictorialBookUI27)
WORDING(DPictorialBookUI28) WORDING(DPictorialBookUI29) WORDING(DPictorialBookUI30) WORDING(DPictorialBookUI31)
WORDING(DPictorialBookUI32) WORDING(DPictorialBookUI33) WORDING(DArenaUI3) WORDING(BattlePassUI1)
WORDING(BattlePassUI2) WORDING(BattlePassUI3) WORDING(BattlePassUI4) WORDING(BattlePassUI6) WORDING(BattlePassUI7)
WORDING(BattlePassUI8) WORDING(BattlePassUI9) WORDING(BattlePassUI10) WORDING(BattlePassUI11) WORDING(BattlePassUI12)
WORDING(BattlePassUI13) WORDING(BattlePassUI14) WORDING(BattlePassUI15) WORDING(BattlePassUI16) WORDING(BattlePassUI17)
WORDING(BattlePassUI18) WORDING(BattlePassUI19) WORDING(BattlePassUI20) WORDING(BattlePassUI21) WORDING(Banner_Start) WORDING(Banner_Finish)
WORDING(Banner_WaveClear)
}  // namespace Text
