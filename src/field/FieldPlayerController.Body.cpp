/*
 * Works out where a character can be hit and uses that to stop movement and to find it on the
 * screen. damage_areaS holds the cylinders and renews them when damage_area_updated has been set,
 * so whoever moves the character must set that flag for the tests to follow. AdjustVelocity
 * chooses who may stand in the way, and HitCheck compares the step with the areas of each. Bones
 * come from the map that is filled when a model is bound.
 */
#include "data/tables/MonsterData.h"
#include "data/tables/SkillData.h"
#include "engine/Camera.h"
#include "engine/Mesh.h"
#include "field/MobManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "skills/SkillControler.h"

namespace {

constexpr float hitRadius = 0.8f, hitHeight = 1, hitCenter = 0.9f;

Vector3 Offset(const DamageArea& area) { return {area.position_x, area.position_y, area.position_z}; }

/// On the screen, and before the camera.
bool IsSeen(const Camera& camera, Vector3 screenPoint) {
  Vector2 size = camera.pixels();
  // A point behind the camera can land inside the rectangle too, so its depth has to be above 0 as
  // well.
  return screenPoint.z > 0 && Rect{0, 0, size.x, size.y}.Contains({screenPoint.x, screenPoint.y});
}

}  // namespace

// --- where it can be hit

const std::vector<Cylinder>& FieldPlayerController::damage_areaS() {
  // Reading the flag also clears it, so the areas are worked out once for each time it is set.
  // Callers get a reference to the kept list, which a later call changes.
  if (!std::exchange(damage_area_updated, false)) return damage_area_dataS;
  Vector3 place = object().position();
  if (!monster || !isMonsterModel()) {
    damage_area_dataS[0] = {place + Vector3{0, hitCenter}, hitRadius, hitHeight};
    return damage_area_dataS;
  }
  for (size_t i = 0; i < damage_area_dataS.size() && i < monster->damage_area.size(); ++i) {
    const DamageArea& area = monster->damage_area[i];
    // A radius of 0 marks an area that is not in use. Its slot is skipped, not removed, so that
    // the index remains the number of the part.
    if (area.damage_radius == 0) continue;
    auto parts = static_cast<int32_t>(i);
    if (SceneObject* bone = getBone(area.bone_name)) {
      // The offset is given in the space of the bone and turns with it: on a bone turned 90
      // degrees about y, (0, 0, 1) ends up 1 to the side along x.
      damage_area_dataS[i] = {bone->position() + bone->rotation() * Offset(area), area.damage_radius,
                              area.damage_radius, parts};
    } else {
      damage_area_dataS[i] = {place, hitRadius, hitHeight, parts};
    }
  }
  return damage_area_dataS;
}

Vector3 FieldPlayerController::GetCenter() const {
  // Reads the bone directly instead of the kept cylinders, so the result is current whatever the
  // flag says. The monster needs at least one area.
  if (IsMob() && monster) {
    const DamageArea& area = monster->damage_area[0];
    if (SceneObject* bone = getBone(area.bone_name)) return bone->position() + bone->rotation() * Offset(area);
  }
  return object().position() + Vector3{0, 0.8f};
}

// Nothing calls it yet.
std::pair<Vector3, Vector3> FieldPlayerController::CalculateHitBounds() {
  constexpr float far = std::numeric_limits<float>::max();
  Vector3 low{far, 0, far}, high{-far, -far, -far};
  for (const Cylinder& area : damage_areaS()) {
    Vector3 center = area.Center - object().position(), half{area.Radius, area.HalfHeight, area.Radius};
    Vector3 from = center - half, to = center + half;
    low = {std::min(low.x, from.x), std::min(low.y, from.y), std::min(low.z, from.z)};
    high = {std::max(high.x, to.x), std::max(high.y, to.y), std::max(high.z, to.z)};
  }
  return {(low + high) / 2, (high - low) / 2};
}

SceneObject* FieldPlayerController::getBone(const std::string& bone_name) const {
  auto found = allTransformName.find(bone_name);
  return found == allTransformName.end() ? nullptr : found->second.get();
}

SceneObject& FieldPlayerController::body() const { return viewModelTrans ? *viewModelTrans : object(); }

// --- others in its way

/// Stops at one of the other's areas, unless it moves away from it.
bool FieldPlayerController::HitCheck(FieldPlayerController& tgtObj, Vector3& vel) {
  Vector3 place = object().position(), from{place.x, body().position().y, place.z};
  // During an attack the whole step is tested against such a monster, not just its end. A step of
  // 3 units could otherwise land beyond an area with a radius of 0.5 without touching it.
  bool neverPassed =
      tgtObj.IsMob() && tgtObj.monster && tgtObj.monster->not_slip_through_by_skill && skillContoroler->isAttacking();
  for (const Cylinder& area : tgtObj.damage_areaS()) {
    bool hit = area.isHit(tgtObj.IsMob() ? 2 / 3.f : 0.4f, from + vel, colisionRadius, colisionHeight * 3) ||
               (neverPassed && Capsule{from, vel, colisionHeight}.Hit({area.Center, area.Radius}));
    Vector3 towards{area.Center.x - place.x, vel.y, area.Center.z - place.z};
    // Lets a character that already overlaps an area walk out of it: with the area at x +2 and a
    // step of x -1 the product is -2, and the hit is ignored.
    if (!hit || Dot(towards, vel) < 0) continue;
    // Height is left alone, so a jump or a fall goes on.
    vel.x = vel.z = 0;
    return true;
  }
  return false;
}

