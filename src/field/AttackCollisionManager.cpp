/*
 * Drives the attack volumes of skills and decides what a hit shows and which client reports it.
 * AttackCollisionManager::Update runs its groups every frame but lets them look for hits at an
 * interval; a group starts its volumes on time, updates them and passes the live ones to Judge.
 * Judge keeps one hitHistry for the whole group, then calls ShowHit for effects and sound and
 * Report for the server. Since a hit can end the skill or add groups while loops still run over
 * them, destruction is marked first and carried out later.
 */
#include "field/AttackCollisionManager.h"

#include "core/CommonUtilBase.h"
#include "core/HitShapes.h"
#include "core/KestroLayerMask.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/SkillData.h"
#include "engine/Physics.h"
#include "field/FieldPlayerManager.h"
#include "field/HitReaction.h"
#include "field/PlayerCamera.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/Combat.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"

using Area = AttackCollisionElement;
using Place = AttackCollisionGroupElement;

namespace {

constexpr float hitEffCreateDis = 20, shakeRange = 15;
constexpr int32_t createCountLoop = 100000000;

int32_t NextManager() {
  static int32_t count = 0;
  // Counts round from 99999999 to 0, so the number never turns negative before Update casts it to
  // an unsigned type.
  return std::exchange(count, (count + 1) % createCountLoop);
}

/// In percent: none, small, medium, large.
float ShakeLevel(Area::CameraShakeSize size) {
  constexpr float levels[] = {0, 30, 60, 100};
  // A size beyond the table counts as the largest.
  return levels[std::min(static_cast<size_t>(size), std::size(levels) - 1)];
}

}  // namespace

// --- all volumes of one owner

AttackCollisionManager::AttackCollisionManager() : createNo(NextManager()) {}

/// Every how many frames hits are looked for.
int32_t AttackCollisionManager::updateIntervalFrame() {
  int32_t updates = gr().constData.updateCollisionFrameRate;
  // True when frames come more rarely than the wanted updates: at 30 updates, a frame of 0.05
  // seconds gives 1.5. Then every frame has to look for hits.
  bool isSlow = frameClock.realDelta * static_cast<float>(updates) > 1;
  // A target of 60 frames and 30 updates give 2, and 30 frames with 60 updates are raised from 0
  // to 1. The result must not fall below 1, as Update divides by it.
  return updates > 0 && !isSlow ? std::max(FieldPlayerController::TargetFrameRate() / updates, 1) : 1;
}

void AttackCollisionManager::AddAttackCollisionGroup(std::unique_ptr<AttackCollisionGroupInstance> group) {
  collisionGroupList.push_back(std::move(group));
}

void AttackCollisionManager::Update() {
  auto interval = static_cast<uint64_t>(updateIntervalFrame());
  // createNo spreads the managers over the frames: at an interval of 2, even numbers look in even
  // frames and odd ones in odd frames.
  bool looksForHits = frameClock.frame % interval == static_cast<uint64_t>(createNo) % interval;
  // The index and the size are read anew each round, since growth of the list would break
  // iterators. The reference to the group itself holds, because the list stores pointers.
  for (size_t i = 0; i < collisionGroupList.size(); ++i) {  // what a hit sets off may add groups
    auto& group = *collisionGroupList[i];
    looksForHits ? group.Update() : group.UpdateOnly();
  }
  std::erase_if(collisionGroupList, [](auto& group) { return group->IsDestroyed(); });
}

void AttackCollisionManager::Dispose() {
  // The groups are not taken off the list here; the next Update does that.
  for (auto& group : collisionGroupList) group->Dispose();
}

void AttackCollisionManager::DisposeReserved() {
  for (auto& group : collisionGroupList) group->DisposeReserved();
}

// --- the volumes of one use of a skill

struct AttackCollisionGroupInstance::Hit : AttackCollisionInstance::AttackHitResult {
  bool isAlly = false;
};

std::unique_ptr<AttackCollisionGroupInstance> AttackCollisionGroupInstance::Create(AttackCollisionParam param) {
  return std::unique_ptr<AttackCollisionGroupInstance>(new AttackCollisionGroupInstance(std::move(param)));
}

