#pragma once
#include "api/Exchange.h"
#include "net/messages/Guild.h"
#include "net/messages/GuildBoard.h"
#include "net/messages/Party.h"

/// Parties and guilds. Where no guild or character is named, it is the player's own.
namespace CommonApi {

/// Lasts until the other player has answered.
inline auto AskPartyInviteStart(int32_t charactor_no, std::string message) {
  return Exchange<PartyInviteAskRespons>(
      PartyInviteAskRequest{charactor_no, std::move(message)},
      [=](auto& answer) { return answer.charactor_no == charactor_no; }, INFINITY);
}
inline auto AnswerPartyInviteStart(int32_t charactor_no, bool answer) {
  return Exchange<PartyInviteAnswerRespons>(PartyInviteAnswerRequest{charactor_no, answer});
}
inline auto GetPartyMemberListStart(bool request_login) {
  return Exchange<PartyInfoResponse>(PartyInfoRequest{request_login});
}

inline auto MakeGuildStart(std::string name, int32_t icon_id) {
  return Exchange<GuildCreateRespons>(GuildCreateRequest{std::move(name), icon_id});
}
inline auto DeleteGuildStart() { return Exchange<GuildDeleteRespons>(GuildDeleteRequest()); }
inline auto SetGuildNameStart(std::string name) {
  return Exchange<GuildNameChangeResponsePacket>(GuildNameChangeRequestPacket{std::move(name)});
}
inline auto SetGuildMessageStart(std::string message) {
  return Exchange<GuildInfoSetRespons>(
      GuildInfoSetRequest(0, 0, GuildAuthType_None, GuildPolicy_None, std::move(message), std::nullopt));
}
inline auto SetGuildSettingStart(int32_t icon_id, int16_t recruit_lv_min, GuildAuthType auth_type, GuildPolicy policy,
                                 std::string recruit_message) {
  return Exchange<GuildInfoSetRespons>(
      GuildInfoSetRequest(icon_id, recruit_lv_min, auth_type, policy, std::nullopt, std::move(recruit_message)));
}
inline auto GetGuildInfoStart(int32_t guild_no, bool include_member, bool request_login = false,
                              bool request_ability = false) {
  return Exchange<GuildInfoGetRespons>(GuildInfoGetRequest{guild_no, include_member, request_login, request_ability});
}
inline auto GetGuildCdnPathStartWithTrap(int32_t guild_no) {
  return Exchange<GuildCdnPathRespons>(GuildCdnPathRequest{guild_no},
                                       [=](auto& answer) { return answer.guild_no == guild_no; });
}

inline auto AddGuildMemberStart(int32_t charactor_no) {
  return Exchange<GuildMemberAddRespons>(GuildMemberAddRequest{.charactor_no = charactor_no});
}
inline auto RemoveGuildMemberStart(int32_t charactor_no, std::string comment) {
  return Exchange<GuildMemberRemoveRespons>(
      GuildMemberRemoveRequest{.charactor_no = charactor_no, .comment = std::move(comment)});
}
inline auto GetGuildApplicationStart() { return Exchange<GuildApplicationGetRespons>(GuildApplicationGetRequest()); }
inline auto SetGuildApplicationStart(int32_t guild_no) {
  return Exchange<GuildApplicationSetRespons>(
      GuildApplicationSetRequest{.enable = guild_no != 0, .guild_no = guild_no});
}
inline auto CancelGuildApplicationStart() { return SetGuildApplicationStart(0); }
inline auto SetGuildDirectJoinStart(int32_t guild_no) {
  return Exchange<GuildDirectJoinResponse>(GuildDirectJoinRequest{guild_no});
}
inline auto ListGuildApplicationStart() { return Exchange<GuildApplicationListRespons>(GuildApplicationListRequest()); }
inline auto RefuseGuildApplicationStart(int32_t charactor_no) {
  return Exchange<GuildApplicationRefuseRespons>(GuildApplicationRefuseRequest{.charactor_no = charactor_no});
}
inline auto ListupGuildStart(int32_t start_index, GuildAuthType auth_type, GuildPolicy policy, int32_t level_min,
                             std::string id_or_name) {
  return Exchange<GuildRecruitListRespons>(
      GuildRecruitListRequestOrder{start_index, auth_type, policy, level_min, std::move(id_or_name)});
}
/// Up to ten guilds that anyone of this level may join, in random order.
TaskOf<std::vector<GuildRecruitListRespons::GuildRecruitInfo>> ListupRecommendedGuildStart(int32_t lv);

inline auto GuildMessagePostStart(std::string text) {
  return Exchange<GuildMessagePostResponse>(GuildMessagePostRequest{std::move(text)});
}
inline auto GuildMessageListStart(int32_t limit_start, int32_t row_count) {
  return Exchange<GuildMessageListResponse>(GuildMessageListRequest{limit_start, row_count});
}
inline auto GuildLogListStart(int32_t guildNo, int32_t pageIndex) {
  return Exchange<GuildEventLogGetResponse>(GuildEventLogGetRequest{guildNo, pageIndex});
}
inline auto GuildChangeMasterAns(int32_t ans) {
  return Exchange<GuildChangeMasterAnsResponse>(GuildChangeMasterAnsRequest{ans});
}
/// 1 appoints, 0 removes the appointment.
inline auto GuildSetSubLeader(int32_t subLeaderNo, int32_t flg) {
  return Exchange<GuildSetSubLeaderResponse>(GuildSetSubLeaderRequest{subLeaderNo, flg});
}
inline auto GuildTransferLeadership(int32_t guild_no, int32_t character_no) {
  return Exchange<GuildTransferLeadershipResponse>(GuildTransferLeadershipRequest{guild_no, character_no});
}
inline auto PartyGetBonusInfoStart() { return Exchange<PartyGetBonusInfoResponse>(PartyGetBonusInfoRequest()); }

}  // namespace CommonApi
