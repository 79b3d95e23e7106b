/*
 * Registers the messages about looks and colours, lays out their fields on the wire and converts
 * the different look messages into the common IAvatarPacket. ChrAvatarResponsePacket and
 * ChrAvatar2ResponsePacket share the pieces Worn, MoreAccessories and Colors, called in that order
 * with their own fields in between. The pieces ask more() before each optional group, so a shorter
 * message leaves the later members at their defaults. The colours of the thirteen parts are always
 * walked through Parts(), whose order is therefore part of the format.
 */
#include "net/messages/Avatar.h"

#include "net/Packets.h"

void RegisterAvatarMessages(PacketRegistry& registry) {
  registry.Requests<CharacterLooksInfoRequestPacket, HairSalonModifyRequest, AvatarColorGetInfoRequest,
                    AvatarColorSetInfoRequest, AvatarColorChangeRequest, StandbyPoseGetRequestPacket,
                    StandbyPoseSetRequestPacket>();
  // ChrAvatarResponsePacket and ChrAvatar2ResponsePacket have no request of their own among those
  // above.
  registry.Responses<ChrAvatarResponsePacket, ChrAvatar2ResponsePacket, CharacterLooksInfoResponsePacket,
                     HairSalonModifyResponse, AvatarColorGetInfoResponse, AvatarColorSetInfoResponse,
                     AvatarColorChangeResponse, StandbyPoseGetResponsePacket, StandbyPoseSetResponsePacket>();
}

void HairBodyColorInfo::Fields(Wire& w) {
  for (auto& color : w.list32(haircolors)) color.Fields(w);
  for (auto& color : w.list32(bodycolors)) color.Fields(w);
  if (w.since(1)) {
    for (auto& color : w.list32(facecolors)) color.Fields(w);
  } else {
    // Version 0 has no face colours. Four default ones take their place, so code that indexes the
    // four face colours also works with older records.
    facecolors.assign(4, {});
  }
}

void HairBodyColorInfo::FourOfEach(Wire& w) {
  for (auto* colors : {&haircolors, &bodycolors, &facecolors}) {
    // Nothing on the wire tells the count, so each list must have exactly four entries, twelve
    // colours in all. A list of two is padded with two default colours; a fifth entry would be
    // dropped. This changes the object itself, not a copy.
    colors->resize(4);
    for (auto& color : *colors) color.Fields(w);
  }
}

// The order here is the order on the wire for both PartColors and PartFlags, and swapping two
// entries would give one part the colours of another. The pointers lead into this object and are
// only good while it exists.
std::array<AvatarPartColors::Colors*, 13> AvatarPartColors::Parts() {
  return {&avatarHeadColor,       &avatarTopsColor,       &avatarBottomsColor,    &avatarRightweaponColor,
          &avatarLeftweaponColor, &avatarAccessoryAColor, &avatarAccessoryBColor, &avatarAccessoryCColor,
          &avatarAccessoryDColor, &avatarAccessoryEColor, &avatarAccessoryFColor, &avatarAccessoryGColor,
          &avatarAccessoryHColor};
}

void AvatarPartColors::PartColors(Wire& w) {
  for (Colors* part : Parts()) {
    // All four slots of each part are sent, 13 times 4 or 52 colours, whether or not the part has
    // colours of its own; PartFlags tells that separately.
    for (auto& slot : *part) slot.color.Fields(w);
  }
}

void AvatarPartColors::PartFlags(Wire& w) {
  for (Colors* part : Parts()) {
    w.boolean(part->front().isExist);
    // One flag is sent per part but every slot has its own, so the first slot's flag is copied to
    // the others. If true arrives for the head, all four head slots become true. Flags that
    // differed between the slots of a part are evened out to the first.
    for (auto& slot : *part) slot.isExist = part->front().isExist;
  }
}

void IAvatarPacket::SetColors(const HairBodyColorInfo& colors) {
  // The body colours become SkinColor. Each copied colour fills an optional, so no entry is empty
  // after this, and earlier contents are replaced.
  SkinColor.assign(colors.bodycolors.begin(), colors.bodycolors.end());
  HairColor.assign(colors.haircolors.begin(), colors.haircolors.end());
  FaceColor.assign(colors.facecolors.begin(), colors.facecolors.end());
}

