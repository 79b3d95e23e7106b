#pragma once
#include "engine/Texture.h"

/// The light and air of a scene.
class SceneRenderSettings : public Component {
 public:
  static inline Ref<SceneRenderSettings> inst;
  enum class FogMode : int32_t { Linear = 1, Exponential, ExponentialSquared };
  bool fog = false;
  Color fogColor{0.5019608f, 0.5019608f, 0.5019608f, 1};
  FogMode fogMode = FogMode::ExponentialSquared;
  float fogDensity = 0.01f, fogStartDistance = 0, fogEndDistance = 300;
  Color ambientLight{0.2f, 0.2f, 0.2f, 1};
  Color sunLight{0.72f, 0.69f, 0.62f, 1};
  Color sceneShadowColor{0.5f, 0.5f, 0.5f, 1};
  int32_t envMapNo = 0;
  std::shared_ptr<Texture> envMapTex;  ///< what shining things reflect

  void SetRenderSettings();
  void FromRenderSettings();
  /// That of the scene, or null.
  static std::shared_ptr<Texture> GetEnvTex() { return inst ? inst->envMapTex : nullptr; }
  void OnCreated() override;
  Task OnStarted() override;
  void Widgets(Template& t) override {
    t.value(fog, "fog"), t.value(fogColor, "fogColor"), t.value(fogMode, "fogMode"), t.value(fogDensity, "fogDensity");
    t.value(fogStartDistance, "fogStartDistance"), t.value(fogEndDistance, "fogEndDistance");
    t.value(ambientLight, "ambientLight"), t.value(sceneShadowColor, "sceneShadowColor"), t.value(envMapNo, "envMapNo");
    t.value(sunLight, "sunLight"), t.value(envMapTex, "envMapTex");
  }
};

/// Keeps its object as large as another one, by a factor.
class TraceScale : public Component {
 public:
  Ref<SceneObject> targetTransform;
  float multiply = 1;
  void OnLateUpdate() override;
  void Widgets(Template& t) override { t.optional(targetTransform, "target"), t.value(multiply, "multiply"); }
};
