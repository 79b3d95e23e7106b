#include "core/CommonUtilBase.h"
#include "core/HitShapes.h"
#include "engine/Camera.h"

namespace {

constexpr float tiny = 1e-10f;

Vector2 Flat(Vector3 v) { return {v.x, v.z}; }

/// Turned about the vertical axis.
Vector3 Turned(Vector3 v, float degreesToTheRight) { return Quaternion::Euler(0, degreesToTheRight, 0) * v; }

float Yaw(const Camera& camera) { return camera.object().rotation().angles().y; }

bool Overlap(const Cylinder& cylinder, Vector3 pos, float height) {
  return std::abs(pos.y - cylinder.Center.y) <= cylinder.HalfHeight + height / 2;
}

}  // namespace

bool CommonUtilBase::CheckReachedPosition(Vector3 current, Vector3 target, float distance, bool ignoreHeight) {
  Vector3 way = target - current;
  if (ignoreHeight) way.y = 0;
  return way.squaredLength() <= distance * distance;
}

bool CommonUtilBase::IsDistanceInRangeXZ(Vector3 pos1, Vector3 pos2, float range) {
  return CheckReachedPosition(pos1, pos2, range, true);
}

Vector3 CommonUtilBase::GetHitPosition(Vector3 pos1, Vector3 pos2, float rad) {
  Vector3 way = pos1 - pos2;
  return rad < way.length() ? pos2 + way.normalized() * rad : pos1;
}

Vector2 CommonUtilBase::GetCenterCircle(Vector2 p0, float r0, Vector2 p1, float r1) {
  Vector2 way = p1 - p0;
  float distance = way.length();
  return p0 + way.normalized() * ((r0 * r0 - r1 * r1 + distance * distance) / 2 / std::max(distance, tiny));
}

float CommonUtilBase::DistancePointLine(Vector3 lineStart, Vector3 lineEnd, Vector3 point) {
  Vector3 line = lineEnd - lineStart, fromStart = point - lineStart, fromEnd = point - lineEnd;
  if (Dot(line, fromStart) < tiny) return fromStart.length();
  if (Dot(-line, fromEnd) < tiny) return fromEnd.length();
  return Cross(line, fromStart).length() / line.length();
}

float CommonUtilBase::line_seg_point_distance(Vector2 a, Vector2 b, Vector2 p) {
  Vector2 line = b - a;
  if (std::abs(line.x) <= tiny && std::abs(line.y) <= tiny) return Distance(p, a);
  return Distance(p, Lerp(a, b, Dot(line, p - a) / Dot(line, line)));
}

bool CommonUtilBase::HitTestSphereSphere(Vector3 centerA, float radiusA, Vector3 centerB, float radiusB,
                                         float& distance) {
  distance = Distance(centerA, centerB);
  return distance < radiusA + radiusB;
}

bool CommonUtilBase::HitTestSquare(Vector3 rectCenter, float halfSize, float squareRotationY, Vector3 center) {
  Vector3 place = Turned(center - rectCenter, -squareRotationY);
  return std::abs(place.x) < halfSize && std::abs(place.z) < halfSize;
}

bool CommonUtilBase::HitTestCapsuleSphere(Vector3 centerSphere, float radiusSphere, Vector3 capsuleStart,
                                          Vector3 capsuleEnd, float radiusCapsule) {
  return DistancePointLine(capsuleStart, capsuleEnd, centerSphere) < radiusSphere + radiusCapsule;
}

bool CommonUtilBase::HitTestConeSphere(Vector3 centerSphere, float radiusSphere, Vector3 vertexCone, Vector3 axisCone,
                                       float angleCone, float heightCone, Vector3& mPoint) {
  return IntrSphere3Cone3_Find({centerSphere, radiusSphere}, {vertexCone, axisCone, angleCone, heightCone}, mPoint);
}

bool CommonUtilBase::IntrSphere3Cone3_Find(const Sphere3& sphere, const Cone3& cone, Vector3& mPoint) {
  Vector3 fromTip = sphere.Center - cone.Vertex;
  float distance = fromTip.length();
  auto hits = [&] {
    if (distance <= sphere.Radius) return true;
    if (distance >= sphere.Radius + cone.Height) return false;
    // In the plane through the axis and the centre: the axis runs along x, the cone's edge rises from the tip.
    float half = cone.Angle / 2;
    float angle = std::acos(std::clamp(Dot(fromTip.normalized(), cone.Axis), -1.f, 1.f));
    if (angle <= half) return true;
    Vector2 center = Vector2{std::cos(angle), std::sin(angle)} * distance;
    Vector2 edge = Vector2{std::cos(half), std::sin(half)} * cone.Height;
    return line_seg_point_distance({}, edge, center) < sphere.Radius;
  };
  if (!hits()) return false;
  mPoint = (sphere.Center + cone.Vertex) * 0.5f;
  return true;
}

Vector3 CommonUtilBase::GetInputDirection(float inputH, float inputV) {
  Camera* camera = Camera::main();
  return camera ? Turned({inputH, 0, inputV}, Yaw(*camera)) : Vector3{};
}

Vector2 CommonUtilBase::Get3DDirection(Vector3 direction) {
  Camera* camera = Camera::main();
  return camera ? Flat(Turned(direction, -Yaw(*camera))).normalized() : Vector2{};
}

bool Capsule::Hit(const Sphere3& sphere) const {
  float squared = direction.squaredLength();
  Vector3 nearest = position;
  if (squared > 0) nearest += direction * Clamp01(Dot(sphere.Center - position, direction) / squared);
  float reach = sphere.Radius + radius;
  return (nearest - sphere.Center).squaredLength() <= reach * reach;
}

bool Cylinder::isHit(Vector3 pos, float colisionRadius, float height) const {
  return Overlap(*this, pos, height) && Distance(Center, pos) <= Radius + colisionRadius;
}

bool Cylinder::isHit(float adjust, Vector3 pos, float colisionRadius, float height) const {
  return Overlap(*this, pos, height) && Distance(Flat(Center), Flat(pos)) <= Radius * adjust + colisionRadius;
}
