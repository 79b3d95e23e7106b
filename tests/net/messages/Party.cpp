/*
 * Checks party search and membership messages in both directions, above all which parts are left
 * out or defaulted when a value is not given or an answer ends early.
 */
#include "net/messages/Party.h"

#include "net/Bodies.h"

TEST(net_messages, LookingForParties) {
  EXPECT_EQ(Written(PartyListAcceptRequest{}), "01 ");
  EXPECT_EQ(Written(PartyListAcceptRequest{true, 1, 2}), Hex(Bytes("01 01 3FF0000000000000 4000000000000000")));
  // The first number takes one byte, so of 0x102 only 02 is sent.
  EXPECT_EQ(Written(PartyTakeupRequest(0x102, "pw", 7)), Hex(Bytes("02 02'pw' 00000001 00000007 01")));
  EXPECT_EQ(Written(PartyTakeupRequest(0x102, "")), Hex(Bytes("02 00 00000000 00000000 01")));

  // Levels come after all members; 0x14 at the end makes Ann's level 20.
  std::string members = "00000010 00000001 00000007 03'Ann' 0000000000000005 0000000B";
  EXPECT_TRUE(Read<PartyInfoFromPartyNoResponse>(members).member_infos.empty()) << "no levels";
  auto ann = Read<PartyInfoFromPartyNoResponse>(members + "00000014").member_infos.at(0).GetPartyMemberInfo();
  EXPECT_EQ(ann.name, "Ann");
  EXPECT_EQ(ann.lv, 20);

  auto own = Read<AreaPartyGetMyAcceptPartyResponse>("00000004 00000001 00000063 02'hi' 00").AcceptInfo;
  EXPECT_EQ(own.maxLv, 99);
  EXPECT_EQ(own.max_rank, 0);
}
