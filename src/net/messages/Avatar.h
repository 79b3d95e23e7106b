/*
 * Describes how characters look and how their hair, bodies and avatar items are coloured. The
 * messages name the same things differently, so ChrAvatarFields and
 * CharacterLooksInfoResponsePacket each convert to IAvatarPacket, and code that shows a character
 * needs to know only that type. AvatarPartColors is the base of all three and carries the part
 * colours through the conversion. The rest are requests and responses for the hair salon, item
 * colours and standby poses.
 */
#pragma once
#include "net/messages/Inventory.h"
#include "types/SeatNo.h"

// Setting a pose is 12881 and getting the poses 12882, the reverse of the order in which the
// structs stand below.
constexpr PacketType PACKET_TYPE_CHRAVATAR{70}, PACKET_TYPE_CHRAVATAR2{71}, PACKET_TYPE_HAIR_SALON_MODIFY{253},
    PACKET_TYPE_CHARACTER_LOOKS_INFO{2416}, PACKET_TYPE_AVATAR_COLOR_GET_INFO{9985},
    PACKET_TYPE_AVATAR_COLOR_SET_INFO{9986}, PACKET_TYPE_AVATAR_COLOR_CHANGE{9987}, PACKET_TYPE_SET_STANDBY_POSE{12881},
    PACKET_TYPE_GET_STANDBY_POSES{12882};

void RegisterAvatarMessages(PacketRegistry& registry);

/// The colours of hair, body and face, up to four each.
struct HairBodyColorInfo {
  // Fields reads counted lists, so their sizes follow the message; check a size before indexing.
  // Only FourOfEach guarantees four entries in all three.
  std::vector<Color32> haircolors, bodycolors, facecolors;
  void Fields(Wire& w);
  /// As requests carry them: always four of each, without counts.
  void FourOfEach(Wire& w);
};

/// The colours of every part that an avatar item can cover.
struct AvatarPartColors {
  using Colors = std::array<InventoryListResponsePacket::AvatarColorData, 4>;
  // A new part also has to be added to Parts(), whose array size of 13 is fixed; otherwise neither
  // its colours nor its flag would be sent.
  Colors avatarHeadColor, avatarTopsColor, avatarBottomsColor, avatarRightweaponColor, avatarLeftweaponColor;
  Colors avatarAccessoryAColor, avatarAccessoryBColor, avatarAccessoryCColor, avatarAccessoryDColor;
  Colors avatarAccessoryEColor, avatarAccessoryFColor, avatarAccessoryGColor, avatarAccessoryHColor;

  // Sends the colours only. Call it before PartFlags, as that is the order on the wire.
  void PartColors(Wire& w);
  /// Which parts have colours of their own.
  void PartFlags(Wire& w);

 private:
  // Not const, because the callers write through the pointers while a message is read.
  std::array<Colors*, 13> Parts();
};

/// What all messages about a character's look have in common.
struct IAvatarPacket : AvatarPartColors {
  // Equipment and avatar items are kept side by side instead of being merged, so the choice of
  // what to draw is left to the user of this type.
  int32_t SexNo = 0, FaceNo = 0, HairNo = 0;
  int32_t EquipHeadNo = 0, EquipTopNo = 0, EquipBottomNo = 0, EquipRightWeaponNo = 0, EquipLeftWeaponNo = 0;
  int32_t AvatarHeadNo = 0, AvatarTopNo = 0, AvatarBottomNo = 0, AvatarRightWeaponNo = 0, AvatarLeftWeaponNo = 0;
  int32_t AvatarAccessoryNoA = 0, AvatarAccessoryNoB = 0, AvatarAccessoryNoC = 0, AvatarAccessoryNoD = 0;
  int32_t AvatarAccessoryNoE = 0, AvatarAccessoryNoF = 0, AvatarAccessoryNoG = 0, AvatarAccessoryNoH = 0;
  // Empty until SetColors is called. The entries are optional so that a single colour can be left
  // unset, though SetColors itself sets each one it copies.
  std::vector<std::optional<Color32>> SkinColor, HairColor, FaceColor;

