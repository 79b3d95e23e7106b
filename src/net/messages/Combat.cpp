/*
 * Lays out the combat messages on the wire, one Fields method for each body, and registers them.
 * The order of the calls on Wire is the format itself, so swapping two lines changes the protocol
 * even where the types match. A method can run for reading as well as for writing, which is why
 * times are converted both ways around frameClock. Seat numbers are mostly split, the low part
 * early and the high part later, and many responses end in optional fields that are taken only
 * while more() reports data, leaving the defaults otherwise.
 */
#include "net/messages/Combat.h"

#include "net/Packets.h"

// Requests and responses are listed apart because a pair such as CastSpellRequestPacket and
// CastSpellResponsePacket has the same packetId. A new message has to be added to the list for its
// direction.
void RegisterCombatMessages(PacketRegistry& registry) {
  registry.Requests<HitAttackRequestPacket, HitDefenseRequestPacket, SummonAttackRequestPacket, SummonHitRequestPacket,
                    ThirdAttackRequestPacket, CastSpellRequestPacket, AdjustMoveRequestPacket, InvokeSkillRequestPacket,
                    InvokeSkillWithDirectionRequestPacket, JumpRequestPacket, RollingRequestPacket, EmotionRequest,
                    TacticalItemCancelRequestPacket, MountStartRequestPacket, MountEndRequestPacket>();
  registry.Responses<CastSpellResponsePacket, AdjustMoveResponsePacket, InvokeSkillResponsePacket,
                     InvokeSkillWithDirectionResponsePacket, JumpResponsePacket, RollingResponsePacket,
                     HitSkillResponsePacket, LongTimeSkillInfoPacket, CharConditionPacket, TrapInfoResponsePacket,
                     ChrTransformResponsePacket, ChrCancelTransformResponsePacket, EmotionResponsePacket,
                     TacticalItemCancelResponsePacket, MountStartResponsePacket, MountEndResponsePacket>();
}

// The hit area goes out first as 32 bits and at the end in full: 4294967301, which is 2^32 + 5,
// has 5 as its low half. On reading, the last call therefore decides the value. The defender's
// seat is likewise complete only after seatHigh.
void HitAttackRequestPacket::Fields(Wire& w) {
  w.int32(out_hitAraeNo);
  w.seatLow(out_defenderSeatNumber);
  w.float32(out_length);
  w.int32(skill_no);
  w.vector(hit_pos);
  w.seatHigh(out_defenderSeatNumber);
  w.vector(col_angle);
  w.int32(partNumber);
  w.int64(out_hitAraeNo);
}

// The layout of HitAttackRequestPacket without partNumber, so the two cannot share one method.
void HitDefenseRequestPacket::Fields(Wire& w) {
  w.int32(out_hitAraeNo);
  w.seatLow(out_defenderSeatNumber);
  w.float32(out_length);
  w.int32(skill_no);
  w.vector(hit_pos);
  w.seatHigh(out_defenderSeatNumber);
  w.vector(col_angle);
  w.int64(out_hitAraeNo);
}

// Two seats are split here, and both the low and the high parts go defender first;
// ThirdAttackRequestPacket has the attacker first.
void SummonAttackRequestPacket::Fields(Wire& w) {
  w.int32(out_hitAraeNo);
  w.seatLow(out_defenderSeatNumber);
  w.seatLow(attackerSeatNumber);
  w.float32(out_length);
  w.int32(skill_no);
  w.vector(hit_pos);
  w.seatHigh(out_defenderSeatNumber);
  w.seatHigh(attackerSeatNumber);
  w.vector(col_angle);
  w.int32(partNumber);
  w.int64(out_hitAraeNo);
}

void SummonHitRequestPacket::Fields(Wire& w) {
  w.int32(out_hitAraeNo);
  w.seatLow(attackerSeatNumber);
  w.float32(out_length);
  w.int32(skill_no);
  w.vector(hit_pos);
  w.seatHigh(attackerSeatNumber);
  w.vector(col_angle);
  // The defender's seat goes whole and late in this message; only the attacker's is split.
  w.seat(out_defenderSeatNumber);
  w.int64(out_hitAraeNo);
}

