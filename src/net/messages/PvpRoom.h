/*
 * Declares the PvP room and ranking messages, the enums they use and the records for rooms, teams,
 * players and ranking lines. A room is known by its room_uid: the room list supplies it, and the
 * requests built on PvpRoomUid send it back to reserve, cancel, start or inspect that room.
 * Responses fill the shared records to different degrees, so the defaults matter wherever a
 * message leaves a member out. The order on the wire comes from each Fields, not from the order of
 * declaration.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/FieldVsRule.h"
#include "types/MapApiResult.h"
#include "types/PvRuleTeamType.h"
#include "types/TeamType.h"

// Ten of these numbers serve a request and a response alike; 61 and 2384 have a response struct
// only. They must be constants because PvpRoomRequest and OnlyResult take them as template
// arguments.
constexpr PacketType PACKET_TYPE_PVP_TOTAL_RANKING{54}, PACKET_TYPE_PVP_LIST_ROOM{56}, PACKET_TYPE_PVP_MAKE_ROOM{57},
    PACKET_TYPE_PVP_RESERVE_ROOM{58}, PACKET_TYPE_PVP_CANCEL_ROOM{59}, PACKET_TYPE_PVP_GET_ROOM_DETAIL{60},
    PACKET_TYPE_PVP_NOTIFY{61}, PACKET_TYPE_PVP_GET_ROOM_PLAYER_DETAIL{62}, PACKET_TYPE_PVP_FORCE_START{63},
    PACKET_TYPE_PVP_KILL_DEATH_COUNT_NOTICE{2384}, PACKET_TYPE_PVP_GET_ROOM_DETAIL_TEAM_INFO{5121},
    PACKET_TYPE_PVP_GET_ROOM_DETAIL_PLAYER_INFO{5122};

void RegisterPvpRoomMessages(PacketRegistry& registry);

// Counting resumes after 15, so Arena is 16 and ScoreAttackArena 17. Inserting an enumerator
// between them would change the values sent.
enum class PvpRoomMode : int32_t { Pvp, Dungeon = 15, Arena, ScoreAttackArena };

// Runs from 1 to 6. A value-initialized type is 0 and matches none of them.
enum PvpNotifyType : int32_t {
  PvpNotifyType_Start = 1,
  PvpNotifyType_Finish,
  PvpNotifyType_Stop,
  PvpNotifyType_LeaderKilled,
  PvpNotifyType_StateChange,
  PvpNotifyType_CountDownStart
};

// Also starts at 1, up to OGvGFinal at 6, so a default-constructed ranking request has no valid
// course until one is set.
enum class PvpTotalRankingCorse : int32_t { Person = 1, Guild, OPvP, OPvPFinal, OGvG, OGvGFinal };

/// A row of the room list.
struct PvpRoomInfo {
  int64_t room_uid = 0;
  FieldVsRule rule{};
  int32_t rule_option = 0, duration_sec = 0, display_no = 0, waitTime_sec = 0, maximum_join = 0, map_no = 0;
  std::string comment;
  bool has_password = false;
  // rest_time_sec is computed from duration_sec and waitTime_sec when the list is read; the server
  // doesn't send it.
  int32_t current_join = 0, mission_no = 0, rest_time_sec = 0, team_amount = 0, team_capacity = 0;
  bool inspection_ok = false;
  PvRuleTeamType teamType{};
  bool find_ally = false;
  std::string roomName;
  int32_t campaign_id = 0;
};

struct PvpRoomTeamInfo {
  TeamType team_type{};
  int32_t all_kill_count = 0, all_dead_count = 0, score = 0, leader_character_no = 0, guild_no = 0;
  // -1 means no ranking score has arrived, as 0 could be a real one.
  int32_t rankingScore = -1, subScore = 0;
  std::string teamName;
  // Integer division drops the last four digits: 123456 gives 12, and 9999 gives 0.
  int32_t shortSubScore() const { return subScore / 10000; }
};

// Shared by three responses. The room detail fills only number, team, level, feature and name; the
// player info message can add kills and deaths; the player detail also brings score and
// rankingScore. Members left out stay at their defaults, so a 0 may just mean not sent.
struct PvpRoomPalyerInfo {
  int32_t character_no = 0;
  TeamType team_type{};
  int32_t base_lv = 0, feature_no = 0;
  std::string name;
  int32_t all_kill_count = 0, all_dead_count = 0, score = 0, rankingScore = 0;
};

struct PvpRoomDetailInfo {
  double getTime = 0;  ///< the client's real time when it was read
  int64_t room_uid = 0;
  FieldVsRule rule{};
  int32_t rule_option = 0, duration_sec = 0, display_no = 0;
  // A float, unlike the whole seconds in PvpRoomInfo, because it goes through w.milliseconds and
  // can hold fractions of a second.
  float waitTime_sec = 0;
  int32_t maximum_join = 0, map_no = 0;
  std::string comment, password;
  std::vector<PvpRoomTeamInfo> teamInfoS;
  std::vector<PvpRoomPalyerInfo> playerInfoS;
  bool finished = false;
  int32_t winTeamIndex = 0;
  bool isMission = false;
  int32_t mission_no = 0, mission_time_score = 0, limit_lv_min = 0, limit_lv_max = 0, any_master_id = 0;
  bool inspection_ok = false;
  PvpRoomMode roomMode{};
  // The member has the same name as the type TeamType and hides it inside this struct, so a later
  // member of that type would need ::TeamType.
  PvRuleTeamType TeamType{};
  int64_t team1_search_no = 0, team2_search_no = 0, search_no = 0;
  // finished_time starts at -1 so that a message without it differs from a time of 0.
  int32_t floor_id = 0, raid_id = 0, provide_field_no = 0, finished_time = -1;
  std::string roomName;
  int32_t combatPowerMin = 0, combatPowerMax = 0, leagueEntryRule = 0, alivePlayerNum = 0;

  // Counts the players actually listed. The cast keeps the comparison signed; without it a
  // negative maximum_join would turn into a huge unsigned number. With maximum_join at 0 even an
  // empty room counts as full.
  bool isMaxMember() const { return static_cast<int64_t>(playerInfoS.size()) >= maximum_join; }
  void Fields(Wire& w);
};

struct PvpTotalRanking {
  int32_t character_no = 0, job_no = 0, level = 0, pvp_point = 0;
  std::string name;
  int32_t rankingRank = -1, killdeath_point = 0;
  int64_t sub_score = 0;
  // Not part of the message; it stays 0 until other code assigns it.
  int32_t sort_index = 0;
  int64_t short_sub_score() const { return sub_score / 10000; }
};

struct PvpListRequest {
  static constexpr auto packetId = PACKET_TYPE_PVP_LIST_ROOM;
  // Declared first but sent fourth, after the organize type, the mode and the tournament.
  bool is_inspection = false;
  int32_t serch_organize_type = 0;
  PvpRoomMode serch_mode{};
  PvRuleTeamType search_teamType = PvRuleTeamType::SEACH_INVALID;
  int32_t tournamentNo = 0;
  bool is_count_mode = false;
  void Fields(Wire& w);
};

struct PvpMakeRoomRequest {
  static constexpr auto packetId = PACKET_TYPE_PVP_MAKE_ROOM;
  int32_t map_no = 0, maximum_jon = 0, timeLimit_sec = 0, waitTime_sec = 0;
  std::string comment, password;
  FieldVsRule rule{};
  int32_t rule_option = 0;
  PvpRoomMode mode{};
  int32_t mission_no = 0, limit_lv_min = 0, limit_lv_max = 0;
  bool inspection_ok = false;
  PvRuleTeamType teamSplitType{};
  bool countMode = false, partyOnly = false;
  std::string roomName;
  bool guildOnly = false;
  int32_t campaign_id = 0, combatPowerMin = 0, combatPowerMax = 0;
  bool allianceOnly = false;
  void Fields(Wire& w);
};

// Holds the one member and the one Fields that all requests about a single room share, so their
// bodies are identical and only the packet number differs.
struct PvpRoomUid {
  int64_t room_uid = 0;
  void Fields(Wire& w);
};
/// A request about one room.
template <PacketType id>
struct PvpRoomRequest : PvpRoomUid {
  static constexpr auto packetId = id;
};
// Real structs rather than aliases, so each has a name of its own and can be given further members
// without touching the others.
struct PvpReserveRequest : PvpRoomRequest<PACKET_TYPE_PVP_RESERVE_ROOM> {};
struct PvpReserveCancelRequest : PvpRoomRequest<PACKET_TYPE_PVP_CANCEL_ROOM> {};
struct PvpRoomDetailRequest : PvpRoomRequest<PACKET_TYPE_PVP_GET_ROOM_DETAIL> {};
struct PvpRoomPlayerDetailRequest : PvpRoomRequest<PACKET_TYPE_PVP_GET_ROOM_PLAYER_DETAIL> {};
struct PvpForceStartRequest : PvpRoomRequest<PACKET_TYPE_PVP_FORCE_START> {};
struct PvpRoomDetailTeamInfoRequest : PvpRoomRequest<PACKET_TYPE_PVP_GET_ROOM_DETAIL_TEAM_INFO> {};
struct PvpRoomDetailPlayerInfoRequest : PvpRoomRequest<PACKET_TYPE_PVP_GET_ROOM_DETAIL_PLAYER_INFO> {};

struct PvpTotalRankingRequest {
  static constexpr auto packetId = PACKET_TYPE_PVP_TOTAL_RANKING;
  // Has to be spelled out, since the other constructors suppress the implicit one and both need a
  // course.
  PvpTotalRankingRequest() = default;
  // Four arguments select the overload below, which drops the second one: (Guild, 7, 3, true)
  // leaves touNo at 0, while (Guild, 7, 3) keeps 7 and leaves is_last_week false.
  explicit PvpTotalRankingRequest(PvpTotalRankingCorse corse, int32_t touNo = 0, int32_t featureNo = 0)
      : corse(corse), touNo(touNo), featureNo(featureNo) {}
  /// The tournament doesn't count here.
  PvpTotalRankingRequest(PvpTotalRankingCorse corse, int32_t, int32_t featureNo, bool is_last_week)
      : corse(corse), featureNo(featureNo), is_last_week(is_last_week) {}

  PvpTotalRankingCorse corse{};
  int32_t touNo = 0, featureNo = 0;
  bool is_last_week = false;
  void Fields(Wire& w);
};

struct PvpCancelResponsePacket : OnlyResult<PACKET_TYPE_PVP_CANCEL_ROOM> {};
struct PvpForceStartResponsePacket : OnlyResult<PACKET_TYPE_PVP_FORCE_START> {};

struct PvpListRoomResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_LIST_ROOM;
  int64_t reserve_map_uid = 0;
  std::vector<PvpRoomInfo> infoS;
  void Fields(Wire& w);
};

struct PvpMakeRoomResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_MAKE_ROOM;
  MapApiResult result_as_mapapi{};
  // Folds the map server's codes into plain success or failure. The exact reason is lost here, so
  // read result_as_mapapi to tell failures apart.
  ServerApiResult result() const { return result_as_mapapi == PACKET_RES_OK ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL; }
  void Fields(Wire& w);
};

struct PvpReserveResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_RESERVE_ROOM;
  ServerApiResult result{};
  // Sent only by answers that have more after the result; otherwise it stays 0.
  int32_t deplicateEntryCharacterNo = 0;
  void Fields(Wire& w);
};

struct PvpRoomDetailResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_GET_ROOM_DETAIL;
  // Empty when the answer holds no room, so test it before use.
  std::optional<PvpRoomDetailInfo> info;
  void Fields(Wire& w);
};

struct PvpRoomDetailTeamInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_GET_ROOM_DETAIL_TEAM_INFO;
  std::vector<PvpRoomTeamInfo> teamInfoS;
  void Fields(Wire& w);
};

struct PvpRoomDetailPlayerInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_GET_ROOM_DETAIL_PLAYER_INFO;
  std::vector<PvpRoomPalyerInfo> playerInfoS;
  void Fields(Wire& w);
};

struct PvpRoomPlayerDetailResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_GET_ROOM_PLAYER_DETAIL;
  std::vector<PvpRoomPalyerInfo> infoS;
  void Fields(Wire& w);
};

struct PvpTotalRankingResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_TOTAL_RANKING;
  std::vector<PvpTotalRanking> infoS;
  // Tells whether killdeath_point and sub_score were sent; when false, their zeros in infoS are
  // only defaults.
  bool isExtraScore = false;
  void Fields(Wire& w);
};

struct PvpNotifyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_NOTIFY;
  PvpNotifyType type{};
  void Fields(Wire& w);
};

struct PvpKillDeathCountNoticePacket {
  static constexpr auto packetId = PACKET_TYPE_PVP_KILL_DEATH_COUNT_NOTICE;
  int32_t mode = 0, kill_count = 0, dead_count = 0, attack_character_no = 0;
  std::string attack_character_name;
  int32_t defend_character_no = 0;
  std::string defend_character_name;
  void Fields(Wire& w);
};

struct PvpCountResultScore {
  int32_t total_play = 0, day_play = 0, win = 0, lose = 0, draw = 0, kill = 0, death = 0;
};

/// No message has this number yet.
struct PvpCountResultResponse {
  ServerApiResult result{};
  PvpCountResultScore total_score;
  void Fields(Wire& w);
};
