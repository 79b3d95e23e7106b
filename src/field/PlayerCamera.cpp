/*
 * Steers the main camera by easing a look point after the target and placing the camera behind
 * that point along its own view direction. Rotation therefore has to be settled before Place runs,
 * and the shake comes after it because Place overwrites the position. Finger input and the
 * automatic turns, towards a skill's target or the target's forward direction, meet in Turn, which
 * runs only in viewer mode. Jumps use the same placing step but set the look point directly.
 */
#include "field/PlayerCamera.h"

#include "app/GameSystem.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Camera.h"
#include "engine/Material.h"
#include "engine/Mesh.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "field/TargetCameraWork.h"
#include "skills/TouchButtonManager.h"
#include "ui/framework/UIManager.h"

namespace {

// How far a finger turns the view: from a small offset on, up to full speed.
constexpr float turnSpeed = 200 * 1.8f, fullDrag = 0.2f, deadDragX = 0.01f, deadDragY = 0.05f;
constexpr float aligned = 0.983f, forwardSpeed = 8, resetPitch = 23;

// Walls open before these two: the player and whom the player fights.
const int32_t wallHole = Material::Id("_MapWallHole"), foeHole = Material::Id("_MapWallHoleTarget");

float DragSpeed(float drag, float dead) {
  if (std::abs(drag) <= dead) return 0;
  // Subtracting the dead zone lets the speed grow from zero instead of jumping. A drag of 0.11
  // with a dead zone of 0.01 gives 0.1 / 0.2 * 360 = 180 degrees per second.
  return std::clamp(drag - std::copysign(dead, drag), -fullDrag, fullDrag) / fullDrag * turnSpeed;
}

Vector3 Flat(Vector3 direction) { return Vector3{direction.x, 0, direction.z}.normalized(); }
/// As the place wants it, with the sun behind the viewer's shoulder.
void Look(SceneObject& camera, Vector3 angles) {
  constexpr float aside = -24;
  camera.rotation(Quaternion::Euler(angles));
  // Only the yaw enters, so tilting the view leaves the light's height alone; a yaw of 100 turns
  // the light to 76.
  sceneLight.direction = Quaternion::Euler({0, angles.y + aside, 0}) * Vector3{0, -0.75f, 0.67f};
}
/// Above 0 when `b` lies to the right of `a`.
float Side(Vector3 a, Vector3 b) { return a.z * b.x - a.x * b.z; }

}  // namespace

void PlayerCamera::OnCreated() {
  if (!inst) inst = this;
  cameraEffectController = object().GetOrAdd<CameraEffectController>();
  if (GameSystem::inst) trCameraWork = GameSystem::inst->object().GetOrAdd<TargetCameraWork>();
}

Task PlayerCamera::OnStarted() {
  target = &object();
  camLookAt = object().position();
  return {};
}

// --- each frame, after all characters have moved

void PlayerCamera::OnLateUpdate() {
  Camera* camera = Camera::main();
  if (!camera || !SceneManager::currentField()) return;
  if (SceneManager::isFixedCamera()) {
    // Place isn't reached on this path, so the holes from the last frame have to be closed here.
    Material::Global(wallHole) = Material::Global(foeHole) = colors::clear;
    camera->object().position(UIManager::cameraPosition());
    Look(camera->object(), UIManager::cameraRotation());
    return;
  }
  Vector2 drag = TouchButtonManager::GetAnalogData(TouchButtonManager::Styck1);
  float pinch = TouchButtonManager::GetAnalogData(TouchButtonManager::Styck2).y;
  if (isViewerCameraMode && TouchButtonManager::On(TouchButtonManager::ButtonType::CameraReset)) MoveForward();
  // Turn still runs with a zero drag, so an automatic turn under way goes on during the effect.
  if (cameraEffectController->IsPlayingSkillEffect()) drag = {}, pinch = 0;

  if (!isFixedCameraMode || isFixedCameraDistanceMove) {
    auto [nearest, farthest] = distanceLimits();
    // The inner max keeps the upper bound from falling below the lower one, for which clamp is
    // undefined; limits of 8 and 5 give 8.
    distance = std::clamp(distance - pinch, nearest, std::max(nearest, farthest));
  }
  if (isViewerCameraMode) {
    // Only the stronger axis counts, so a mostly sideways drag doesn't tilt the view; a tie goes
    // to the tilt.
    Turn(std::abs(drag.y) < std::abs(drag.x) ? Vector2{drag.x} : Vector2{0, drag.y});
  } else {
    // Dropped so that an old turn doesn't resume when viewer mode comes back.
    skillMode.reset();
    targetForward.reset();
    Look(camera->object(), gr().constData.quarterViewAngle() + GameSystem::cameraAngleOffset());
  }
  // Covers a share of the remaining way each frame: with a `moveDelay` of 10 and a frame of 0.02
  // seconds, a fifth.
  camLookAt = Lerp(camLookAt, targetTransform()->position(), frameClock.realDelta * moveDelay);
  Place();
  cameraEffectController->Shake();
  TouchButtonManager::AnalogRefresh(TouchButtonManager::Styck1);
  TouchButtonManager::AnalogRefresh(TouchButtonManager::Styck2);
}

