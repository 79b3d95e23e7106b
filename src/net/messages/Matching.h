#pragma once
#include "net/messages/Message.h"
#include "types/SeatNo.h"

constexpr PacketType PACKET_TYPE_CHALLENG_CLEARINFO{268}, PACKET_TYPE_MATCHING_START{625},
    PACKET_TYPE_MATCHING_CANCEL{626}, PACKET_TYPE_MATCHING_RESULT{627}, PACKET_TYPE_MATCHING_GET_STATE{628},
    PACKET_TYPE_MATCHING_SET_PREPARATION_STATUS{629}, PACKET_TYPE_MATCHING_PREPARATION_STATUS_DATA{630},
    PACKET_TYPE_DUNGEON_START_ENEMY_COUNT_NOTIFY{1808}, PACKET_TYPE_CHARANGE_DUNGEON_REWORD_ITEM_ID{2401},
    PACKET_TYPE_ROOM_TIMER_INFO{5123}, PACKET_TYPE_WATCH_GET_LIST{10241}, PACKET_TYPE_WATCH_START{10242};

void RegisterMatchingMessages(PacketRegistry& registry);

struct MatchingPreparationStatusData {
  int32_t characterNo = 0;
  bool isPrepared = false, isLeader = false;
};

struct DungeonClearInfo {
  int32_t mission_no = 0, best_clear_time_ms = 0;
  int32_t best_time_score_sec() const { return best_clear_time_ms; }
};

/// A player whom one can watch.
struct WatchableData {
  SeatNo seatno;
  int32_t character_no = 0;
  Vector3 pos;
  void Fields(Wire& w);
};

struct MatchingStartRequest {
  static constexpr auto packetId = PACKET_TYPE_MATCHING_START;
  int32_t content_type = 0, content_any_id = 0;
  bool is_quick_matching = false;
  void Fields(Wire& w);
};

struct MatchingCancelRequest : EmptyMessage<PACKET_TYPE_MATCHING_CANCEL> {};
struct MatchingGetStateRequest : EmptyMessage<PACKET_TYPE_MATCHING_GET_STATE> {};

struct MatchingSetPreparationStatusRequest {
  static constexpr auto packetId = PACKET_TYPE_MATCHING_SET_PREPARATION_STATUS;
  bool isPrepare = false;
  void Fields(Wire& w);
};

struct MatchingPreparationStatusDataRequestPacket : EmptyMessage<PACKET_TYPE_MATCHING_PREPARATION_STATUS_DATA> {};

struct RoomTimerInfoRequestPacket : EmptyMessage<PACKET_TYPE_ROOM_TIMER_INFO> {};
struct ChallengeDungeonClearListRequest : EmptyMessage<PACKET_TYPE_CHALLENG_CLEARINFO> {};

struct CharangeDungeonRewardItemRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHARANGE_DUNGEON_REWORD_ITEM_ID;
  int32_t dungeonId = 0;
  void Fields(Wire& w);
};

struct WatchGetListRequestPacket : EmptyMessage<PACKET_TYPE_WATCH_GET_LIST> {};

struct WatchStartRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_WATCH_START;
  SeatNo seat_no;
  void Fields(Wire& w);
};

struct MatchingStartResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MATCHING_START;
  ServerApiResult result{};
  int32_t content_type = 0, content_any_id = 0;
  void Fields(Wire& w);
};

struct MatchingResultResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MATCHING_RESULT;
  ServerApiResult result{};
  int64_t roomUid = 0;
  void Fields(Wire& w);
};

struct MatchingGetStateResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MATCHING_GET_STATE;
  bool isMatchingNow = false;
  int32_t waitUserCount = 0;
  void Fields(Wire& w);
};

struct MatchingSetPreparationStatusResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MATCHING_SET_PREPARATION_STATUS;
  ServerApiResult result{};
  int32_t characterNo = 0;
  bool isPrepared = false;
  void Fields(Wire& w);
};

struct MatchingPreparationStatusDataResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MATCHING_PREPARATION_STATUS_DATA;
  int32_t memberCount = 0;
  std::vector<MatchingPreparationStatusData> statusArray;
  void Fields(Wire& w);
};

struct RoomTimerInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ROOM_TIMER_INFO;
  DateTime server_time;
  int64_t remain_time_ms = 0;
  bool is_timer_stop_now = false;
  DateTime restart_limit_time;
  void Fields(Wire& w);
};

/// How many enemies are left in the dungeon; comes under three numbers, when it starts, when enemies move and when one
/// is defeated.
struct DungeonEnemyRest {
  static constexpr auto packetId = PACKET_TYPE_DUNGEON_START_ENEMY_COUNT_NOTIFY;
  int32_t remainingCount = 0, maxCount = 0;
  void Fields(Wire& w);
};

struct ChallengeDungeonClearListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHALLENG_CLEARINFO;
  std::vector<DungeonClearInfo> infoS;
  void Fields(Wire& w);
};

struct CharangeDungeonRewardItemResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHARANGE_DUNGEON_REWORD_ITEM_ID;
  std::vector<int32_t> dropItemIdList, tresureItemIdList;
  void Fields(Wire& w);
};

struct WatchGetListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_WATCH_GET_LIST;
  ServerApiResult result{};
  std::vector<WatchableData> watchable_data_array;
  void Fields(Wire& w);
};

struct WatchStartResponsePacket : OnlyResult<PACKET_TYPE_WATCH_START> {};
