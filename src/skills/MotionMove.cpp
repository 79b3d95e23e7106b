#include "skills/MotionMove.h"

#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "field/AnimationClipManager.h"
#include "field/FieldPlayerController.h"

void MotionMove::Start(FieldPlayerController& character, const MotionElement* newMotion, float newSpeed) {
  using ActionType = MonsterElement::ActionType;
  auto action = static_cast<ActionType>(character.mobActionType);
  bool isRooted = character.IsMob() && (action == ActionType::ActiveFix || action == ActionType::NonactiveFix);
  Stop();
  if (isRooted) return;
  owner = &character;
  motion = newMotion;
  speed = newSpeed;
  startTime = frameClock.realTime;
  previousTime = 0;
  next = 0;
  startRotation = character.object().rotation();
  previousPlace = {};
  if (character.masterMoveTransform) character.masterMoveTransform->localPosition({});
  path = motion ? AnimationClipManager::instance()->GetMasterBone(motion->animName) : nullptr;
}

std::optional<Vector3> MotionMove::Velocity() {
  if (!owner) return {};
  auto time = static_cast<float>(speed * (frameClock.realTime - startTime));
  return time <= 0 ? Vector3() : ElementVelocity(time) + RootVelocity(time);
}

/// Each way counts for the part of the frame that it fills.
Vector3 MotionMove::ElementVelocity(float time) {
  Vector3 velocity;
  float frame = time - previousTime;
  if (!motion || frame <= 0) return velocity;
  auto& ways = motion->motionMoveElements;
  for (; next < ways.size() && ways[next]->move_start_time <= time; ++next) {
    float start = ways[next]->move_start_time, end = start + ways[next]->move_move_time;
    float share = (std::min(time, end) - std::max(start, previousTime)) / frame;
    velocity += startRotation * (ways[next]->move_direction * share);
    if (time < end) break;
  }
  previousTime = time;
  return velocity;
}

Vector3 MotionMove::RootVelocity(float time) {
  if (!path && !owner->masterMoveTransform) return {};
  Vector3 place = path ? Vector3{path->x.At(time), path->y.At(time), path->z.At(time)}
                       : owner->masterMoveTransform->localPosition();
  Vector3 way = place - std::exchange(previousPlace, place);
  return frameClock.realDelta > 0 ? owner->object().rotation() * way / frameClock.realDelta : Vector3();
}
