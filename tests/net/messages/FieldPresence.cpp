/*
 * Checks the messages by which characters enter a field, move and see each other. The first byte
 * of the answer to an entry decides which layout follows, and additions at the end may be missing.
 * Positions and turns of the short move messages are whole numbers in tenths.
 */
#include "net/messages/FieldPresence.h"

#include "net/Bodies.h"

TEST(net_messages, FieldEntry) {
  // With 06 the answer names another server: the field, a port and a host follow.
  auto elsewhere = Read<MobfieldInResponse>("06 000003E9 00001F90 0004'host' 00000001");
  EXPECT_EQ(elsewhere.inFieldNumber, 1001);
  EXPECT_EQ(elsewhere.inHost, "host");
  // With 03 the rest isn't read, though a field number is there.
  EXPECT_EQ(Read<MobfieldInResponse>("03 000003E9").inFieldNumber, 0);

  std::string entry = "10 00000007 34 000003E9 3F800000 00000000 40000000 00000000 00000000 00000000";
  std::string portals = "01 3F800000 00000000 00000000 000003EA 02 00000001 00000002";
  auto in = Read<MobfieldInResponse>(entry + portals + "00000005 00000006 FF");
  EXPECT_EQ(in.inSeatNumber, 0x34);
  EXPECT_EQ(in.portalInfoS[0].field_no, 1002);
  EXPECT_EQ(in.mob_idS, std::vector({1, 2}));
  EXPECT_EQ(in.maxRandomFloor2, 6);
  // FF stands for no channel; the longer body below sends 03 in the same place.
  EXPECT_FALSE(in.in_world_channel);
  EXPECT_EQ(in.inFieldGeometryNumber, 1001) << "the field itself when nothing else is said";

  in = ReadBack<MobfieldInResponse>(entry + portals + "00000005 00000006 03 000003EB 0101 12 04 01");
  EXPECT_EQ(in.in_world_channel, 3);
  EXPECT_EQ(in.inFieldGeometryNumber, 1003);
  EXPECT_EQ(in.startMobSeatNo, 0x101);
  // The high byte 12 comes long after the low byte 34, which alone gave seat 0x34 above.
  EXPECT_EQ(in.inSeatNumber, 0x1234);
  EXPECT_TRUE(in.isEnableHomeReturnIcon);
}

TEST(net_messages, Moves) {
  EXPECT_EQ(Written(ChrInfoRequestPacket{0x1234}), "34 12 ");
  auto turn = Read<MoveDirResponsePacket>("05 0384");
  EXPECT_EQ(turn.inSeatNumber, 5);
  // 0x0384 is 900 tenths, hence 90 degrees.
  EXPECT_EQ(turn.inRotY, 90);
  EXPECT_FALSE(turn.ignore_range);
  auto move = ReadBack<MovePosShortResponsePacket>("05 FFF1 FFF1 04D2 01 01 00");
  // The shorts are signed: FFF1 is -15 and gives -1.5, while 04D2 is 1234 and gives 123.4.
  EXPECT_EQ(move.pos, (Vector3{-1.5f, -1.5f, 123.4f}));
  EXPECT_EQ(move.inSeatNumber, 0x105);
  EXPECT_TRUE(move.ignore_range);
}

TEST(net_messages, CharactersNearby) {
  std::string one = "0001 03'Ann' 0014 2C 00000009 34";
  auto near = Read<NearCharacterInfoResponse>(one);
  EXPECT_EQ(near.infoS[0].seat_no, 0x34);
  // The addition at the end completes what the first part gave: the seat grows from 0x34 to
  // 0x1234, and the job from the byte 2C to 300.
  near = Read<NearCharacterInfoResponse>(one + "12 01 01 0000000000000000 0002'hi' 0000 0000012C");
  EXPECT_EQ(near.infoS[0].seat_no, 0x1234);
  EXPECT_EQ(near.infoS[0].login_date, DateTime());
  EXPECT_EQ(near.infoS[0].message, "hi");
  EXPECT_EQ(near.infoS[0].job_no, 300);
}
