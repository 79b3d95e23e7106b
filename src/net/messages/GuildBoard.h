/*
 * Declares the guild messages exchanged with the server (board posts, skills, payments, garage,
 * merging, rankings, event log) and the records they carry. Each message is tied to a packet
 * number, either by its own packetId or through EmptyMessage or OnlyResult, and messages with a
 * body declare a Fields method that takes a Wire. A request and its response share one number, so
 * the direction of travel decides which of the two types applies. The merge prompt and the merge
 * result exist as responses only.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/SeatNo.h"

// These numbers are what identifies a message on the wire, so they have to stay as the server
// knows them. They are listed in ascending order with gaps, for example 2074 is followed by 2076,
// so a new one can't be derived from its neighbour.
constexpr PacketType PACKET_TYPE_GUILD_PERMISSION_SET_KBN{86}, PACKET_TYPE_GUILD_PERMISSION_GET_KBN{87},
    PACKET_TYPE_GUILD_GARAGE_MOVE_TOBAG_KBN{96}, PACKET_TYPE_GUILD_PAYMENT_KBN{97}, PACKET_TYPE_GUILD_MESSAGE_POST{99},
    PACKET_TYPE_GUILD_MESSAGE_LIST{100}, PACKET_TYPE_GUILD_SKILL_LIST{101}, PACKET_TYPE_GUILD_SKILL_USE{102},
    PACKET_TYPE_GUILD_LEVEL_UP_CHECK{108}, PACKET_TYPE_GUILD_PAYMENT_LIST_KBN{111},
    PACKET_TYPE_GUILD_IMAGE_UPLOADED{593}, PACKET_TYPE_GUILD_IMAGE_CANCEL_UPLOADED{594},
    PACKET_TYPE_GUILD_CDN_PATH{595}, PACKET_TYPE_GUILD_MERGE_ASK{2069}, PACKET_TYPE_GUILD_MERGE_ANSWER{2070},
    PACKET_TYPE_GUILD_MERGE_PROMPT{2071}, PACKET_TYPE_GUILD_MERGE_CHENGE_REQUEST_FLG{2072},
    PACKET_TYPE_GUILD_MERGE_RESULT_NOTIFIY{2073}, PACKET_TYPE_GUILD_MESSAGE_DELETE{2074},
    PACKET_TYPE_GUILD_EVENT_LOG_GET{2076}, PACKET_TYPE_GUILD_INSPECTION_RANKING_LIST{5889},
    PACKET_TYPE_GUILD_INSPECTION_RANKING_MY_RANK{5890}, PACKET_TYPE_GUILD_GARAGE_PUT_ITEM{9041},
    PACKET_TYPE_GUILD_GARAGE_DISPOSE_ITEM{9042}, PACKET_TYPE_GUILD_GARAGE_GET_ALL_ITEM{9043};

void RegisterGuildBoardMessages(PacketRegistry& registry);

/// A post on the guild's board.
struct GuildMessageElement {
  // GuildMessageDeleteRequest names a post by this number and is int16_t too. The two widths have
  // to stay equal, or a large number would be cut off on the way back.
  int16_t message_no = 0;
  int32_t charactor_no = 0;
  std::string name, message;
  DateTime update_date;
};

struct GuildSkillInfo {
  int32_t skill_no = 0;
  double enable_time = 0;  ///< when its use ends, in real time since the start; 0 while it isn't used
  int32_t member_cnt = 0;
};

// Counting starts at 1, which makes SKILL_LEARN 2 and GUILD_POINT 3. A value of 0 has no name
// here, so a switch over this type needs a path for it.
enum class GuildLevelUpCondType : int32_t { MEMBER = 1, SKILL_LEARN, GUILD_POINT };

/// One thing that the guild needs for its next level.
struct GuildLevelUpCheckInfo {
  // Tells which of the fields below to look at; the others don't apply to this condition. The
  // braces set it to 0, which is none of the named kinds, until Fields or a caller fills it in.
  GuildLevelUpCondType condType{};
  int32_t member_cnt = 0;           // MEMBER
  std::vector<int32_t> skillarray;  // SKILL_LEARN: so many of these
  // Read together with skillarray: with five skills in the array and a count of 3, three of those
  // five must be learned.
  int32_t skill_learn_cnt = 0;
  std::string wordingTitle;
  int64_t guild_point = 0;  // GUILD_POINT
  void Fields(Wire& w);
};

// Names its item by item_no and not by a unique id, so it stands for an amount of one kind of item
// and not for one particular stack.
struct AllianceGarageItem {
  int32_t item_no = 0, stack = 0;
};

// The values follow from the order, from None = 0 to SetSubLeader = 6. A new type belongs at the
// end, since one put in between would shift the meaning of those after it.
enum class GuildEventLogType : int32_t {
  None,
  CreateGuild,
  JoinMember,
  LeaveMember,
  ChangeLeader,
  ChangeLeaderAuto,
  SetSubLeader
};

struct GuildEventLog {
  GuildEventLogType event_log_type{};
  std::string option1, option2;
  DateTime create_date;
  void Fields(Wire& w);
};

/// A piece of furniture in the guild's room.
struct GuildRoomLayoutInfo {
  // Tells two pieces of the same kind apart, as those share their item_no.
  int64_t item_unique_id = 0;
  int32_t item_no = 0;
  Vector3 position;
  int32_t direction = 0;
  int64_t parent_item_id = 0;
  int32_t attach_point = 0, client_position_1 = 0, client_position_2 = 0, client_position_3 = 0;
  float hp_per = 0;
  SeatNo seat_no;
  uint8_t team_type = 0;
  void Fields(Wire& w);
  std::string ToString() const;
};

struct GuildPermissionSetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_PERMISSION_SET_KBN;
  int32_t charactor_no = 0;
  // Both flags travel together, and one left alone is sent as false. To change only one of them,
  // fetch the current pair with GuildPermissionGetRequest first and send the other back unchanged.
  bool scout_permission = false, garage_permission = false;
  void Fields(Wire& w);
};

struct GuildPermissionGetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_PERMISSION_GET_KBN;
  int32_t charactor_no = 0;
  void Fields(Wire& w);
};

// For these two the packet number is the whole message: neither names an image or a guild.
struct GuildImageUploadedRequest : EmptyMessage<PACKET_TYPE_GUILD_IMAGE_UPLOADED> {};
struct GuildImageCancelUploadedRequest : EmptyMessage<PACKET_TYPE_GUILD_IMAGE_CANCEL_UPLOADED> {};

struct GuildCdnPathRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_CDN_PATH;
  int32_t guild_no = 0;
  void Fields(Wire& w);
};

struct GuildMessageListRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MESSAGE_LIST;
  // The defaults ask for the first 100 posts, 0 to 99. While the response has isNext set, the next
  // request would start at 100 with the same row_count.
  int32_t limit_start = 0, row_count = 100;
  void Fields(Wire& w);
};

struct GuildMessagePostRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MESSAGE_POST;
  // Only the text is sent. The post's number, author and date are fields of GuildMessageElement,
  // and the response to this request holds just a result, so a caller that needs them has to ask
  // for the list again.
  std::string message;
  void Fields(Wire& w);
};

struct GuildMessageDeleteRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MESSAGE_DELETE;
  int16_t message_no = 0;
  void Fields(Wire& w);
};

struct GuildPaymentRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_PAYMENT_KBN;
  int64_t item_uid = 0;
  int32_t amount = 0;
  bool is_garage = false;
  void Fields(Wire& w);
};

struct GuildPaymentListRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_PAYMENT_LIST_KBN;
  // One item and how many of it to pay. There is no is_garage here as in GuildPaymentRequest, so
  // an entry can't say that it comes from the garage.
  struct ListInfo {
    int64_t uid = 0;
    int32_t count = 0;
  };
  std::vector<ListInfo> infoS;
  void Fields(Wire& w);
};

struct GuildGarageMovetoBagRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_GARAGE_MOVE_TOBAG_KBN;
  int64_t item_uid = 0;
  int32_t amount = 0;
  void Fields(Wire& w);
};

struct GuildSkillListRequest : EmptyMessage<PACKET_TYPE_GUILD_SKILL_LIST> {};

struct GuildSkillUseRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_SKILL_USE;
  // This enable_time is a whole number, while the field of the same name in GuildSkillInfo is a
  // double that holds a point in time. Don't copy one into the other.
  int32_t skill_no = 0, enable_time = 0;
  void Fields(Wire& w);
};

// Has no data members, yet declares its own Fields instead of deriving from EmptyMessage. Whatever
// that method puts on the wire therefore doesn't come from the caller.
struct GuildLevelUpCheckRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_LEVEL_UP_CHECK;
  void Fields(Wire& w);
};

// Putting in and disposing go by item_no and stack, while GuildGarageMovetoBagRequest goes by the
// unique id of an item. The two ways of naming an item can't be swapped.
struct GuildGaragePutItemRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_GARAGE_PUT_ITEM;
  int32_t item_no = 0;
  int32_t stack = 0;
  void Fields(Wire& w);
};

struct GuildGarageDisposeItemRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_GARAGE_DISPOSE_ITEM;
  int32_t item_no = 0, stack = 0;
  void Fields(Wire& w);
};

struct GuildGarageGetAllItemRequest : EmptyMessage<PACKET_TYPE_GUILD_GARAGE_GET_ALL_ITEM> {};

// First step of a merge. The asked guild is told by GuildMergePromptResponsePacket and replies
// with GuildMergeAnswerRequestPacket; GuildMergeResultNotifiyResponsePacket then carries the
// outcome.
struct GuildMergeAskRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MERGE_ASK;
  int32_t guildNo = 0;
  void Fields(Wire& w);
};

struct GuildMergeAnswerRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MERGE_ANSWER;
  // Both come from the prompt, which has fields of the same names, and tell which request is being
  // answered.
  int32_t ask_chara_no = 0, ask_guild_no = 0;
  bool yes = false;
  void Fields(Wire& w);
};

struct GuildMergeChengeRequestFlgRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MERGE_CHENGE_REQUEST_FLG;
  bool yes = false;
  void Fields(Wire& w);
};

struct GuildInspectionRankingListRequestPacket : EmptyMessage<PACKET_TYPE_GUILD_INSPECTION_RANKING_LIST> {};
struct GuildInspectionRankingMyRankRequestPacket : EmptyMessage<PACKET_TYPE_GUILD_INSPECTION_RANKING_MY_RANK> {};

struct GuildEventLogGetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_EVENT_LOG_GET;
  int32_t guild_no = 0, page = 0;
  void Fields(Wire& w);
};

// The OnlyResult responses don't repeat what was asked. After a GuildMessageDeleteResponse, for
// example, the caller itself has to know which message_no it wanted to delete.
struct GuildPermissionSetRespons : OnlyResult<PACKET_TYPE_GUILD_PERMISSION_SET_KBN> {};
struct GuildImageUploadedRespons : OnlyResult<PACKET_TYPE_GUILD_IMAGE_UPLOADED> {};
struct GuildImageCancelUploadedRespons : OnlyResult<PACKET_TYPE_GUILD_IMAGE_CANCEL_UPLOADED> {};
struct GuildMessagePostResponse : OnlyResult<PACKET_TYPE_GUILD_MESSAGE_POST> {};
struct GuildMessageDeleteResponse : OnlyResult<PACKET_TYPE_GUILD_MESSAGE_DELETE> {};
struct GuildPaymentRespons : OnlyResult<PACKET_TYPE_GUILD_PAYMENT_KBN> {};
struct GuildPaymentListRespons : OnlyResult<PACKET_TYPE_GUILD_PAYMENT_LIST_KBN> {};
struct GuildGarageMovetoBagRespons : OnlyResult<PACKET_TYPE_GUILD_GARAGE_MOVE_TOBAG_KBN> {};
struct GuildSkillUseResponse : OnlyResult<PACKET_TYPE_GUILD_SKILL_USE> {};
struct GuildGaragePutItemResponse : OnlyResult<PACKET_TYPE_GUILD_GARAGE_PUT_ITEM> {};
struct GuildMergeAskResponsePacket : OnlyResult<PACKET_TYPE_GUILD_MERGE_ASK> {};
struct GuildMergeAnswerResponsePacket : OnlyResult<PACKET_TYPE_GUILD_MERGE_ANSWER> {};
struct GuildMergeChengeRequestFlgResponsePacket : OnlyResult<PACKET_TYPE_GUILD_MERGE_CHENGE_REQUEST_FLG> {};

// Holds the guild but not the charactor_no of the request, so the caller has to remember whose
// permissions it asked for. There is no result code either.
struct GuildPermissionGetRespons {
  static constexpr auto packetId = PACKET_TYPE_GUILD_PERMISSION_GET_KBN;
  int32_t guild_no = 0;
  bool permission_scout = false, permission_garage = false;
  void Fields(Wire& w);
};

// Repeats guild_no, so that answers for several guilds can be told apart.
struct GuildCdnPathRespons {
  static constexpr auto packetId = PACKET_TYPE_GUILD_CDN_PATH;
  ServerApiResult result{};
  int32_t guild_no = 0;
  std::string path;
  void Fields(Wire& w);
};

struct GuildMessageListResponse {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MESSAGE_LIST;
  std::vector<GuildMessageElement> infoS;
  bool isNext = false;  ///< there are more
  void Fields(Wire& w);
};

struct GuildSkillListResponse {
  static constexpr auto packetId = PACKET_TYPE_GUILD_SKILL_LIST;
  std::vector<GuildSkillInfo> infoS;
  void Fields(Wire& w);
};

struct GuildLevelUpCheckResponse {
  static constexpr auto packetId = PACKET_TYPE_GUILD_LEVEL_UP_CHECK;
  ServerApiResult result{};
  std::vector<GuildLevelUpCheckInfo> infoS;
  void Fields(Wire& w);
};

struct GuildGarageDisposeItemResponse {
  static constexpr auto packetId = PACKET_TYPE_GUILD_GARAGE_DISPOSE_ITEM;
  ServerApiResult result{};
  int32_t item_no = 0, stack = 0;
  void Fields(Wire& w);
};

struct GuildGarageGetAllItemResponse {
  static constexpr auto packetId = PACKET_TYPE_GUILD_GARAGE_GET_ALL_ITEM;
  ServerApiResult result{};
  std::vector<AllianceGarageItem> itemlist;
  void Fields(Wire& w);
};

/// Another guild asks this one to merge.
struct GuildMergePromptResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MERGE_PROMPT;
  int32_t ask_chara_no = 0;
  std::string ask_chara_name;
  int32_t ask_guild_no = 0;
  void Fields(Wire& w);
};

/// How a request to merge ended.
struct GuildMergeResultNotifiyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MERGE_RESULT_NOTIFIY;
  ServerApiResult result{};
  int32_t target_guild_no = 0;
  // Separate from result: the exchange can succeed while the answer is no, so both have to be
  // checked.
  bool answer = false;
  void Fields(Wire& w);
};

struct GuildInspectionRankingListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_INSPECTION_RANKING_LIST;
  // Carries a character's name, whereas GuildInspectionRankingMyRankResponsePacket carries the
  // guild's name. The two look alike but aren't interchangeable.
  struct RankingInfo {
    int32_t guildNo = 0, rank = 0;
    std::string characterName;
    int64_t inspection = 0;
  };
  std::vector<RankingInfo> rankingInfo;
  void Fields(Wire& w);
};

struct GuildInspectionRankingMyRankResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_INSPECTION_RANKING_MY_RANK;
  int32_t guildNo = 0, rank = 0;
  std::string guildName;
  int64_t inspection = 0;
  void Fields(Wire& w);
};

struct GuildEventLogGetResponse {
  static constexpr auto packetId = PACKET_TYPE_GUILD_EVENT_LOG_GET;
  ServerApiResult result{};
  // Both repeat the request, so a late page can be matched to the guild and page it belongs to.
  int32_t guild_no = 0, page = 0;
  std::vector<GuildEventLog> event_log_list;
  void Fields(Wire& w);
};
