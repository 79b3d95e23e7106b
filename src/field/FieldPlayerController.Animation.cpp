/*
 * Turns an action of a character into a named clip and plays it along with its sound. GetSysMotion
 * picks the motion by sex, weapon and whether weapons are put away, AddClip sees to it that the
 * model has the clip, and the wrappers then play, fade or queue it. A sound comes in through a
 * callback, which stores it in sysmotionSound together with its motion in soundPlayingSysmotion.
 * UpdateSysmotionSound compares the two with what the model plays and ends what no longer fits.
 */
#include "field/FieldPlayerController.h"
#include "app/GameSystem.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "engine/Animation.h"
#include "field/AnimationClipManager.h"
#include "resources/SoundManager.h"

namespace {

/// What a motion is called: with weapons drawn, with weapons put away, and by monsters.
struct MotionNames {
  // An empty sheathed name means that the drawn one is used instead. An empty monster name gives a
  // motion that AddClip refuses, so nothing is played.
  const char *drawn, *sheathed, *monster;
};
// The value of ActionAnimationType is the index here, so the rows must follow the order of that
// enum, and actions that share a clip still need a row each.
constexpr auto motionNames = std::to_array<MotionNames>({{"", "", ""},
                                                         {"standby", "cm_standby", "standby"},
                                                         {"walk", "cm_walk", "move"},
                                                         {"run", "cm_run", "move"},
                                                         {"jumpa", "cm_jumpa", "jumpa"},
                                                         {"jumpb", "cm_jumpb", "jumpb"},
                                                         {"jumpc", "cm_jumpc", "jumpc"},
                                                         {"stepf", "", "stepf"},
                                                         {"dead", "", "dead"},
                                                         {"deaddown", "", "dead"},
                                                         {"knockback", "", "damage"},
                                                         {"knockback", "", "damage"},
                                                         {"revival", "", ""}});

const SysmotionElement& MonsterMotion(size_t index) {
  // Built on first use and kept for the whole run, because GetSysMotion hands out addresses into
  // it that callers and sound callbacks hold on to.
  static const auto motions = [] {
    std::array<SysmotionElement, motionNames.size()> all;
    for (size_t i = 0; i < all.size(); ++i) all[i].motion_name = motionNames[i].monster;
    return all;
  }();
  return motions[index];
}

}  // namespace

const SysmotionElement* FieldPlayerController::GetSysMotion(ActionAnimationType atype) const {
  auto index = static_cast<size_t>(atype);
  if (index >= motionNames.size()) return nullptr;
  if (isMonsterModel()) return &MonsterMotion(index);
  const AvatarDisplay* look = avatarDisplay();
  if (!look || atype == ActionAnimationType::None) return nullptr;
  auto sex = static_cast<uint8_t>(look->sex_no);
  std::string_view name = motionNames[index].sheathed;
  // Run with weapons put away looks for "cm_run" among the motions for all weapons. Dead has no
  // such name, so even then it takes "dead" for the weapon type in the right hand.
  if (!isSheathe || name.empty()) {
    return gr().sysMotionData.Find(sex, rightAvatarWeaponType, 0, motionNames[index].drawn);
  }
  if (atype == ActionAnimationType::Standby && standbyPose && !GameSystem::dungeonController) {
    name = standbyPose->motionName;
  }
  return gr().sysMotionData.Find(sex, SysmotionData::ALL_WEAPON_CATEGORY, 0, name);
}

std::string FieldPlayerController::GetAnimationName(ActionAnimationType atype) const {
  auto* motion = GetSysMotion(atype);
  return motion ? motion->motion_name : "";
}

/// Seconds; 0 when the model lacks the clip.
float FieldPlayerController::ClipLength(const std::string& motionName) const {
  auto* state = charAnim && !motionName.empty() ? charAnim->Find(motionName) : nullptr;
  return state ? state->length() : 0;
}

// --- playing

/// Whether the model has the clip, or gets it from the store.
bool FieldPlayerController::AddClip(const std::string& motionName, bool add) {
  if (!charAnim || motionName.empty()) return false;
  if (charAnim->Find(motionName)) return true;
  auto clip = add ? AnimationClipManager::instance()->GetClip(motionName) : nullptr;
  if (clip) charAnim->AddClip(clip, motionName);
  return clip != nullptr;
}