// The base takes over param first, so the sizes come from its grpEles and not from the moved
// param.
AttackCollisionGroupInstance::AttackCollisionGroupInstance(AttackCollisionParam param)
    : AttackCollisionParam(std::move(param)), atkColInsts(grpEles.size()), isInvokedAtkCols(grpEles.size()) {
  PlayerController* player = PlayerController::inst;
  // An owner without a team counts as an ally, which selects the ally effect for the volumes.
  isAlly = owner_teamType == TeamType::Empty || (player && owner_teamType == player->teamType);
  if (owner_opt) {
    rangeRate = owner_opt->rangeRate();
    if (enableRangeRate && !colEles.empty() && !colEles[0]->affectDefaultAttackLv) {
      shapeRate = owner_opt->collisionRate();
    }
    quality = SceneManager::inst->graphicConfig.GetEffectQualityType(owner_opt);
  }
  // The first element decides for the whole group. The two CREATEPOS kinds fix the start now; for
  // the others startOwnerPos is left to InitStartPos, unless the caller has set it.
  uint8_t base = grpEles.empty() ? 0 : grpEles[0]->base_position;
  if (base == Place::BASE_POSITION_TARGET_CREATEPOS) startOwnerPos = targetLandPos;
  if (base == Place::BASE_POSITION_OWN_CREATEPOS) TakeOwnerPlace();
}

AttackCollisionGroupInstance::~AttackCollisionGroupInstance() = default;

void AttackCollisionGroupInstance::TakeOwnerPlace() {
  // Without an owner the landing place stands in, and the angles given at creation stay.
  startOwnerPos = owner_opt ? owner_opt->object().position() : targetLandPos;
  if (owner_opt) startOwnerAngles = owner_opt->object().rotation().angles();
}

/// Where both stood when the first volume began.
void AttackCollisionGroupInstance::InitStartPos() {
  // Places that are already set stay, so later volumes start from the same ones as the first.
  if (!startOwnerPos) TakeOwnerPlace();
  if (!startTargetPlPos) startTargetPlPos = targetPlayer ? targetPlayer->object().position() : targetLandPos;
}

void AttackCollisionGroupInstance::Update() {
  // Report and AttackShake use the own player without a check, so no hit may be judged while there
  // is none.
  if (!PlayerController::inst) return;
  // The end is decided in one Update and carried out in the next, so volumes still move and show
  // in the frames between.
  if (std::exchange(reserverDestroy, false)) return Dispose();
  bool isAlive = false;
  for (size_t i = 0; i < atkColInsts.size(); ++i) {
    auto& volume = atkColInsts[i];
    // The planned time is handed on, not the current one, so a late frame does not shift the
    // volume's schedule. With startTime 10, hit_start_time 0.6 and speed 1.5 it is 10.4.
    double start = startTime + grpEles[i]->hit_start_time / currentSpeed;
    if (!isInvokedAtkCols[i] && frameClock.realTime >= start) {
      InitStartPos();
      isInvokedAtkCols[i] = true;
      volume = std::make_unique<AttackCollisionInstance>(*this, i, start);
    }
    if (volume) {
      volume->Update(true);
      if (volume->IsDestroyed()) {
        volume = nullptr;
      } else if (!IsHarmless(*colEles[i])) {
        Judge(*volume);
        // Judge has then cleared atkColInsts, so `volume` refers to nothing and the loop must not
        // go on.
        if (isDestroyed) return;  // the hit has ended the skill
      }
    }
    // One entry in the history ends the whole group, even if the target was protected, as Judge
    // enters it before it checks that.
    if (!hitHistry.empty() && colEles[0]->hit_target_vanish) {
      reserverDestroy = true;
      return;
    }
    // A volume that has yet to begin keeps the group alive just as a running one does.
    isAlive |= !isInvokedAtkCols[i] || volume;
  }
  reserverDestroy = !isAlive;
}

void AttackCollisionGroupInstance::UpdateOnly() {
  for (auto& volume : atkColInsts) {
    // Motion and effects go on in frames that do not look for hits. A due judgement stays open,
    // and no new volume begins here.
    if (volume) volume->Update(false);
  }
}

