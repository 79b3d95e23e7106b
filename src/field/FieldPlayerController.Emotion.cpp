/*
 * Plays a character's emotion as a small state machine held in `emotionState`, `emotionEle` and
 * `emotionEndTime`. StartEmotion sets all three with a provisional deadline, a task loads effect,
 * sounds and clips, and PlayEmotion then puts the real deadline in place. UpdateEmotion acts once
 * the deadline has passed: it takes a looping emotion from Motion1 to Motion2, sends a one-shot
 * one into Motion3, and clears everything after that. Monsters go through the same states by way
 * of SetMobEmotion, but with the fixed `mimicry` element and clip names in place of table motions.
 */
#include "field/FieldPlayerController.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/ConstData.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "engine/Animation.h"
#include "field/AnimationClipManager.h"
#include "field/ObjectManager.h"
#include "field/SceneManager.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"

namespace {

constexpr float loadTime = 60, emotionFade = 0.2f, endDelay = 0.3f, seatDistance = 2;

/// The only emotion of monsters: they play something else.
const EmotionElement mimicry = [] {
  EmotionElement element;
  element.emotion_no = 1;
  element.motion_type1 = "mimicry1";
  element.motion_type2 = "mimicry2";
  element.motion_type3 = "mimicry3";
  element.loopFlag = true;
  return element;
}();

}  // namespace

bool FieldPlayerController::isLoopEmotioning() const { return emotionEle && emotionEle->loopFlag; }

void FieldPlayerController::SetArenaResultEmotion(int32_t winNo, int32_t loseNo) {
  // Zero stands for no choice: with winNo 0 and loseNo 7 the win emotion comes from the constants
  // and the lose emotion is 7.
  arenaWinEmotionNo = winNo ? winNo : gr().constData.arenaWinEmotionNo();
  arenaLoseEmotionNo = loseNo ? loseNo : gr().constData.arenaLoseEmotionNo();
}

/// Null for an empty type, or without a look.
const SysmotionElement* FieldPlayerController::EmotionMotion(const std::string& motionType) const {
  const AvatarDisplay* look = avatarDisplay();
  // Reads the current `emotionEle` rather than an argument, so StartEmotion has to set that field
  // before the loading task looks up its motions.
  if (!look || !emotionEle || motionType.empty()) return nullptr;
  uint8_t category = emotionEle->weapon_category ? SysmotionData::ALL_WEAPON_CATEGORY : rightAvatarWeaponType;
  return gr().sysMotionData.Find(static_cast<uint8_t>(look->sex_no), category, 0, motionType);
}

// --- start

void FieldPlayerController::StartEmotion(const EmotionElement* emotion) {
  std::string standby = GetAnimationName(ActionAnimationType::Standby);
  if (isEmotioning() && charAnim && !standby.empty() && charAnim->IsPlaying(standby)) {
    emotionState = EmotionState::None;  // it is over, only nobody has said so
  }
  if (!emotion || isEmotioning()) return;
  emotionEle = emotion;
  emotionState = EmotionState::Motion1;
  // Keeps UpdateEmotion idle while the assets load. PlayEmotion overwrites it; if loading outlasts
  // the 60, UpdateEmotion moves on without it.
  emotionEndTime = frameClock.realTime + loadTime;
  StartTask(StartEmotionInternal(emotion));
}

Task FieldPlayerController::StartEmotionInternal(const EmotionElement* emotion) {
  // Serves twice: it picks the effect, and after the wait it shows whether this request is still
  // the current one.
  int32_t seed = emotion_effect_random_value;
  moveDirection = {};
  // The weapon stays in view only if the emotion allows it and it is sheathed. EmotionInit repeats
  // this condition to bring it back, so the two have to stay alike.
  if (!emotion->weapon_Disp || !isSheathe) WeaponDispChange(false);
  InitWeaponTrans();
  const EmotionEffectElement* effect = emotion->GetRandomStartEffect(seed);
  const SysmotionElement* motion = EmotionMotion(emotion->motion_type1);
  co_await StartTask(LoadEmotion(emotion, effect));
  // Another emotion may have taken its place.
  if (!emotionEle || emotionEle->emotion_no != emotion->emotion_no || emotion_effect_random_value != seed) co_return;
  PlayEmotion(motion);
  SitDown(*emotion);
  if (effect) StartTask(ShowEmotionEffect(effect, emotion->emotion_no));
}

