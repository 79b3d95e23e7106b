#include "localworld/bundles/Map.h"

namespace localworld {
namespace {

void Glowing(Builder& b) {
  const char* caps[] = {"#7fe8d8", "#8fc8ff", "#b8a0ff"};
  for (int i = 0; i < 4; ++i) {
    float x = b.Chance(-0.5f, 0.5f), z = b.Chance(-0.5f, 0.5f), high = b.Chance(0.2f, 0.6f);
    b.Paint("#d8e0d8").Cone({x, 0, z}, {x, high, z}, 0.05f, 5, 0.04f);
    b.Paint(caps[static_cast<int>(b.Chance(0, 2.99f))]).Ball({x, high, z}, {0.16f, 0.1f, 0.16f}, 7);
  }
}

void Dungeon(Map& m) {
  for (int i = 0; i < 8; ++i) {  // a ring of columns where one arrives
    float around = (static_cast<float>(i) + 0.5f) * 45 * degrees, x = std::sin(around) * 13, z = std::cos(around) * 13;
    m.Put([](Builder& b) { Column(b, 6, "#8a969a"); }, x, z, 0, 1.1f);
    m.Torch(x * 0.86f, z * 0.86f, 1.6f);
  }
  for (auto [x, z, turn] :
       {Vector3{-24, 30, 150}, {26, 33, 210}, {36, -6, 90}, {-36, -8, 270}, {-20, -36, 30}, {22, -38, 330}}) {
    if (std::hypot(x, z) < m.field.half) m.StrongRoom(x, z, turn, "#6f7a7c");
  }
  m.Scatter([](Builder& b) { Column(b, b.Chance(2.4f, 6), "#76848a"); }, 40, 16, 1.1f);
  for (int i = 0; i < 34; ++i) {  // walls that one walks around
    float x = m.b.Chance(-1, 1) * m.field.half * 0.9f, z = m.b.Chance(-1, 1) * m.field.half * 0.9f;
    if ((std::abs(x) < 17 && std::abs(z) < 29) || m.IsAtRoom(x, z)) continue;
    float turn = m.b.Chance(0, 1) > 0.5f ? 0 : 90;
    m.Put([](Builder& b) { b.Paint("#7c8580").Box({0, 1.3f, 0}, {4, 2.6f, 0.6f}); }, x, z, turn);
    m.Bar({x, 1.3f, z}, {4, 2.6f, 0.6f}, turn);
  }
  for (int i = 0; i < 22; ++i)
    m.Torch(m.b.Chance(-1, 1) * m.field.half * 0.85f, m.b.Chance(-1, 1) * m.field.half * 0.85f, 2);
  m.Scatter(Things().at("bones"), 16, 6);
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.2f, 0.7f), "#6f7c80"); }, 40, 8);
  m.Scatter(Glowing, 60, 5);
}

}  // namespace

const Landscapes& Dungeons() {
  static const Landscapes all{
      {"undercroft",
       {"slabs", "#5a6260", "#4f5856", "#39423f", 80, true, "", "#1a2430", "#7888a0", "#98a8b0", Dungeon}},
      {"vault", {"slabs", "#4f6a6e", "#456066", "#2f484e", 80, true, "", "#16303a", "#6c90a0", "#90b8b8", Dungeon}},
      {"tower", {"slabs", "#6f6558", "#645a4e", "#4a4238", 45, true, "", "#2a2430", "#887c90", "#c8a890", Dungeon}},
  };
  return all;
}

}  // namespace localworld
