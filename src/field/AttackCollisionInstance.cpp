/*
 * Runs one attack volume of a skill from start to end: it places the volume, shows its effect,
 * moves it and finds the characters it touches. The constructor turns the table's times into
 * points on the real-time clock and sets the pose before effect and sound use it. Update then
 * moves the volume and sets existJudge, which GetHitList reads, so hits must be asked for after
 * Update in the same frame. Dispose marks the volume as destroyed and removes its effect; the
 * group that holds it drops it afterwards.
 */
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "core/CommonUtilBase.h"
#include "core/HitShapes.h"
#include "core/KestroLayerMask.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Physics.h"
#include "field/AttackCollisionManager.h"
#include "field/FieldPlayerManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/AskServer.h"
#include "net/messages/BattleRoyalMatch.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"

using Area = AttackCollisionElement;
using Place = AttackCollisionGroupElement;

namespace {

constexpr uint32_t walls = 1u << KestroLayerMask::WALL;

bool IsWallBetween(Vector3 from, Vector3 to) {
  return Physics::Ray(from, (to - from).normalized(), Distance(from, to), walls).has_value();
}

}  // namespace

AttackCollisionInstance::AttackCollisionInstance(const AttackCollisionGroupInstance& group, size_t index,
                                                 double invokeStartTime)
    : commonParam(group),
      atkColGroup(*group.grpEles[index]),
      atkCol(*group.colEles[index]),
      hitEff(gr().effectData.Find(atkCol.damage_effect_id + group.effectFooter)),
      lastUpdateTime(frameClock.realTime),
      isPosTarget(group.isPosTarget) {
  float speed = group.currentSpeed;
  // Speed shortens delays and durations alike, while rangeRate stretches the durations alone. With
  // speed 2, rangeRate 1.5, a start of 0.4 and an existence of 1, the effect lasts from 0.2 to
  // 0.95 after invokeStartTime.
  dispStartTime = invokeStartTime + atkCol.display_effect_start_time / speed;
  dispEndTime = dispStartTime + atkCol.display_effect_exist_time / speed * group.rangeRate;
  judgeStartTime = invokeStartTime + atkCol.judgement_start_time / speed;
  judgeEndTime = judgeStartTime + atkCol.judgement_exist_time / speed * group.rangeRate;
  existEndTime = std::max(dispEndTime, judgeEndTime);
  // Counting it as judged from the outset keeps existJudge false in Update, which would otherwise
  // grant it one frame of hits.
  judged = judgeEndTime <= judgeStartTime;  // it only shows itself
  InitPos();
  if (group.quality != GraphicConfig::QualityType::None)
    CreateEffect(static_cast<float>(dispStartTime - invokeStartTime));
  if (!atkCol.display_sound_id.empty()) {
    bool isOwn = group.owner_opt && group.owner_opt->IsOwnPC();
    SoundManager::instance()->AddSound(atkCol.display_sound_id, position, atkCol.display_sound_start_time / speed,
                                       isOwn);
  }
  ClientProcess();
}

AttackCollisionInstance::~AttackCollisionInstance() { Dispose(); }

void AttackCollisionInstance::Dispose() {
  isDestroyed = true;
  if (effObj) EffectManager::instance()->RemoveEffect(effObj);
}

void AttackCollisionInstance::CreateEffect(float startTime) {
  const std::string& id = commonParam.isAlly ? atkCol.display_effect_id_ally : atkCol.display_effect_id_enemy;
  auto* effect = EffectManager::instance()->GetEffectObject(
      gr().effectData.Find(id + commonParam.effectFooter),
      atkCol.display_effect_exist_time - atkCol.display_effect_start_time, startTime, commonParam.currentSpeed);
  if (!effect) return;
  EffectManager::ApplyScale(effect, commonParam.shapeRate * atkCol.effectScale);
  if (atkCol.dead_end_effect) effect->SetTargetController(commonParam.owner_opt);
  effect->object().position(position);
  effect->object().rotation(Quaternion::Euler(angles));
  effObj = effect;
}

