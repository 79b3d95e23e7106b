/*
 * Runs a character on a preview's stage. A display request copies the wanted look and builds it in
 * a task; the per-frame update then turns new emotion effects to the preview camera and carries
 * out a pending destroy once loading is over. The skill variant adds a single skill or a chain of
 * them, moves on when one ends, and after the last returns to standby and may put the weapons
 * away. Its skill updates wait until avatarObject is there.
 */
#include "avatar/AvatarPreviewPlayer.h"

#include "avatar/AvatarUtil.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "data/tables/SkillItemData.h"
#include "engine/Animation.h"
#include "engine/Physics.h"
#include "field/AttackCollisionManager.h"
#include "field/PlayerController.h"
#include "resources/SoundManager.h"

void AvatarPreviewPlayer::OnCreated() {
  FieldPlayerController::OnCreated();
  isSheathe = false;
}

TaskHandle<void> AvatarPreviewPlayer::DisplayStart(const AvatarDisplay& look, Camera* camera) {
  // Set before the task starts, so a destroy request that arrives during the build waits in
  // OnUpdate.
  isLoading = true;
  previewCamera = camera;
  // The look is copied because the task may still be running after the caller's reference has
  // ended.
  return StartTask(Display(std::make_shared<AvatarDisplay>(look)));
}

Task AvatarPreviewPlayer::Display(std::shared_ptr<AvatarDisplay> look) {
  co_await AvatarUtil::SetPreviewAvatarTask(this, look);
  // Motion and billboards come after the await, because they need the new model in place.
  AnimPlayWrapper(GetSysMotion(ActionAnimationType::Standby));
  AvatarUtil::SetBillBoardCamera(previewCamera.get(), &object());
  isLoading = false;
  isInitialized = true;
}

void AvatarPreviewPlayer::DestroyRequest() {
  object().parent(nullptr);
  // Far out of view, as the object may have to live on until loading ends.
  object().localPosition({10000, -10000, -10000});
  isDestroyReq = true;
}

void AvatarPreviewPlayer::SetSheathe(bool enable) {
  isSheathe = enable;
  isSheathMotion = false;
}

void AvatarPreviewPlayer::OnUpdate() {
  if (isEmotioning() && emotionEle) UpdateEmotion();
  // turnedEffect remembers the last effect handled, so the search for billboards runs once per new
  // effect and not in each frame.
  if (m_emotion_effect && turnedEffect != m_emotion_effect) {
    turnedEffect = m_emotion_effect;
    AvatarUtil::SetBillBoardCamera(previewCamera.get(), &m_emotion_effect->object());
  }
  UpdateSysmotionSound();
  if (!isLoading && isDestroyReq) Destroy(&object());
}

void AvatarPreviewPlayer::PlaySysmotionSound(const SysmotionElement* ele, float delay) {
  auto& player = PlayerController::inst;
  if (!ele || ele->soundPath.empty() || !player || !SoundManager::hasInstance()) return;
  // The previous sound is stopped first, so two motions don't sound together.
  StopSysmotionSound();
  // Played at the position of the player's own character, not at that of this preview figure.
  SoundManager::instance()->AddSound2D(TakeSysmotionSound(ele), ele->soundPath, player->object().position(),
                                       ele->soundDelay + delay, true, false);
}

// --- skills

void SkillAvatarPreviewPlayer::OnCreated() {
  auto* body = object().Add<CharacterController>();
  body->height = 1.8f;
  body->radius = 0.5f;
  body->slopeLimit = 90;
  body->stepHeight = 0.3f;
  // Half of the height of 1.8, so the capsule reaches from 0 to 1.8 and its foot is at the
  // object's origin.
  body->center = {0, 0.9f, 0};
  AvatarPreviewPlayer::OnCreated();
  playerType = PlayerType::Opc;
  teamType = static_cast<TeamType>(1);
  if (auto& player = PlayerController::inst) playerName = player->playerName, guildNo = player->guildNo;
  InitShadowObject();
}

void SkillAvatarPreviewPlayer::Interrupt() {
  skillContoroler->StopSkill(true);
  attackCollisionManager->Dispose();
  // Otherwise a sheathing still waiting from the last skill would put the weapons away during the
  // next one.
  sheatheTask.Stop();
}

