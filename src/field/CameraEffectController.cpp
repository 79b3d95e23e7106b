/*
 * Changes what the player sees in three separate ways: a shake added to the main camera, an object
 * that takes over as the target of the follow camera, and a second camera shown for a while with
 * its own zoom and tremble. The shake offsets the position that the main camera has at that
 * moment, so Shake() must run after the camera has been placed. The second camera tilts its
 * rotation instead and undoes the tilt in its next late update. Attached targets share a static
 * counter, which decides when the distance of the follow camera is saved and loaded again.
 */
#include "field/CameraEffectController.h"

#include "api/OwnCharacter.h"
#include "core/KestroLayerMask.h"
#include "engine/Camera.h"
#include "field/PlayerCamera.h"
#include "field/SceneManager.h"
#include "ui/framework/CanvasManager.h"

namespace {

constexpr float followSpeed = 10;
constexpr int hiddenDepth = -10, endedDepth = -5;

/// An interval is a quarter of a swing.
float Swing(const Curve& curve, float time, float interval) {
  // Four intervals make one period. With an interval of 0.1 it is 0.4 s, so time 0.5 leaves 0.1, a
  // quarter of the way, where the default curve peaks at 1. An interval of 0 falls back to 1 ms,
  // so nothing is divided by zero.
  float length = interval > 0 ? 4 * interval : 0.001f;
  return curve.At(std::fmod(time, length) / length);
}

/// Up and down between an amplitude and its opposite.
float PingPong(float time, float interval, float amplitude) {
  float part = std::fmod(time / std::max(interval, 0.001f), 4.f);
  // Reaches the amplitude at part 1, crosses zero at 2, reaches the opposite at 3 and climbs back.
  // With an amplitude of 0.15, part 2.5 gives -0.075.
  return amplitude * (part < 1 ? part : part < 3 ? 2 - part : part - 4);
}

}  // namespace

CameraEffectController::CameraEffectController()
    : shakeCurve{{0, 0, 6, 6}, {0.25f, 1, 0, 0}, {0.75f, -1, 0, 0}, {1, 0, 6, 6}} {}

void CameraEffectController::CallShake(const CameraShake& shake) {
  // A shake that doesn't allow overwriting blocks new ones until it has ended; any other is
  // replaced and the time starts again from 0.
  if (isBoarding || IsPlayingSkillEffect()) return;
  running = shake;
  elapsedTime = 0;
  for (float* amplitude : {&running->vamp, &running->hamp}) {
    // Both directions are flipped by separate draws, so repeated calls with the same data don't
    // all start towards the same side.
    if (Random::Value() > 0.5f) *amplitude = -*amplitude;
  }
}

void CameraEffectController::Shake() {
  Camera* camera = Camera::main();
  if (!camera) return;
  // The offset belongs to one camera. If another has become the main one, or none was remembered
  // yet, the shake is dropped.
  if (std::exchange(refCamera, camera) != camera) return FinalizeShake();
  if (!running) return;
  elapsedTime += frameClock.realDelta * (running->usePlaybackRate ? playbackRate : 1);
  // Negative while the delay lasts. existTime counts from the end of the delay: a start of 0.2 and
  // a duration of 0.5 end the shake at 0.7.
  float time = elapsedTime - running->startTime;
  if (time >= 0) {
    SceneObject& view = camera->object();
    // The offset is added to the current position and isn't taken back here. If nothing placed the
    // camera afresh before the next call, the offsets would add up.
    view.position(view.position() + view.right() * (Swing(shakeCurve, time, running->hinterval) * running->hamp) +
                  view.up() * (Swing(shakeCurve, time, running->vinterval) * running->vamp));
  }
  if (time >= running->existTime) FinalizeShake();
}

// --- a thing that the camera follows

void CameraEffectAttach::OnCreated() {
  if (effectAttachCounter++ == 0 && PlayerCamera::inst) PlayerCamera::inst->SaveCurrentDistance();
}

void CameraEffectAttach::OnEnabled() {
  if (!PlayerCamera::inst) return;
  PlayerCamera::inst->SetEventTarget(target ? target.get() : &object(), followSpeed, false);
  PlayerCamera::inst->SetFixedCameraData(fixedDistance, fixedDistanceMin, fixedDistanceMax);
}

void CameraEffectAttach::OnDisabled() {
  // Creation raises the counter, but disabling lowers it. An object that is disabled twice would
  // bring it below 0 without this limit, and the next creation would then not save the distance.
  effectAttachCounter = std::max(effectAttachCounter - 1, 0);
  if (!PlayerCamera::inst) return;
  PlayerCamera::inst->CheckFixedCameraMode(OwnField());
  if (effectAttachCounter == 0) PlayerCamera::inst->LoadSavedDistance();
  PlayerCamera::inst->SetEventTarget(nullptr, followSpeed, false);
}

