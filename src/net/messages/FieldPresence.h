#pragma once
#include "net/messages/Avatar.h"
#include "net/messages/BattleRoyalRecords.h"
#include "types/MapApiResult.h"
#include "types/TeamType.h"

constexpr PacketType PACKET_TYPE_CHANNEL_CHANGE{12}, PACKET_TYPE_PORTAL_SPAWN{25}, PACKET_TYPE_PORTALTOUCH{26},
    PACKET_TYPE_CHRINFO_LIGHT{32}, PACKET_TYPE_MOVE_DETAIL{40}, PACKET_TYPE_MOVE_DIR_Y{49},
    PACKET_TYPE_MOVE_POS_SHORT{50}, PACKET_TYPE_SYSMSG{51}, PACKET_TYPE_MOVE_LIGHT{52}, PACKET_TYPE_MOB_POP{53},
    PACKET_TYPE_MOBINFO{55}, PACKET_TYPE_FORCE_CLIENT_SHOW_SESSION{65}, PACKET_TYPE_MOBFIELDIN{131},
    PACKET_TYPE_MOBFIELDOUT{133}, PACKET_TYPE_MOBFIELDCHANGE{134}, PACKET_TYPE_MOBFIELD_DEADRETURN{140},
    PACKET_TYPE_MOBFIELD_INFO{141}, PACKET_TYPE_MAP_NEAR_SESSION{173}, PACKET_TYPE_FORCE_ENEMY_REMOVE{368},
    PACKET_TYPE_TEAM_TYPE_CHANGE_NOTIFY{1796}, PACKET_TYPE_CHARA_INFO_RELOAD_NOTIFY{1797},
    PACKET_TYPE_FORCE_WARP{32818}, PACKET_TYPE_EXTENDFIELDINFO{552960};

void RegisterFieldPresenceMessages(PacketRegistry& registry);

/// One channel of a field.
struct MobfieldInfo {
  int32_t field_no = 0, channel = 0, connection_status_percent = 0;
};

/// How a change of place is shown; many messages end with it.
struct DisplayFlags {
  bool ignore_range = false, force_prefer = false;
  void Flags(Wire& w);
};

struct MobfieldInRequest {
  static constexpr auto packetId = PACKET_TYPE_MOBFIELDIN;
  bool joinParty = false, isLogin = false;
  int32_t world_channel = 0, character_no = 0, character_room_no = 0;
  bool isRedirect = false;
  void Fields(Wire& w);
};

struct MobfieldOutRequest : EmptyMessage<PACKET_TYPE_MOBFIELDOUT> {};

struct MobfieldDeadReturnRequest {
  static constexpr auto packetId = PACKET_TYPE_MOBFIELD_DEADRETURN;
  bool force_entrance = false;
  void Fields(Wire& w);
};

struct MobfieldInfoRequest {
  static constexpr auto packetId = PACKET_TYPE_MOBFIELD_INFO;
  int32_t field_no = 0;  ///< 0 for the one that the player is on
  void Fields(Wire& w);
};

struct ChannelChangeRequest : EmptyMessage<PACKET_TYPE_CHANNEL_CHANGE> {};

struct ChrInfoRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHRINFO_LIGHT;
  SeatNo outSeatNumber;
  void Fields(Wire& w);
};

struct MoveDetailRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_MOVE_DETAIL;
  Vector3 pos;
  Vector3 rot;  ///< the direction
  void Fields(Wire& w);
};

struct PortalTouchRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PORTALTOUCH;
  Vector3 pos;
  int32_t m_field_no = 0, m_entrance_no = 0;
  void Fields(Wire& w);
};

struct NearCharacterInfoRequest : EmptyMessage<PACKET_TYPE_MAP_NEAR_SESSION> {};

/// What stands on a field besides its characters.
struct ExtendFieldInfoPacket {
  static constexpr auto packetId = PACKET_TYPE_EXTENDFIELDINFO;
  struct PortalInfo {
    int32_t portal_id = 0;
    Vector3 pos;
    int32_t field_no = 0;
  };
  std::vector<PortalInfo> portalInfoS;
  std::vector<int32_t> mob_idS;
  void Fields(Wire& w);
};

struct MobfieldInResponse : ExtendFieldInfoPacket {
  static constexpr auto packetId = PACKET_TYPE_MOBFIELDIN;
  MapApiResult inResult{};
  int32_t inCharacterNumber = 0;
  SeatNo inSeatNumber;
  int32_t inFieldNumber = 0;
  int32_t inFieldGeometryNumber = 0;
  Vector3 inPos, inRot;
  std::optional<int32_t> maxRandomFloor, maxRandomFloor2, in_world_channel, startMobSeatNo;
  int32_t etcAttrFlags = 0;
  bool isEnableHomeReturnIcon = false;
  // Where to go instead, when the field is served elsewhere.
  int32_t inPort = 0;
  std::string inHost;
  void Fields(Wire& w);
};

struct MobfieldOutResponse {
  static constexpr auto packetId = PACKET_TYPE_MOBFIELDOUT;
  SeatNo seatId;
  void Fields(Wire& w);
};

struct MobfieldChangeResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MOBFIELDCHANGE;
  std::string inIpAddress;
  int32_t inPortNo = 0, mapNo = 0, charactor_room_no = 0;
  void Fields(Wire& w);
};

