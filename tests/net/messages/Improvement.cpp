/*
 * Checks the messages of crafting, status changes, skills and jobs. Several answers send one part
 * of their data as rows and add further columns or states later, which have to be joined to the
 * right row, by position when crafting and by number for skills.
 */
#include "net/messages/Improvement.h"

#include "net/Bodies.h"
#include "net/messages/Skill.h"

TEST(net_messages, Crafting) {
  CreatinListRequest request{.recipe_no = 7};
  request.Add({41}, false);
  request.Add({}, true);
  // Each try has its own count of items, one byte long: 01 with item 41, then 00 for the try
  // without any.
  EXPECT_EQ(Written(request), Hex(Bytes("00000002 00000007 01 0000000000000029 00 00 01")));

  auto crafted = ReadBack<CreationListResponsePacket>(
      "00000002 00000010 0001 00 00000001 0000 01 00000007 00000064 00000065 00000001 0000000000000029");
  EXPECT_EQ(crafted.list[1].result, GAMEAPIRESULT_FAIL);
  // The item numbers 100 and 101 come after the recipe, as a column of their own, and go to the
  // two results by position.
  EXPECT_EQ(crafted.list[1].item_no, 101);
  EXPECT_EQ(crafted.recipe_no, 7);
  EXPECT_TRUE(Read<CreationListResponsePacket>("00000000 00000007").gain_item_uid.empty());
  EXPECT_EQ(Written(ItemRandomStatusChangeRequestPacket{41, {1, 3}}), Hex(Bytes("0000000000000029 02 01 03")));

  ItemRandomStatusChangeRequestPacket many{41, std::vector<uint8_t>(300)};
  // The count is a single byte, so 300 entries are cut to 255. Written gives three characters for
  // each byte: two digits and a space.
  EXPECT_EQ(Written(many).size(), (8 + 1 + 255) * 3) << "never more than the count says";
}

TEST(net_messages, SkillList) {
  std::string skills = "0002 00000007 00000008" + Record(0, "0001 00000009");
  auto list = Read<LerningSkillLoadResponsePacket>(skills +
                                                   "01 0003 00000008 000003E8 01 00000063 00000000 01"
                                                   "00000008 000007D0 00 00000005 00000001 00000007");
  EXPECT_EQ(list.skillitem_noS(), std::vector({7, 8}));
  // No state is sent for skill 7, so its flag stays unset rather than false.
  EXPECT_FALSE(list.infoS[0].enable.has_value());
  EXPECT_EQ(list.infoS[1].enable, false);
  // Skill 8 has two states, of 1000 ms and enabled, and of 2000 ms and disabled; the second sets
  // both flag and time. The state of skill 99 matches no skill in the list and is passed over.
  EXPECT_EQ(list.infoS[1].charged_time, std::chrono::seconds(2)) << "the later of two states";
  EXPECT_EQ(list.passive_skill_slots.slots, std::vector({9}));
  EXPECT_EQ(list.slot_skillitem_noS, std::vector({7}));
  EXPECT_EQ(Read<LerningSkillLoadResponsePacket>(skills + "00 00000005").player_no, 5);

  EXPECT_EQ(Written(JobModifyRequest{300, 1}), Hex(Bytes("2C 00000001 0000012C")));
  EXPECT_EQ(Read<JobStrageRespons>("0001 2C 00000001 00000002").infoS[0].job_no, 44);
  EXPECT_EQ(Read<JobStrageRespons>("0001 2C 00000001 00000002 01 00000003 0000012C").infoS[0].job_no, 300);
}
