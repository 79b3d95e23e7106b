/*
 * Moves a character towards the place it has been told to be at. SetMoveTo and the pushes change
 * `moveToPos`; DoWalking, DoSkillWalking and DoIdling turn it into a `moveDirection` and, outside
 * skills, a motion. Move applies that direction and `forceVelocity` for one frame and sets the
 * character on its ground height. It takes the direction as it stands, so one of the others has to
 * run first. SetMoveImmediate skips the walk and places the character at once.
 */
#include "field/FieldPlayerController.h"
#include "core/CommonUtilBase.h"
#include "data/tables/MonsterData.h"
#include "engine/Physics.h"
#include "field/MoveFloor.h"
#include "field/SceneManager.h"
#include "skills/FieldPlayerConditionManager.h"
#include "skills/SkillControler.h"

namespace {

constexpr float arrivalDistance = 0.25f, warpDistance = 8, walkFade = 0.2f;
constexpr float groundRange = 1000, groundHeight = 0.1f;
// Whoever is pushed flies at full speed and brakes over the last bit.
constexpr float pushSpeed = 15, brakeTime = 0.5f, brakeDistance = 2, brakeAcceleration = 16;

// Height is left out, so a goal right above counts as reached. An offset of (0.2, 5, 0.1) gives
// 0.05, which is below 0.0625 and therefore near.
bool IsNear(Vector3 offset) { return Vector2{offset.x, offset.z}.squaredLength() < arrivalDistance * arrivalDistance; }

}  // namespace

// --- where it goes

void FieldPlayerController::SetMoveTo(Vector3 position, Vector3 rotation) {
  using Action = MonsterElement::ActionType;
  auto action = static_cast<Action>(mobActionType);
  bool staysFixed = IsMob() && (action == Action::ActiveFix || action == Action::NonactiveFix);
  // Before the first placement there is no valid position to walk from, and monsters of the two
  // fixed kinds are placed, not walked.
  if (!isInitializedPos || staysFixed) return SetMoveImmediate(position, rotation);
  moveToPos = position;
  moveEndRot = rotation;
  moveToPosFinished = false;
}

void FieldPlayerController::SetMoveImmediate(Vector3 position, Vector3 rotation) {
  // Otherwise the next Move would put the character at the height of its old place.
  groundPosY.reset();
  object().position(position);
  object().rotation(Quaternion::Euler(rotation));
  StayHere();
  // StayHere reads the angles back from the quaternion, where they can come out in another form,
  // so the given rotation is stored after it.
  moveEndRot = rotation;
  isInitializedPos = true;
}

void FieldPlayerController::StayHere() {
  moveToPosFinished = true;
  moveToPos = object().position();
  moveEndRot = object().rotation().angles();
}

void FieldPlayerController::Face(Vector3 direction) {
  // Without its height the direction cannot tilt the character. One that was purely vertical
  // becomes zero and leaves the facing as it was.
  direction.y = 0;
  if (direction.normalized() != Vector3()) object().rotation(Quaternion::LookRotation(direction));
}

void FieldPlayerController::DoWalking() {
  Vector3 offset = moveToPos - object().position();
  if (IsNear(offset)) {
    moveToPosFinished = true;
    moveDirection = {};
    if (moveFloor && moveFloor->onMoveFloor()) {
      // On a moving floor the goal comes to the character; the other way round would drag it back
      // against the floor.
      moveToPos = object().position();
    } else if (charCtrl && enableCharacterControllerMove()) {
      charCtrl->Move(offset);
    } else {
      object().position(moveToPos);
    }
  } else {
    moveDirection = offset.normalized() * (isCasting ? walkSpeed : runSpeed);
    Face(moveDirection);
    AnimCrossFadeWrapper(GetSysMotion(isCasting ? ActionAnimationType::Walk : ActionAnimationType::Run), walkFade);
    InitWeaponTrans();
  }
  // Applies after both branches: a gap of more than 8, height included, is jumped instead of
  // walked.
  if ((moveToPos - object().position()).squaredLength() > warpDistance * warpDistance) object().position(moveToPos);
}

void FieldPlayerController::DoSkillWalking() {
  // Takes the skill's own direction and leaves zero behind, so it counts once.
  moveDirection = std::exchange(skillContoroler->moveDirection, {});
  if (moveToPosFinished || skillContoroler->moveSpeed() <= 0) return;
  Vector3 offset = moveToPos - object().position();
  moveToPosFinished = IsNear(offset);
  if (moveToPosFinished) return;
  // A buff of 0.2 and a condition rate of 0.5 give 1.2 * 0.5, or 0.6 of the skill's speed.
  float rate = (1 + buffStatus.moveSpeed) * m_condition_manager->MoveSpeedRate();
  moveDirection += offset.normalized() * (skillContoroler->moveSpeed() * rate);
}

void FieldPlayerController::DoIdling() {
  moveDirection = {};
  if (PlayHelplessMotion()) return;
  object().rotation(Quaternion::Euler(moveEndRot));
  InitWeaponTrans();
  AnimCrossFadeWrapper(GetSysMotion(ActionAnimationType::Standby), walkFade);
}

/// Of those who lie on the ground or are being pushed.
bool FieldPlayerController::PlayHelplessMotion() {
  if (!isDead && !blowedEnable() && !knockbackEnable()) return false;
  if (!isDead) InitWeaponTrans();
  // Death goes before being blown away, and that before knockback.
  AnimPlayWrapper(GetSysMotion(isDead           ? ActionAnimationType::DeadDown
                               : blowedEnable() ? ActionAnimationType::Blowed
                                                : ActionAnimationType::Damage));
  return true;
}

