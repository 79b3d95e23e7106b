#pragma once
#include "api/Exchange.h"
#include "net/messages/Account.h"
#include "net/messages/BattleRoyalResults.h"
#include "net/messages/FieldPresence.h"
#include "net/messages/PvpRoom.h"

/// Fields, and the rooms on them. Without a number it is the player's own room.
namespace CommonApi {

inline auto DoDeadReturnStart(bool force_entrance) {
  return Exchange<MobfieldDeadReturnResponse>(MobfieldDeadReturnRequest{force_entrance});
}
inline auto GetWorldTagStringStart() { return Exchange<WorldTagStringRespons>(WorldTagStringRequest()); }
/// The channels of a field, by their numbers.
TaskOf<std::shared_ptr<MobfieldInfoRespons>> GetMobfieldInfoStart(int32_t field_no);

inline auto PvpGetRoomExtendDetailStart(int64_t room_uid) {
  return Exchange<PvpRoomDetailResponsePacket>(PvpRoomDetailRequest{room_uid});
}
inline auto PvpGetRoomDetailStart() { return PvpGetRoomExtendDetailStart(0); }
inline auto PvpGetRoomDetailTeamInfoStart(int64_t room_uid) {
  return Exchange<PvpRoomDetailTeamInfoResponsePacket>(PvpRoomDetailTeamInfoRequest{room_uid});
}
inline auto PvpGetRoomDetailPlayerInfoStart(int64_t room_uid) {
  return Exchange<PvpRoomDetailPlayerInfoResponsePacket>(PvpRoomDetailPlayerInfoRequest{room_uid});
}
inline auto PvpGetRoomPlayerDetailStart() {
  return Exchange<PvpRoomPlayerDetailResponsePacket>(PvpRoomPlayerDetailRequest());
}
inline auto PvpForceStart() { return Exchange<PvpForceStartResponsePacket>(PvpForceStartRequest()); }
/// Goes there. A player who comes from an ordinary field returns to it later.
void PvpEnterMap(int64_t room_uid);

inline auto GetMRPRankingStart(int32_t seasonNo) {
  return Exchange<PvPvEBattleRoyalRankingResponsePacket>(PvPvEBattleRoyalRankingRequestPacket{seasonNo},
                                                         [=](auto& answer) { return answer.season_id == seasonNo; });
}

}  // namespace CommonApi