Task FieldPlayerController::LoadEmotion(const EmotionElement* emotion, const EmotionEffectElement* effect) {
  TaskHandle<Asset> effectLoad;
  if (effect) effectLoad = EffectManager::instance()->LoadEffectResource(gr().effectData.Find(effect->effect_id), true);
  std::vector<TaskHandle<SoundManager::LoadedClip>> sounds;
  for (auto* type : {&emotion->motion_type1, &emotion->motion_type2, &emotion->motion_type3}) {
    auto* motion = EmotionMotion(*type);
    if (!motion || motion->soundPath.empty()) continue;
    sounds.push_back(SoundManager::instance()->GetAudioClipWithLoad(motion->soundPath));
  }
  // All loads are requested above before the first wait, so they can overlap instead of queueing
  // one behind the other.
  co_await effectLoad;
  for (auto& sound : sounds) co_await sound;
  co_await Until([] { return AnimationClipManager::instance()->readyToEmotion(); });
}

void FieldPlayerController::PlayEmotion(const SysmotionElement* motion) {
  // Such a monster stays in its standby motion, yet the deadline below is still taken from the
  // emotion.
  if (isFixedAvatarMonster()) {
    AnimPlayWrapper(GetSysMotion(ActionAnimationType::Standby));
  } else if (emotionEle->isCrossFade) {
    AnimCrossFadeWrapper(motion, emotionFade);
  } else {
    AnimPlayWrapper(motion);
  }
  // A time from the table wins over the clip's length. With 0 and a clip of 2.5 the first motion
  // ends 2.5 from now; with 0 and no motion the deadline is now, and UpdateEmotion moves on as
  // soon as the clock advances.
  float time = emotionEle->motion1_playTime;
  if (time == 0 && motion) time = ClipLength(motion->motion_name);
  emotionEndTime = frameClock.realTime + time;
}

void FieldPlayerController::SitDown(const EmotionElement& emotion) {
  if (emotion.action_tag_name.empty() || !SceneManager::objectManager) return;
  auto* seat =
      SceneManager::objectManager->GetNearPosObject(object().position(), seatDistance, emotion.action_tag_name);
  // The tag comes from the emotion's data and may match something other than a chair, which must
  // not move the character.
  if (!seat || ObjectManager::TagToObjectType(seat->tag) != ObjectManager::ObjectType::Chair) return;
  // Also drops a walk in progress, which would otherwise pull the character off its seat again.
  SetMoveImmediate(ObjectManager::GetSitdownChairPosition(*seat), seat->rotation().angles());
}

Task FieldPlayerController::ShowEmotionEffect(const EmotionEffectElement* element, int32_t emotionNo) {
  Ref<EffectController> effect =
      co_await EffectManager::instance()->StartEffect(element->effect_id, element->play_time, 0);
  if (!effect) co_return;
  // The effect arrives after a wait. `m_emotion_effect` holds just one, so a latecomer is removed
  // if the place is taken or its emotion has ended or changed.
  if (m_emotion_effect || !emotionEle || emotionEle->emotion_no != emotionNo) {
    EffectManager::instance()->RemoveEffect(effect);
    co_return;
  }
  effect->object().parent(&object());
  effect->object().localPosition({});
  effect->object().localRotation({});
  // A looping emotion's effect has to last until EmotionEffectInit removes it.
  effect->autoDestroy = !emotionEle->loopFlag;
  m_emotion_effect = effect;
}

// --- its course

