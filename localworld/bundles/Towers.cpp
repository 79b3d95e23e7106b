#include "localworld/bundles/Map.h"

namespace localworld {
namespace {

// --- The Tower of the Mill: its top, over the clouds

void Sack(Builder& b) {
  size_t first = b.mesh->vertices.size();
  b.Paint("#c8ae80").Tube({{{0, 0, 0}, {0.34f, 0.3f}},
                           {{0, 0.4f, 0}, {0.4f, 0.34f}},
                           {{0, 0.78f, 0}, {0.16f, 0.14f}},
                           {{0, 0.95f, 0}, {0.2f, 0.18f}}},
                          {0, 0, 1}, 9);
  Grown(b, first, 0.05f, 0.65f);
}

void Millstone(Builder& b) {
  b.Paint("#a8a294").Tube({{{0, 0, 0}, {1.1f, 1.1f}}, {{0, 0.36f, 0}, {1.08f, 1.08f}}}, {0, 0, 1}, 18);
  b.Paint("#4a4640").Cone({0, 0.3f, 0}, {0, 0.4f, 0}, 0.2f, 8, 0.2f);
}

/// Wings of a mill, and gulls around it; all go by the world's clock.
void Wind(Map& m, Vector2 hub, float turn) {
  constexpr float round = 12, high = 3.6f;
  Builder wings;
  MillWings(wings.Part("scenery"), 10);
  m.package.Add("wings", wings);
  Builder gull;
  gull.Part("scenery").Paint("#f4f0e8").Ball({}, {0.12f, 0.1f, 0.32f}, 8);
  for (float side : {-1.f, 1.f})
    gull.Flat({{0, 0.04f, 0.14f},
               {side * 0.5f, 0.2f, 0.1f},
               {side * 1.05f, 0.06f, -0.14f},
               {side * 0.5f, 0.16f, -0.12f},
               {0, 0.04f, -0.12f}},
              true);
  m.package.Add("gull", gull);
  AnimationClip clip{"wind", round, AnimationClip::Wrap::Loop};
  clip.tracks.push_back(MillTurn("wings", round));
  std::string gulls;
  for (int bird = 0; bird < 3; ++bird) {
    AnimationClip::Track flight{fmt::format("gull{}", bird)};
    constexpr int steps = 16;
    for (int i = 0; i <= steps; ++i) {
      float part = static_cast<float>(i) / steps, angle = (part + static_cast<float>(bird) * 0.31f) * 360;
      Vector2 at = Around(angle, 15 + 4 * static_cast<float>(bird));
      flight.times.push_back(part * round);
      flight.places.push_back({at.x, 4.4f + std::sin(angle * 2 * degrees) * 0.8f, at.y});
      flight.turns.push_back(Quaternion::Euler(0, angle + 90, -22));
    }
    clip.tracks.push_back(flight);
    gulls += fmt::format("<object name=\"gull{}\"><MeshRenderer mesh=\"gull\" materials=\"scenery\"/></object>", bird);
  }
  m.package.Add(clip);
  m.more += fmt::format(
      "<object name=\"wind\"><Animation clip=\"wind\" clips=\"wind\"/><SyncTimeAnimation timeSec=\"{}\" "
      "animations=\"wind\"/>"
      "<object name=\"mill\" at=\"{} {} {}\" turn=\"0 {} 0\"><object name=\"wings\"><MeshRenderer mesh=\"wings\" "
      "materials=\"scenery\"/></object></object>{}</object>",
      round, hub.x, high, hub.y, turn, gulls);
}

void MillTower(Map& m) {
  constexpr float edge = 24;
  m.Bound(edge - 0.6f);
  const Map::Stone parapet{"#8a7c74", 0.9f, 0.8f};
  m.Round({}, edge, 0, 360, parapet);
  for (int i = 0; i < 36; ++i) {
    Vector2 at = Around(static_cast<float>(i) * 10 + 5, edge);
    m.b.Stand({at.x, 0, at.y}, static_cast<float>(i) * 10 + 5)
        .Paint("#c8b098")
        .Box({0, 1.25f, 0}, {1.7f, 0.8f, 0.9f})
        .Stand({});
  }
  // A wheel lies in the floor.
  m.LayRing("planks", "#7c6a56", {}, 0, 21.5f), m.LayRing("slabs", "#988a78", {}, 21.5f, edge);
  m.LayRing("tiles", "#5f3a34", {}, 13, 14.2f), m.LayRing("tiles", "#5f3a34", {}, 0, 4),
      m.LayRing("tiles", "#b8965c", {}, 0, 2.6f);
  for (int i = 0; i < 8; ++i)
    m.Lay("tiles", "#5f3a34", Around(static_cast<float>(i) * 45 + ahead, 8.5f), {0.9f, 9.2f},
          static_cast<float>(i) * 45 + ahead);
  // The mill itself stands beside it.
  Vector2 mill = Around(ahead, edge + 13);
  m.b.Stand({mill.x, 0, mill.y}, ahead)
      .Paint("#e4d4b4")
      .Cone({0, -16, 0}, {0, 7, 0}, 7, 16, 4.6f)
      .Paint("#8a3b22")
      .Cone({0, 7, 0}, {0, 11, 0}, 5.4f, 16);
  m.b.Paint("#5a3f2a").Box({0, 0.6f, -5.6f}, {1.6f, 2.4f, 0.6f}).Stand({});
  Wind(m, Around(ahead, edge + 5), ahead);
  // What is ground here, and what it is ground with.
  for (auto [angle, away] : {Vector2{ahead + 34, 20}, {ahead + 39, 18.5f}, {ahead - 118, 19.5f}}) {
    Vector2 at = Around(angle, away);
    m.Put(Millstone, at.x, at.y, 0, 1.8f);
  }
  for (int i = 0; i < 26; ++i) {
    Vector2 at = Around(ahead + (i % 2 ? 52 : -40) + m.b.Chance(-13, 13), m.b.Chance(17.5f, 22));
    m.Put(i % 5 ? Thing(Sack) : Thing(Barrel), at.x, at.y, m.b.Chance(0, 360), 0.7f);
  }
  for (float angle : {ahead + 90, ahead + 180, ahead + 270}) {
    for (float side : {-9.f, 9.f}) {
      Vector2 at = Around(angle + side, 22);
      m.Brazier(at.x, at.y);
    }
    Vector2 flag = Around(angle, 22.4f);
    m.Put("banner", flag.x, flag.y, angle + 180);
  }
  // Clouds below.
  for (int i = 0; i < 70; ++i) {
    Vector2 at = Around(m.b.Chance(0, 360), m.b.Chance(40, 150));
    float wide = m.b.Chance(6, 20);
    Color tone = Lerp(*Color::FromHtml("#f4c8ac"), *Color::FromHtml("#fff0e0"), m.b.Chance(0, 1));
    m.bright.Stand({at.x, m.b.Chance(-16, -8), at.y}).Paint(tone).Ball({}, {wide, wide * 0.3f, wide * 0.8f}, 12);
  }
}

// --- The Gold Cellar

void GoldHeap(Map& m, float x, float z, float size) {
  m.b.Stand({x, 0, z}, m.b.Chance(0, 360));
  size_t first = m.b.mesh->vertices.size();
  m.b.Paint("#e8b23c").Tube({{{0, 0, 0}, {size, size * 0.9f}},
                             {{0, size * 0.25f, 0}, {size * 0.72f, size * 0.64f}},
                             {{0, size * 0.5f, 0}, {size * 0.34f, size * 0.3f}},
                             {{0, size * 0.62f, 0}, {0.02f, 0.02f}}},
                            {0, 0, 1}, 16);
  Grown(m.b, first, 0.12f * size, 0.6f);
  for (int i = 0; i < static_cast<int>(14 * size); ++i) {  // coins that have rolled away
    Vector2 at = Around(m.b.Chance(0, 360), size * m.b.Chance(0.5f, 1.5f));
    float high = std::max(0.62f * size * (1 - at.length() / size), 0.f);
    m.b.Paint(i % 3 ? "#ffd35a" : "#fff0a8")
        .Cone({at.x, high + 0.02f, at.y}, {at.x + 0.02f, high + 0.07f, at.y}, 0.13f, 7, 0.13f);
  }
  m.b.Stand({});
  if (size > 1) m.Wall(x, z, size * 1.3f, size * 1.3f, 1.5f);
  m.Light({x, 1.6f, z}, {1.1f, 0.8f, 0.3f}, 3 + 3 * size);
}

void Cellar(Map& m) {
  constexpr float half = 22;
  const Map::Stone stone{"#8a6f5a", 2.8f, 1};
  auto in = [&](float along, float aside) { return Around(ahead, along) + Around(ahead + 90, aside); };
  for (float side : {-1.f, 1.f}) {
    m.Masonry(in(-half, side * half), in(half, side * half), stone),
        m.Masonry(in(side * half, -half), in(side * half, half), stone);
    for (float a : {-14.f, 0.f, 14.f}) {
      Vector2 post = in(a, side * 15);
      m.Put([](Builder& b) { Column(b, 5, "#a08468"); }, post.x, post.y, ahead, 1.1f);
      Vector2 torch = in(a + 7, side * 20.6f);
      m.Torch(torch.x, torch.y, 2.2f);
    }
  }
  m.Lay("tiles", "#6a2f2a", in(0, 0), {7, 42}, ahead), m.Lay("tiles", "#c09040", in(0, 0), {6, 42}, ahead),
      m.Lay("tiles", "#7a342c", in(0, 0), {5, 42}, ahead);
  Vector2 hoard = in(18, 0);
  GoldHeap(m, hoard.x, hoard.y, 4.4f);
  m.b.Stand({hoard.x, 2.5f, hoard.y})
      .Paint("#ffe08a")
      .Tube({{{0, 0, 0}, {0.7f, 0.7f}}, {{0, 0.4f, 0}, {0.74f, 0.74f}}}, {0, 0, 1}, 12);
  for (int i = 0; i < 6; ++i) {
    Vector2 tip = Around(static_cast<float>(i) * 60, 0.7f);
    m.b.Cone({tip.x, 0.35f, tip.y}, {tip.x * 1.2f, 1.05f, tip.y * 1.2f}, 0.2f, 4);
    m.bright.Stand({hoard.x + tip.x * 1.2f, 3.6f, hoard.y + tip.y * 1.2f})
        .Paint(i % 2 ? "#ff6a5a" : "#7fd0ff")
        .Ball({}, {0.12f, 0.12f, 0.12f}, 6);
  }
  m.b.Stand({});
  m.Light({hoard.x * 0.8f, 4, hoard.y * 0.8f}, {1.7f, 1.2f, 0.45f}, 20);
  for (auto [a, s, size] : {Vector3{12, 10, 1.6f},
                            {17, -11, 2},
                            {-2, 17.5f, 1.4f},
                            {4, -18, 1.5f},
                            {-16, 12, 1.2f},
                            {-18, -13, 1.7f},
                            {10, -17, 0.8f},
                            {-9, 18, 0.7f}}) {
    Vector2 at = in(a, s);
    GoldHeap(m, at.x, at.y, size);
  }
  for (int i = 0; i < 22; ++i) {
    Vector2 at = in(m.b.Chance(-20, 20), (i % 2 ? 1.f : -1.f) * m.b.Chance(16.5f, 20.5f));
    m.Put(i % 3 ? Thing(Barrel) : Thing(Crates), at.x, at.y, m.b.Chance(0, 360), 0.8f);
  }
}

}  // namespace

const Landscapes& Towers() {
  static const Landscapes all{
      {"tower",
       {"slabs", "#b09c84", "#a08c76", "#8a7460", 45, false, "#5f6fae", "#f0c4ac", "#8a7c98", "#ffc890", MillTower,
        -1000, "#ffd8c0", 150, 25}},
      {"cellar", {"slabs", "#7a6450", "#6a5644", "#4a3a2e", 30, true, "", "#1c120c", "#6a5648", "#7a6450", Cellar}},
  };
  return all;
}

}  // namespace localworld
