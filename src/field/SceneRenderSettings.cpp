#include "field/SceneRenderSettings.h"

#include "avatar/KestroShaders.h"
#include "engine/Mesh.h"

namespace {

/// From here on the air hides nearly everything (95 %), when it thickens with the distance.
float FogEnd(SceneRenderSettings::FogMode mode, float density, float end) {
  if (mode == SceneRenderSettings::FogMode::Linear || density <= 0) return end;
  return (mode == SceneRenderSettings::FogMode::Exponential ? 3.f : std::sqrt(3.f)) / density;
}

}  // namespace

void SceneRenderSettings::SetRenderSettings() {
  daylight.fog = fog;
  daylight.fogColor = fogColor;
  daylight.fogStart = fogMode == FogMode::Linear ? fogStartDistance : 0;
  daylight.fogEnd = FogEnd(fogMode, fogDensity, fogEndDistance);
  daylight.ambient = ambientLight;
  Material::Global(KestroShaders::sceneShadowColorId) = sceneShadowColor;
}

void SceneRenderSettings::FromRenderSettings() {
  fog = daylight.fog;
  fogColor = daylight.fogColor;
  fogMode = FogMode::Linear;
  fogStartDistance = daylight.fogStart;
  fogEndDistance = daylight.fogEnd;
  ambientLight = daylight.ambient;
}

void SceneRenderSettings::OnCreated() {
  inst = this;
  SetRenderSettings();
}

Task SceneRenderSettings::OnStarted() {
  SetRenderSettings();
  return {};
}

void TraceScale::OnLateUpdate() {
  if (targetTransform) object().localScale(targetTransform->localScale() * multiply);
}