// --- a second camera

void EventCameraComponent::OnCreated() {
  eventCamera = object().GetOrAdd<Camera>();
  eventCamera->depth = hiddenDepth;
  // Characters and whatever else lies outside these four layers aren't drawn by this camera.
  eventCamera->cullingMask = 1u << KestroLayerMask::BACKGROUND | 1u << KestroLayerMask::MOVE_FLOOR |
                             1u << KestroLayerMask::GROUND | 1u << KestroLayerMask::WALL;
  eventCamera->enabled(false);
  // Holds the camera's own position, not a point it looks at; OnLateUpdate puts the camera back
  // there while it shakes.
  camLookAt = object().position();
  zoomDefaultValue = eventCamera->fieldOfView;
}

void EventCameraComponent::EventStart() {
  eventStartTime = frameClock.realTime;
  int highest = 0;
  for (Camera* camera : Camera::all()) {
    if (camera->object().tag != "UI") highest = std::max(highest, camera->depth);
  }
  // With a main camera at depth 0 this one gets 1 and the UI camera at least 2, so the UI stays on
  // top. Without a main camera it goes above the highest camera that isn't tagged as UI.
  eventCamera->depth = 1 + (Camera::main() ? Camera::main()->depth : highest);
  if (Camera::main()) eventCamera->background = Camera::main()->background;
  uiCamera = &CanvasManager::instance().uiCamera();
  if (uiCamera) {
    uiCameraBeforeDepth = uiCamera->depth;
    uiCamera->depth = std::max(uiCamera->depth, eventCamera->depth + 1);
  }
  eventCamera->enabled(true);
}

void EventCameraComponent::EventEnd() {
  eventCamera->depth = endedDepth;
  // Gives back the depth that EventStart noted before it raised the UI camera.
  if (uiCamera) uiCamera->depth = uiCameraBeforeDepth;
  eventStartTime.reset();
  if (isEventEndedDestroy) Destroy(&object());
}

bool EventCameraComponent::IsAnyEventing() {
  return std::ranges::any_of(Camera::all(), [](Camera* camera) {
    auto* event = camera->object().Get<EventCameraComponent>();
    return event && event->IsEventing();
  });
}

void EventCameraComponent::OnFixedUpdate() {
  if (std::exchange(eventStart, false)) EventStart();
  if (!eventStartTime) return;
  auto time = static_cast<float>(frameClock.realTime - *eventStartTime);
  // With PlayType::Notice there is no time limit, and the event lasts until somebody calls
  // EventEnd().
  if (playType == PlayType::Time && time >= eventPlayTime) return EventEnd();
  // Progress from 0 to 1, held at both ends. With a start of 2 and a duration of 4, time 3 gives
  // 0.25; zooming out by at most 20 from a field of view of 60 then gives 65.
  float zoom = Clamp01((time - zoomStartTime) / std::max(zoomTime, 0.001f));
  float change = zoomType == ZoomType::ZoomIn ? -zoomInMax : zoomType == ZoomType::ZoomOut ? zoomOutMax : 0;
  eventCamera->fieldOfView = zoomDefaultValue + change * zoom;
}

void EventCameraComponent::OnLateUpdate() {
  // Must come before the early returns: it removes the last tilt even when the shake or the event
  // is over, and keeps tilts from piling up.
  if (unshaken) object().rotation(*std::exchange(unshaken, {}));
  if (!isCameraShake || !eventStartTime) return;
  float time = static_cast<float>(frameClock.realTime - *eventStartTime) - shakeStartTime;
  if (time < 0 || time >= shakingTime) return;
  unshaken = object().rotation();
  object().rotation(*unshaken * Quaternion::Euler(PingPong(time, shakeVerticalInterval, shakeVerticalAmp),
                                                  PingPong(time, shakeHorizontalInterval, shakeHorizontalAmp), 0));
  object().position(camLookAt);
}

// --- as templates of maps give them

void CameraEffectAttach::Widgets(Template& t) {
  t.optional(target, "target"), t.value(fixedDistance, "distance");
  t.value(fixedDistanceMin, "nearest"), t.value(fixedDistanceMax, "farthest");
}

// Amplitudes and intervals of the tremble aren't offered to templates, so these keep the defaults
// of the class.
void EventCameraComponent::Widgets(Template& t) {
  t.value(zoomType, "zoom"), t.value(playType, "play"), t.value(eventStart, "starts");
  t.value(isEventEndedDestroy, "once"), t.value(isCameraShake, "shakes"), t.value(eventPlayTime, "time");
  t.value(zoomStartTime, "zoomStart"), t.value(zoomTime, "zoomTime");
  t.value(zoomOutMax, "zoomOutMax"), t.value(zoomInMax, "zoomInMax");
  t.value(shakeStartTime, "shakeStart"), t.value(shakingTime, "shakeTime");
}
