#include "core/CommonUtilBase.h"
#include "core/KestroLayerMask.h"
#include "engine/Physics.h"

namespace {

constexpr Vector3 rayDirection{0, -1, 0};
constexpr uint32_t groundLayers = 1u << KestroLayerMask::GROUND | 1u << KestroLayerMask::MOVE_FLOOR;

std::optional<float> HeightAt(Vector3 pos, uint32_t layers) {
  auto hit = Physics::Ray({pos.x, 0.05f, pos.z}, rayDirection, 0.1f, layers);
  return hit ? std::optional(hit->point.y + 0.1f) : std::nullopt;
}

}  // namespace

std::optional<float> CommonUtilBase::GetGroundHeight(Vector3 pos, float) { return HeightAt(pos, groundLayers); }
std::optional<float> CommonUtilBase::GetWaterHeight(Vector3 pos, float) {
  return HeightAt(pos, 1u << KestroLayerMask::WATER);
}

bool CommonUtilBase::AdjustHeight(Vector3& pos, float) {
  auto height = GetGroundHeight(pos);
  if (height) pos.y = *height;
  return height.has_value();
}

bool CommonUtilBase::IsGrounded(Vector3 pos, float range) {
  return range > 0 && Physics::Ray(pos + Vector3{0, range, 0}, rayDirection, range * 2, groundLayers);
}

bool CommonUtilBase::testFooting(Vector3 pos) { return !Physics::Overlaps(pos, 0.45f, groundLayers).empty(); }

bool CommonUtilBase::GetNearGroundPosition(Vector3& pos) {
  return GetNearGroundPosition(pos, 5, 2000) || GetNearGroundPosition(pos, 2000, 2000);
}

bool CommonUtilBase::GetNearGroundPosition(Vector3& pos, float topRange, float btmRange) {
  if (std::abs(pos.y) > topRange + btmRange) return false;
  if (AdjustHeight(pos)) return true;
  constexpr float step = 0.5f;
  for (int ring = 1; ring <= 200; ++ring) {
    for (int angle = 0; angle < 360; angle += 45) {
      float turn = static_cast<float>(angle) * degrees;
      Vector3 out = Vector3{std::sin(turn), 0, std::cos(turn)} * step;
      Vector3 near = pos + out * static_cast<float>(ring), further = near + out;
      if (AdjustHeight(near) && AdjustHeight(further)) {
        pos = further;
        return true;
      }
    }
  }
  return false;
}

std::optional<Vector3> CommonUtilBase::CheckWall(Vector3 from, Vector3 to) {
  constexpr Vector3 rise{0, 0.1f, 0};
  auto hit = Physics::Ray(from + rise, to - from, Distance(from, to), 1u << KestroLayerMask::WALL);
  return hit ? std::optional(hit->point - rise) : std::nullopt;
}
