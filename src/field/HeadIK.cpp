#include "field/HeadIK.h"

#include "core/KestroLayerMask.h"
#include "engine/Animation.h"
#include "engine/Physics.h"
#include "field/FieldPlayerController.h"

namespace {

constexpr float tiny = 1e-5f;

/// The shortest turn from one direction to another.
Quaternion FromTo(Vector3 from, Vector3 to) {
  from = from.normalized(), to = to.normalized();
  Vector3 axis = Cross(from, to);
  if (axis.length() > tiny) return Quaternion::AngleAxis(Angle(from, to), axis.normalized());
  if (Dot(from, to) >= 0) return {};
  Vector3 across = Cross(from, std::abs(from.x) < 0.9f ? Vector3{1} : Vector3{0, 1});
  return Quaternion::AngleAxis(180, across.normalized());
}

Quaternion Blend(Quaternion from, Quaternion to, float weight) { return Quaternion::Slerp(from, to, Clamp01(weight)); }

/// Turns a bone so that what stood at `now` stands at `wanted`.
void Aim(SceneObject& bone, Vector3 now, Vector3 wanted, float weight) {
  Vector3 from = bone.position();
  if ((from - wanted).length() < 1e-6f) return;
  bone.rotation(Blend(bone.rotation(), FromTo(now - from, wanted - from) * bone.rotation(), weight));
}

SceneObject* FirstChild(SceneObject* object) {
  return object && !object->children().empty() ? object->children().front() : nullptr;
}

template <class Limb>
Limb* SetUp(const FieldPlayerController& player, const char* bone) {
  SceneObject* upper = player.getBone(bone);
  if (!upper) return nullptr;
  Limb* limb = upper->GetOrAdd<Limb>();
  limb->Init();
  return limb;
}

}  // namespace

// --- a limb of two bones

void TwoBoneIK::Init(SceneObject* upperBone) {
  root = upperBone ? upperBone : &object();
  mid = FirstChild(root);
  tip = FirstChild(mid);
}

void TwoBoneIK::SetWeight(float value, float time) {
  targetWeight = value;
  weightSpeed = time > 0 ? (value - weight) / time : 0;
  if (time <= 0) weight = value;
}

/// Where the joint stands when the tip is at its target.
Vector3 TwoBoneIK::Joint(float upper, float lower) const {
  Vector3 start = root->position(), way = targetPos - start, along = way.normalized();
  float length = way.length();
  if (length >= upper + lower || length <= std::abs(lower - upper)) return start + along * upper;
  float x = (length * length + upper * upper - lower * lower) / (2 * length);
  Vector3 center = start + along * x, bend = directionPos - center;
  bend = bend - along * Dot(bend, along);
  return center + bend.normalized() * std::sqrt(std::max(upper * upper - x * x, 0.f));
}

void TwoBoneIK::Solve() {
  if (weightSpeed != 0) {
    float step = weightSpeed * frameClock.gameDelta;
    bool arrives = std::abs(step) > std::abs(targetWeight - weight);
    weight = arrives ? targetWeight : weight + step;
    if (arrives) weightSpeed = 0;
  }
  if (weight <= 0 || !root || !mid || !tip) return;
  Vector3 joint = Joint(Distance(root->position(), mid->position()), Distance(mid->position(), tip->position()));
  Aim(*root, mid->position(), joint, weight);
  Aim(*mid, tip->position(), targetPos, weight);
}

// --- hands

HandIK* HandIK::SetUpHandIK(const FieldPlayerController& player, PosType side) {
  auto* hand = SetUp<HandIK>(player, side == PosType::Left ? "LeftArm" : "RightArm");
  if (hand) hand->posType = side;
  return hand;
}

void HandIK::OnLateUpdate() {
  if (targetTrans) targetPos = targetTrans->position();
  if (root && mid) {
    Vector3 local = root->ToLocal(targetPos);
    Quaternion turn = FromTo({posType == PosType::Left ? -1.f : 1.f}, local);
    Vector3 middle = (root->position() + targetPos) / 2;
    Vector3 goal = middle + (root->forward() + root->up()) * Clamp01(-5 * local.y) - root->forward();
    directionPos = root->ToWorld(turn * root->ToLocal(goal));
  }
  Solve();
}

// --- legs

LegIK* LegIK::SetUpLegIK(const FieldPlayerController& player, PosType side) {
  return SetUp<LegIK>(player, side == PosType::Left ? "LeftUpLeg" : "RightUpLeg");
}