void PlayerCamera::Place() {
  SceneObject& camera = Camera::main()->object();
  camera.position(camLookAt - camera.forward() * distance);
  constexpr float high = 1, wide = 1.5f;
  auto open = [](int32_t hole, Vector3 feet, float wide) {
    bool plain = SceneManager::inst->graphicConfig.UseMapShaderLowQuality();  // silhouettes show instead
    // The colour carries a position in its first three channels and the width in the fourth.
    Material::Global(hole) = plain ? colors::clear : Color{feet.x, feet.y + high, feet.z, wide};
  };
  open(wallHole, camLookAt, wide);
  FieldPlayerController* foe = trCameraWork ? trCameraWork->anyTarget() : nullptr;
  if (lastFoe.get() != foe) lastFoe = foe, foeInSight = 0;
  // A new foe starts at 0 and the hole is fully open after a third of a second; after 0.1 seconds
  // its width is 1.5 * 0.3 = 0.45.
  foeInSight = std::min(foeInSight + 3 * frameClock.realDelta, 1.f);
  open(foeHole, foe ? foe->object().position() : Vector3(), foe ? wide * foeInSight : 0);
}

std::pair<float, float> PlayerCamera::distanceLimits() const {
  // Viewer mode comes first, so it also overrides the limits of a field with its own camera.
  if (isViewerCameraMode) return {0, std::numeric_limits<float>::max()};
  if (isFixedCameraDistanceMove) return {fixedDistanceMin, fixedDistanceMax};
  return {gr().constData.quarterViewDistanceMin, gr().constData.quarterViewDistanceMax};
}

// --- the player turns it freely

void PlayerCamera::Turn(Vector2 drag) {
  SceneObject& camera = Camera::main()->object();
  float yaw = DragSpeed(drag.x, deadDragX), pitch = DragSpeed(drag.y, deadDragY);
  // A sideways drag cancels both automatic turns, a tilt doesn't. If both are pending, the forward
  // turn goes first.
  if (yaw != 0) {
    skillMode.reset();
    targetForward.reset();
  } else if (targetForward) {
    yaw = ForwardYawSpeed();
  } else if (skillMode) {
    yaw = SkillYawSpeed();
  }
  Quaternion turn = Quaternion::AngleAxis(yaw * frameClock.realDelta, {0, 1, 0}) * camera.rotation();
  // The yaw is multiplied from the left, about the world's upright axis, and the pitch from the
  // right, about the camera's own side axis. Swapping them would make the horizon lean.
  camera.rotation(turn * Quaternion::AngleAxis(-pitch * frameClock.realDelta, {1, 0, 0}));
}

float PlayerCamera::ForwardYawSpeed() {
  Vector3 now = Flat(Camera::main()->object().forward());
  float angle = Angle(now, *targetForward);
  // Looking straight up or down leaves no flat direction to compare, so the turn ends there, as it
  // does within one degree.
  if (now == Vector3() || angle < 1) return targetForward.reset(), 0.f;
  // The speed shrinks with the angle left: 90 degrees give 720 per second, 10 give 80.
  return std::copysign(forwardSpeed * angle, Side(now, *targetForward));
}

