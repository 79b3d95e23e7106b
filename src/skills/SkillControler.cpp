#include "skills/SkillControler.h"

#include "api/AttackCollisions.h"
#include "app/Environment.h"
#include "battleroyale/ArcanaDatas.h"
#include "core/CommonUtilBase.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "engine/Animation.h"
#include "field/AnimationClipManager.h"
#include "field/PlayerCamera.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "field/TargetCameraWork.h"
#include "net/NetManager.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"
#include "skills/ShortCutManager.h"

namespace {

constexpr double longestApproach = 1;
constexpr float castDistance = 3, positionHint = 2, aimOffset = 0.5f, meleeReach = 0.25f, heightSlack = 2;

Vector3 Flat(Vector3 way) { return {way.x, 0, way.z}; }

}  // namespace

SkillControler::SkillControler(FieldPlayerController& owner) : playerController(owner) {}

bool SkillControler::isLocal() const { return playerController.IsOwnPC(); }
SceneObject& SkillControler::body() const { return playerController.object(); }

// --- starting and stopping

bool SkillControler::StartSkill(const SkillElement* tSkill, ChainType chainType, std::optional<Vector3> direction,
                                int64_t itemUID) {
  playerController.WeaponTrailDispChange(false);
  UsingSkillElement = tSkill;
  limitSkillState.reset();
  initializedState.reset();
  consumeItemUid = itemUID;
  currentSpeed = tSkill->isAvoidSkill ? 1 : playerController.attackSpeed();
  rangeRate = tSkill->isAvoidSkill ? playerController.rollingRangeRate() : 1;
  effectFooter.clear();
  auto& arcana = playerController.elementAttributes;
  if (tSkill->arcanaExpansionType != SkillElement::ArcanaExpansionType::None && !arcana.empty()) {
    int32_t& last = playerController.arcanaData().lastEffectIndex;
    last = (last + 1) % static_cast<int32_t>(arcana.size());
    effectFooter = arcana[static_cast<size_t>(last)]->effectFooter;
  }
  skillDirection = direction;
  skillState = chainType == ChainType::None && !isLocal() ? SkillState::Casting : SkillState::AutoApproach;
  if (chainType == ChainType::None) targetPlayer = nullptr;
  if (chainType != ChainType::ComboOrContinuous) selectedPosition.reset(), target.reset();

  moveDirection = {};
  DeleteEffects();
  FindMotion();
  motionMove.Stop();
  return true;
}

void SkillControler::FindMotion() {
  bool isMonster = playerController.isFixedAvatarMonster();
  usedSkillMotion = isMonster ? UsingSkillElement->skill_motion_by_weapon().front()
                              : UsingSkillElement->skill_motion_by_weapon(playerController.GetEquipWeaponCategory(), 0);
  bool approaches = skillState == SkillState::AutoApproach && UsingSkillElement->spellcasting_time > 0 &&
                    UsingSkillElement->adjustment_target != SkillElement::ADJUSTMENT_TARGET_EMPTY;
  if (!usedSkillMotion || !approaches) return;
  usedAdjustEffect = MakeEffect({usedSkillMotion->adjustment_effect_id, usedSkillMotion->adjustment_effect_start_time,
                                 usedSkillMotion->adjustment_effect_display_time},
                                1);
}

bool SkillControler::StartSkillState(const SkillElement* tSkill, SkillState state, Vector3 pos, bool tgtPosSelected,
                                     std::optional<Vector3>) {
  if (!tSkill) return false;
  StartSkill(tSkill, ChainType::None);
  limitSkillState = skillState = state;
  target = Target{pos};
  if (tgtPosSelected && (playerController.IsOPC() || playerController.IsMob())) selectedPosition = pos;
  return true;
}

void SkillControler::StopSkill(bool deleteEffect) {
  if (UsingSkillElement) playerController.WeaponTrailDispChange(false);
  UsingSkillElement = nullptr;
  effectFooter.clear();
  consumeItemUid = 0;
  skillState = SkillState::SkillReady;
  skillDirection.reset();
  motionMove.Stop();
  if (deleteEffect) DeleteEffects();
}

// --- each frame

void SkillControler::Update() {
  for (bool goesOn = true; goesOn;) {
    if (limitSkillState && *limitSkillState != skillState) return StopSkill(true);
    if (!UsingSkillElement || skillState == SkillState::SkillReady) return;
    bool entering = initializedState != skillState;
    initializedState = skillState;
    switch (skillState) {
      case SkillState::AutoApproach:
        goesOn = Approach(entering);
        break;
      case SkillState::Casting:
        goesOn = Cast(entering);
        break;
      case SkillState::Appears:
        goesOn = Appear(entering);
        break;
      case SkillState::DelayAfterCast:
        goesOn = Rest(entering);
        break;
      default:
        skillState = SkillState::SkillForbid;
        return;
    }
  }
}

