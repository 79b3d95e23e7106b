#include "net/messages/Party.h"

#include "net/Packets.h"

void RegisterPartyMessages(PacketRegistry& registry) {
  registry
      .Requests<PartyOrganizeRequest, PartyLeaveRequest, PartyExpelRequest, PartyInfoRequest, PartyInviteAskRequest,
                PartyInviteAnswerRequest, PartyChangeAcceptRequest, PartyListAcceptRequest, PartyTakeupRequest,
                PartyChangeAcceptAllChannelRequest, PartyListAcceptAllChannelRequest, PartyTakeupAllChannelRequest,
                PartyGetLevelSyncInfoRequest, PartyGetLevelSyncInfoCharaRequest, AreaPartyGetMyAcceptPartyRequest,
                GetPartySettingRequest, SetPartySettingRequest, PartyGetBonusInfoRequest,
                PartyCreateSearchNoRequestPacket, PartyGetSearchNoRequestPacket, PartyDisableSearchNoRequestPacket,
                PartyJoinBySearchNoRequestPacket, PartyGetInfoFromPartyNoRequest, PartyGetAcceptStateRequestPacket>();
  registry.Responses<PartyOrganizeResponse, PartyInfoResponse, PartyInviteAskRespons, PartyInviteAnswerRespons,
                     PartyInvitePromptRespons, PartyListAcceptResponse, PartyListAcceptAllChannelResponse,
                     PartyTakeupResponse, PartyTakeupAllChannelResponse, GetPartySettingRespons, SetPartySettingRespons,
                     PartyLevelSyncInfoResponse, PartyLevelSyncInfoCharaResponse, AreaPartyGetMyAcceptPartyResponse,
                     PartyGetBonusInfoResponse, PartyCreateSearchNoResponsePacket, PartyGetSearchNoResponsePacket,
                     PartyDisableSearchNoResponsePacket, PartyJoinBySearchNoResponsePacket,
                     PartyInfoFromPartyNoResponse, PartyGetAcceptStateResponsePacket>();
}

void PartyMemberInfo::Fields(Wire& w) {
  w.int32(playerNo);
  w.seat(seatNo);
  w.typed1(name);
  w.int32(jobNo, lv);
  w.percent(hpRate);
  w.percent(mpRate);
  w.boolean(logined);
  w.uint8(login_channel, autohunt_status);
  w.int32(login_field_no);
  if (w.since(1)) w.int32(rank);
  if (w.since(2)) w.uint16(title_id_adjective, title_id_noun);
  if (w.since(3)) w.uint16(standby_pose_id);
  if (w.since(4)) w.int32(inspection);
}

void PartyAcceptInfo::Fields(Wire& w) {
  w.seat(seatNo);
  w.uint8(amount);
  w.uint16(minLv, maxLv);
  w.typed1(comment), w.string1(password);
  w.int32(leader_no);
  w.typed1(leader_name);
  w.int32(channel_no);
  w.int64(party_no);
  w.int32(min_fighting_power, max_fighting_power, min_rank, max_rank);
}

void PartyExpelRequest::Fields(Wire& w) { w.int32(playerNo); }

void PartyInfoRequest::Fields(Wire& w) { w.boolean(request_login); }

void PartyInviteAskRequest::Fields(Wire& w) {
  w.int32(target_chara_no);
  w.typed1(message);
}

void PartyInviteAnswerRequest::Fields(Wire& w) {
  w.int32(target_chara_no);
  w.boolean(yes);
}

void PartyChangeAcceptRequest::Fields(Wire& w) {
  w.boolean(enable);
  w.uint8(amount);
  w.int16(minLv, maxLv);
  w.typed1(comment), w.string1(password);
  w.int32(min_fighting_power, max_fighting_power, min_rank, max_rank);
}

void PartyListAcceptRequest::Fields(Wire& w) {
  w.skip(1, 1);
  if (w.reading()) areapartyflg = w.more();
  if (!areapartyflg) return;
  w.skip(1, 1);
  w.float64(latitude, longitude);
}

