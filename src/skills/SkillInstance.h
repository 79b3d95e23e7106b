#pragma once
#include "data/tables/SkillData.h"
#include "data/tables/SkillItemData.h"

/// How long a group of skills still rests. All skills of the group share one.
class CoolTimeInfo {
 public:
  double coolStartTime = 0, coolTime = 0;  ///< real seconds
  void StartCoolTimeCount(double start, double length) { coolStartTime = start, coolTime = length; }
  double CoolTime() const { return coolTime; }
  double CoolStartTime() const { return coolStartTime; }
  double CoolEndTime() const { return coolStartTime + coolTime; }
  /// Negative once it is over.
  double RemainCoolTime() const { return CoolEndTime() - frameClock.realTime; }
};

/// A skill that the local player can use.
class SkillInstance {
 public:
  enum class ActionState : int32_t { NORMAL, JUMPING, RIDING };

  SkillInstance(const SkillItemElement* skillitem, std::shared_ptr<CoolTimeInfo> coolTimeInfo);
  explicit SkillInstance(const SkillItemElement* skillitem)
      : SkillInstance(skillitem, std::make_shared<CoolTimeInfo>()) {}
  explicit SkillInstance(const SkillElement* skill) : skill(skill) {}

  const SkillItemElement* skillitem = nullptr;
  const SkillElement* skill = nullptr;  ///< what the item does
  int32_t maxChargeLv = 0;
  int32_t skillItemNo = 0;
  bool isLearned = true;
  bool ignoreLearned = false;  ///< `isLearned` stays as it is
  int64_t scrollItemUid = 0;   ///< the item that a use consumes
  int32_t scrollRemainCount = 0;

  const CoolTimeInfo* coolTimeInfo() const { return coolTimes.get(); }
  const SkillElement* normalSkill() const { return skill; }
  int32_t SkillItemNo() const { return skillItemNo; }
  const SkillElement* GetSkill(int32_t, ActionState) const { return skill; }
  bool isScroll() const { return scrollItemUid > 0; }
  /// It may start while the character is knocked back.
  bool antiKnockback() const { return skill && skill->powerType == SkillElement::SkillPowerType::UltraSkill; }
  bool IsReadyInput() const { return !coolTimes || coolTimes->RemainCoolTime() <= 0; }

  // Whether the local player may use it now.
  bool SkillUsedWeaponCheck() const;
  bool SkillUsedKnockbackCheck() const;
  bool SkillUsedTutorialStopCheck() const;
  bool SkillUsedLobbyCheck() const { return true; }
  bool SkillUsedCheck() const;
  bool SkillLearnDungeonLvCheck() const;
  bool SkillLearnPlayerLvCheck() const;

 private:
  std::shared_ptr<CoolTimeInfo> coolTimes;
};

struct SkillBoostInfo {
  int32_t skill_item_no = 0;
  int32_t time = 0;
  bool is_cooldown = false;
};
struct SkillBoostStatus {
  SkillBoostInfo m_boostInfo;
  float m_boostStartTime = 0;
};
