/*
 * Passes the WORDING macro the names for buying, selling, premium passes, age confirmation and the
 * lucky and random boxes. The last entries, which begin with Shop_, carry words in place of
 * numbers and so can be told apart without looking up their texts.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
// GXShopMainUI has its numbers 2, 3 and 20 in widgets.h, and StreetStallSelectUI11 is there too,
// apart from StreetStallBuyConfirmUI4 here. A change to one of these groups may need both headers.
WORDING(Common_Multi_Char) WORDING(Label_ItemMove) WORDING(LoginBonusUI24) WORDING(ShopMainBuyUI4)
WORDING(ShopBuyCountInputUI2) WORDING(ShopBuyCountInputUI3) WORDING(ShopBuyCountInputUI6) WORDING(ShopBuyCountInputUI7)
WORDING(ShopBuyCountInputUI8) WORDING(ShopBuyCountInputUI10) WORDING(ShopSellCountInputUI13)
WORDING(StreetStallBuyConfirmUI4) WORDING(WarehouseDepositUI20) WORDING(GXShopMainUI1) WORDING(GXShopMainUI6)
WORDING(GXShopMainUI7) WORDING(GXShopMainUI8) WORDING(GXShopMainUI9) WORDING(GXShopMainUI12) WORDING(GXShopMainUI15)
WORDING(GXShopMainUI16) WORDING(GXShopMainUI17) WORDING(GXShopMainUI18) WORDING(GXShopMainUI19)
WORDING(GXShopItemBuyUI1) WORDING(GXShopItemBuyUI6) WORDING(GXShopItemBuyUI9) WORDING(GXShopItemBuyUI13)
WORDING(GXShopItemBuyUI14) WORDING(GXShopItemBuyUI15) WORDING(GXShopItemBuyUI16) WORDING(GXShopItemBuyUI28)
WORDING(GXShopItemBuyUI29) WORDING(PaidShopUI21) WORDING(BuybackShopUI6) WORDING(Common_HaveGoldLabel)
WORDING(DApprisalUI5) WORDING(DPremiumPassUI1) WORDING(DPremiumPassUI2) WORDING(DPremiumPassUI3)
WORDING(DPremiumPassUI4) WORDING(DPremiumPassUI5) WORDING(DPremiumPassUI6) WORDING(AgeConfirmationUI1)
WORDING(AgeConfirmationUI2) WORDING(AgeConfirmationUI3) WORDING(AgeConfirmationUI4) WORDING(AgeConfirmationUI5)
WORDING(AgeConfirmationUI6) WORDING(AgeConfirmationUI7) WORDING(AgeConfirmationUI8) WORDING(DLuckyBoxUI1)
WORDING(DLuckyBoxUI3) WORDING(DLuckyBoxUI4) WORDING(DLuckyBoxUI5) WORDING(DLuckyBoxUI6) WORDING(DLuckyBoxUI7)
WORDING(DLuckyBoxUI8) WORDING(DLuckyBoxUI9) WORDING(DRandomBoxUI1) WORDING(DRandomBoxUI2) WORDING(Shop_Unconfirmed) WORDING(Shop_PaidForLater) WORDING(Shop_OtherAccount) WORDING(Shop_OtherAccountWaiting)
}  // namespace Text
