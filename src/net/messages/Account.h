/*
 * Defines the messages for signing in, managing the characters of an account, name and gender
 * changes, account migration and tutorials. Where a request has an answer here, both use the same
 * PacketType constant, so the id alone does not tell them apart; the struct does. Messages with
 * content of their own list it through Fields(Wire&), while the others derive from EmptyMessage or
 * OnlyResult. PlayerInfo is no message: it keeps the chosen character from the list together with
 * its look, which comes as a message of its own. The look types are held by value or used as a
 * base here, so Avatar.h has to be included in full.
 */
#pragma once
#include "net/messages/Avatar.h"

// The ids are kept in ascending order, which makes a duplicate easy to spot. Being constexpr at
// namespace scope, they have internal linkage, so several source files can include this header
// without clashing definitions.
constexpr PacketType PACKET_TYPE_TUTORIAL_SPECIAL{4}, PACKET_TYPE_MIGRATION{6}, PACKET_TYPE_AUTH{113},
    PACKET_TYPE_CHRLIST{114}, PACKET_TYPE_CHRADD{115}, PACKET_TYPE_CHRDEL{116}, PACKET_TYPE_CHRCHANGE{117},
    PACKET_TYPE_EMOTION_LIST{466}, PACKET_TYPE_TOS_AGREE{501}, PACKET_TYPE_COMEBACK_CHECK{502},
    PACKET_TYPE_TUTORIAL_GET{505}, PACKET_TYPE_TUTORIAL_CLEAR{506}, PACKET_TYPE_ACCOUNT_CHARACTER_DELETE_COUNT{528},
    PACKET_TYPE_UNIQ_ID_EXISTS{785}, PACKET_TYPE_UNIQUE_ID_GET_WORLD_LOBBY{786}, PACKET_TYPE_ACCOUNT_LIST{789},
    PACKET_TYPE_CAN_CHANGE_NAME{897}, PACKET_TYPE_CHANGE_NAME_BY_ITEM{898}, PACKET_TYPE_CHANGE_NAME_GET_HISTORY{899},
    PACKET_TYPE_DELETE_CHARACTER_LIST{900}, PACKET_TYPE_DELETE_CHARACTER_RESURRECTION{901},
    PACKET_TYPE_CHANGE_GENDER_BY_ITEM{902}, PACKET_TYPE_WORLD_TAG_STRING{2054};

void RegisterAccountMessages(PacketRegistry& registry);

// The strings start empty and most numbers at 0, but packet_ver and _chat_language_type start at
// 1, so a default-constructed request already holds a nonzero version and language.
struct AuthRequest {
  static constexpr auto packetId = PACKET_TYPE_AUTH;
  uint8_t packet_ver = 1;
  std::string _device_name, _os_version, _app_version, device_uid;
  std::string _unique_id;  ///< the account's id on its platform
  std::string _token, _app_name;
  int32_t _sim_carrier_id = 0;  ///< 1 on a development server
  uint8_t proxyWebSiteCode = 0;
  int16_t _auth_pratform_type = 0;
  int32_t _priority_account_no = 0;
  int32_t _chat_language_type = 1;
  std::string idfv_androidid, idfa_widevineid;
  void Fields(Wire& w);
};

struct UniqIdExistsRequest {
  static constexpr auto packetId = PACKET_TYPE_UNIQ_ID_EXISTS;
  std::string _unique_id;
  void Fields(Wire& w);
};

struct UniqueIdGetWorldLobbyRequest {
  static constexpr auto packetId = PACKET_TYPE_UNIQUE_ID_GET_WORLD_LOBBY;
  std::string _unique_id;
  void Fields(Wire& w);
};

struct AccountListRequest {
  static constexpr auto packetId = PACKET_TYPE_ACCOUNT_LIST;
  std::string _unique_id;
  void Fields(Wire& w);
};

// The answer is spread over several messages: one ChrListResponsePacket with the entries, and one
// ChrAvatar2ResponsePacket per character with its look. Code that waits for the list alone does
// not have the looks yet.
struct ChrListRequestPacket : EmptyMessage<PACKET_TYPE_CHRLIST> {};

struct ChrAddRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHRADD;
  std::string outName;
  // Colours start at 1 while gender and style start at 0. The style is one byte here, so it ends
  // at 255, whereas LoginCharacterInfo holds it in 16 bits; a style taken from the list may not
  // fit.
  uint8_t outGender = 0, outHairStyle = 0, outHairColor = 1, outSkinColor = 1;
  int32_t outJobNo = 0;
  uint8_t faceNo = 0;
  int32_t setNo = 0;
  uint8_t weaponNo = 0;  ///< the weapon category
  // Holds real colours beside the numbered outHairColor and outSkinColor above. The two
  // descriptions are independent members, so setting one does not update the other.
  HairBodyColorInfo hairBodyColorInfo;
  void Fields(Wire& w);
};

