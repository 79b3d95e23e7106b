#pragma once
#include "net/messages/Avatar.h"

constexpr PacketType PACKET_TYPE_CHALLENGEITEM_PAY{261}, PACKET_TYPE_CHALLENGEITEM_GAIN{262},
    PACKET_TYPE_CHALLENGEITEM_EXPERT{267}, PACKET_TYPE_FACEBOOK_GAIN{289}, PACKET_TYPE_GOOGLEREVIEW_GAIN{290},
    PACKET_TYPE_FACEBOOK_GAIN_CHECK{292}, PACKET_TYPE_IOSREVIEW_GAIN{298}, PACKET_TYPE_EV201509_GET_DETAIL{513},
    PACKET_TYPE_EV201509_GET_RESULT{514}, PACKET_TYPE_EV201509_GET_REWARD_ICON{515},
    PACKET_TYPE_INSPECTION_NOTIFY{1429}, PACKET_TYPE_INSPECTION_DISPLAY{1430}, PACKET_TYPE_GET_INSPECTION_DISPLAY{1431},
    PACKET_TYPE_GET_INSPECTION_RANKING_BOARD_ORDER{1432}, PACKET_TYPE_GET_INSPECTION_RANKING_BOARD_MY_RANK{1433},
    PACKET_TYPE_CHALLENGEITEM_LIST_v2{33028};

void RegisterEventMessages(PacketRegistry& registry);

/// Who takes part in the avatar contest, and how that character looks.
struct AvatarNiceEntryData : AvatarPartColors {
  bool isEntry = false;
  int32_t rankingId = 0, entryNo = 0, characterNo = 0;
  int32_t genderTypeNo = 0, faceTypeNo = 0, hairTypeNo = 0, hairColorNo = 0, bodyColorNo = 0, nicePoint = 0;
  std::array<int32_t, 5> equipItemNoS{};    ///< right and left weapon, head, top, bottom
  std::array<int32_t, 13> avatarItemNoS{};  ///< top, bottom, head, right and left weapon, accessories A to H
  std::vector<int32_t> votedCharacterNoS;

  operator IAvatarPacket() const;
};

struct AvatarNiceRanking {
  int32_t entryNo = 0, characterNo = 0;
  std::string characterName;
  int32_t genderTypeNo = 0, faceTypeNo = 0, hairTypeNo = 0, hairColorNo = 0, bodyColorNo = 0;
  int32_t rankingPoint = 0, rankingRank = 0;
};

/// An item as the challenge boxes show it.
struct CatalogItemInfo {
  int32_t item_no = 0, item_amount = 0, build_lv = 0, uneven_reduce = 0, slot_amount = 0, slot_capcity = 0;
  std::optional<uint8_t> arousal_count;
};

struct EventPacketDefine {
  struct Event201509ScoreInfo {
    int32_t rank = 0, kill_cnt = 0, rest_player_num = 0, now_phase = 0;
    bool is_final_phase = false, is_invincible = false;
  };
  struct Event201509ResultInfo {
    int32_t rank = 0, kill_cnt = 0;
    std::string name;
    int32_t level = 0;
    void Fields(Wire& w);
  };
};

struct Event201509GetScoreRequest : EmptyMessage<PACKET_TYPE_EV201509_GET_DETAIL> {};
struct Event201509GetResultRequest : EmptyMessage<PACKET_TYPE_EV201509_GET_RESULT> {};

struct Event201509GetRewardIconRequest {
  static constexpr auto packetId = PACKET_TYPE_EV201509_GET_REWARD_ICON;
  int32_t character_no = 0;
  void Fields(Wire& w);
};

struct InspectionNotifyRequestPacket : EmptyMessage<PACKET_TYPE_INSPECTION_NOTIFY> {};

struct InspectionDisplayRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_INSPECTION_DISPLAY;
  bool display = false;
  void Fields(Wire& w);
};

struct InspectionDisplayFlagRequestPacket : EmptyMessage<PACKET_TYPE_GET_INSPECTION_DISPLAY> {};
struct InspectionRankingBoardOrderRequestPacket : EmptyMessage<PACKET_TYPE_GET_INSPECTION_RANKING_BOARD_ORDER> {};

struct InspectionRankingBoardMyRankRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_GET_INSPECTION_RANKING_BOARD_MY_RANK;
  int32_t characterNo = 0;
  void Fields(Wire& w);
};

struct ChallengeItemListRequest {
  static constexpr auto packetId = PACKET_TYPE_CHALLENGEITEM_LIST_v2;
  int32_t floor_id = 0;
  void Fields(Wire& w);
};

