/*
 * Reads the tables behind attacks and their display: hit areas, the groups that place them,
 * effects, buff icons, buff extras and summon events. Some columns are adjusted while reading,
 * such as a scale of 0 or a negative element, so the fields can differ from the table. A group
 * keeps its raw position and direction columns, and getPosition and getAngle interpret them by
 * their type fields. The effect queries split the effects by their PvP number and their loading
 * flags.
 */
#include "data/tables/AttackCollisionData.h"

void AttackCollisionElement::Columns(TableRow& row) {
  row.int32(hit_area_no, "hit_area_no");
  row.text(display_effect_id_ally, "display_effect_id_ally");
  row.float32(display_effect_start_time, "display_effect_start_time");
  row.float32(display_effect_exist_time, "display_effect_exist_time");
  row.text(display_sound_id, "display_sound_id");
  row.float32(display_sound_start_time, "display_sound_start_time");
  row.float32(judgement_start_time, "judgement_start_time");
  row.float32(judgement_exist_time, "judgement_exist_time");
  row.uint8(shape_type, "shape_type");
  row.float32(shape_radius, "shape_radius");
  row.float32(shape_vertical_angle, "shape_vertical_angle");
  row.float32(shape_horizontal_angle, "shape_horizontal_angle");
  row.float32(shape_length, "shape_length");
  row.float32(shape_center_angle, "shape_center_angle");
  row.skip(1);
  row.uint8(occur_type, "occur_type");
  // The table has a code where the field has a flag. vanish starts with the code for the field's
  // present value, and after reading just HIT_TARGET_VANISH gives true; any other code gives
  // false.
  uint8_t vanish = hit_target_vanish ? HIT_TARGET_VANISH : HIT_TARGET_NO_VANISH;
  row.uint8(vanish, "hit_target_vanish");
  hit_target_vanish = vanish == HIT_TARGET_VANISH;
  row.uint8(multistage_damage_count, "multistage_damage_count");
  row.float32(multistage_damage_interval, "multistage_damage_interval");
  row.float32(periphery_damage_coefficient, "periphery_damage_coefficient");
  row.skip(1);
  row.uint8(damage_special_type, "damage_special_type");
  row.uint8(hit_attribute_type, "hit_attribute_type");
  row.int8(damage_element, "damage_element");
  // A negative element becomes 0, so -1 reads like 0. The type is spelled out because the field
  // and the literal differ in type and std::max couldn't deduce one.
  damage_element = std::max<int8_t>(damage_element, 0);
  row.float32(damage_player_coefficient, "damage_player_coefficient");
  row.float32(damage_monster_coefficient, "damage_monster_coefficient");
  row.text(damage_effect_id, "damage_effect_id");
  row.float32(damage_effect_start_time, "damage_effect_start_time");
  row.float32(damage_effect_exist_time, "damage_effect_exist_time");
  row.text(damage_sound_id, "damage_sound_id");
  row.float32(damage_sound_start_time, "damage_sound_start_time");
  row.boolean(invalid_hit_on_dodge, "invalid_hit_on_dodge");
  // Keeps whether there is a text, not the text itself.
  dead_end_effect = !row.text("dead_end_effect").empty();
  row.int16(hit_target, "hit_target");
  row.skip(1);
  // Read a second time, now from a 64-bit column, whose number takes the place of the first. The
  // groups hold their hit_area_no in 64 bits as well.
  row.int64(hit_area_no, nullptr);
  row.skipLongText();
  row.uint8(ranteType, "ranteType");
  row.skipLongText();
  row.float32(effectScale, "effectScale");
  // A scale of 0 would make the effect vanish, so it stands for the normal size.
  if (effectScale == 0) effectScale = 1;
  row.uint8(attackShakeSize, "attackShakeSize");
  row.uint8(damageShakeSize, "damageShakeSize");
  row.boolean(enableArcana, "enableArcana");
  row.skip(12);
  row.float32(knockbackDistance, "knockbackDistance");
  row.text(display_effect_id_enemy, "display_effect_id_enemy");
  row.boolean(affectDefaultAttackLv, "affectDefaultAttackLv");
  row.uint8(clientProcessing, "clientProcessing");
}

AttackCollisionData::AttackCollisionData() : DataParseRecordDicAbstract("AttackCollisions") {}

void AttackCollisionGroupElement::Columns(TableRow& row) {
  row.int32(hit_group_no, "hit_group_no");
  row.int64(hit_area_no, "hit_area_no");
  row.float32(hit_start_time, "hit_start_time");
  row.uint8(base_position, "base_position");
  row.uint8(position_type, "position_type");
  // What these three mean depends on position_type: either coordinates, or two angles in degrees
  // and a length. getPosition tells them apart.
  row.float32(position_x, "position_x");
  row.float32(position_y, "position_y");
  row.float32(position_z, "position_z");
  row.uint8(direction_type, "direction_type");
  row.float32(direction_vertical, "direction_vertical");
  row.float32(direction_horizontal, "direction_horizontal");
  row.uint8(move_type, "move_type");
  row.float32(move_speed, "move_speed");
  row.uint8(hit_stop_enable, "hit_stop_enable");
  row.text(move_type_opt, "move_type_opt");
  row.skip(1);
  // The third part of the direction stands apart from the other two, at the end of the row;
  // getAngle puts them together.
  row.float32(direction_z, "direction_z");
}