TaskHandle<void> SkillAvatarPreviewPlayer::DisplayStart(const AvatarDisplay& look, Camera* camera) {
  Interrupt();
  return AvatarPreviewPlayer::DisplayStart(look, camera);
}

void SkillAvatarPreviewPlayer::Begin(const SkillElement* skill, SkillControler::ChainType chainType) {
  Interrupt();
  SheatheCancel();
  if (skill) skillContoroler->StartSkill(skill, chainType);
}

void SkillAvatarPreviewPlayer::StartSkill(const SkillItemElement* skill) {
  Begin(gr().skillData.Find(skill->charge0_normal_skill_id), SkillControler::ChainType::None);
}

void SkillAvatarPreviewPlayer::StartSkill(std::vector<const SkillElement*> skills) {
  skillElements = std::move(skills);
  skillChainLogCnt = 0;
  InitWeaponTrans();
  // Without a skill this just stops what is running, so an empty list also ends the current skill.
  Begin(nullptr, {});
  if (skillElements.empty()) return;
  Begin(skillElements[0], SkillControler::ChainType::None);
  ++skillChainLogCnt;
}

bool SkillAvatarPreviewPlayer::isAttacking() const {
  // Stays true for one second after the last skill. lastSkillEnd starts at -1, so at time 0 the
  // test is 0 < 0 and a fresh preview doesn't count as attacking.
  return skillContoroler->isAttacking() || frameClock.realTime < lastSkillEnd + PreviewDelayAfterCast;
}

void SkillAvatarPreviewPlayer::OnUpdate() {
  if (avatarObject) {
    // Read before the update, so that the frame in which the skill ends can be told from later
    // idle frames; standby and sheathing then start once.
    bool wasAttacking = skillContoroler->isAttacking();
    skillContoroler->Update();
    attackCollisionManager->Update();
    if (!skillContoroler->isAttacking()) {
      if (skillChainLogCnt < skillElements.size()) {
        Continue();
      } else if (wasAttacking) {
        AnimCrossFadeWrapper(GetSysMotion(ActionAnimationType::Standby));
        lastSkillEnd = frameClock.realTime;
        if (enableSheathe) sheatheTask = StartTask(Sheathe());
      }
    }
  }
  AvatarPreviewPlayer::OnUpdate();
}

/// The next skill, if the one before it leads there.
void SkillAvatarPreviewPlayer::Continue() {
  // The count is also the index of the next skill: after the first of {A, B} has begun it is 1, so
  // next is B and before is A.
  auto* next = skillElements[skillChainLogCnt];
  auto* before = skillChainLogCnt ? skillElements[skillChainLogCnt - 1] : nullptr;
  if (!next || !before) return;
  uint8_t leads = before->derivation_type;
  if (leads != SkillElement::DERIVATION_TYPE_CONTINUOUS && leads != SkillElement::DERIVATION_TYPE_COMBINATION) return;
  Begin(next, SkillControler::ChainType::ComboOrContinuous);
  ++skillChainLogCnt;
}

Task SkillAvatarPreviewPlayer::Sheathe() {
  co_await Seconds(3);
  SheatheMotionPlay();
  auto passed = [this](float time) { return frameClock.realTime > sheatheStartTime + time; };
  // Runs until the motion is over and both weapons are hidden. These have separate times, so a
  // weapon may still be hidden after standby has begun.
  while (!isSheathe || !isRightWeaponsheathe || !isLeftWeaponsheathe) {
    co_await NextFrame();
    if (!isRightWeaponsheathe && passed(sheatheRightWeaponHideTime)) SheatheWeapon(true);
    if (!isLeftWeaponsheathe && passed(sheatheLeftWeaponHideTime)) SheatheWeapon(false);
    if (isSheathe || !passed(sheatheMotionLength)) continue;
    SetSheathe(true);
    AnimCrossFadeWrapper(GetSysMotion(ActionAnimationType::Standby));
  }
}

void SkillAvatarPreviewPlayer::OccurEffect(EffectController* effObj, bool) {
  if (!effObj) return;
  if (showEffect) {
    // Position syncing is forced on here, whatever the caller passed.
    FieldPlayerController::OccurEffect(effObj, true);
  } else {
    effObj->stayTime = 0;
  }
}

void StandbyAvatarPreviewPlayer::OnCreated() {
  AvatarPreviewPlayer::OnCreated();
  SetSheathe(true);
}
