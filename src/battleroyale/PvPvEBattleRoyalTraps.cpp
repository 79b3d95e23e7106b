#include "battleroyale/PvPvEBattleRoyalTraps.h"

#include "core/CommonUtilBase.h"
#include "core/HitShapes.h"
#include "field/AttackCollisionManager.h"
#include "field/PlayerCamera.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/widgets/InformTextWindow.h"

using PvState = PvController::PvState;

void PvPvEBattleRoyalTrap::OnUpdate(PvState, float playTime, float remainTime) {
  playTimeSec = playTime;
  remainTimeSec = remainTime;
}

bool PvPvEBattleRoyalTrap::IsInInteractRange(FieldPlayerController* player) {
  if (!player || player->isDead || player->IsStepping() || player->invincible()) return false;
  if (player->IsOwnPC() && NetManager::inst->isDamageAnnul()) return false;
  return Hits(*player);
}

float PvPvEBattleRoyalTrap::NextBeat() const {
  return playTimeSec - element->coolTimeSec * std::ceil((playTimeSec - remainTimeSec) / element->coolTimeSec);
}

void PvPvEBattleRoyalTrap::Rest() {
  if (modelAnimation && !modelAnimation->isPlaying()) PlayClip("before");
}

void PvPvEBattleRoyalTrap::Hurt(FieldPlayerController& player, Vector3 place) {
  player.StartHitMotion();
  bool showsEffects =
      SceneManager::inst->graphicConfig.GetEffectQualityType(&player) != GraphicConfig::QualityType::None;
  if (showsEffects && !element->interactFinishEffectId_Object.empty() &&
      AttackCollisionGroupInstance::IsHitEffectCreate(player, place)) {
    player.PlayingHitEffObj = EffectManager::instance()->MakeEffect(element->interactFinishEffectId_Object, place,
                                                                    player.object().rotation(), 1, 0, 1);
  }
  if (!player.IsOwnPC()) return;
  if (PlayerController::inst->playerCamera) PlayerController::inst->playerCamera->CallShake();
  if (!element->interactFinishSEPath.empty()) SoundManager::instance()->AddSound(element->interactFinishSEPath, place);
  if (!element->interactFinishMessage_Player.empty()) InformTextWindow::ShowText(element->interactFinishMessage_Player);
  isIntaracting = true;
}

// --- spears

void PvPvEBattleRoyalObjectController_Spears::OnUpdate(PvState pvState, float playTime, float remainTime) {
  PvPvEBattleRoyalTrap::OnUpdate(pvState, playTime, remainTime);
  if (pvState != PvState::Playing) return;
  if (remainTime < nextInteractDungeonTime) {
    PlayClipFromStart("after");
    collisionPassTime = 0;
    nextInteractDungeonTime = NextBeat();
    hittedPlayers.clear();
  } else if (collisionPassTime >= thrust.endTimeSec) {
    collisionPassTime = -1;
  } else if (collisionPassTime >= 0) {
    collisionPassTime += frameClock.realDelta;
  }
}

bool PvPvEBattleRoyalObjectController_Spears::Hits(FieldPlayerController& player) {
  if (collisionPassTime < thrust.startTimeSec || collisionPassTime >= thrust.endTimeSec) return false;
  if (std::ranges::count(hittedPlayers, player.seatId)) return false;
  Vector3 risen = thrust.InitialPosition + thrust.movePerSec * (collisionPassTime - thrust.startTimeSec);
  Vector3 place = object().position() + object().rotation() * risen;
  float yaw = object().rotation().angles().y;
  bool hit = std::ranges::any_of(player.damage_areaS(), [&](const Cylinder& area) {
    return CommonUtilBase::HitTestSquare(place, element->collisionSize, yaw, area.Center);
  });
  if (!hit) return false;
  Hurt(player, place);
  hittedPlayers.push_back(player.seatId);
  return true;
}

// --- the rock

void PvPvEBattleRoyalObjectController_RockFall::status(Status value) {
  if (value == status()) return;
  PvPvEBattleRoyalTrap::status(value);
  if (value == PvPvEBattleRoyalObjectStatus_Enabled) PlayClipFromStart("after");
}

void PvPvEBattleRoyalObjectController_RockFall::FinishInteract() {
  isSendingInteract = true;
  PvPvEBattleRoyalTrap::FinishInteract();
}

// In the tutorial the rock hangs in the air until the lesson lets it fall.
void PvPvEBattleRoyalObjectController_RockFall::OnUpdate(PvState pvState, float playTime, float remainTime) {
  PvPvEBattleRoyalTrap::OnUpdate(pvState, playTime, remainTime);
  if (pvState != PvState::Playing) return;
  if (collisionPassTime >= 0) collisionPassTime += frameClock.realDelta;
  if (!TutorialManager::enable()) return;
  auto* fall = modelAnimation ? modelAnimation->Find("after") : nullptr;
  if (TutorialManager::trapStopState == TutorialManager::TrapStopState::Omen && collisionPassTime >= omenTime) {
    collisionPassTime = -1;
    if (fall) fall->time = omenTime, fall->speed = 0;
  } else if (TutorialManager::trapStopState == TutorialManager::TrapStopState::Attack && collisionPassTime < 0 &&
             fall) {
    collisionPassTime = std::exchange(tutorialOmen, true) ? std::min(fall->time, omenTime) : 0;
    PlayClipFromStart("after", collisionPassTime);
  }
}

bool PvPvEBattleRoyalObjectController_RockFall::Hits(FieldPlayerController&) {
  using Stop = TutorialManager::TrapStopState;
  if (!IsNear()) return false;
  if (!TutorialManager::enable()) {
    if (!isIntaractable() || isSendingInteract) return false;
    return isIntaracting = true;
  }
  if (TutorialManager::trapStopState == Stop::Omen && !std::exchange(tutorialOmen, true)) {
    PlayClipFromStart("after");
    collisionPassTime = 0;
  }
  if (TutorialManager::trapStopState != Stop::Attack) return true;
  return collisionPassTime >= strikeTime && (isIntaracting = true);
}

// --- swamp and fire

bool PvPvEBattleRoyalObjectController_TrapSwamp::Hits(FieldPlayerController& player) {
  if (nextInteractDungeonTime <= remainTimeSec || !IsNear()) return false;
  nextInteractDungeonTime = NextBeat();
  if (player.IsOwnPC()) isIntaracting = true;
  return true;
}

void PvPvEBattleRoyalObjectController_Firebar::OnUpdate(PvState pvState, float playTime, float remainTime) {
  PvPvEBattleRoyalTrap::OnUpdate(pvState, playTime, remainTime);
  interval -= frameClock.realDelta;
  if (!modelAnimation) return;
  rotation = remainTime * 45;
  modelAnimation->object().rotation(Quaternion::Euler({0, rotation, 0}));
}

bool PvPvEBattleRoyalObjectController_Firebar::Hits(FieldPlayerController& player) {
  if (interval > 0) return false;
  Quaternion turn = Quaternion::Euler({0, rotation, 0});
  Vector3 at = player.object().position();
  auto touches = [&](Vector3 end) {
    return CommonUtilBase::DistancePointLine(position() - turn * end, position() + turn * end, at) < hitDistance;
  };
  if (!touches({halfLength, 0, 0}) && !touches({0, 0, halfLength})) return false;
  Hurt(player, position());
  interval = element->coolTimeSec;
  return true;
}