bool SkillControler::Approach(bool entering) {
  if (entering) {
    if (isLocal()) Aim();
    if (target) {
      if (isLocal() && PlayerCamera::inst) PlayerCamera::inst->setSkillMode(target->position, body().position());
      if (usedSkillMotion) PlayMotion(usedSkillMotion->adjustment_motion());
      autoApprochStartTime = frameClock.realTime;
      if (isLocal()) {
        NetManager::inst->SendAdjustMove(UsingSkillElement->skill_no, target->position, body().position(),
                                         selectedPosition.has_value());
      }
      Attach(usedAdjustEffect);
    }
  }
  if (target && UsingSkillElement->adjustment_type == SkillElement::ADJUSTMENT_TYPE_MELEE) return StepTowardsTarget();
  if (target) LookAtTarget();
  skillState = SkillState::Casting;
  return true;
}

/// False while it is on its way.
bool SkillControler::StepTowardsTarget() {
  auto& constants = gr().constData;
  LookAtTarget();
  float distance = Flat(target->position - body().position()).length();
  float speed = std::min(constants.autoApproachSpeed(),
                         distance / frameClock.gameDelta);  // not beyond it, however long the frame is
  moveDirection = body().forward() * speed;
  bool hasArrived = playerController.moveCancelTime > constants.autoApproachCancelTime() ||
                    distance < constants.autoApproachDestThreshold() + target->range;
  bool takesTooLong = frameClock.realTime - autoApprochStartTime > longestApproach;
  if (!hasArrived && !takesTooLong) return false;
  moveDirection = {};
  skillState = SkillState::Casting;
  return hasArrived;
}

bool SkillControler::Cast(bool entering) {
  if (entering) BeginCast();
  FaceTarget();
  if (auto velocity = motionMove.Velocity()) moveDirection = *velocity * rangeRate;
  if (currentSpeed * (frameClock.realTime - castStartTime) < UsingSkillElement->spellcasting_time) return false;
  motionMove.Stop();
  bool paid =
      playerController.HasSkillCost(*UsingSkillElement) && playerController.ConsumeSkillCost(*UsingSkillElement);
  if (!paid) return StopSkill(true), false;
  skillState = SkillState::Appears;
  return true;
}

void SkillControler::BeginCast() {
  castStartTime = frameClock.realTime;
  if (usedSkillMotion && UsingSkillElement->spellcasting_time > 0) {
    PlayMotion(usedSkillMotion->spellcasting_motion());
    usedCastEffect =
        MakeEffect({usedSkillMotion->spellcasting_effect_id, usedSkillMotion->spellcasting_effect_start_time,
                    usedSkillMotion->spellcasting_effect_display_time},
                   currentSpeed);
    Attach(usedCastEffect);
  }
  if (usedSkillMotion) {
    PlaySound(usedSkillMotion->spellcasting_sound_id, usedSkillMotion->spellcasting_sound_start_time);
  }
  if (!isLocal()) return;
  Vector3 place = body().position();
  NetManager::inst->SendCastSpell(UsingSkillElement->skill_no, place + body().forward() * castDistance, place,
                                  selectedPosition.has_value());
  if (UsingSkillElement->moveSpeed > 0) {
    PlayerController& player = *PlayerController::inst;
    player.SendPosToNetwork(place + player.GetInputDirection() * positionHint);
  }
}

bool SkillControler::Appear(bool entering) {
  if (entering) BeginAppear();
  FaceTarget();
  if (auto velocity = motionMove.Velocity()) moveDirection = *velocity * rangeRate;
  if (currentSpeed * (frameClock.realTime - invokeStartTime) <= UsingSkillElement->invoke_time) return false;
  motionMove.Stop();
  skillState = SkillState::DelayAfterCast;
  return true;
}

