/*
 * Checks the messages for using, selling, buying back and storing items, above all what short
 * answers leave as defaults.
 */
#include "net/messages/ItemHandling.h"

#include "net/Bodies.h"

TEST(net_messages, ItemUse) {
  // An answer without a list of used items fits any number; once a list is there, only the items
  // in it match.
  EXPECT_TRUE(Read<InventoryUseResponsePacket>("10").CheckUseItemUniqueNo(42));
  auto used = Read<InventoryUseResponsePacket>("18 00000002 00000007 00000008 0000000000000029 FFFFFFFF");
  EXPECT_EQ(used.itemNoS, std::vector({7, 8}));
  EXPECT_TRUE(used.CheckUseItemUniqueNo(41));
  EXPECT_FALSE(used.CheckUseItemUniqueNo(42));
  EXPECT_EQ(Written(SellSomeItemsRequestPacket{{{41, 2}}}), Hex(Bytes("00000001 0000000000000029 00000002")));
  // The missing count is -1, which keeps it apart from a real 0.
  EXPECT_EQ(Read<ItemSellHistoryBuybackResponsePacket>("00000010").buyBackCount, -1);
  EXPECT_EQ(Read<GarageMovetoBagRespons>("00000001 00000001 00000007").fromItemInfo.itemNo, 0);
  auto status = Read<GetItemStatusResponse>("0000000000000029 00000001 0002 0001 FFFF FFFF").statusup_infoS.at(0);
  EXPECT_EQ(status.item_uid, 41);
  EXPECT_EQ(status.statusup_no, 65535);
  // The same two bytes FFFF are read twice, unsigned for the number (65535) and signed for the
  // amount (-1).
  EXPECT_EQ(status.amount, -1);
}