void AttackCollisionGroupInstance::Dispose() {
  isDestroyed = true;
  // While Judge runs, it still uses a volume from this list, so Judge clears it itself at the end.
  if (!judging) atkColInsts.clear();
}

void AttackCollisionGroupInstance::DisposeReserved() {
  for (size_t i = 0; i < atkColInsts.size(); ++i) {
    // Marked as begun, so that none of the waiting volumes starts any more.
    isInvokedAtkCols[i] = true;
    auto& volume = atkColInsts[i];
    // What has left the owner's hand, by not being of the normal kind, and has reached its
    // judgement time plays to its end. The group lives on until those are gone.
    bool plays =
        volume && colEles[i]->occur_type != Area::OCCUR_TYPE_NORMAL && volume->judgeStartTime <= frameClock.realTime;
    if (volume && !plays) volume->Dispose();
  }
}

bool AttackCollisionGroupInstance::IsHarmless(const Area& area) const {
  // Such volumes still move and show themselves, they just hit nobody. Without an owner this never
  // applies.
  return owner_opt && (owner_opt->isDead || (area.invalid_hit_on_dodge && owner_opt->IsStepping()));
}

// --- hits

void AttackCollisionGroupInstance::Judge(AttackCollisionInstance& volume) {
  // The limits for repeated hits come from the group's first area, whichever volume hits.
  const Area& first = *colEles[0];
  const Area& area = volume.atkCol;
  judging = true;
  for (auto& result : volume.GetHitList()) {
    auto known = std::ranges::find(hitHistry, result.player, [](auto& info) { return info.player.get(); });
    if (known == hitHistry.end()) {
      known = hitHistry.insert(known, {result.player});
    } else if (known->hitCount >= first.multistage_damage_count ||
               frameClock.realTime - known->hitLastTime < first.multistage_damage_interval / currentSpeed) {
      continue;
    }
    // Counted before the protection is looked at, so a hit on an invincible target uses up one of
    // its hits.
    ++known->hitCount;
    known->hitLastTime = frameClock.realTime;
    Ref<FieldPlayerController> target = result.player;
    Hit hit{result, owner_opt && owner_opt->teamType == target->teamType};
    bool isProtected = target->invincible() || (target->IsOwnPC() && NetManager::inst->isDamageAnnul());
    // Hits on allies pass in spite of invincibility; Report then decides again whether to send
    // them.
    if (!SceneManager::invalidGamePlay() && (!isProtected || hit.isAlly)) {
      ShowHit(volume, hit);
      Report(volume, hit);
    }
    if (area.hit_target == Area::HIT_TARGET_ENEMY && area.occur_type != Area::OCCUR_TYPE_LAND) {
      AttackCollisionManager::onHitEvent(owner_opt, target);
    }
    // A vanishing skill hits one target alone, and the hit event may have ended the group.
    if (first.hit_target_vanish || isDestroyed) break;
  }
  judging = false;
  if (isDestroyed) atkColInsts.clear();
}

bool AttackCollisionGroupInstance::IsHitEffectCreate(const FieldPlayerController& target, Vector3 hitPosition) {
  PlayerController* player = PlayerController::inst;
  // The own player's hits always show, those on others just within 20 of the own player.
  return &target == player || (player && Distance(player->object().position(), hitPosition) <= hitEffCreateDis);
}

