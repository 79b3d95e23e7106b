#pragma once
#include "net/messages/Message.h"

constexpr PacketType PACKET_TYPE_OFFICIAL_PVP_TEAM_ENTRY{214}, PACKET_TYPE_OFFICIAL_PVP_RECRUIT_ON_OFF{215},
    PACKET_TYPE_OFFICIAL_PVP_APPLICATION{216}, PACKET_TYPE_OFFICIAL_GET_CALL_FOR_JOB_LIST{217},
    PACKET_TYPE_OFFICIAL_PVP_GET_APP_LIST{218}, PACKET_TYPE_OFFICIAL_PVP_ANS_APP_RES{219},
    PACKET_TYPE_OFFICIAL_PVP_REC_APP_ANS{220}, PACKET_TYPE_OFFICIAL_PVP_TEAM_MEMBER{221},
    PACKET_TYPE_OFFICIAL_PVP_SECESSION{222}, PACKET_TYPE_OFFICIAL_PVP_FORCED_SECESSION{223},
    PACKET_TYPE_OFFICIAL_PVP_GET_TEAM_INFO{224}, PACKET_TYPE_OFFICIAL_PVP_FINAL_FIRST{225},
    PACKET_TYPE_OFFICIAL_PVP_GET_AFF_TABLE{226}, PACKET_TYPE_OFFICIAL_GVG_ENTRY{227},
    PACKET_TYPE_OFFICIAL_GVG_AFF_TABLE{228}, PACKET_TYPE_OFFICIAL_GVG_GUILD_TABLE{229},
    PACKET_TYPE_OFFICIAL_PVP_GET_FRIEND_TEAM_INFO{232}, PACKET_TYPE_O_TPVP_GET_NEXT_BATTTLE_INFO{257},
    PACKET_TYPE_OTPVPGET_BATTLEINFO_LIST{302}, PACKET_TYPE_OPVP_GET_TOURNAMENT_FULL_LIST{5377};

void RegisterOfficialPvpMessages(PacketRegistry& registry);

struct OfficialPvpTeamdata {
  int32_t team_no = 0;
  std::string team_name;
  int32_t leader_no = 0;
  std::string leader_name;
  int32_t score = 0, final_score = 0, member_num = 0, rec_flg = 0;
  void Fields(Wire& w);
};

struct OfficialPvpAppData {
  int32_t char_no = 0;
};

struct OfficialPvPteamMemberData {
  int32_t char_no = 0;
  std::string charName;
  int32_t level = 0, featureNo = 0;
};

/// What became of one's own application.
struct OfficialPvPAppRecData {
  std::string charName;
  int32_t rec = 0;
};

struct OGvGGetAffTableData {
  int32_t char_no = 0, guild_no = 0, possTimes = 0, final_flg = 0;
};

/// The next battle.
struct TournamentData {
  int32_t round_no = 0, team1 = 0, team2 = 0, team3 = 0, team4 = 0;
  int64_t start = 0, finish = 0;
};

struct TournamentNo {
  int32_t tournamentNo = 0;
  void Fields(Wire& w);
};
/// A request about one tournament.
template <PacketType id>
struct TournamentRequest : TournamentNo {
  static constexpr auto packetId = id;
};
struct OfficialPvPRecruitOnOffRequestPacket : TournamentRequest<PACKET_TYPE_OFFICIAL_PVP_RECRUIT_ON_OFF> {};
struct OPvPGetCallForJobRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_GET_CALL_FOR_JOB_LIST> {};
struct OPvPGetAppListRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_PVP_GET_APP_LIST> {};
struct OfficialPvPRecAppAnsRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_PVP_REC_APP_ANS> {};
struct OPvPFinalFirstRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_PVP_FINAL_FIRST> {};
struct OPvPGetAffTableRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_PVP_GET_AFF_TABLE> {};
struct OGvGMakeRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_GVG_ENTRY> {};
struct OGvGGetAffTableRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_GVG_AFF_TABLE> {};
struct OGvGGetGuildRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_GVG_GUILD_TABLE> {};
struct OPvPFriendTeamInfoRequest : TournamentRequest<PACKET_TYPE_OFFICIAL_PVP_GET_FRIEND_TEAM_INFO> {};
struct OTPvPGetNextBattleInfoRequestTeamOutside : TournamentRequest<PACKET_TYPE_OTPVPGET_BATTLEINFO_LIST> {};
struct TournamentFullListRequest : TournamentRequest<PACKET_TYPE_OPVP_GET_TOURNAMENT_FULL_LIST> {};

/// The recruiting teams, of whatever tournament.
struct OfficialPvPGetCallForJobListRequest : EmptyMessage<PACKET_TYPE_OFFICIAL_GET_CALL_FOR_JOB_LIST> {};

struct OfficialPvPTeamEntryRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_TEAM_ENTRY;
  std::string teamName;
  int32_t tournamentNo = 0;
  void Fields(Wire& w);
};

struct OPvPAppRequest {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_APPLICATION;
  int32_t team_no = 0, tournamentNo = 0;
  void Fields(Wire& w);
};

/// The same without a tournament.
struct OfficialPvPTeamApplicationRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_APPLICATION;
  int32_t teamNo = 0;
  void Fields(Wire& w);
};