struct CharaDelRequest {
  static constexpr auto packetId = PACKET_TYPE_CHRDEL;
  int32_t playerNo = 0;
  void Fields(Wire& w);
};

struct CharaChangeRequest {
  static constexpr auto packetId = PACKET_TYPE_CHRCHANGE;
  int32_t playerNo = 0;
  void Fields(Wire& w);
};

struct DeleteChrListRequest : EmptyMessage<PACKET_TYPE_DELETE_CHARACTER_LIST> {};

// Names both the character to bring back and one particular item. Item uids are 64 bits wide,
// unlike the 32-bit character number, and must not be narrowed on the way here.
struct DeleteChrResurrectionRequest {
  static constexpr auto packetId = PACKET_TYPE_DELETE_CHARACTER_RESURRECTION;
  int32_t characterNo = 0;
  int64_t itemUid = 0;
  void Fields(Wire& w);
};

struct AccountDailyCharacterDeleteCountRequestPacket : EmptyMessage<PACKET_TYPE_ACCOUNT_CHARACTER_DELETE_COUNT> {};
struct AccountEmotionListRequestPacket : EmptyMessage<PACKET_TYPE_EMOTION_LIST> {};
struct CanChangeNameRequest : EmptyMessage<PACKET_TYPE_CAN_CHANGE_NAME> {};

struct ChangeNameByItemRequest {
  static constexpr auto packetId = PACKET_TYPE_CHANGE_NAME_BY_ITEM;
  int64_t item_uid = 0;
  std::string new_name;
  void Fields(Wire& w);
};

struct ChangeNameGetHistoryRequest {
  static constexpr auto packetId = PACKET_TYPE_CHANGE_NAME_GET_HISTORY;
  int32_t character_no = 0;
  void Fields(Wire& w);
};

struct ChrGenderChangeRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHANGE_GENDER_BY_ITEM;
  int64_t item_uid = 0;
  void Fields(Wire& w);
};

struct TosAgreeRequestPacket : EmptyMessage<PACKET_TYPE_TOS_AGREE> {};
struct ComeBackCheckRequestPacket : EmptyMessage<PACKET_TYPE_COMEBACK_CHECK> {};

struct MigrationRequest {
  static constexpr auto packetId = PACKET_TYPE_MIGRATION;
  std::string migration_code, src_dunmere_id;
  void Fields(Wire& w);
};

struct WorldTagStringRequest : EmptyMessage<PACKET_TYPE_WORLD_TAG_STRING> {};
struct TutorialGetRequestPacket : EmptyMessage<PACKET_TYPE_TUTORIAL_GET> {};

struct TutorialClearRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_TUTORIAL_CLEAR;
  int32_t tutorial_id = 0;
  void Fields(Wire& w);
};

struct TutorialSpecialRequest {
  static constexpr auto packetId = PACKET_TYPE_TUTORIAL_SPECIAL;
  std::string command, args;
  void Fields(Wire& w);
};

struct AuthResponse {
  static constexpr auto packetId = PACKET_TYPE_AUTH;
  // Only the first and last values are written out; the others count up from 2, so
  // RESULT_MAINTENANCE is 3 and RESULT_WEB_BAN is 10. Inserting a name in the middle would shift
  // all that follow up to RESULT_WEB_BAN and break the match with the server. RESULT_OK stays at
  // 16 on its own.
  enum Result : uint8_t {
    RESULT_NOT_FOUND = 2,
    RESULT_MAINTENANCE,
    RESULT_BADTIMING,
    RESULT_INVTOKEN,
    RESULT_INV_COUNTRY,
    RESULT_FAITAL_ERROR,
    RESULT_NOT_SPECIFY,
    RESULT_BAD_SERVER_GROUP,
    RESULT_WEB_BAN,
    RESULT_OK = 16
  };
  // Stored as a plain byte rather than as Result, so a value without an enumerator can be kept
  // too. The initial 0 is such a value: a response that was not filled in equals neither RESULT_OK
  // nor a named error.
  uint8_t inResult = 0, inBanLevelNo = 0;
  bool gmFlag = false, isBanAccountMove = false;
  int32_t banLostHour = 0, banTradeLostHour = 0;
  DateTime banStartTime;
  // A separate 32-bit member, not a copy of the one-byte inBanLevelNo above; take care which of
  // the two a check reads.
  int32_t banLevel = 0;
  // These two times are strings, unlike banStartTime, so they cannot be compared with a DateTime
  // without being parsed first.
  std::string accountCreateTime, tosAgreeTime;
  bool isInspection = false;
  void Fields(Wire& w);
};

