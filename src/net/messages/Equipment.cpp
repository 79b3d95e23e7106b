/*
 * Lays out the messages for worn items, saved equipment sets and skill shortcuts, and registers
 * them. Items are held by part in lists indexed with EquipParts and AvatarParts, while the
 * messages want them in fixed orders that differ from one message to another; most of the code is
 * this mapping. Requests put out all their fields, whereas several responses check more() and
 * leave later fields at their defaults when the data ends. The shortcut group messages share one
 * layout in PacketShortcut::GroupInfo::Fields.
 */
#include "net/messages/Equipment.h"

#include "net/Packets.h"

// Requests and responses go into separate lists, so a new message has to be added on the side it
// belongs to.
void RegisterEquipmentMessages(PacketRegistry& registry) {
  registry
      .Requests<EquipListRequestPacket, EquipPutOnRequestPacket, EquipTakeOffRequestPacket, EquipSetSaveRequest,
                EquipSetLoadRequest, EquipSetEquipRequest, EquipSetRenameRequest, SkillShortcutRegistRequestPacket,
                ShortcutGroupInfoRequestPacket, ShortcutGroupUpdateRequestPacket, ShortcutAllGroupInfoRequestPacket>();
  registry
      .Responses<EquipListResponsePacket, EquipPutOnResponsePacket, EquipTakeOffResponsePacket, EquipReloadResponse,
                 EquipSetSaveResponse, EquipSetLoadResponse, EquipSetEquipResponse, EquipSetRenameResponse,
                 SkillShortcutRegistResponsePacket, SkillShortcutAllListResponsePacket, ShortcutGroupInfoRsponsePacket,
                 ShortcutGroupUpdateRsponsePacket, ShortcutAllGroupInfoRsponsePacket>();
}

// Equipped and avatar items alternate in blocks of uneven size, and the order follows neither
// enum, so the blocks cannot be merged into two loops. Each item is an int64 stored under its
// part.
void EquipListResponsePacket::Fields(Wire& w) {
  // Passes several parts to a single w.int64 call in the order given, so the argument order is the
  // wire order. The lambda below does the same for avatar items.
  auto equipped = [&](auto... part) { w.int64(inEquipItemList[part]...); };
  auto worn = [&](auto... part) { w.int64(avatarItemList[part]...); };
  using enum EquipParts;
  // The bare names are EquipParts, thanks to the using above. Avatar parts must keep their prefix,
  // because names such as TOP occur in both enums and would otherwise pick the wrong one.
  equipped(RIGHT, LEFT, HEAD, TOP, UNDER, ACCESSARY1, ACCESSARY2);
  worn(AvatarParts::TOP, AvatarParts::UNDER, AvatarParts::HEAD, AvatarParts::RIGHT);
  equipped(JUEL);
  worn(AvatarParts::LEFT, AvatarParts::ACCESSARY1, AvatarParts::ACCESSARY2);
  w.int32(equipAccessoryCapacity, avatarAccessoryCapacity);
  equipped(ACCESSARY3, ACCESSARY4);
  worn(AvatarParts::ACCESSARY3, AvatarParts::ACCESSARY4);
  for (auto part : {ACCESSARY5, ACCESSARY6, ACCESSARY7, ACCESSARY8}) {
    // From accessory 5 on, one place is stepped over before each item. Dropping the skip would
    // shift all the items after it.
    w.skip(1);
    equipped(part);
  }
  for (auto part :
       {AvatarParts::ACCESSARY5, AvatarParts::ACCESSARY6, AvatarParts::ACCESSARY7, AvatarParts::ACCESSARY8}) {
    w.skip(1);
    worn(part);
  }
  // Accessories 9 and 10 are optional as a pair; without them their entries stay as they were.
  // There is no avatar counterpart for them here.
  if (!w.more()) return;
  for (auto part : {ACCESSARY9, ACCESSARY10}) {
    w.skip(1);
    equipped(part);
  }
}