  void SetColors(const HairBodyColorInfo& colors);
  /// What is worn over the equipment, from a message that names it as ChrAvatarFields does.
  template <class T>
  void SetAvatar(const T& worn) {
    AvatarHeadNo = worn.avatarHead_no;
    AvatarTopNo = worn.avatarTops_no;
    AvatarBottomNo = worn.avatarBottoms_no;
    AvatarRightWeaponNo = worn.avatarRightweapon_no;
    AvatarLeftWeaponNo = worn.avatarLeftweapon_no;
    AvatarAccessoryNoA = worn.avatarAccessoryA_no;
    AvatarAccessoryNoB = worn.avatarAccessoryB_no;
    AvatarAccessoryNoC = worn.avatarAccessoryC_no;
    AvatarAccessoryNoD = worn.avatarAccessoryD_no;
    AvatarAccessoryNoE = worn.avatarAccessoryE_no;
    AvatarAccessoryNoF = worn.avatarAccessoryF_no;
    AvatarAccessoryNoG = worn.avatarAccessoryG_no;
    AvatarAccessoryNoH = worn.avatarAccessoryH_no;
  }
};

/// The look of a character, on the field or in the list of characters.
struct ChrAvatarFields : AvatarPartColors {
  int32_t inSex_no = 0, inFace_no = 0, inHair_no = 0, inTops_no = 0, inBottoms_no = 0;
  int32_t inBody_color_no = 0, inHair_color_no = 0, inRightweapon_no = 0, inLeftweapon_no = 0, inHead_no = 0;
  int32_t avatarTops_no = 0, avatarBottoms_no = 0, avatarHead_no = 0, avatarRightweapon_no = 0;
  int32_t avatarLeftweapon_no = 0, avatarAccessoryA_no = 0, avatarAccessoryB_no = 0;
  // The capacity travels in the same group as accessories C and D and is not taken over into
  // IAvatarPacket.
  int32_t avatarAccessoryCapacity = 0, avatarAccessoryC_no = 0, avatarAccessoryD_no = 0;
  int32_t avatarAccessoryE_no = 0, avatarAccessoryF_no = 0, avatarAccessoryG_no = 0, avatarAccessoryH_no = 0;
  HairBodyColorInfo hair_body_colorinfo;
  ItemAttributeData itemAttributeData;

  operator IAvatarPacket() const;
  // The conversion to IAvatarPacket loses this number and the hair colour number below, so read
  // them from the message itself.
  int32_t BodyColorNo() const { return inBody_color_no; }
  int32_t HairColorNo() const { return inHair_color_no; }

  // The three pieces of the layout shared by the derived messages. Call them in this order; the
  // derived Fields methods put their own fields in between.
  void Worn(Wire& w);
  void MoreAccessories(Wire& w);
  void Colors(Wire& w);
};

struct ChrAvatarResponsePacket : ChrAvatarFields {
  static constexpr auto packetId = PACKET_TYPE_CHRAVATAR;
  SeatNo inSeatNumber;
  // These flags exist only in this message. The conversion ignores them and passes on the
  // accessory numbers, even of a slot marked as unavailable.
  bool isAccessoryE_available = false, isAccessoryF_available = false;
  bool isAccessoryG_available = false, isAccessoryH_available = false;
  void Fields(Wire& w);
};

/// One arrives for each character when the list of characters is asked for.
struct ChrAvatar2ResponsePacket : ChrAvatarFields {
  static constexpr auto packetId = PACKET_TYPE_CHRAVATAR2;
  int32_t inCharactorNumber = 0;
  std::string inName;
  void Fields(Wire& w);
};

struct CharacterLooksInfoRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHARACTER_LOOKS_INFO;
  int32_t character_no = 0;
  void Fields(Wire& w);
};

