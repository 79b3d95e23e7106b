/*
 * Declares the guild packets for founding and settings, recruiting, applications, invitations,
 * membership and leadership. A message struct is plain data with default values plus a packet
 * number, and Fields moves that data over a Wire. Answers that say only how a request went derive
 * from OnlyResult, while those that bring data have members of their own. Character numbers link
 * the records, as between GuildInfo::leader_no and GuildMemberInfo::charactor_no.
 */
#pragma once
#include "net/messages/Message.h"

// The values are sent as they are, so they must match the other end. Where a request has a
// response type under the same constant, only the direction tells the two apart.
constexpr PacketType PACKET_TYPE_GUILD_MAKE_KBN{80}, PACKET_TYPE_GUILD_DELETE_KBN{81},
    PACKET_TYPE_GUILD_MEMBER_ADD_KBN{82}, PACKET_TYPE_GUILD_MEMBER_DEL_KBN{83}, PACKET_TYPE_GUILD_INFO_SET_KBN{84},
    PACKET_TYPE_GUILD_INFO_GET_KBN{85}, PACKET_TYPE_GUILD_RECRUITMENT_SET_KBN{88},
    PACKET_TYPE_GUILD_RECRUITMENT_GET_KBN{89}, PACKET_TYPE_GUILD_RECRUITMENT_LIST_KBN{90},
    PACKET_TYPE_GUILD_APPLICATION_SET_KBN{91}, PACKET_TYPE_GUILD_APPLICATION_GET_KBN{92},
    PACKET_TYPE_GUILD_APPLICATION_LIST_KBN{93}, PACKET_TYPE_GUILD_APPLICATION_REFUSE_KBN{94},
    PACKET_TYPE_GUILD_CHENGE_MASTER_ASK{320}, PACKET_TYPE_GUILD_CHENGE_MASTER_ANS{321},
    PACKET_TYPE_GUILD_SET_SUB_LEADER{326}, PACKET_TYPE_GUILD_RECRUITMENT_LIST_ORDER{449},
    PACKET_TYPE_GUILD_LIST_RECRUITMENT_RECOMMENDED{450}, PACKET_TYPE_GUILD_NAME_CHANGE{2065},
    PACKET_TYPE_GUILD_INVITE_ASK{2066}, PACKET_TYPE_GUILD_INVITE_ANSWER{2067}, PACKET_TYPE_GUILD_INVITE_PROMPT{2068},
    PACKET_TYPE_GUILD_DIRECT_JOIN{2075}, PACKET_TYPE_GUILD_TRANSFER_LEADERSHIP{2077};

void RegisterGuildMessages(PacketRegistry& registry);

/// Who may join a guild.
enum GuildAuthType : uint8_t {
  // Values follow from position, starting at 0, and go out as one byte: GuildAuthType_NeedToApply
  // is sent as 2. A new name belongs at the end, since one put in between would renumber those
  // after it.
  GuildAuthType_None,
  GuildAuthType_Anyone,
  GuildAuthType_NeedToApply,
  GuildAuthType_NoOne
};

// With uint8_t underneath, a value read from the wire can be any number from 0 to 255, not just
// the six named here, so a switch over it needs a path for the others. GuildPolicy_None, 0, is
// also what a value-initialised member holds.
enum GuildPolicy : uint8_t {
  GuildPolicy_None,
  GuildPolicy_BeginnersWelcome,
  GuildPolicy_FreeAndEasy,
  GuildPolicy_NoisyAndLively,
  GuildPolicy_PartyWelcome,
  GuildPolicy_SilenceOk
};

struct GuildInfo {
  bool enable = false;  ///< without it the rest means nothing
  int32_t guild_no = 0;
  std::string name;
  int32_t lv = 0, leader_no = 0;
  std::string message;
  int32_t extend_member_lv = 0;
  int64_t deliveryPoint = 0, guild_inspection = 0;
  // An int64 and not a DateTime like the dates of the members, so it must be converted before the
  // two are compared.
  int64_t create_date = 0;  ///< as it was sent
  std::string cdn_dir;
  int32_t icon_id = 0;
  GuildAuthType auth_type{};
  GuildPolicy policy{};
  int16_t recruit_lv_min = 0;
  std::string recruit_message;
};

