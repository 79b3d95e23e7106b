#include "api/AttackCollisions.h"

#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/SkillData.h"
#include "field/AttackCollisionManager.h"
#include "field/FieldPlayerController.h"

namespace {

/// How many of the skill's groups there are; more bullets open more of them.
int32_t GroupCount(const AttackCollisionParam& use) {
  const SkillElement& skill = *use.skill;
  if (!skill.enableAddBullet() || !use.owner_opt) return SkillElement::HIT_GROUP_ELEMENT_MAX;
  int32_t count = use.owner_opt->addBulletNum() * skill.hitGroupNumPerBullet + skill.hitGroupNumBase;
  return std::min(count, SkillElement::HIT_GROUP_ELEMENT_MAX);
}

}  // namespace

void CommonApi::GenerateSkillAttackCollisions(AttackCollisionManager& mane, const AttackCollisionParam& use) {
  for (int32_t i = 0; i < GroupCount(use); ++i) {
    int64_t number = use.skill->hit_group_no[static_cast<size_t>(i)];
    if (number <= 0) continue;
    AttackCollisionParam param = use;
    param.enableRangeRate = use.skill->enableRangeRate();
    for (auto* group : gr().attackCollisionGroupData.Find(number)) {
      auto* volume = gr().attackCollisionData.Find(group->hit_area_no);
      if (!volume) continue;
      param.grpEles.push_back(group);
      param.colEles.push_back(volume);
    }
    mane.AddAttackCollisionGroup(AttackCollisionGroupInstance::Create(std::move(param)));
  }
}

void CommonApi::GenerateSkillAttackCollisions(FieldPlayerController& owner, const SkillElement& skill,
                                              double invokeStartTime, FieldPlayerController* targetPlayer,
                                              bool tgtPosSelected, Vector3 selectedPosition, float speed,
                                              std::string effectFooter) {
  AttackCollisionParam use;
  use.skill = &skill;
  use.startTime = invokeStartTime;
  use.owner_teamType = owner.teamType;
  use.owner_seatId = owner.seatId;
  use.owner_opt = &owner;
  use.targetPlayer = targetPlayer;
  use.targetLandPos = selectedPosition;
  use.isPosTarget = tgtPosSelected;
  use.currentSpeed = speed;
  use.effectFooter = std::move(effectFooter);
  GenerateSkillAttackCollisions(*owner.attackCollisionManager, use);
}