ChrAvatarFields::operator IAvatarPacket() const {
  // Initialises only the AvatarPartColors base from this object, which copies the part colours and
  // flags in one go. All numbers start at 0 and have to be set below.
  IAvatarPacket look{*this};
  look.SexNo = inSex_no;
  look.FaceNo = inFace_no;
  look.HairNo = inHair_no;
  look.EquipHeadNo = inHead_no;
  look.EquipTopNo = inTops_no;
  look.EquipBottomNo = inBottoms_no;
  look.EquipRightWeaponNo = inRightweapon_no;
  look.EquipLeftWeaponNo = inLeftweapon_no;
  // Works because this class has the member names that SetAvatar expects. The body and hair colour
  // numbers have no counterpart in IAvatarPacket and are left behind.
  look.SetAvatar(*this);
  look.SetColors(hair_body_colorinfo);
  return look;
}

void ChrAvatarFields::Worn(Wire& w) {
  w.int32(inSex_no, inFace_no, inHair_no, inTops_no, inBottoms_no);
  w.int32(inBody_color_no, inHair_color_no, inRightweapon_no, inLeftweapon_no, inHead_no);
  // The avatar numbers come in two groups, and a message may end between them: tops, bottoms, head
  // and right weapon can be known while the left weapon and accessories A and B stay 0.
  if (w.more()) w.int32(avatarTops_no, avatarBottoms_no, avatarHead_no, avatarRightweapon_no);
  if (w.more()) w.int32(avatarLeftweapon_no, avatarAccessoryA_no, avatarAccessoryB_no);
}

void ChrAvatarFields::MoreAccessories(Wire& w) {
  if (w.more()) w.int32(avatarAccessoryCapacity, avatarAccessoryC_no, avatarAccessoryD_no);
}

void ChrAvatarFields::Colors(Wire& w) {
  // Colours and flags are two separate groups here, so a message can bring the colours and stop
  // before the flags. CharacterLooksInfoResponsePacket puts both into one group instead.
  if (w.more()) PartColors(w);
  if (w.more()) PartFlags(w);
  if (w.more()) w.record(hair_body_colorinfo);
  if (w.more()) w.record(itemAttributeData);
}

void ChrAvatarResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  Worn(w);
  // The seat number is split: its low part leads the message, and its high part follows only after
  // Worn. Until this line has run, inSeatNumber is incomplete, so it must not be used as a key
  // earlier.
  if (w.more()) w.seatHigh(inSeatNumber);
  MoreAccessories(w);
  // Each of the accessories E to H has a flag in front of its number. ChrAvatar2ResponsePacket
  // sends the four numbers without flags, so this block cannot be shared.
  if (w.more()) {
    w.boolean(isAccessoryE_available);
    w.int32(avatarAccessoryE_no);
    w.boolean(isAccessoryF_available);
    w.int32(avatarAccessoryF_no);
    w.boolean(isAccessoryG_available);
    w.int32(avatarAccessoryG_no);
    w.boolean(isAccessoryH_available);
    w.int32(avatarAccessoryH_no);
  }
  Colors(w);
}

void ChrAvatar2ResponsePacket::Fields(Wire& w) {
  w.int32(inCharactorNumber);
  w.typed1(inName);
  Worn(w);
  MoreAccessories(w);
  if (w.more()) w.int32(avatarAccessoryE_no, avatarAccessoryF_no, avatarAccessoryG_no, avatarAccessoryH_no);
  Colors(w);
}

void CharacterLooksInfoRequestPacket::Fields(Wire& w) { w.int32(character_no); }

