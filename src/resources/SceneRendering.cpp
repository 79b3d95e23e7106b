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

void MirrorReflection::Prepare(const Camera& camera) {
  auto* surface = object().Get<Renderer>();
  if (drawing || !surface || !surface->enabled() || !surface->isVisible() || !reflects()) return;
  if (!(camera.cullingMask >> object().layer & 1)) return;
  View& view = views[&camera];
  Vector2 pixels = camera.pixels();
  int width = static_cast<int>(static_cast<float>(m_TextureSize) * pixels.x / std::max(pixels.y, 1.f));
  if (width <= 0) return;
  if (!view.texture || view.texture->height() != m_TextureSize || view.texture->width() != width) {
    view.texture = std::make_shared<RenderTexture>(width, m_TextureSize);
  }
  if (!view.camera) {
    view.camera = SceneObject::Create("Mirror Camera", &object())->Add<Camera>();
    view.camera->enabled(false);  // it only draws here
  }
  Place(camera, view);
  Vector3 up = object().up();
  drawing = true;
  Vector4 before =
      std::exchange(Renderer::clipPlane, {up.x, up.y, up.z, -Dot(up, object().position()) + m_ClipPlaneOffset});
  view.camera->Draw();
  Renderer::clipPlane = before;
  drawing = false;
  surface->material().texture = view.texture;
  surface->material().keywords.insert("MIRROR");
}

/// On the other side of the surface, looking at it. What it sees is the wrong way round, which the surface undoes.
void MirrorReflection::Place(const Camera& camera, View& view) const {
  Vector3 up = object().up();
  auto mirrored = [up](Vector3 way) { return way - up * (2 * Dot(way, up)); };
  SceneObject& eye = view.camera->object();
  eye.position(object().position() + mirrored(camera.object().position() - object().position()));
  eye.rotation(Quaternion::LookRotation(mirrored(camera.object().forward()), mirrored(camera.object().up())));
  Camera& copy = *view.camera;
  copy.fieldOfView = camera.fieldOfView;
  copy.orthographic = camera.orthographic;
  copy.orthographicSize = camera.orthographicSize;
  copy.nearest = camera.nearest;
  copy.farthest = camera.farthest;
  copy.background = camera.background;
  copy.cullingMask = camera.cullingMask & m_ReflectLayers & ~(1u << KestroLayerMask::WATER);
  copy.target = view.texture;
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
  t.value(m_WaterMode, "m_WaterMode");
}

void ShadowSetting::ApplySetting(bool isHeightSetting) const {
  int32_t quality = isHeightSetting ? highQualitySetting : lowQualitySetting;
  Renderer::shadowDistance = quality > 0 ? static_cast<float>(distance) : 0;
}
void ShadowSetting::Widgets(Template& t) {
  t.value(lowQualitySetting, "lowQualitySetting"), t.value(highQualitySetting, "highQualitySetting");
  t.value(distance, "distance");
}

void MiniMapTexture::Widgets(Template& t) { t.value(m_Texture, "m_Texture"), t.value(m_scaleRatio, "m_scaleRatio"); }
