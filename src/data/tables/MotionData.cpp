/*
 * Reads the tables of motions, sheathed weapons and weapon categories, and picks the row that fits
 * what a character holds. A Columns method takes a row's values in the order they stand in the
 * table, so a read that is moved or dropped shifts those after it. Motions point to moves of
 * another table, reached through gr(). System motions and weapon categories give a pair of weapons
 * a category of its own, 150 above its dual type, and fall back to the single weapon.
 */
#include "data/tables/MotionData.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"

void MotionMoveElement::Columns(TableRow& row) {
  row.int32(motion_move_no, "motion_move_no");
  row.float32(move_start_time, "move_start_time");
  row.float32(move_move_time, "move_move_time");
  Vector3 turn{};
  float distance = 0;
  row.float32(turn.x, "move_direction");
  row.float32(turn.y, "move_direction");
  row.float32(distance, "move_direction");
  // Turns a way straight along z by the two angles, so the vector holds both direction and length:
  // no turn and a distance of 3 give {0, 0, 3}.
  move_direction = Quaternion::Euler(turn) * Vector3{0, 0, distance};
}

MotionMoveData::MotionMoveData() : DataParseImmediateDicAbstract("MotionMoves") {}

void MotionElement::Columns(TableRow& row) {
  row.text(motionID, "motionID");
  std::tie(filePath, animName) = DataAbstract<>::GetMotionResourceBundlePath(row.text("filePath"));
  // All five slots are read to keep the row in step, but 0 and numbers that the move table lacks
  // add nothing: 7, 0, 9, 0, 0 gives two moves at most.
  for (int32_t i = 0; i < 5; ++i) {
    int32_t no = 0;
    row.int32(no, "motionMoveElements");
    auto* move = no > 0 ? gr().motionMoveData.Find(no) : nullptr;
    if (move) motionMoveElements.push_back(move);
  }
}

MotionData::MotionData() : DataParseImmediateDicAbstract("Motions") {}

void SysmotionElement::Columns(TableRow& row) {
  row.uint8(sex_no, "sex_no");
  row.uint8(weapon_category, "weapon_category");
  row.text(motion_type, "motion_type");
  std::tie(file_path, motion_name) = DataAbstract<>::GetMotionResourceBundlePath(row.text("file_path"));
  row.text(voiceType, "voiceType");
  row.float32(voiceStartTime, "voiceStartTime");
  row.boolean(is_load_first, "is_load_first");
  // Rows before revision 3 have no sound columns; the fields keep their defaults.
  if (row.revision() < 3) return;
  row.text(soundPath, "soundPath");
  row.float32(soundDelay, "soundDelay");
}

// Sex 1 with category 12 gives 1012. Categories stay below 1000, so two sexes never share a key.
int32_t SysmotionElement::KeyGet() const { return sex_no * SysmotionData::PRIMARYKEY_SEXNO_OFFSET + weapon_category; }

SysmotionData::SysmotionData() : DataParseImmediateListAbstract("Sysmotions") {}

const SysmotionElement* SysmotionData::Find(uint8_t sex_no, uint8_t weapon_category, uint8_t dual_type,
                                            std::string_view motion_type) {
  if (motion_type.empty()) return nullptr;
  // Sex 1, dual type 3 and weapon 12 try the keys 1153, 1012 and 1255 in turn. A category that has
  // rows, but none of this motion type, also passes the search on.
  auto find = [&](int32_t category) {
    return First(Find(sex_no * PRIMARYKEY_SEXNO_OFFSET + category),
                 [&](auto& motion) { return motion.motion_type == motion_type; });
  };
  const SysmotionElement* motion = dual_type != 0 ? find(dual_type + DUAL_TYPE_OFFSET) : nullptr;
  if (!motion) motion = find(weapon_category);
  return motion ? motion : find(ALL_WEAPON_CATEGORY);
}

void SheatheSettingsElement::Columns(TableRow& row) {
  for (SheatheData& weapon : sheath_datas) {
    row.uint8(weapon.weaponCategoryNo, "weaponCategoryNo");
    row.text(weapon.storage_name, "storage_name");
    row.vector3(weapon.set_position, "set_position");
    row.vector3(weapon.set_rotation, "set_rotation");
    row.float32(weapon.set_start_time, "set_start_time");
  }
}

SheatheSettingsData::SheatheSettingsData() : DataAbstract("SheatheSettings") {}

const SheatheSettingsElement* SheatheSettingsData::Find(uint8_t r_wep, uint8_t l_wep, uint8_t dual_type) {
  // A shield does not count as a second weapon, so its row is the one with 0 on the left, as for a
  // single weapon.
  bool twoWeapons = dual_type != 0 && l_wep != static_cast<uint8_t>(ItemElement::NewItemSubKind::SHIELD);
  uint8_t left = twoWeapons ? l_wep : 0;
  return First(elements(), [=](auto& setting) {
    return setting.sheath_datas[0].weaponCategoryNo == r_wep && setting.sheath_datas[1].weaponCategoryNo == left;
  });
}

void WeaponCategoryElement::Columns(TableRow& row) {
  row.uint8(weaponCategoryNo, "weaponCategoryNo");
  row.translated(weaponCategoryName, "weaponCategoryName", 1);
  row.int32(defaultSkillItemNo, "defaultSkillItemNo");
  row.skipText();
  row.skip(28);
  row.skipText();
  row.skip(28);
  row.uint8(hitAttributeType, "hitAttributeType");
  row.text(iconName, "iconName");
  row.translatedLong(description, "description", 2);
  row.uint8(weaponIndex, "weaponIndex");
  row.text(arcanaEffectIdBase, "arcanaEffectIdBase");
  if (row.build() < 8) return;
  row.int32(avoidSkillItemNo, "avoidSkillItemNo");
  row.float32(avoidSkillInvincibleTime, "avoidSkillInvincibleTime");
}

WeaponCategoryData::WeaponCategoryData() : DataParseAllDicAbstract("WeaponCategories") {}

const WeaponCategoryElement* WeaponCategoryData::Find(int32_t cateNo, int32_t dualType) {
  // The key is one byte, so a dual type may be 105 at most; 106 would wrap to 0.
  auto* both = dualType > 0 ? Find(static_cast<uint8_t>(dualType + DUAL_TYPE_OFFSET)) : nullptr;
  return both ? both : Find(static_cast<uint8_t>(cateNo));
}