// One entry of GuildInfoGetRespons::member_infoS. It has no Fields because its values are sent
// partly as rows and partly as columns over the whole list.
struct GuildMemberInfo {
  int32_t charactor_no = 0;
  std::string name;
  int32_t lv = 0;
  // Comes in a block that can be absent, so false may also mean that it was not sent.
  bool login_active = false;
  int32_t sub_leader_flg = 0;  ///< 1 for a sub-leader, 2 for the leader
  DateTime login_date, join_date;
  int32_t rank = 0;
};

struct GuildCreateRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MAKE_KBN;
  std::string name;
  int32_t icon_id = 0;
  void Fields(Wire& w);
};

struct GuildDeleteRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_DELETE_KBN;
  void Fields(Wire& w);
};

// The member list matters beyond display: guild_master_info on the answer can find the leader only
// among members that came with it.
struct GuildInfoGetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_INFO_GET_KBN;
  int32_t guild_no = 0;
  bool include_member = false, request_login = false, request_ability = false;
  void Fields(Wire& w);
};

struct GuildInfoSetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_INFO_SET_KBN;
  // Has to be spelled out, because the constructor below would otherwise suppress it, and an empty
  // object is needed before Fields can read into it.
  GuildInfoSetRequest() = default;
  /// Without a text the guild keeps the one it has.
  GuildInfoSetRequest(int32_t icon_id, int16_t recruit_lv_min, GuildAuthType auth_type, GuildPolicy policy,
                      std::optional<std::string> message, std::optional<std::string> recruit_message)
      : icon_id(icon_id),
        recruit_lv_min(recruit_lv_min),
        auth_type(auth_type),
        policy(policy),
        message(message.value_or("")),
        recruit_message(recruit_message.value_or("")),
        set_message(message),
        set_recruit_message(recruit_message) {}
  int32_t icon_id = 0;
  int16_t recruit_lv_min = 0;
  GuildAuthType auth_type{};
  GuildPolicy policy{};
  std::string message, recruit_message;
  // These tell a missing text from an empty one. Given nullopt, the constructor stores an empty
  // string and false; given an empty string, it stores the same text and true, so the guild's text
  // becomes empty. In the initialisers the parameters hide the members of the same name, and
  // value_or copies, so the optional is still intact when its flag is set.
  bool set_message = false, set_recruit_message = false;
  void Fields(Wire& w);
};

struct GuildNameChangeRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_NAME_CHANGE;
  std::string name;
  void Fields(Wire& w);
};

struct GuildRecruitSetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_RECRUITMENT_SET_KBN;
  int32_t guild_no = 0, amount = 0, lv_min = 0, lv_max = 0;
  std::string message;
  // policy is sent in four bytes here, where GuildInfoSetRequest sends a one-byte GuildPolicy;
  // changing the type alone would not change the layout.
  int32_t policy = 0, min_fight_power = 0, max_fight_power = 0;
  bool enable_direct_join = false;
  void Fields(Wire& w);
};

struct GuildRecruitGetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_RECRUITMENT_GET_KBN;
  int32_t guild_no = 0;
  void Fields(Wire& w);
};

struct GuildRecruitListRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_RECRUITMENT_LIST_KBN;
  int32_t start_guild_no = 0;
  void Fields(Wire& w);
};

struct GuildRecruitListRequestOrder {
  static constexpr auto packetId = PACKET_TYPE_GUILD_RECRUITMENT_LIST_ORDER;
  int32_t start_index = 0;
  GuildAuthType auth_type{};
  GuildPolicy policy{};
  int32_t required_level_min = 0;
  // One text serves for number and name alike, so a guild number has to be given in text form.
  std::string id_or_name;
  void Fields(Wire& w);
};

