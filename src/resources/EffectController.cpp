#include "resources/EffectController.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto EffectController::Show() -> void { NotBuilt("EffectController::Show"); }
auto EffectController::SetTargetController(FieldPlayerController* target) -> void {
  NotBuilt("EffectController::SetTargetController");
}
auto EffectController::SetElementColor(Color color) -> void { NotBuilt("EffectController::SetElementColor"); }
auto EffectController::SetElementColor(const std::vector<Renderer*>& renders, Color color) -> void {
  NotBuilt("EffectController::SetElementColor");
}
auto EffectController::renders() -> std::vector<Renderer*> {
  NotBuilt("EffectController::renders");
  return {};
}
auto EffectController::OnUpdate() -> void {}
auto ArcanaWeaponEffectController::stopped(bool value) -> void { NotBuilt("ArcanaWeaponEffectController::stopped"); }
auto ArcanaWeaponEffectController::SetState(bool enable) -> void { NotBuilt("ArcanaWeaponEffectController::SetState"); }
auto ArcanaWeaponEffectController::ResetTime(int32_t index, int32_t max) -> void {
  NotBuilt("ArcanaWeaponEffectController::ResetTime");
}
auto ArcanaWeaponEffectController::OnUpdate() -> void {}
auto ArcanaWeaponEffectController::TurnHasCome() const -> bool {
  NotBuilt("ArcanaWeaponEffectController::TurnHasCome");
  return {};
}