struct MobfieldDeadReturnResponse : OnlyResult<PACKET_TYPE_MOBFIELD_DEADRETURN> {};

struct MobfieldInfoRespons {
  static constexpr auto packetId = PACKET_TYPE_MOBFIELD_INFO;
  std::vector<MobfieldInfo> infoS;
  void Fields(Wire& w);
};

struct ChrInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHRINFO_LIGHT;
  SeatNo inSeatNumber;
  std::string inCharaName;
  uint8_t inPhysicsNo = 0, inHairColor = 0, inBodyColor = 0;
  int32_t inProfession = 0, inPlayerNo = 0, level = 0, guild_no = 0;
  std::string guild_name;
  TeamType teamType{};
  float base_chargeSpeed = 0;
  int32_t hp_rate_100 = 0, eventstaff_type = 0, alli_no = 0;
  float move_speed_rate = 0;
  uint16_t inHairStyle = 0;
  int32_t wvw_rank = 0;
  uint8_t autorun_status = 0;
  int32_t lastNiceRankingWinnersRank = 0, summoner_transform_id = 0, mount_id = 0;
  bool isLevelMaxBonus = false;
  DateTime join_date;
  int32_t lastNormalEquipSetNo = 0, lastAvatarEquipSetNo = 0;
  uint8_t equipElementTypeLv11Over = 0;  ///< an element
  int32_t soloRankingTrophyId = 0, d_level = 0;
  HairBodyColorInfo hair_body_colorinfo;
  int32_t super_armor_count = 0, hide_tactical_id = 0, title_id_adjective = 0, title_id_noun = 0, standby_pose_id = 0;
  PvPvEBattleRoyalArcanaInfo arcana_info;
  int32_t arena_lose_emotion_id = 0, arena_win_emotion_id = 0;
  void Fields(Wire& w);
};

struct ChrInfoReloadNotifyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHARA_INFO_RELOAD_NOTIFY;
  SeatNo seatId;
  void Fields(Wire& w);
};

struct MobInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MOBINFO;
  SeatNo inSeatNumber;
  int32_t inMonsterNumber = 0;
  float moveSpeed = 1, attackSpeed = 1, castSpeed = 1;
  TeamType teamType{};
  int32_t hp_rate_100 = 0;
  int32_t level = 0;
  bool is_in_rage_mode = false;
  SeatNo playerSummonerSeatNo;
  int32_t playerSummonerCharaNo = 0, fieldMobStatusNo = 0;
  void Fields(Wire& w);
};

struct MobPopEventPacket : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_MOB_POP;
  SeatNo inSeatNumber;
  Vector3 inPos;
  float inRotY = 0;
  void Fields(Wire& w);
};

struct MoveDetailResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MOVE_DETAIL;
  SeatNo inSeatNumber;
  Vector3 inPos, inRot;
  void Fields(Wire& w);
};

struct MovePosShortResponsePacket : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_MOVE_POS_SHORT;
  SeatNo inSeatNumber;
  Vector3 pos;
  void Fields(Wire& w);
};

struct MoveDirResponsePacket : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_MOVE_DIR_Y;
  SeatNo inSeatNumber;
  float inRotY = 0;
  void Fields(Wire& w);
};

struct MoveLightResponsePacket : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_MOVE_LIGHT;
  SeatNo inSeatNumber;
  Vector3 inPos;
  float inRotY = 0;
  float inRotX = 0;
  void Fields(Wire& w);
};

struct ForceWarpResponsePacket : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_FORCE_WARP;
  SeatNo inSeatNumber;
  Vector3 inPos;
  void Fields(Wire& w);
};

struct PortalTouchResposePacket {
  static constexpr auto packetId = PACKET_TYPE_PORTALTOUCH;
  uint8_t inResult = 0;
  void Fields(Wire& w);
};

struct PortalSpawnResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PORTAL_SPAWN;
  float inX = 0, inY = 0, inZ = 0;
  void Fields(Wire& w);
};

struct NearCharacterInfoResponse {
  static constexpr auto packetId = PACKET_TYPE_MAP_NEAR_SESSION;
  struct NearCharacterInfo {
    std::string name;
    int32_t player_no = 0;
    SeatNo seat_no;
    int32_t level = 0, job_no = 0;
    bool is_logined = false;
    DateTime login_date;
    uint8_t autohunt_flag = 0;
    std::string message, cdn_dir;
  };
  std::vector<NearCharacterInfo> infoS;
  void Fields(Wire& w);
};

struct ForceShowSessionResponse : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_FORCE_CLIENT_SHOW_SESSION;
  SeatNo seatNo;
  Vector3 pos;
  void Fields(Wire& w);
};

struct ForceEnemyRemoveResponse {
  static constexpr auto packetId = PACKET_TYPE_FORCE_ENEMY_REMOVE;
  SeatNo seatNo;
  void Fields(Wire& w);
};

struct TeamTypeChangeNotifyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TEAM_TYPE_CHANGE_NOTIFY;
  SeatNo seatNo;
  TeamType teamType{};
  void Fields(Wire& w);
};

struct SysMsgResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_SYSMSG;
  int8_t inMessageType = 0;
  std::string inMessage;
  void Fields(Wire& w);
};
