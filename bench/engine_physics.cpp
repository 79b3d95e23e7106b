/*
 * Times rays and the search for ground on a mesh that `AddField` builds. Each benchmark first
 * makes a loop and a field, and reports an error if the result isn't the one the field was made
 * for.
 */
#include <benchmark/benchmark.h>

#include "core/CommonUtilBase.h"
#include "core/KestroLayerMask.h"
#include "engine/Physics.h"

namespace {

/// 100,000 triangles on 224 x 224 units of rolling ground.
void AddField(float hills, bool withHeightZero) {
  constexpr uint32_t side = 224;
  std::vector<Vector3> corners;
  std::vector<uint32_t> triangles;
  for (uint32_t z = 0; z <= side; ++z) {
    for (uint32_t x = 0; x <= side; ++x) {
      float fx = static_cast<float>(x), fz = static_cast<float>(z);
      float height = hills * std::sin(fx * 0.3f) * std::cos(fz * 0.2f);
      // Moves each corner at least 0.1 away from height zero, keeping its side.
      if (!withHeightZero) height += height < 0 ? -0.1f : 0.1f;
      corners.push_back({fx - side / 2, height, fz - side / 2});
      // A row has 225 corners, one more than squares, so the corner above is 225 further: (1, 1)
      // is 226, and 451 lies above it. The last row and column start no square.
      uint32_t at = z * (side + 1) + x, above = at + side + 1;
      if (x < side && z < side) triangles.insert(triangles.end(), {at, above, at + 1, at + 1, above, above + 1});
    }
  }
  // A triangle with corners on both sides would pass through height zero, so it is left out where
  // nothing may lie there.
  auto crossesZero = [&](size_t i) {
    float a = corners[triangles[i]].y, b = corners[triangles[i + 1]].y, c = corners[triangles[i + 2]].y;
    return std::min({a, b, c}) < 0 && std::max({a, b, c}) > 0;
  };
  std::vector<uint32_t> kept;
  for (size_t i = 0; i < triangles.size(); i += 3) {
    if (withHeightZero || !crossesZero(i)) kept.insert(kept.end(), &triangles[i], &triangles[i] + 3);
  }
  auto* field = SceneObject::Create("field");
  field->layer = KestroLayerMask::GROUND;
  field->Add<Collider>()->Mesh(std::move(corners), std::move(kept));
}

/// As many as the longest search for ground, each of them hitting.
void DownwardRays(benchmark::State& state) {
  TestLoop loop;
  AddField(0.04f, true);
  for (auto _ : state) {
    int hits = 0;
    for (int i = 0; i < 6400; ++i) {
      // Eight directions on rings half a unit apart. The last ring has a radius of 99.5, within
      // the 112 units to the edge.
      float angle = static_cast<float>(i % 8) * 45 * degrees, radius = 0.5f * static_cast<float>(i / 32);
      Vector3 from{radius * std::sin(angle) + 0.123f, 0.05f, radius * std::cos(angle) + 0.321f};
      // The ray goes from 0.05 down to -0.05 and the hills stay within 0.04, so it has to hit.
      hits += Physics::Ray(from, {0, -1, 0}, 0.1f).has_value();
    }
    if (hits != 6400) state.SkipWithError("a ray missed the ground");
  }
}
BENCHMARK(DownwardRays)->Unit(benchmark::kMicrosecond);

/// Hills above and valleys below, but nothing at the height where ground is looked for: the longest search there is.
void GroundSearch(benchmark::State& state) {
  TestLoop loop;
  AddField(5, false);
  for (auto _ : state) {
    Vector3 position;
    if (CommonUtilBase::GetNearGroundPosition(position)) state.SkipWithError("there is ground");
  }
}
BENCHMARK(GroundSearch)->Unit(benchmark::kMicrosecond);

}  // namespace