void LegIK::FindGround() {
  constexpr uint32_t grounds = 1u << KestroLayerMask::GROUND | 1u << KestroLayerMask::MOVE_FLOOR;
  auto hit = tip ? Physics::Ray(tip->position() + Vector3{0, 1}, {0, -1, 0}, 2, grounds) : std::nullopt;
  groundInfo.reset();
  if (hit) groundInfo = Ground{hit->point, hit->normal};
}

void LegIK::CustomLateUpdate() {
  constexpr float ankle = 0.2f, leastLeg = 0.3f;
  if (!root || !mid || !tip) return;
  bool stands = groundInfo && groundInfo->point.y > tip->position().y - ankle;
  weight = stands ? 1 : 0;
  if (!stands) return;
  Vector3 ground = groundInfo->point;
  targetPos = {ground.x, std::min(ground.y, root->position().y - leastLeg) + ankle, ground.z};
  float bend = Clamp01(-DeltaAngle(0, mid->localRotation().angles().x) / 90);
  directionPos = mid->position() + mid->forward() + (mid->up() - mid->forward()) * bend;
  Solve();
  tip->rotation(FromTo(tip->up(), groundInfo->normal) * tip->rotation());
}

BothLegsIK* BothLegsIK::Setup(FieldPlayerController& player) {
  if (!player.charAnim) return nullptr;
  auto* legs = player.charAnim->object().Add<BothLegsIK>();
  legs->player = &player;
  legs->left = LegIK::SetUpLegIK(player, TwoBoneIK::PosType::Left);
  legs->right = LegIK::SetUpLegIK(player, TwoBoneIK::PosType::Right);
  return legs;
}

/// The body sinks until the lower foot stands, then each leg finds its ground.
void BothLegsIK::OnLateUpdate() {
  constexpr float lift = 0.1f, farthest = 0.7f, speed = 10;
  if (!player || !left || !right) return;
  std::optional<float> lowest;
  for (auto* leg : {left.get(), right.get()}) {
    leg->FindGround();
    if (leg->groundInfo) lowest = std::min(lowest.value_or(INFINITY), leg->groundInfo->point.y);
  }
  float height = lowest ? *lowest - player->object().position().y + lift : 0;
  if (std::abs(height) > farthest) height = 0;
  object().localPosition(Lerp(object().localPosition(), {0, height}, speed * frameClock.gameDelta));
  left->CustomLateUpdate();
  right->CustomLateUpdate();
}

// --- heads

void HeadIKBase::Init() {
  object().Walk([this](SceneObject& node) {
    std::string_view name = node.name();
    if (!headTrans && name.substr(name.rfind(':') + 1) == "Head") headTrans = &node;
    return !headTrans;
  });
  if (!headTrans) return Destroy(static_cast<Component*>(this));
  currentRot = headTrans->localRotation();
}

void HeadIKBase::SetTarget(Vector3 position) {
  targetTrans = nullptr;
  targetPos = position;
  lookAtTarget = true;
  enabled(true);
}

void HeadIKBase::SetTarget(SceneObject* value) {
  if (!value) return;
  SetTarget(value->position());
  targetTrans = value;
}

void HeadIKBase::ResetTarget() {
  targetTrans = nullptr;
  lookAtTarget = false;
}

Quaternion HeadIKBase::LookRotation() {
  constexpr float rollLimit = 15;
  if (!lookAtTarget) return headTrans->localRotation();
  if (targetTrans) targetPos = targetTrans->position();
  Vector3 way = headTrans->localRotation() * headTrans->ToLocal(targetPos).normalized();
  Vector3 angles = Quaternion::LookRotation(way).angles();
  auto limit = [](float angle, float most) { return std::clamp(DeltaAngle(0, angle), -most, most); };
  return Quaternion::Euler(limit(angles.x, verticalRotLimit), limit(angles.y, horizontalRotLimit),
                           limit(angles.z, rollLimit));
}

void HeadIKBase::OnLateUpdate() {
  if (!headTrans) return;
  Quaternion wanted = LookRotation();
  float angle = Angle(currentRot * Vector3{0, 0, 1}, wanted * Vector3{0, 0, 1});
  currentRot = Quaternion::Slerp(currentRot, wanted, Clamp01(speed * frameClock.gameDelta));
  headTrans->localRotation(currentRot);
  if (!lookAtTarget && angle < 1) enabled(false);
}