void ThirdAttackRequestPacket::Fields(Wire& w) {
  w.int32(out_hitAraeNo);
  w.seatLow(atackerSeatNumber);
  w.seatLow(out_defenderSeatNumber);
  w.float32(out_length);
  w.int32(skill_no);
  w.vector(hit_pos);
  w.seatHigh(atackerSeatNumber);
  w.seatHigh(out_defenderSeatNumber);
  w.vector(col_angle);
  w.int64(out_hitAraeNo);
}

// Also serves AdjustMoveRequestPacket, which inherits it, so a change here alters both messages.
void CastSpellRequestPacket::Fields(Wire& w) {
  w.int32(outSkillNo);
  w.float32(outTargetX, outTargetY, outTargetZ, outX, outY, outZ);
  w.boolean(targetPostSelected);
}

void InvokeSkillRequestPacket::Fields(Wire& w) {
  // Taken when the fields are processed, not when the packet is filled in, and not kept in the
  // packet. The cast cuts off fractions: a realTime of 12.3456 gives 12345.
  auto milliseconds = static_cast<int64_t>(frameClock.realTime * 1000);
  w.int32(outSkillNo);
  w.vector(outTarget);
  w.float32(outX, outY, outZ);
  w.boolean(targetPostSelected);
  w.int64(milliseconds, use_item_unique_no);
}

void InvokeSkillWithDirectionRequestPacket::Fields(Wire& w) {
  w.int32(outSkillNo);
  w.vector(outTarget);
  w.float32(outX, outY, outZ);
  w.boolean(targetPostSelected);
  w.vector(direction);
}

void JumpRequestPacket::Fields(Wire& w) { w.float32(outInputH, outInputV, x_, y_, z_); }

void RollingRequestPacket::Fields(Wire& w) {
  w.float32(outRotationX, outRotationY, outRotationZ, outPositionX, outPositionY, outPositionZ);
}

void EmotionRequest::Fields(Wire& w) {
  // Steps over one place in the layout before is_loop; without it the fields after it would shift.
  w.skip(1);
  w.boolean(is_loop);
  w.int32(random_value, emotion_no);
}

void TacticalItemCancelRequestPacket::Fields(Wire& w) { w.int32(type); }

void MountStartRequestPacket::Fields(Wire& w) { w.int32(id); }

void CastSpellResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.int32(inSkillID);
  w.float32(inTargetX, inTargetY, inTargetZ, inX, inY, inZ);
  // The tail is asked for piece by piece, so a message may end after any of these fields.
  // AdjustMoveResponsePacket inherits this layout.
  if (w.more()) w.seatHigh(inSeatNumber);
  if (w.more()) w.boolean(targetPostSelected);
  Flags(w);
}

// The common part of both skill responses. Each calls it by its qualified name, because a plain
// Fields call there would call itself.
void InvokedSkill::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.int32(inSkillID);
  w.vector(inTarget, inPos);
  // The order of the two tests matters: present() is asked only when data is left. If it says yes,
  // the six places are stepped over and nothing of them is kept.
  if (w.more() && w.present(false)) w.skip(6);
  if (w.more()) w.seatHigh(inSeatNumber);
  if (w.more()) w.boolean(targetPostSelected);
}

void InvokeSkillResponsePacket::Fields(Wire& w) {
  InvokedSkill::Fields(w);
  Flags(w);
}

void InvokeSkillWithDirectionResponsePacket::Fields(Wire& w) {
  InvokedSkill::Fields(w);
  // Keeps its default when the message ends before it.
  if (w.more()) w.vector(direction);
}

void JumpResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.float32(inInputH, inInputV, inX, inY, inZ);
  if (w.more()) w.seatHigh(inSeatNumber);
  Flags(w);
}

void RollingResponsePacket::Fields(Wire& w) {
  w.seatLow(inSeatNumber);
  w.float32(inRotationX, inRotationY, inRotationZ, inX, inY, inZ);
  if (w.more()) w.seatHigh(inSeatNumber);
  Flags(w);
}

void HitSkillResponsePacket::Fields(Wire& w) {
  w.seatLow(inHitSeatNumber);
  w.int32(inHitAreaNo);
  w.int32(inDamage);
  w.uint8(inHitHpPercent);
  w.boolean(criticaled, viewDamage);
  w.uint8(atkElementNo, defElementNo);
  w.seatLow(res_owner_seat_no);
  // Required here, unlike in most responses, where the high part of the seat is optional. The full
  // area number below replaces the low half taken earlier.
  w.seatHigh(inHitSeatNumber);
  w.seatHigh(res_owner_seat_no);
  w.int64(inHitAreaNo);
  if (w.more()) w.uint8(hit_attribute_type);
  if (w.more()) w.uint8(hit_damage_type);
  if (w.more()) w.boolean(blocked);
}