// Reads startOwnerPos and startTargetPlPos without a check, so the group has to fill them with
// InitStartPos before it makes a volume.
void AttackCollisionInstance::InitPos() {
  Quaternion turn = Quaternion::Euler(commonParam.startOwnerAngles);
  bool fromTarget = atkColGroup.base_position == Place::BASE_POSITION_TARGET ||
                    atkColGroup.base_position == Place::BASE_POSITION_TARGET_CREATEPOS;
  bool fromLand = atkColGroup.base_position == Place::BASE_POSITION_TARGET && isPosTarget;
  Vector3 base = fromLand     ? commonParam.targetLandPos
                 : fromTarget ? *commonParam.startTargetPlPos
                              : *commonParam.startOwnerPos;
  angles = commonParam.startOwnerAngles + atkColGroup.getAngle();
  position = base + turn * atkColGroup.getPosition();
  // Here the table's position and angles are those of the world, so the owner's place and turn are
  // dropped.
  if (atkColGroup.base_position == Place::BASE_POSITION_FIELD) {
    position = {atkColGroup.position_x, atkColGroup.position_y, atkColGroup.position_z};
    angles = atkColGroup.getAngle();
  }
  // The speed lies in the length of moveDirection, so Move multiplies it by nothing but time and
  // currentSpeed.
  moveDirection = CommonUtilBase::EulerAnglesToDirection(angles) * atkColGroup.move_speed;
}

/// Skills that find the way out.
void AttackCollisionInstance::ClientProcess() const {
  // Runs once per volume, from the constructor, and goes on only where the owner is this client's
  // own player, so the other clients send no pin for the same skill.
  bool isOwn = commonParam.owner_opt && commonParam.owner_opt->IsOwnPC();
  if (!isOwn || atkCol.clientProcessing != Area::ClientProcessing::PortalArrow) return;
  if (atkCol.hit_target & Area::HIT_TARGET_MASK_SELF) SceneManager::battleRoyalObjectManager->DispExitPortalUIEffect();
  if (atkCol.hit_target & Area::HIT_TARGET_MASK_FRIEND) {
    TellServer(PvPvEBattleRoyalMapPinRequestPacket{static_cast<int32_t>(PinType::NearPortal)});
  }
}

// --- each frame

void AttackCollisionInstance::Update(bool looksForHits) {
  if (isDestroyed) return;
  double now = frameClock.realTime;
  auto dt = static_cast<float>(now - std::exchange(lastUpdateTime, now));
  auto& owner = commonParam.owner_opt;
  bool hasLeft = atkCol.occur_type == Area::OCCUR_TYPE_NORMAL && owner && !owner->IsAppersSkill();
  // Where frames are long, a short blow lies between two of them. It hits all the same, once.
  existJudge = now >= judgeStartTime && (now < judgeEndTime || !judged);
  // The first Update never ends the volume, however late it comes. Later ones end it past
  // existEndTime, or once the owner has left the skill if it is a normal volume, but a judgement
  // that is due and not yet done holds it back.
  if (std::exchange(updated, true) && (now > existEndTime || hasLeft) && (judged || !existJudge)) return Dispose();
  // A frame that does not look for hits leaves judged as it is, so the blow waits for one that
  // does. With judgement from 1.00 to 1.02 and frames at 0.99 and 1.05, existJudge is still true
  // at 1.05, and false in the frame after hits were looked for.
  judged |= existJudge && looksForHits;
  Vector3 before = position;
  bool turned = Move(dt);
  ShowEffect(turned);
  if (existJudge && atkCol.occur_type == Area::OCCUR_TYPE_BALL && position != before) StopAtWall(before);
}

/// True when it has turned.
bool AttackCollisionInstance::Move(float dt) {
  switch (atkColGroup.move_type) {
    case Place::MOVEMENT_TYPE_TARGET_HOMING: {
      // Read before Home, which may clear isPosTarget, so that the last homing step still turns
      // the effect. From then on the volume flies straight on in the direction it has.
      bool homes = isPosTarget;
      if (homes) Home(dt);
      position += moveDirection * (dt * commonParam.currentSpeed);
      return homes;
    }
    case Place::MOVEMENT_TYPE_STRAIGHT:
      position += moveDirection * (dt * commonParam.currentSpeed);
      return false;
    case Place::MOVEMENT_TYPE_OWN_HOMING:
      return commonParam.owner_opt && (Follow(commonParam.owner_opt->object()), true);
    case Place::MOVEMENT_TYPE_BONE_HOMING: {
      auto* bone = commonParam.owner_opt ? commonParam.owner_opt->getBone(atkColGroup.move_type_opt) : nullptr;
      return bone && (Follow(*bone), true);
    }
    default:
      return false;
  }
}

void AttackCollisionInstance::Follow(const SceneObject& object) {
  // The pose is built anew from the object, so no error adds up over the frames, and the table's
  // offset turns along with the object.
  angles = object.rotation().angles() + atkColGroup.getAngle();
  position = object.position() + object.rotation() * atkColGroup.getPosition();
}