// Coordinates are passed on as they are. For a vector, x is the angle upwards, y the angle around
// and z the length: 0, 90 and 2 give about (0, 0, 2), and 90, 0 and 2 give about (0, 2, 0). Any
// other type gives the zero vector.
Vector3 AttackCollisionGroupElement::getPosition() const {
  if (position_type == POSITION_TYPE_COORDINATES) return {position_x, position_y, position_z};
  if (position_type != POSITION_TYPE_VECTOR_LENGTH) return {};
  // The angles are turned into radians here, as std::cos and std::sin expect.
  float up = position_x * degrees, around = position_y * degrees, length = position_z;
  return Vector3{std::cos(around) * std::cos(up), std::sin(up), std::sin(around) * std::cos(up)} * length;
}

Vector3 AttackCollisionGroupElement::getAngle() const {
  // For any other direction type the three direction columns are ignored and the angles are zero.
  if (direction_type != DIRECTION_TYPE_SPECIFIED) return {};
  return {direction_vertical, direction_horizontal, direction_z};
}

AttackCollisionGroupData::AttackCollisionGroupData() : DataParseRecordListAbstract("AttackCollisionGroup") {}

void EffectElement::Columns(TableRow& row) {
  row.text(effect_id, "effect_id");
  // Two columns, folder first. Separate variables fix the order of the reads; within one sum of
  // two row.text calls the order would be open, and folder and file could change places.
  std::string folder = row.text("effect_path"), file = row.text("effect_path");
  effect_path = folder + '/' + file;
  row.uint8(necessary_pvp, "necessary_pvp");
  folder = row.text("low_effect_path");
  file = row.text("low_effect_path");
  // Both columns are always read to keep the place in the row, but a path needs both parts. With
  // one missing, low_effect_path isn't set.
  if (!folder.empty() && !file.empty()) low_effect_path = folder + '/' + file;
  row.boolean(is_sys_effect, "is_sys_effect");
  row.boolean(is_load_first, "is_load_first");
  row.skip(13);
  // The column exists from build 6 on; for older tables the field keeps its default.
  if (row.build() >= 6) row.color(overwriteColor, "overwriteColor");
}

EffectData::EffectData() : DataParseImmediateDicAbstract("Effects") {}

const EffectElement* EffectData::Find(const std::string& effect_id) {
  // An empty id gives null without a lookup, so callers may pass an effect field that was left
  // blank.
  return effect_id.empty() ? nullptr : DataParseImmediateDicAbstract::Find(effect_id);
}

EffectData::List EffectData::GetNecessaryPvPEffects() {
  // Exactly 1. Effects with 2 or more come from GetRequirePvPEffects, and those with 0 are in
  // neither list.
  return FindAll([](const EffectElement& effect) { return effect.necessary_pvp == 1; });
}

EffectData::List EffectData::GetRequirePvPEffects() {
  List effects = FindAll([](const EffectElement& effect) { return effect.necessary_pvp >= 2; });
  // The number also serves as the order: effects with 2 come before those with 3.
  std::ranges::sort(effects, {}, &EffectElement::necessary_pvp);
  return effects;
}

EffectData::List EffectData::GetSystemEffects() {
  return FindAll([](const EffectElement& effect) { return effect.is_sys_effect; });
}

EffectData::List EffectData::GetFirstLoadElements() {
  // The flag alone decides, so effects that aren't system effects can be in this list too.
  return FindAll([](const EffectElement& effect) { return effect.is_load_first; });
}

EffectData::List EffectData::GetAfterLoadElements() {
  // Leaves out what GetFirstLoadElements already gives, so the two lists never share an effect. An
  // effect with neither flag is in neither list.
  return FindAll([](const EffectElement& effect) { return effect.is_sys_effect && !effect.is_load_first; });
}

void BuffIconElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.skip(1);
  row.text(upIconName, "upIconName");
  row.text(downIconName, "downIconName");
}

BuffIconData::BuffIconData() : DataParseImmediateDicAbstract("BuffIcons") {}

void BuffExElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.uint8(effect_type, "effect_type");
  row.int32(effect_value, "effect_value");
  row.int32(effect_time, "effect_time");
  row.boolean(effect_is_time_abs, "effect_is_time_abs");
  row.text(effect_script, "effect_script");
}

BuffExData::BuffExData() : DataParseAllListAbstract("BuffEx") {}

void SummonEventElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(monsterNo, "monsterNo");
  row.text(effectId, "effectId");
  row.uint8(eventType, "eventType");
  row.float32(effectScale, "effectScale");
}

SummonEventData::SummonEventData() : DataParseAllListAbstract("SummonEvents") {}

const SummonEventElement* SummonEventData::Find(int32_t monsterNo, SummonEventElement::EventType eventType) {
  // The inner Find gives the monster's events; of several with the same type, the first one is
  // taken.
  return First(Find(monsterNo), [=](auto& event) { return event.eventType == eventType; });
}
