/*
 * Maps guild packets to and from their wire form and registers them as requests or responses.
 * Fields is the single description of a body for both directions, so moving a line or changing a
 * width changes the protocol. GuildInfoGetRespons is the most involved: it lists its members once,
 * then returns to the same vector for each further column, and guild_master_info later looks up
 * the leader in that vector.
 */
#include "net/messages/Guild.h"

#include "net/Packets.h"

void RegisterGuildMessages(PacketRegistry& registry) {
  registry.Requests<
      GuildCreateRequest, GuildDeleteRequest, GuildInfoGetRequest, GuildInfoSetRequest, GuildNameChangeRequestPacket,
      GuildRecruitSetRequest, GuildRecruitGetRequest, GuildRecruitListRequest, GuildRecruitListRequestOrder,
      GuildRecruitListRecommended, GuildDirectJoinRequest, GuildApplicationSetRequest, GuildApplicationGetRequest,
      GuildApplicationListRequest, GuildApplicationRefuseRequest, GuildMemberAddRequest, GuildMemberRemoveRequest,
      GuildInviteAskRequest, GuildInviteAnswerRequest, GuildTransferLeadershipRequest, GuildChangeMasterAskRequest,
      GuildChangeMasterAnsRequest, GuildSetSubLeaderRequest>();
  // GuildInvitePromptResponsePacket is the only type in this list whose number no request above
  // uses, so it must be handled without a pending request.
  registry.Responses<GuildCreateRespons, GuildDeleteRespons, GuildInfoSetRespons, GuildNameChangeResponsePacket,
                     GuildRecruitSetRespons, GuildDirectJoinResponse, GuildApplicationSetRespons,
                     GuildApplicationRefuseRespons, GuildMemberAddRespons, GuildMemberRemoveRespons,
                     GuildInviteAskResponsePacket, GuildInviteAnswerResponsePacket, GuildTransferLeadershipResponse,
                     GuildChangeMasterAskResponse, GuildChangeMasterAnsResponse, GuildSetSubLeaderResponse,
                     GuildInfoGetRespons, GuildRecruitGetRespons, GuildRecruitListRespons, GuildApplicationGetRespons,
                     GuildApplicationListRespons, GuildInvitePromptResponsePacket>();
}

void GuildCreateRequest::Fields(Wire& w) {
  w.typed1(name);
  w.int32(icon_id);
}

// The type has no data members, yet its body is not empty: the skipped part belongs to the layout.
void GuildDeleteRequest::Fields(Wire& w) { w.skip(4); }

void GuildInfoGetRequest::Fields(Wire& w) {
  w.int32(guild_no);
  w.boolean(include_member, request_login, request_ability);
}

void GuildInfoSetRequest::Fields(Wire& w) {
  w.int32(icon_id);
  w.int16(recruit_lv_min);
  w.uint8(auth_type, policy);
  w.typed2(message, recruit_message);
  w.boolean(set_message, set_recruit_message);
}

void GuildNameChangeRequestPacket::Fields(Wire& w) { w.typed1(name); }

void GuildRecruitSetRequest::Fields(Wire& w) {
  w.int32(guild_no);
  // amount is an int32 member sent in one byte, so it must stay within 0 to 255; the levels have
  // two bytes each.
  w.uint8(amount);
  w.int16(lv_min, lv_max);
  w.typed2(message);
  w.int32(policy, min_fight_power, max_fight_power);
  w.boolean(enable_direct_join);
}

void GuildRecruitGetRequest::Fields(Wire& w) { w.int32(guild_no); }

void GuildRecruitListRequest::Fields(Wire& w) { w.int32(start_guild_no); }

void GuildRecruitListRequestOrder::Fields(Wire& w) {
  w.int32(start_index);
  w.uint8(auth_type, policy);
  w.int16(required_level_min);
  w.typed1(id_or_name);
}

void GuildDirectJoinRequest::Fields(Wire& w) { w.int32(guild_no); }

void GuildApplicationSetRequest::Fields(Wire& w) {
  w.int32(charactor_no);
  w.boolean(enable);
  w.int32(guild_no);
  // Three states are possible, since last_result may hold true, false or nothing.
  w.boolOrNone(last_result);
}

void GuildApplicationGetRequest::Fields(Wire& w) { w.int32(charactor_no); }

void GuildApplicationListRequest::Fields(Wire& w) { w.int32(guild_no); }

void GuildApplicationRefuseRequest::Fields(Wire& w) { w.int32(guild_no, charactor_no); }

