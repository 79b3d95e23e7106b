/*
 * Describes skills, the motions they use with different weapons, and the sets of skills that
 * monsters have. A SkillElement holds numbers for its motions and hit groups and a text id for the
 * skill that follows it; its methods turn these into row pointers when asked. For that reason
 * SkillData can be searched by skill_id as well as by skill_no. AISkillSetData builds on the
 * static methods of SkillElement to get from sets to effects.
 */
#pragma once
#include "data/DataAbstract.h"

struct EffectElement;
struct MotionElement;
// Defined further down, but Motions needs the name before that.
struct SkillMotionElement;

/// What a skill does once it is used.
struct SkillElement {
  // The plain enums here are unscoped, so their values compare directly with the uint8_t fields.
  enum : uint8_t {
    DERIVATION_TYPE_EMPTY,
    DERIVATION_TYPE_CONTINUOUS,
    DERIVATION_TYPE_COMBINATION,
    DERIVATION_TYPE_COUNTER_PHYSICAL,
    DERIVATION_TYPE_COUNTER_MAGIC
  };
  enum : uint8_t { ADJUSTMENT_TARGET_EMPTY };
  enum : uint8_t { ADJUSTMENT_TYPE_NO, ADJUSTMENT_TYPE_MELEE, ADJUSTMENT_TYPE_RANGED };
  enum : uint8_t { AUTO_SKILL_TYPE_NO, AUTO_SKILL_TYPE_ATK, AUTO_SKILL_TYPE_HEAL, AUTO_SKILL_TYPE_BUFF };
  enum : uint8_t { AUTO_SKILL_RANGE_NO, AUTO_SKILL_RANGE_MELEE, AUTO_SKILL_RANGE_RANGE };
  enum : uint8_t {
    AUTO_SKILL_TARGET_NO,
    AUTO_SKILL_TARGET_PLAYER,
    AUTO_SKILL_TARGET_ENEMY,
    AUTO_SKILL_TARGET_SELF,
    AUTO_SKILL_TARGET_PLSLF
  };
  enum : uint8_t {
    SKILL_TYPE_NORMAL = 1,
    SKILL_TYPE_AIR_TO_GROUND,
    SKILL_TYPE_HOVER,
    SKILL_TYPE_LONGTIME,
    SKILL_TYPE_TRAP,
    SKILL_TYPE_CREATE
  };
  enum class SkillPowerType : int32_t { Normal, MobSkill, PlayerSkill, UltraSkill };
  enum class ArcanaExpansionType : int32_t { None, Range, Bullet };
  // Columns reads the hit groups as two fixed runs of ten, so a new HIT_GROUP_ELEMENT_MAX needs a
  // change there too.
  static constexpr int32_t HIT_GROUP_ELEMENT_MAX = 20, SKILL_MOTION_ELEMENT_MAX = 5;
  using Motions = std::array<const SkillMotionElement*, SKILL_MOTION_ELEMENT_MAX>;

  int32_t skill_no = 0;
  std::string skill_id;
  uint8_t derivation_type = 0;
  // Empty if none follows. Chains can lead back to an earlier skill, so code that walks them must
  // stop at one it has seen.
  std::string derivation_skill_id;  ///< the skill that follows
  int32_t consume_skill_point = 0;
  uint8_t adjustment_target = 0, adjustment_type = 0;
  float adjustment_length = 0;
  float spellcasting_time = 0, invoke_time = 0, stiffen_time = 0, cool_time = 0;
  // Unused slots hold zero or less and may lie between used ones.
  std::array<int64_t, HIT_GROUP_ELEMENT_MAX> hit_group_no{};
  bool ignore_user_collision = false;
  // The weapon is told by the weapon_category of the motion found, not by the slot. The slot
  // matters when several motions fit, as the first one wins.
  std::array<int32_t, SKILL_MOTION_ELEMENT_MAX> skill_motion_nos{};  ///< one for each kind of weapon
  std::string script;
  uint8_t auto_skill_type = 0, auto_skill_range = 0, auto_skill_target = 0;
  float min_range = 0, max_range = 0;
  bool lookChangeable = false;
  float moveSpeed = 0;
  bool isAvoidSkill = false;
  uint8_t defaultAttackCountNo = 0;
  SkillPowerType powerType = SkillPowerType::Normal;
  ArcanaExpansionType arcanaExpansionType = ArcanaExpansionType::None;
  uint8_t hitGroupNumBase = 0, hitGroupNumPerBullet = 0;
  void Columns(TableRow& row);