void SkillControler::BeginAppear() {
  invokeStartTime = frameClock.realTime;
  bool hasTarget = targetPlayer && !targetPlayer->isDead;
  // Others have told where they aim. Whoever aims at nobody has it fall around himself.
  Vector3 place = hasTarget ? targetPlayer->object().position() : selectedPosition.value_or(body().position());
  selectedPosition = hasTarget ? std::optional(place) : std::nullopt;

  float reach = Environment::skillEffectiveMaxRangeSqr();
  PlayerController* player = PlayerController::inst;
  bool isNear = isLocal() || Environment::skillEffectiveMaxRange() <= 0 || !player ||
                (body().position() - player->object().position()).squaredLength() <= reach;
  if (isNear) {
    CommonApi::GenerateSkillAttackCollisions(playerController, *UsingSkillElement, invokeStartTime, targetPlayer.get(),
                                             hasTarget, place, currentSpeed, effectFooter);
  }
  if (usedSkillMotion) {
    PlayMotion(usedSkillMotion->invoke_motion());
    usedInvokeEffect = MakeEffect({usedSkillMotion->invoke_effect_id, usedSkillMotion->invoke_effect_start_time,
                                   usedSkillMotion->invoke_effect_display_time},
                                  currentSpeed);
    Attach(usedInvokeEffect);
    PlaySound(usedSkillMotion->invoke_sound_id, usedSkillMotion->invoke_sound_start_time);
  }
  if (isLocal()) Invoke();
  if (!UsingSkillElement->isAvoidSkill) return;
  auto* weapon = gr().weaponCategoryData.Find(playerController.GetEquipWeaponCategory());
  float safe = weapon ? weapon->avoidSkillInvincibleTime : UsingSkillElement->invoke_time;
  playerController.InvincibleStart(safe + playerController.rollInvincibleTimeAdd(), false);
}

/// Tells the server what the local player does.
void SkillControler::Invoke() {
  Vector3 place = body().position();
  NetManager::inst->SendInvokeSkill(UsingSkillElement->skill_no, selectedPosition.value_or(place + body().forward()),
                                    place, selectedPosition.has_value(), consumeItemUid);
  PlayerController& player = *PlayerController::inst;
  if (UsingSkillElement->moveSpeed > 0) {
    player.SendPosToNetwork(place + player.GetInputDirection() * positionHint);
  }
  if (consumeItemUid && ShortCutManager::m_inst) ShortCutManager::m_inst->ItemConsume(consumeItemUid, 1);
}

bool SkillControler::Rest(bool entering) {
  if (entering) stiffenStartTime = frameClock.realTime, playerController.WeaponTrailDispChange(false);
  FaceTarget();
  // Skills that others follow rest for a frame at least, so that there is time for those.
  bool isFollowed = UsingSkillElement->derivation_type == SkillElement::DERIVATION_TYPE_CONTINUOUS ||
                    UsingSkillElement->derivation_type == SkillElement::DERIVATION_TYPE_COMBINATION;
  if (entering && isFollowed) return false;
  if (currentSpeed * (frameClock.realTime - stiffenStartTime) >= UsingSkillElement->stiffen_time) StopSkill(true);
  return false;
}

void SkillControler::FaceTarget() {
  if (target && UsingSkillElement->moveSpeed > 0) LookAtTarget();
}

void SkillControler::LookAtTarget() {
  Vector3 way = Flat(target->position - body().position());
  if (way.squaredLength() > 0) body().rotation(Quaternion::LookRotation(way));
}

// --- what is seen and heard

void SkillControler::PlayMotion(const MotionElement* motion) {
  if (!motion) return;
  if (Animation* animation = playerController.charAnim) {
    if (!animation->Find(motion->animName)) {
      if (auto clip = AnimationClipManager::instance()->GetClip(motion->animName)) animation->AddClip(clip);
    }
    if (auto* state = animation->Find(motion->animName)) {
      animation->Stop(motion->animName);
      state->wrap = AnimationClip::Wrap::Once;
      state->speed = skillState == SkillState::AutoApproach ? 1 : currentSpeed;
      constexpr float smooth = 0.05f;
      animation->CrossFade(motion->animName, smooth);
    }
  }
  if (skillState == SkillState::AutoApproach) return;
  motionMove.Start(playerController, motion, currentSpeed);
  if (isLocal() && PlayerCamera::inst) PlayerCamera::inst->SetCameraEffectPlaybackRate(currentSpeed);
}

Ref<EffectController> SkillControler::MakeEffect(const PhaseEffect& effect, float speed) {
  bool isShown =
      SceneManager::inst->graphicConfig.GetEffectQualityType(&playerController) != GraphicConfig::QualityType::None;
  if (!isShown || effect.id.empty()) return nullptr;
  return EffectManager::instance()->GetEffectObject(effect.id + effectFooter, effect.stay / speed, effect.start / speed,
                                                    speed);
}

void SkillControler::Attach(const Ref<EffectController>& effect) {
  if (!effect) return;
  playerController.OccurEffect(effect, true);
  if (UsingSkillElement->enableRangeRate()) EffectManager::ApplyScale(effect.get(), playerController.rangeRate());
}

void SkillControler::PlaySound(const std::string& name, float delay) {
  if (!name.empty()) SceneManager::soundManager->AddSound(name, body().position(), delay, isLocal());
}

void SkillControler::DeleteEffects() {
  for (auto* effect : {&usedAdjustEffect, &usedCastEffect, &usedInvokeEffect}) {
    if (*effect) EffectManager::instance()->RemoveEffect(effect->get());
    *effect = nullptr;
  }
}

