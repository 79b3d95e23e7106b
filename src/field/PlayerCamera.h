#pragma once
#include "field/CameraEffectController.h"
#include "settings/ControlConfig.h"

class FieldPlayerController;
class TargetCameraWork;

/// Leads the main camera after the local player, or after what an event shows.
class PlayerCamera : public Component {
 public:
  static inline Ref<PlayerCamera> inst;
  bool isViewerCameraMode = false;  ///< the player turns it freely
  Ref<TargetCameraWork> trCameraWork;

  SceneObject* targetTransform() const { return eventTarget ? eventTarget.get() : target.get(); }
  void SetTarget(SceneObject* value) { target = value; }
  /// Null leads back to the player.
  void SetEventTarget(SceneObject* value, float speed, bool resetPosition);

  void ResetRotation();
  void Reposition(Quaternion rotation);
  /// Jumps to where it would arrive.
  void MoveImmediate();
  /// Turns to look as its target does.
  void MoveForward();
  /// Turns towards a skill's target.
  void setSkillMode(Vector3 posTarget, Vector3 posSource, float vel = 10);

  /// Some fields have a camera of their own.
  void CheckFixedCameraMode(int32_t fieldNumber);
  void SetFixedCameraData(float fixedDistance, float fixedDistanceMin, float fixedDistanceMax);
  void SaveCurrentDistance() { savedDistance = distance; }
  void LoadSavedDistance() { distance = savedDistance; }
  float Distance() const { return distance; }
  std::pair<float, float> distanceLimits() const;

  // --- shakes
  void CallShake();
  void CallShake(uint8_t baseLevel);
  void CallShake(const CameraShake& shake) { cameraEffectController->CallShake(shake); }
  void SetCameraEffectPlaybackRate(float rate) { cameraEffectController->playbackRate = rate; }

  void OnCreated() override;
  Task OnStarted() override;
  void OnLateUpdate() override;
  static constexpr int order = 10;  // after the characters

 private:
  bool CanMove() const;
  void Place();
  float SkillYawSpeed();
  float ForwardYawSpeed();
  void Turn(Vector2 drag);

  Ref<SceneObject> target, eventTarget;
  Ref<CameraEffectController> cameraEffectController;
  float distance = 13, savedDistance = 13;
  float moveDelay = 10;  // how fast it follows
  Ref<FieldPlayerController> lastFoe;
  float foeInSight = 0;  // how far walls have opened before it
  Vector3 camLookAt;
  struct SkillMode {
    Vector3 target, source;
    float velocity;
  };
  std::optional<SkillMode> skillMode;
  std::optional<Vector3> targetForward;  // it turns there
  bool isFixedCameraMode = false, isFixedCameraDistanceMove = false;
  float fixedDistanceMin = 0, fixedDistanceMax = 0;
};