void AttackCollisionInstance::Home(float dt) {
  Vector3 way = commonParam.targetLandPos - position;
  Vector3 wanted = way.normalized() * atkColGroup.move_speed;
  // The direction bends towards the target instead of jumping: with move_speed 10 and dt 0.02 the
  // weight is 0.02 * 10 * 0.5 = 0.1.
  moveDirection = Lerp(moveDirection, wanted, dt * atkColGroup.move_speed * 0.5f);
  // A vector without length gives no direction to look in, so the old angles stay.
  if (moveDirection.normalized() != Vector3()) {
    angles = Quaternion::LookRotation(moveDirection).angles() + atkColGroup.getAngle();
  }
  // Homing ends closer than twice the radius, compared as squares to spare the root: a radius of
  // 0.5 gives 4 * 0.25 = 1, so a distance below 1.
  if (way.squaredLength() < 4 * atkCol.shape_radius * atkCol.shape_radius) isPosTarget = false;
}

void AttackCollisionInstance::ShowEffect(bool turned) {
  if (!effObj) return;
  if (frameClock.realTime >= dispStartTime) effObj->Show();
  if (frameClock.realTime >= dispEndTime) return EffectManager::instance()->RemoveEffect(effObj);
  effObj->object().position(position);
  if (turned) effObj->object().rotation(Quaternion::Euler(angles));
}

/// It still hits in this frame, but in no other.
void AttackCollisionInstance::StopAtWall(Vector3 from) {
  Vector3 way = (position - from).normalized();
  float reach = std::max(atkCol.shape_radius, atkCol.shape_length);
  // The ray starts one reach behind the volume and ends one reach ahead of it, so it also meets a
  // wall that the volume's centre has just passed.
  if (Physics::Ray(position - way * reach, way, 2 * reach, walls)) judgeEndTime = dispEndTime = frameClock.realTime;
}

// --- whom it hits

std::vector<AttackCollisionInstance::AttackHitResult> AttackCollisionInstance::GetHitList() const {
  std::vector<AttackHitResult> hits;
  // A radius of 0 hits nobody. That holds for cones too, though Touches ignores their radius,
  // because checkHitTest divides by it.
  if (!existJudge || !atkCol.hit_target || !atkCol.shape_type || atkCol.shape_radius == 0) return hits;
  for (auto* character :
       FieldPlayerManager::inst->GetTargets(atkCol.hit_target, commonParam.owner_teamType, commonParam.owner_seatId)) {
    if (character->isDead) continue;
    if (auto hit = checkHitTest(*character)) hits.push_back(*hit);
  }
  return hits;
}

bool AttackCollisionInstance::Touches(const Cylinder& body) const {
  // shapeRate widens spheres and cylinders; the length and the cone's angle come unscaled from the
  // table.
  float radius = atkCol.shape_radius * commonParam.shapeRate;
  Vector3 forward = CommonUtilBase::EulerAnglesToDirection(angles);
  switch (atkCol.shape_type) {
    case Area::SHAPE_TYPE_SPHERE:
      return Distance(body.Center, position) < body.Radius + radius;
    case Area::SHAPE_TYPE_CYLINDER:
      return CommonUtilBase::HitTestCapsuleSphere(body.Center, body.Radius, position,
                                                  position + forward * atkCol.shape_length, radius);
    case Area::SHAPE_TYPE_CONE: {
      Vector3 point;
      return CommonUtilBase::HitTestConeSphere(body.Center, body.Radius, position, forward,
                                               atkCol.shape_center_angle * degrees, atkCol.shape_length, point);
    }
    default:
      return false;
  }
}

/// The nearest part of the character that it touches, unless a wall stands between.
std::optional<AttackCollisionInstance::AttackHitResult> AttackCollisionInstance::checkHitTest(
    FieldPlayerController& character) const {
  const Cylinder* nearest = nullptr;
  for (const Cylinder& body : character.damage_areaS()) {
    if (!Touches(body)) continue;
    if (!nearest || Distance(body.Center, position) <= Distance(nearest->Center, position)) nearest = &body;
  }
  if (!nearest || IsWallBetween(nearest->Center, position)) return {};
  // The second look goes back to startOwnerPos, so a volume that has got past a wall does not hit
  // those behind it.
  if (IsWallBetween(nearest->Center, *commonParam.startOwnerPos)) return {};
  Vector3 point = nearest->Center + (position - nearest->Center).normalized() * nearest->Radius;
  // 0 at the volume's centre, 1 at its radius and beyond. A body of radius 1 whose centre is 3
  // away has its point 2 away, which makes 0.5 with a scaled radius of 4.
  float rate = Clamp01(Distance(position, point) / (atkCol.shape_radius * commonParam.shapeRate));
  return AttackHitResult{&character, point, rate, nearest->PartsID};
}
