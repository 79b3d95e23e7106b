/*
 * Declares the party messages, from inviting and joining to settings and search numbers. A message
 * type carries its number in packetId, directly or through EmptyMessage or OnlyResult, and one
 * with a body of its own passes it through Fields(Wire&). A request and its answer share one
 * number, so a number alone does not name a type: the direction is needed too. Where two messages
 * have the same body, one derives from the other or both from a common base, and only packetId
 * differs. PartyMemberInfo and PartyAcceptInfo are the records that several answers reuse.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/SeatNo.h"

// A number can stand for two layouts: 129 is an almost empty PartyInfoRequest one way and a full
// member list in PartyInfoResponse the other way. Changing a constant here therefore moves both
// sides at once.
constexpr PacketType PACKET_TYPE_PARTY_INVITE_ASK_KBN{122}, PACKET_TYPE_PARTY_INVITE_ANSWER_KBN{123},
    PARTY_ORGANIZE{124}, PARTY_LEAVE{125}, PARTY_EXPEL{128}, PARTY_INFO{129}, PACKET_TYPE_PARTY_INVITE_PROMPT_KBN{130},
    PARTY_CHANGE_ACCEPT{135}, PARTY_TAKEUP{136}, PARTY_LIST_ACCEPT{137}, PACKET_TYPE_PARTY_GET_SETTING{138},
    PACKET_TYPE_PARTY_SET_SETTING{139}, PACKET_TYPE_AREA_PARTY_GET_MY_ACCEPT_PARTY{304},
    PACKET_TYPE_PARTY_CHANGE_ACCEPT_ALL_CHANNEL{400}, PACKET_TYPE_PARTY_LIST_ACCEPT_ALL_CHANNEL{401},
    PACKET_TYPE_PARTY_TAKEUP_ALL_CHANNEL{402}, PACKET_TYPE_PARTY_LEVEL_SYNC_CHECK{403},
    PACKET_TYPE_PARTY_LEVEL_SYNC_CHECK_CHARA{404}, PACKET_TYPE_PARTY_GET_BONUS_INFO{1328},
    PACKET_TYPE_PARTY_CREATE_SEARCH_NO{1329}, PACKET_TYPE_PARTY_GET_SEARCH_NO{1330},
    PACKET_TYPE_PARTY_DISABLE_SEARCH_NO{1331}, PACKET_TYPE_PARTY_JOIN_BY_SEARCH_NO{1332},
    PACKET_TYPE_PARTY_INFO_FROM_PARTY_NO_KBN{2433}, PACKET_TYPE_PARTY_GET_ACCEPT_STATE{2434};

void RegisterPartyMessages(PacketRegistry& registry);

// Must stay an aggregate with playerNo, name, jobNo and lv declared in this order.
// GetPartyMemberInfo below fills it with designated initializers, which C++ accepts only in
// declaration order.
struct PartyMemberInfo {
  int32_t playerNo = 0;
  SeatNo seatNo;
  std::string name;
  int32_t jobNo = 0, lv = 0;
  float hpRate = 0, mpRate = 0;  ///< 1 is full
  bool logined = false;
  int32_t login_channel = 0;
  uint8_t autohunt_status = 0;
  int32_t login_field_no = 0;
  int32_t rank = 0, title_id_adjective = 0, title_id_noun = 0, standby_pose_id = 0, inspection = 0;
  void Fields(Wire& w);
};

/// A party that looks for members.
struct PartyAcceptInfo {
  // The same record serves as a list entry in PartyListAcceptResponse and as the single entry in
  // AreaPartyGetMyAcceptPartyResponse, so a change to its Fields alters both messages.
  SeatNo seatNo;
  int32_t amount = 0, minLv = 0, maxLv = 0;
  std::string comment, password;
  int32_t leader_no = 0;
  std::string leader_name;
  int32_t channel_no = 0;
  int64_t party_no = 0;
  int32_t min_fighting_power = 0, max_fighting_power = 0, min_rank = 0, max_rank = 0;
  void Fields(Wire& w);
};

// Nothing but the number is sent, so the type needs no Fields of its own.
struct PartyOrganizeRequest : EmptyMessage<PARTY_ORGANIZE> {};
struct PartyLeaveRequest : EmptyMessage<PARTY_LEAVE> {};

struct PartyExpelRequest {
  static constexpr auto packetId = PARTY_EXPEL;
  int32_t playerNo = 0;
  void Fields(Wire& w);
};

struct PartyInfoRequest {
  static constexpr auto packetId = PARTY_INFO;
  bool request_login = false;
  void Fields(Wire& w);
};

struct PartyInviteAskRequest {
  static constexpr auto packetId = PACKET_TYPE_PARTY_INVITE_ASK_KBN;
  int32_t target_chara_no = 0;
  std::string message;
  void Fields(Wire& w);
};

struct PartyInviteAnswerRequest {
  static constexpr auto packetId = PACKET_TYPE_PARTY_INVITE_ANSWER_KBN;
  int32_t target_chara_no = 0;
  // Starts as false, so an answer where just the target was filled in is a refusal.
  bool yes = false;
  void Fields(Wire& w);
};

// The member order differs from PartyChangeAcceptAllChannelRequest, which matters for positional
// initialization. The fifth value is comment here but min_rank there, so an initializer list
// cannot be moved from one to the other.
struct PartyChangeAcceptRequest {
  static constexpr auto packetId = PARTY_CHANGE_ACCEPT;
  bool enable = false;
  int32_t amount = 0, minLv = 0, maxLv = 0;
  std::string comment, password;
  int32_t min_fighting_power = 0, max_fighting_power = 0, min_rank = 0, max_rank = 0;
  void Fields(Wire& w);
};

struct PartyListAcceptRequest {
  static constexpr auto packetId = PARTY_LIST_ACCEPT;
  bool areapartyflg = false;  ///< only parties near a place
  double latitude = 0, longitude = 0;
  void Fields(Wire& w);
};

// Shared body of the two take-up requests. It has no packetId, so it is not a message by itself;
// the derived types add the number and inherit Fields, which keeps their layouts equal.
struct PartyTakeupFields {
  SeatNo seatNo;
  std::string password;
  int32_t leader_char_no = 0, party_type = 0;
  void Fields(Wire& w);
};

struct PartyTakeupRequest : PartyTakeupFields {
  static constexpr auto packetId = PARTY_TAKEUP;
  // Has to be spelled out, because the constructors below suppress the implicit one and an empty
  // request could then not be created before its fields are read.
  PartyTakeupRequest() = default;
  // Leaves leader_char_no and party_type at 0. The three-argument form sets both: leader 77 gives
  // leader_char_no 77 and party_type 1, so the type follows from the constructor chosen.
  PartyTakeupRequest(SeatNo seatNo, std::string password) : PartyTakeupFields{seatNo, std::move(password)} {}
  /// For a party near a place.
  PartyTakeupRequest(SeatNo seatNo, std::string password, int32_t leader_char_no)
      : PartyTakeupFields{seatNo, std::move(password), leader_char_no, 1} {}
};

// Adds party_type to what PartyChangeAcceptRequest holds. No constructor derives it from other
// values, so the caller must set it when 0 is not meant.
struct PartyChangeAcceptAllChannelRequest {
  static constexpr auto packetId = PACKET_TYPE_PARTY_CHANGE_ACCEPT_ALL_CHANNEL;
  bool enable = false;
  int32_t amount = 0, minLv = 0, maxLv = 0, min_rank = 0, max_rank = 0;
  std::string comment, password;
  int32_t min_fighting_power = 0, max_fighting_power = 0, party_type = 0;
  void Fields(Wire& w);
};

struct PartyListAcceptAllChannelRequest {
  static constexpr auto packetId = PACKET_TYPE_PARTY_LIST_ACCEPT_ALL_CHANNEL;
  void Fields(Wire& w);
};

// Has no constructors, unlike PartyTakeupRequest, so passing a leader does not switch party_type
// to 1. The caller fills the inherited members, party_type included.
struct PartyTakeupAllChannelRequest : PartyTakeupFields {
  static constexpr auto packetId = PACKET_TYPE_PARTY_TAKEUP_ALL_CHANNEL;
};

// Asks about a party by its 64-bit number, while the next request asks about one character by a
// 32-bit number. The two have separate answer types as well.
struct PartyGetLevelSyncInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_PARTY_LEVEL_SYNC_CHECK;
  int64_t party_no = 0;
  void Fields(Wire& w);
};

struct PartyGetLevelSyncInfoCharaRequest {
  static constexpr auto packetId = PACKET_TYPE_PARTY_LEVEL_SYNC_CHECK_CHARA;
  int32_t target_character_no = 0;
  void Fields(Wire& w);
};

struct AreaPartyGetMyAcceptPartyRequest : EmptyMessage<PACKET_TYPE_AREA_PARTY_GET_MY_ACCEPT_PARTY> {};
struct GetPartySettingRequest : EmptyMessage<PACKET_TYPE_PARTY_GET_SETTING> {};

struct SetPartySettingRequest {
  static constexpr auto packetId = PACKET_TYPE_PARTY_SET_SETTING;
  // Plain flags have no state for "unchanged". To change one, fill the other from the current
  // setting first, or it goes out as false.
  bool isShareExp = false, isLevelSync = false;
  void Fields(Wire& w);
};

struct PartyGetBonusInfoRequest : EmptyMessage<PACKET_TYPE_PARTY_GET_BONUS_INFO> {};
struct PartyCreateSearchNoRequestPacket : EmptyMessage<PACKET_TYPE_PARTY_CREATE_SEARCH_NO> {};
struct PartyGetSearchNoRequestPacket : EmptyMessage<PACKET_TYPE_PARTY_GET_SEARCH_NO> {};
struct PartyDisableSearchNoRequestPacket : EmptyMessage<PACKET_TYPE_PARTY_DISABLE_SEARCH_NO> {};

struct PartyJoinBySearchNoRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PARTY_JOIN_BY_SEARCH_NO;
  int32_t search_no = 0;
  void Fields(Wire& w);
};

struct PartyGetInfoFromPartyNoRequest {
  static constexpr auto packetId = PACKET_TYPE_PARTY_INFO_FROM_PARTY_NO_KBN;
  // Party numbers are 64 bits wide throughout these messages; storing one in an int32_t on the way
  // here would cut off large values.
  int64_t party_no = 0;
  void Fields(Wire& w);
};

struct PartyGetAcceptStateRequestPacket : EmptyMessage<PACKET_TYPE_PARTY_GET_ACCEPT_STATE> {};

struct PartyOrganizeResponse {
  static constexpr auto packetId = PARTY_ORGANIZE;
  // Failure is 0 and success is 16, so compare with RES_PARTY_ORGANIZE_OK rather than with zero or
  // one. The fixed int32_t base lets a received number outside the two names be held too.
  enum Result : int32_t { RES_PARTY_ORGANIZE_NG, RES_PARTY_ORGANIZE_OK = 16 };
  // Value-initialized to 0, which is RES_PARTY_ORGANIZE_NG, so an answer that was not filled in
  // does not count as success.
  Result result{};
  void Fields(Wire& w);
};

/// The answer to `PartyInfoRequest`; the server also sends it on its own.
struct PartyInfoResponse {
  // As this can arrive without a request, a handler must not rely on one being pending.
  static constexpr auto packetId = PARTY_INFO;
  int64_t party_id = 0;
  std::vector<PartyMemberInfo> memberInfoS;
  PartyMemberInfo leaderInfo;
  int32_t party_type = 0;
  void Fields(Wire& w);
};

struct PartyInviteAskRespons {
  static constexpr auto packetId = PACKET_TYPE_PARTY_INVITE_ASK_KBN;
  // Says how the request itself went, apart from what the player decided. A successful result with
  // userResult false is a refusal, so both have to be checked.
  ServerApiResult result{};
  bool userResult = false;  ///< what the invited player answered
  int32_t charactor_no = 0;
  void Fields(Wire& w);
};

struct PartyInviteAnswerRespons : OnlyResult<PACKET_TYPE_PARTY_INVITE_ANSWER_KBN> {};

/// Another player invites this one.
struct PartyInvitePromptRespons {
  // No request in this header uses this number: the message starts an exchange on the receiving
  // side instead of ending one.
  static constexpr auto packetId = PACKET_TYPE_PARTY_INVITE_PROMPT_KBN;
  int32_t charactor_no = 0;
  std::string charactor_name, message;
  int64_t party_no = 0;
  void Fields(Wire& w);
};

struct PartyListAcceptResponse {
  static constexpr auto packetId = PARTY_LIST_ACCEPT;
  std::vector<PartyAcceptInfo> infoS;
  void Fields(Wire& w);
};

struct PartyListAcceptAllChannelResponse : PartyListAcceptResponse {
  // Hides the inherited 137 with 401. Static members are looked up by the type named in the code,
  // so through a PartyListAcceptResponse the number would read as 137.
  static constexpr auto packetId = PACKET_TYPE_PARTY_LIST_ACCEPT_ALL_CHANNEL;
};

struct PartyTakeupResponse : OnlyResult<PARTY_TAKEUP> {};
struct PartyTakeupAllChannelResponse : OnlyResult<PACKET_TYPE_PARTY_TAKEUP_ALL_CHANNEL> {};

struct GetPartySettingRespons {
  static constexpr auto packetId = PACKET_TYPE_PARTY_GET_SETTING;
  ServerApiResult result{};
  bool isShareExp = false, isLevelSync = false;
  void Fields(Wire& w);
};

struct SetPartySettingRespons : OnlyResult<PACKET_TYPE_PARTY_SET_SETTING> {};

struct PartyLevelSyncInfoResponse {
  static constexpr auto packetId = PACKET_TYPE_PARTY_LEVEL_SYNC_CHECK;
  ServerApiResult result{};
  bool isStatusCorrect = false;
  void Fields(Wire& w);
};

struct PartyLevelSyncInfoCharaResponse : PartyLevelSyncInfoResponse {
  // Hides the base number in the same way: 404 for the character check, 403 for the party check.
  // Template code must be given the derived type to get the right one.
  static constexpr auto packetId = PACKET_TYPE_PARTY_LEVEL_SYNC_CHECK_CHARA;
};

struct AreaPartyGetMyAcceptPartyResponse {
  static constexpr auto packetId = PACKET_TYPE_AREA_PARTY_GET_MY_ACCEPT_PARTY;
  PartyAcceptInfo AcceptInfo;
  void Fields(Wire& w);
};

struct PartyGetBonusInfoResponse {
  static constexpr auto packetId = PACKET_TYPE_PARTY_GET_BONUS_INFO;
  // Whole percentages, so a fraction of a percent cannot be expressed.
  int32_t fullPartyExpPercentage = 0, fullPartyJobExpPercentage = 0, fullPartyDropPercentage = 0;
  int32_t linkBuffExpPercentage = 0, linkBuffJobExpPercentage = 0, linkBuffDropPercentage = 0;
  void Fields(Wire& w);
};

struct PartyCreateSearchNoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PARTY_CREATE_SEARCH_NO;
  ServerApiResult result{};
  int32_t party_search_no = 0, expire_time_sec = 0;
  void Fields(Wire& w);
};

// Reuses the layout of the create answer, so a number that already exists comes back with the same
// expiry field as a new one.
struct PartyGetSearchNoResponsePacket : PartyCreateSearchNoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PARTY_GET_SEARCH_NO;
};

struct PartyDisableSearchNoResponsePacket : OnlyResult<PACKET_TYPE_PARTY_DISABLE_SEARCH_NO> {};
struct PartyJoinBySearchNoResponsePacket : OnlyResult<PACKET_TYPE_PARTY_JOIN_BY_SEARCH_NO> {};

struct PartyInfoFromPartyNoResponse {
  static constexpr auto packetId = PACKET_TYPE_PARTY_INFO_FROM_PARTY_NO_KBN;
  struct MemberInfo {
    int32_t character_no = 0;
    std::string name;
    int64_t exp = 0;
    int32_t job_no = 0, level = 0;
    // Fills just the four members that both records have. Character 7 at level 42 gives playerNo 7
    // and lv 42, while hpRate stays 0 and logined false: these mean "not known" here, not a dead
    // or absent member. exp is dropped, and the name is copied, so the result does not depend on
    // this object.
    PartyMemberInfo GetPartyMemberInfo() const {
      return {.playerNo = character_no, .name = name, .jobNo = job_no, .lv = level};
    }
  };
  // Check this before reading an empty member list as an empty party.
  ServerApiResult result{};
  std::vector<MemberInfo> member_infos;  ///< none without success
  void Fields(Wire& w);
};

struct PartyGetAcceptStateResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PARTY_GET_ACCEPT_STATE;
  bool isAcceptFlg = false;
  void Fields(Wire& w);
};
