#pragma once
#include "net/messages/Message.h"

constexpr PacketType PACKET_TYPE_SIEGE_MAKE_ALLIANCE{237}, PACKET_TYPE_SIEGE_RECRUIT_ON_OFF{238},
    PACKET_TYPE_SIEGE_GET_CALL_FOR_JOB_LIST{239}, PACKET_TYPE_SIEGE_GET_ALLIANCE_INFO{240},
    PACKET_TYPE_SIEGE_SEND_APP{241}, PACKET_TYPE_SIEGE_GET_APP_LIST{242}, PACKET_TYPE_SIEGE_ANS_APP_RES{243},
    PACKET_TYPE_SIEGE_REC_APP_ANS{244}, PACKET_TYPE_SIEGE_GET_ALLIANCE_GUILD{245},
    PACKET_TYPE_SIEGE_ALLIANCE_RELEASE{246}, PACKET_TYPE_SIEGE_INFO_LIST{247}, PACKET_TYPE_SIEGE_INFO_DETAIL{248},
    PACKET_TYPE_SIEGE_GET_CALL_FOR_JOB_LIST_FROM_NAME{249}, PACKET_TYPE_SIEGE_ALLIANCE_FORCE_RELEASE{8785};

void RegisterSiegeMessages(PacketRegistry& registry);

/// A guild of an alliance.
struct AllianceData {
  int32_t alli_no = 0, guild_no = 0;
  std::string guild_name;
  int32_t recruting_flg = 0, alliance_cnt = 0, delete_flg = 0;
  int64_t join_time = 0;
  void Fields(Wire& w);
};

/// The answer to one's own application.
struct AllianceApp {
  std::string guild_name;
  int32_t res = 0;
};

/// A fort with its owner and its battle; times are in seconds.
struct SiegeFort {
  int32_t owner_allience_no = 0, owner_guild_no = 0;
  std::string owner_guild_name;
  int32_t fort_no = 0, channel_no = 0, entrance_field_no = 0;
  bool battle_exist = false;
  float battle_past_time = 0, battle_rest_time = 0;
  void Fields(Wire& w);
};
struct SiegeFortSimpleInfo : SiegeFort {
  DateTime owner_change_time;
};
struct SiegeFortDetailInfo : SiegeFort {
  int32_t continiou_deffence_count = 0;
  bool exist_item = false;
  int32_t economic_value = 0;
};

struct SiegeMakeAllianceRequest : EmptyMessage<PACKET_TYPE_SIEGE_MAKE_ALLIANCE> {};
struct SiegeRecuitFlgOnOffRequest : EmptyMessage<PACKET_TYPE_SIEGE_RECRUIT_ON_OFF> {};
struct SiegeGetCallForJobListRequest : EmptyMessage<PACKET_TYPE_SIEGE_GET_CALL_FOR_JOB_LIST> {};
struct SiegeGetAppListRequest : EmptyMessage<PACKET_TYPE_SIEGE_GET_APP_LIST> {};
struct SiegeRecAppAnsRequest : EmptyMessage<PACKET_TYPE_SIEGE_REC_APP_ANS> {};
struct FortInfoListRequest : EmptyMessage<PACKET_TYPE_SIEGE_INFO_LIST> {};
struct FortInfoDetailRequest : EmptyMessage<PACKET_TYPE_SIEGE_INFO_DETAIL> {};

struct SiegeGetAllianceInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_GET_ALLIANCE_INFO;
  int32_t alli_no = 0;
  void Fields(Wire& w);
};

struct SiegeSendAppRequest {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_SEND_APP;
  int32_t alliance_no = 0;
  void Fields(Wire& w);
};

struct SiegeAnsAppResRequest {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_ANS_APP_RES;
  int32_t ans = 0, res_guild_no = 0;
  void Fields(Wire& w);
};

struct SiegeGetAllianceGuildRequest {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_GET_ALLIANCE_GUILD;
  int32_t alli_no = 0;
  void Fields(Wire& w);
};

struct SiegeAllianceReleaseRequest {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_ALLIANCE_RELEASE;
  int32_t guild_no = 0, alli_no = 0;
  void Fields(Wire& w);
};

struct SiegeAllianceForceReleaseRequest {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_ALLIANCE_FORCE_RELEASE;
  int32_t guild_no = 0, alli_no = 0;
  void Fields(Wire& w);
};

struct SiegeGetCallForJobListFromNameRequest {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_GET_CALL_FOR_JOB_LIST_FROM_NAME;
  std::string guildName;
  void Fields(Wire& w);
};

struct SiegeMakeAllianceResponse : OnlyResult<PACKET_TYPE_SIEGE_MAKE_ALLIANCE> {};
struct SiegeRecuitFlgOnOffResponse : OnlyResult<PACKET_TYPE_SIEGE_RECRUIT_ON_OFF> {};
struct SiegeSendAppResponse : OnlyResult<PACKET_TYPE_SIEGE_SEND_APP> {};
struct SiegeAnsAppResResponse : OnlyResult<PACKET_TYPE_SIEGE_ANS_APP_RES> {};
struct SiegeAllianceReleaseResponse : OnlyResult<PACKET_TYPE_SIEGE_ALLIANCE_RELEASE> {};
struct SiegeAllianceForceReleaseResponse : OnlyResult<PACKET_TYPE_SIEGE_ALLIANCE_FORCE_RELEASE> {};

struct RecruitingAlliances {
  std::vector<AllianceData> infoS;
  void Fields(Wire& w);
};
struct SiegeGetCallForJobListResponse : RecruitingAlliances {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_GET_CALL_FOR_JOB_LIST;
};
struct SiegeGetCallForJobListFromNameResponse : RecruitingAlliances {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_GET_CALL_FOR_JOB_LIST_FROM_NAME;
};

struct SiegeGetAllianceInfoResponse {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_GET_ALLIANCE_INFO;
  AllianceData info;
  void Fields(Wire& w);
};

struct SiegeGetAppListResponse {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_GET_APP_LIST;
  std::vector<AllianceData> infoS;
  void Fields(Wire& w);
};

struct SiegeRecAppAnsResponse {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_REC_APP_ANS;
  AllianceApp info;
  void Fields(Wire& w);
};

struct SiegeGetAllianceGuildResponse {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_GET_ALLIANCE_GUILD;
  std::vector<AllianceData> infoS;
  void Fields(Wire& w);
};

struct FortInfoListResponse {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_INFO_LIST;
  std::vector<SiegeFortSimpleInfo> infoS;
  void Fields(Wire& w);
};

struct FortInfoDetailResponse {
  static constexpr auto packetId = PACKET_TYPE_SIEGE_INFO_DETAIL;
  std::optional<SiegeFortDetailInfo> info;
  void Fields(Wire& w);
};
