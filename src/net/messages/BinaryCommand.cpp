/*
 * Reads and writes a packet that bundles many small commands of different types. On the network a
 * command is a 16 bit key followed by its own fields, without a length shown here. The key
 * therefore picks the type first, and that type's Fields method then takes its data. A command
 * whose fields don't match the sender's would throw off the ones behind it.
 */
#include "net/messages/BinaryCommand.h"

#include "net/Packets.h"

void RegisterBinaryCommandMessages(PacketRegistry& registry) { registry.Responses<CommandBinaryPacket>(); }

void Command_sp_costAdd::Fields(Wire& w) { w.int32(SessionNo, AddSp); }

void Command_sp_costAdd_rate::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(AddSpRate);
}

void Command_set_rollong_bonus::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(RollongBonus);
}

void Command_set_rollong_penalty::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(RollongPenalty);
}

void Command_setExtendAuto::Fields(Wire& w) { w.int32(SessionNo, BuffExtendAuto); }

void Command_setBaseMoveSpeed::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(PassiveMoveSpeedRate);
}

void Command_setMoveSpeed::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(MoveSpeedRate);
}

void Command_setAttackSpeed::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(AttackSpeed);
}

void Command_setCoolSpeed::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(CoolSpeed);
}

void Command_setRangeRate::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(RangeRate);
}

void Command_setAvatarScale::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(AvatarScale);
}

// Names no SessionNo, unlike most commands here; the packet has a session_no of its own at its
// end.
void Command_setBuff::Fields(Wire& w) {
  w.int32(buff_index, status_type);
  w.float32(status_value, time_sec);
}

void Command_setInteractSpeed::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(InteractSpeed);
}

void Command_setOneHitKill::Fields(Wire& w) { w.int32(time_sec); }

void Command_setCollisionRate::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(CollisionRate);
}

void Command_setBulletNum::Fields(Wire& w) { w.int32(SessionNo, BulletNum); }

void Command_indicateTreasureLocation::Fields(Wire& w) { w.int32(object_id); }

void Command_knockback::Fields(Wire& w) { w.vector(dir); }

void Command_add_d_exp::Fields(Wire& w) { w.int32(add_d_exp); }

void Command_knockback_pos::Fields(Wire& w) { w.vector(pos); }

// The flag travels as a 32 bit number. Writing sends 1 or 0; reading takes 1 as true and anything
// else, such as 2, as false.
void Command_setRageMode::Fields(Wire& w) {
  int32_t mode = in_rage_mode;
  w.int32(mode);
  if (w.reading()) in_rage_mode = mode == 1;
}

void Command_setInteractSpeed_TreasureBox::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(InteractSpeed);
}

void Command_setInteractSpeed_Door::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(InteractSpeed);
}

void Command_setInteractSpeed_TreasureBoxDisappearVersion::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(InteractSpeed);
}

void Command_setReviveBonus::Fields(Wire& w) {
  w.int32(SessionNo);
  w.float32(ReviveBonus);
}

void Command_setNormalAttackMoveSpeedRate::Fields(Wire& w) { w.float32(NormalAttackMoveSpeedRate); }

void Command_setDodgeMoveLengthRate::Fields(Wire& w) { w.float32(DodgeMoveLengthRate); }

void Command_setHidding::Fields(Wire& w) { w.int32(is_hidding, hide_tactical_id); }

void Command_setSuperArmorSkill::Fields(Wire& w) { w.int32(is_super_armor_skill); }

void Command_setShield::Fields(Wire& w) { w.int32(shield_count); }

namespace {

// The pointer is never read. It is there so that the compiler can deduce the list of command types
// from the variant.
template <class... T>
CommandBinaryData Create(int16_t key, std::variant<Command_UNKNOWN, T...>*) {
  // Starts as unknown and keeps the key, so a key without a type isn't lost. The line below tries
  // each type in turn; if two had the same key, the later one would win.
  CommandBinaryData command = Command_UNKNOWN{key};
  ((key == T::key ? void(command = T()) : void()), ...);
  return command;
}

}  // namespace

void CommandBinaryPacket::Fields(Wire& w) {
  for (auto& command : w.list32(commands)) {
    // When writing, this is the key to send. When reading, it comes from the default element and
    // is overwritten by the next line.
    int16_t key = std::visit([](auto& data) { return data.key; }, command);
    w.int16(key);
    // Has to stand between key and fields: it swaps in the right type, so that the visit below
    // reads the fields of that type.
    if (w.reading()) command = Create(key, &command);
    std::visit([&](auto& data) { w.record(data); }, command);
  }
  if (w.more()) w.seat(session_no);
}
