#include "skills/SkillControler.h"

SkillControler::SkillControler(FieldPlayerController& owner) : playerController(owner) {}

bool SkillControler::StartSkill(const SkillElement*, ChainType, std::optional<Vector3>, int64_t) {
  return NotBuilt("the use of a skill"), false;
}
bool SkillControler::StartSkillState(const SkillElement*, SkillState, Vector3, bool, std::optional<Vector3>) {
  return NotBuilt("the skills of others"), false;
}
void SkillControler::StopSkill(bool) { NotBuilt("the end of a skill"); }
void SkillControler::Update() {}
void SkillControler::DeleteEffects() {}
FieldPlayerController* SkillControler::GetNearestAdjustMoveTarget(Vector3, const std::vector<FieldPlayerController*>&) {
  return NotBuilt("the automatic aim"), nullptr;
}
std::optional<SkillControler::DamageArea> SkillControler::GetNearestDamageArea(const FieldPlayerController*, Vector3) {
  return NotBuilt("the automatic aim"), std::nullopt;
}