void FieldPlayerController::StartIdling() {
  EndTransform();
  EndShield();
  EndSuperArmor();
  EndHidding();
  EndCast(false);
  StopSkill(StopSkillType::DeleteCollisionAll);
  blowed = knockback = {};
  reviveEndTime = 0;
  ResetInputType();  // what reached it as it fell
  EmotionInit();
  InitWeaponTrans();
  AnimPlayWrapper(GetSysMotion(ActionAnimationType::Standby));
  object().rotation(Quaternion::Euler(moveEndRot));
  moveDirection = {};
}

void FieldPlayerController::UpdateMoveFloorController(bool hasMoveFloor) {
  moveFloor = hasMoveFloor ? std::make_unique<MoveFloor>(object()) : nullptr;
}

// --- being pushed

void FieldPlayerController::Push::Start(Vector3 direction, float distance, float leastTime) {
  // A distance of 5 brakes over the last 2: 3 / 15 = 0.2 at full speed plus sqrt(4 / 16) = 0.5 of
  // braking makes 0.7. A distance of 0.5 is all braking and takes 0.25. The inner max keeps a
  // negative distance out of the root.
  float braking = std::min(distance, brakeDistance);
  velocity = direction * pushSpeed;
  restTime =
      std::max(leastTime, (distance - braking) / pushSpeed + std::sqrt(std::max(2 * braking / brakeAcceleration, 0.f)));
}

Vector3 FieldPlayerController::Push::Advance() {
  if (restTime <= 0) return {};
  // Full speed until 0.5 is left, then 16 times the rest: 8 at 0.5, 4 at 0.25.
  Vector3 now = restTime > brakeTime ? velocity : velocity.normalized() * (brakeAcceleration * restTime);
  restTime = std::max(restTime - frameClock.realDelta, 0.f);
  return now;
}

void FieldPlayerController::StartBlowed(Vector3 direction, float distance) {
  // The goal moves with the push, or the character would walk back afterwards.
  moveToPos += direction * distance;
  blowed.Start(direction, distance, 0);
}

void FieldPlayerController::StartKnockback(Vector3 direction, float distance) {
  moveToPos += direction * distance;
  // Even a knockback of no distance keeps a rest time of 0.1.
  knockback.Start(direction, distance, 0.1f);
  EmotionInit();
  StopSkill(StopSkillType::DeleteCollisionReserved);
}

void FieldPlayerController::StartKnockbackPos(Vector3 toPos) {
  Vector3 way = toPos - object().position();
  StartKnockback(way.normalized(), way.length());
  // Replaces the sum made by StartKnockback, which counts from the old goal. Standing at 4 with a
  // goal of 10, a push to 6 would otherwise lead to 12.
  moveToPos = toPos;
}

// --- the frame's movement

bool FieldPlayerController::isCalcGround() {
  if (skillContoroler->isAttacking()) return true;
  // Outside an attack the answer alternates, so Move checks for collisions on every second call.
  // Asking changes the flag, so an extra call would upset the rhythm.
  return b_is_last_ground = !b_is_last_ground;
}

bool FieldPlayerController::enableCharacterControllerMove() const {
  return !SceneManager::IsOptimizeCharaMove() && isRendering;
}

void FieldPlayerController::Move() {
  if (!SceneManager::currentField()) return;
  // Left standing while out of view; the jump in DoWalking still brings it along once it is too
  // far behind.
  if (!isRendering && IsOPC() && moveDirection.y == 0) return;
  Vector3 motion = (moveDirection + forceVelocity) * frameClock.realDelta;
  bool meetsOthers = !blowedEnable() && !knockbackEnable() && isRendering && teamType != TeamType::Empty;
  bool blocked = meetsOthers && isCalcGround() && AdjustVelocity(motion);
  // An outside force may carry the character off its goal, so the walk is opened again. The force
  // itself lasts one frame.
  if (forceVelocity.squaredLength() >= 1e-10f) moveToPosFinished = false;
  forceVelocity = {};

  float ground = GroundHeight();
  // Replaces any vertical movement with the step to the ground.
  motion.y = ground - object().position().y;
  if (charCtrl) charCtrl->enabled(enableCharacterControllerMove());
  if (charCtrl && charCtrl->enabled()) {
    blocked |= (charCtrl->Move(motion) & CharacterController::Sides) != 0;
  } else {
    object().position(object().position() + motion);
  }
  UpdateShadowPosition(ground);
  UpdateWaterEffect(ground);
  // Grows over blocked frames in a row; a single free one sets it back to 0.
  moveCancelTime = blocked ? moveCancelTime + frameClock.realDelta : 0;
}

/// Looked for once after each placement.
float FieldPlayerController::GroundHeight() {
  if (groundPosY) return *groundPosY;
  Vector3 place = object().position();
  // Tries the ground within 1000 first, then a nearby ground position, and settles for 0.1 if both
  // fail.
  auto height = CommonUtilBase::GetGroundHeight(place, groundRange);
  if (!height && CommonUtilBase::GetNearGroundPosition(place)) height = place.y;
  place.y = height.value_or(groundHeight);
  object().position(place);
  groundPosY = place.y;
  return place.y;
}
