#include "net/messages/Matching.h"

#include "net/Packets.h"

void RegisterMatchingMessages(PacketRegistry& registry) {
  registry.Requests<MatchingStartRequest, MatchingCancelRequest, MatchingGetStateRequest,
                    MatchingSetPreparationStatusRequest, MatchingPreparationStatusDataRequestPacket,
                    RoomTimerInfoRequestPacket, ChallengeDungeonClearListRequest,
                    CharangeDungeonRewardItemRequestPacket, WatchGetListRequestPacket, WatchStartRequestPacket>();
  registry.Responses<MatchingStartResponsePacket, MatchingResultResponsePacket, MatchingGetStateResponsePacket,
                     MatchingSetPreparationStatusResponsePacket, MatchingPreparationStatusDataResponsePacket,
                     RoomTimerInfoResponsePacket, DungeonEnemyRest, ChallengeDungeonClearListResponsePacket,
                     CharangeDungeonRewardItemResponsePacket, WatchGetListResponsePacket, WatchStartResponsePacket>();
  registry.AddResponse<DungeonEnemyRest>(PACKET_TYPE_DUNGEON_MOVE_ENEMY_COUNT_NOTIFY);
  registry.AddResponse<DungeonEnemyRest>(PACKET_TYPE_DUNGEON_DEFEAT_ENEMY_COUNT_NOTIFY);
}

void WatchableData::Fields(Wire& w) {
  w.seat(seatno);
  w.int32(character_no);
  w.vector(pos);
}

void MatchingStartRequest::Fields(Wire& w) {
  w.int32(content_type, content_any_id);
  w.boolean(is_quick_matching);
}

void MatchingSetPreparationStatusRequest::Fields(Wire& w) { w.boolean(isPrepare); }

void CharangeDungeonRewardItemRequestPacket::Fields(Wire& w) { w.int32(dungeonId); }

void WatchStartRequestPacket::Fields(Wire& w) { w.seat(seat_no); }

void MatchingStartResponsePacket::Fields(Wire& w) { w.int32(result, content_type, content_any_id); }

void MatchingResultResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(roomUid);
}

void MatchingGetStateResponsePacket::Fields(Wire& w) {
  w.boolean(isMatchingNow);
  if (w.more()) w.int32(waitUserCount);
}

void MatchingSetPreparationStatusResponsePacket::Fields(Wire& w) {
  w.int32(result, characterNo);
  w.boolean(isPrepared);
}

void MatchingPreparationStatusDataResponsePacket::Fields(Wire& w) {
  w.int32(memberCount);
  for (auto& entry : w.list32(statusArray)) {
    w.int32(entry.characterNo);
    w.boolean(entry.isPrepared, entry.isLeader);
  }
}

void RoomTimerInfoResponsePacket::Fields(Wire& w) {
  w.date(server_time);
  w.int64(remain_time_ms);
  w.boolean(is_timer_stop_now);
  w.date(restart_limit_time);
}

void DungeonEnemyRest::Fields(Wire& w) { w.int32(remainingCount, maxCount); }

void ChallengeDungeonClearListResponsePacket::Fields(Wire& w) {
  for (auto& entry : w.list16(infoS)) w.int32(entry.mission_no, entry.best_clear_time_ms);
}

void CharangeDungeonRewardItemResponsePacket::Fields(Wire& w) {
  for (auto& id : w.listOrNone32(dropItemIdList)) w.int32(id);
  for (auto& id : w.listOrNone32(tresureItemIdList)) w.int32(id);
}

void WatchGetListResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& entry : w.list32(watchable_data_array)) w.record(entry);
}
