/*
 * Describes the packets of a running battle royal match and the records inside them. Structs with
 * content list their layout in a Fields(Wire&) method and name their number in packetId, while
 * requests without content derive from EmptyMessage and bare answers from OnlyResult. A request
 * and its answer share one packet number, so the number alone doesn't tell them apart; the
 * direction does. Using an object runs through start, then cancel or interact, with a separate
 * finish message that has no request of its own. Some further packets, such as the dungeon log,
 * the warp and the debug log, likewise exist in one direction.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/ItemRecords.h"
#include "types/SeatNo.h"
#include "types/TeamType.h"

// These numbers go over the network, so both ends must agree on them. The run has gaps, and some
// of those are taken: BattleRoyalResults.h uses 10070 to 10072, 10076, 10077 and 10103, so look
// there as well before choosing a new number.
constexpr PacketType PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA{10065},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_DATA{10066}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT{10067},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_GIVE_UP{10068}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA{10069},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_DUNGEON_LOG{10078}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_FINISH{10079},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_MAP_PIN{10081}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_UI_OPEN{10083},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_TREASURE_BOX_EFFECT{10084},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_PLAYER_EFFECT{10085},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_REVIVE_TEAM_MEMBER{10086}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_WARP{10087},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_EQUIP_AND_SKILL_INFO{10091},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_EQUIP_AND_SKILL_CHANGE{10092},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_SET_PREPARATION_STATUS{10093},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_PREPARATION_STATUS_DATA{10094},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_CLEAR_CONDITION_DATA{10095}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_DEBUG_LOG{10096},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_START{10097}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_WAVE_INFO{10098},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_AREA_INFO{10099}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_CANCEL{10100},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_ENDBOSS_INFO{10176};

// Declaring a struct below doesn't make it known to the network code; its type has to be given to
// the registry too.
void RegisterBattleRoyalMatchMessages(PacketRegistry& registry);

// The first three values count up from 0, then DoorLocked jumps to 101, so a value added after it
// without a number would become 102. The fixed int32_t base lets a variable hold numbers without a
// name here, such as 50, so a switch needs to cope with them.
enum PvPvEBattleRoyalObjectStatus : int32_t {
  PvPvEBattleRoyalObjectStatus_Disabled,
  PvPvEBattleRoyalObjectStatus_Waiting,
  PvPvEBattleRoyalObjectStatus_Enabled,
  PvPvEBattleRoyalObjectStatus_DoorLocked = 101
};

// The values follow from the order alone, from None = 0 to PlayerKilledByMonster = 11. Add new
// ones at the end: one put in after Revive would shift ReviveOther from 2 to 3 and change the
// meaning of the numbers behind it.
enum class PvPvEBattleRoyalDungeonLogEventType : int32_t {
  None,
  Revive,
  ReviveOther,
  UnlockDoor,
  UnlockTreasureBox,
  InGameEvent,
  ItemStolen,
  PlayerKillPlayer,
  PlayerKillMonster,
  PlayerNormalDead,
  PlayerKilledByPlayer,
  PlayerKilledByMonster
};

// Runs from 0 to 2 in order of progress. Unprepared is 0, so a status{} that was never filled in
// reads as unprepared.
enum PvPvEBattleRoyalPreparationStatus : int32_t {
  PvPvEBattleRoyalPreparationStatus_Unprepared,
  PvPvEBattleRoyalPreparationStatus_Preparing,
  PvPvEBattleRoyalPreparationStatus_prepared
};

/// How the safe circle shrinks.
struct PvPvEBattleRoyalCircleNoticeData {
  int32_t contraction_count = 0;
  // Two centres, because the middle of the circle may move during a contraction. No radius is held
  // here.
  Vector3 contraction_start_center_pos, contraction_end_center_pos;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalObjectData {
  // object_id is the number that the interact requests and answers below use to name an object.
  int32_t object_id = 0, object_master_id = 0;
  // The empty braces give 0, which is Disabled, so a record that wasn't filled in doesn't look
  // usable.
  PvPvEBattleRoyalObjectStatus object_status{};
  Vector3 pop_pos;
  // Read this list together with interact_character_no_array_is_whitelist, which turns its meaning
  // round. With {7} and false, character 7 is shut out and the others may interact; with {7} and
  // true, 7 alone may. An empty list shuts out nobody when the flag is false, and everybody when
  // it is true.
  std::vector<int32_t> cant_interact_character_no_array;
  float angle = 0;
  int32_t interact_bonus_team_type = 0, dead_box_owner_character_no = 0;
  bool interact_character_no_array_is_whitelist = false;  ///< the characters above are those who can interact
  // These are SeatNo values, not character numbers, so don't compare them with the list above.
  std::vector<SeatNo> keeper_mob_session_no_list;
  void Fields(Wire& w);
};

// The state of one player in the match. Finished, escaped, dead and disconnected are separate
// flags and not one status, so code that wants a single state has to decide which flag goes first.
struct PvPvEBattleRoyalGlobalsPlayerData {
  double getTime = 0;  ///< the client's real time when it was read
  int32_t character_no = 0;
  bool is_finished = false, is_escaped = false;
  int32_t revive_count = 0;
  bool is_dead = false, is_disconnect = false, is_bot = false;
  int32_t team_type = 0, hp_per = 0, weapon_type = 0, d_level = 0;
  std::string character_name;
  std::vector<AmountItemDateInfo> have_key_item_array;
  int32_t subbag_max_tier = 0, player_kill_count = 0, alive_sec = 0;
  void Fields(Wire& w);
};

// One set of equipment and skills; myset_no tells the sets of a character apart.
struct PvPvEBattleRoyalEquipAndSkillInfo {
  int32_t myset_no = 0;
  std::vector<int32_t> equips, shortcut_ids;
  void Fields(Wire& w);
};

// What one character wears now, next to its stored sets. The attribute ids belong to the current
// set and have no counterpart in mysets.
struct PvPvEBattleRoyalEquipAndSkillInfoList {
  int32_t character_no = 0;
  PvPvEBattleRoyalEquipAndSkillInfo current;
  std::vector<PvPvEBattleRoyalEquipAndSkillInfo> mysets;
  std::vector<int32_t> current_item_attribute_id_array;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalClearConditionData {
  int32_t mob_kill_count = 0, treasure_box_count = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalEndBossInfo {
  // Fixes the length of damage_ranking at compile time, so changing it changes the size of the
  // array in this record.
  static constexpr int RANKING_NUM = 3;
  SeatNo boss_session_no;
  bool is_finished = false;
  // The area lies on the ground plane: x, z and a size, without a height.
  float pos_x = 0, pos_z = 0, area_size = 0;
  // The braces set all three places to 0; a std::array of int32_t without them would start with
  // indeterminate values.
  std::array<int32_t, RANKING_NUM> damage_ranking{};
  bool is_fighting = false;
  void Fields(Wire& w);
};

// How one player stands towards one boss. boss_session_no links it to the
// PvPvEBattleRoyalEndBossInfo with the same seat, which travels in the same event.
struct PvPvEBattleRoyalEndBossPlayerInfo {
  SeatNo boss_session_no;
  int32_t character_no = 0;
  bool lost_permission = false, is_outside_area = false;
  int32_t outside_area_allowed_time = 0;
  bool is_inside_area_once = false;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalCircleDataRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA> {};
struct PvPvEBattleRoyalObjectDataRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_DATA> {};

// Opens an interaction and tells where the character stood. The later interact request names just
// the object.
struct PvPvEBattleRoyalObjectInteractStartRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_START;
  int32_t object_id = 0;
  float start_pos_x = 0, start_pos_z = 0;
  void Fields(Wire& w);
};

// Names no object, so it can only mean the interaction that is under way.
struct PvPvEBattleRoyalObjectInteractCancelRequestPacket
    : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_CANCEL> {};

struct PvPvEBattleRoyalObjectInteractRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT;
  int32_t object_id = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalGiveUpRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_GIVE_UP> {};
struct PvPvEBattleRoyalPlayerDataRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA> {};

// The response has nearly the same fields in another order, with pin_type last, and adds the
// character. Don't copy one into the other by position.
struct PvPvEBattleRoyalMapPinRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_MAP_PIN;
  int32_t pin_type = 0, pin_id = 0;
  float x = 0, z = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalNoticeUIOpenRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_UI_OPEN;
  bool is_ui_open = false;
  void Fields(Wire& w);
};

// Leaves out who shows the effect; the response has character_no for that.
struct PvPvEBattleRoyalNoticePlayerEffectRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_PLAYER_EFFECT;
  int32_t notice_effect_no = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalWaveInfoRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_WAVE_INFO> {};

// character_no is the member to revive. The answer is a bare result, so the sender has to remember
// whom it asked for.
struct PvPvEBattleRoyalReviveTeamMemberRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_REVIVE_TEAM_MEMBER;
  int32_t character_no = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalGetEquipAndSkillInfoRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_EQUIP_AND_SKILL_INFO;
  int32_t character_no = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalPreparationStatusDataRequestPacket
    : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_PREPARATION_STATUS_DATA> {};

struct PvPvEBattleRoyalSetPreparationStatusRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_SET_PREPARATION_STATUS;
  PvPvEBattleRoyalPreparationStatus status{};
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalClearConditionDataRequestPacket
    : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_CLEAR_CONDITION_DATA> {};
struct PvPvEBattleRoyalEndBossInfoRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_ENDBOSS_INFO> {};
struct PvPvEBattleRoyalAreaInfoRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_AREA_INFO> {};

struct PvPvEBattleRoyalCircleDataResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA;
  ServerApiResult result{};
  PvPvEBattleRoyalCircleNoticeData circle_data;
  void Fields(Wire& w);
};

// is_all_object separates a complete list from a partial one. After a partial list, an object that
// is missing from the array can't be taken as gone.
struct PvPvEBattleRoyalObjectDataResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_DATA;
  ServerApiResult result{};
  std::vector<PvPvEBattleRoyalObjectData> object_data_array;
  bool is_all_object = false;
  void Fields(Wire& w);
};

// Repeats object_id, so the answer can be matched to the object that was started.
struct PvPvEBattleRoyalObjectInteractStartResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_START;
  ServerApiResult result{};
  int32_t object_id = 0;
  bool interact_skip = false;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalObjectInteractCancelResponsePacket
    : OnlyResult<PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_CANCEL> {};

struct PvPvEBattleRoyalObjectInteractResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT;
  ServerApiResult result{};
  int32_t object_id = 0, used_item_no = 0;
  void Fields(Wire& w);
};

// Has no result and no request with its number: it reports that an interaction ended, with the
// team and seat it belongs to.
struct PvPvEBattleRoyalObjectInteractFinishResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_OBJECT_INTERACT_FINISH;
  int32_t object_id = 0, object_master_id = 0;
  TeamType teamType{};
  SeatNo seatNo;
  void Fields(Wire& w);
};

// The answer names a character, though the request is empty, so check character_no before applying
// it to the local player.
struct PvPvEBattleRoyalGiveUpResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_GIVE_UP;
  ServerApiResult result{};
  int32_t character_no = 0;
  bool delayed_force_give_up = false;
  void Fields(Wire& w);
};

// Uses is_all_object like the object data response. Living bots have their own count, so it
// needn't be worked out from the array.
struct PvPvEBattleRoyalPlayerDataResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA;
  ServerApiResult result{};
  std::vector<PvPvEBattleRoyalGlobalsPlayerData> player_data_array;
  bool is_all_object = false;
  int32_t bot_alive_count = 0;
  void Fields(Wire& w);
};

// event_type decides how text_array and value1 are to be read, so look at it first.
struct PvPvEBattleRoyalDungeonLogEventPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_DUNGEON_LOG;
  PvPvEBattleRoyalDungeonLogEventType event_type{};
  std::vector<std::string> text_array;
  int32_t value1 = 0;
  bool is_finish = false;
  int32_t main_target_character_no = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalMapPinResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_MAP_PIN;
  int32_t character_no = 0, pin_id = 0;
  float x = 0, z = 0;
  int32_t pin_type = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalNoticeUIOpenResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_UI_OPEN;
  int32_t character_no = 0;
  bool is_ui_open = false;
  void Fields(Wire& w);
};

// Comes without a request, and object_id says which box it is about.
struct PvPvEBattleRoyalTreasureBoxEffectEventPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_TREASURE_BOX_EFFECT;
  int32_t object_id = 0, max_rarity = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalNoticePlayerEffectResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_PLAYER_EFFECT;
  int32_t character_no = 0, notice_effect_no = 0;
  void Fields(Wire& w);
};

// Has no result field, so wave_no 0 and counts of 0 may be mere defaults.
struct PvPvEBattleRoyalWaveInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_WAVE_INFO;
  int32_t wave_no = 0;
  DateTime wave_start_time;
  bool wave_cleared = false;
  int32_t pop_mob_count = 0, alive_mob_count = 0;
  void Fields(Wire& w);
};

/// A team goes to its start; characters and places belong together by their index.
struct PvPvEBattleRoyalWarpEventPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_WARP;
  int32_t team_type = 0;
  // Index i here goes with index i in start_pos_array: with {5, 9}, character 9 starts at the
  // second position. The two vectors have separate lengths, so check both before indexing.
  std::vector<int32_t> character_no_array;
  std::vector<Vector3> start_pos_array;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalReviveTeamMemberResponsePacket : OnlyResult<PACKET_TYPE_PVPVE_BATTLE_ROYAL_REVIVE_TEAM_MEMBER> {
};

struct PvPvEBattleRoyalGetEquipAndSkillInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_EQUIP_AND_SKILL_INFO;
  ServerApiResult result{};
  PvPvEBattleRoyalEquipAndSkillInfoList info_list;
  void Fields(Wire& w);
};

// Named a response, yet no request here has its number, so it can arrive unasked. It tells which
// set a character changed to and the attribute ids that come with it.
struct PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_NOTICE_EQUIP_AND_SKILL_CHANGE;
  int32_t character_no = 0, myset_no = 0;
  std::vector<int32_t> item_attribute_id_array;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalSetPreparationStatusResponsePacket
    : OnlyResult<PACKET_TYPE_PVPVE_BATTLE_ROYAL_SET_PREPARATION_STATUS> {};

/// Characters and states belong together by their index.
struct PvPvEBattleRoyalPreparationStatusDataResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_PREPARATION_STATUS_DATA;
  // Characters {5, 9} with states {2, 0} mean that 5 is prepared and 9 is unprepared.
  std::vector<int32_t> character_no_array;
  std::vector<PvPvEBattleRoyalPreparationStatus> status_array;
  void Fields(Wire& w);
};

// Without a result field, counts of 0 can't be told from an answer that wasn't filled in.
struct PvPvEBattleRoyalClearConditionDataResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_CLEAR_CONDITION_DATA;
  PvPvEBattleRoyalClearConditionData clear_condition_data;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDebugLogResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_DEBUG_LOG;
  std::string message;
  void Fields(Wire& w);
};

// Shares its number with the empty end boss request. The two lists needn't have the same length or
// order: join them by boss_session_no and not by index.
struct PvPvEBattleRoyalEndBossInfoEventPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_ENDBOSS_INFO;
  bool is_send_all = false;
  std::vector<PvPvEBattleRoyalEndBossInfo> end_boss_info_list;
  std::vector<PvPvEBattleRoyalEndBossPlayerInfo> player_info_list;
  void Fields(Wire& w);
};

// Carries a result although it is named an event, since it shares its number with a request.
struct PvPvEBattleRoyalAreaInfoEventPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_AREA_INFO;
  ServerApiResult result{};
  std::vector<int32_t> area_buff_no_array;
  void Fields(Wire& w);
};
