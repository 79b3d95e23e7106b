#pragma once
#include "api/Exchange.h"
#include "net/messages/OfficialPvp.h"
#include "net/messages/PvpRoom.h"
#include "net/messages/Siege.h"

/// Official tournaments of teams and guilds, the rooms they are fought in, and alliances of guilds.
namespace ServerAPI {

inline auto OfficialTournamentTeamEntry(std::string teamName, int32_t tournamentNo) {
  return Exchange<OffisialPvPMakeTeamResponse>(OfficialPvPTeamEntryRequestPacket{std::move(teamName), tournamentNo});
}
inline auto OfficialTournamentGuildEntry(int32_t tournamentNo) {
  return Exchange<OffisialPvPMakeTeamResponse>(OGvGMakeRequest{tournamentNo});
}
/// Without a team number it is the player's own team.
inline auto OfficialTournamentTeamInfo(int32_t tournamentNo, int32_t teamNo) {
  return Exchange<OffisialPvPGetTeaminfoResponse>(OPvPGetTeamInfoRequest{tournamentNo, teamNo}, [=](auto& answer) {
    return teamNo < 1 || answer.infoS.team_no == teamNo;
  });
}
inline auto OfficialTournamentTeamTableInfo(int32_t tournamentNo) {
  return Exchange<OPvPGetAffTableResponse>(OPvPGetAffTableRequest{tournamentNo});
}
/// Those of guilds, in the form of a team's.
TaskOf<std::shared_ptr<OffisialPvPGetTeaminfoResponse>> OfficialTournamentGuildInfo(int32_t tournamentNo);
TaskOf<std::shared_ptr<OPvPGetAffTableResponse>> OfficialTournamentGuildTableInfo(int32_t tournamentNo);
inline auto OfficialTournamentMemberInfo(int32_t tournamentNo, int32_t teamNo) {
  return Exchange<OPvPTeamMemberInfoResponse>(OPvPTeamMemberRequest{tournamentNo, teamNo});
}
inline auto OfficialTournamentFriendTeaminfo(int32_t tournamentNo) {
  return Exchange<OPvPFriendTeamInfoResponse>(OPvPFriendTeamInfoRequest{tournamentNo});
}
inline auto OfficialTournamentRecruitMember(int32_t tournamentNo) {
  return Exchange<OPvPGetCallForJobListResponse>(OPvPGetCallForJobRequest{tournamentNo});
}
inline auto OfficialTournamentTeamApplication(int32_t teamNo, int32_t tournamentNo) {
  return Exchange<OPvPAppResponse>(OPvPAppRequest{teamNo, tournamentNo});
}
inline auto OfficialTournamentJoinRequestList(int32_t tournamentNo) {
  return Exchange<OPvPappListResponse>(OPvPGetAppListRequest{tournamentNo});
}
inline auto OfficialTournamentJoinRequestAnswer(int32_t playerNo, int32_t answer, int32_t tournamentNo) {
  return Exchange<OPvPAppResSendResponse>(OPvPAnsAppResultSendRequest{playerNo, answer, tournamentNo});
}
inline auto OfficialTournamentJoinRequestReply(int32_t tournamentNo) {
  return Exchange<OPvPRecAppResponse>(OfficialPvPRecAppAnsRequest{tournamentNo});
}
inline auto OfficialTournamentForcedSecession(std::string teamName, int32_t playerNo, std::string playerName,
                                              int32_t tournamentNo) {
  return Exchange<OPvPForcedSecessionResponse>(
      OPvPForcedSecessionRequest{std::move(teamName), playerNo, std::move(playerName), tournamentNo});
}
inline auto OfficialTournamentRanking(PvpTotalRankingCorse corse, int32_t tournamentNo) {
  return Exchange<PvpTotalRankingResponsePacket>(PvpTotalRankingRequest(corse, tournamentNo));
}
inline auto OfficialTournamentList(int32_t tournamentNo) {
  return Exchange<TournamentFullListResponse>(TournamentFullListRequest{tournamentNo});
}
inline auto OfficialTournamentNextBattleList(int32_t tournamentNo) {
  return Exchange<OTPvPGetBattleInfoListResponse>(OTPvPGetNextBattleInfoRequestTeamOutside{tournamentNo});
}
inline auto OfficialTournamentNextBattle(int32_t tournamentNo, int32_t teamNo) {
  return Exchange<OTPvPGetNextBattleInfoResponse>(OTPvPGetNextBattleInfoRequest{tournamentNo, teamNo});
}
inline auto OfficialTournamentSetFinaFlag(int32_t tournamentNo) {
  return Exchange<OPvPFinalFirstResponse>(OPvPFinalFirstRequest{tournamentNo});
}

inline auto InstanceRoomSearch(PvpListRequest request) { return Exchange<PvpListRoomResponsePacket>(request); }
inline auto InstanceRoomDetail(int64_t roomUid) {
  return Exchange<PvpRoomDetailResponsePacket>(PvpRoomDetailRequest{roomUid});
}
inline auto MakeInstanceRoom(PvpMakeRoomRequest request) {
  return Exchange<PvpMakeRoomResponsePacket>(std::move(request));
}

inline auto MakeAlliance() { return Exchange<SiegeMakeAllianceResponse>(SiegeMakeAllianceRequest()); }
/// Without a number it is the player's own alliance.
inline auto AllianceInfo(int32_t allianceNo) {
  return Exchange<SiegeGetAllianceInfoResponse>(SiegeGetAllianceInfoRequest{allianceNo}, [=](auto& answer) {
    return allianceNo == 0 || answer.info.alli_no == allianceNo;
  });
}
inline auto AllianceMemberInfo(int32_t allianceNo) {
  return Exchange<SiegeGetAllianceGuildResponse>(SiegeGetAllianceGuildRequest{allianceNo});
}
inline auto RecruitAllianceList() { return Exchange<SiegeGetCallForJobListResponse>(SiegeGetCallForJobListRequest()); }
inline auto RecruitAllianceList(std::string guildName) {
  return Exchange<SiegeGetCallForJobListFromNameResponse>(SiegeGetCallForJobListFromNameRequest{std::move(guildName)});
}
inline auto AllianceMemberExpuls(int32_t alliNo, int32_t guildNo) {
  return Exchange<SiegeAllianceForceReleaseResponse>(SiegeAllianceForceReleaseRequest{guildNo, alliNo});
}

}  // namespace ServerAPI
