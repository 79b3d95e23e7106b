/*
 * Holds the data of the combat messages: hits, skills, movement, emotions, mounts, traps and
 * conditions. Requests and responses for the same action share a PacketType but are separate
 * structs, as their layouts differ. Each message ties itself to its number through packetId or a
 * base template, and its Fields method passes the members to a Wire in wire order, which is not
 * the order of declaration. Responses that inherit DisplayFlags get further fields from that base.
 * Defaults matter, since an optional field that a message leaves out keeps the value given here.
 */
#pragma once
#include "net/messages/FieldPresence.h"

// Most of these numbers serve a request and a response alike, such as 68 for
// CastSpellRequestPacket and CastSpellResponsePacket. Others go one way only: 42 is just a request
// and 43 just a response.
constexpr PacketType PACKET_TYPE_LONGTIMESKILLINFO{36}, PACKET_TYPE_ADJUSTMOVE{38}, PACKET_TYPE_HITDEFENSE{41},
    PACKET_TYPE_HITATTACK{42}, PACKET_TYPE_HITSKILL{43}, PACKET_TYPE_HIT_THIRDATTACK_KBN{46}, PACKET_TYPE_TRAP_KBN{47},
    PACKET_TYPE_JUMP{64}, PACKET_TYPE_ROLLING{67}, PACKET_TYPE_CASTSPELL{68}, PACKET_TYPE_INVOKESKILL{69},
    PACKET_TYPE_CHRCOND{72}, PACKET_TYPE_EMOTION_KBN{202}, PACKET_TYPE_INVOKESKILL_WITH_DIRECTION{1281},
    PACKET_TYPE_TRANSFORM_SKILL_NOTIFY{2448}, PACKET_TYPE_CANCEL_TRANSFORM_NOTIFY{2449}, PACKET_TYPE_MOUNT_START{4625},
    PACKET_TYPE_MOUNT_END{4626}, PACKET_TYPE_TACTICAL_ITEM_CANCEL{12625}, PACKET_TYPE_HIT_SUMMON{32816},
    PACKET_TYPE_ATTACK_SUMMON{32819};

void RegisterCombatMessages(PacketRegistry& registry);

/// A skill that goes on for a while at its place.
struct LongTimeSkillInfo {
  int32_t skillElemId = 0;
  // Not sent as it stands: LongTimeSkillInfoPacket transmits the whole seconds left and rebuilds
  // this from the reader's own clock, so it may be off by up to half a second.
  float endTime = 0;  ///< in real time since the start
  Vector3 pos;
};

// One trap as TrapInfoResponsePacket delivers it. Its data arrives in up to three passes over the
// list, so owner_seatId and ownerTargetPostSelected are final only once the whole message has been
// read.
struct TrapInfo {
  int32_t trap_uid = 0;
  TeamType owner_teamType{};
  SeatNo owner_seatId;
  Vector3 position;
  // Rebuilt on reading from the wait that was sent, so it can be compared with the local
  // frameClock.realTime. It may lie in the past.
  float invokeStartTime = 0;  ///< in real time since the start
  int32_t skill_id = 0;
  bool ownerTargetPostSelected = false;
};

/// How long each condition of a character still lasts, in seconds.
struct ConditionInfo {
  // A block on a single skill, with its own time left; the other conditions apply to the character
  // as a whole and need just one number.
  struct RestrictSkillInfo {
    int32_t skillItemNo = 0;
    float restTime = 0;
  };
  // These are the times left as of the message, not end times. Nothing in this struct counts them
  // down, so whoever keeps a ConditionInfo has to account for the time passed since.
  float stun_restTime = 0, poison_restTime = 0, sleep_restTime = 0, sick_restTime = 0, burn_restTime = 0;
  float freeze_restTime = 0, paralyze_restTime = 0, resistcond_restTime = 0;
  std::vector<RestrictSkillInfo> restrictSkills;
  float antiHeal_restTime = 0, frostbite_restTime = 0, onDamage_restTime = 0, bleed_restTime = 0;
  float silence_restTime = 0, petrify_restTime = 0, stop_restTime = 0, shock_restTime = 0, blind_restTime = 0;
  float flash_restTime = 0, detain_restTime = 0, confuse_restTime = 0, fear_restTime = 0, curse_restTime = 0;
  float restrictDash_restTime = 0, gutsStandby_restTime = 0, gutsRun_restTime = 0;

  // True as soon as one skill has time left. Entries that all stand at 0 do not count as sealed,
  // and neither does an empty list.
  bool is_sealed_skill() const { return longest_restrict_skill_rest_time() > 0; }
  float longest_restrict_skill_rest_time() const;
};

// Hits that the client saw. The number of the hit area travels twice, first only its low half.

