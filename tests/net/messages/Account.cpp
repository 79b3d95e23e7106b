/*
 * Checks how account and character lists are read in their shorter and longer forms, and how a new
 * character is written. A job number appears first as one byte and later in full, so 300 (0x12C)
 * arrives as 0x2C, which is 44, until the longer form corrects it.
 */
#include "net/messages/Account.h"

#include "net/Bodies.h"

TEST(net_messages, AccountList) {
  std::string body = "01 00000005 0001 00000005 00000009 0003'Ann' 00000014 2C";
  // The byte after the first number acts as a version: with 01 the four bytes at the end are left
  // alone and the job stays 44, with 02 they replace it by 300, and with 00 not even the accounts
  // are read.
  auto list = Read<AccountListResponse>("00000010 01" + body + "0000012C");
  EXPECT_EQ(list.accountNos, std::vector({5}));
  ASSERT_EQ(list.characters.size(), 1);
  EXPECT_EQ(list.characters[0].name, "Ann");
  EXPECT_EQ(list.characters[0].job, 44);
  EXPECT_EQ(Read<AccountListResponse>("00000010 02" + body + "0000012C").characters[0].job, 300);
  EXPECT_TRUE(Read<AccountListResponse>("00000010 00" + body).accountNos.empty());
  // A character count of FFFF with nothing behind it must give an empty list, not a failure.
  EXPECT_TRUE(Read<AccountListResponse>("00000010 02 00 FFFF").characters.empty());
}

TEST(net_messages, CharacterList) {
  std::string first = "05 01 00000009 03'Ann' 01 02 03 04 2C 05 0014 00000009";
  auto list = Read<ChrListResponsePacket>(first);
  EXPECT_EQ(list.inChrNum(), 1);
  EXPECT_EQ(list.inLastLoginCharacterNo, 9);
  EXPECT_EQ(list.inCharaInfo[0].inJobNo, 44);
  EXPECT_FALSE(list.inCharaInfo[0].need_rename);

  std::string colors = Record(1, "00000000 00000001 010203 00000000");
  list = Read<ChrListResponsePacket>(first + "000003E9 01 00 0102 0000012C" + colors);
  EXPECT_EQ(list.inCharaInfo[0].inFieldNo, 1001);
  EXPECT_EQ(list.inCharaInfo[0].inHairStyle, 0x102) << "no numbers of clones are there";
  EXPECT_EQ(list.inCharaInfo[0].inJobNo, 300);
  // Three bytes make a colour on the wire; the alpha is filled in as 255.
  EXPECT_EQ(list.inCharaInfo[0].hair_body_colorinfo.bodycolors, std::vector({Color32{1, 2, 3, 255}}));
}

TEST(net_messages, NewCharacter) {
  ChrAddRequestPacket request{.outName = "Ann", .outJobNo = 300, .setNo = 2, .weaponNo = 7};
  request.hairBodyColorInfo.haircolors = {{1, 2, 3}};
  std::string black = "000000";
  std::string colors = "010203" + black + black + black;
  // Three lists of four colours are written whatever the request holds: one given and three black
  // for the hair, then eight black for the two empty lists.
  for (int i = 0; i < 8; ++i) colors += black;
  EXPECT_EQ(Written(request), Hex(Bytes("03'Ann' 00 00 01 01 2C 00 00000002 0000012C" + colors + "07")));
}