void LongTimeSkillInfoPacket::Fields(Wire& w) {
  w.seatLow(seatNo);
  for (auto& skill : w.list8(infoS)) {
    // Time travels as whole seconds left, because endTime counts on the local clock. With realTime
    // 100 and endTime 107.6, 8 is written; a reader whose clock shows 50 sets endTime to 58. When
    // reading, this first value is meaningless and w.int64 overwrites it.
    int64_t left = std::llround(skill.endTime - frameClock.realTime);
    w.int32(skill.skillElemId);
    w.int64(left);
    w.vector(skill.pos);
    if (w.reading()) skill.endTime = static_cast<float>(frameClock.realTime) + static_cast<float>(left);
  }
  if (w.more()) w.seatHigh(seatNo);
}

// The wire order differs from the order of the members in ConditionInfo, so neither can be derived
// from the other. The optional times come in three groups, and a group is taken as a whole after a
// single more().
void CharConditionPacket::Fields(Wire& w) {
  w.seatLow(seatNo);
  w.float32(info.stun_restTime, info.poison_restTime, info.sleep_restTime, info.burn_restTime, info.silence_restTime);
  w.seatHigh(seatNo);
  w.float32(info.resistcond_restTime);
  for (auto& skill : w.list32(info.restrictSkills)) {
    w.int32(skill.skillItemNo);
    w.float32(skill.restTime);
  }
  w.float32(info.antiHeal_restTime, info.freeze_restTime, info.onDamage_restTime);
  if (w.more()) {
    w.float32(info.bleed_restTime, info.petrify_restTime, info.stop_restTime, info.paralyze_restTime);
    w.float32(info.blind_restTime, info.flash_restTime, info.detain_restTime, info.confuse_restTime);
    w.float32(info.fear_restTime, info.curse_restTime);
  }
  if (w.more()) w.float32(info.restrictDash_restTime);
  if (w.more()) w.float32(info.gutsStandby_restTime, info.gutsRun_restTime);
}

void TrapInfoResponsePacket::Fields(Wire& w) {
  // Read once, so that all traps of the message are measured against the same moment.
  auto now = static_cast<float>(frameClock.realTime);
  for (auto& trap : w.list16(trapInfoS)) {
    // The wait is sent in place of the start time: now 40 and start 42.5 give 2.5, which a reader
    // at 10 turns into 12.5. It is negative for a trap whose start has passed.
    float wait = trap.invokeStartTime - now;
    w.int32(trap.trap_uid);
    w.uint8(trap.owner_teamType);
    w.seatLow(trap.owner_seatId);
    w.int32(trap.skill_id);
    w.vector(trap.position);
    w.float32(wait);
    if (w.reading()) trap.invokeStartTime = now + wait;
  }
  if (w.more()) {
    // The high parts follow as a column of their own after the whole list, matched by position.
    // The loop relies on trapInfoS already having its entries from the first pass; the flags below
    // work the same way.
    for (auto& trap : trapInfoS) w.seatHigh(trap.owner_seatId);
  }
  if (w.more()) {
    for (auto& trap : trapInfoS) w.boolean(trap.ownerTargetPostSelected);
  }
}

void ChrTransformResponsePacket::Fields(Wire& w) { w.int32(result, character_no, transform_id); }

void EmotionResponsePacket::Fields(Wire& w) {
  w.seatLow(seatNo);
  w.uint8(emotion_no);
  w.boolean(is_loop);
  if (w.more()) w.seatHigh(seatNo);
  if (w.more()) w.int32(random_value);
  // The number comes a second time, in full, since the one byte above holds only 0 to 255. If the
  // message ends earlier, the value of that byte stands.
  if (w.more()) w.int32(emotion_no);
}

void MountStartResponsePacket::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) w.int32(characterNo, mountId);
}

void MountEndResponsePacket::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) w.int32(characterNo);
}

// Starting from 0 makes an empty list give 0 and lets negative times count for nothing. Times of
// 1.5, 4 and 2 give 4.
float ConditionInfo::longest_restrict_skill_rest_time() const {
  float longest = 0;
  for (auto& skill : restrictSkills) longest = std::max(longest, skill.restTime);
  return longest;
}