struct HitAttackRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_HITATTACK;
  int32_t skill_no = 0;
  // Needs all 64 bits: the first copy on the wire has only the low half, and the full number
  // follows at the end of the message.
  int64_t out_hitAraeNo = 0;
  SeatNo out_defenderSeatNumber;
  float out_length = 0;
  Vector3 hit_pos, col_angle;
  int32_t partNumber = 0;
  void Fields(Wire& w);
};

// Same members as HitAttackRequestPacket except for partNumber, under its own number.
struct HitDefenseRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_HITDEFENSE;
  int32_t skill_no = 0;
  int64_t out_hitAraeNo = 0;
  SeatNo out_defenderSeatNumber;
  float out_length = 0;
  Vector3 hit_pos, col_angle;
  void Fields(Wire& w);
};

// Names the attacker as well as the defender, which HitAttackRequestPacket does not.
struct SummonAttackRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ATTACK_SUMMON;
  int32_t skill_no = 0;
  int64_t out_hitAraeNo = 0;
  SeatNo attackerSeatNumber, out_defenderSeatNumber;
  float out_length = 0;
  Vector3 hit_pos, col_angle;
  int32_t partNumber = 0;
  void Fields(Wire& w);
};

// Has the same two seats as SummonAttackRequestPacket, but its Fields sends the defender's in one
// piece.
struct SummonHitRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_HIT_SUMMON;
  int32_t skill_no = 0;
  int64_t out_hitAraeNo = 0;
  SeatNo attackerSeatNumber, out_defenderSeatNumber;
  float out_length = 0;
  Vector3 hit_pos, col_angle;
  void Fields(Wire& w);
};

struct ThirdAttackRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_HIT_THIRDATTACK_KBN;
  int32_t skill_no = 0;
  int64_t out_hitAraeNo = 0;
  // The attacker's seat is spelled with one t here, unlike in the summon requests.
  SeatNo atackerSeatNumber, out_defenderSeatNumber;
  float out_length = 0;
  Vector3 hit_pos, col_angle;
  void Fields(Wire& w);
};

struct CastSpellRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CASTSPELL;
  int32_t outSkillNo = 0;
  float outTargetX = 0, outTargetY = 0, outTargetZ = 0, outX = 0, outY = 0, outZ = 0;
  // Starts as true, while the InvokeSkill requests and the responses start it as false; a sender
  // that does not set it sends true.
  bool targetPostSelected = true;
  void Fields(Wire& w);
};

// Takes over data and layout. The packetId here hides the inherited one; without it the message
// would go out under the number of CastSpellRequestPacket.
struct AdjustMoveRequestPacket : CastSpellRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ADJUSTMOVE;
};

// Its Fields also sends the current time in milliseconds, which has no member here because it is
// computed at that moment.
struct InvokeSkillRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_INVOKESKILL;
  int32_t outSkillNo = 0;
  Vector3 outTarget;
  float outX = 0, outY = 0, outZ = 0;
  bool targetPostSelected = false;
  int64_t use_item_unique_no = 0;
  void Fields(Wire& w);
};

// Similar to InvokeSkillRequestPacket, but ends in a direction where that one has the time and
// use_item_unique_no.
struct InvokeSkillWithDirectionRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_INVOKESKILL_WITH_DIRECTION;
  int32_t outSkillNo = 0;
  Vector3 outTarget;
  float outX = 0, outY = 0, outZ = 0;
  bool targetPostSelected = false;
  Vector3 direction;
  void Fields(Wire& w);
};

struct JumpRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_JUMP;
  float outInputH = 0, outInputV = 0, x_ = 0, y_ = 0, z_ = 0;
  void Fields(Wire& w);
};

struct RollingRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ROLLING;
  float outRotationX = 0, outRotationY = 0, outRotationZ = 0, outPositionX = 0, outPositionY = 0, outPositionZ = 0;
  void Fields(Wire& w);
};

struct EmotionRequest {
  static constexpr auto packetId = PACKET_TYPE_EMOTION_KBN;
  int32_t emotion_no = 0;
  bool is_loop = false;
  int32_t random_value = 0;
  void Fields(Wire& w);
};

struct TacticalItemCancelRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_TACTICAL_ITEM_CANCEL;
  // Fixed to int32_t because the value travels as a 32-bit number. The entries run from 0 to 4: a
  // fresh request holds Invalid, and Max is one past the last real type, so it is a bound and not
  // a type to send.
  enum TacticalItemType : int32_t {
    TacticalItemType_Invalid,
    TacticalItemType_Transform,
    TacticalItemType_Shield,
    TacticalItemType_Hide,
    TacticalItemType_Max
  };
  TacticalItemType type{};
  void Fields(Wire& w);
};

