/*
 * Declares the messages for chat: talking, the language filter setting, and chat groups from
 * creating and joining to kicking out and inviting. An operation is a request and a response under
 * one shared PacketType, so the number alone does not say which of the two a packet is. Simple
 * answers come from OnlyResult, while the answers that carry group data inherit their body from
 * ChatGroupAnswer or ChatGroupList and add nothing but their number. Structs with a Fields method
 * describe their own body to the Wire, and RegisterChatMessages takes the registry that is to know
 * these messages.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/SeatNo.h"

// One number serves both directions: 2163 is ChatGroupJoinRequest as a request and
// ChatGroupJoinResponsePacket as a response.
constexpr PacketType PACKET_TYPE_CHAT{33}, PACKET_TYPE_CHAT_LANGUAGE_FILTER_SETTING_UPDATE{656},
    PACKET_TYPE_CHATGROUP_LIST{2161}, PACKET_TYPE_CHATGROUP_CREATE{2162}, PACKET_TYPE_CHATGROUP_JOIN{2163},
    PACKET_TYPE_CHATGROUP_LEAVE{2164}, PACKET_TYPE_CHATGROUP_INFO{2165}, PACKET_TYPE_CHATGROUP_CHANGE_INFO{2166},
    PACKET_TYPE_CHATGROUP_JOINED_LIST{2167}, PACKET_TYPE_CHATGROUP_MEMBER_LIST{2168},
    PACKET_TYPE_CHATGROUP_KICKOUT{2169}, PACKET_TYPE_CHATGROUP_INVITE{2170};

void RegisterChatMessages(PacketRegistry& registry);

// The values have gaps, so they cannot serve as a dense index or be looped over: GAME_MASTER is 5,
// GUILD 7, TEAM 9, ANNOUNCE 16 and CHAT_ROOM 17. Entries without a number take the one before plus
// one, so a new entry in the middle would shift those after it up to the next fixed value.
enum class ChatType : int8_t {
  SYSTEM,
  SAY,
  SHOUT,
  PARTY,
  WHIS,  ///< to one character
  GAME_MASTER,
  GUILD = 7,
  ALLIANCE,
  TEAM,
  ANNOUNCE = 16,
  CHAT_ROOM
};

// The description of one group, shared by the single answers and the lists. It has no packetId
// because it is a part of messages and not one itself; a change to its Fields changes all the
// responses built on ChatGroupAnswer and ChatGroupList.
struct ChatGroupInfoPacketData {
  int16_t dataVersion = 0;
  int64_t groupNo = 0;
  int32_t ownerCharacterNo = 0;
  std::string ownerCharacterName;
  int32_t memberCount = 0, memberMaxCount = 0, wantedMemberCount = 0;
  std::string comment;
  // Spelled differently from fightPowerMin and fightPowerMax in the requests, so a search for one
  // spelling misses the other.
  int32_t figthPowerMin = 0, figthPowerMax = 0;
  bool isPasswordLock = false, isRecruiting = false;
  void Fields(Wire& w);
};

struct ChatRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHAT;
  std::string outName, outMessage;
  // Starts as SYSTEM, the zero value, so a sender has to set the channel it means.
  ChatType outChatType{};
  int32_t outTargetCharacterNo = 0;
  void Fields(Wire& w);
};

struct ChangeChatLanguageFilterSettingRequest {
  static constexpr auto packetId = PACKET_TYPE_CHAT_LANGUAGE_FILTER_SETTING_UPDATE;
  int32_t chat_filter_setting = 0;
  void Fields(Wire& w);
};

struct ChatGroupListRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_LIST;
  std::string searchComment;
  void Fields(Wire& w);
};

struct ChatGroupCreateRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_CREATE;
  std::string comment, password;
  int32_t fightPowerMin = 0, fightPowerMax = 0, wantedMemberNum = 0;
  void Fields(Wire& w);
};

struct ChatGroupJoinRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_JOIN;
  int64_t groupNo = 0;
  std::string password;
  void Fields(Wire& w);
};

struct ChatGroupLeaveRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_LEAVE;
  int64_t groupNo = 0;
  void Fields(Wire& w);
};

struct ChatGroupInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_INFO;
  int64_t groupNo = 0;
  void Fields(Wire& w);
};

struct ChatGroupChangeInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_CHANGE_INFO;
  int64_t groupNo = 0;
  std::string comment;
  // Held apart from password, so that leaving the password alone need not be expressed as an empty
  // string.
  bool isChangePassword = false;
  std::string password;
  int32_t fightPowerMin = 0, fightPowerMax = 0, wantedMembers = 0;
  bool isReqruiting = false;
  void Fields(Wire& w);
};

struct ChatGroupJoinedListRequest : EmptyMessage<PACKET_TYPE_CHATGROUP_JOINED_LIST> {};

struct ChatGroupMemberListRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_MEMBER_LIST;
  int64_t groupNo = 0;
  int16_t dataVersion = 0;
  void Fields(Wire& w);
};

struct ChatGroupKickoutRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_KICKOUT;
  int64_t groupNo = 0;
  int32_t kickedCharacterNo = 0;
  void Fields(Wire& w);
};

struct ChatGroupInviteRequest {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_INVITE;
  int64_t groupNo = 0;
  int32_t inviteCharacterNo = 0;
  void Fields(Wire& w);
};

// Shares its number with ChatRequestPacket but not its layout: it also identifies the speaker, by
// seat, name and character number.
struct ChatResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHAT;
  SeatNo inSeatNumber;
  std::string inName, inMessage;
  ChatType inChatType{};
  int32_t inCharacterNo = 0;
  bool inCharacterIsGm = false;
  int32_t inTargetCharacterNo = 0;
  int32_t inUseLanguageType = 0;
  void Fields(Wire& w);
};

struct ChangeChatLanguageFilterSettingResponse : OnlyResult<PACKET_TYPE_CHAT_LANGUAGE_FILTER_SETTING_UPDATE> {};
struct ChatGroupJoinResponsePacket : OnlyResult<PACKET_TYPE_CHATGROUP_JOIN> {};
struct ChatGroupKickoutResponsePacket : OnlyResult<PACKET_TYPE_CHATGROUP_KICKOUT> {};
struct ChatGroupInviteResponsePacket : OnlyResult<PACKET_TYPE_CHATGROUP_INVITE> {};

struct ChatGroupLeaveResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_LEAVE;
  ServerApiResult result{};
  bool isDissolved = false;
  void Fields(Wire& w);
};

// Body of the create, info and change answers. It has no packetId, so it is used only through the
// structs derived from it, which inherit Fields unchanged.
struct ChatGroupAnswer {
  ServerApiResult result{};
  ChatGroupInfoPacketData info;
  void Fields(Wire& w);
};

struct ChatGroupCreateResponsePacket : ChatGroupAnswer {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_CREATE;
};

struct ChatGroupInfoResponsePacket : ChatGroupAnswer {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_INFO;
};

struct ChatGroupChangeInfoResponsePacket : ChatGroupAnswer {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_CHANGE_INFO;
};

// Body shared by the search result and the list of joined groups; the two differ only in packetId.
struct ChatGroupList {
  ServerApiResult result{};
  std::vector<ChatGroupInfoPacketData> chatGroupInfo;
  void Fields(Wire& w);
};

struct ChatGroupListResponsePacket : ChatGroupList {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_LIST;
};

struct ChatGroupJoinedListResponsePacket : ChatGroupList {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_JOINED_LIST;
};

struct ChatGroupMemberListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHATGROUP_MEMBER_LIST;
  // Has no Fields of its own, unlike ChatGroupInfoPacketData, so its layout is the business of the
  // packet around it.
  struct ChatGroupMemberInfo {
    int16_t dataVersion = 0;
    int32_t characterNo = 0;
    std::string characterName;
    int32_t level = 0, feature_id = 0, channel_no = 0;
    bool is_owner = false;
    int64_t last_login_date = 0;  ///< as it was sent
  };
  ServerApiResult result{};
  int64_t groupNo = 0;
  std::vector<ChatGroupMemberInfo> memberInfo;
  void Fields(Wire& w);
};
