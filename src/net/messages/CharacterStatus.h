/*
 * Declares the packet numbers and message structs for a character's stats, experience, buffs,
 * drops, map, relief rooms and a few small requests. A request and its answer are separate types
 * that usually share one PACKET_TYPE constant, so the direction has to be known before the number
 * can be turned into a type. Structs with content declare a Fields method, while those built on
 * EmptyMessage or OnlyResult get by with the base and a number. Default values matter, because
 * trailing fields that a message does not carry simply keep them.
 */
#pragma once
#include "net/messages/Equipment.h"
#include "types/MoneyType.h"
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"
#include "types/TeamType.h"

// Most of these numbers serve both a request and a response. Five belong to a response alone: 17,
// 163, 640, 1380 and 13570, which reach the client without a matching request type in this header.
constexpr PacketType PACKET_TYPE_EXP{17}, PACKET_TYPE_CHRSTAT{39}, PACKET_TYPE_MAINTOWER_TRANSPORT{142},
    PACKET_TYPE_RADAR_SHORT{143}, PACKET_TYPE_STATUSAPPLY{150}, PACKET_TYPE_STATUS_CALC_KBN{159},
    PACKET_TYPE_SEL_ITEM{161}, PACKET_TYPE_MOBDROP_ITEM{163}, PACKET_TYPE_CHRSTAT_MONEY{536},
    PACKET_TYPE_DROP_EVENT{640}, PACKET_TYPE_DROP_PICK{641}, PACKET_TYPE_GET_ENABLE_ITEM_SPECIAL_BUFF_INFO{1346},
    PACKET_TYPE_RELIEF_SETTING{1377}, PACKET_TYPE_RELIFE_LIST{1378}, PACKET_TYPE_REFIEF_MOVE_MAP{1379},
    PACKET_TYPE_REFILE_FORCED_MOVE_MAP_NOTICE{1380}, PACKET_TYPE_BUFF_AFFECT_INFO{8705},
    PACKET_TYPE_TRANSLATE_START{9617}, PACKET_TYPE_MAP_FILL_GET{13569}, PACKET_TYPE_MAP_FILL_DIFF{13570};

void RegisterCharacterStatusMessages(PacketRegistry& registry);

/// Which cells of a field's map the player has seen.
struct MapFillData {
  // A flat list with one byte per cell. It does not know its own dimensions;
  // MapFillGetResponsePacket carries those beside it.
  std::vector<uint8_t> fill_map;
  void Fields(Wire& w);
};

// Names a cell by two 16-bit indices, x and z, and holds no new value for it. Each index is
// limited to the range -32768 to 32767.
struct MapFillDiffData {
  int16_t index_x = 0, index_z = 0;
  void Fields(Wire& w);
};

// Bonuses tied to one job number. The Rate members are floats and the Fix members whole numbers,
// so the two kinds must not be mixed in one sum.
struct JobBuffInfo {
  int32_t jobNo = 0;
  float addDamageUpRate = 0, addResistRate = 0;
  int32_t addDamageUpFix = 0, addResistFix = 0;
  float addLimitDamageUpRate = 0, addLimitDamageResistRate = 0;
};

struct ChrStatRequestPacket : EmptyMessage<PACKET_TYPE_CHRSTAT> {};

struct ChrStatMoneyRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHRSTAT_MONEY;
  MoneyType money_type{};
  void Fields(Wire& w);
};

struct StatusApplyRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_STATUSAPPLY;
  // Kept as int32_t although the message also carries a 16-bit copy. The members hold the wide
  // values after a read.
  int32_t outDEX = 0, outSTR = 0, outINT = 0, outMEN = 0, outVIT = 0;
  void Fields(Wire& w);
};

// Carries the same five points as StatusApplyRequestPacket under its own number. Its answer
// returns a complete ChrStatResponsePacket instead of a bare result.
struct ChrStatCalcRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_STATUS_CALC_KBN;
  int32_t outDEX = 0, outSTR = 0, outINT = 0, outMEN = 0, outVIT = 0;
  bool wvw_mode = false;
  void Fields(Wire& w);
};

struct CharacterBuffAffectInfoRequestPacket : EmptyMessage<PACKET_TYPE_BUFF_AFFECT_INFO> {};
struct EnableItemSpecialBuffRequestPacket : EmptyMessage<PACKET_TYPE_GET_ENABLE_ITEM_SPECIAL_BUFF_INFO> {};

struct DropPickRequest {
  static constexpr auto packetId = PACKET_TYPE_DROP_PICK;
  int32_t drop_unique_id = 0;
  void Fields(Wire& w);
};

struct MapFillGetRequestPacket : EmptyMessage<PACKET_TYPE_MAP_FILL_GET> {};

