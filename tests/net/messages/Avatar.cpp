/*
 * Checks how a character's look and colours are read, and how a salon request is written. Later
 * additions stand at the end of a message, so a body that stops early still gives a usable look.
 * The look is also turned into an IAvatarPacket, the form in which the worn things are compared
 * here.
 */
#include "net/messages/Avatar.h"

#include "net/Bodies.h"

TEST(net_messages, Look) {
  std::string worn =
      "00000001 00000002 00000003 00000004 00000005 00000006 00000007 00000008 00000009 0000000A"
      "0000000B 0000000C 0000000D 0000000E 0000000F 00000010 00000011";
  auto look = Read<ChrAvatarResponsePacket>("34" + worn +
                                            "12 00000002 00000012 00000013 01 00000014 00 00000015"
                                            "00 00000000 00 00000000");
  // The low byte 34 opens the message and the high byte 12 comes after the worn things; the short
  // body at the end of this test therefore gives just 0x34.
  EXPECT_EQ(look.inSeatNumber, 0x1234);
  EXPECT_EQ(look.avatarAccessoryF_no, 0x15);
  IAvatarPacket packet = look;
  EXPECT_EQ(packet.EquipHeadNo, 10);
  EXPECT_EQ(packet.AvatarHeadNo, 13);
  // The second entry of the counted list (00000002, then 0x12 and 0x13) becomes accessory D.
  EXPECT_EQ(packet.AvatarAccessoryNoD, 0x13);
  EXPECT_TRUE(packet.SkinColor.empty());

  EXPECT_EQ(Read<ChrAvatarResponsePacket>("34" + worn).inSeatNumber, 0x34);
}

TEST(net_messages, HairAndBodyColors) {
  auto colors = ReadRecord<HairBodyColorInfo>(0, "00000001 010203 00000001 040506");
  EXPECT_EQ(colors.haircolors, std::vector({Color32{1, 2, 3, 255}}));
  EXPECT_EQ(colors.facecolors, std::vector<Color32>(4)) << "black and transparent";
  // A list that is sent empty stays empty; the four default colours above stand in only when
  // version 0 has no face colours at all.
  EXPECT_TRUE(ReadRecord<HairBodyColorInfo>(1, "00000000 00000000 00000000").facecolors.empty());

  HairSalonModifyRequest request{.face_type = 5,
                                 .use_makeup_stone = true,
                                 .new_hair_type = 300,
                                 .hairBodyColorInfo = {{{1, 2, 3}}, {}, {{4, 5, 6}, {7, 8, 9}}}};
  // Each list is filled up to four colours: three black after the hair, four for the empty body
  // list, and two after the face.
  std::string black = "000000";
  EXPECT_EQ(Written(request), Hex(Bytes("01 00 00 0005 01 012C 010203" + black + black + black + black + black + black +
                                        black + "040506 070809" + black + black)));
}