void EquipPutOnRequestPacket::Fields(Wire& w) {
  w.int64(outUniqueNo);
  w.int32(outEquipPoint);
  w.boolean(outSkipChangeNotify, is_rental_avatar);
  w.int32(rental_item_no, setNo);
}

void EquipChanged::Fields(Wire& w) {
  // The result takes one byte here, while EquipSetEquipResponse and ShortcutGroupInfoRsponsePacket
  // send theirs as 32 bits.
  w.uint8(inResult);
  w.int64(inUniqueNo);
}

void EquipTakeOffRequestPacket::Fields(Wire& w) {
  w.int64(outTakeoffParts);
  w.int32(setNo);
}

// The tail is a chain of optional blocks that have no markers, so a block can be present only if
// all those before it are. A new block belongs at the end. Within a block the ids come without a
// check in between: the first one takes 18 of them at once.
void EquipReloadResponse::Fields(Wire& w) {
  w.seatLow(seatId);
  if (w.more()) w.seatHigh(seatId);
  if (w.more()) {
    w.int32(TopsItemNo, BottomsItemNo, CapsItemNo, Weapon1ItemNo, Weapon2ItemNo);
    w.int32(Accessory1ItemNo, Accessory2ItemNo, Accessory3ItemNo, Accessory4ItemNo);
    w.int32(avatarTopsItemNo, avatarBottomsItemNo, avatarCapsItemNo, avatarWeapon1ItemNo, avatarWeapon2ItemNo);
    w.int32(avatarAccessory1ItemNo, avatarAccessory2ItemNo, avatarAccessory3ItemNo, avatarAccessory4ItemNo);
  }
  if (w.more()) {
    w.int32(Accessory5ItemNo, Accessory6ItemNo, Accessory7ItemNo, Accessory8ItemNo);
    w.int32(avatarAccessory5ItemNo, avatarAccessory6ItemNo, avatarAccessory7ItemNo, avatarAccessory8ItemNo);
  }
  if (w.more()) PartColors(w);
  if (w.more()) PartFlags(w);
  if (w.more()) w.record(itemAttributeData);
  if (w.more()) w.int32(Accessory9ItemNo, Accessory10ItemNo);
}

// Copies the ids out of both lists into named fields, so the spans need to be valid only during
// construction.
EquipSetSaveRequest::EquipSetSaveRequest(int32_t setNo, std::span<const int64_t> equipItemList,
                                         std::span<const int64_t> avatarItemList)
    : setNo(setNo) {
  auto on = [](std::span<const int64_t> list, auto part) {
    auto index = static_cast<size_t>(part);
    // A list too short for a part gives 0 and not a read past its end: with 5 entries, index 7
    // yields 0. A shorter list is therefore accepted without notice.
    return index < list.size() ? list[index] : 0;
  };
  // Weapon 1 is the right hand and weapon 2 the left; the avatar weapons below follow the same
  // rule.
  weapon1UID = on(equipItemList, EquipParts::RIGHT);
  weapon2UID = on(equipItemList, EquipParts::LEFT);
  capsUID = on(equipItemList, EquipParts::HEAD);
  topsUID = on(equipItemList, EquipParts::TOP);
  bottomsUID = on(equipItemList, EquipParts::UNDER);
  accessory1UID = on(equipItemList, EquipParts::ACCESSARY1);
  accessory2UID = on(equipItemList, EquipParts::ACCESSARY2);
  accessory3UID = on(equipItemList, EquipParts::ACCESSARY3);
  accessory4UID = on(equipItemList, EquipParts::ACCESSARY4);
  accessory5UID = on(equipItemList, EquipParts::ACCESSARY5);
  accessory6UID = on(equipItemList, EquipParts::ACCESSARY6);
  accessory7UID = on(equipItemList, EquipParts::ACCESSARY7);
  accessory8UID = on(equipItemList, EquipParts::ACCESSARY8);
  accessory9UID = on(equipItemList, EquipParts::ACCESSARY9);
  accessory10UID = on(equipItemList, EquipParts::ACCESSARY10);
  avatarTopsUID = on(avatarItemList, AvatarParts::TOP);
  avatarBottomsUID = on(avatarItemList, AvatarParts::UNDER);
  avatarCapsUID = on(avatarItemList, AvatarParts::HEAD);
  avatarWeapon1UID = on(avatarItemList, AvatarParts::RIGHT);
  avatarWeapon2UID = on(avatarItemList, AvatarParts::LEFT);
  avatarAccessory1UID = on(avatarItemList, AvatarParts::ACCESSARY1);
  avatarAccessory2UID = on(avatarItemList, AvatarParts::ACCESSARY2);
  avatarAccessory3UID = on(avatarItemList, AvatarParts::ACCESSARY3);
  avatarAccessory4UID = on(avatarItemList, AvatarParts::ACCESSARY4);
  avatarAccessory5UID = on(avatarItemList, AvatarParts::ACCESSARY5);
  avatarAccessory6UID = on(avatarItemList, AvatarParts::ACCESSARY6);
  avatarAccessory7UID = on(avatarItemList, AvatarParts::ACCESSARY7);
  avatarAccessory8UID = on(avatarItemList, AvatarParts::ACCESSARY8);
}

