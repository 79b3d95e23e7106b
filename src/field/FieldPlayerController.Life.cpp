/*
 * Takes a character through death and revival. Kill and KillException set `isDead` with its
 * timestamps and put `deadEffectState` to Init, from where UpdateDeadEffect leads through
 * darkening and dissolving, one state per call. ReviveNoEffect undoes the death, and Revive adds
 * motion, effect and sound to it. `heartbeatTime` serves both the living and the fade, so whoever
 * writes it has to know which of the two is meant.
 */
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "avatar/KestroShaders.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "engine/Animation.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"
#include "skills/SkillControler.h"

namespace {

constexpr float lifeFade = 0.3f;
constexpr float darkenTime = 0.5f, dissolveTime = 1.5f;

PvPvEBattleRoyalObjectManager* BattleRoyalObjects() { return SceneManager::battleRoyalObjectManager; }

}  // namespace

void FieldPlayerController::ResetAliveTime() {
  if (!(isDead && IsMob())) heartbeatTime = frameClock.realTime;  // a dead monster's tells how far it has faded
}

// --- death

void FieldPlayerController::BeginDeath() {
  isDead = true;
  lastDeadTime = frameClock.realTime;
  isSystemKill = false;
  reviveEndTime = 0;
  if (GameSystem::isPvPvEDungeon() && BattleRoyalObjects()) {
    // A body that falls in a trap is put outside it, if a place is found, and keeps its facing.
    // This happens before Kill passes the body to AddDeadBody.
    auto outside = BattleRoyalObjects()->FindTrapOutsidePosition(object().position());
    if (outside) SetMoveImmediate(*outside, object().rotation().angles());
  }
  // With the emotion cleared, a later UpdateEmotion has no motion left to play over the death.
  EmotionInit();
  EndTransform();
  EndShield();
  EndSuperArmor();
  EndHidding();
  EndCast(false);
}

void FieldPlayerController::PlayDeath() {
  // DeadDown is also what PlayHelplessMotion plays for the dead, so both agree on how the body
  // lies.
  AnimCrossFadeWrapper(GetSysMotion(ActionAnimationType::Dead), lifeFade, GetSysMotion(ActionAnimationType::DeadDown),
                       lifeFade);
}

void FieldPlayerController::Kill() {
  BeginDeath();
  deadEffectState = DeadEffectState::Init;
  heartbeatTime = frameClock.realTime;
  // Moves the mark behind the fall: with a clip of 2 it lies 2 ahead of now. The Init step of
  // UpdateDeadEffect does not look at it, so the caller has to hold off until then if the fall is
  // to be seen.
  if (IsMob()) heartbeatTime += ClipLength(GetAnimationName(ActionAnimationType::Dead));
  InitWeaponTrans();
  PlayDeath();
  SheatheCountCancel();
  StopSkill(StopSkillType::DeleteCollisionAll);
  if (BattleRoyalObjects()) BattleRoyalObjects()->AddDeadBody(*this);
}

void FieldPlayerController::KillOnePunch() {
  Kill();
  EffectManager::instance()->MakeEffect(GameConstants::EffectOnePunchKillID, object().position(), object().rotation());
}

void FieldPlayerController::KillException() {
  // Goes round BeginDeath: no death motion plays, so the mark below is not moved behind a clip,
  // and `isSystemKill` is set where BeginDeath clears it.
  isDead = isSystemKill = true;
  lastDeadTime = heartbeatTime = frameClock.realTime;
  reviveEndTime = 0;
  deadEffectState = DeadEffectState::Init;
  moveDirection = {};
  if (!monster || monster->systemKillEffectId.empty()) return;
  auto* effect = EffectManager::instance()->MakeEffect(monster->systemKillEffectId, object().position(),
                                                       object().rotation(), &object());
  EffectManager::ApplyScale(effect, monster->systemKillEffectScale);
}

