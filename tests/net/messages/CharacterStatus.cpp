/*
 * Checks the writing of status points and of the tower request, and the reading of buff sums,
 * where whole numbers arrive as floats and are rounded.
 */
#include "net/messages/CharacterStatus.h"

#include "net/Bodies.h"

TEST(net_messages, StatusPoints) {
  // The points are written twice, first in 16 bits and then in 32. 70000 is 0x11170, so the short
  // form keeps just 0x1170 and the long one holds the true value.
  EXPECT_EQ(Written(StatusApplyRequestPacket{3, 0, 0, 0, 70000}),
            Hex(Bytes("0003 0000 0000 0000 1170 00000003 00000000 00000000 00000000 00011170")));
  EXPECT_EQ(Written(MainTowerTransportRequest{7}), "00 00 00 07 ");
  // The second value is optional and adds its eight bytes only when it is given.
  EXPECT_EQ(Written(MainTowerTransportRequest{7, 9}), Hex(Bytes("00000007 0000000000000009")));
}

TEST(net_messages, Buffs) {
  std::string life = "0000000000000001 0000000000000002 00000000 00000000 00000000";
  for (int i = 0; i < 8; ++i) life += "00000000";
  auto buffs = Read<CharacterBuffAffectInfoResponsePacket>(life + "3F800000 40200000 40000000").total;
  EXPECT_EQ(buffs.addMSP, 2);
  EXPECT_EQ(buffs.addCritical, 2) << "2.5, to the even side";
  EXPECT_EQ(buffs.addAttackSpeedRate, 2);
  // 40600000 is 3.5 and becomes 4, where 2.5 became 2: halves go to the even neighbour. The body
  // also ends one float earlier than the one above.
  EXPECT_EQ(Read<CharacterBuffAffectInfoResponsePacket>(life + "3F800000 40600000").total.addCritical, 4);
}
