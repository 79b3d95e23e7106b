#pragma once
#include "engine/Particles.h"

class FieldPlayerController;

/// A spawned effect: when it shows, what it follows, and when it ends.
class EffectController : public Component {
 public:
  float startTime = 0;  ///< seconds until it is shown; below 0 its owner shows it
  float stayTime = 1;   ///< how long it stays then
  double stayStartTime = 0;
  Ref<SceneObject> bind_target;
  Quaternion bind_rotation;
  Vector3 bind_offset;
  bool autoDestroy = true;
  bool destroyOnReset = true;
  bool is_bind_rotation = true;  ///< turns with its target

  void Show();
  /// Ends with this character.
  void SetTargetController(FieldPlayerController* target);
  void SetElementColor(Color color);
  static void SetElementColor(const std::vector<Renderer*>& renders, Color color);
  /// Those of the whole effect, also inactive ones.
  std::vector<Renderer*> renders();

  void OnUpdate() override;

 private:
  Ref<FieldPlayerController> targetController;
  bool targetControllerSetted = false;
};

/// Glow of a weapon's arcana. Several on one weapon take turns.
class ArcanaWeaponEffectController : public Component {
 public:
  bool emitting() const { return isTurn; }
  /// Nothing is emitted while the character is drawn transparent.
  bool stopped() const { return isStopped; }
  void stopped(bool value);
  void SetState(bool enable);
  void ResetTime(int32_t index, int32_t max);

  void OnUpdate() override;

 private:
  static constexpr double waveduration = 3;
  bool wave() const { return max > 1; }
  bool TurnHasCome() const;
  int32_t index = 0, max = 1;
  bool isTurn = true, isStopped = false;
};
