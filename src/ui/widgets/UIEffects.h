#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"
#include "engine/Tween.h"

class UiParticles;

/// Shakes an object once.
class ShakePanel : public Component {
 public:
  enum class Size : uint8_t { Small, Middle, Large, Largest };
  /// Nothing without a target. Without a size, as strongly as the last time.
  static void Begin(SceneObject* target, std::optional<Size> size = {});
  static void Begin(Component* target, std::optional<Size> size = {}) {
    if (target) Begin(&target->object(), size);
  }
  void OnCreated() override;

 private:
  void Shake();
  Size size = Size::Middle;
  Vector2 startPosition;
};

/// The sparks where the player taps.
class TapEffect : public Component {
 public:
  static TapEffect* Create();
  Ref<SceneObject> effectOjbect;
  void Emit(Vector2 screenPoint);
  void Emit();
  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 private:
  bool requested = false;
};

/// What animations of the user interface call.
class UIAnimationEventHandler : public Component {
 public:
  Event<> onAnimationEvent;
  void GenericEvents() { onAnimationEvent(); }
  /// By the name of a `UISoundManager::SoundType`.
  void PlayUISound(const std::string& name);
};

/// Lets particles spread with the size of their rectangle. Nothing uses it yet.
class ParticleRectScaler : public Component {
 public:
  void OnLateUpdate() override;

 private:
  Ref<UiParticles> particles;
  std::optional<Vector2> origMySize;
  Vector2 applyedMySize;
  Vector3 origScale3D;
};

using EmojiText = Label;