// Sends setNo and then 28 ids with no optional part, so empty places must go out too. The order is
// not that of the constructor: tops, bottoms and caps come before the weapons, and accessories 5
// to 10 follow the first avatar block.
void EquipSetSaveRequest::Fields(Wire& w) {
  w.int32(setNo);
  w.int64(topsUID, bottomsUID, capsUID, weapon1UID, weapon2UID);
  w.int64(accessory1UID, accessory2UID, accessory3UID, accessory4UID);
  w.int64(avatarTopsUID, avatarBottomsUID, avatarCapsUID, avatarWeapon1UID, avatarWeapon2UID);
  w.int64(avatarAccessory1UID, avatarAccessory2UID, avatarAccessory3UID, avatarAccessory4UID);
  w.int64(accessory5UID, accessory6UID, accessory7UID, accessory8UID);
  w.int64(avatarAccessory5UID, avatarAccessory6UID, avatarAccessory7UID, avatarAccessory8UID);
  w.int64(accessory9UID, accessory10UID);
}

void EquipSetLoadRequest::Fields(Wire& w) { w.int32(setNo); }

// Starts with the same order of ids as EquipSetSaveRequest, but without setNo in front.
void EquipSetLoadResponse::Fields(Wire& w) {
  w.int64(TopsUID, BottomsUID, CapsUID, Weapon1UID, Weapon2UID);
  w.int64(Accessory1UID, Accessory2UID, Accessory3UID, Accessory4UID);
  w.int64(avatarTopsUID, avatarBottomsUID, avatarCapsUID, avatarWeapon1UID, avatarWeapon2UID);
  w.int64(avatarAccessory1UID, avatarAccessory2UID, avatarAccessory3UID, avatarAccessory4UID);
  if (w.more()) {
    w.int64(Accessory5UID, Accessory6UID, Accessory7UID, Accessory8UID);
    w.int64(avatarAccessory5UID, avatarAccessory6UID, avatarAccessory7UID, avatarAccessory8UID);
  }
  // The name and inspection stand between accessories 8 and 9, which directly follow the avatar
  // ids in EquipSetSaveRequest. The name uses typed1 here and string1 in EquipSetRenameRequest;
  // the two calls are not interchangeable.
  if (w.more()) w.typed1(name);
  if (w.more()) w.int32(inspection);
  if (w.more()) w.int64(Accessory9UID, Accessory10UID);
}

void EquipSetEquipRequest::Fields(Wire& w) {
  w.int32(setNo);
  w.boolean(isEquipOnly, isAvatarOnly);
}