void FieldPlayerController::UpdateEmotion() {
  if (frameClock.realTime <= emotionEndTime) return;
  // Reached when Motion3 has run out.
  if (emotionState != EmotionState::Motion1 && emotionState != EmotionState::Motion2) return EmotionInit();
  if (!emotionEle->loopFlag) return EndEmotion();
  // A looping emotion has no end of its own: it stays in Motion2 until EndEmotion is called.
  if (emotionState == EmotionState::Motion2) return;
  if (IsMob()) {
    AnimCrossFadeWrapper(emotionEle->motion_type2, defaultFade, false);
  } else {
    // Without a second motion the state stays at Motion1 and the first motion is left alone.
    if (emotionEle->motion_type2.empty() || !avatarDisplay()) return;
    InitWeaponTrans();
    AnimCrossFadeWrapper(EmotionMotion(emotionEle->motion_type2));
  }
  emotionState = EmotionState::Motion2;
}

void FieldPlayerController::EndEmotion() {
  // Comes before the checks, so the effect goes even if the emotion is already ending.
  EmotionEffectInit();
  if (!isEmotioning() || isEmotionEnding() || !emotionEle) return;
  if (IsMob()) return OnEndMimesisEmotion();
  float delay = emotionEle->motion3_playTime;
  auto* standby = GetSysMotion(ActionAnimationType::Standby);
  if (auto* motion = EmotionMotion(emotionEle->motion_type3)) {
    AnimPlayWrapper(motion);
    // A known clip length replaces motion3_playTime. With a length of 2, standby is queued with 2
    // and the state is cleared 2.3 from now, endDelay included.
    if (float length = ClipLength(motion->motion_name)) delay = length;
    AnimCrossFadeQueuedWrapper(standby, delay);
  } else {
    AnimCrossFadeWrapper(standby);
  }
  emotionState = EmotionState::Motion3;
  emotionEndTime = frameClock.realTime + delay + endDelay;
}

void FieldPlayerController::EmotionInit() {
  if (emotionEle && (!emotionEle->weapon_Disp || !isSheathe) && IsModelRender()) WeaponDispChange(true);
  // Must follow the weapon test, which needs the element. A load still under way then sees that
  // its emotion is gone and gives up.
  emotionEle = nullptr;
  emotionState = EmotionState::None;
  EmotionEffectInit();
}

void FieldPlayerController::EmotionEffectInit() {
  if (m_emotion_effect) EffectManager::instance()->RemoveEffect(m_emotion_effect);
  m_emotion_effect = nullptr;
}

// --- monsters

void FieldPlayerController::SetMobEmotion(int32_t emotionNo) {
  if (emotionNo > 0) {
    StartMimesisEmotion(emotionNo);
  } else if (isEmotioning()) {
    EndEmotion();
  }
}

void FieldPlayerController::StartMimesisEmotion(int32_t emotionNo) {
  // Numbers other than 1 are ignored, and so is a repeat while the mimicry runs.
  if (isEmotioning() || emotionNo != mimicry.emotion_no) return;
  emotionID = emotionNo;
  emotionEle = &mimicry;
  // At first it stands there as something else already.
  AnimPlayWrapper(m_isMimesisEndCall ? mimicry.motion_type1 : mimicry.motion_type2, false);
  // Has to match the motion just chosen: UpdateEmotion leaves a looping Motion2 alone but takes
  // Motion1 on to the second motion.
  emotionState = m_isMimesisEndCall ? EmotionState::Motion1 : EmotionState::Motion2;
}

void FieldPlayerController::OnEndMimesisEmotion() {
  float length = ClipLength(emotionEle->motion_type3);
  AnimPlayWrapper(emotionEle->motion_type3, false);
  // From now on StartMimesisEmotion begins with the first motion.
  m_isMimesisEndCall = true;
  emotionState = EmotionState::Motion3;
  emotionEndTime = frameClock.realTime + (length ? length : emotionEle->motion3_playTime);
}
