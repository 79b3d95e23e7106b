/*
 * Describes the packets around a match: how often a player may enter, the daily bonus, the result,
 * rankings and the records of past matches. A player's records come first, and the room_no of one
 * of them then asks for its details or uses a goddess item on it. Fields that a shorter or older
 * message leaves out keep their defaults, so 0 or false can also mean that nothing was sent.
 */
#pragma once
#include "net/messages/Inventory.h"
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"

// The battle record packets lie in a range of their own, 13057 to 13059. The others fill gaps in
// the numbers of BattleRoyalMatch.h, so keep the two headers free of clashes.
constexpr PacketType PACKET_TYPE_PVPVE_BATTLE_ROYAL_RANK_DATA{10070}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_RESULT{10071},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_RANKING{10072}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_ENTER_COUNT{10076},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_RESET_ENTER_COUNT{10077}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_DAILY_BONUS_INFO{10103},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_BATTLE_RECORDS{13057},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_BATTLE_RECORD_DETAIL{13058}, PACKET_TYPE_USE_GODDESS_ON_BATTLE_RECORD{13059};

void RegisterBattleRoyalResultsMessages(PacketRegistry& registry);

/// A box of the loot and the item that it gave.
struct PvPvEBattleRoyalApprisalData {
  // The 64 bit number names this one box, while box_item_no names its kind.
  int64_t box_item_unique_no = 0;
  int32_t box_item_no = 0;
  // Uses the bag record of the inventory packets, so a change to its layout changes this one too.
  InventoryListResponsePacket::Bag gain_item;
  void Fields(Wire& w);
};

// One row of the ranking. level and guild_name depend on the record's version and may be 0 and
// empty.
struct PvPvEBattleRoyalRankingPlayerInfo {
  int32_t character_no = 0;
  std::string character_name;
  int32_t ranking = 0, rp = 0, level = 0;
  std::string guild_name;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalEnterCountInfo {
  int32_t enter_count_group_id = 0, enter_count = 0, recover_count = 0;
  void Fields(Wire& w);
};

// Has no Fields method, so it can't be passed to w.record like the records around it.
struct PvPvEBattleRoyalEnterConsumeItemInfo {
  int64_t item_unique_no = 0;
  int32_t item_amount = 0;
};

/// A match of the player that is over.
struct PvPvEBattleRoyalBattleRecord {
  int64_t room_no = 0;
  int32_t battle_royal_id = 0;
  bool win = false, goddess_item_used = false;
  int64_t total_gold = 0;
  DateTime join_date, expire_date;
  // Optional in the data: false means either no or not sent.
  bool is_disconnect = false, is_rank_down = false, is_decrease_equip_durability = false;
  int64_t base_gold = 0;
  // Sent together with base_gold from version 1 on. In an older record all four are 0, so don't
  // take a rate of 0 as a statement about the bonus.
  float goddess_gold_rate = 0, premium_pass_gold_rate = 0, gold_boost_gold_rate = 0;
  void Fields(Wire& w);
};

/// One of its players.
struct PvPvEBattleRoyalBattleRecordDetail {
  // The same in each row of one match, since a row stands for one player. character_no tells the
  // rows apart.
  int64_t room_no = 0;
  int32_t battle_royal_id = 0, character_no = 0;
  std::string character_name;
  bool is_bot = false, win = false;
  int64_t total_gold = 0;
  int32_t rp = 0, artifact = 0, survival_time = 0, team_type = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalGetEnterCountRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_ENTER_COUNT> {};

struct PvPvEBattleRoyalResetEnterCountRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_RESET_ENTER_COUNT;
  int32_t enter_count_group_id = 0, recover_count = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDailyBonusInfoRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_DAILY_BONUS_INFO;
  int32_t battle_royal_id = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalResultRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_RESULT> {};

// The answer doesn't repeat playerNo, so the sender has to remember whose rank it asked for.
struct PvPvEBattleRoyalRankDataRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_RANK_DATA;
  int32_t playerNo = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalRankingRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_RANKING;
  int32_t season_no = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalGetBattleRecordsRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_BATTLE_RECORDS> {
};

// room_no is taken from a PvPvEBattleRoyalBattleRecord.
struct PvPvEBattleRoyalGetBattleRecordDetailRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_BATTLE_RECORD_DETAIL;
  int64_t room_no = 0;
  void Fields(Wire& w);
};

// The order here isn't the order on the network, where room_no comes first.
struct PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_USE_GODDESS_ON_BATTLE_RECORD;
  int32_t goddess_item_id = 0;
  int64_t room_no = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalGetEnterCountResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_ENTER_COUNT;
  ServerApiResult result{};
  std::vector<PvPvEBattleRoyalEnterCountInfo> enter_count_info_array;
  void Fields(Wire& w);
};

