#pragma once
#include <memory>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Math.h"

namespace engine {

class RenderTexture;

struct Ray {
  Vector3 origin, direction;
  Vector3 At(float distance) const { return origin + direction * distance; }
};

/// Draws what stands before it, looking along +z. Screen points are pixels from the lower left corner; their z is the
/// distance in front of the camera.
class Camera : public Component {
 public:
  float fieldOfView = 60;  ///< vertical, in degrees
  bool orthographic = false;
  float orthographicSize = 5;  ///< half the height that it sees
  float nearest = 0.3f, farthest = 1000;
  enum class Clear : uint8_t { Color, Depth, Nothing } clear = Clear::Color;
  Color background{0.05f, 0.09f, 0.08f, 1};
  int depth = 0;                          ///< cameras with a higher one draw later
  uint32_t cullingMask = ~0u;             ///< one bit for each layer
  Rect viewport{0, 0, 1, 1};              ///< part of the screen or of the target
  std::shared_ptr<RenderTexture> target;  ///< null: the window

  /// Raised after its meshes, while its target is still being drawn: canvases that belong to it.
  Event<> drawn;

  /// The first one that is active and tagged "MainCamera", or null.
  static Camera* main();
  static const std::vector<Camera*>& all();  ///< active ones, by depth; valid until it is asked for again

  Vector2 pixels() const { return screenPart().size(); }
  Rect screenPart() const;  ///< in pixels of the screen or of its target
  Matrix view() const;
  Matrix projection() const;
  Vector3 WorldToScreen(Vector3 point) const;
  Vector3 ScreenToWorld(Vector3 point) const;
  Vector3 WorldToViewport(Vector3 point) const;  ///< 0 to 1
  Ray ScreenRay(Vector2 point) const;

  /// Draws now, whatever its depth; the window does this for all cameras each frame.
  void Draw();
  /// Draws mirrors and shadows, which have targets of their own, before the picture that shows them.
  void Prepare();

  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
