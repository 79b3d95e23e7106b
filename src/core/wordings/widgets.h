/*
 * Passes the WORDING macro names from many different prefixes, from Common_ labels and paged
 * message windows to single entries such as BattlePassUI5, whose neighbours 4 and 6 are in
 * progress.h.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
WORDING(Common_TapToClose) WORDING(Common_Rank) WORDING(Common_PlayerLvShort) WORDING(Common_GoldPrefix)
WORDING(ChatWindowUI30) WORDING(ItemDetailUI139_D) WORDING(ItemCreateSkillUI2) WORDING(ItemCreateSkillUI3)
WORDING(ItemGainUI1) WORDING(StatusMainUI39) WORDING(EquipUpgradeItemSelectUI56) WORDING(EquipUogradeResultUI21)
WORDING(StreetStallSelectUI11) WORDING(GXShopMainUI2) WORDING(GXShopMainUI3) WORDING(GXShopMainUI20)
WORDING(PagedMessageWindowUI1) WORDING(PagedMessageWindowUI2) WORDING(PagedMessageWindowUI3) WORDING(DMatchingUI3)
WORDING(DMatchingUI5) WORDING(DMatchingUI10) WORDING(DBuildStatusRateUI3) WORDING(BattlePassUI5)
}  // namespace Text
