/*
 * Finds the weapons of the model, shows or hides them and moves them between the hands and their
 * places on the body. SheatheMotionPlay starts the motion and reads the times from the settings;
 * UpdateSheathe then stores each weapon when its time has come and ends the motion. SheatheCancel
 * brings stored weapons back. The two stored flags, isSheathMotion and isSheathe together describe
 * how far this has got. Characters with a monster's model are left out of it.
 */
#include "field/FieldPlayerController.h"
#include "avatar/avatargen.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "engine/Particles.h"

namespace {

constexpr uint8_t leftHandedWeapon = 7;

// The weapon object itself stays active; only its own renderer and its direct children are
// switched.
void Display(SceneObject* weapon, bool on) {
  if (!weapon) return;
  if (auto* renderer = weapon->Get<Renderer>()) renderer->enabled(on);
  for (SceneObject* part : weapon->children()) part->active(on);
}

void Neutral(const Ref<SceneObject>& hand) {
  if (!hand) return;
  hand->localRotation({});
  hand->localScale({1, 1, 1});
}

SceneObject* FirstChild(const Ref<SceneObject>& hand) {
  return hand && !hand->children().empty() ? hand->children().front() : nullptr;
}

}  // namespace

SceneObject* FieldPlayerController::rightWeaponObj() const {
  // For this category the main weapon is the one in the left hand, so the right and the left
  // weapon are then the same object.
  return rightAvatarWeaponType == leftHandedWeapon ? leftWeapon : rightWeapon;
}

void FieldPlayerController::FindWeaponObject() {
  if (isMonsterModel()) return;
  if (!rightWeaponTrans) rightWeaponTrans = getBone(avatargen::boneName_RightWeapon);
  // The first child of the hand is taken for the weapon, and only while none is known. This has to
  // happen before the weapon is hung elsewhere, because afterwards the hand no longer contains it.
  if (!rightWeaponObj()) rightWeapon = FirstChild(rightWeaponTrans);
  if (!leftWeaponTrans) leftWeaponTrans = getBone(avatargen::boneName_LeftWeapon);
  if (!leftWeapon) leftWeapon = FirstChild(leftWeaponTrans);
}

void FieldPlayerController::InitWeaponTrans() {
  if (isMonsterModel()) return;
  Neutral(rightWeaponTrans);
  Neutral(leftWeaponTrans);
}

void FieldPlayerController::WeaponDispChange(bool enable) {
  if (isMonsterModel()) return;
  if (!rightWeaponObj()) FindWeaponObject();
  Display(rightWeaponObj(), enable);
  Display(leftWeapon, enable);
}

void FieldPlayerController::WeaponTrailDispChange(bool enable) {
  if (isMonsterModel()) return;
  if (!rightWeaponObj()) FindWeaponObject();
  for (SceneObject* weapon : {rightWeaponObj(), leftWeapon.get()}) {
    auto* trail = weapon ? weapon->GetBelow<TrailRenderer>(Inactive::Include) : nullptr;
    if (trail) trail->enabled(enable);
  }
}

// --- putting them away

void FieldPlayerController::SheatheMotionPlay() {
  const AvatarDisplay* look = avatarDisplay();
  if (isMonsterModel() || !look) return;
  sheatheCountStartTime.reset();
  isSheathMotion = true;
  sheatheStartTime = frameClock.realTime;
  auto* motion = gr().sysMotionData.Find(static_cast<uint8_t>(look->sex_no), rightAvatarWeaponType, 0, "close");
  AnimCrossFadeWrapper(motion);
  // Without a motion or a clip length the former value stays, which is 0.8 seconds at first.
  if (float length = motion ? ClipLength(motion->motion_name) : 0) sheatheMotionLength = length;
  if (auto* settings = gr().sheatheSettingsData.Find(rightAvatarWeaponType, 0, 0)) {
    auto& [right, left] = settings->sheath_datas;
    sheatheRightWeaponHideTime = right.set_start_time;
    sheatheLeftWeaponHideTime = left.set_start_time;
    // A left weapon that has no place, or no time to go there, counts as stored from the start.
    // Otherwise UpdateSheathe would still wait for it.
    if (left.storage_name.empty() || left.set_start_time <= 0) isLeftWeaponsheathe = true;
  }
}

