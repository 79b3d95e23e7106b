/*
 * Checks the pet messages and one recycling request: how unset values are written, and how answers
 * with absent parts are read.
 */
#include "net/messages/Pet.h"

#include "net/Bodies.h"

TEST(net_messages, Pets) {
  // Flag and number are optional; each goes out as FF while unset, so the length stays the same.
  EXPECT_EQ(Written(PetChangeStateRequest{41}), Hex(Bytes("0000000000000029 FF FF")));
  EXPECT_EQ(Written(PetChangeStateRequest{41, true, 2}), Hex(Bytes("0000000000000029 01 02")));
  EXPECT_FALSE(Read<PetGetStatusEffectResponse>("00 00000001").info);
  EXPECT_EQ(Read<PetGetStatusEffectResponse>("01 00000001 00000002 FFFF").info->add_str, -1);
  // The message ends after the crystal flag, so the list of crystal names stays empty.
  auto pets = Read<PetListingResponse>("0001 0000000000000029 00000007 01 0014 00000005 02 00000009 0001 03'Ann' 01");
  EXPECT_EQ(pets.infoS.at(0).taking_character_name, std::vector<std::string>{"Ann"});
  EXPECT_TRUE(pets.infoS[0].crystal_flg);
  EXPECT_TRUE(pets.infoS[0].crystal_character_name.empty());
  EXPECT_EQ(Written(Recycle::RecycleExchagePointForItemRequestPacket{7}), "00 00 00 07 01 ");
}
