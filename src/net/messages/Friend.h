/*
 * Declares the data carried by friend and block-list packets, together with the number each
 * travels under. A message type names its packetId itself or hands the number to a base template,
 * and Fields moves its values over a Wire. A request and its answer share a number, so the
 * direction has to tell them apart. FriendInfo, FriendInviteInfo and BlackListElement are list
 * entries and not packets.
 */
#pragma once
#include "net/messages/Message.h"

// These are wire values, so both ends must agree on them. 184 belongs to a response alone,
// FriendPromptRespons, which has no request type.
constexpr PacketType PACKET_TYPE_BLACKLIST_LOAD{170}, PACKET_TYPE_BLACKLIST_CHANGE{171}, PACKET_TYPE_BLACKREPORT{172},
    PACKET_TYPE_FRIEND_DEL_KBN{183}, PACKET_TYPE_FRIEND_PROMPT_KBN{184}, PACKET_TYPE_FRIEND_ASK_KBN{185},
    PACKET_TYPE_FRIEND_ANSWER_KBN{186}, PACKET_TYPE_FRIENDINFO{188}, PACKET_TYPE_FRIEND_GET_SENT_INVITES{189},
    PACKET_TYPE_FRIEND_GET_RECEIVED_INVITES{190}, PACKET_TYPE_FRIEND_GET_RECENTLY_PLAYED_WITH{191},
    PACKET_TYPE_FRIEND_CANCEL_SENT_INVITE{192};

void RegisterFriendMessages(PacketRegistry& registry);

// Has no Fields of its own: FriendInfoResponsePacket::Fields spreads these members over rows and
// later columns. Some are wider here than on the wire; login_channel and rank are sent as one
// byte, so they range from 0 to 255.
struct FriendInfo {
  int32_t inCharaNo = 0;
  std::string inCharaName;
  int16_t inLevel = 0;
  int32_t inJobNo = 0;
  uint8_t inFriendly = 0;
  // False also when the login part was left out of the packet.
  bool inLogined = false;
  int32_t login_channel = 0;
  DateTime login_date;
  uint8_t autohunt_flag = 0;
  std::string message, cdn_dir;
  int32_t rank = 0;
};

/// A request for friendship, seen from either side.
struct FriendInviteInfo {
  int64_t invite_no = 0;
  int32_t character_no = 0;
  std::string character_name;
  // Sent in four bytes, against one byte for FriendInfo::rank.
  int32_t rank = 0;
  DateTime login_date;
  void Fields(Wire& w);
};

/// A blocked player.
struct BlackListElement {
  int32_t charactor_no = 0;
  std::string name;
  // job_no travels as one byte and level as two, both in a part that may be absent; 0 can then
  // mean not sent.
  int32_t job_no = 0, level = 0, rank = 0;
  DateTime resister_time;
};

struct FrinedAskRequest {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_ASK_KBN;
  int32_t target_chara_no = 0;
  std::string message;
  void Fields(Wire& w);
};

struct FrinedAnswerRequest {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_ANSWER_KBN;
  int32_t target_chara_no = 0;
  bool yes = false;
  void Fields(Wire& w);
};

struct FrinedDelRequest {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_DEL_KBN;
  int32_t target_chara_no = 0;
  void Fields(Wire& w);
};

struct FriendInfoRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_FRIENDINFO;
  bool request_login = false;
  void Fields(Wire& w);
};

struct FriendGetSentInvitesRequestPacket : EmptyMessage<PACKET_TYPE_FRIEND_GET_SENT_INVITES> {};
struct FriendGetReceivedInvitesRequestPacket : EmptyMessage<PACKET_TYPE_FRIEND_GET_RECEIVED_INVITES> {};
struct FriendGetRecentlyPlayedWithRequestPacket : EmptyMessage<PACKET_TYPE_FRIEND_GET_RECENTLY_PLAYED_WITH> {};

// Needs the 64-bit invite_no of a FriendInviteInfo, not a character number.
struct FriendCancelSentInviteRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_CANCEL_SENT_INVITE;
  int64_t invite_no = 0;
  void Fields(Wire& w);
};

struct BlackListGetRequest : EmptyMessage<PACKET_TYPE_BLACKLIST_LOAD> {};

struct BlackListChangeRequest {
  static constexpr auto packetId = PACKET_TYPE_BLACKLIST_CHANGE;
  int32_t target_character_no = 0;
  bool enable = false;
  void Fields(Wire& w);
};

struct BlackReportRequest {
  static constexpr auto packetId = PACKET_TYPE_BLACKREPORT;
  int32_t target_character_no = 0;
  std::string comment, chat_text;
  int32_t type = 0;
  void Fields(Wire& w);
};

/// How another player answered a request for friendship.
struct FriendAskRespons {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_ASK_KBN;
  ServerApiResult result{};
  bool userResult = false;
  int32_t charactor_no = 0;
  void Fields(Wire& w);
};

struct FriendAnswerRespons : OnlyResult<PACKET_TYPE_FRIEND_ANSWER_KBN> {};

/// Another player asks this one for friendship.
struct FriendPromptRespons {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_PROMPT_KBN;
  int32_t charactor_no = 0;
  std::string charactor_name, message;
  void Fields(Wire& w);
};

struct FriendDelRespons : OnlyResult<PACKET_TYPE_FRIEND_DEL_KBN> {};

struct FriendInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_FRIENDINFO;
  std::vector<FriendInfo> infoS;
  void Fields(Wire& w);
};

struct FriendGetSentInvitesResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_GET_SENT_INVITES;
  std::vector<FriendInviteInfo> infos;
  void Fields(Wire& w);
};

// Shares the list and Fields of its base and only hides packetId. Named through this type it gives
// 190; through a reference to the base it gives 189, as static members are not virtual.
struct FriendGetReceivedInvitesResponsePacket : FriendGetSentInvitesResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_GET_RECEIVED_INVITES;
};

struct FriendGetRecentlyPlayedWithResponsePacket : FriendGetSentInvitesResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_FRIEND_GET_RECENTLY_PLAYED_WITH;
};

struct FriendCancelSentInviteResponsePacket : OnlyResult<PACKET_TYPE_FRIEND_CANCEL_SENT_INVITE> {};

struct BlackListGetResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_BLACKLIST_LOAD;
  std::vector<BlackListElement> infoS;
  void Fields(Wire& w);
};

struct BlackListChangeResponsePacket : OnlyResult<PACKET_TYPE_BLACKLIST_CHANGE> {};
struct BlackReportResponsePacket : OnlyResult<PACKET_TYPE_BLACKREPORT> {};