struct UniqIdExistsResponse {
  static constexpr auto packetId = PACKET_TYPE_UNIQ_ID_EXISTS;
  ServerApiResult inResult{};
  void Fields(Wire& w);
};

// Check is_found before using the address: in a default-constructed response it is false, lobby_ip
// is empty and lobby_port is 0.
struct UniqueIdGetWorldLobbyResponse {
  static constexpr auto packetId = PACKET_TYPE_UNIQUE_ID_GET_WORLD_LOBBY;
  bool is_found = false;
  int32_t server_group_no = 0;
  std::string lobby_ip;
  int32_t lobby_port = 0;
  void Fields(Wire& w);
};

// Accounts and characters are two flat lists instead of nested ones. A character refers to its
// account through accountNo, so an account number can be listed without any character.
struct AccountListResponse {
  static constexpr auto packetId = PACKET_TYPE_ACCOUNT_LIST;
  struct CharacterData {
    int32_t accountNo = 0, no = 0;
    std::string name;
    int32_t lv = 0, job = 0;
  };
  ServerApiResult inResult{};
  std::vector<int32_t> accountNos;
  std::vector<CharacterData> characters;
  void Fields(Wire& w);
};

struct ChrListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHRLIST;
  struct LoginCharacterInfo {
    int32_t inCharaNo = 0;
    std::string inCharaName;
    uint8_t inGender = 0;
    uint16_t inHairStyle = 0;
    uint8_t inHairColor = 0, inSkinColor = 0;
    int32_t inJobNo = 0;
    uint8_t inCountryNo = 0;
    int16_t inLv = 0;
    int32_t inFieldNo = 0;
    bool need_rename = false;
    int32_t wvw_clone_player_no = 0;
    HairBodyColorInfo hair_body_colorinfo;
  };
  uint8_t inChrMax = 0;  ///< slots for characters
  std::vector<LoginCharacterInfo> inCharaInfo;
  int32_t inLastLoginCharacterNo = 0;

  // Derived from the list rather than stored, so the count cannot drift from the entries. With
  // inChrMax 5 and three entries it gives 3, which leaves two slots; an empty list gives 0. The
  // cast avoids mixing signed and unsigned numbers in such a subtraction.
  int32_t inChrNum() const { return static_cast<int32_t>(inCharaInfo.size()); }
  void Fields(Wire& w);
};

/// The character that was chosen to enter the game.
struct PlayerInfo {
  int32_t PlayerNo = 0, JobNo = 0;
  uint8_t CountryNumber = 0;
  int16_t Lv = 0;
  int32_t mapNo = 0;
  ChrAvatar2ResponsePacket charaAvatar2Info;

  void SetInfo(const ChrListResponsePacket::LoginCharacterInfo& info);
  // Replaces the whole look, including the name and the character number inside it, but leaves
  // PlayerNo, JobNo, Lv and mapNo as they were. The caller has to pass the look of the same
  // character, since nothing here compares the numbers.
  void SetInfo(const ChrAvatar2ResponsePacket& look) { charaAvatar2Info = look; }
  // The name lives only in the stored look, so it changes whenever charaAvatar2Info is replaced.
  // The result is a reference into this object: copy it if it has to outlive the object or the
  // next SetInfo.
  const std::string& CharaName() const { return charaAvatar2Info.inName; }
};

struct ChrAddResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHRADD;
  // The failures count up from 0 and success is 16, so the value-initialised inResult reads as
  // FAILED until an answer fills it in. Test for SUCCESS, not for a nonzero value: NAME_EXIST is
  // 2.
  enum ChrAddResult : uint8_t { FAILED, NAME_FAILED, NAME_EXIST, SUCCESS = 16 };
  ChrAddResult inResult{};
  int32_t characterNo = 0;
  void Fields(Wire& w);
};

struct CharaDelResponse {
  static constexpr auto packetId = PACKET_TYPE_CHRDEL;
  // As with ChrAddResult, 0 is the failure and 16 the success, so a result that was never filled
  // in does not pass for a deletion.
  enum PacketResult : uint8_t { PACKET_RES_NG, PACKET_RES_OK = 16 };
  PacketResult result{};
  void Fields(Wire& w);
};

