/*
 * Runs the character from frame to frame. Announced actions wait in inputTypeQueue, and OnUpdate
 * takes at most one of them per frame; without one the character walks, follows its emotion or
 * idles. After that come the skill, sheathing, movement, collisions, conditions and speeds, and
 * finally the model. Monsters may skip frames to save time, and dead characters take no actions
 * but still go through the common tasks. Setting heartbeatTime to leaves is how a character asks
 * to be removed.
 */
#include "field/FieldPlayerController.h"

#include "avatar/AvatarUtil.h"
#include "battleroyale/ArcanaDatas.h"
#include "data/tables/ConstData.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/SkillData.h"
#include "engine/Physics.h"
#include "engine/Window.h"
#include "field/AttackCollisionManager.h"
#include "field/MoveFloor.h"
#include "field/SceneManager.h"
#include "net/messages/Combat.h"
#include "skills/FieldPlayerConditionManager.h"
#include "skills/SkillControler.h"
#include "skills/StatusEffectData.h"
#include "social/PartyManager.h"

namespace {

constexpr size_t waitingInputs = 5;
// Seconds of standing before the weapons are put away, seconds of fading out, and the height below
// which a character is given up.
constexpr float sheatheMaxTime = 3, fadeOutTime = 2, lowestPlace = -1000;

}  // namespace

FieldPlayerController::PlayerConstantData::PlayerConstantData()
    : walkSpeed(gr().constData.playerWalkSpeedBase), runSpeed(gr().constData.playerRunSpeedBase) {}

FieldPlayerController::FieldPlayerController()
    : skillContoroler(std::make_unique<SkillControler>(*this)),
      m_condition_manager(std::make_unique<FieldPlayerConditionManager>(*this)),
      attackCollisionManager(std::make_unique<AttackCollisionManager>()),
      stashAvatar(std::make_unique<StashAvatar>()),
      rightAvatarWeaponType(AvatarUtilBase::defaultWeaponCategory()),
      m_statusEffectData(std::make_unique<StatusEffectData>()),
      m_arcanaData(std::make_unique<ArcanaDatas>()) {}

// Defined here rather than in the header, because destroying the unique_ptr members needs their
// complete types and the header only declares them.
FieldPlayerController::~FieldPlayerController() = default;

void FieldPlayerController::OnCreated() {
  charCtrl = object().Get<CharacterController>();
  UpdateMoveFloorController(SceneManager::hasMoveFloor);
}

Task FieldPlayerController::OnStarted() {
  static bool phase = false;  // every second character looks for others in its way in odd frames
  if (!IsOwnPC()) b_is_last_ground = phase = !phase;
  return {};
}

void FieldPlayerController::OnDestroyed() {
  skillContoroler->OnDestroy();
  attackCollisionManager->Dispose();
  stashAvatar->Clear();
  AvatarUtil::UnloadAvatar(&object());
  moveFloor.reset();
  DestroyDebugHitSphere();
}

// A setting below 1 counts as 60. That also keeps SkipsFrame from dividing by zero or by a
// negative rate.
int32_t FieldPlayerController::TargetFrameRate() { return Window::frameRate < 1 ? 60 : Window::frameRate; }

// --- each frame

void FieldPlayerController::OnUpdate() {
  if (moveFloor) moveFloor->Update();
  // A monster without its record, or one that skips this frame, leaves out everything below,
  // including its model. The moving floor has been updated before that.
  if (IsMob() && (!monster || SkipsFrame())) return;
  if (!isDead) UpdateActions();
  UpdateCommonTask();
  if (skillContoroler->isAttacking() && !skillContoroler->isMovableSkill()) StayHere();
  if (isDead) UpdateDead();
  // Whoever falls this deep is marked for removal, whether alive or dead.
  if (object().position().y < lowestPlace) heartbeatTime = leaves;
  if (IsOPC()) UpdatePartyMark();
  UpdateModel();
}

void FieldPlayerController::UpdateModel() {
  UpdateSetAvatarTask();
  if (moveFloor) moveFloor->LateUpdate();
  UpdateAnimationEnable();
  UpdateSysmotionSound();
  UpdateShieldEffect();
}

