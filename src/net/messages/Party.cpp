#include "net/messages/Party.h"

#include "net/Packets.h"

void RegisterPartyMessages(PacketRegistry& registry) {
  registry.Requests<PartyInfoRequest>();
  registry.Responses<PartyInfoResponse>();
}

void PartyMemberInfo::Fields(Wire& w) {
  w.int32(playerNo);
  w.seat(seatNo);
  w.string1(name);
  w.int32(jobNo);
  w.int32(lv);
  w.percent(hpRate);
  w.percent(mpRate);
  w.boolean(logined);
  w.uint8(login_channel);
  w.uint8(autohunt_status);
  w.int32(login_field_no);
  if (w.since(1)) w.int32(rank);
  if (w.since(2)) {
    w.uint16(title_id_adjective);
    w.uint16(title_id_noun);
  }
  if (w.since(3)) w.uint16(standby_pose_id);
  if (w.since(4)) w.int32(inspection);
}

void PartyInfoRequest::Fields(Wire& w) { w.boolean(request_login); }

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