bool FieldPlayerController::AnimPlayWrapper(const std::string& motionName, bool add) {
  return AddClip(motionName, add) && charAnim->Play(motionName);
}

bool FieldPlayerController::AnimCrossFadeWrapper(const std::string& motionName, float fadeTime, bool add) {
  return AddClip(motionName, add) && charAnim->CrossFade(motionName, fadeTime);
}

void FieldPlayerController::AnimPlayWrapper(const SysmotionElement* ele) {
  // A motion that already plays is left alone, so repeated calls restart neither clip nor sound.
  // AddClip has to be asked before IsPlaying, as it also checks charAnim. Monster models must
  // bring the clip themselves.
  if (!ele || !AddClip(ele->motion_name, !isMonsterModel()) || charAnim->IsPlaying(ele->motion_name)) return;
  charAnim->Play(ele->motion_name);
  PlaySysmotionSound(ele, 0);
}

void FieldPlayerController::AnimCrossFadeWrapper(const SysmotionElement* ele, float fadeTime,
                                                 const SysmotionElement* queueEle, float queueFadeTime) {
  if (!ele || !AddClip(ele->motion_name, !isMonsterModel())) return;
  // Asked before the fade begins, since afterwards the motion would count as playing and its sound
  // would be left out.
  bool isNew = !charAnim->IsPlaying(ele->motion_name);
  charAnim->CrossFade(ele->motion_name, fadeTime);
  if (isNew) PlaySysmotionSound(ele, 0);
  // The queued sound waits until the first clip is over: a clip of 1.2 seconds and a soundDelay of
  // 0.3 in the queued motion make a delay of 1.5.
  if (queueEle) AnimCrossFadeQueuedWrapper(queueEle, ClipLength(ele->motion_name), queueFadeTime);
}

void FieldPlayerController::AnimCrossFadeQueuedWrapper(const SysmotionElement* queueEle, float delay,
                                                       float queueFadeTime) {
  if (!queueEle || !AddClip(queueEle->motion_name, !isMonsterModel())) return;
  charAnim->CrossFadeQueued(queueEle->motion_name, queueFadeTime);
  PlaySysmotionSound(queueEle, delay);
}

void FieldPlayerController::SetStandbyAnimation() {
  InitWeaponTrans();
  AnimPlayWrapper(GetSysMotion(ActionAnimationType::Standby));
}

// --- their sounds. A looping one lasts as long as its motion.

void FieldPlayerController::StopSysmotionSound() {
  // A sound that does not loop is only let go here, so it can play to its end after its motion is
  // over.
  if (sysmotionSound && sysmotionSound->isLoop()) Destroy(&sysmotionSound->object());
  sysmotionSound = nullptr;
  soundPlayingSysmotion = nullptr;
}

// The character may be gone or in another motion when the sound arrives, so both are checked again
// then. The element is held by plain pointer and must outlive the request.
Function<void(SoundController*)> FieldPlayerController::TakeSysmotionSound(const SysmotionElement* ele) {
  return [self = Ref(this), ele](SoundController* sound) {
    if (!self || !self->charAnim || !self->charAnim->IsPlaying(ele->motion_name)) return Destroy(&sound->object());
    self->StopSysmotionSound();
    sound->object().parent(&self->object());
    sound->object().localPosition({});
    self->sysmotionSound = sound;
    self->soundPlayingSysmotion = ele;
  };
}

void FieldPlayerController::PlaySysmotionSound(const SysmotionElement* ele, float delay) {
  if (!ele || ele->soundPath.empty()) return;
  StopSysmotionSound();
  SoundManager::instance()->AddSound(TakeSysmotionSound(ele), ele->soundPath, object().position(),
                                     ele->soundDelay + delay, true, false);
}

void FieldPlayerController::UpdateSysmotionSound() {
  if (!soundPlayingSysmotion || !charAnim) return;
  bool plays = sysmotionSound && charAnim->IsPlaying(soundPlayingSysmotion->motion_name);
  // Clears the fields when the sound object itself is gone, and ends a looping sound whose motion
  // has stopped. Other sounds may outlast their motion.
  if (!sysmotionSound || (sysmotionSound->isLoop() && !plays)) StopSysmotionSound();
}
