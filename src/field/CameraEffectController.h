#pragma once

/// How the camera trembles. Times are in seconds, intervals last a quarter of a swing.
struct CameraShake {
  float startTime = 0, existTime = 0;
  float vamp = 0, vinterval = 0, hamp = 0, hinterval = 0;
  int32_t linkedCameraShakeID = 0;
  bool allowOverwrite = true;  ///< by another one, and by the player's fingers
  bool usePlaybackRate = false;
};

/// Shakes the main camera, once the follow camera has placed it.
class CameraEffectController : public Component {
 public:
  Curve shakeCurve;  ///< one swing, from 0 to 1
  float playbackRate = 1;
  bool isBoarding = false;  ///< nothing shakes

  CameraEffectController();
  void CallShake(const CameraShake& shake);
  bool IsPlayingSkillEffect() const { return running && !running->allowOverwrite; }
  bool IsShaking() const { return running.has_value(); }
  void FinalizeShake() { running.reset(); }
  /// Once a frame, after the camera has moved.
  void Shake();

 private:
  std::optional<CameraShake> running;
  float elapsedTime = 0;
  Ref<Camera> refCamera;
};

/// While it is enabled, the follow camera looks at this object instead of the player.
class CameraEffectAttach : public Component {
 public:
  Ref<SceneObject> target;  ///< its own object without one
  float fixedDistance = 0, fixedDistanceMin = 0, fixedDistanceMax = 0;
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 private:
  static inline int effectAttachCounter = 0;
};

/// A second camera that shows something for a while.
class EventCameraComponent : public Component {
 public:
  enum class ZoomType : int32_t { Not, ZoomOut, ZoomIn };
  enum class PlayType : int32_t { Time, Notice };
  ZoomType zoomType{};
  PlayType playType{};
  bool eventStart = false, isEventEndedDestroy = false, isCameraShake = false;
  float eventPlayTime = 10;
  float zoomStartTime = 0, zoomTime = 1, zoomOutMax = 0, zoomInMax = 0;
  float shakeStartTime = 0, shakingTime = 8;
  float shakeVerticalAmp = 0.05f, shakeVerticalInterval = 0.04f;  // degrees
  float shakeHorizontalAmp = 0.15f, shakeHorizontalInterval = 0.05f;

  void EventStart();
  void EventEnd();
  bool IsEventing() const { return eventStartTime.has_value(); }
  static bool IsAnyEventing();

  void OnCreated() override;
  void OnFixedUpdate() override;
  void OnLateUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<Camera> eventCamera;
  std::optional<double> eventStartTime;
  float zoomDefaultValue = 60;
  Vector3 camLookAt;
  std::optional<Quaternion> unshaken;
  Ref<Camera> uiCamera;
  int uiCameraBeforeDepth = 0;
};