struct GuildRecruitListRecommended : EmptyMessage<PACKET_TYPE_GUILD_LIST_RECRUITMENT_RECOMMENDED> {};

struct GuildDirectJoinRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_DIRECT_JOIN;
  int32_t guild_no = 0;
  void Fields(Wire& w);
};

struct GuildApplicationSetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_APPLICATION_SET_KBN;
  int32_t charactor_no = 0;
  bool enable = false;  ///< without it the application is withdrawn
  int32_t guild_no = 0;
  // Nothing, false and true are distinct; testing the optional itself tells whether a result is
  // there, not what it was.
  std::optional<bool> last_result;
  void Fields(Wire& w);
};

struct GuildApplicationGetRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_APPLICATION_GET_KBN;
  int32_t charactor_no = 0;
  void Fields(Wire& w);
};

struct GuildApplicationListRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_APPLICATION_LIST_KBN;
  int32_t guild_no = 0;
  void Fields(Wire& w);
};

struct GuildApplicationRefuseRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_APPLICATION_REFUSE_KBN;
  int32_t guild_no = 0, charactor_no = 0;
  void Fields(Wire& w);
};

struct GuildMemberAddRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MEMBER_ADD_KBN;
  int32_t guild_no = 0, charactor_no = 0;
  void Fields(Wire& w);
};

struct GuildMemberRemoveRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_MEMBER_DEL_KBN;
  int32_t guild_no = 0, charactor_no = 0;
  std::string comment;
  void Fields(Wire& w);
};

struct GuildInviteAskRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_INVITE_ASK;
  int32_t target_no = 0;
  std::string message;
  void Fields(Wire& w);
};

struct GuildInviteAnswerRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_INVITE_ANSWER;
  int32_t ask_chara_no = 0, ask_guild_no = 0;
  bool yes = false;
  void Fields(Wire& w);
};

// Names guild and character in one message, while GuildChangeMasterAskRequest names the character
// only and has a separate answer.
struct GuildTransferLeadershipRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_TRANSFER_LEADERSHIP;
  int32_t guild_no = 0, character_no = 0;
  void Fields(Wire& w);
};

struct GuildChangeMasterAskRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_CHENGE_MASTER_ASK;
  int32_t char_no = 0;
  void Fields(Wire& w);
};

struct GuildChangeMasterAnsRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_CHENGE_MASTER_ANS;
  int32_t ans = 0;
  void Fields(Wire& w);
};

struct GuildSetSubLeaderRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_SET_SUB_LEADER;
  int32_t char_no = 0, flg = 0;
  void Fields(Wire& w);
};

// From here to GuildSetSubLeaderResponse the types differ only in packet number. They are still
// separate types, so code can tell by type which request was answered.
struct GuildCreateRespons : OnlyResult<PACKET_TYPE_GUILD_MAKE_KBN> {};
struct GuildDeleteRespons : OnlyResult<PACKET_TYPE_GUILD_DELETE_KBN> {};
struct GuildInfoSetRespons : OnlyResult<PACKET_TYPE_GUILD_INFO_SET_KBN> {};
struct GuildNameChangeResponsePacket : OnlyResult<PACKET_TYPE_GUILD_NAME_CHANGE> {};
struct GuildRecruitSetRespons : OnlyResult<PACKET_TYPE_GUILD_RECRUITMENT_SET_KBN> {};
struct GuildDirectJoinResponse : OnlyResult<PACKET_TYPE_GUILD_DIRECT_JOIN> {};
struct GuildApplicationSetRespons : OnlyResult<PACKET_TYPE_GUILD_APPLICATION_SET_KBN> {};
struct GuildApplicationRefuseRespons : OnlyResult<PACKET_TYPE_GUILD_APPLICATION_REFUSE_KBN> {};
struct GuildMemberAddRespons : OnlyResult<PACKET_TYPE_GUILD_MEMBER_ADD_KBN> {};
struct GuildMemberRemoveRespons : OnlyResult<PACKET_TYPE_GUILD_MEMBER_DEL_KBN> {};
struct GuildInviteAskResponsePacket : OnlyResult<PACKET_TYPE_GUILD_INVITE_ASK> {};
struct GuildInviteAnswerResponsePacket : OnlyResult<PACKET_TYPE_GUILD_INVITE_ANSWER> {};
struct GuildTransferLeadershipResponse : OnlyResult<PACKET_TYPE_GUILD_TRANSFER_LEADERSHIP> {};
struct GuildChangeMasterAskResponse : OnlyResult<PACKET_TYPE_GUILD_CHENGE_MASTER_ASK> {};
struct GuildChangeMasterAnsResponse : OnlyResult<PACKET_TYPE_GUILD_CHENGE_MASTER_ANS> {};
struct GuildSetSubLeaderResponse : OnlyResult<PACKET_TYPE_GUILD_SET_SUB_LEADER> {};

