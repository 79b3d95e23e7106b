/*
 * Declares the batch of commands a server message carries about one character, as one small struct
 * per command and a variant that can hold any of them. Every known command has a compile-time key
 * that tells it apart and a Fields method that passes its values through a Wire.
 * CommandBinaryPacket collects the variants in a vector, so one message can mix kinds and keep
 * them in order. Command_UNKNOWN stands for keys that none of the other structs claims.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/SeatNo.h"

// Numbers the message as a whole. The int16_t keys below are a separate numbering, so packet 21
// has nothing to do with Command_indicateTreasureLocation, whose key is also 21.
constexpr PacketType PACKET_TYPE_COMMAND_BIN{21};

void RegisterBinaryCommandMessages(PacketRegistry& registry);

// What the server does to a character. `SessionNo` says nothing; the whole batch is about one character.

struct Command_sp_costAdd {
  static constexpr int16_t key = 1;
  int32_t SessionNo = 0, AddSp = 0;
  void Fields(Wire& w);
};

// Has the same shape as Command_sp_costAdd but a float value, so the key must settle which struct
// is used before the value is read: the four bytes of 1.0f taken as an int32_t would give
// 1065353216.
struct Command_sp_costAdd_rate {
  static constexpr int16_t key = 2;
  int32_t SessionNo = 0;
  float AddSpRate = 0;
  void Fields(Wire& w);
};

struct Command_set_rollong_bonus {
  static constexpr int16_t key = 3;
  int32_t SessionNo = 0;
  float RollongBonus = 0;
  void Fields(Wire& w);
};

struct Command_set_rollong_penalty {
  static constexpr int16_t key = 4;
  int32_t SessionNo = 0;
  float RollongPenalty = 0;
  void Fields(Wire& w);
};

struct Command_setExtendAuto {
  static constexpr int16_t key = 5;
  int32_t SessionNo = 0, BuffExtendAuto = 0;
  void Fields(Wire& w);
};

struct Command_setBaseMoveSpeed {
  static constexpr int16_t key = 6;
  int32_t SessionNo = 0;
  float PassiveMoveSpeedRate = 0;
  void Fields(Wire& w);
};

struct Command_setMoveSpeed {
  static constexpr int16_t key = 7;
  int32_t SessionNo = 0;
  float MoveSpeedRate = 0;
  void Fields(Wire& w);
};

struct Command_setAttackSpeed {
  static constexpr int16_t key = 8;
  int32_t SessionNo = 0;
  float AttackSpeed = 0;
  void Fields(Wire& w);
};

// No value comes with this command or with Command_setChargeSpeed: Fields is empty and passes
// nothing through the Wire, yet it must exist so that generic code can call it on every
// alternative.
struct Command_setCastSpeed {
  static constexpr int16_t key = 9;
  void Fields(Wire&) {}
};

struct Command_setChargeSpeed {
  static constexpr int16_t key = 10;
  void Fields(Wire&) {}
};

struct Command_setCoolSpeed {
  static constexpr int16_t key = 11;
  int32_t SessionNo = 0;
  float CoolSpeed = 0;
  void Fields(Wire& w);
};

struct Command_setRangeRate {
  static constexpr int16_t key = 12;
  int32_t SessionNo = 0;
  float RangeRate = 0;
  void Fields(Wire& w);
};

struct Command_setAvatarScale {
  static constexpr int16_t key = 13;
  int32_t SessionNo = 0;
  float AvatarScale = 0;
  void Fields(Wire& w);
};

// Carries no SessionNo, so buff_index is its first value. Key 14 just before it and key 16 just
// after it have no struct here.
struct Command_setBuff {
  static constexpr int16_t key = 15;
  int32_t buff_index = 0, status_type = 0;
  float status_value = 0, time_sec = 0;
  void Fields(Wire& w);
};

struct Command_setInteractSpeed {
  static constexpr int16_t key = 17;
  int32_t SessionNo = 0;
  float InteractSpeed = 0;
  void Fields(Wire& w);
};

// The time is a whole int32_t here but a float in Command_setBuff, so the two cannot share code
// that reads time_sec.
struct Command_setOneHitKill {
  static constexpr int16_t key = 18;
  int32_t time_sec = 0;
  void Fields(Wire& w);
};

struct Command_setCollisionRate {
  static constexpr int16_t key = 19;
  int32_t SessionNo = 0;
  float CollisionRate = 0;
  void Fields(Wire& w);
};

struct Command_setBulletNum {
  static constexpr int16_t key = 20;
  int32_t SessionNo = 0, BulletNum = 0;
  void Fields(Wire& w);
};

struct Command_indicateTreasureLocation {
  static constexpr int16_t key = 21;
  int32_t object_id = 0;
  void Fields(Wire& w);
};

struct Command_knockback {
  static constexpr int16_t key = 22;
  Vector3 dir;
  void Fields(Wire& w);
};

struct Command_add_d_exp {
  static constexpr int16_t key = 23;
  int32_t add_d_exp = 0;
  void Fields(Wire& w);
};

// Same layout as Command_knockback, a single Vector3, but declared as a position and not a
// direction. Only the key separates them.
struct Command_knockback_pos {
  static constexpr int16_t key = 24;
  Vector3 pos;
  void Fields(Wire& w);
};

struct Command_setRageMode {
  static constexpr int16_t key = 25;
  bool in_rage_mode = false;
  void Fields(Wire& w);
};

// This struct and the next two repeat the layout of Command_setInteractSpeed under keys 26, 27 and
// 28. They stay separate types so that a visitor can tell them apart.
struct Command_setInteractSpeed_TreasureBox {
  static constexpr int16_t key = 26;
  int32_t SessionNo = 0;
  float InteractSpeed = 0;
  void Fields(Wire& w);
};

struct Command_setInteractSpeed_Door {
  static constexpr int16_t key = 27;
  int32_t SessionNo = 0;
  float InteractSpeed = 0;
  void Fields(Wire& w);
};

struct Command_setInteractSpeed_TreasureBoxDisappearVersion {
  static constexpr int16_t key = 28;
  int32_t SessionNo = 0;
  float InteractSpeed = 0;
  void Fields(Wire& w);
};

struct Command_setReviveBonus {
  static constexpr int16_t key = 29;
  int32_t SessionNo = 0;
  float ReviveBonus = 0;
  void Fields(Wire& w);
};

struct Command_setNormalAttackMoveSpeedRate {
  static constexpr int16_t key = 30;
  float NormalAttackMoveSpeedRate = 0;
  void Fields(Wire& w);
};

struct Command_setDodgeMoveLengthRate {
  static constexpr int16_t key = 31;
  float DodgeMoveLengthRate = 0;
  void Fields(Wire& w);
};

struct Command_setHidding {
  static constexpr int16_t key = 32;
  bool is_hidding = false;
  int32_t hide_tactical_id = 0;
  void Fields(Wire& w);
};

struct Command_setSuperArmorSkill {
  static constexpr int16_t key = 33;
  bool is_super_armor_skill = false;
  void Fields(Wire& w);
};

struct Command_setShield {
  static constexpr int16_t key = 34;
  int32_t shield_count = 0;
  void Fields(Wire& w);
};

// Unlike its siblings it has a key that is an ordinary member, so it can keep a number met at run
// time, and code that uses T::key as a constant must leave this type out. It comes first in the
// variant, so a default-constructed CommandBinaryData is a Command_UNKNOWN with key 0. Do not use
// the variant index as the key: they agree up to 13, but key 15 sits at index 14 and key 34 at
// index 32.
struct Command_UNKNOWN {
  int16_t key = 0;
  void Fields(Wire&) {}
};

using CommandBinaryData = std::variant<
    Command_UNKNOWN, Command_sp_costAdd, Command_sp_costAdd_rate, Command_set_rollong_bonus,
    Command_set_rollong_penalty, Command_setExtendAuto, Command_setBaseMoveSpeed, Command_setMoveSpeed,
    Command_setAttackSpeed, Command_setCastSpeed, Command_setChargeSpeed, Command_setCoolSpeed, Command_setRangeRate,
    Command_setAvatarScale, Command_setBuff, Command_setInteractSpeed, Command_setOneHitKill, Command_setCollisionRate,
    Command_setBulletNum, Command_indicateTreasureLocation, Command_knockback, Command_add_d_exp, Command_knockback_pos,
    Command_setRageMode, Command_setInteractSpeed_TreasureBox, Command_setInteractSpeed_Door,
    Command_setInteractSpeed_TreasureBoxDisappearVersion, Command_setReviveBonus, Command_setNormalAttackMoveSpeedRate,
    Command_setDodgeMoveLengthRate, Command_setHidding, Command_setSuperArmorSkill, Command_setShield>;

/// Commands for the character on one seat.
struct CommandBinaryPacket {
  static constexpr auto packetId = PACKET_TYPE_COMMAND_BIN;
  std::vector<CommandBinaryData> commands;
  SeatNo session_no;
  void Fields(Wire& w);
};
