#include "resources/EffectBehaviours.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto EventTime::Widgets(Template& t) -> void {}
auto PlayerPursuit::OnCreated() -> void {}
auto PlayerPursuit::Follow(bool first) -> void { NotBuilt("PlayerPursuit::Follow"); }
auto SkinnedMeshShape::Widgets(Template& t) -> void {}
auto SkinnedMeshShape::StartOn(Renderer* surface) -> void { NotBuilt("SkinnedMeshShape::StartOn"); }
auto SkinnedMeshToMeshFilter::SetSkinnedMeshRenderer(SkinnedMeshRenderer* skinnedMesh) -> void {
  NotBuilt("SkinnedMeshToMeshFilter::SetSkinnedMeshRenderer");
}
auto SkinnedMeshToMeshFilter::SetMeshRenderer(MeshRenderer* mesh) -> void {
  NotBuilt("SkinnedMeshToMeshFilter::SetMeshRenderer");
}
auto SkinnedMeshToMeshFilter::OnUpdate() -> void {}
auto SkinnedMeshToMeshFilter::OnDestroyed() -> void {}
auto SkinnedMeshToMeshFilter::Widgets(Template& t) -> void {}
auto activateWithDelay::OnUpdate() -> void {}
auto activateWithDelay::Widgets(Template& t) -> void {}
auto ApplyScaleToChildren::SetScale(float scale) -> void { NotBuilt("ApplyScaleToChildren::SetScale"); }
auto ApplyScaleToChildren::Widgets(Template& t) -> void {}
auto BillBoardObject::OnLateUpdate() -> void {}
auto BillBoardObject::Widgets(Template& t) -> void {}
auto CustomBillBoardObject::OnStarted() -> Task { return {}; }
auto CustomBillBoardObject::OnUpdate() -> void {}
auto CustomBillBoardObject::Widgets(Template& t) -> void {}
auto DelayStartObject::OnStarted() -> Task { return {}; }
auto DelayStartObject::OnFixedUpdate() -> void {}
auto DelayStartObject::Widgets(Template& t) -> void {}
auto DeadTime::Widgets(Template& t) -> void {}
auto destroyThisTimed::OnStarted() -> Task { return {}; }
auto destroyThisTimed::Widgets(Template& t) -> void {}
auto EffectMaterialProperty::Apply() -> void { NotBuilt("EffectMaterialProperty::Apply"); }
auto EffectMaterialProperty::Widgets(Template& t) -> void {}
auto EffectMaterialPropertyController::OnCreated() -> void {}
auto EffectMaterialPropertyController::OnLateUpdate() -> void {}
auto EffectMaterialPropertyController::Widgets(Template& t) -> void {}
auto EmissionRotationAdjustment::OnCreated() -> void {}
auto EmissionRotationAdjustment::OnUpdate() -> void {}
auto FuelCellGlowLookAt::OnUpdate() -> void {}
auto moveThis::OnUpdate() -> void {}
auto moveThis::Widgets(Template& t) -> void {}
auto ParticleController::OnCreated() -> void {}
auto ParticleController::OnUpdate() -> void {}
auto ParticleController::Widgets(Template& t) -> void {}
auto ParticleController::Collect(SceneObject& parent, int level) -> void { NotBuilt("ParticleController::Collect"); }
auto ParticleScale::OnStarted() -> Task { return {}; }
auto ParticleScale::Widgets(Template& t) -> void {}
auto ParticleStartTime::OnEnabled() -> void {}
auto ParticleStartTime::Widgets(Template& t) -> void {}
auto TemplateGenerator::OnUpdate() -> void {}
auto TemplateGenerator::Widgets(Template& t) -> void {}
auto TemplateGenerator::Spawn() -> void { NotBuilt("TemplateGenerator::Spawn"); }
auto rampDownParticle::OnStarted() -> Task { return {}; }
auto rampDownParticle::OnUpdate() -> void {}
auto rampDownParticle::Widgets(Template& t) -> void {}
auto RandomRotationStart::OnCreated() -> void {}
auto RandomRotationStart::Widgets(Template& t) -> void {}
auto scaleThisTimed::Widgets(Template& t) -> void {}
auto UVScroller::MaterialScrollData::AddTargetTexture(std::string texturePropertyName) -> bool {
  NotBuilt("UVScroller::MaterialScrollData::AddTargetTexture");
  return {};
}
auto UVScroller::MaterialScrollData::RemoveAtTargetTexture(size_t index) -> void {
  NotBuilt("UVScroller::MaterialScrollData::RemoveAtTargetTexture");
}
auto UVScroller::MaterialScrollData::Step() const -> void { NotBuilt("UVScroller::MaterialScrollData::Step"); }
auto UVScroller::OnCreated() -> void {}
auto UVScroller::OnUpdate() -> void {}
auto UVScroller::Widgets(Template& t) -> void {}
auto ZeroScaleAction::OnCreated() -> void {}
auto ZeroScaleAction::OnUpdate() -> void {}
