#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

class Renderer;

/// A bone that hangs down and swings, like a lock of hair or the end of a cape.
class SpringBone : public Component {
 public:
  float length = 0.3f;   ///< of what hangs on it
  float limit = 40;      ///< it never swings further, in degrees
  float inwards = 0.1f;  ///< how far it gets to the front, where the body is: 0 is not at all, 1 freely
  void Swing(float seconds, Vector3 wind);
  void Widgets(Template& t) override;

 private:
  Vector3 tip, speed;
};

/// Moves all of them below its object, after the motions and as long as somebody sees it.
class SpringBones : public Component {
 public:
  void OnCreated() override;
  void OnLateUpdate() override;
  static constexpr int order = 30;

 private:
  std::vector<Ref<SpringBone>> bones;
  Ref<Renderer> body;
};

}  // namespace engine