struct MountStartRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_MOUNT_START;
  int32_t id = 0;
  void Fields(Wire& w);
};

struct MountEndRequestPacket : EmptyMessage<PACKET_TYPE_MOUNT_END> {};

struct CastSpellResponsePacket : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_CASTSPELL;
  SeatNo inSeatNumber;
  int32_t inSkillID = 0;
  float inTargetX = 0, inTargetY = 0, inTargetZ = 0, inX = 0, inY = 0, inZ = 0;
  bool targetPostSelected = false;
  void Fields(Wire& w);
};

// Reuses the whole body of the spell response, display flags included, and replaces only the
// number.
struct AdjustMoveResponsePacket : CastSpellResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ADJUSTMOVE;
};

// What both skill responses have in common. It has no packetId, so it is a base and not a message.
struct InvokedSkill {
  SeatNo inSeatNumber;
  int32_t inSkillID = 0;
  Vector3 inTarget, inPos;
  bool targetPostSelected = false;
  void Fields(Wire& w);
};

// Both bases contribute to the wire, so it needs its own Fields to run the skill part first and
// the flags after it.
struct InvokeSkillResponsePacket : InvokedSkill, DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_INVOKESKILL;
  void Fields(Wire& w);
};

// Unlike InvokeSkillResponsePacket it has no DisplayFlags; an optional direction takes their
// place.
struct InvokeSkillWithDirectionResponsePacket : InvokedSkill {
  static constexpr auto packetId = PACKET_TYPE_INVOKESKILL_WITH_DIRECTION;
  Vector3 direction;
  void Fields(Wire& w);
};

struct JumpResponsePacket : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_JUMP;
  SeatNo inSeatNumber;
  float inInputH = 0, inInputV = 0, inX = 0, inY = 0, inZ = 0;
  void Fields(Wire& w);
};

struct RollingResponsePacket : DisplayFlags {
  static constexpr auto packetId = PACKET_TYPE_ROLLING;
  SeatNo inSeatNumber;
  float inRotationX = 0, inRotationY = 0, inRotationZ = 0, inX = 0, inY = 0, inZ = 0;
  void Fields(Wire& w);
};

struct HitSkillResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_HITSKILL;
  SeatNo inHitSeatNumber;
  int64_t inHitAreaNo = 0;
  int32_t inDamage = 0;  ///< below 0 it heals
  uint8_t inHitHpPercent = 0;
  // Damage is shown unless the message says otherwise.
  bool criticaled = false, viewDamage = true;
  uint8_t atkElementNo = 0, defElementNo = 0;
  SeatNo res_owner_seat_no;
  // These two and blocked are optional at the end of the message, so 0 and false can also mean
  // that they were not sent.
  uint8_t hit_attribute_type = 0, hit_damage_type = 0;
  bool blocked = false;
  void Fields(Wire& w);
};

struct LongTimeSkillInfoPacket {
  static constexpr auto packetId = PACKET_TYPE_LONGTIMESKILLINFO;
  SeatNo seatNo;
  std::vector<LongTimeSkillInfo> infoS;
  void Fields(Wire& w);
};

struct CharConditionPacket {
  static constexpr auto packetId = PACKET_TYPE_CHRCOND;
  SeatNo seatNo;
  ConditionInfo info;
  void Fields(Wire& w);
};

struct TrapInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TRAP_KBN;
  std::vector<TrapInfo> trapInfoS;
  void Fields(Wire& w);
};

struct ChrTransformResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_TRANSFORM_SKILL_NOTIFY;
  ServerApiResult result{};
  int32_t character_no = 0, transform_id = 0;
  void Fields(Wire& w);
};

// Same body as the transform message; the number alone says that the transformation ends.
struct ChrCancelTransformResponsePacket : ChrTransformResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CANCEL_TRANSFORM_NOTIFY;
};

struct EmotionResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_EMOTION_KBN;
  SeatNo seatNo;
  // Sent as one byte first and in full at the end, so numbers above 255 depend on the optional
  // tail.
  int32_t emotion_no = 0;
  bool is_loop = false;
  int32_t random_value = 0;
  void Fields(Wire& w);
};

struct TacticalItemCancelResponsePacket : OnlyResult<PACKET_TYPE_TACTICAL_ITEM_CANCEL> {};

struct MountStartResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MOUNT_START;
  ServerApiResult result{};
  // Both stay 0 if the message ends after result, so check result before using them.
  int32_t characterNo = 0, mountId = 0;
  void Fields(Wire& w);
};

struct MountEndResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MOUNT_END;
  ServerApiResult result{};
  int32_t characterNo = 0;
  void Fields(Wire& w);
};