struct GuildInfoGetRespons {
  static constexpr auto packetId = PACKET_TYPE_GUILD_INFO_GET_KBN;
  GuildInfo info;
  std::vector<GuildMemberInfo> member_infoS;
  DateTime last_quit_guild_date, last_dissolve_guild_date;

  // Returns a copy, so changing the result leaves member_infoS as it was.
  GuildMemberInfo guild_master_info() const;
  void Fields(Wire& w);
};

struct GuildRecruitGetRespons {
  static constexpr auto packetId = PACKET_TYPE_GUILD_RECRUITMENT_GET_KBN;
  bool is_recruit = false;
  int32_t amount = 0, lv_min = 0, lv_max = 0;
  std::string message;
  int32_t policy = 0, min_fight_power = 0, max_fight_power = 0;
  void Fields(Wire& w);
};

struct GuildRecruitListRespons {
  // The number is 449, shared with GuildRecruitListRequestOrder, and not the 90 of
  // GuildRecruitListRequest.
  static constexpr auto packetId = PACKET_TYPE_GUILD_RECRUITMENT_LIST_ORDER;
  // Declaration order differs from wire order, where leader_no is followed by auth_type, policy
  // and icon_id. Fields alone decides the layout, so moving members here does not change the
  // packet.
  struct GuildRecruitInfo {
    int32_t guild_no = 0;
    std::string name;
    int32_t leader_no = 0;
    std::string recruit_message;
    int32_t num_members = 0, icon_id = 0;
    GuildPolicy policy{};
    GuildAuthType auth_type{};
    // Comes last in the packet, after exist_next, and stays 0 when the body ends before it.
    int32_t lv_min = 0;
  };
  std::vector<GuildRecruitInfo> infoS;
  bool exist_next = false;  ///< another page follows
  void Fields(Wire& w);
};

struct GuildApplicationGetRespons {
  static constexpr auto packetId = PACKET_TYPE_GUILD_APPLICATION_GET_KBN;
  bool enable = false;
  int32_t guild_no = 0;
  std::optional<bool> last_result;
  void Fields(Wire& w);
};

struct GuildApplicationListRespons {
  static constexpr auto packetId = PACKET_TYPE_GUILD_APPLICATION_LIST_KBN;
  struct GuildApplicationInfo {
    int32_t charactor_no = 0;
    std::string name;
    int32_t lv = 0, rank = 0;
  };
  std::vector<GuildApplicationInfo> infoS;
  void Fields(Wire& w);
};

/// A guild invites this player.
struct GuildInvitePromptResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GUILD_INVITE_PROMPT;
  // ask_chara_no and ask_guild_no are the pair that GuildInviteAnswerRequest carries, so keep both
  // until the player has answered.
  int32_t ask_chara_no = 0;
  std::string ask_chara_name;
  int32_t ask_guild_no = 0;
  std::string message;
  void Fields(Wire& w);
};