void CharacterLooksInfoResponsePacket::Fields(Wire& w) {
  w.int32(result, sex_no, face_no, hair_no, body_color_no, hair_color_no);
  w.int32(equip_top_no, equip_bottom_no, equip_cap_no, equip_right_weapon_no, equip_left_weapon_no);
  w.int32(equip_accessoryA_no, equip_accessoryB_no, equip_accessoryC_no, equip_accessoryD_no);
  w.int32(avatar_top_no, avatar_bottom_no, avatar_cap_no, avatar_right_weapon_no, avatar_left_weapon_no);
  w.int32(avatar_accessoryA_no, avatar_accessoryB_no, avatar_accessoryC_no, avatar_accessoryD_no);
  // Equipment and avatar numbers for E to H form one group: either all eight are sent or none.
  if (w.more()) {
    w.int32(equip_accessoryE_no, equip_accessoryF_no, equip_accessoryG_no, equip_accessoryH_no);
    w.int32(avatar_accessoryE_no, avatar_accessoryF_no, avatar_accessoryG_no, avatar_accessoryH_no);
  }
  if (w.more()) {
    PartColors(w);
    PartFlags(w);
  }
  if (w.more()) w.record(hair_body_colorinfo);
  if (w.more()) w.int32(character_no);
  if (w.more()) w.record(itemAttributeData);
}

CharacterLooksInfoResponsePacket::operator IAvatarPacket() const {
  // As in the other conversion, this copies the part colours through the base class. The numbers
  // are then set one by one, since the names here, such as avatar_cap_no, do not fit SetAvatar.
  // The equip_accessory numbers have no place in the common form and are dropped.
  IAvatarPacket look{*this};
  look.SexNo = sex_no;
  look.FaceNo = face_no;
  look.HairNo = hair_no;
  look.EquipHeadNo = equip_cap_no;
  look.EquipTopNo = equip_top_no;
  look.EquipBottomNo = equip_bottom_no;
  look.EquipRightWeaponNo = equip_right_weapon_no;
  look.EquipLeftWeaponNo = equip_left_weapon_no;
  look.AvatarHeadNo = avatar_cap_no;
  look.AvatarTopNo = avatar_top_no;
  look.AvatarBottomNo = avatar_bottom_no;
  look.AvatarRightWeaponNo = avatar_right_weapon_no;
  look.AvatarLeftWeaponNo = avatar_left_weapon_no;
  look.AvatarAccessoryNoA = avatar_accessoryA_no;
  look.AvatarAccessoryNoB = avatar_accessoryB_no;
  look.AvatarAccessoryNoC = avatar_accessoryC_no;
  look.AvatarAccessoryNoD = avatar_accessoryD_no;
  look.AvatarAccessoryNoE = avatar_accessoryE_no;
  look.AvatarAccessoryNoF = avatar_accessoryF_no;
  look.AvatarAccessoryNoG = avatar_accessoryG_no;
  look.AvatarAccessoryNoH = avatar_accessoryH_no;
  look.SetColors(hair_body_colorinfo);
  return look;
}

void HairSalonModifyRequest::Fields(Wire& w) {
  w.uint8(hair_type, color_type, skin_color_type);
  // face_type and new_hair_type are 32 bits wide in memory but 16 on the wire, the first signed
  // and the second unsigned. A hair type of 300 fits here, though not in the one-byte hair_type.
  w.int16(face_type);
  w.boolean(use_makeup_stone);
  w.uint16(new_hair_type);
  hairBodyColorInfo.FourOfEach(w);
}

void AvatarColorGetInfoRequest::Fields(Wire& w) { w.int64(item_uid); }

void AvatarColorGetInfoResponse::Fields(Wire& w) {
  w.int64(avatarColorInfo.item_uid);
  // Four colours without a count, as the array's size is fixed; the request that sets them sends a
  // counted list.
  for (auto& color : avatarColorInfo.color) color.Fields(w);
}

void AvatarColorSetInfoRequest::Fields(Wire& w) {
  w.int64(item_uid);
  for (auto& color : w.list32(colorS)) color.Fields(w);
}

void AvatarColorChangeRequest::Fields(Wire& w) {
  w.int64(target_uid, ticket_uid);
  w.uint8(color_change_index);
}

void AvatarColorChangeResponse::Fields(Wire& w) {
  w.int32(result);
  // Only red, green and blue are sent, so the alpha of each colour is left untouched. Whoever
  // draws with them has to set it.
  for (auto& color : w.list8(color_array)) w.uint8(color.r, color.g, color.b);
}

void StandbyPoseGetResponsePacket::Fields(Wire& w) {
  // Ids are 16 bits wide in this list, but the request that selects a pose sends its id with 32.
  for (auto& id : w.list32(pose_ids)) w.uint16(id);
}

void StandbyPoseSetRequestPacket::Fields(Wire& w) { w.int32(standbyPoseId); }
