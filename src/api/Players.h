#pragma once
#include "api/Account.h"
#include "api/Friends.h"
#include "api/Guilds.h"
#include "api/ServerAPI.h"
#include "net/messages/Avatar.h"
#include "net/messages/Progress.h"
#include "net/messages/Skill.h"

/// What a player can ask about characters, quests and guilds.
namespace ServerAPI {

/// Sets the way home.
inline auto ChangeHomeField(int32_t fieldNo, int32_t entranceNo) {
  return CommonApi::ChangeHomeStart(fieldNo, entranceNo);
}
inline auto Transport(int32_t transportId, int64_t itemUid) {
  return Exchange<MainTowerTransportResponsePacket>(MainTowerTransportRequest{transportId, itemUid});
}
inline auto ChangeNameGetHistory(int32_t charNo) {
  return Exchange<ChangeNameGetHistoryResponse>(ChangeNameGetHistoryRequest{charNo});
}
inline auto JobChange(int32_t jobNo) { return Exchange<JobChangeRespons>(JobChangeRequest{jobNo}); }
inline auto CharacterLooksInfoRequest(int32_t charNo) {
  return Exchange<CharacterLooksInfoResponsePacket>(CharacterLooksInfoRequestPacket{charNo}, [=](auto& answer) {
    return answer.character_no == charNo || (answer.character_no == 0 && answer.result != GAMEAPIRESULT_OK);
  });
}
inline auto CharacterProfile(int32_t playerNo) { return CommonApi::GetCharacterProfileStart(playerNo); }
inline auto CharacterStatus() { return Exchange<ChrStatResponsePacket>(ChrStatRequestPacket()); }

/// Whether a game account exists, and which there are; null when the server can't be reached.
inline auto UniqIdExists(std::string dunmereId) {
  return EasyPacketChange<UniqIdExistsResponse>(UniqIdExistsRequest{std::move(dunmereId)});
}
inline auto GameAccountList(std::string dunmereId, std::string host, int32_t port) {
  return EasyPacketChange<AccountListResponse>(AccountListRequest{std::move(dunmereId)}, HostAndPort{host, port});
}

inline auto PartyInfo(int64_t partyNo) {
  return Exchange<PartyInfoFromPartyNoResponse>(PartyGetInfoFromPartyNoRequest{partyNo});
}
inline auto FriendList(bool isRequestLogin) { return CommonApi::ListingFriend(isRequestLogin); }
inline auto AchieveClearList() { return Exchange<AchieveClearListResponsePacket>(AchieveClearListRequest()); }
inline auto QuestAcceptList() { return Exchange<QuestAcceptListResponse>(QuestAcceptListRequest()); }
inline auto QuestClearList() { return Exchange<QuestClearListResponse>(QuestClearListRequest()); }
using CommonApi::AnswerApplicationFriend;
inline auto AnswerApplicationPartyInvite(int32_t playerNo, bool isAnswer) {
  return CommonApi::AnswerPartyInviteStart(playerNo, isAnswer);
}
inline auto RejectGuildApplication(int32_t playerNo, int32_t guildNo) {
  return Exchange<GuildApplicationRefuseRespons>(GuildApplicationRefuseRequest{guildNo, playerNo});
}
inline auto AnswerGuildInvite(int32_t playerNo, int32_t guildNo, bool isAnswer) {
  return Exchange<GuildInviteAnswerResponsePacket>(GuildInviteAnswerRequest{playerNo, guildNo, isAnswer});
}

/// Without a number it is the player's own guild.
inline auto GuildInfo(int32_t guildNo, bool withMember, bool withLogin, bool withAbility) {
  return Exchange<GuildInfoGetRespons>(GuildInfoGetRequest{guildNo, withMember, withLogin, withAbility},
                                       [=](auto& answer) { return guildNo == 0 || answer.info.guild_no == guildNo; });
}
inline auto GuildInspectionRankingListStart() {
  return Exchange<GuildInspectionRankingListResponsePacket>(GuildInspectionRankingListRequestPacket());
}
inline auto MyGuildInspectionRanking() {
  return Exchange<GuildInspectionRankingMyRankResponsePacket>(GuildInspectionRankingMyRankRequestPacket());
}
inline auto GuildMessageDelete(int16_t messageNo) {
  return Exchange<GuildMessageDeleteResponse>(GuildMessageDeleteRequest{messageNo});
}

}  // namespace ServerAPI