void AttackCollisionGroupInstance::ShowHit(const AttackCollisionInstance& volume, const Hit& hit) {
  const Area& area = volume.atkCol;
  FieldPlayerController& target = *hit.player;
  if (quality != GraphicConfig::QualityType::None && IsHitEffectCreate(target, hit.hitPos)) {
    target.PlayingHitEffObj =
        EffectManager::instance()->MakeEffect(volume.hitEff, hit.hitPos, target.object().rotation(),
                                              area.damage_effect_exist_time, area.damage_effect_start_time, 1);
  }
  if (!area.damage_sound_id.empty()) {
    SoundManager::instance()->AddSound(area.damage_sound_id, hit.hitPos, area.damage_sound_start_time);
  }
  float damage = target.IsMob() ? area.damage_monster_coefficient : area.damage_player_coefficient;
  // Effect and sound have been played by now; without damage for this kind of target there is no
  // hit motion and no hold.
  if (!area.isDamageSkill() || damage <= 0) return;
  target.StartHitMotion();
  bool isOwn = target.IsOwnPC() || (owner_opt && owner_opt->IsOwnPC());
  // The blow is held just when the own player strikes or is struck. The owner may be null here, if
  // the target is the own player.
  if (isOwn && volume.atkColGroup.hit_stop_enable == Place::HIT_STOP_ON)
    HoldBlow(owner_opt.get(), target, static_cast<int>(area.attackShakeSize));
}

/// Exactly one client tells the server of each hit.
void AttackCollisionGroupInstance::Report(const AttackCollisionInstance& volume, const Hit& hit) {
  NetManager& net = *NetManager::inst;
  FieldPlayerController& target = *hit.player;
  const Area& area = volume.atkCol;
  SeatNo own = PlayerController::inst->seatId;
  // The order of the branches matters: a mob summoned by this client is reported as a defence,
  // even if the own player strikes it.
  if (target.summonMobInfo.isOwnSummonMob) {
    net.SendSummonMobDefense(skill->skill_no, area.hit_area_no, owner_seatId, target.seatId, hit.damageRate,
                             volume.position, volume.angles, hit.isAlly);
  } else if (owner_seatId == own) {
    // An invincible target gets this far only as an ally. Nothing is sent for it, but the camera
    // still shakes.
    if (!target.invincible()) {
      net.SendAttack(skill->skill_no, area.hit_area_no, target.seatId, hit.damageRate, volume.position, volume.angles,
                     hit.partsID);
    }
    Shake(AttackShake(volume, hit));
  } else if (owner_opt && owner_opt->summonMobInfo.isOwnSummonMob) {
    if (!target.invincible()) {
      net.SendSummonMobAttack(skill->skill_no, area.hit_area_no, owner_seatId, target.seatId, hit.damageRate,
                              volume.position, volume.angles, hit.partsID);
    }
  } else if (target.IsOwnPC()) {
    // Hits by other players are not sent from here, since the attacker's client reports them in
    // its own branch above.
    bool isByMonster = owner_seatId >= net.startMobSeatNo;
    if (isByMonster) {
      net.SendDefense(skill->skill_no, area.hit_area_no, owner_seatId, hit.damageRate, volume.position, volume.angles,
                      hit.isAlly);
    }
    Shake(ShakeLevel(area.damageShakeSize));
  } else {
    bool isOwnersHit = owner_opt && owner_opt->ownerSeatId == own && own != 0 && !target.IsOPC();
    // With own seat 0 nothing is sent, as an ownerSeatId of 0 would otherwise match it.
    if (!isOwnersHit && (own == 0 || target.ownerSeatId != own)) return;
    net.SendPacket(ThirdAttackRequestPacket{skill->skill_no, area.hit_area_no, owner_seatId, target.seatId,
                                            hit.damageRate, volume.position, volume.angles});
  }
}

void AttackCollisionGroupInstance::Shake(float level) {
  if (PlayerCamera::inst) PlayerCamera::inst->CallShake(static_cast<uint8_t>(level));
}

/// What strikes the ground shakes less from far away.
float AttackCollisionGroupInstance::AttackShake(const AttackCollisionInstance& volume, const Hit& hit) {
  float level = ShakeLevel(volume.atkCol.attackShakeSize);
  if (volume.atkCol.occur_type != Area::OCCUR_TYPE_LAND) return level;
  // Measured from the own player to the target, less the volume's radius. For a level of 100, a
  // radius of 4 and a target 11.5 away, 7.5 / 15 leaves 50; inside the radius the level stays
  // full.
  float away = Distance(PlayerController::inst->object().position(), hit.player->object().position()) -
               volume.atkCol.shape_radius * volume.commonParam.shapeRate;
  return level * (1 - Clamp01(away / shakeRange));
}
