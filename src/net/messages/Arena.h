/*
 * Defines the arena's data records and the messages that carry them, for the normal arena and for
 * the score attack one. Plain records such as ArenaRoundInfo and ArenaPlayerInfo have no packetId,
 * because they travel only inside a message; the messages have one and may nest these records or
 * lists of them. A request and its response share an id, while the EventPacket types have no
 * request. The rank and durability types are reused from the battle royal results, which is why
 * that header is included.
 */
#pragma once
#include "net/messages/BattleRoyalResults.h"
#include "types/SeatNo.h"

constexpr PacketType PACKET_TYPE_ARENA_ROUND_INFO{13649}, PACKET_TYPE_ARENA_PLAYER_INFO{13650},
    PACKET_TYPE_ARENA_POTION_USE{13651}, PACKET_TYPE_ARENA_RESULT{13652}, PACKET_TYPE_ARENA_PENALTY_INFO{13653},
    PACKET_TYPE_ARENA_PLAYER_REPLACE_BOT{13654}, PACKET_TYPE_ARENA_RESULT_RANKING{13655},
    PACKET_TYPE_ARENA_SEASON_RESULT{13656}, PACKET_TYPE_ARENA_RESULT_EMOTION_SET{13657},
    PACKET_TYPE_ARENA_GET_BATTLE_RECORDS{13658}, PACKET_TYPE_ARENA_GET_BATTLE_RECORD_DETAIL{13659},
    PACKET_TYPE_SCORE_ATTACK_ARENA_GET_INFO{13905}, PACKET_TYPE_SCORE_ATTACK_ARENA_POTION_USE{13906},
    PACKET_TYPE_SCORE_ATTACK_ARENA_SCORE_NOTICE{13907};

void RegisterArenaMessages(PacketRegistry& registry);

// The values run from None at 0 to Finished at 3 and are sent as numbers, so their order must not
// change.
enum class ArenaRoundState : int32_t { None, Ready, Fighting, Finished };

struct ArenaRoundInfo {
  ArenaRoundState round_state{};
  bool is_sudden_death = false;
  int32_t now_round = 0;
  DateTime round_start_time, round_end_time;
  bool is_invalid_battle = false;
  // Filled only from record version 1 on, otherwise 0.
  int32_t last_round_win_team = 0;
  void Fields(Wire& w);
};

struct ArenaTeamInfo {
  int32_t team_type = 0, round_win_count = 0;
  void Fields(Wire& w);
};

// Used both in the full list of ArenaPlayerInfoResponsePacket and singly in
// ArenaPlayerReplaceBotEventPacket, so a change to its layout affects both messages.
struct ArenaPlayerInfo {
  int32_t character_no = 0, team_type = 0;
  SeatNo session_no;
  bool is_bot = false, is_disconnected_player = false;
  int32_t potion_num = 0;
  // This and the next two members are absent from records of version 0, so be ready for an empty
  // name.
  std::string character_name;
  int32_t weapon_sub_type = 0, hp_per = 0;
  void Fields(Wire& w);
};

/// A battle of the player that is over.
struct ArenaBattleRecord {
  int64_t room_no = 0;
  // battle_result is a plain number and travels as one byte, although it takes 32 bits here.
  int32_t arena_id = 0, battle_result = 0;
  DateTime join_date, expire_date;
  int32_t battle_time_sec = 0, rank = 0, sub_rank = 0;
  void Fields(Wire& w);
};

/// One of its players.
struct ArenaBattleRecordDetail {
  int64_t room_no = 0;
  int32_t arena_id = 0, character_no = 0;
  std::string character_name;
  int32_t team_type = 0;
  bool is_bot = false;
  int32_t battle_result = 0, kill_count = 0;
  int64_t total_atk_damage = 0, total_def_damage = 0, healing_skill_use_count = 0;
  int32_t total_atk_damage_rank = 0, total_def_damage_rank = 0, total_heal_rank = 0;
  void Fields(Wire& w);
};

// Numbered from EntryWait at 0 to Ended at 3. It differs from ArenaRoundState although both have a
// Ready: that one is 1 in either enum, but 2 means Fighting there and Started here.
enum class ScoreAttackArenaFieldState : int32_t { EntryWait, Ready, Started, Ended };

struct ScoreAttackArenaWaveScoreData {
  int32_t wave_no = 0;
  // The bonus is kept apart from the score and stays 0 for records of version 0.
  int64_t wave_score = 0, wave_score_bonus = 0;
  void Fields(Wire& w);
};

struct ArenaRoundInfoRequestPacket : EmptyMessage<PACKET_TYPE_ARENA_ROUND_INFO> {};
struct ArenaPlayerInfoRequestPacket : EmptyMessage<PACKET_TYPE_ARENA_PLAYER_INFO> {};
struct ArenaPotionUseRequestPacket : EmptyMessage<PACKET_TYPE_ARENA_POTION_USE> {};
struct ArenaPenaltyInfoRequestPacket : EmptyMessage<PACKET_TYPE_ARENA_PENALTY_INFO> {};
struct ArenaSeasonResultRequestPacket : EmptyMessage<PACKET_TYPE_ARENA_SEASON_RESULT> {};

struct ArenaResultEmotionSetRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_RESULT_EMOTION_SET;
  int32_t emotionId = 0;
  // These numbers differ from ArenaResult, where WIN is 1 and LOSE is 2. A loss therefore has to
  // be mapped from 2 to 0; a plain cast would send a 2.
  uint8_t resultType = 0;  ///< 0: shown after a loss, 1: after a win
  void Fields(Wire& w);
};

struct ArenaGetBattleRecordsRequestPacket : EmptyMessage<PACKET_TYPE_ARENA_GET_BATTLE_RECORDS> {};