void EquipSetEquipResponse::Fields(Wire& w) {
  w.int32(result);
  // With no data after the result, failList is left as it is, so a missing list and an empty one
  // look alike on a fresh packet.
  if (!w.more()) return;
  for (auto& fail : w.list32(failList)) {
    w.int32(fail.eqIndex);
    w.boolean(fail.isAvatar);
    w.int32(fail.ngReason);
  }
}

void EquipSetRenameRequest::Fields(Wire& w) {
  w.int32(setNo);
  w.string1(name);
}

void SkillShortcutRegistRequestPacket::Fields(Wire& w) {
  for (auto& shortcut : w.list32(shortcutList)) {
    w.int32(shortcut.type);
    w.int64(shortcut.skillNo);
  }
}

// Entries have characterNo in front, which the entries of SkillShortcutRegistRequestPacket lack,
// so one list can cover several characters.
void SkillShortcutAllListResponsePacket::Fields(Wire& w) {
  w.int32(packetVersionNo);
  for (auto& shortcut : w.list32(shortcutArray)) {
    w.int32(shortcut.characterNo, shortcut.type);
    w.int64(shortcut.skillNo);
  }
}

void ShortcutGroupInfoRequestPacket::Fields(Wire& w) { w.int32(character_no, group_set_no); }

void ShortcutGroupInfoRsponsePacket::Fields(Wire& w) {
  // The group below begins with a group_set_no of its own, so the number is in the message twice.
  w.int32(result, character_no, group_set_no);
  group.Fields(w);
}

void ShortcutGroupUpdateRequestPacket::Fields(Wire& w) { group.Fields(w); }

void ShortcutAllGroupInfoRsponsePacket::Fields(Wire& w) {
  for (auto& group : w.list32(groupS)) group.Fields(w);
}

void ItemEquipSetInfo::Fields(Wire& w) { w.int32(itemSetId, equipCount); }

// Used by the info answer, the update request and the list of all groups, so a change here touches
// all three. Pages contain slots, and both levels use listOrNone32 where the other lists here use
// list32; the name uses string2, not string1.
void PacketShortcut::GroupInfo::Fields(Wire& w) {
  w.int32(group_set_no);
  w.string2(group_set_name);
  for (auto& page : w.listOrNone32(pageS)) {
    w.int32(page.page_no);
    for (auto& slot : w.listOrNone32(page.dataS)) {
      w.int32(slot.type);
      w.int64(slot.anything_no);
    }
  }
}

// Builds a line for logs or messages. For eqIndex 7 on a plain item with ngReason 1 it gives:
// eqIndex(Equip):Index_Weapon1 isAvatar:False ngReason:NgReason_Level.
std::string EquipSetEquipFailInfo::ToString() const {
  // The position in the table is the number that was sent, so entries may be added at the end but
  // not moved. The same holds for the reasons.
  constexpr const char* indexes[] = {"Top",        "Bottoms",    "",           "",           "Caps",
                                     "Accessory1", "Accessory2", "Weapon1",    "Weapon2",    "Accessory3",
                                     "Accessory4", "Accessory5", "Accessory6", "Accessory7", "Accessory8"};
  constexpr const char* reasons[] = {"Invalid", "Level",       "Job",      "ReleaseCharaNo",
                                     "SexType", "ItemSubType", "DualEquip"};
  auto name = [](const char* prefix, int32_t value, std::span<const char* const> names) {
    // The range is tested before the table is touched, which keeps negative and too large numbers
    // out. A number without a name is printed bare: 20 comes out as 20, with no prefix.
    bool known = value >= 0 && value < static_cast<int32_t>(names.size()) && *names[value];
    return known ? prefix + std::string(names[value]) : std::to_string(value);
  };
  return fmt::format("eqIndex({}):{} isAvatar:{} ngReason:{}", isAvatar ? "Avatar" : "Equip",
                     name("Index_", eqIndex, indexes), isAvatar ? "True" : "False",
                     name("NgReason_", ngReason, reasons));
}