struct MapRadarRequest {
  static constexpr auto packetId = PACKET_TYPE_RADAR_SHORT;
  float radius_max = 0, radius_min = 0;
  void Fields(Wire& w);
};

struct ReliefSetingsRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_RELIEF_SETTING;
  int64_t room_uid = 0;
  bool relief = false;
  void Fields(Wire& w);
};

struct ReliefListRequestPacket : EmptyMessage<PACKET_TYPE_RELIFE_LIST> {};

struct ReliefMoveMapRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_REFIEF_MOVE_MAP;
  int32_t crossFieldNo = 0, baseFieldNo = 0, portNo = 0;
  int64_t room_uid = 0;
  void Fields(Wire& w);
};

struct MainTowerTransportRequest {
  static constexpr auto packetId = PACKET_TYPE_MAINTOWER_TRANSPORT;
  int32_t transport_id = 0;
  // An optional and not a plain number, so that leaving the item out differs from sending an
  // item_uid of 0.
  std::optional<int64_t> item_uid;
  void Fields(Wire& w);
};

struct TranslateUpRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_TRANSLATE_START;
  std::string toLangCode, srcText;
  void Fields(Wire& w);
};

struct SelRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_SEL_ITEM;
  int64_t item_uid = 0;
  int32_t amount = 0;
  void Fields(Wire& w);
};

// Serves as a packet of its own and as the last part of ChrStatCalcResponsePacket, so a change to
// its fields changes both messages.
struct ChrStatResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHRSTAT;
  int32_t inHP = 0, inMaxHP = 0;
  int16_t inBaseLv = 0;
  int64_t inNeedExp = 0, inNowExp = 0;
  int32_t inspection = 0;
  int64_t inAccountMoney = 0;
  int32_t skill_point = 0, inBagStackAdd = 0, inGarageStackAdd = 0, inJobNo = 0, max_skill_point = 0, d_level = 0;
  int64_t d_exp_now = 0, d_exp_next = 0;
  PvPvEBattleRoyalCharacterRankInfo pvpve_rank_info;
  int32_t inSP = 0;
  // The three arena values may be missing from a message. A 0 here can thus mean a real zero or a
  // value that was not sent.
  int64_t arenaCoin = 0;
  int32_t arenaCoinTodayAmount = 0, arenaCoinDailyLimit = 0;
  void Fields(Wire& w);
};

struct ChrStatMoneyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHRSTAT_MONEY;
  MoneyType money_type{};
  int64_t inAccountMoney = 0;
  void Fields(Wire& w);
};

struct StatusApplyResponsepPacket {
  static constexpr auto packetId = PACKET_TYPE_STATUSAPPLY;
  // FAILED is 0, so a value-initialised result counts as a failure until something is read. The
  // success value is 16, not 1, and the enum can hold any number from 0 to 255, so compare with OK
  // instead of testing for non-zero: a raw 5 is neither of the two names.
  enum Result : uint8_t { FAILED, OK = 16 };
  Result inResult{};
  void Fields(Wire& w);
};

struct ChrStatCalcResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_STATUS_CALC_KBN;
  // Uses the byte-sized enum of the apply response, not the ServerApiResult found in other
  // responses. The two types have separate success values.
  StatusApplyResponsepPacket::Result result{};
  ChrStatResponsePacket status;  ///< what the points would make of the character
  void Fields(Wire& w);
};

struct ExpResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_EXP;
  int32_t inGotExp = 0;
  int8_t inExpPercent = 0;
  int32_t inGotJobExp = 0;
  int8_t inJobExpPercent = 0;
  // inLevel is part of every message, while the two Plus amounts are optional and stay 0 when
  // absent.
  int32_t inLevel = 0, inGotExpPlus = 0, inGotJobExpPlus = 0;
  bool inIsMobSeatNumber = false;
  // Filled in two steps from separate parts of the message. It is complete only if the optional
  // high part was present or is not needed for that seat.
  SeatNo inMobSeatNumber;
  void Fields(Wire& w);
};

