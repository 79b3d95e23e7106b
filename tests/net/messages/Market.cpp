/*
 * Pins the byte layout of market, shop, ranking and event messages. Requests are compared as hex
 * text after writing, and answers are read from hex literals whose numbers differ, so that a
 * swapped field shows. Several answers are also read without their last blocks, which must leave
 * defaults instead of failing.
 */
#include "net/messages/Market.h"

#include "net/Bodies.h"
#include "net/messages/Event.h"

TEST(net_messages, MarketSearch) {
  std::string zero(8, '0');
  auto zeros = [&](int count) { return std::string(8 * count, '0'); };
  std::string start = zero + "00" + zeros(2), attributes = zeros(5);
  // Hex(Bytes(...)) brings the freely grouped literal into the evenly spaced form that Written
  // returns. The default search isn't all zero: it has a byte 01 and, as one 64-bit bound, the
  // largest signed number.
  EXPECT_EQ(Written(UserMarketProductsSearchRequest()),
            Hex(Bytes(start + "00 0000 0000 01" + zero + "00 00 0000000000000000 7FFFFFFFFFFFFFFF" + zeros(2) +
                      "0000000000000000" + zeros(3) + "00" + zeros(3) + attributes + "00" + zeros(2) + "00" + zero)));
  UserMarketProductsSearchRequest search{.search_item_random_status_types_list = {{1, 2, 3}, {}}};
  // Both levels carry a one-byte count: 02 lists, then 03 with its three numbers, then 00 for the
  // empty one. The last four bytes belong to the field after them.
  EXPECT_TRUE(Written(search).ends_with(Hex(Bytes("02 03 00000001 00000002 00000003 00 00000000"))));

  std::string first = "0000000000000001 00000002 00000003 0000000000000004 00000005 00000006 0000000000000007 00000008";
  std::string listings =
      "01 00000002" + first + "01 0003'key' FF 01 00 00000009 0000000A" + first + "00 FF 00 01 0000000B 0000000C";
  // What follows the listings comes in columns, not per listing: both dates first, then both
  // rates, 0x14 and 0x1E. So the second listing gets rate 30.
  auto found = Read<UserMarketProductsSearchResponse>(listings + "00000000000003E8 0000000000000000 00000014 0000001E");
  EXPECT_EQ(found.infos[0].password, "key");
  EXPECT_FALSE(found.infos[1].password);
  EXPECT_TRUE(found.infos[1].premiumBuyerFlg);
  EXPECT_EQ(found.infos[1].expireDate, 12);
  // 0x3E8 is 1000 milliseconds, and reading adds nine hours to it.
  EXPECT_EQ(found.infos[0].getDate, DateTime(std::chrono::hours(9) + std::chrono::seconds(1)));
  EXPECT_EQ(found.infos[1].buildStatusRate, 30);
  EXPECT_EQ(Read<UserMarketProductsSearchResponse>(listings).infos[0].buildStatusRate, 0);
}

TEST(net_messages, ShopRequests) {
  EXPECT_EQ(Written(ShopProductConsumeRequest(1, 2, true)), Hex(Bytes("00000001 00000002 01 00000000")));
  // A fourth argument puts 0 in place of the first number, here 1, and goes out as the last one.
  EXPECT_EQ(Written(ShopProductConsumeRequest(1, 2, true, 3)), Hex(Bytes("00000000 00000002 01 00000003")));
  auto status = Read<ShopRandomStatusProductGainResponse>("00000010 0001 00000005 0000000C").additional_status.at(0);
  EXPECT_EQ(status.status_type, RandomStatusType_COOL_SPEED);
  EXPECT_EQ(status.status_value, 12);
  EXPECT_FALSE(Read<ShopStoreBoxReceiveResponsePacket>("00000010 00000001 0000000000000005").change_item_packet_list);
}

TEST(net_messages, InspectionRanking) {
  // An eight-byte count comes first, then the two rows. The pairs of two-byte numbers follow for
  // all rows, and after them, if present, a four-byte number per row that replaces the first of
  // its pair.
  std::string rows = "0000000000000002 00000001 00000002 02'Al' 00000003 00000004 00000005 02'Bo' 00000006";
  auto ranking = Read<InspectionRankingBoardOrderResponsePacket>(rows + "FFFF 0007 0008 0009").rankingInfo;
  EXPECT_EQ(ranking[0].feaure_no, -1);
  EXPECT_EQ(ranking[1].level, 9);
  ranking = Read<InspectionRankingBoardOrderResponsePacket>(rows + "FFFF 0007 0008 0009 00000101 00000102").rankingInfo;
  EXPECT_EQ(ranking[1].feaure_no, 0x102);
  EXPECT_THROW(Read<InspectionRankingBoardOrderResponsePacket>("FFFFFFFFFFFFFFFF"), BadMessage);
}

TEST(net_messages, Events) {
  auto score = Read<Event201509GetScoreResponse>("0000003C 00000001 00000002 00000003");
  EXPECT_EQ(score.info.rest_player_num, 3);
  EXPECT_EQ(score.StartRestTime, 0);
  EXPECT_TRUE(Read<FacebookGainCheckResponse>("01 00").ios_review) << "before the third byte existed";

  auto box = Read<ChallengeItemListResponse>("0001 00000001 0002 01 0001 00000003 FFFF 00000004 05 06 07").infoS.at(0);
  EXPECT_TRUE(box.is_readied());
  EXPECT_FALSE(box.is_opened());
  EXPECT_EQ(box.itemS[0].item_amount, -1);
  EXPECT_EQ(box.itemS[0].slot_amount, 7);
  // The trailing 2 is written as 0002 ahead of the item, and of the item only the number,
  // uneven_reduce and slot_amount go out.
  ChallengeItemGainRequest gain{1, true, {.item_no = 3, .uneven_reduce = 5, .slot_amount = 7}, 2};
  EXPECT_EQ(Written(gain), Hex(Bytes("00000001 01 0002 00000003 05 07")));
}