struct ChallengeItemPayRequest {
  static constexpr auto packetId = PACKET_TYPE_CHALLENGEITEM_PAY;
  int32_t floor_id = 0;
  void Fields(Wire& w);
};

struct ChallengeItemExpertRequest {
  static constexpr auto packetId = PACKET_TYPE_CHALLENGEITEM_EXPERT;
  int64_t cost_item_uid = 0;
  void Fields(Wire& w);
};

struct ChallengeItemGainRequest {
  static constexpr auto packetId = PACKET_TYPE_CHALLENGEITEM_GAIN;
  int32_t floor_id = 0;
  bool to_garage = false;
  CatalogItemInfo request_item;
  int32_t amount = 0;
  void Fields(Wire& w);
};

struct FacebookGainRequest : EmptyMessage<PACKET_TYPE_FACEBOOK_GAIN> {};
struct GoogleReviewGainRequest : EmptyMessage<PACKET_TYPE_GOOGLEREVIEW_GAIN> {};
struct IosReviewGainRequest : EmptyMessage<PACKET_TYPE_IOSREVIEW_GAIN> {};
struct FacebookGainCheckRequest : EmptyMessage<PACKET_TYPE_FACEBOOK_GAIN_CHECK> {};

/// Times are in seconds.
struct Event201509GetScoreResponse {
  static constexpr auto packetId = PACKET_TYPE_EV201509_GET_DETAIL;
  int32_t RestTime = 0;
  EventPacketDefine::Event201509ScoreInfo info;
  int32_t NextPhaseRestTime = 0, StartRestTime = 0;
  void Fields(Wire& w);
};

struct Event201509GetResultResponse {
  static constexpr auto packetId = PACKET_TYPE_EV201509_GET_RESULT;
  EventPacketDefine::Event201509ResultInfo myInfo;
  std::vector<EventPacketDefine::Event201509ResultInfo> InfoS;
  void Fields(Wire& w);
};

struct Event201509GetRewardIconResponse {
  static constexpr auto packetId = PACKET_TYPE_EV201509_GET_REWARD_ICON;
  int32_t icon_no = 0;
  void Fields(Wire& w);
};

struct InspectionNotifyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_INSPECTION_NOTIFY;
  int32_t oldInspection = 0, nowInspection = 0, bestInspection = 0;
  void Fields(Wire& w);
};

struct InspectionDisplayResponsePacket : OnlyResult<PACKET_TYPE_INSPECTION_DISPLAY> {};

struct InspectionDisplayFlagResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GET_INSPECTION_DISPLAY;
  bool IsRelease = false;
  void Fields(Wire& w);
};

struct InspectionRankingBoardOrderResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GET_INSPECTION_RANKING_BOARD_ORDER;
  struct RankingData {
    int32_t characterNo = 0, rank = 0;
    std::string characterName;
    int32_t inspection = 0, feaure_no = 0, level = 0;
  };
  std::vector<RankingData> rankingInfo;
  void Fields(Wire& w);
};

struct InspectionRankingBoardMyRankResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GET_INSPECTION_RANKING_BOARD_MY_RANK;
  int32_t rank = 0;
  std::string characterName;
  int32_t inspection = 0;
  void Fields(Wire& w);
};

struct ChallengeItemListResponse {
  static constexpr auto packetId = PACKET_TYPE_CHALLENGEITEM_LIST_v2;
  struct BoxInfo {
    int32_t floor_id = 0, unknown_stack_count = 0, state = 0;
    std::vector<CatalogItemInfo> itemS;
    bool is_readied() const { return state > 0; }
    bool is_opened() const { return state > 1; }
  };
  std::vector<BoxInfo> infoS;
  void Fields(Wire& w);
};

struct ChallengeItemPayResponse : OnlyResult<PACKET_TYPE_CHALLENGEITEM_PAY> {};
struct ChallengeItemExpertResponse : OnlyResult<PACKET_TYPE_CHALLENGEITEM_EXPERT> {};
struct ChallengeItemGainResponse : OnlyResult<PACKET_TYPE_CHALLENGEITEM_GAIN> {};
struct FacebookGainResponse : OnlyResult<PACKET_TYPE_FACEBOOK_GAIN> {};
struct GoogleReviewGainResponse : OnlyResult<PACKET_TYPE_GOOGLEREVIEW_GAIN> {};
struct IosReviewGainResponse : OnlyResult<PACKET_TYPE_IOSREVIEW_GAIN> {};

struct FacebookGainCheckResponse {
  static constexpr auto packetId = PACKET_TYPE_FACEBOOK_GAIN_CHECK;
  bool facebook = false, google_review = false, ios_review = true;
  void Fields(Wire& w);
};