/// What all buffs of the character add up to.
struct BuffAffectInfo {
  int64_t addMHP = 0, addMSP = 0;
  int32_t block = 0, hit = 0, addMinAtk = 0, addMaxAtk = 0, addMinMatk = 0, addMaxMatk = 0, addDef = 0;
  int32_t addMdef = 0;
  float addCoolTimeSpeedRate = 0;
  // An integer in memory but a float on the wire, as is addCriticalResist below. Fields rounds and
  // clamps on reading, so a fraction in the message does not survive.
  int32_t addCritical = 0;
  float addAttackSpeedRate = 0, addCastSpeedRate = 0, addMoveSpeedRate = 0, addExpRate = 0, addDExpRate = 0;
  float addItemDropRate = 0;
  int32_t addSpCost = 0;
  float addSpCostRate = 0;
  int32_t addBagWeight = 0;
  float addStunResistRate = 0, addPoisonResistRate = 0, addSleepResistRate = 0, addConfuseResistRate = 0;
  float addSilenceResistRate = 0, addFlashResistRate = 0, addSpeedDownResistRate = 0;
  float addAtkSpdDownResistRate = 0, addRestrictDashResistRate = 0, addBlowResistRate = 0;
  float addAllElementResist = 0, addPlayerRaceResistRate = 0, addAnimalRaceResistRate = 0;
  float addInsectRaceResistRate = 0, addPlantRaceResistRate = 0, addAquaticRaceResistRate = 0;
  float addSpiritRaceResistRate = 0, addAsmodianRaceResistRate = 0, addPhantomRaceResistRate = 0;
  float addPhyResistRate = 0, addMagRaceResistRate = 0;
  int32_t addCriticalResist = 0;
  float addFireElementUp = 0, addIceElementUp = 0, addThunderElementUp = 0, addPoisonElementUp = 0;
  float addAllElementDamageUpRate = 0, addAllElementDamageResistRate = 0, addMobDamageUpRate = 0;
  float addPlayerRaceDamageUpRate = 0, addAnimalRaceDamageUpRate = 0, addInsectRaceDamageUpRate = 0;
  float addPlantRaceDamageUpRate = 0, addAquaticRaceDamageUpRate = 0, addSpiritRaceDamageUpRate = 0;
  float addAsmodianRaceDamageUpRate = 0, addPhantomRaceDamageUpRate = 0, addPhyDamageUpRate = 0;
  float addMagDamageUpRate = 0, addInvalidRaceResistRate = 0, addInvalidRaceDamageUpRate = 0;
  int32_t addBagFrame = 0, addBagItemStack = 0, addGarageFrame = 0, addCrystalCaseFrame = 0;
  int32_t addElementCaseFrame = 0, addResistCaseFrame = 0, addPetBoxFrame = 0, addPetCaseFrame = 0;
  int32_t addCharacterCap = 0, addEquipAccCap = 0, addAvatarAccCap = 0;
  float addSellBonusRate = 0, addPlayerAtkRate = 0, addPlayerDefRate = 0, addMobAtkRate = 0, addMobDefRate = 0;
  // add_AddDef and add_AddMdef are separate from addDef and addMdef above and arrive in their own
  // optional group. Reading does not add them together.
  int32_t addGarageItemStack = 0, addMyRoomSpecialSlot = 0, add_AddDef = 0, add_AddMdef = 0;
  // The Fix members are whole numbers beside the float Rate members of the same race. All eighteen
  // travel as one optional group, so either the whole set is present or none of it.
  int32_t addPlayerRaceResistFix = 0, addAnimalRaceResistFix = 0, addInsectRaceResistFix = 0;
  int32_t addPlantRaceResistFix = 0, addAquaticRaceResistFix = 0, addSpiritRaceResistFix = 0;
  int32_t addAsmodianRaceResistFix = 0, addPhantomRaceResistFix = 0, addInvalidRaceResistFix = 0;
  int32_t addPlayerRaceDamageUpFix = 0, addAnimalRaceDamageUpFix = 0, addInsectRaceDamageUpFix = 0;
  int32_t addPlantRaceDamageUpFix = 0, addAquaticRaceDamageUpFix = 0, addSpiritRaceDamageUpFix = 0;
  int32_t addAsmodianRaceDamageUpFix = 0, addPhantomRaceDamageUpFix = 0, addInvalidRaceDamageUpFix = 0;
  int32_t addPhyDamageBaseMax = 0, addMagDamageBaseMax = 0, addHealDamageBaseMax = 0;
  // An empty list does not show whether the sender had no job bonuses or left the group out.
  std::vector<JobBuffInfo> jobBuffS;
  float addRangeTypeShortDamageUpRate = 0, addRangeTypeShortResistRate = 0;
  int32_t addRangeTypeShortDamageUpFix = 0, addRangeTypeShortResistFix = 0;
  float addRangeTypeMediumDamageUpRate = 0, addRangeTypeMediumResistRate = 0;
  int32_t addRangeTypeMediumDamageUpFix = 0, addRangeTypeMediumResistFix = 0;
  float addRangeTypeLongDamageUpRate = 0, addRangeTypeLongResistRate = 0;
  int32_t addRangeTypeLongDamageUpFix = 0, addRangeTypeLongResistFix = 0;
  std::vector<ItemEquipSetInfo> itemEquipSetInfoS;
  float addCastSpeedDownResistRate = 0, addWeaponBreakResistRate = 0, addArmorBreakResistRate = 0;
  float addCriticalDamageRate = 0, addCriticalDamageResistRate = 0, interactSpeedRate = 0, healRecvRate = 0;
  int32_t physicsMaxAtkPower = 0, magicMaxAtkPower = 0;
  // These two rates and the two achieve counters below are not part of what Fields passes through,
  // so reading a message leaves them as they were.
  float addJobExpRate = 0, addCoolTimeSpeedDownResistRate = 0;
  int32_t achieveSkillPoint = 0, achieveStatusPoint = 0;
  void Fields(Wire& w);
};

