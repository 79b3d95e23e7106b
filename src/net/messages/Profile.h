/*
 * Declares the messages for character titles, profiles, profile images and push notifications.
 * Requests name a character, a title or the recipients, and the matching answer uses the same
 * packetId in the other direction. Most changes are answered by a bare result, while the push
 * notification answers have no content. GetCharacterProfileRespons does most of the work,
 * gathering one character's data in a nested record.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"

// The numbers serve both directions. The two profile ones keep a PARTY_ prefix although the types
// that use them belong to profiles.
constexpr PacketType PARTY_CHARACTER_PROFILE_SET{44}, PARTY_CHARACTER_PROFILE_GET{45},
    PACKET_TYPE_PUSH_NOTIFICATION_SETUP{530}, PACKET_TYPE_PUSH_NOTIFICATION_MESSAGE{531},
    PACKET_TYPE_PUSH_NOTIFICATION_MODE{532}, PACKET_TYPE_PUSH_NOTIFICATION_GUILD_MESSAGE{533},
    PACKET_TYPE_CHARACTER_PROFILE_IMAGE_UPLOADED{2053}, PACKET_TYPE_CHARACTER_PROFILE_IMAGE_CANCEL_UPLOADED{2055},
    PACKET_TYPE_CHARACTER_PROFILE_CDN_PATH{2056}, PACKET_TYPE_CHECK_NEW_CHARACTER_TITLE{12801},
    PACKET_TYPE_SET_CHARACTER_TITLE{12802}, PACKET_TYPE_GET_CHARACTER_TITLES{12803};

void RegisterProfileMessages(PacketRegistry& registry);

struct CharacterTitleGetRequestPacket : EmptyMessage<PACKET_TYPE_GET_CHARACTER_TITLES> {};

struct CharacterTitleCheckNewRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHECK_NEW_CHARACTER_TITLE;
  int32_t titleId = 0;
  void Fields(Wire& w);
};

struct CharacterTitleSetRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_SET_CHARACTER_TITLE;
  // The title is set as a pair. To change one half, put the current id in the other, or 0 is sent
  // for it.
  int32_t titleIdAdjective = 0, titleIdNoun = 0;
  void Fields(Wire& w);
};

struct GetCharacterProfileRequest {
  static constexpr auto packetId = PARTY_CHARACTER_PROFILE_GET;
  int32_t character_no = 0;
  void Fields(Wire& w);
};

struct SetCharacterProfileRequest {
  static constexpr auto packetId = PARTY_CHARACTER_PROFILE_SET;
  int32_t character_no = 0;
  std::string message;
  void Fields(Wire& w);
};

// The message has no body, so it can say that an image was uploaded but not which one or where.
struct CharacterProfileImageUploadedRequest : EmptyMessage<PACKET_TYPE_CHARACTER_PROFILE_IMAGE_UPLOADED> {};
struct CharacterProfileImageCancelUploadedRequest : EmptyMessage<PACKET_TYPE_CHARACTER_PROFILE_IMAGE_CANCEL_UPLOADED> {
};

struct CharacterProfileCdnPathRequest {
  static constexpr auto packetId = PACKET_TYPE_CHARACTER_PROFILE_CDN_PATH;
  int32_t character_no = 0;
  void Fields(Wire& w);
};

struct PushNotificationSetupRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PUSH_NOTIFICATION_SETUP;
  // Needed beside the constructor below, which would otherwise remove the default one and prevent
  // creating an empty packet to read into.
  PushNotificationSetupRequestPacket() = default;
  // Does not touch osType, which keeps its initializer: token "abc" with mode 0 gives osType 2,
  // recvMode 0 and deviceToken "abc". The token is taken by value and moved into place.
  PushNotificationSetupRequestPacket(std::string token, int32_t recvMode)
      : recvMode(recvMode), deviceToken(std::move(token)) {}
  int32_t osType = 2, recvMode = 1;
  std::string deviceToken;
  void Fields(Wire& w);
};

struct PushNotificationModeRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PUSH_NOTIFICATION_MODE;
  // Shares its starting value with recvMode in the setup packet. Change the two together, or the
  // mode would depend on which packet was sent with defaults.
  int32_t recvMode = 1;  ///< the player's choice in the settings
  void Fields(Wire& w);
};

struct PushNotificationMessageRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PUSH_NOTIFICATION_MESSAGE;
  std::string message;
  // An empty list names no recipients. For a guild, the next request takes one guildId instead of
  // listing the members.
  std::vector<int32_t> charIdList;
  std::string title;
  void Fields(Wire& w);
};

struct PushNotificationGuildMessageRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PUSH_NOTIFICATION_GUILD_MESSAGE;
  std::string message;
  int32_t guildId = 0;
  std::string title;
  void Fields(Wire& w);
};

struct CharacterTitleGetResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GET_CHARACTER_TITLES;
  struct TitleIdAndState {
    // Kept as 32 bits, like the ids in CharacterTitleSetRequestPacket, though the list itself
    // sends it as an unsigned 16-bit value.
    int32_t title_id = 0;
    bool is_checked = false;  ///< the player has seen it
  };
  std::vector<TitleIdAndState> titles;
  void Fields(Wire& w);
};

struct CharacterTitleCheckNewResponsePacket : OnlyResult<PACKET_TYPE_CHECK_NEW_CHARACTER_TITLE> {};
struct CharacterTitleSetResponsePacket : OnlyResult<PACKET_TYPE_SET_CHARACTER_TITLE> {};
struct SetCharacterProfileRespons : OnlyResult<PARTY_CHARACTER_PROFILE_SET> {};
struct CharacterProfileImageUploadedRespons : OnlyResult<PACKET_TYPE_CHARACTER_PROFILE_IMAGE_UPLOADED> {};
struct CharacterProfileImageCancelUploadedRespons : OnlyResult<PACKET_TYPE_CHARACTER_PROFILE_IMAGE_CANCEL_UPLOADED> {};

struct CharacterProfileCdnPathRespons {
  static constexpr auto packetId = PACKET_TYPE_CHARACTER_PROFILE_CDN_PATH;
  ServerApiResult result{};
  // Repeats the character that was asked about, so answers can be matched when several requests
  // are under way.
  int32_t character_no = 0;
  std::string cdn_path;
  void Fields(Wire& w);
};

struct GetCharacterProfileRespons {
  static constexpr auto packetId = PARTY_CHARACTER_PROFILE_GET;
  // Grouped by meaning, not in sending order. The answer may end early, so members from
  // release_enabled on can hold defaults because nothing was sent. is_login false, for example, is
  // no proof that the character is offline.
  struct CharacterProfileInfo {
    int32_t character_no = 0;
    std::string character_name;
    int32_t guild_no = 0;
    std::string guild_name;
    int32_t guild_level = 0, guild_leader_no = 0, level = 0, job_no = 0;
    std::string message;
    int32_t alli_no = 0;
    bool release_enabled = false;
    int32_t inspection_index = 0;
    // Stays a raw number, while login_date and guild_join_date are turned into DateTime on
    // reading. It cannot be compared with them directly.
    int64_t create_date = 0;  ///< as it was sent
    std::string cdn_dir;
    bool is_login = false;
    // Sent as one unsigned byte, so it is limited to 0 through 255 despite its type.
    int32_t chanel_no = 0;
    DateTime login_date;
    uint8_t autohunt_flag = 0;
    DateTime guild_join_date;
    int32_t solo_ranking_trophy_id = 0;
    PvPvEBattleRoyalCharacterRankInfo pvpve_rank_info;
    int32_t titleIdAdjective = 0, titleIdNoun = 0;
  };
  ServerApiResult result{};
  CharacterProfileInfo info;
  void Fields(Wire& w);
};

// Without a result, the arrival of the answer is all that a caller learns; it cannot tell from
// this packet whether the setup was accepted. The other push notification answers work the same
// way.
struct PushNotificationSetupResponsePacket : EmptyMessage<PACKET_TYPE_PUSH_NOTIFICATION_SETUP> {};

struct PushNotificationModeResponsePacket : EmptyMessage<PACKET_TYPE_PUSH_NOTIFICATION_MODE> {};

struct PushNotificationMessageResponsePacket : EmptyMessage<PACKET_TYPE_PUSH_NOTIFICATION_MESSAGE> {};

struct PushNotificationGuildMessageResponsePacket : EmptyMessage<PACKET_TYPE_PUSH_NOTIFICATION_GUILD_MESSAGE> {};