// --- aiming

/// Where the player dragged the button, else at whom he fights, else ahead.
void SkillControler::Aim() {
  Vector3 place = body().position();
  target.reset();
  if (skillDirection) {
    target = Target{place + *skillDirection};
    targetPlayer = nullptr;
    return;
  }
  if (UsingSkillElement->adjustment_type == SkillElement::ADJUSTMENT_TYPE_NO) return;
  PlayerCamera* camera = PlayerCamera::inst;
  TargetCameraWork* work = camera ? camera->trCameraWork.get() : nullptr;
  FieldPlayerController* candidate = work ? work->lockonTarget() : nullptr;
  if (!candidate && work && TargetCameraWork::autoTargetEnable()) candidate = work->lifebarTarget();
  if (candidate && !MayAim(*candidate)) candidate = nullptr;

  if (auto area = GetNearestDamageArea(candidate, place + body().forward() * aimOffset)) {
    Vector3 way = area->center - place;
    float length = way.length();
    Vector3 edge = length <= area->radius ? place : area->center - way.normalized() * area->radius;
    target = Target{edge, area->radius};
    targetPlayer = candidate;
    return;
  }
  targetPlayer = nullptr;
  if (UsingSkillElement->adjustment_type != SkillElement::ADJUSTMENT_TYPE_MELEE) return;
  target = Target{place + body().forward() * (UsingSkillElement->adjustment_length * meleeReach)};
}

bool SkillControler::MayAim(const FieldPlayerController& other) const {
  enum : uint8_t { Enemies = 1, Friends = 2, Oneself = 4, Party = 8, Hittable = 16 };
  uint8_t allowed = UsingSkillElement->adjustment_target;
  bool isFriend = other.teamType == playerController.teamType;
  bool isHittable = SceneManager::isExFriendHitField() ? isFriend : other.isPartyMember();
  return (allowed & Enemies && !isFriend) || (allowed & Friends && isFriend) ||
         (allowed & Oneself && other.IsOwnPC()) || (allowed & Party && other.isPartyMember()) ||
         (allowed & Hittable && isHittable);
}

std::optional<SkillControler::DamageArea> SkillControler::GetNearestDamageArea(FieldPlayerController* character,
                                                                               Vector3 position) {
  std::optional<DamageArea> nearest;
  if (!character) return nearest;
  float best = std::numeric_limits<float>::max();
  for (const Cylinder& area : character->damage_areaS()) {
    if (std::abs(area.Center.y - position.y) > area.Radius + heightSlack) continue;
    float distance = Flat(area.Center - position).squaredLength();
    // From the other side: a place before whoever stands at a wall lies in it, and no ray sees the wall from within.
    if (distance > best || CommonUtilBase::CheckWall(area.Center, position)) continue;
    best = distance;
    nearest = DamageArea{area.Center, area.Radius};
  }
  return nearest;
}

FieldPlayerController* SkillControler::GetNearestAdjustMoveTarget(Vector3 position,
                                                                  const std::vector<FieldPlayerController*>& tgtList) {
  const ControlConfig& control = SceneManager::inst->controlConfig;
  auto* weapon = gr().weaponCategoryData.Find(PlayerController::inst->GetEquipWeaponCategory());
  bool monstersFirst = control.battleStyleSetting1 != ControlConfig::BattleStyleSetting1{};
  bool weakestFirst =
      control.GetBattleStyleSetting2(weapon ? weapon->weaponIndex : 0) != ControlConfig::BattleStyleSetting2{};
  auto nearest = [&](bool wantsMonsters, float farthest) {
    FieldPlayerController* best = nullptr;
    int32_t bestHp = std::numeric_limits<int32_t>::max();
    float bestDistance = std::numeric_limits<float>::max();
    for (FieldPlayerController* character : tgtList) {
      if (!character->isTargetable() || character->IsMob() != wantsMonsters) continue;
      if (weakestFirst && character->stHpRate > bestHp) continue;
      auto area = GetNearestDamageArea(character, position);
      if (!area) continue;
      float distance = Flat(area->center - position).squaredLength();
      if (distance > farthest * farthest) continue;
      if (distance > bestDistance && !(weakestFirst && character->stHpRate != bestHp)) continue;
      best = character, bestHp = character->stHpRate, bestDistance = distance;
    }
    return best;
  };
  // Who aims at players first doesn't leave a monster that bites for somebody at the hall's other end.
  constexpr float nearby = 6, anywhere = 1000;
  for (float farthest : {monstersFirst ? anywhere : nearby, anywhere}) {
    for (bool wantsMonsters : {monstersFirst, !monstersFirst}) {
      if (auto* best = nearest(wantsMonsters, farthest)) return best;
    }
  }
  return nullptr;
}