// Repeats the group but gives no new count; the counts themselves come with the enter count
// response.
struct PvPvEBattleRoyalResetEnterCountResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_RESET_ENTER_COUNT;
  ServerApiResult result{};
  int32_t enter_count_group_id = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDailyBonusInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_DAILY_BONUS_INFO;
  // Differs from DungeonItemBoostData in the result packet, which also has the amount from the
  // dungeon and its own Fields method.
  struct ItemBoostData {
    int32_t item_no = 0, today_boost_amount = 0, today_boost_limit = 0;
  };

  int64_t gold_boost_today_amount = 0, gold_boost_limit = 0;
  std::vector<ItemBoostData> item_boost_data_list;
  void Fields(Wire& w);
};

// The outcome of a match for one player. Level, experience, durability and rank come as old and
// new values, so a change can be shown without keeping the earlier state.
struct PvPvEBattleRoyalResultResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_RESULT;
  struct NewOldItemDurabilityInfo {
    int64_t item_uid = 0;
    int32_t old_durability = 0, old_max_durability = 0, new_durability = 0, new_max_durability = 0;
    bool taken_off = false;
    void Fields(Wire& w);
  };

  struct DungeonItemBoostData {
    int32_t item_no = 0, dungeon_boost_amount = 0, today_boost_amount = 0, today_boost_limit = 0;
    void Fields(Wire& w);
  };

  ServerApiResult result{};
  bool is_escaped = false;
  int32_t old_player_lv = 0, new_player_lv = 0;
  int64_t old_exp = 0, new_exp = 0;
  int32_t player_kill_count = 0, mob_kill_count = 0, treasure_box_count = 0, alive_sec = 0, rp_mob_kill_count = 0;
  int64_t mob_kill_gain_exp = 0;
  // Check both optionals before use. No value means that the list wasn't sent, an empty vector
  // that it was sent without entries.
  std::optional<std::vector<PvPvEBattleRoyalApprisalData>> apprisal_data_array;
  std::optional<std::vector<NewOldItemDurabilityInfo>> new_old_durability_info;
  bool enable_bag_pass = false;
  // The two arrive behind separate checks, so a short message may bring the old rank without the
  // new one. Compare them with care.
  PvPvEBattleRoyalCharacterRankInfo old_rankinfo, new_rankinfo;
  int32_t treasure_point = 0, subbag_add_limit = 0, result_subbag_item_num = 0, result_killbag_item_num = 0;
  // Stays 0 when the message ends earlier, so test it before asking for a record by it.
  int64_t battle_royal_record_room_no = 0;
  bool calc_rank_flg = false;
  std::vector<DungeonItemBoostData> dungeon_item_boost_data_list;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalRankDataResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_RANK_DATA;
  ServerApiResult result{};
  PvPvEBattleRoyalCharacterRankInfo rankinfo;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalRankingResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_RANKING;
  ServerApiResult result{};
  int32_t season_id = 0;
  // A list of players here, while the field of the same name in the rank data response is the rank
  // of one character.
  std::vector<PvPvEBattleRoyalRankingPlayerInfo> rankinfo;
  void Fields(Wire& w);
};

// Without a result field, an empty list is the one thing to see both when there are no records and
// when something failed.
struct PvPvEBattleRoyalGetBattleRecordsResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_BATTLE_RECORDS;
  std::vector<PvPvEBattleRoyalBattleRecord> records;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalGetBattleRecordDetailResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_GET_BATTLE_RECORD_DETAIL;
  std::vector<PvPvEBattleRoyalBattleRecordDetail> records;
  void Fields(Wire& w);
};

// Doesn't repeat room_no, so the sender must keep it to know which record the money belongs to.
struct PvPvEBattleRoyalUseGoddessOnBattleRecordResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_USE_GODDESS_ON_BATTLE_RECORD;
  ServerApiResult result{};
  int64_t add_money = 0;
  void Fields(Wire& w);
};
