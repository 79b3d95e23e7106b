#pragma once
#include "api/Exchange.h"
#include "api/OwnCharacter.h"
#include "net/messages/Arena.h"
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/BattleRoyalResults.h"
#include "net/messages/Matching.h"

/// A battle royale, and the records of past battles.
namespace CommonApi {

inline auto PvPvEBattleRoyalCircleDataRequest() {
  return Exchange<PvPvEBattleRoyalCircleDataResponsePacket>(PvPvEBattleRoyalCircleDataRequestPacket());
}
inline auto PvPvEBattleRoyalObjectDataRequest() {
  return Exchange<PvPvEBattleRoyalObjectDataResponsePacket>(PvPvEBattleRoyalObjectDataRequestPacket());
}
inline auto PvPvEBattleRoyalObjectInteractRequest(int32_t uid) {
  return Exchange<PvPvEBattleRoyalObjectInteractResponsePacket>(PvPvEBattleRoyalObjectInteractRequestPacket{uid},
                                                                [=](auto& answer) { return answer.object_id == uid; });
}
inline auto PvPvEBattleRoyalWatchListRequest() {
  return Exchange<WatchGetListResponsePacket>(WatchGetListRequestPacket());
}
/// The same message also tells of others who give up.
inline auto PvPvEBattleRoyalGiveUpRequest() {
  return Exchange<PvPvEBattleRoyalGiveUpResponsePacket>(
      PvPvEBattleRoyalGiveUpRequestPacket(), [](auto& answer) { return answer.character_no == OwnNumber(); });
}
inline auto PvPvEBattleRoyalReviveTeamMemberRequest(int32_t charaNo) {
  return Exchange<PvPvEBattleRoyalReviveTeamMemberResponsePacket>(
      PvPvEBattleRoyalReviveTeamMemberRequestPacket{charaNo});
}
inline auto PvPvEBattleRoyalResultRequest() {
  return Exchange<PvPvEBattleRoyalResultResponsePacket>(PvPvEBattleRoyalResultRequestPacket());
}

inline auto PvPvEBattleRoyalSubbagItemDropRequest(int64_t uid, int32_t amount, bool isPouch) {
  return Exchange<PvPvEBattleRoyalSubbagItemDropResponsePacket>(
      PvPvEBattleRoyalSubbagItemDropRequestPacket{uid, amount, isPouch});
}
inline auto PvPvEBattleRoyalSubbagToGoldRequest() {
  return Exchange<PvPvEBattleRoyalSubbagToGoldResponsePacket>(PvPvEBattleRoyalSubbagToGoldRequestPacket());
}
inline auto PvPvEBattleRoyalUpdatePassiveSkillSlotRequest(int32_t index, int32_t skillItemNo) {
  return Exchange<PvPvEBattleRoyalUpdatePassiveSkillSlotResponsePacket>(
      PvPvEBattleRoyalUpdatePassiveSkillSlotRequestPacket{skillItemNo, index});
}
inline auto PvPvEBattleRoyalUseItemRequest(int32_t item_no, bool force_use, int32_t option_val) {
  return Exchange<PvPvEBattleRoyalUseItemResponsePacket>(
      PvPvEBattleRoyalUseItemRequestPacket{item_no, force_use, option_val},
      [=](auto& answer) { return answer.item_no == item_no; });
}
/// More gold from this match, or from a past one.
inline auto PvPvEBattleRoyalUseGoddessRequest(int32_t itemNo) {
  return Exchange<PvPvEBattleRoyalUseGoddessResponsePacket>(PvPvEBattleRoyalUseGoddessRequestPacket{itemNo});
}
inline auto PvPvEBattleRoyalUseGoddessRequest(int32_t itemNo, int64_t dungeonUid) {
  return Exchange<PvPvEBattleRoyalUseGoddessOnBattleRecordResponsePacket>(
      PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket{itemNo, dungeonUid});
}

inline auto PvPvEBattleRoyalGetEnterCountRequest() {
  return Exchange<PvPvEBattleRoyalGetEnterCountResponsePacket>(PvPvEBattleRoyalGetEnterCountRequestPacket());
}
inline auto PvPvEBattleRoyalResetEnterCountRequest(int32_t groupNo, int32_t recoverCount) {
  return Exchange<PvPvEBattleRoyalResetEnterCountResponsePacket>(
      PvPvEBattleRoyalResetEnterCountRequestPacket{groupNo, recoverCount});
}

inline auto PvPvEBattleRoyalGetBattleRecordsRequest() {
  return Exchange<PvPvEBattleRoyalGetBattleRecordsResponsePacket>(PvPvEBattleRoyalGetBattleRecordsRequestPacket());
}
inline auto PvPvEBattleRoyalGetBattleRecordDetailRequest(int64_t room_no) {
  return Exchange<PvPvEBattleRoyalGetBattleRecordDetailResponsePacket>(
      PvPvEBattleRoyalGetBattleRecordDetailRequestPacket{room_no});
}
inline auto ArenaGetBattleRecordsRequest() {
  return Exchange<ArenaGetBattleRecordsResponsePacket>(ArenaGetBattleRecordsRequestPacket());
}
inline auto ArenaGetBattleRecordDetailRequest(int64_t room_no) {
  return Exchange<ArenaGetBattleRecordDetailResponsePacket>(ArenaGetBattleRecordDetailRequestPacket{room_no});
}

}  // namespace CommonApi