struct CharacterBuffAffectInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_BUFF_AFFECT_INFO;
  BuffAffectInfo total;
  void Fields(Wire& w);
};

struct EnableItemSpecialBuffResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GET_ENABLE_ITEM_SPECIAL_BUFF_INFO;
  struct Info {
    int64_t itemUid = 0, remainingTime = 0;
  };
  // Decides whether the list is present: infoList travels only when this equals GAMEAPIRESULT_OK.
  // Set it before writing, or the entries stay behind.
  ServerApiResult result{};
  std::vector<Info> infoList;
  void Fields(Wire& w);
};

struct MobdropResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MOBDROP_ITEM;
  InventoryType gainInventoryType{};
  InventoryListResponsePacket::Bag new_inv_item;
  // A separate signed count beside the item record, wide enough for a negative change as well as a
  // positive one.
  int32_t stack_delta = 0;
  void Fields(Wire& w);
};

struct DropEventPacket {
  static constexpr auto packetId = PACKET_TYPE_DROP_EVENT;
  std::vector<DropItemData> drop_data_array;
  void Fields(Wire& w);
};

struct DropPickResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_DROP_PICK;
  ServerApiResult result{};
  int32_t DropUniqueId = 0;
  // This field and the two counters below are optional, so after a short answer they still hold
  // their zero defaults. Do not take such a zero for something the server reported.
  InventoryType inventoryType{};
  int32_t characterNoPickedUp = 0, leftCount = 0;
  void Fields(Wire& w);
};

struct MapFillGetResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MAP_FILL_GET;
  // The side count, cell width and x and z offsets describe the grid that map_fill_data fills.
  // Keep them together with the cells, since MapFillDiffEventPacket later names cells by index
  // alone.
  int32_t map_one_side_num = 0;
  float one_data_width = 0, offset_x = 0, offset_z = 0;
  MapFillData map_fill_data;
  void Fields(Wire& w);
};

struct MapFillDiffEventPacket {
  static constexpr auto packetId = PACKET_TYPE_MAP_FILL_DIFF;
  std::vector<MapFillDiffData> diff_data_list;
  void Fields(Wire& w);
};

struct MapRadarResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_RADAR_SHORT;
  // Member order differs from the message, where teamType comes first. Fields goes by name, so
  // reordering the members here does not alter the layout.
  struct MapRadarElement {
    SeatNo seatNo;
    TeamType teamType{};
    Vector3 pos;
  };
  std::vector<MapRadarElement> dataS;
  int32_t remain_time_sec = 0;
  void Fields(Wire& w);
};

// OnlyResult takes the packet number as its template argument, which makes each of these a
// distinct type even though the bodies are empty.
struct ReliefSetingsResponsePacket : OnlyResult<PACKET_TYPE_RELIEF_SETTING> {};
struct ReliefMoveMapResponsePacket : OnlyResult<PACKET_TYPE_REFIEF_MOVE_MAP> {};

struct ReliefListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_RELIFE_LIST;
  // Besides the counts, an entry holds the room_uid and the field and port numbers that
  // ReliefMoveMapRequestPacket needs, so a move can be requested from a list entry without another
  // lookup.
  struct ReliefInfo {
    int64_t room_uid = 0;
    int32_t questNo = 0, createCharacterNo = 0, currentJoin = 0, maxJoin = 0;
    int32_t baseFieldNo = 0, crossFieldNo = 0, portNo = 0;
  };
  std::vector<ReliefInfo> infoS;
  void Fields(Wire& w);
};

struct ReliefForcedMoveMapNoticeResponsePacket : OnlyResult<PACKET_TYPE_REFILE_FORCED_MOVE_MAP_NOTICE> {};
struct MainTowerTransportResponsePacket : OnlyResult<PACKET_TYPE_MAINTOWER_TRANSPORT> {};

struct TranslateUpResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TRANSLATE_START;
  ServerApiResult result{};
  // Passes through the Wire whatever the result is, unlike infoList in
  // EnableItemSpecialBuffResponsePacket. Check result before using the text.
  std::string transText;
  void Fields(Wire& w);
};

struct SelResponsePacket : OnlyResult<PACKET_TYPE_SEL_ITEM> {};
