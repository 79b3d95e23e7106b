#include "resources/SceneRendering.h"

#include "core/KestroLayerMask.h"

void MirrorReflection::OnEnabled() { Renderer::prepared.Add(this, &MirrorReflection::Prepare); }

void MirrorReflection::OnDisabled() {
  Renderer::prepared.Remove(this);
  for (auto& [camera, view] : views) {
    if (view.camera) Destroy(&view.camera->object());
  }
  views.clear();
}

/// Where a box is in a camera's picture, with some room for waves.
static Rect PartOf(const Camera& camera, const Bounds& box) {
  constexpr float room = 0.015f;
  Vector2 low{1, 1}, high{0, 0};
  for (int corner = 0; corner < 8; ++corner) {
    Vector3 half = box.size / 2,
            way{corner & 1 ? half.x : -half.x, corner & 2 ? half.y : -half.y, corner & 4 ? half.z : -half.z};
    Vector3 at = camera.WorldToViewport(box.center + way);
    if (at.z < camera.nearest) return {0, 0, 1, 1};
    low = {std::min(low.x, at.x - room), std::min(low.y, at.y - room)};
    high = {std::max(high.x, at.x + room), std::max(high.y, at.y + room)};
  }
  return Rect{low.x, low.y, high.x - low.x, high.y - low.y}.Intersection({0, 0, 1, 1});
}

void MirrorReflection::Prepare(const Camera& camera) {
  auto* surface = object().Get<Renderer>();
  if (drawing || !surface || !surface->enabled() || !surface->isVisible() || !reflects()) return;
  if (!(camera.cullingMask >> object().layer & 1)) return;
  View& view = views[&camera];
  Vector2 pixels = camera.pixels();
  int width = static_cast<int>(static_cast<float>(m_TextureSize) * pixels.x / std::max(pixels.y, 1.f));
  if (refractLayers()) width *= 2;
  if (width <= 0) return;
  if (!view.texture || view.texture->height() != m_TextureSize || view.texture->width() != width) {
    view.texture = std::make_shared<RenderTexture>(width, m_TextureSize), view.drawn = 0;
  }
  constexpr int pause = 4;  // in frames: before a camera that stands still little changes, and waves hide it
  const SceneObject& eye = camera.object();
  bool isStill = view.from == eye.position() && view.turn == eye.rotation();
  if (isStill && view.drawn && frameClock.frame < view.drawn + pause) return;
  view.from = eye.position(), view.turn = eye.rotation(), view.drawn = frameClock.frame;
  if (!view.camera) {
    view.camera = SceneObject::Create("Mirror Camera", &object())->Add<Camera>();
    view.camera->enabled(false);  // it only draws here
  }
  Camera& copy = *view.camera;
  copy.fieldOfView = camera.fieldOfView;
  copy.orthographic = camera.orthographic;
  copy.orthographicSize = camera.orthographicSize;
  copy.nearest = camera.nearest;
  copy.farthest = camera.farthest;
  copy.background = camera.background;
  copy.target = view.texture;
  drawing = true;
  Vector4 before = Renderer::clipPlane;
  Rect part = PartOf(camera, surface->bounds());
  Renderer::neededPart = {1 - part.right(), part.y, part.width, part.height};  // the mirror's picture is turned round
  DrawReflection(camera, copy);
  Renderer::neededPart = part;
  if (refractLayers()) DrawRefraction(camera, copy);
  Renderer::neededPart = {0, 0, 1, 1};
  Renderer::clipPlane = before;
  drawing = false;
  Material& material = surface->material();
  material.texture = view.texture;
  material.keywords.insert("MIRROR");
  if (refractLayers()) material.keywords.insert("WATER_REFRACTIVE");
}