/// A dead monster darkens, dissolves and leaves. `heartbeatTime` is the start of each step.
void FieldPlayerController::UpdateDeadEffect() {
  auto time = static_cast<float>(frameClock.realTime - heartbeatTime);
  auto next = [this](DeadEffectState state) { deadEffectState = state, heartbeatTime = frameClock.realTime; };
  switch (deadEffectState) {
    case DeadEffectState::Init:
      deadMaterials.clear();
      for (auto* renderer : object().GetAllBelow<Renderer>()) {
        for (auto& material : renderer->materials()) {
          // Materials of other shaders keep their look. The colour is remembered because each
          // later call blends from the original, not from one already darkened.
          if (material->shader == KestroShaders::HalvokenCharaShaderName) {
            deadMaterials.emplace_back(material, material->GetColor(KestroShaders::baseColorId));
          }
        }
      }
      return next(DeadEffectState::ColorTransition);
    case DeadEffectState::ColorTransition:
      for (auto& [material, color] : deadMaterials) {
        // At 0.25 the colour is halfway to black.
        material->Set(KestroShaders::baseColorId, Lerp(color, colors::black, time / darkenTime));
      }
      return time > darkenTime ? next(DeadEffectState::ChangeMaterial) : void();
    case DeadEffectState::ChangeMaterial:
      // The shadow would otherwise stay on the ground under a body that is dissolving.
      if (ShadowObj) Destroy(ShadowObj.get());
      for (auto& [material, color] : deadMaterials) material->transparent = true;
      return next(DeadEffectState::FadeOut);
    case DeadEffectState::FadeOut:
      for (auto& [material, color] : deadMaterials) {
        material->Set(KestroShaders::progressId, time / dissolveTime);
        // At 0.75 both progress and alpha are 0.5. The last pass comes after 1.5 has been
        // exceeded, and Clamp01 keeps alpha from going negative there.
        material->Set(KestroShaders::baseColorId, colors::black.WithAlpha(Clamp01(1 - time / dissolveTime)));
      }
      if (time <= dissolveTime) return;
      deadEffectState = DeadEffectState::End;
      // Now a marker instead of a start time; the End state does not measure from it.
      heartbeatTime = leaves;
      return;
    case DeadEffectState::End:
      return;
  }
}

// --- revival

bool FieldPlayerController::isRescuable() const {
  PlayerController* player = PlayerController::inst;
  if (!isDead || !player || teamType != player->teamType || !GameSystem::isPvPvEDungeonPlaying()) return false;
  auto* match = GameSystem::battleRoyal();
  // A count of 1 already refuses, so a character can be rescued once per match.
  return match && match->IsPlaying(playerNo) && match->RevivedCount(playerNo) < 1;
}

void FieldPlayerController::ReviveNoEffect(int32_t hpRate) {
  stHpRate = hpRate;
  isDead = false;
  lastDeadTime = 0;
  deadFadeAlpha = 1;
  heartbeatTime = frameClock.realTime;
  if (BattleRoyalObjects()) BattleRoyalObjects()->RemoveDeadBody(*this);
}

void FieldPlayerController::Revive(int32_t hpRate) {
  // Has to be read before ReviveNoEffect clears it. Someone who was not dead gets the health and
  // the sound, but neither the rising motion nor the effect.
  bool wasDead = isDead;
  ReviveNoEffect(hpRate);
  skillContoroler->StopSkill(true);
  if (wasDead) {
    AnimCrossFadeWrapper(GetSysMotion(ActionAnimationType::Revival), lifeFade,
                         GetSysMotion(ActionAnimationType::Standby), lifeFade);
    if (SceneObject* effect = EffectManager::GetRevivalEffectObject()) {
      effect->position(object().position());
      DestroyAfter(effect, 3);
    }
  }
  SoundManager::instance()->AddSound("Sound/023_EFFECT_RECOVERY", object().position());
  // The moment the rising motion is over; BeginDeath and StartIdling set it back to 0.
  reviveEndTime = frameClock.realTime + ClipLength(GetAnimationName(ActionAnimationType::Revival));
}