void FieldPlayerController::UpdateSheathe() {
  bool isStored = isRightWeaponsheathe && isLeftWeaponsheathe;
  // Goes on after the motion has ended as long as a weapon is still in a hand. With a motion of
  // 0.8 seconds and a hide time of 1, the motion finishes at 0.8 and the weapon follows at 1.
  if (isMonsterModel() || !(isSheathMotion || (isSheathe && !isStored))) return;
  double time = frameClock.realTime - sheatheStartTime;
  if (!isRightWeaponsheathe && time > sheatheRightWeaponHideTime) SheatheWeapon(true);
  if (!isLeftWeaponsheathe && time > sheatheLeftWeaponHideTime) SheatheWeapon(false);
  if (!isSheathe && time > sheatheMotionLength) FinishSheathe();
}

void FieldPlayerController::FinishSheathe() {
  isSheathe = true;
  isSheathMotion = false;
  AnimCrossFadeWrapper(GetSysMotion(ActionAnimationType::Standby));
}

void FieldPlayerController::SheatheWeapon(bool isRight) {
  if (isMonsterModel()) return;
  // Looks the weapons up while they still hang in the hands. The flag is set even if no settings
  // exist, so UpdateSheathe doesn't try again every frame.
  FindWeaponObject();
  (isRight ? isRightWeaponsheathe : isLeftWeaponsheathe) = true;
  auto* settings = gr().sheatheSettingsData.Find(rightAvatarWeaponType, 0, 0);
  if (!settings) return;
  auto& place = settings->sheath_datas[isRight ? 0 : 1];
  Hang(isRight, getBone(place.storage_name), place.set_position, place.set_rotation);
}

/// Weapons of the left hand are mirrored.
void FieldPlayerController::Hang(bool isRight, SceneObject* bone, Vector3 position, Vector3 rotation) {
  SceneObject* weapon = isRight ? rightWeaponObj() : leftWeapon.get();
  if (!weapon || !bone) return;
  // The new parent comes first, because the position, rotation and scale below are relative to it.
  weapon->parent(bone);
  weapon->localPosition(position);
  weapon->localRotation(Quaternion::Euler(rotation));
  weapon->localScale({isRight ? 1.f : -1.f, 1, 1});
}

void FieldPlayerController::SheatheCancel() {
  if (isMonsterModel()) return;
  // While hiding, the weapons stay where they are and keep their stored flags, so a later call can
  // still bring them back. The sheathing state and the countdown end in either case.
  if (!isHiding()) {
    FindWeaponObject();
    for (bool isRight : {true, false}) {
      bool& stored = isRight ? isRightWeaponsheathe : isLeftWeaponsheathe;
      auto& hand = isRight ? rightWeaponTrans : leftWeaponTrans;
      if (!stored || !hand || !(isRight ? rightWeaponObj() : leftWeapon.get())) continue;
      // Empty vectors put the weapon at the origin of the hand, without any turn.
      Hang(isRight, hand, {}, {});
      stored = false;
    }
  }
  isSheathMotion = isSheathe = false;
  sheatheCountStartTime.reset();
}

// Ends the countdown and settles a motion under way. If a weapon is already stored, sheathing is
// completed, and UpdateSheathe stores the other one because isSheathe is set. If none is, the
// weapons stay drawn.
void FieldPlayerController::SheatheCountCancel() {
  sheatheCountStartTime.reset();
  if (!isSheathMotion) return;
  if (isRightWeaponsheathe || isLeftWeaponsheathe) {
    FinishSheathe();  // what still is in a hand follows
  } else {
    SheatheCancel();
  }
}
