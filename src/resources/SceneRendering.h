#pragma once
#include "engine/Mesh.h"

// What maps carry for their looks.

/// A surface that shows the scene from its other side.
class PlanarReflection : public Component {
 public:
  bool m_DisablePixelLights = true;
  int32_t m_TextureSize = 256;
  float m_ClipPlaneOffset = 0.07f;
  uint32_t m_ReflectLayers = ~0u;
  void OnCreated() override;
  void OnDisabled() override { views.clear(); }
  void Widgets(Template& t) override;

 protected:
  struct View {
    Ref<Camera> camera;
    std::shared_ptr<RenderTexture> texture;
  };
  /// Before a camera draws the surface.
  virtual void Prepare(const Camera& camera) = 0;
  void DrawReflection(const Camera& camera, View& view, bool mirror);
  std::map<const Camera*, View> views;
  static inline bool drawing = false;  // a view is being drawn: surfaces in it make none of their own
};

/// Water with waves, and a reflection where its material has one.
class SpWater : public Component {
 public:
  enum class WaterMode : int32_t { Simple, Reflective, Refractive };
  WaterMode m_WaterMode = WaterMode::Refractive;
  void OnUpdate() override;
  void Widgets(Template& t) override;
};

class MirrorReflection : public Component {
 public:
  void Widgets(Template& t) override;
};

/// How far a map's shadows reach.
class ShadowSetting : public Component {
 public:
  void ApplySetting(bool isHeightSetting);
};

/// The picture of a map for the minimap.
class MiniMapTexture : public Component {
 public:
  std::shared_ptr<Texture> m_Texture;
  float m_scaleRatio = 1;  ///< world units in a pixel
  void Widgets(Template& t) override;
};
