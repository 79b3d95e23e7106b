/*
 * Feeds the WORDING macro the names around equipment, equipment sets and correction effects. A
 * prefix doesn't decide the header: SkillDetailUI70 and 77 are listed here but 71 to 74 and 76 in
 * skills.h, and DLobbyUI52 is here but DLobbyUI1 in hud.h and DLobbyUI19 in net.h. So a number
 * that is absent from one list may stand in another, and a search for the full name across the
 * folder finds it.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
// The ending _D is part of the name that the macro gets, so it can't be dropped or added at will.
// Both kinds occur within one prefix: EquipMainUI53 goes without it, EquipMainUI54_D to
// EquipMainUI60_D have it. Numbers also leave gaps, as between EquipMainUI60_D and
// EquipMainUI62_D, so the count of entries doesn't tell the highest number.
WORDING(Common_Empty_Message) WORDING(Common_None) WORDING(SkillDetailUI70) WORDING(SkillDetailUI77)
WORDING(SkillDetailUI78) WORDING(SkillDetailUI79) WORDING(SkillDetailUI82) WORDING(SkillDetailUI83)
WORDING(SkillDetailUI86) WORDING(SkillDetailUI87) WORDING(SkillDetailUI88) WORDING(SkillDetailUI89)
WORDING(SkillDetailUI90) WORDING(SkillDetailUI91) WORDING(SkillDetailUI92) WORDING(SkillDetailUI94)
WORDING(SkillDetailUI95) WORDING(ItemDetailUI99) WORDING(ItemDetailUI135_D) WORDING(ItemCheckUI30)
WORDING(EquipMainUI9) WORDING(EquipMainUI11) WORDING(EquipMainUI14) WORDING(EquipMainUI15) WORDING(EquipMainUI23)
WORDING(EquipMainUI26) WORDING(EquipMainUI30) WORDING(EquipMainUI31) WORDING(EquipMainUI53) WORDING(EquipMainUI54_D)
WORDING(EquipMainUI55_D) WORDING(EquipMainUI56_D) WORDING(EquipMainUI57_D) WORDING(EquipMainUI58_D)
WORDING(EquipMainUI59_D) WORDING(EquipMainUI60_D) WORDING(EquipMainUI62_D) WORDING(EquipMainUI63_D)
WORDING(EquipChangeUI2) WORDING(EquipChangeUI3) WORDING(AvatarChangeUI21) WORDING(ChallengeDungeonRewardUI31)
WORDING(TechBattleMapUI7) WORDING(RecommendEquipUI1) WORDING(RecommendEquipUI8) WORDING(RecommendEquipUI9)
WORDING(RecommendEquipUI10) WORDING(RecommendEquipUI11) WORDING(RecommendEquipUI12) WORDING(RecommendEquipUI13)
WORDING(RecommendEquipUI15) WORDING(RecommendEquipUI16) WORDING(RecommendEquipUI17) WORDING(RecommendEquipUI18)
WORDING(RecommendEquipUI19) WORDING(RecommendEquipUI20) WORDING(RecommendEquipUI21) WORDING(CorrectionEffectUI16)
WORDING(CorrectionEffectUI20) WORDING(CorrectionEffectUI43) WORDING(CorrectionEffectUI44) WORDING(CorrectionEffectUI62)
WORDING(CorrectionEffectUI63) WORDING(CorrectionEffectUI85) WORDING(CorrectionEffectUI106)
WORDING(CorrectionEffectUI108) WORDING(CorrectionEffectUI138) WORDING(CorrectionEffectUI170_D)
WORDING(CorrectionEffectUI171_D) WORDING(CorrectionEffectUI172_D) WORDING(CorrectionEffectUI173_D)
WORDING(CorrectionEffectUI174_D) WORDING(CorrectionEffectUI175_D) WORDING(CorrectionEffectUI176_D)
WORDING(CorrectionEffectUI177_D) WORDING(CorrectionEffectUI180_D) WORDING(CorrectionEffectUI181_D)
WORDING(CorrectionEffectUI184_D) WORDING(CorrectionEffectUI185_D) WORDING(CorrectionEffectUI186_D)
WORDING(CorrectionEffectUI187_D) WORDING(CorrectionEffectUI188_D) WORDING(CorrectionEffectUI189_D)
WORDING(CorrectionEffectUI190_D) WORDING(CorrectionEffectUI191_D) WORDING(CorrectionEffectUI198_D)
WORDING(Name_RandomStatusType_CRI) WORDING(Name_RandomStatusType_CRI_RESIST) WORDING(DLobbyUI52) WORDING(DLobbyUI53)
WORDING(DLobbyUI67) WORDING(DMyEquipSetUI1) WORDING(DMyEquipSetUI2) WORDING(DMyEquipSetUI3) WORDING(DMyEquipSetUI9)
WORDING(DMyEquipSetUI10) WORDING(DMyEquipSetUI11) WORDING(DMyEquipSetUI12) WORDING(DMyEquipSetUI15)
WORDING(DMyEquipSetUI16) WORDING(DMyEquipSetUI17) WORDING(DMyEquipSetUI19) WORDING(DMyEquipSetUI20)
WORDING(DMyEquipSetUI21)
}  // namespace Text