bool FieldPlayerController::IsObstacle(const FieldPlayerController* other) const {
  return other && other->isRendering && other->teamType != TeamType::Empty && other->teamType != teamType &&
         !other->isDead;
}

bool FieldPlayerController::AdjustVelocity(Vector3& vel) {
  // Monsters and bots are stopped by the local player alone, and not while they attack.
  if (!IsMob() && !IsBot) return AdjustVelocity_PC(vel);
  PlayerController* player = PlayerController::inst;
  return !skillContoroler->isAttacking() && IsObstacle(player) && HitCheck(*player, vel);
}

bool FieldPlayerController::AdjustVelocity_PC(Vector3& vel) {
  bool ignoring = IgnoresOthers();
  PlayerController* player = PlayerController::inst;
  if (IsOPC() && !ignoring && IsObstacle(player) && HitCheck(*player, vel)) return true;
  if (OPCManager::inst && !ignoring) {
    for (auto& other : OPCManager::inst->opcList()) {
      if (other != this && IsObstacle(other) && HitCheck(*other, vel)) return true;
    }
  }
  if (!SceneManager::mobManager) return false;
  for (auto& mob : SceneManager::mobManager->spownMonsterList()) {
    if (!IsObstacle(mob) || mob->summonMobInfo.isSummonMob) continue;
    // A skill that ignores others still does not pass monsters marked with
    // not_slip_through_by_skill. Summoned monsters were left out above and block nobody.
    if (ignoring && !(mob->monster && mob->monster->not_slip_through_by_skill)) continue;
    if (HitCheck(*mob, vel)) return true;
  }
  return false;
}

bool FieldPlayerController::IgnoresOthers() const {
  return skillContoroler->isAttacking() && UsingSkillElement() && UsingSkillElement()->ignore_user_collision;
}

// --- on the screen

bool FieldPlayerController::IsInScreen() {
  // One centre on the screen is enough. A big monster counts as unseen when just the rims of its
  // areas reach into the picture.
  Camera* camera = Camera::main();
  return camera && std::ranges::any_of(damage_areaS(), [&](const Cylinder& area) {
           return IsSeen(*camera, camera->WorldToScreen(area.Center));
         });
}

bool FieldPlayerController::isTargetable() { return !isDead && !isHiding() && isRendering && IsInScreen(); }

std::optional<float> FieldPlayerController::IsHitScreenPosition(Vector2 scPos, float limDist, float adjustRadius) {
  Camera* camera = Camera::main();
  PlayerController* player = PlayerController::inst;
  if (!camera || !player) return {};
  // Compares squares to do without the root: a limit of 10 is tested as 100.
  if ((player->object().position() - object().position()).squaredLength() > limDist * limDist) return {};
  std::optional<float> nearest;
  for (const Cylinder& area : damage_areaS()) {
    Vector3 center = camera->WorldToScreen(area.Center);
    if (!IsSeen(*camera, center) || (nearest && center.z >= *nearest)) continue;
    // Projects a point on the rim to the camera's right to get the radius in pixels, which shrinks
    // with distance. With the centre at 400 and the rim at 430, positions up to 30 pixels away
    // count as hits.
    Vector3 edge = camera->WorldToScreen(area.Center + camera->object().right() * (area.Radius + adjustRadius));
    Vector2 middle{center.x, center.y};
    if (Distance(scPos, middle) <= Distance({edge.x, edge.y}, middle)) nearest = center.z;
  }
  return nearest;
}

// --- for those who build monsters

// Nothing calls it yet.
void FieldPlayerController::ShowDebugHitSphere(bool visible) {
  if (visible && IsMob() && monster && debugWorkHitTgtObj.empty()) {
    for (const DamageArea& area : monster->damage_area) {
      SceneObject* bone = getBone(area.bone_name);
      if (area.damage_radius == 0 || !bone) continue;
      auto* ball = SceneObject::Create("HitSphere", bone);
      ball->localPosition(Offset(area));
      auto* renderer = ball->Add<MeshRenderer>();
      renderer->mesh = Mesh::Ball(area.damage_radius);
      renderer->material().color = colors::blue.WithAlpha(0.4f);
      renderer->material().transparent = true;
      debugWorkHitTgtObj.push_back(ball);
    }
  }
  for (auto& ball : debugWorkHitTgtObj) {
    if (ball) ball->active(visible);
  }
}

void FieldPlayerController::DestroyDebugHitSphere() {
  // The balls hang below bones and may have gone with an earlier model, so each is checked.
  for (auto& ball : std::exchange(debugWorkHitTgtObj, {})) {
    if (ball) Destroy(ball.get());
  }
}
