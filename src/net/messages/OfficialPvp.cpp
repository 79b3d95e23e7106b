#include "net/messages/OfficialPvp.h"

#include "net/Packets.h"

void RegisterOfficialPvpMessages(PacketRegistry& registry) {
  registry.Requests<
      OfficialPvPTeamEntryRequestPacket, OfficialPvPRecruitOnOffRequestPacket, OPvPAppRequest, OPvPGetCallForJobRequest,
      OPvPGetAppListRequest, OPvPAnsAppResultSendRequest, OfficialPvPRecAppAnsRequest, OPvPTeamMemberRequest,
      OPvPSecessionRequest, OPvPForcedSecessionRequest, OPvPGetTeamInfoRequest, OPvPFinalFirstRequest,
      OPvPGetAffTableRequest, OGvGMakeRequest, OGvGGetAffTableRequest, OGvGGetGuildRequest, OPvPFriendTeamInfoRequest,
      OTPvPGetNextBattleInfoRequest, OTPvPGetNextBattleInfoRequestTeamOutside, TournamentFullListRequest>();
  registry.Responses<OffisialPvPMakeTeamResponse, OffisialPvPRecuitFlgOnOffResponse, OPvPAppResponse,
                     OPvPGetCallForJobListResponse, OPvPappListResponse, OPvPAppResSendResponse, OPvPRecAppResponse,
                     OPvPTeamMemberInfoResponse, OPvPSecessionResponse, OPvPForcedSecessionResponse,
                     OffisialPvPGetTeaminfoResponse, OPvPFinalFirstResponse, OPvPGetAffTableResponse,
                     OGvGGetAffTableResponse, OGvGGetGuildResponse, OPvPFriendTeamInfoResponse,
                     OTPvPGetNextBattleInfoResponse, OTPvPGetBattleInfoListResponse, TournamentFullListResponse>();
  registry.AddResponse<OffisialPvPMakeTeamResponse>(PACKET_TYPE_OFFICIAL_GVG_ENTRY);
}

void OfficialPvpTeamdata::Fields(Wire& w) {
  w.int32(team_no);
  w.typed1(team_name);
  w.int32(leader_no);
  w.typed1(leader_name);
  w.int32(score, final_score, member_num, rec_flg);
}

void TournamentNo::Fields(Wire& w) { w.int32(tournamentNo); }

void OfficialPvPTeamEntryRequestPacket::Fields(Wire& w) {
  w.typed1(teamName);
  w.int32(tournamentNo);
}

void OPvPAppRequest::Fields(Wire& w) { w.int32(team_no, tournamentNo); }

void OfficialPvPTeamApplicationRequestPacket::Fields(Wire& w) { w.int32(teamNo); }

void OPvPAnsAppResultSendRequest::Fields(Wire& w) { w.int32(to_char_no, ans, tournamentNo); }

void OPvPTeamMemberRequest::Fields(Wire& w) { w.int32(tournamentNo, teamNo); }

void OPvPSecessionRequest::Fields(Wire& w) {
  w.typed1(teamName);
  w.int32(tournamentNo);
}

void OPvPForcedSecessionRequest::Fields(Wire& w) {
  w.typed1(teamName);
  w.int32(char_no);
  w.typed1(charName);
  w.int32(tournamentNo);
}

void OPvPGetTeamInfoRequest::Fields(Wire& w) { w.int32(tournamentNo, teamNo); }

void OTPvPGetNextBattleInfoRequest::Fields(Wire& w) { w.int32(tournamentNo, teamNo); }

void OPvPGetCallForJobListResponse::Fields(Wire& w) {
  for (auto& team : w.list8(infoS)) {
    w.int32(team.team_no);
    w.typed1(team.team_name, team.leader_name);
    w.int32(team.member_num);
  }
}

void OPvPappListResponse::Fields(Wire& w) {
  for (auto& applicant : w.list8(infoS)) w.int32(applicant.char_no);
}

void OPvPRecAppResponse::Fields(Wire& w) {
  w.typed1(info.charName);
  w.int32(info.rec);
}

void OPvPTeamMemberInfoResponse::Fields(Wire& w) {
  for (auto& member : w.list8(infoS)) {
    w.int32(member.char_no);
    w.typed1(member.charName);
    w.int32(member.featureNo, member.level);
  }
}

void OffisialPvPGetTeaminfoResponse::Fields(Wire& w) {
  infoS.Fields(w);
  infoS.Fields(w);  // two teams arrive, and the second counts
}

void OPvPGetAffTableResponse::Fields(Wire& w) { w.int32(team_no, possTimes, final_flg); }

void OGvGGetAffTableResponse::Fields(Wire& w) { w.int32(info.char_no, info.guild_no, info.possTimes, info.final_flg); }

void OGvGGetGuildResponse::Fields(Wire& w) { w.int32(info.team_no, info.score, info.final_score); }

void OPvPFriendTeamInfoResponse::Fields(Wire& w) {
  for (auto& team : w.list8(infoS)) team.Fields(w);
}

void OTPvPGetNextBattleInfoResponse::Fields(Wire& w) {
  w.int32(info.round_no, info.team1, info.team2, info.team3, info.team4);
  w.int64(info.start, info.finish);
}

void OTPvPGetBattleInfoListResponse::Fields(Wire& w) {
  for (auto& battle : w.list32(battleInfoList)) {
    w.int32(battle.combination_no, battle.round_no);
    w.boolean(battle.room_create_flg);
    w.int64(battle.start_date, battle.finish_date);
  }
}

void TournamentFullListResponse::Fields(Wire& w) {
  for (auto& battle : w.list32(battleInfoList)) {
    w.int32(battle.combination_no, battle.round_no, battle.team1, battle.team2);
    w.boolean(battle.room_create_flg);
    w.int64(battle.start_date, battle.finish_date);
  }
  for (auto& team : w.list32(teamInfoList)) {
    w.int32(team.team_no);
    w.typed2(team.team_name);
  }
  w.int32(champion_team_no);
}
