/*
 * Models what a shortcut can hold as a small class family with a common identity: a kind, a class
 * type and a number. ShortcutGroup keeps these objects in its slots, compares them by type and
 * number, and saves the kind together with saveValue. The kind decides which class is built again
 * on loading.
 */
#pragma once
#include "skills/SkillInstance.h"
#include "types/ShortcutKind.h"

// Only declared here, so code that looks inside these two types, such as SetItemInfo and the
// emotion's uniqueId, has to live in the .cpp file.
class ItemInstance;
struct EmotionElement;

// Coarser than ShortcutKind: attack, jump, step and mount all share SPECIAL.
enum class ShortCutDataType : int32_t { NONE, ITEM, SKILL, EMOTION, SPECIAL };

/// What lies on a shortcut; this base is an empty one.
class ShortcutData {
 public:
  virtual ~ShortcutData() = default;
  virtual ShortcutKind kind() const { return ShortcutKind::Non; }
  virtual ShortCutDataType shortCutClassType() const { return ShortCutDataType::NONE; }
  virtual int64_t uniqueId() const { return 0; }
  // Decimal text that ShortcutGroup::Read parses back: skill 1203 is saved as "1203", an empty
  // shortcut as "0".
  std::string saveValue() const { return std::to_string(uniqueId()); }
};

class ItemShortcutData : public ShortcutData {
 public:
  explicit ItemShortcutData(int64_t itemUniqueID) : itemUniqueID(itemUniqueID) {}
  explicit ItemShortcutData(std::shared_ptr<ItemInstance> item) { SetItemInfo(std::move(item)); }
  ShortcutKind kind() const override { return ShortcutKind::Item; }
  ShortCutDataType shortCutClassType() const override { return ShortCutDataType::ITEM; }
  int64_t uniqueId() const override { return itemUniqueID; }
  /// From then on the shortcut is known by the item's number.
  void SetItemInfo(std::shared_ptr<ItemInstance> item);

  // Holds the number given to the constructor until SetItemInfo replaces it with the item's
  // itemNo.
  int64_t itemUniqueID = 0;
  // Null while the shortcut was built from a number alone, so check it before use.
  std::shared_ptr<ItemInstance> itemInstance;
};

class SkillShortcutData : public ShortcutData {
 public:
  explicit SkillShortcutData(std::shared_ptr<SkillInstance> skill) : skill(std::move(skill)) {}
  ShortcutKind kind() const override { return ShortcutKind::Skill; }
  ShortCutDataType shortCutClassType() const override { return ShortCutDataType::SKILL; }
  int64_t uniqueId() const override { return skillItemNo(); }
  // A missing skill gives 0 instead of a crash, and uniqueId and saveValue follow it.
  int32_t skillItemNo() const { return skill ? skill->skillItemNo : 0; }
  void ForceNotUseSkill(float seconds) { forceNotUseSkillTime = seconds; }
  void ResetForceNotUseSkill() { forceNotUseSkillTime = 0; }

  std::shared_ptr<SkillInstance> skill;
  // In seconds. The two methods above only set or clear it; nothing in this class counts it down.
  float forceNotUseSkillTime = 0;
};

class EmotionShortcutData : public ShortcutData {
 public:
  explicit EmotionShortcutData(const EmotionElement* emotionEle) : emotionEle(emotionEle) {}
  ShortcutKind kind() const override { return ShortcutKind::Emotion; }
  ShortCutDataType shortCutClassType() const override { return ShortCutDataType::EMOTION; }
  int64_t uniqueId() const override;

  const EmotionElement* emotionEle;
};

/// Attack, jump, step or mount.
class SpecialShortcutData : public ShortcutData {
 public:
  using SkillTrigger = SkillItemElement::SkillTrigger;
  SpecialShortcutData(const SkillItemElement* ele, ShortcutKind kind) : ele(ele), ownKind(kind) {}
  ShortcutKind kind() const override { return ownKind; }
  ShortCutDataType shortCutClassType() const override { return ShortCutDataType::SPECIAL; }
  int64_t uniqueId() const override { return ele ? ele->skill_item_no : 0; }

  static SkillTrigger GetSkillTrigger(ShortcutKind kind);
  static ShortcutKind GetShortcutKind(SkillTrigger trigger);
  /// Null for a kind without a skill for shortcuts.
  static std::shared_ptr<SpecialShortcutData> Create(ShortcutKind kind);

  // Not owned, and may be null, in which case uniqueId is 0.
  const SkillItemElement* ele;

 private:
  // Kept separately from ele, so the kind is known even without a skill element.
  ShortcutKind ownKind;
};
