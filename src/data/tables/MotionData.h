#pragma once
#include "data/DataAbstract.h"

/// How a motion moves the character.
struct MotionMoveElement {
  int32_t motion_move_no = 0;
  float move_start_time = 0, move_move_time = 0;
  Vector3 move_direction;  ///< as long as the way
  int32_t KeyGet() const { return motion_move_no; }
  void Columns(TableRow& row);
};

class MotionMoveData : public DataParseImmediateDicAbstract<int32_t, MotionMoveElement> {
 public:
  MotionMoveData();
};

struct MotionElement {
  std::string motionID;
  std::string filePath, animName;  ///< the bundle and the clip in it
  std::vector<const MotionMoveElement*> motionMoveElements;
  std::string KeyGet() const { return motionID; }
  void Columns(TableRow& row);
};

class MotionData : public DataParseImmediateDicAbstract<std::string, MotionElement> {
 public:
  MotionData();
};

/// A motion that every character has, such as walking, for a sex and a weapon.
struct SysmotionElement {
  uint8_t sex_no = 0;
  uint8_t weapon_category = 0;
  std::string motion_type;
  std::string file_path, motion_name;
  std::string voiceType;
  float voiceStartTime = 0;
  std::string soundPath;
  float soundDelay = 0;
  bool is_load_first = true;
  int32_t KeyGet() const;
  void Columns(TableRow& row);
};

class SysmotionData : public DataParseImmediateListAbstract<int32_t, SysmotionElement> {
 public:
  static constexpr int32_t PRIMARYKEY_SEXNO_OFFSET = 1000, DUAL_TYPE_OFFSET = 150, ALL_WEAPON_CATEGORY = 255;
  SysmotionData();
  using DataParseImmediateListAbstract::Find;
  /// The motion for two weapons, else for this one, else for all.
  const SysmotionElement* Find(uint8_t sex_no, uint8_t weapon_category, uint8_t dual_type,
                               std::string_view motion_type);
  std::string FindMotionID(uint8_t sex_no, uint8_t weapon_category, uint8_t dual_type, std::string_view motion_type) {
    return FieldOf(Find(sex_no, weapon_category, dual_type, motion_type), &SysmotionElement::motion_name);
  }
};

/// Where weapons hang that are not drawn: the right one, then the left one.
struct SheatheSettingsElement {
  struct SheatheData {
    uint8_t weaponCategoryNo = 0;
    std::string storage_name;  ///< the bone
    Vector3 set_position, set_rotation;
    float set_start_time = 0;  ///< when the sheathing hand lets go
  };
  std::array<SheatheData, 2> sheath_datas;
  void Columns(TableRow& row);
};

class SheatheSettingsData : public DataAbstract<SheatheSettingsElement> {
 public:
  SheatheSettingsData();
  const SheatheSettingsElement* Find(uint8_t r_wep, uint8_t l_wep, uint8_t dual_type);
};

struct WeaponCategoryElement {
  enum class HitType : int32_t { physic = 1, magic };
  uint8_t weaponCategoryNo = 0;
  std::string weaponCategoryName, description;
  std::string iconName;
  int32_t defaultSkillItemNo = 0;
  int32_t avoidSkillItemNo = 0;
  float avoidSkillInvincibleTime = 0;
  uint8_t weaponIndex = 0;  ///< its page of shortcuts
  std::string arcanaEffectIdBase;
  uint8_t hitAttributeType = 0;
  uint8_t KeyGet() const { return weaponCategoryNo; }
  void Columns(TableRow& row);

  HitType HitAttributeType() const { return static_cast<HitType>(hitAttributeType); }
};

class WeaponCategoryData : public DataParseAllDicAbstract<uint8_t, WeaponCategoryElement> {
 public:
  static constexpr int32_t DUAL_TYPE_OFFSET = 150;
  WeaponCategoryData();
  using DataParseAllDicAbstract::Find;
  /// The category of two weapons, if there is such a one, else of this one.
  const WeaponCategoryElement* Find(int32_t cateNo, int32_t dualType);
};