  bool enableRangeRate() const { return arcanaExpansionType == ArcanaExpansionType::Range; }
  // A Bullet skill whose hitGroupNumBase is 0 still gives false, so arcanaExpansionType alone does
  // not answer this.
  bool enableAddBullet() const { return arcanaExpansionType == ArcanaExpansionType::Bullet && hitGroupNumBase != 0; }
  Motions skill_motion_by_weapon() const;
  /// The first motion that suits the weapon, or null.
  const SkillMotionElement* skill_motion_by_weapon(uint8_t equip_weapon_category, uint8_t dual_type) const;

  /// The skills and all that follow them, each once.
  static std::vector<const SkillElement*> GetSkillElementsAddDeriveSkills(const std::vector<std::string>& skillIds);
  /// The effects that must be loaded before these skills are shown. The footer chooses an arcana's variant of them.
  static std::vector<const EffectElement*> GetEffectsBySkills(const std::vector<const SkillElement*>& skills,
                                                              const std::string& elementFooter, bool isAlly);
};

// The using line keeps the base class's Find by skill_no in view beside the Find by skill_id,
// which would otherwise hide it.
class SkillData : public DataParseRecordDicAbstract<int32_t, SkillElement> {
 public:
  SkillData();
  using DataParseRecordDicAbstract::Find;
  const SkillElement* Find(const std::string& skill_id);

 private:
  // Leads from skill_id to the rows of this table. It is filled from within Find, so use Find and
  // not this member.
  TableIndex<std::unordered_map<std::string, const SkillElement*>> ids;
};

/// The motions, effects and sounds of a skill's three phases.
struct SkillMotionElement {
  static constexpr uint8_t WEAPON_CATEGORY_ALL = 255;
  static constexpr uint8_t DUAL_TYPE_OFFSET = 150;  ///< from here on, categories stand for two weapons

  int32_t skill_motion_no = 0;
  // Holds a plain weapon category, DUAL_TYPE_OFFSET plus a dual type, or WEAPON_CATEGORY_ALL.
  uint8_t weapon_category = 0;
  std::string adjustment_motion_id, adjustment_effect_id;
  float adjustment_effect_start_time = 0, adjustment_effect_display_time = 0;
  std::string adjustment_sound_id;
  float adjustment_sound_start_time = 0;
  std::string spellcasting_motion_id, spellcasting_effect_id;
  float spellcasting_effect_start_time = 0, spellcasting_effect_display_time = 0;
  std::string spellcasting_sound_id;
  float spellcasting_sound_start_time = 0;
  std::string invoke_motion_id, invoke_effect_id;
  float invoke_effect_start_time = 0, invoke_effect_display_time = 0;
  std::string invoke_sound_id;
  float invoke_sound_start_time = 0;
  void Columns(TableRow& row);

  // This and the next two look their id up on every call and keep no pointer, so the motion table
  // may be filled after this row is read.
  const MotionElement* adjustment_motion() const;
  const MotionElement* spellcasting_motion() const;
  const MotionElement* invoke_motion() const;
};

class SkillMotionData : public DataParseRecordDicAbstract<int32_t, SkillMotionElement> {
 public:
  SkillMotionData();
};

/// One of the skills that monsters with this set use.
struct AISkillSetElement {
  std::string ai_skill_set_id;
  std::string skill_id;
  void Columns(TableRow& row);
};

// A list table, because one set id covers several rows, one for each skill.
class AISkillSetData : public DataParseRecordListAbstract<std::string, AISkillSetElement> {
 public:
  AISkillSetData();
  // Also covers the skills that follow those named in the sets.
  std::vector<const EffectElement*> GetEffectsByAISkillSetIds(const std::vector<std::string>& aiSkillSetIds);
};
