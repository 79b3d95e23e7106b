#pragma once
#include "net/messages/Message.h"

constexpr PacketType PACKET_TYPE_TECHNICAL_BATTLE_RESULT{293}, PACKET_TYPE_TECHNICAL_BATTLE_CLEAR_LIST{294},
    PACKET_TYPE_TECHNICAL_BATTLE_RANKING{295}, PACKET_TYPE_TECHNICAL_BATTLE_BEST_RANKING_LIST{296},
    PACKET_TYPE_TECHNICAL_BATTLE_GUILD_MEMBER_LIST{1056}, PACKET_TYPE_TECHNICAL_BATTLE_MOBDROP_ITEM_ID_LIST{1057},
    PACKET_TYPE_TECHNICAL_BATTLE_ALLIANCE_MEMBER_LIST{1058};

void RegisterTechnicalMessages(PacketRegistry& registry);

struct TechnicalBattleResult {
  struct RewardItem {
    int32_t id = 0, cnt = 0;
  };
  struct CampaignReward {
    int32_t exp = 0, jexp = 0, money = 0;
  };
  int32_t kill_count = 0;
  int64_t past_time_ms = 0;
  int32_t best_score = 0, reward_exp = 0, reward_jexp = 0, reward_money = 0;
  std::vector<RewardItem> reward_itemS;
  CampaignReward addCampaignReward;
};

struct TechnicalBattleClearInfo {
  int32_t id = 0, best_score = 0;
};

struct TechnicalBattleRankingSingle {
  int32_t character_no = 0, job_no = 0, level = 0;
  std::string name;
  int32_t score = 0;
};

struct TechnicalBattleRankingMulti {
  struct Info {
    int32_t character_no = 0, job_no = 0, level = 0;
    std::string name;
  };
  std::vector<Info> memberS;
  int32_t score = 0;
};

struct TechnicalBattleRankingGuild {
  int32_t guild_no = 0;
  std::string guild_name;
  int32_t score = 0;
};

struct TechnicalBattleRankingAlliance {
  int32_t alliance_no = 0;
  std::string alliance_name;
  int32_t score = 0;
};

struct TechnicalBattleBestRankingInfo {
  int32_t id = 0, min_score = 0, max_score = 0;
};

struct TechnicalBattleResultRequestPacket : EmptyMessage<PACKET_TYPE_TECHNICAL_BATTLE_RESULT> {};
struct TechnicalBattleClearListRequestPacket : EmptyMessage<PACKET_TYPE_TECHNICAL_BATTLE_CLEAR_LIST> {};

struct TechnicalBattleRankingRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_RANKING;
  int32_t tech_id = 0;
  bool is_last_week = false;
  void Fields(Wire& w);
};

struct TechnicalBattleBestRankingListRequest {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_BEST_RANKING_LIST;
  int32_t course = 0;
  bool is_last_week = false;
  void Fields(Wire& w);
};

struct TechnicalBattleGuildMemberListRequest {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_GUILD_MEMBER_LIST;
  int32_t tech_id = 0, guild_no = 0;
  bool is_last_week = false;
  void Fields(Wire& w);
};

struct TechnicalBattleMobDropItemIdListRequest {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_MOBDROP_ITEM_ID_LIST;
  int32_t tech_id = 0;
  void Fields(Wire& w);
};

struct TechnicalBattleAllianceMemberListRequest {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_ALLIANCE_MEMBER_LIST;
  int32_t tech_id = 0, alliance_no = 0;
  bool is_last_week = false;
  void Fields(Wire& w);
};

struct TechnicalBattleResultResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_RESULT;
  ServerApiResult result{};
  TechnicalBattleResult info;
  void Fields(Wire& w);
};

struct TechnicalBattleClearListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_CLEAR_LIST;
  std::vector<TechnicalBattleClearInfo> infoS;
  void Fields(Wire& w);
};

/// Only one of the lists comes.
struct TechnicalBattleRankingResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_RANKING;
  std::vector<TechnicalBattleRankingSingle> single_dataS;
  std::vector<TechnicalBattleRankingMulti> multi_dataS;
  std::vector<TechnicalBattleRankingGuild> guild_dataS;
  std::vector<TechnicalBattleRankingAlliance> alliance_dataS;
  void Fields(Wire& w);
};

struct TechnicalBattleBestRankingListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_BEST_RANKING_LIST;
  std::vector<TechnicalBattleBestRankingInfo> infoS;
  void Fields(Wire& w);
};

/// The members of a ranked guild or alliance.
struct TechnicalBattleMembers {
  struct MemberInfo {
    int32_t character_no = 0, character_level = 0;
    std::string name;
    int32_t job_no = 0;
  };
  std::vector<MemberInfo> infoS;
  void Fields(Wire& w);
};
struct TechnicalBattleGuildMemberListResponsePacket : TechnicalBattleMembers {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_GUILD_MEMBER_LIST;
};
struct TechnicalBattleAllianceMemberListResponsePacket : TechnicalBattleMembers {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_ALLIANCE_MEMBER_LIST;
};

struct TechnicalBattleMobDropItemIdListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TECHNICAL_BATTLE_MOBDROP_ITEM_ID_LIST;
  std::vector<int32_t> dropItemIdList;
  void Fields(Wire& w);
};

// What other rankings are told in; no message carries these yet.

struct DefenseResult {
  enum class Rank : uint8_t { INVALID, SSS, SS, S, A, B, C, D, E, F };
  struct RewardItem {
    int32_t id = 0, cnt = 0;
    bool sendBag = false, sendGarage = false, sendMail = false;
  };
  struct Mission {
    int32_t id = 0, score = 0;
    bool clear = false;
  };
  int32_t score = 0, baseScore = 0;
  Rank rank{};
  int32_t reward_exp = 0, reward_jexp = 0;
  std::vector<RewardItem> reward_itemS;
  std::vector<Mission> missionS;
};

struct DefenseRanking {
  using CharaInfo = TechnicalBattleRankingMulti::Info;
  CharaInfo firstCharaInfo;
  int32_t score = 0, rankingRank = 0, dataNo = 0;
};

struct DefenseGuildRanking {
  int32_t score = 0, guildNo = 0;
  std::string guildName;
};

struct DefenseAllianceRanking {
  int32_t score = 0, allianceNo = 0;
  std::string allianceName;
  DefenseGuildRanking ConvertToGuild() const { return {score, allianceNo, allianceName}; }
};

struct TotalPointRankingEventResult {
  using PointRewardItem = DefenseResult::RewardItem;
  float damageRate = 0;
  int32_t rankingPoint = 0, addRankingPoint = 0, totalRankingPoint = 0;
  bool isPointRewardGet = false;
  int32_t pointRewardID = 0, pointRewardShopCoin = 0;
  std::vector<PointRewardItem> pointRewardItemS;
};

struct TotalPointRankingEventRanking {
  int32_t accountNo = 0, characterNo = 0;
  std::string characterName;
  int32_t rankingPoint = 0, rankingRank = 0;
};

struct UserRaidItemInfo {
  int32_t id = 0;
  int64_t unique_id = 0;
  int32_t num = 0;
  bool send_bag = false;
};

struct UserRaidRewardInfo {
  int32_t add_exp = 0, add_jexp = 0, add_money = 0, reward_rank = 0;
  std::vector<UserRaidItemInfo> item_infoS;
};

struct LeagueEntryInfo {
  int32_t entry_rule = 0, rank = 0, cur_join_num = 0, max_join_num = 0;
};

struct LeagueGvEntryReadyChrInfo {
  int32_t character_no = 0;
  std::string name;
  int32_t level = 0, job_no = 0;
};