/// All monsters together have half a frame. Whoever comes too late waits, but not for longer than a second.
bool FieldPlayerController::SkipsFrame() {
  static uint64_t frame = 0;
  static Stopwatch time;
  // The first monster to ask in a new frame restarts the stopwatch, which all monsters share.
  if (std::exchange(frame, frameClock.frame) != frameClock.frame) time.Restart();
  // At 60 frames a second the monsters have 0.5 / 60, about 8.3 milliseconds. One that comes later
  // counts down from 60 and runs regardless once it reaches 0. A new monster begins at 0, so its
  // first frame is never skipped.
  if (updateSkipCount >= 1 && time.seconds() > 0.5 / TargetFrameRate()) return --updateSkipCount, true;
  updateSkipCount = TargetFrameRate();
  return false;
}

void FieldPlayerController::UpdateActions() {
  if (!inputTypeQueue.empty()) {
    ReserveSkillInfo input = inputTypeQueue.front();
    // Taken out before it is carried out. The return leaves walking and idling for a later frame.
    inputTypeQueue.pop_front();
    return ExecuteInput(input);
  }
  // A push takes precedence over walking; the target remains and is taken up again when the push
  // is over.
  bool walks = !moveToPosFinished && !blowedEnable() && !knockbackEnable();
  if (!isAnyAction() && walks) {
    DoWalking();
    // The limit is a squared distance, so it stands for 0.00001 units. Smaller remainders don't
    // count as walking and let the countdown to sheathing go on.
    if ((moveToPos - object().position()).squaredLength() >= 1e-10f) SheatheCountCancel();
  } else if (isEmotioning() && walks) {
    // During an emotion the character is put at its target directly, since walking there would
    // need its own motion.
    SetMoveImmediate(moveToPos, moveEndRot);
  } else if (!isAnyAction() && !isSheathMotion) {
    DoIdling();
    bool mayPutAway = !isSheathe && !sheatheCountStartTime && !isHiding() && !isMonsterModel();
    // The countdown begins once, on the first idle frame with drawn weapons and a running
    // animation. Later frames find it set and don't push it back.
    if (mayPutAway && charAnim && charAnim->enabled()) SetSheatheCount(frameClock.realTime);
  }
}

void FieldPlayerController::UpdateCommonTask() {
  if (!isDead) {
    // Remembered before the update, so the frame in which a skill ends or begins still counts as a
    // skill frame and doesn't advance an emotion or the sheathing.
    bool attacked = skillContoroler->isAttacking();
    skillContoroler->Update();
    if (attacked || skillContoroler->isAttacking()) {
      DoSkillWalking();
    } else if (isEmotioning() && emotionEle) {
      UpdateEmotion();
    } else {
      UpdateSheathe();
    }
    if (sheatheCountStartTime) {
      if (isEmotioning()) {
        // An emotion stops the countdown, so the weapons aren't put away in the middle of it.
        SheatheCountCancel();
      } else if (frameClock.realTime - *sheatheCountStartTime > sheatheMaxTime) {
        SheatheMotionPlay();
      }
    }
  }
  Move();
  attackCollisionManager->Update();
  // Checked here also for the dead, so the time runs out regardless of life.
  if (invincibleEnd && frameClock.realTime > *invincibleEnd) InvincibleStop();
  forceVelocity += blowed.Advance() + knockback.Advance();
  m_condition_manager->UpdateCondition(frameClock.realDelta);
  statusEffectData().Update();
  // Worked out from the base speeds each frame, so rates never pile up. A buff of 0.3 under a
  // condition rate of 0.5 gives 0.65, which turns a base of 2 into 1.3.
  float rate = (1 + buffStatus.moveSpeed) * m_condition_manager->MoveSpeedRate();
  walkSpeed = ConstantData.walkSpeed * rate;
  runSpeed = ConstantData.runSpeed * rate;
  damage_area_updated = true;
}

void FieldPlayerController::UpdateAnimationEnable() {
  // Death overrides conditions that would hold the animation, as its motion must still be able to
  // play.
  if (charAnim) charAnim->enabled(isDead || m_condition_manager->IsAnimationEnable());
}

void FieldPlayerController::UpdateDead() {
  if (!IsMob()) {
    // Players and other characters that aren't monsters stay fully visible when dead; the rest of
    // the method is for monsters.
    deadFadeAlpha = 1;
    return;
  }
  double time = frameClock.realTime - heartbeatTime;  // the motion of its death may still play
  // heartbeatTime can lie in the future here and then works as a delay: the fading waits until the
  // clock has passed it.
  if (time < 0) return;
  if (!isSystemKill) return UpdateDeadEffect();
  // Half a second after the start the alpha is 0.75, and after 2 seconds it is 0. Then the monster
  // is marked for removal.
  deadFadeAlpha = Clamp01(1 - static_cast<float>(time) / fadeOutTime);
  if (time > fadeOutTime) heartbeatTime = leaves;
}