struct CharacterLooksInfoResponsePacket : AvatarPartColors {
  static constexpr auto packetId = PACKET_TYPE_CHARACTER_LOOKS_INFO;
  ServerApiResult result{};
  int32_t sex_no = 0, face_no = 0, hair_no = 0, body_color_no = 0, hair_color_no = 0;
  int32_t equip_top_no = 0, equip_bottom_no = 0, equip_cap_no = 0, equip_right_weapon_no = 0, equip_left_weapon_no = 0;
  int32_t equip_accessoryA_no = 0, equip_accessoryB_no = 0, equip_accessoryC_no = 0, equip_accessoryD_no = 0;
  int32_t equip_accessoryE_no = 0, equip_accessoryF_no = 0, equip_accessoryG_no = 0, equip_accessoryH_no = 0;
  int32_t avatar_top_no = 0, avatar_bottom_no = 0, avatar_cap_no = 0;
  int32_t avatar_right_weapon_no = 0, avatar_left_weapon_no = 0;
  int32_t avatar_accessoryA_no = 0, avatar_accessoryB_no = 0, avatar_accessoryC_no = 0, avatar_accessoryD_no = 0;
  int32_t avatar_accessoryE_no = 0, avatar_accessoryF_no = 0, avatar_accessoryG_no = 0, avatar_accessoryH_no = 0;
  HairBodyColorInfo hair_body_colorinfo;
  // Sent in an optional group near the end, so 0 can mean that the answer did not name its
  // character.
  int32_t character_no = 0;
  ItemAttributeData itemAttributeData;

  operator IAvatarPacket() const;
  void Fields(Wire& w);
};

struct HairSalonModifyRequest {
  static constexpr auto packetId = PACKET_TYPE_HAIR_SALON_MODIFY;
  // hair_type starts at 1, unlike the other numbers here, and has one byte. new_hair_type is the
  // wider member, for hair types beyond 255.
  uint8_t hair_type = 1, color_type = 0, skin_color_type = 0;
  int32_t face_type = 0;
  bool use_makeup_stone = false;
  int32_t new_hair_type = 0;
  HairBodyColorInfo hairBodyColorInfo;
  void Fields(Wire& w);
};

struct HairSalonModifyResponse : OnlyResult<PACKET_TYPE_HAIR_SALON_MODIFY> {};

/// The colours of one avatar item.
struct AvatarColorInfo {
  int64_t item_uid = 0;
  // A fixed array, so there are always four colours, unlike the lists in HairBodyColorInfo.
  std::array<Color32, 4> color;
};

struct AvatarColorGetInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_AVATAR_COLOR_GET_INFO;
  int64_t item_uid = 0;
  void Fields(Wire& w);
};

struct AvatarColorGetInfoResponse {
  static constexpr auto packetId = PACKET_TYPE_AVATAR_COLOR_GET_INFO;
  AvatarColorInfo avatarColorInfo;
  void Fields(Wire& w);
};

struct AvatarColorSetInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_AVATAR_COLOR_SET_INFO;
  int64_t item_uid = 0;
  // Sent with a count, so set the intended number of colours; nothing here pads the list to four.
  std::vector<Color32> colorS;
  void Fields(Wire& w);
};

struct AvatarColorSetInfoResponse : OnlyResult<PACKET_TYPE_AVATAR_COLOR_SET_INFO> {};

struct AvatarColorChangeRequest {
  static constexpr auto packetId = PACKET_TYPE_AVATAR_COLOR_CHANGE;
  // Two different items, both named by 64-bit uids: the one to recolour goes first and the ticket
  // second. Both have the same type, so the compiler does not notice a swap.
  int64_t target_uid = 0, ticket_uid = 0;
  uint8_t color_change_index = 0;
  void Fields(Wire& w);
};

struct AvatarColorChangeResponse {
  static constexpr auto packetId = PACKET_TYPE_AVATAR_COLOR_CHANGE;
  ServerApiResult result{};
  std::vector<Color32> color_array;  ///< transparent, as they arrive
  void Fields(Wire& w);
};

struct StandbyPoseGetRequestPacket : EmptyMessage<PACKET_TYPE_GET_STANDBY_POSES> {};

struct StandbyPoseGetResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GET_STANDBY_POSES;
  std::vector<int32_t> pose_ids;
  void Fields(Wire& w);
};

struct StandbyPoseSetRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_SET_STANDBY_POSE;
  int32_t standbyPoseId = 0;
  void Fields(Wire& w);
};

struct StandbyPoseSetResponsePacket : OnlyResult<PACKET_TYPE_SET_STANDBY_POSE> {};
