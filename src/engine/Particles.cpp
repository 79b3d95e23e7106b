#include "engine/Particles.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

namespace engine {
auto ParticleSystem::Play(bool below) -> void { NotBuilt("ParticleSystem::Play"); }
auto ParticleSystem::Pause(bool below) -> void { NotBuilt("ParticleSystem::Pause"); }
auto ParticleSystem::Stop(bool below) -> void { NotBuilt("ParticleSystem::Stop"); }
auto ParticleSystem::Clear(bool below) -> void { NotBuilt("ParticleSystem::Clear"); }
auto ParticleSystem::isEmitting() const -> bool {
  NotBuilt("ParticleSystem::isEmitting");
  return {};
}
auto ParticleSystem::bounds() const -> Bounds {
  NotBuilt("ParticleSystem::bounds");
  return {};
}
auto ParticleSystem::OnEnabled() -> void {}
auto ParticleSystem::OnDisabled() -> void {}
auto ParticleSystem::Widgets(Template& t) -> void {}
auto ParticleSystem::Draw(const Camera& camera, size_t material) -> void { NotBuilt("ParticleSystem::Draw"); }
auto ParticleSystem::StepAll() -> void { NotBuilt("ParticleSystem::StepAll"); }
auto ParticleSystem::Step(float seconds) -> void { NotBuilt("ParticleSystem::Step"); }
auto ParticleSystem::Emit() -> void { NotBuilt("ParticleSystem::Emit"); }
auto LineRenderer::bounds() const -> Bounds {
  NotBuilt("LineRenderer::bounds");
  return {};
}
auto LineRenderer::Widgets(Template& t) -> void {}
auto LineRenderer::Draw(const Camera& camera, size_t material) -> void { NotBuilt("LineRenderer::Draw"); }
auto TrailRenderer::bounds() const -> Bounds {
  NotBuilt("TrailRenderer::bounds");
  return {};
}
auto TrailRenderer::OnLateUpdate() -> void {}
auto TrailRenderer::OnDisabled() -> void {}
auto TrailRenderer::Widgets(Template& t) -> void {}
auto TrailRenderer::Draw(const Camera& camera, size_t material) -> void { NotBuilt("TrailRenderer::Draw"); }
}  // namespace engine