/// Until the view lies along the skill's way.
float PlayerCamera::SkillYawSpeed() {
  Vector3 way = Flat(skillMode->target - skillMode->source);
  Vector3 view = Flat(object().position() - Camera::main()->object().position());
  float likeness = Dot(way, view);
  // Both vectors have unit length, so 0.983 means the turn ends within about ten and a half
  // degrees.
  if (likeness > aligned) return skillMode.reset(), 0.f;
  float angle = (1 - (likeness + 1) * 0.5f) * 180;
  Vector3 between = skillMode->target - skillMode->source;
  float length = Vector2{between.x, between.z}.length();
  // Degrees for this frame: at least 1, but no more than the angle left. An angle of 90, a length
  // of 5 and a velocity of 10 give 45.
  float step = std::min(angle, std::max(1.f, angle * length / skillMode->velocity));
  // Turn multiplies by the frame time again, so the step is divided by it here; the lower bound
  // avoids dividing by zero.
  return std::copysign(step / std::max(frameClock.realDelta, 1e-3f), Side(view, way));
}

void PlayerCamera::setSkillMode(Vector3 posTarget, Vector3 posSource, float vel) {
  // Points that coincide on the ground give no direction, so such a request is ignored and an
  // earlier one stays.
  if (Flat(posTarget - posSource) != Vector3()) skillMode = {posTarget, posSource, vel};
}

// --- jumps

bool PlayerCamera::CanMove() const {
  return Camera::main() && SceneManager::currentField() && !SceneManager::isFixedCamera() && targetTransform();
}

void PlayerCamera::MoveImmediate() {
  if (!CanMove()) return;
  camLookAt = targetTransform()->position();
  Place();
}

void PlayerCamera::ResetRotation() {
  // The yaw comes from this component's own object, not from the camera, so a free turn by the
  // player is undone.
  if (CanMove()) Reposition(Quaternion::Euler(resetPitch, object().rotation().angles().y, 0));
}

void PlayerCamera::Reposition(Quaternion rotation) {
  // Set before the jump, since Place derives the position from the rotation.
  if (Camera* camera = Camera::main()) camera->object().rotation(rotation);
  MoveImmediate();
}

void PlayerCamera::MoveForward() {
  skillMode.reset();
  if (trCameraWork) trCameraWork->TargetInit();
  // Only stores the direction; Turn brings the view round over the following frames.
  targetForward = Flat(targetTransform()->forward());
}

void PlayerCamera::SetEventTarget(SceneObject* value, float speed, bool resetPosition) {
  eventTarget = value;
  // The same speed serves the player, so a call that passes null also decides how fast the camera
  // follows from then on.
  moveDelay = speed;
  if (resetPosition) MoveImmediate();
}

// --- fields with a camera of their own

void PlayerCamera::CheckFixedCameraMode(int32_t fieldNumber) {
  auto* settings = gr().fixedCameraSettingsData.Find(fieldNumber);
  isFixedCameraMode = settings;
  if (!settings) {
    isFixedCameraDistanceMove = false;
    return;
  }
  SetFixedCameraData(settings->distance, settings->distanceMin, settings->distanceMax);
  if (Camera* camera = Camera::main()) {
    camera->object().localRotation(Quaternion::Euler(settings->defaultAngle, 180, 0));
  }
}

void PlayerCamera::SetFixedCameraData(float fixedDistance, float distanceMin, float distanceMax) {
  distance = fixedDistance;
  fixedDistanceMin = distanceMin;
  fixedDistanceMax = distanceMax;
  // Equal limits mean a fixed distance: OnLateUpdate then skips the pinch.
  isFixedCameraDistanceMove = distanceMin != distanceMax;
}

// --- shakes

void PlayerCamera::CallShake() { CallShake(60); }

void PlayerCamera::CallShake(uint8_t baseLevel) {
  if (!baseLevel || SceneManager::inst->controlConfig.cameraShakeType == ControlConfig::CameraShakeType::None) return;
  // Level 60 gives 0.6, hence a `vamp` of 0.09 and a `hamp` of 0.042. The overload that takes a
  // CameraShake doesn't check the player's shake setting.
  float strength = baseLevel * 0.01f;
  CallShake(
      {.existTime = 0.3f, .vamp = 0.15f * strength, .vinterval = 0.03f, .hamp = 0.07f * strength, .hinterval = 0.02f});
}
