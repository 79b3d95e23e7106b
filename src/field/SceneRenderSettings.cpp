#include "field/SceneRenderSettings.h"

#include "avatar/KestroShaders.h"
#include "engine/Camera.h"
#include "engine/Mesh.h"
#include "engine/SurfaceProgram.h"

namespace {

/// From here on the air hides nearly everything (95 %), when it thickens with the distance.
float FogEnd(SceneRenderSettings::FogMode mode, float density, float end) {
  if (mode == SceneRenderSettings::FogMode::Linear || density <= 0) return end;
  return (mode == SceneRenderSettings::FogMode::Exponential ? 3.f : std::sqrt(3.f)) / density;
}

}  // namespace

void SceneRenderSettings::SetRenderSettings() {
  sceneLight.fog = fog;
  sceneLight.fogColor = fogColor;
  sceneLight.fogStart = fogMode == FogMode::Linear ? fogStartDistance : 0;
  sceneLight.fogEnd = FogEnd(fogMode, fogDensity, fogEndDistance);
  sceneLight.ambient = ambientLight;
  sceneLight.sun = sunLight;
  SurfaceProgram::surround = envMapTex;
  if (Camera* camera = Camera::main(); camera && fog) camera->background = fogColor;  // what lies beyond all things
  Material::Global(KestroShaders::sceneShadowColorId) = sceneShadowColor;
}

void SceneRenderSettings::FromRenderSettings() {
  fog = sceneLight.fog;
  fogColor = sceneLight.fogColor;
  fogMode = FogMode::Linear;
  fogStartDistance = sceneLight.fogStart;
  fogEndDistance = sceneLight.fogEnd;
  ambientLight = sceneLight.ambient;
  sunLight = sceneLight.sun;
}

void SceneRenderSettings::OnCreated() {
  inst = this;
  SetRenderSettings();
}

Task SceneRenderSettings::OnStarted() {
  if (!envMapTex) {
    auto picture = Bitmap::Load(fmt::format("assets/avatar/base/Texture/EnvMap{}.png", envMapNo));
    if (picture) envMapTex = std::make_shared<Texture>(std::move(*picture));
  }
  SetRenderSettings();
  return {};
}

void TraceScale::OnLateUpdate() {
  if (targetTransform) object().localScale(targetTransform->localScale() * multiply);
}