// room_no is 64 bits wide and is the key taken from an ArenaBattleRecord, so the list of records
// has to be fetched before the details of one.
struct ArenaGetBattleRecordDetailRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_GET_BATTLE_RECORD_DETAIL;
  int64_t room_no = 0;
  void Fields(Wire& w);
};

struct ScoreAttackArenaGetInfoRequestPacket : EmptyMessage<PACKET_TYPE_SCORE_ATTACK_ARENA_GET_INFO> {};
struct ScoreAttackArenaPotionUseRequestPacket : EmptyMessage<PACKET_TYPE_SCORE_ATTACK_ARENA_POTION_USE> {};

struct ArenaRoundInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_ROUND_INFO;
  ServerApiResult result{};
  ArenaRoundInfo arena_round_info;
  // Optional because the message may end before the list. Check it before use: an absent list says
  // nothing about the teams, while an empty one was really sent.
  std::optional<std::vector<ArenaTeamInfo>> arena_team_info_list;
  void Fields(Wire& w);
};

struct ArenaPlayerInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_PLAYER_INFO;
  ServerApiResult result{};
  std::vector<ArenaPlayerInfo> arena_player_info_list;
  void Fields(Wire& w);
};

struct ArenaPotionUseResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_POTION_USE;
  ServerApiResult result{};
  // The number of potions comes from the server, so it can be taken over as it is instead of being
  // counted down locally.
  int32_t potion_num = 0;
  void Fields(Wire& w);
};

/// How a battle ended for the player.
struct ArenaResultEventPacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_RESULT;
  // INVALID is 0, so an event that was not filled in reads as neither a win nor a loss.
  enum class ArenaResult : int32_t { INVALID, WIN, LOSE, DRAW };
  ArenaResult arena_result{};
  bool is_disconnected = false, is_penalty = false;
  int32_t kill_count = 0, death_count = 0;
  int64_t total_atk_damage = 0, total_def_damage = 0, total_heal = 0;
  bool calc_rank_flg = false;
  // Both the old and the new rank are sent, so the change can be shown without having kept the
  // earlier one.
  PvPvEBattleRoyalCharacterRankInfo old_rankinfo, new_rankinfo;
  std::vector<PvPvEBattleRoyalResultResponsePacket::NewOldItemDurabilityInfo> new_old_durability_info;
  // The members from here on are sent in optional groups at the end of the message. Zero or false
  // can therefore also mean that the group was missing.
  int32_t arena_coin_gain = 0, arena_coin_today_amount = 0;
  int32_t total_atk_damage_rank = 0, total_def_damage_rank = 0, total_heal_rank = 0, battle_time_sec = 0;
  int32_t arena_coin_daily_limit = 0;
  bool is_rank_match = false;
  void Fields(Wire& w);
};

// The place in the ranking comes as a message of its own, apart from ArenaResultEventPacket, so
// code that shows the result must not count on having it at that moment.
struct ArenaResultRankingEventPacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_RESULT_RANKING;
  int32_t old_ranking = 0, new_ranking = 0;
  void Fields(Wire& w);
};

struct ArenaPenaltyInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_PENALTY_INFO;
  ServerApiResult result{};
  int32_t consecutive_disconnect_count = 0;
  DateTime penalty_end_time;
  void Fields(Wire& w);
};

// Holds two seats: old_session_no, and the session_no inside arena_player_info. Look up the
// existing entry by the old one, then put the complete new record in its place.
struct ArenaPlayerReplaceBotEventPacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_PLAYER_REPLACE_BOT;
  int32_t character_no = 0;
  SeatNo old_session_no;
  ArenaPlayerInfo arena_player_info;
  void Fields(Wire& w);
};

struct ArenaSeasonResultResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_SEASON_RESULT;
  // Look at this flag before old_rankinfo, which is part of the message in either case.
  bool need_show_season_result = false;
  PvPvEBattleRoyalCharacterRankInfo old_rankinfo;
  void Fields(Wire& w);
};

struct ArenaResultEmotionSetResponsePacket : OnlyResult<PACKET_TYPE_ARENA_RESULT_EMOTION_SET> {};

struct ArenaGetBattleRecordsResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_GET_BATTLE_RECORDS;
  std::vector<ArenaBattleRecord> records;
  void Fields(Wire& w);
};

struct ArenaGetBattleRecordDetailResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ARENA_GET_BATTLE_RECORD_DETAIL;
  std::vector<ArenaBattleRecordDetail> records;
  void Fields(Wire& w);
};

struct ScoreAttackArenaGetInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_SCORE_ATTACK_ARENA_GET_INFO;
  ServerApiResult result{};
  int32_t now_wave_no = 0;
  // Sent along with the list of waves, so there is no need to add the scores up.
  int64_t total_score = 0;
  int32_t potion_num = 0;
  ScoreAttackArenaFieldState field_state{};
  DateTime room_start_time;
  std::vector<ScoreAttackArenaWaveScoreData> wave_score_list;
  void Fields(Wire& w);
};

// Has the same members as ArenaPotionUseResponsePacket but another id, and it is the type that
// determines the id; hence two structs.
struct ScoreAttackArenaPotionUseResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_SCORE_ATTACK_ARENA_POTION_USE;
  ServerApiResult result{};
  int32_t potion_num = 0;
  void Fields(Wire& w);
};

// Reports a single wave by its number, so it can update the matching entry of wave_score_list. It
// has no bonus member, and an update should leave the known wave_score_bonus alone.
struct ScoreAttackArenaScoreNoticeEventPacket {
  static constexpr auto packetId = PACKET_TYPE_SCORE_ATTACK_ARENA_SCORE_NOTICE;
  int32_t wave_no = 0;
  int64_t wave_score = 0;
  void Fields(Wire& w);
};
