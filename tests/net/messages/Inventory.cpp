/*
 * Checks the two longest item records, an entry of the bag and an item lying on the ground. Both
 * nest or extend versioned records, and the bag's entry has lists of varying length in its middle.
 * A wrong length there would shift what follows, so values from the start to the end of the body
 * are compared.
 */
#include "net/messages/Inventory.h"

#include "net/Bodies.h"

TEST(net_messages, ItemEntry) {
  std::string status = Record(2, "00000001 3F800000 00000003 00000002 00000004 00000005");
  std::string equipment = Record(2,
                                 "0000000000000064 00000001 00000002 00000003 00000004 00000005 00000000"
                                 "0000000100000005 00000000 00000006 00000007 00000008 00000009");
  std::string orb = Record(0, "00000000 0000000000000000 00000000 0000000000000000");
  std::string colors = "01 010203 040506 070809 0A0B0C";
  // Builds a whole entry and leaves open just the time of receipt and the orbs; the closing orb is
  // added here, so `orbs` must hold its count and as many further records as that count says.
  auto entry = [&](std::string_view received, std::string_view orbs) {
    return "00000000000000FF 00000007 00000002 01 00000002 0000" + std::string(received) +
           "00000000 0000000B 0000000000000000 0001" + status + "00000003" + equipment +
           "0000000000000000 0000000C 00 000000000000000D" + std::string(orbs) + orb +
           "00000001 0000000000000002 00000000000007D0 00 00000000 0000000000000000 00000000" + colors + "00" +
           Record(0, "0000000A 00000014") + Record(1, "00000001 00000002 00000003") +
           Record(2, "00000002 00000008 00000000");
  };
  using Bag = InventoryListResponsePacket::Bag;
  Bag item = Read<Bag>(entry("00000000000007D0", "00000002 00000000" + orb + orb));
  EXPECT_EQ(item.itemUniqueNo, 255);
  EXPECT_EQ(item.tradeState, InventoryListResponsePacket::LIMIT);
  // 0x7D0 is 2000 milliseconds, which gives the two seconds; the nine hours are added when the
  // time is read.
  EXPECT_EQ(item.getDate, DateTime(std::chrono::hours(9) + std::chrono::seconds(2)));
  EXPECT_EQ(item.relic_box_item_no, 11);
  ASSERT_EQ(item.additional_status_array.size(), 1);
  EXPECT_EQ(item.additional_status_array[0].group_type, RandomStatusGroupType_Sub_2);
  EXPECT_EQ(item.equip_status.MinGuranteedValue, 5) << "the low half of eight bytes";
  EXPECT_EQ(item.equip_status.Hit, 9);
  EXPECT_EQ(item.exp, 13);
  EXPECT_EQ(item.sellHistoryData.sellTotalPrice, 2);
  EXPECT_TRUE(item.avatarColorData[3].isExist);
  // The fourth of the colours 010203, 040506, 070809 and 0A0B0C; again the alpha isn't sent and
  // becomes 255.
  EXPECT_EQ(item.avatarColorData[3].color, (Color32{10, 11, 12, 255}));
  EXPECT_EQ(item.durabilityData.max_durability, 20);
  EXPECT_EQ(item.relotteryData.relottery_recover_count, 3);
  // The list's count is 2, and an attribute of 0 is kept as an entry.
  EXPECT_EQ(item.itemAttributeData.item_attribute_id_list, (std::vector{8, 0}));

  // A time of zero means no date at all, so the optional stays empty. The orb count FFFFFFFF must
  // be taken as no orbs.
  EXPECT_FALSE(Read<Bag>(entry("0000000000000000", "FFFFFFFF 00000000")).getDate);
}

TEST(net_messages, DroppedItem) {
  std::string first = "00000001 00000002 3F800000 40000000 40400000 0000001E 00000001 00000000";
  auto drop = ReadRecord<DropItemData>(3, first + "00000000 0000 00000032");
  EXPECT_EQ(drop.DropPos, (Vector3{1, 2, 3}));
  EXPECT_EQ(drop.DropReason, DropItemData::DropItemReason_PvPvEBattleRoyalObject);
  // 0x32 is 50, the last number that version 3 brings.
  EXPECT_EQ(drop.build_status_rate, 50);
  EXPECT_EQ(drop.ItemCount, 0) << "comes with version 4";
}