struct OPvPAnsAppResultSendRequest {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_ANS_APP_RES;
  int32_t to_char_no = 0, ans = 0, tournamentNo = 0;
  void Fields(Wire& w);
};

struct OPvPTeamMemberRequest {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_TEAM_MEMBER;
  int32_t tournamentNo = 0, teamNo = -1;
  void Fields(Wire& w);
};

struct OPvPSecessionRequest {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_SECESSION;
  std::string teamName;
  int32_t tournamentNo = 0;
  void Fields(Wire& w);
};

struct OPvPForcedSecessionRequest {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_FORCED_SECESSION;
  std::string teamName;
  int32_t char_no = 0;
  std::string charName;
  int32_t tournamentNo = 0;
  void Fields(Wire& w);
};

struct OPvPGetTeamInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_GET_TEAM_INFO;
  int32_t tournamentNo = 0, teamNo = 0;
  void Fields(Wire& w);
};

struct OTPvPGetNextBattleInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_O_TPVP_GET_NEXT_BATTTLE_INFO;
  int32_t tournamentNo = 0, teamNo = 0;
  void Fields(Wire& w);
};

/// Answers the entry of a team, and that of a guild.
struct OffisialPvPMakeTeamResponse : OnlyResult<PACKET_TYPE_OFFICIAL_PVP_TEAM_ENTRY> {};
struct OffisialPvPRecuitFlgOnOffResponse : OnlyResult<PACKET_TYPE_OFFICIAL_PVP_RECRUIT_ON_OFF> {};
struct OPvPAppResponse : OnlyResult<PACKET_TYPE_OFFICIAL_PVP_APPLICATION> {};
struct OPvPAppResSendResponse : OnlyResult<PACKET_TYPE_OFFICIAL_PVP_ANS_APP_RES> {};
struct OPvPSecessionResponse : OnlyResult<PACKET_TYPE_OFFICIAL_PVP_SECESSION> {};
struct OPvPForcedSecessionResponse : OnlyResult<PACKET_TYPE_OFFICIAL_PVP_FORCED_SECESSION> {};
struct OPvPFinalFirstResponse : OnlyResult<PACKET_TYPE_OFFICIAL_PVP_FINAL_FIRST> {};

struct OPvPGetCallForJobListResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_GET_CALL_FOR_JOB_LIST;
  std::vector<OfficialPvpTeamdata> infoS;
  void Fields(Wire& w);
};

struct OPvPappListResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_GET_APP_LIST;
  std::vector<OfficialPvpAppData> infoS;
  void Fields(Wire& w);
};

struct OPvPRecAppResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_REC_APP_ANS;
  OfficialPvPAppRecData info;
  void Fields(Wire& w);
};

struct OPvPTeamMemberInfoResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_TEAM_MEMBER;
  std::vector<OfficialPvPteamMemberData> infoS;
  void Fields(Wire& w);
};

struct OffisialPvPGetTeaminfoResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_GET_TEAM_INFO;
  OfficialPvpTeamdata infoS;
  void Fields(Wire& w);
};

struct OPvPGetAffTableResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_GET_AFF_TABLE;
  int32_t team_no = 0, possTimes = 0, final_flg = 0;
  void Fields(Wire& w);
};

struct OGvGGetAffTableResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_GVG_AFF_TABLE;
  OGvGGetAffTableData info;
  void Fields(Wire& w);
};

struct OGvGGetGuildResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_GVG_GUILD_TABLE;
  OfficialPvpTeamdata info;
  void Fields(Wire& w);
};

struct OPvPFriendTeamInfoResponse {
  static constexpr auto packetId = PACKET_TYPE_OFFICIAL_PVP_GET_FRIEND_TEAM_INFO;
  std::vector<OfficialPvpTeamdata> infoS;
  void Fields(Wire& w);
};

struct OTPvPGetNextBattleInfoResponse {
  static constexpr auto packetId = PACKET_TYPE_O_TPVP_GET_NEXT_BATTTLE_INFO;
  TournamentData info;
  std::array<int32_t, 4> teamNos() const { return {info.team1, info.team2, info.team3, info.team4}; }
  void Fields(Wire& w);
};

struct OTPvPGetBattleInfoListResponse {
  static constexpr auto packetId = PACKET_TYPE_OTPVPGET_BATTLEINFO_LIST;
  struct BattleInfo {
    int32_t combination_no = 0, round_no = 0;
    bool room_create_flg = false;
    int64_t start_date = 0, finish_date = 0;
  };
  std::vector<BattleInfo> battleInfoList;
  void Fields(Wire& w);
};

struct TournamentFullListResponse {
  static constexpr auto packetId = PACKET_TYPE_OPVP_GET_TOURNAMENT_FULL_LIST;
  struct BattleInfo {
    int32_t combination_no = 0, round_no = 0, team1 = 0, team2 = 0;
    bool room_create_flg = false;
    int64_t start_date = 0, finish_date = 0;
  };
  struct TeamInfo {
    int32_t team_no = 0;
    std::string team_name;
  };
  std::vector<BattleInfo> battleInfoList;
  std::vector<TeamInfo> teamInfoList;
  int32_t champion_team_no = 0;
  void Fields(Wire& w);
};
