#include "skills/SkillInstance.h"

#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "skills/ShortCutManager.h"
#include "tutorial/TutorialManager.h"

SkillInstance::SkillInstance(const SkillItemElement* skillitem, std::shared_ptr<CoolTimeInfo> coolTimeInfo)
    : skillitem(skillitem), coolTimes(std::move(coolTimeInfo)) {
  if (!skillitem) return;
  skill = gr().skillData.Find(skillitem->charge0_normal_skill_id);
  skillItemNo = skillitem->skill_item_no;
}

bool SkillInstance::SkillUsedWeaponCheck() const {
  return skillitem && skillitem->IsUsedSkill(PlayerController::inst->GetEquipWeaponCategory());
}

bool SkillInstance::SkillUsedKnockbackCheck() const {
  return !PlayerController::inst->knockbackEnable() || antiKnockback();
}

bool SkillInstance::SkillUsedTutorialStopCheck() const {
  if (!skillitem || !skill) return false;
  return skill->consume_skill_point < 1 || (TutorialManager::inst && !TutorialManager::isSPSkillStop());
}

bool SkillInstance::SkillUsedCheck() const {
  if (ShortCutManager::m_inst && ShortCutManager::m_inst->DebugSkillFlag()) return true;
  return isLearned && SkillUsedWeaponCheck() && SkillUsedKnockbackCheck() && SkillUsedTutorialStopCheck();
}

bool SkillInstance::SkillLearnDungeonLvCheck() const {
  int32_t level = PlayerController::inst->playerStatus.dungeonLv;
  return skillitem && (level == 0 || level >= skillitem->unlockDungeonLv);
}

bool SkillInstance::SkillLearnPlayerLvCheck() const {
  int32_t level = PlayerController::inst->playerStatus.level;
  return skillitem && (level == 0 || level >= skillitem->learnPlayerLv);
}
