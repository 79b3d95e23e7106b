/*
 * Checks how worn equipment and avatar parts are sorted into their places, and how equipment sets
 * and shortcut groups are written. Items are plain eight-byte numbers whose place in the body
 * decides the part, so these tests rest on the order of the values.
 */
#include "net/messages/Equipment.h"

#include "net/Bodies.h"

namespace {

/// Numbers of eight bytes.
std::string Numbers(std::initializer_list<int> values) {
  std::string text;
  // Sixteen digits without a space make one number: 8 becomes 0000000000000008. Values must not be
  // negative, as fmt would write a minus sign.
  for (int value : values) text += fmt::format("{:016X}", value);
  return text;
}

}  // namespace

TEST(net_messages, EquipmentByPart) {
  // Numbers up to 14 are equipment and those from 21 are avatar parts, so a value in the wrong
  // list shows at once. The two lists alternate on the wire.
  std::string list =
      Numbers({1, 2, 3, 4, 5, 6, 7, 21, 22, 23, 24, 8, 25, 26, 27}) + "00000004 00000005" + Numbers({9, 10, 28, 29});
  // From here a single byte stands before each item.
  for (int item : {11, 12, 13, 14, 30, 31, 32, 33}) list += "00" + Numbers({item});
  auto equipment = Read<EquipListResponsePacket>(list);
  EXPECT_EQ(equipment.inEquipItemList[EquipParts::JUEL], 8);
  EXPECT_EQ(equipment.inEquipItemList[EquipParts::CHARM_MAIN], 12);
  EXPECT_EQ(equipment.inEquipItemList[EquipParts::ACCESSARY9], 0);
  EXPECT_EQ(equipment.avatarItemList[AvatarParts::LEFT], 25);
  EXPECT_EQ(equipment.avatarItemList[AvatarParts::ACCESSARY8], 33);
  EXPECT_EQ(equipment.avatarAccessoryCapacity, 5);
}

TEST(net_messages, EquipmentSet) {
  std::vector<int64_t> equipped{1, 2, 3, 4, 5, 6, 7, 8};
  std::string unworn = Numbers({0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  EXPECT_EQ(Written(EquipSetSaveRequest(9, equipped, {})),
            Hex(Bytes("00000009" + Numbers({4, 5, 3, 1, 2, 6, 7, 0, 0}) + unworn)));
  EquipSetEquipFailInfo fail{EquipSetEquipFailInfo::Index_Caps, true, EquipSetEquipFailInfo::NgReason_Level};
  EXPECT_EQ(fail.ToString(), "eqIndex(Avatar):Index_Caps isAvatar:True ngReason:NgReason_Level");
}

TEST(net_messages, ShortcutGroup) {
  ShortcutGroupUpdateRequestPacket request{{5, "", {{1, {{1, 7}, {2, 0}}}}}};
  EXPECT_EQ(Written(request), Hex(Bytes("00000005 0000 00000001 00000001 00000002 00000001 0000000000000007 00000002"
                                        "0000000000000000")));
  // A count of FFFFFFFF gives no pages.
  EXPECT_TRUE(Read<ShortcutGroupUpdateRequestPacket>("00000005 0000 FFFFFFFF").group.pageS.empty());
}
