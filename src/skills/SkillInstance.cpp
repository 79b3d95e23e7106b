#include "skills/SkillInstance.h"

#include "data/tables/GlobalResources.h"

SkillInstance::SkillInstance(const SkillItemElement* skillitem, std::shared_ptr<CoolTimeInfo> coolTimeInfo)
    : skillitem(skillitem), coolTimes(std::move(coolTimeInfo)) {
  if (!skillitem) return;
  skill = gr().skillData.Find(skillitem->charge0_normal_skill_id);
  skillItemNo = skillitem->skill_item_no;
}

bool SkillInstance::SkillUsedWeaponCheck() const { return NotBuilt("whether a skill suits the weapon"), false; }
bool SkillInstance::SkillUsedKnockbackCheck() const { return NotBuilt("skills during a knockback"), false; }
bool SkillInstance::SkillUsedTutorialStopCheck() const { return NotBuilt("skills during the tutorial"), false; }
bool SkillInstance::SkillUsedCheck() const { return NotBuilt("whether a skill can be used"), false; }
bool SkillInstance::SkillLearnDungeonLvCheck() const { return NotBuilt("whether a skill is learned"), false; }
bool SkillInstance::SkillLearnPlayerLvCheck() const { return NotBuilt("whether a skill is learned"), false; }
