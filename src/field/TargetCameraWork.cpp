#include "field/TargetCameraWork.h"

#include "data/tables/AttackCollisionData.h"
#include "data/tables/FieldData.h"
#include "engine/Camera.h"
#include "engine/Mesh.h"
#include "field/AttackCollisionManager.h"
#include "field/FieldPlayerManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/OverheadPanelRoot.h"
#include "settings/ControlConfig.h"
#include "skills/SkillControler.h"

namespace {

constexpr double searchInterval = 0.2, hitTargetTime = 10;

/// A golden line around the foe's figure. Without one it has that of all figures.
void Mark(FieldPlayerController& foe, bool isTarget) {
  constexpr Color gold{1, 0.78f, 0.3f, 1};
  static const int32_t outline = Material::Id("_OutlineColor");
  for (auto* renderer : foe.object().GetAllBelow<SkinnedMeshRenderer>()) {
    for (auto& material : renderer->materials()) {
      std::erase_if(material->properties, [](auto& property) { return property.first == outline; });
      if (isTarget) material->Set(outline, gold);
    }
  }
}

/// Where the player reaches from.
Vector3 Front() {
  SceneObject& player = PlayerController::inst->object();
  return player.position() + player.forward() * 0.5f;
}

}  // namespace

bool TargetCameraWork::autoTargetEnable() {
  return SceneManager::inst->controlConfig.battleStyle == ControlConfig::BattleStyleType::Support;
}

bool TargetCameraWork::isFighting() {
  constexpr double pause = 1;  // from one foe to the next
  auto* work = PlayerController::inst ? PlayerController::inst->TargetCameraWork() : nullptr;
  return work && frameClock.realTime < work->lastFoeNear + pause;
}

Task TargetCameraWork::OnStarted() {
  AttackCollisionManager::onHitEvent.Add(this, &TargetCameraWork::OnHitEvent);
  return {};
}

void TargetCameraWork::OnLateUpdate() {
  PlayerController* player = PlayerController::inst;
  auto* field = SceneManager::currentField();
  if (!Camera::main() || !field || field->isHomeOrLobby() || !player || player->isDead) {
    lifebarTarget(nullptr);
    return lockonTarget(nullptr);
  }
  bool isTime = frameClock.realTime >= nextAutoTargetTime || (found && found->isDead);
  if (isTime) nextAutoTargetTime = frameClock.realTime + searchInterval;
  if (locked && (!locked->isTargetable() || (isTime && !CanReach(locked)))) lockonTarget(nullptr);
  if (!autoTargetEnable()) {
    if (found && (frameClock.realTime >= lifebarTagetEndTime || !found->isTargetable())) lifebarTarget(nullptr);
  } else if (isTime && !locked) {
    lifebarTarget(SkillControler::GetNearestAdjustMoveTarget(
        Front(), FieldPlayerManager::inst->GetTargets(*player, AttackCollisionElement::HIT_TARGET_ENEMY)));
  }
  constexpr float near = 8;
  bool isFoeNear = anyTarget() && Distance(anyTarget()->object().position(), player->object().position()) < near;
  if (isFoeNear && !player->IsSheathe()) lastFoeNear = frameClock.realTime;
}

bool TargetCameraWork::CanReach(FieldPlayerController* target) {
  return SkillControler::GetNearestDamageArea(target, Front()).has_value();
}

void TargetCameraWork::SetTarget(FieldPlayerController* character) {
  if (!character || !character->isTargetable() || !CanReach(character)) return;
  lockonTarget(character);
  nextAutoTargetTime = 0;
  lifebarTarget(nullptr);
}

void TargetCameraWork::TargetInit() {
  if (!locked) return;
  nextAutoTargetTime = 0;
  lockonTarget(nullptr);
}

void TargetCameraWork::OnHitEvent(FieldPlayerController* attack, FieldPlayerController* defense) {
  if (autoTargetEnable() || !attack || !attack->IsOwnPC() || !defense || defense->IsOwnPC() || locked) return;
  if (!(defense->IsMob() || defense->isFixedAvatarMonster()) || !defense->isTargetable()) return;
  lifebarTarget(defense);
  lifebarTagetEndTime = frameClock.realTime + hitTargetTime;
}

void TargetCameraWork::Change(Ref<FieldPlayerController>& target, FieldPlayerController* value) {
  if (target.get() == value) return;
  Ref<FieldPlayerController> before = std::exchange(target, value);
  if (before) before->LifeBarUpdate(false, false), Mark(*before, before.get() == anyTarget());
  if (value) value->LifeBarUpdate(false, false), Mark(*value, true);
  if (lockonPanel) lockonPanel->UpdateTarget(locked);
  if (autoTargetPanel) autoTargetPanel->UpdateTarget(autoTargetEnable() ? found.get() : nullptr);
}