struct DeleteChrListResponse {
  static constexpr auto packetId = PACKET_TYPE_DELETE_CHARACTER_LIST;
  // The avatar members are spelled exactly as IAvatarPacket::SetAvatar reads them, from
  // avatarHead_no to avatarAccessoryH_no, so that template accepts this type. Renaming one would
  // stop such a call from compiling. The colours of the parts come from the base class.
  struct DeleteCharacterInfo : AvatarPartColors {
    int32_t number = 0;
    std::string name;
    int32_t level = 0, feature_no = 0, reincarnationCount = 0, sex_no = 0, face_no = 0, hair_no = 0;
    int32_t tops_no = 0, bottoms_no = 0, body_color_no = 0, hair_color_no = 0;
    int32_t rightweapon_no = 0, leftweapon_no = 0, head_no = 0;
    int32_t avatarHead_no = 0, avatarTops_no = 0, avatarBottoms_no = 0;
    int32_t avatarRightweapon_no = 0, avatarLeftweapon_no = 0;
    int32_t avatarAccessoryA_no = 0, avatarAccessoryB_no = 0, avatarAccessoryCapacity = 0;
    int32_t avatarAccessoryC_no = 0, avatarAccessoryD_no = 0, avatarAccessoryE_no = 0;
    int32_t avatarAccessoryF_no = 0, avatarAccessoryG_no = 0, avatarAccessoryH_no = 0;
    bool avatarAccessoryEAvailable = false, avatarAccessoryFAvailable = false;
    bool avatarAccessoryGAvailable = false, avatarAccessoryHAvailable = false;
    HairBodyColorInfo hair_body_colorinfo;
    operator IAvatarPacket() const;
  };
  int32_t characterMax = 0, characterEnableNum = 0;
  std::vector<DeleteCharacterInfo> characters;
  void Fields(Wire& w);
};

struct DeleteChrResurrectionResponse {
  static constexpr auto packetId = PACKET_TYPE_DELETE_CHARACTER_RESURRECTION;
  // Starts as an explicit failure, whereas the other ServerApiResult members here start
  // value-initialised.
  ServerApiResult result = GAMEAPIRESULT_FAIL;
  void Fields(Wire& w);
};

struct AccountDailyCharacterDeleteCountResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ACCOUNT_CHARACTER_DELETE_COUNT;
  int32_t count = 0, remain_count = 0;
  void Fields(Wire& w);
};

struct AccountEmotionListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_EMOTION_LIST;
  std::vector<int32_t> emotion_id;
  void Fields(Wire& w);
};

struct CanChangeNameResponse {
  static constexpr auto packetId = PACKET_TYPE_CAN_CHANGE_NAME;
  ServerApiResult result{};
  int32_t rest_sec = 0;
  void Fields(Wire& w);
};

struct ChangeNameByItemResponse {
  static constexpr auto packetId = PACKET_TYPE_CHANGE_NAME_BY_ITEM;
  ServerApiResult result{};
  int32_t rest_sec = 0;
  void Fields(Wire& w);
};

struct ChangeNameGetHistoryResponse {
  static constexpr auto packetId = PACKET_TYPE_CHANGE_NAME_GET_HISTORY;
  struct NameHistory {
    int32_t timestamp = 0;
    std::string old_name, new_name;
  };
  std::vector<NameHistory> name_histroy;
  void Fields(Wire& w);
};

struct ChrGenderChangeResponse {
  static constexpr auto packetId = PACKET_TYPE_CHANGE_GENDER_BY_ITEM;
  ServerApiResult result{};
  // Face and hair come along with the new gender, so all three should be taken over together
  // rather than the gender alone.
  uint8_t gender = 0, face_type = 0;
  int16_t hair_type = 0;
  void Fields(Wire& w);
};

struct TosAgreeResponsePacket : OnlyResult<PACKET_TYPE_TOS_AGREE> {};

struct ComeBackCheckResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_COMEBACK_CHECK;
  ServerApiResult result{};
  std::string message;
  void Fields(Wire& w);
};

struct MigrationResponse : OnlyResult<PACKET_TYPE_MIGRATION> {};

struct WorldTagStringRespons {
  static constexpr auto packetId = PACKET_TYPE_WORLD_TAG_STRING;
  ServerApiResult result{};
  std::string tag;
  void Fields(Wire& w);
};

struct TutorialGetResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TUTORIAL_GET;
  ServerApiResult result{};
  std::vector<int32_t> completed_tutorial_id_array;
  void Fields(Wire& w);
};

// Carries the tutorial's id next to the result, so the answer can be handled without remembering
// which request it belongs to.
struct TutorialClearResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TUTORIAL_CLEAR;
  ServerApiResult result{};
  int32_t tutorial_id = 0;
  void Fields(Wire& w);
};

struct TutorialSpecialResponsePacket : OnlyResult<PACKET_TYPE_TUTORIAL_SPECIAL> {};
