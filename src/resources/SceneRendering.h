#pragma once
#include "engine/Camera.h"
#include "engine/LightProbes.h"
#include "engine/Mesh.h"

// What maps carry for their looks.

/// A flat surface that shows the scene from its other side.
class MirrorReflection : public Component {
 public:
  int32_t m_TextureSize = 256;
  float m_ClipPlaneOffset = 0.07f;
  uint32_t m_ReflectLayers = ~0u;

  void OnEnabled() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 protected:
  virtual bool reflects() const { return true; }
  /// What is seen through it, as the right half of the picture; 0: nothing.
  virtual uint32_t refractLayers() const { return 0; }

 private:
  struct View {
    Ref<Camera> camera;
    std::shared_ptr<RenderTexture> texture;
    Vector3 from;  // where the camera stood, and how, when it was last drawn
    Quaternion turn;
    uint64_t drawn = 0;
  };
  void Prepare(const Camera& camera);
  void DrawReflection(const Camera& camera, Camera& copy) const;
  void DrawRefraction(const Camera& camera, Camera& copy) const;
  std::unordered_map<const Camera*, View> views;
  static inline bool drawing = false;  // what a mirror shows has no mirrors of its own
};

/// Water: waves, a mirror, and a view of the ground below, as far as its material can do it.
class SpWater : public MirrorReflection {
 public:
  enum class WaterMode : int32_t { Simple, Reflective, Refractive };
  WaterMode m_WaterMode = WaterMode::Refractive;
  uint32_t m_RefractLayers = ~0u;
  WaterMode mode() const;

  void OnUpdate() override;
  void Widgets(Template& t) override;

 protected:
  bool reflects() const override { return mode() != WaterMode::Simple; }
  uint32_t refractLayers() const override { return mode() == WaterMode::Refractive ? m_RefractLayers : 0; }
};

/// The light of a map's places, for those who come there.
class SceneLightProbes : public Component {
 public:
  std::shared_ptr<LightProbes> lightProbes;
  void SetLightProbes();
  Task OnStarted() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;
};

/// How far a map's shadows are drawn. At quality 0 there are none.
class ShadowSetting : public Component {
 public:
  int32_t lowQualitySetting = 1, highQualitySetting = 1;
  int32_t distance = 60;
  void ApplySetting(bool isHeightSetting) const;
  void OnCreated() override { ApplySetting(false); }
  void Widgets(Template& t) override;
};

/// The picture of a map for the minimap.
class MiniMapTexture : public Component {
 public:
  std::shared_ptr<Texture> m_Texture;
  float m_scaleRatio = 1;  ///< world units in a pixel
  void Widgets(Template& t) override;
};