void FieldPlayerController::UpdatePartyMark() {
  if (!PartyManager::inst) return;
  partyMember = PartyManager::inst->IsPartyMember(playerNo);
  bool leads = partyMember && PartyManager::inst->leaderCharaNo() == playerNo;
  // The exchange stores the new state and compares it with the old one, so the life bar is only
  // refreshed when the leadership changes.
  if (std::exchange(partyLeader, leads) != leads) LifeBarUpdate(true, false);
}

// --- what the server announced

void FieldPlayerController::EnqueueInputType(ReserveSkillInfo input) {
  // With five waiting, the oldest is dropped in favour of the new one. A character that lags
  // behind thus catches up with the latest actions.
  if (inputTypeQueue.size() >= waitingInputs) inputTypeQueue.pop_front();
  inputTypeQueue.push_back(input);
}

void FieldPlayerController::SetAdjustMove(Vector3 position, Vector3 target, int32_t skillID, bool tgtPosSelected) {
  EnqueueInputType({ActionInputType::AdjustMove, position, target, skillID, tgtPosSelected});
}

void FieldPlayerController::SetCastSpell(Vector3 position, Vector3 target, int32_t skillID, bool tgtPosSelected) {
  EnqueueInputType({ActionInputType::CastSpell, position, target, skillID, tgtPosSelected});
}

void FieldPlayerController::SetInvokeSkill(Vector3 position, Vector3 target, int32_t skillID, bool tgtPosSelected,
                                           Vector3 CameraDirection) {
  EnqueueInputType({ActionInputType::InvokeSkill, position, target, skillID, tgtPosSelected, CameraDirection});
}

void FieldPlayerController::SetEmotionStartFrom(int32_t emotionNo, int32_t randomValue) {
  if (!isEmotionStartable()) return;
  emotionID = emotionNo;
  emotion_effect_random_value = randomValue;
  // The entry itself carries no number; ExecuteInput reads emotionID when its turn comes.
  EnqueueInputType({ActionInputType::EmotionStart});
}

void FieldPlayerController::ExecuteInput(const ReserveSkillInfo& input) {
  switch (input.actionType) {
    case ActionInputType::EmotionStart:
      StartEmotion(gr().emotionData.Find(emotionID));
      EndCast(false);
      return SheatheCountCancel();
    case ActionInputType::EmotionEnd:
      return EndEmotion();
    case ActionInputType::EmotionCancel:
      return EmotionInit();
    default:
      return ExecuteSkillInput(input);
  }
}

void FieldPlayerController::ExecuteSkillInput(const ReserveSkillInfo& input) {
  using State = SkillControler::SkillState;
  // Sheathing, an emotion and the cast of an item are ended first, so that nothing of them runs on
  // beside the skill.
  SheatheCancel();
  EmotionInit();
  EndCast(false);
  // Other players are put where the server saw them start. This comes before turning, because the
  // direction to the target is measured from the new position.
  if (IsOPC()) object().position(input.position);
  Face(input.target - object().position());
  State state = input.actionType == ActionInputType::CastSpell    ? State::Casting
                : input.actionType == ActionInputType::AdjustMove ? State::AutoApproach
                                                                  : State::Appears;
  std::optional<Vector3> direction;
  // A zero vector stands for no direction. SetCastSpell and SetAdjustMove leave it that way, and
  // the skill then gets an empty optional.
  if (input.CameraDirection != Vector3()) direction = input.CameraDirection;
  skillContoroler->StartSkillState(gr().skillData.Find(input.skillID), state, input.target, input.tgtPosSelected,
                                   direction);
}

bool FieldPlayerController::isAnyActionNotEmotion() const {
  return skillContoroler->isAttacking() || isUsingItem() || isReviving();
}

// --- conditions

void FieldPlayerController::SetCondition(const CharConditionPacket& packet) {
  // The manager holds the conditions. Their rates reach the character through UpdateCommonTask,
  // attackSpeed and rollingRangeRate.
  m_condition_manager->SetCondition(packet.info);
}
bool FieldPlayerController::IsCondtion() const { return m_condition_manager->IsAnyCondition(); }
bool FieldPlayerController::IsRestrictActionCondition(ConditionRestrictType type) const {
  return m_condition_manager->IsRestrictAction(type);
}
bool FieldPlayerController::IsRestrictSkill(int32_t skillItemNo) const {
  return m_condition_manager->IsRestrictSkill(skillItemNo);
}