void GuildMemberAddRequest::Fields(Wire& w) { w.int32(guild_no, charactor_no); }

void GuildMemberRemoveRequest::Fields(Wire& w) {
  w.int32(guild_no, charactor_no);
  w.typed2(comment);
}

void GuildInviteAskRequest::Fields(Wire& w) {
  w.int32(target_no);
  w.typed2(message);
}

void GuildInviteAnswerRequest::Fields(Wire& w) {
  w.int32(ask_chara_no, ask_guild_no);
  w.boolean(yes);
}

void GuildTransferLeadershipRequest::Fields(Wire& w) { w.int32(guild_no, character_no); }

void GuildChangeMasterAskRequest::Fields(Wire& w) { w.int32(char_no); }

void GuildChangeMasterAnsRequest::Fields(Wire& w) { w.int32(ans); }

void GuildSetSubLeaderRequest::Fields(Wire& w) { w.int32(char_no, flg); }

void GuildInfoGetRespons::Fields(Wire& w) {
  w.boolean(info.enable);
  w.int32(info.guild_no);
  w.typed1(info.name);
  w.int32(info.leader_no);
  w.typed2(info.message);
  w.int32(info.icon_id);
  w.uint8(info.auth_type, info.policy);
  w.int16(info.recruit_lv_min);
  w.typed2(info.recruit_message);
  // The one count for all member columns. The later loops carry none and walk member_infoS in this
  // order, so nothing may sort or resize it in between.
  for (auto& member : w.listS16(member_infoS)) {
    w.int32(member.charactor_no);
    w.typed1(member.name);
    w.int16(member.lv);
    // Holds the place of data with no member here; without it the next entry would be read from
    // the wrong position.
    w.skip(3);
  }
  // The presence check is part of the layout even when the block is not; login_active then stays
  // false on a fresh object.
  if (w.present(true)) {
    for (auto& member : member_infoS) {
      w.boolean(member.login_active);
      w.skip(1);
    }
  }
  for (auto& member : member_infoS) w.uint8(member.sub_leader_flg);
  for (auto& member : member_infoS) w.seconds(member.login_date);
  // Stands between two member columns: with members A and B the order is login A, login B,
  // create_date, join A, join B.
  w.int64(info.create_date);
  for (auto& member : member_infoS) w.seconds(member.join_date);
  for (auto& member : member_infoS) w.uint16(member.rank);
  // A body may end here, and both dates then keep their defaults.
  if (!w.more()) return;
  w.date(last_quit_guild_date);
  w.date(last_dissolve_guild_date);
}

void GuildRecruitGetRespons::Fields(Wire& w) {
  w.uint8(is_recruit, amount);
  w.int16(lv_min, lv_max);
  w.typed2(message);
  w.int32(policy);
  if (w.more()) w.int32(min_fight_power, max_fight_power);
}

void GuildRecruitListRespons::Fields(Wire& w) {
  for (auto& guild : w.list8(infoS)) {
    w.int32(guild.guild_no);
    w.typed1(guild.name);
    w.int32(guild.leader_no);
    w.uint8(guild.auth_type, guild.policy);
    w.int32(guild.icon_id);
    w.typed2(guild.recruit_message);
    w.int32(guild.num_members);
  }
  w.boolean(exist_next);
  if (!w.more()) return;
  for (auto& guild : infoS) w.int32(guild.lv_min);
}

void GuildApplicationGetRespons::Fields(Wire& w) {
  w.boolean(enable);
  w.int32(guild_no);
  w.boolOrNone(last_result);
}

void GuildApplicationListRespons::Fields(Wire& w) {
  for (auto& info : w.list8(infoS)) {
    w.int32(info.charactor_no);
    w.typed1(info.name);
    w.int16(info.lv);
    w.uint16(info.rank);
  }
}

void GuildInvitePromptResponsePacket::Fields(Wire& w) {
  w.int32(ask_chara_no);
  w.typed2(ask_chara_name);
  w.int32(ask_guild_no);
  w.typed2(message);
}

// Compares leader_no with each charactor_no and returns a copy of the first match. Without a
// match, as with an empty list, the caller gets a default entry whose charactor_no is 0, so test
// that before using the rest.
GuildMemberInfo GuildInfoGetRespons::guild_master_info() const {
  auto master = std::ranges::find(member_infoS, info.leader_no, &GuildMemberInfo::charactor_no);
  return master == member_infoS.end() ? GuildMemberInfo() : *master;
}