/// From the other side of the surface. What is seen there is the wrong way round, which the surface undoes.
void MirrorReflection::DrawReflection(const Camera& camera, Camera& copy) const {
  Vector3 up = object().up(), here = object().position();
  auto mirrored = [up](Vector3 way) { return way - up * (2 * Dot(way, up)); };
  SceneObject& eye = copy.object();
  eye.position(here + mirrored(camera.object().position() - here));
  eye.rotation(Quaternion::LookRotation(mirrored(camera.object().forward()), mirrored(camera.object().up())));
  copy.cullingMask = camera.cullingMask & m_ReflectLayers & ~(1u << KestroLayerMask::WATER);
  copy.viewport = {0, 0, refractLayers() ? 0.5f : 1.f, 1};
  Renderer::clipPlane = {up.x, up.y, up.z, m_ClipPlaneOffset - Dot(up, here)};
  copy.Draw();
}

void MirrorReflection::DrawRefraction(const Camera& camera, Camera& copy) const {
  Vector3 up = object().up();
  copy.object().position(camera.object().position());
  copy.object().rotation(camera.object().rotation());
  copy.cullingMask = camera.cullingMask & refractLayers() & ~(1u << KestroLayerMask::WATER);
  copy.viewport = {0.5f, 0, 0.5f, 1};
  Renderer::clipPlane = {-up.x, -up.y, -up.z, m_ClipPlaneOffset + Dot(up, object().position())};
  copy.Draw();
}

void MirrorReflection::Widgets(Template& t) {
  t.value(m_TextureSize, "m_TextureSize"), t.value(m_ClipPlaneOffset, "m_ClipPlaneOffset");
  t.value(m_ReflectLayers, "m_ReflectLayers");
}

auto SpWater::mode() const -> WaterMode {
  auto* surface = object().Get<Renderer>();
  if (!surface || surface->sharedMaterials.empty() || !surface->sharedMaterials[0]) return WaterMode::Simple;
  auto& words = surface->sharedMaterials[0]->keywords;
  WaterMode can = words.contains("Refractive")   ? WaterMode::Refractive
                  : words.contains("Reflective") ? WaterMode::Reflective
                                                 : WaterMode::Simple;
  return std::min(can, m_WaterMode);
}

void SpWater::OnUpdate() {
  static const int32_t speedId = Material::Id("WaveSpeed"), scaleId = Material::Id("_WaveScale");
  auto* surface = object().Get<Renderer>();
  if (!surface || surface->sharedMaterials.empty()) return;
  Material& material = surface->material();
  Vector4 speed = material.GetVector(speedId);
  float scale = material.GetFloat(scaleId);
  auto offset = [&](float s) { return static_cast<float>(std::remainder(frameClock.gameTime / 20 * s * scale, 1.0)); };
  material.textureOffset({offset(speed[0]), offset(speed[1])});
}

void SpWater::Widgets(Template& t) {
  MirrorReflection::Widgets(t);
  t.value(m_WaterMode, "m_WaterMode"), t.value(m_RefractLayers, "m_RefractLayers");
}

void SceneLightProbes::SetLightProbes() { LightProbes::installed = lightProbes, LightProbes::map = &object(); }
Task SceneLightProbes::OnStarted() {
  SetLightProbes();
  return {};
}
void SceneLightProbes::OnDestroyed() {
  if (LightProbes::installed == lightProbes) LightProbes::installed = nullptr;
}
void SceneLightProbes::Widgets(Template& t) { t.value(lightProbes, "lightProbes"); }

void ShadowSetting::ApplySetting(bool isHeightSetting) const {
  int32_t quality = isHeightSetting ? highQualitySetting : lowQualitySetting;
  Renderer::shadowDistance = quality > 0 ? static_cast<float>(distance) : 0;
}
void ShadowSetting::Widgets(Template& t) {
  t.value(lowQualitySetting, "lowQualitySetting"), t.value(highQualitySetting, "highQualitySetting");
  t.value(distance, "distance");
}

void MiniMapTexture::Widgets(Template& t) { t.value(m_Texture, "m_Texture"), t.value(m_scaleRatio, "m_scaleRatio"); }