void PartyChangeAcceptAllChannelRequest::Fields(Wire& w) {
  w.boolean(enable);
  w.uint8(amount);
  w.int16(minLv, maxLv);
  w.typed1(comment), w.string1(password);
  w.int32(party_type, min_fighting_power, max_fighting_power, min_rank, max_rank);
}

void PartyListAcceptAllChannelRequest::Fields(Wire& w) { w.skip(1, 1); }

void PartyTakeupFields::Fields(Wire& w) {
  w.seatLow(seatNo);
  w.string1(password);
  w.int32(party_type, leader_char_no);
  w.seatHigh(seatNo);
}

void PartyGetLevelSyncInfoRequest::Fields(Wire& w) { w.int64(party_no); }

void PartyGetLevelSyncInfoCharaRequest::Fields(Wire& w) { w.int32(target_character_no); }

void SetPartySettingRequest::Fields(Wire& w) { w.boolean(isShareExp, isLevelSync); }

void PartyJoinBySearchNoRequestPacket::Fields(Wire& w) { w.int32(search_no); }

void PartyGetInfoFromPartyNoRequest::Fields(Wire& w) { w.int64(party_no); }

void PartyOrganizeResponse::Fields(Wire& w) { w.uint8(result); }

void PartyInfoResponse::Fields(Wire& w) {
  int32_t leader = leaderInfo.playerNo;
  w.int64(party_id);
  w.int32(leader);
  w.skip(4);
  for (auto& member : w.list8(memberInfoS)) w.record(member);
  w.int32(party_type);
  if (!w.reading()) return;
  auto found = std::ranges::find(memberInfoS, leader, &PartyMemberInfo::playerNo);
  leaderInfo = found == memberInfoS.end() ? PartyMemberInfo() : *found;
}

void PartyInviteAskRespons::Fields(Wire& w) { w.int32(result, userResult, charactor_no); }

void PartyInvitePromptRespons::Fields(Wire& w) {
  w.int32(charactor_no);
  w.typed1(charactor_name, message);
  if (w.more()) w.int64(party_no);
}

void PartyListAcceptResponse::Fields(Wire& w) {
  for (auto& info : w.list8(infoS)) w.record(info);
}

void GetPartySettingRespons::Fields(Wire& w) {
  w.int32(result);
  w.boolean(isShareExp);
  if (w.more()) w.boolean(isLevelSync);
}

void PartyLevelSyncInfoResponse::Fields(Wire& w) {
  w.int32(result);
  w.boolean(isStatusCorrect);
}

void AreaPartyGetMyAcceptPartyResponse::Fields(Wire& w) {
  w.int32(AcceptInfo.amount, AcceptInfo.minLv, AcceptInfo.maxLv);
  w.typed1(AcceptInfo.comment), w.string1(AcceptInfo.password);
  if (w.more()) w.int64(AcceptInfo.party_no);
  if (w.more()) w.skip(8);
  if (w.more()) w.int32(AcceptInfo.min_fighting_power, AcceptInfo.max_fighting_power);
  if (w.more()) w.int32(AcceptInfo.min_rank, AcceptInfo.max_rank);
}

void PartyGetBonusInfoResponse::Fields(Wire& w) {
  w.int32(fullPartyExpPercentage, fullPartyJobExpPercentage, fullPartyDropPercentage, linkBuffExpPercentage,
          linkBuffJobExpPercentage, linkBuffDropPercentage);
}

void PartyCreateSearchNoResponsePacket::Fields(Wire& w) { w.int32(result, party_search_no, expire_time_sec); }

void PartyInfoFromPartyNoResponse::Fields(Wire& w) {
  w.int32(result);
  if (result != GAMEAPIRESULT_OK) return;
  for (auto& member : w.listOrNone32(member_infos)) {
    w.int32(member.character_no);
    w.typed1(member.name);
    w.int64(member.exp);
    w.int32(member.job_no);
  }
  if (!w.more()) return member_infos.clear();
  for (auto& member : member_infos) w.int32(member.level);
}

void PartyGetAcceptStateResponsePacket::Fields(Wire& w) { w.boolean(isAcceptFlg); }
