#pragma once
#include "data/DataAbstract.h"

/// One level of a skill, as players learn it.
struct SkillItemElement {
  enum class SkillTrigger : uint8_t {
    NONE,
    ACTIVE,
    PASSIVE,
    HIT,
    BE_SHOT,
    HIT_BONUS,
    COUNTER,
    ATTACK,
    JUMP,
    STEP,
    MANUAL_PASSIVE,
    AVATAR_SET = 12,
    MOUNT
  };
  enum class Flags : uint8_t { ASTERISK, OK, FAIL };
  enum class WeaponKind : uint8_t {
    ASTERISK,
    SHORT_SWORD,
    SWORD,
    TWO_HAND_SWORD,
    BLUNT,
    AX,
    GUN,
    TWO_HAND_GUN,
    BOW,
    KNUCKLE,
    MAGIC_TOOL
  };
  enum class DualWeaponType : uint8_t {
    NONE,
    SHORT_SWORD,
    SWORD,
    AX,
    BLUNT,
    GUN,
    ETC,
    KNUCKLE,
    MAGIC_TOOL,
    SPEAR,
    ONE_HANDED_CANE,
    TYPE_MAX,
    INVALID = 255
  };

  int32_t skill_item_no = 0;
  std::string japanese_name, japanese_description;
  uint8_t skill_level = 0;
  SkillTrigger trigger = SkillTrigger::NONE;
  int16_t limitLv = 0;
  std::array<int32_t, 5> precondition_skill_item_no{};  ///< the level before, then other skills
  uint8_t condition_display = 0;
  std::string charge0_normal_skill_id;  ///< what it does, in the table of skills
  std::string icon_texture_name;
  std::array<uint8_t, 19> usedWeapons{};  ///< 1 for each category that may use it, from category 1 on
  std::string frame_name;
  int32_t coolTimeGroupNo = 0;
  int32_t learnPlayerLv = 0, unlockDungeonLv = 0;
  std::vector<bool> equipableSlot;  ///< empty: all
  std::string aoeEffectId;          ///< shows where an area skill will hit
  Vector3 aoeEffectPos, aoeEffectScale;
  uint8_t damageType = 0, rangeType = 0;
  float hitDamValue = 0, hitHealValue = 0;
  int64_t HealValue = 0;
  bool IsDashSkill = false;
  void Columns(TableRow& row);

  const std::string& fullName() const { return japanese_name; }
  bool IsDefaultSKill() const { return trigger == SkillTrigger::JUMP || trigger == SkillTrigger::STEP; }
  bool IsActiveSkill() const;
  bool isShortcut() const { return IsActiveSkill(); }
  bool IsManualPassive() const { return trigger == SkillTrigger::MANUAL_PASSIVE; }
  bool isShowDetailParams() const { return trigger == SkillTrigger::ACTIVE && !IsDashSkill; }
  bool isLevelDisp() const { return false; }
  bool isAllWeaponSkill() const { return !std::ranges::count(usedWeapons, 0); }
  bool IsUsedSkill(uint8_t right_weapon_type) const;
  bool enableDragDirection() const { return !aoeEffectId.empty(); }
  std::string damageTypeName() const;
  std::string rangeTypeName() const;
  std::string FrameNameNullOrEmpty() const;
  std::vector<int32_t> GetEquipableSlotIndex() const;
  bool IsEquipable(int32_t slotIndex) const;
};

/// The levels of a skill are a chain: each names the one before it.
class SkillItemData : public DataParseRecordDicAbstract<int32_t, SkillItemElement> {
 public:
  SkillItemData();
  /// By their numbers.
  const List& values();
  const SkillItemElement* FindByTriggerType(SkillItemElement::SkillTrigger triggerType);
  const List& FindDefaultSkill();
  const SkillItemElement* GetLevelOneSkill(int32_t skillItemNo);
  const SkillItemElement* GetLevelOneSkill(const SkillItemElement* element);
  bool CompareSkill_Node(int32_t skillItemNo1, int32_t skillItemNo2);
  bool CompareSkill_NodeLevel(int32_t skillItemNo1, int32_t skillItemNo2);
  /// From the first level up to this one.
  List GetSeriesSkillTreeNodeSkill(int32_t skillItemNo);
  /// The whole chain; empty when its first level is missing.
  List GetSkillTreeNodeSkill(int32_t skillItemNo);
  List FindTargetLevelSkill(int32_t skillItemNo, int32_t in_lv);
  List FindNextLevelSkill(int32_t skillItemNo);
  List FindNextLevelSkill(const SkillItemElement& nowSkillEle);

 private:
  TableIndex<List> _values, defaultSkills;
};

struct SkillTreeNodeElement {
  static constexpr int32_t HIDDEN_JOB = 255;
  int32_t jobNo = 0;
  int32_t skillItemNo = 0;
  int32_t skillCategoryNo = 0;
  void Columns(TableRow& row);

  const SkillItemElement* skillItem() const;
};

class SkillTreeNodeData : public DataParseRecordListAbstract<int32_t, SkillTreeNodeElement> {
 public:
  SkillTreeNodeData();
  const SkillTreeNodeElement* FindBySkillItemNo(int32_t skillItemNo);
  List FindByWeponCategory(int32_t weponCategory);
  List FindByLearnLv(int32_t playerLv);
};
