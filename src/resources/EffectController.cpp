/*
 * Runs an effect after it was spawned: it follows its bind target, colours the materials that have
 * an element colour and ends with its character. Glows of one weapon take turns by the shared game
 * clock, so they need no link to each other once ResetTime has given each its index and their
 * number. Particles are switched when the turn or the stopped state changes, not in each frame.
 */
#include "resources/EffectController.h"

#include "field/FieldPlayerController.h"

namespace {
const int32_t elementColor = Material::Id("_ElementColor");
}

void EffectController::Show() {
  if (!object().activeSelf()) object().active(true);
}

void EffectController::SetTargetController(FieldPlayerController* target) {
  targetController = target;
  // Tells a character that is gone from one that was never set. Null counts as set too, and ends
  // the effect in its next update.
  targetControllerSetted = true;
}

std::vector<Renderer*> EffectController::renders() { return object().GetAllBelow<Renderer>(Inactive::Include); }

void EffectController::SetElementColor(Color color) { SetElementColor(renders(), color); }

void EffectController::SetElementColor(const std::vector<Renderer*>& renders, Color color) {
  for (Renderer* renderer : renders) {
    if (!dynamic_cast<ParticleSystem*>(renderer) && !dynamic_cast<MeshRenderer*>(renderer)) continue;
    // Asks the shared materials first, so that only renderers with this property get materials of
    // their own.
    bool colored = std::ranges::any_of(renderer->sharedMaterials, [](auto& m) { return m && m->Has(elementColor); });
    if (!colored) continue;
    for (auto& material : renderer->materials()) {
      if (material && material->Has(elementColor)) material->Set(elementColor, color);
    }
  }
}

void EffectController::OnUpdate() {
  if (bind_target) {
    object().position(bind_target->position() + bind_offset);
    if (is_bind_rotation) object().rotation(bind_target->rotation() * bind_rotation);
  }
  if (targetControllerSetted && (!targetController || targetController->isDead)) Destroy(&object());
}

// --- the glow of arcana

void ArcanaWeaponEffectController::SetState(bool enable) {
  for (ParticleSystem* particles : object().GetAllBelow<ParticleSystem>(Inactive::Include)) {
    enable ? particles->Play(false) : particles->Stop(false);
  }
}

void ArcanaWeaponEffectController::stopped(bool value) {
  if (std::exchange(isStopped, value) != value) SetState(!isStopped && isTurn);
}

bool ArcanaWeaponEffectController::TurnHasCome() const {
  // Second 10 lies in span 3, counted from 0, so with max 2 the turn goes to index 3 % 2 = 1.
  return !wave() || static_cast<int64_t>(frameClock.gameTime / waveduration) % max == index;
}

void ArcanaWeaponEffectController::ResetTime(int32_t newIndex, int32_t newMax) {
  index = newIndex, max = newMax;
  isTurn = TurnHasCome();
  SetState(isTurn && !isStopped);
}

void ArcanaWeaponEffectController::OnUpdate() {
  if (TurnHasCome() == isTurn) return;
  isTurn = !isTurn;
  SetState(isTurn && !isStopped);
}
