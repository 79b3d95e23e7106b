#include "localworld/bundles/Map.h"

namespace localworld {
namespace {

// --- what lies in cellars and crypts

void Coffin(Builder& b) {
  b.Paint("#8a8f8c").Box({0, 0.12f, 0}, {1.3f, 0.24f, 2.5f}).Box({0, 0.5f, 0}, {1, 0.6f, 2.2f});
  b.Paint("#a2a6a0").Box({0, 0.86f, 0}, {1.16f, 0.16f, 2.36f});
  b.Paint("#b4b6ac").Ball({0, 0.96f, -0.75f}, {0.18f, 0.14f, 0.2f}, 8).Ball({0, 0.93f, 0.1f}, {0.3f, 0.12f, 0.75f}, 8);
}

void Pew(Builder& b) {
  b.Paint("#5f4733").Box({0, 0.42f, 0}, {3, 0.08f, 0.5f}).Box({0, 0.75f, -0.26f}, {3, 0.5f, 0.07f});
  for (float x : {-1.4f, 1.4f}) b.Box({x, 0.45f, -0.05f}, {0.1f, 0.9f, 0.55f});
}

void Crates(Builder& b) {
  b.Paint("#8a6d4b").Box({0, 0.45f, 0}, {0.9f, 0.9f, 0.9f}).Box({1, 0.35f, 0.2f}, {0.7f, 0.7f, 0.7f});
  b.Paint("#a08058").Box({0.3f, 1.2f, 0}, {0.6f, 0.6f, 0.6f});
}

void Urn(Builder& b) {
  float size = b.Chance(0.7f, 1.2f);
  b.Paint("#7a5a4a").Tube({{{0, 0, 0}, {0.16f * size, 0.16f * size}},
                           {{0, 0.36f * size, 0}, {0.32f * size, 0.32f * size}},
                           {{0, 0.7f * size, 0}, {0.14f * size, 0.14f * size}},
                           {{0, 0.8f * size, 0}, {0.2f * size, 0.2f * size}}},
                          {0, 0, 1}, 8);
}

/// Wax on the floor, some of it alight.
void Candles(Map& m, float x, float z, int count = 5) {
  for (int i = 0; i < count; ++i) {
    float high = m.b.Chance(0.12f, 0.42f);
    Vector3 at{x + m.b.Chance(-0.5f, 0.5f), 0, z + m.b.Chance(-0.5f, 0.5f)};
    m.b.Stand(at).Paint("#d8ceb4").Cone({}, {0, high, 0}, 0.07f, 6, 0.06f);
    m.bright.Stand(at).Paint("#ffd98a").Ball({0, high + 0.09f, 0}, {0.04f, 0.09f, 0.04f}, 6);
  }
  m.b.Stand({});
  m.Light({x, 0.9f, z}, {1, 0.7f, 0.36f}, 6);
}

/// They light what grows around them.
void Mushrooms(Map& m, float x, float z, const char* color, float size = 1) {
  Color glow = *Color::FromHtml(color);
  for (int i = 0; i < 5; ++i) {
    float high = size * m.b.Chance(0.25f, 0.9f), wide = high * m.b.Chance(0.35f, 0.5f);
    Vector3 at{x + size * m.b.Chance(-0.9f, 0.9f), 0, z + size * m.b.Chance(-0.9f, 0.9f)};
    m.b.Stand(at).Paint("#b8c4b8").Cone({}, {0, high, 0}, wide * 0.28f, 6, wide * 0.2f);
    m.bright.Stand(at)
        .Paint((glow * m.b.Chance(0.7f, 1)).WithAlpha(1))
        .Ball({0, high, 0}, {wide, wide * 0.55f, wide}, 8);
  }
  m.b.Stand({});
  m.Light({x, 1.2f * size, z}, glow * 1.1f, 4 + 3 * size);
}

// --- The Undercroft: a crypt around a crossing, six halls with their dead, and a cave beyond

/// As tall as three people; somebody is said to live in it.
void Skull(Map& m, float x, float z, float turn) {
  Builder& b = m.b;
  b.Stand({x, 0, z}, turn);
  size_t first = b.mesh->vertices.size();
  b.Paint("#c4bca4").Ball({0, 3.5f, 0.4f}, {2.5f, 2.2f, 2.7f}, 18).Ball({0, 1.8f, -1}, {1.7f, 1.2f, 1.3f}, 14);
  for (float side : {-1.f, 1.f}) b.Ball({side * 1.5f, 2.4f, -1.2f}, {0.7f, 0.55f, 0.8f}, 10);  // cheeks
  Grown(b, first, 0.12f, 0.55f);
  b.Paint("#1a1614");
  for (float side : {-1.f, 1.f}) b.Ball({side * 0.95f, 3.1f, -1.75f}, {0.72f, 0.75f, 0.5f}, 12);
  b.Ball({0, 2.2f, -2.15f}, {0.3f, 0.45f, 0.25f}, 8);
  b.Paint("#b0a890");
  for (int i = -3; i <= 3; ++i) {
    float aside = static_cast<float>(i) * 0.34f;
    b.Box({aside, 0.95f, -2.15f + std::abs(aside) * 0.35f}, {0.3f, 0.9f, 0.3f});
  }
  b.Stand({});
  m.bright.Stand({x, 0, z}, turn).Paint("#ff9a3c");
  for (float side : {-1.f, 1.f}) m.bright.Ball({side * 0.95f, 3.05f, -2.1f}, {0.3f, 0.36f, 0.2f}, 10);
  Vector3 before = Quaternion::Euler({0, turn, 0}) * Vector3{0, 0, -5};
  m.Light({x + before.x, 3, z + before.z}, {1.8f, 0.8f, 0.3f}, 13);
  m.Bar({x, 2, z}, {4.6f, 4, 4.8f}, turn);
}

/// It hangs over the crossing, and sinks while the match goes on.
void LastLantern(Map& m) {
  const Vector2 post{-8, -5}, under = post + Around(ahead + 180, 1.9f);  // teams gather in the middle
  m.Put(
      [](Builder& b) {
        b.Paint("#6f7472")
            .Cone({0, 0, 0}, {0, 0.5f, 0}, 1.5f, 8, 1.3f)
            .Cone({0, 0.5f, 0}, {0, 5.4f, 0}, 0.45f, 8, 0.32f);
        b.Paint("#3a3834")
            .Box({0, 5.3f, -1}, {0.22f, 0.22f, 2.6f})
            .Cone({0, 4.2f, 0}, {0, 5.2f, -1.4f}, 0.08f, 5, 0.08f);
      },
      post.x, post.y, ahead, 2.6f);
  m.Light({under.x, 3.6f, under.y}, {1.5f, 1.15f, 0.7f}, 19);
  Builder lantern;
  lantern.Part("scenery")
      .Paint("#3a3834")
      .Cone({0, 0, 0}, {0, 0.14f, 0}, 0.6f, 8, 0.5f)
      .Cone({0, 1.2f, 0}, {0, 1.7f, 0}, 0.62f, 8, 0.08f)
      .Cone({0, 1.7f, 0}, {0, 4.4f, 0}, 0.04f, 5, 0.04f);
  for (int i = 0; i < 8; ++i) {
    Vector2 at = Around(static_cast<float>(i) * 45, 0.5f);
    lantern.Cone({at.x, 0.1f, at.y}, {at.x, 1.2f, at.y}, 0.035f, 4, 0.035f);
  }
  Builder flame;
  flame.Part("bright").Paint("#ffd98a").Ball({0, 0.62f, 0}, {0.36f, 0.5f, 0.36f}, 12);
  auto hang = [](const char* name, float high) {
    AnimationClip clip{name, 3, AnimationClip::Wrap::Loop};
    clip.tracks = {{"lantern", {0, 0.75f, 1.5f, 2.25f, 3}, {}, std::vector<Vector3>(5, {0, high, 0})}};
    for (float swing : {0.f, 2.f, 0.f, -2.f, 0.f})
      clip.tracks[0].turns.push_back(Quaternion::Euler(swing, 0, swing * 0.6f));
    return clip;
  };
  m.package.Add("lantern", lantern), m.package.Add("flame", flame);
  for (AnimationClip clip : {hang("high", 3.1f), hang("half", 2.1f), hang("low", 1.1f)}) m.package.Add(clip.name, clip);
  m.more += fmt::format(
      "<object name=\"last lantern\" at=\"{} 0 {}\"><Animation clip=\"high\" clips=\"high half low\"/>"
      "<PvpAnimationController playingTimetable=\"3600 high 0 0; 600 half 4 0; 300 low 4 0\"/>"
      "<object name=\"lantern\"><MeshRenderer mesh=\"lantern\" materials=\"scenery\"/>"
      "<object name=\"flame\"><MeshRenderer mesh=\"flame\" materials=\"bright\"/></object></object></object>",
      under.x, under.y);
}

/// Ribs of stone that meet high above; one sees them only while looking up.
void Vaulting(Map& m, float wide, float spring, float crown, const char* stone) {
  Builder ribs;
  ribs.Part("ribs").Paint(stone);
  constexpr int feet = 12, steps = 7;
  for (int i = 0; i < feet; ++i) {
    float angle = ahead + 360.f / feet * (static_cast<float>(i) + 0.5f);
    std::vector<Builder::Ring> rings;
    for (int step = 0; step <= steps; ++step) {
      float part = static_cast<float>(step) / steps;
      Vector2 at = Around(angle, wide * std::cos(part * 90 * degrees));
      rings.push_back({{at.x, spring + (crown - spring) * std::sin(part * 90 * degrees), at.y}, {0.5f, 0.4f}});
    }
    ribs.Tube(rings, {0, 1, 0}, 5);
    Vector2 foot = Around(angle, wide), next = Around(angle + 360.f / feet, wide);
    ribs.Cone({foot.x, 0, foot.y}, {foot.x, spring, foot.y}, 0.6f, 7, 0.5f);
    ribs.Tube({{{foot.x, spring, foot.y}, {0.5f, 0.5f}},
               {{(foot.x + next.x) / 2, spring + 1.8f, (foot.y + next.y) / 2}, {0.4f, 0.4f}},
               {{next.x, spring, next.y}, {0.5f, 0.5f}}},
              {0, 1, 0}, 5);
    m.Wall(foot.x, foot.y, 1.1f, 1.1f);
  }
  m.package.Add("ribs", ribs);
  m.more +=
      "<material name=\"ribs\" keywords=\"GROUND ROUGH WALL\"/><object name=\"ribs\"><MeshRenderer mesh=\"ribs\" "
      "materials=\"ribs\"/></object>";
}

void Undercroft(Map& m) {
  const Map::Stone inner{"#7a7f80", 2.6f, 0.9f}, outer{"#666c6e", 3, 1};
  constexpr float first = ahead, step = 60, nave = 23, halls = 46;  // the first hall lies ahead of who arrives
  for (int i = 0; i < 6; ++i) {
    float way = first + step * static_cast<float>(i), between = way + step / 2;
    m.Round({}, nave, way + 10, way + step - 10, inner);
    m.Masonry(Around(between, nave + 5), Around(between, halls - 6), inner);
    m.Round({}, halls, way - 21, way + 21, outer);
    Vector2 fire = Around(between, nave - 3);
    m.Brazier(fire.x, fire.y);
    m.Lay("tiles", "#5a5248", Around(way, 18.5f), {4, 27}, way),
        m.Lay("tiles", "#6a3a34", Around(way, 18.5f), {3, 27}, way);
  }
  m.LayRing("tiles", "#5a5248", {}, 0, 8.6f), m.LayRing("tiles", "#a08a5a", {}, 7, 8),
      m.LayRing("slabs", "#7a7a70", {}, 0, 6);
  LastLantern(m), Vaulting(m, nave + 0.2f, 6.5f, 13, "#8a9092");
  auto in = [&](int hall, float aside, float away) {  // of the way through it
    float way = first + step * static_cast<float>(hall);
    return Around(way, away) + Around(way + 90, aside);
  };
  // Where one is led first.
  Vector2 skull = in(0, 0, 37);
  Skull(m, skull.x, skull.y, first);
  for (float side : {-1.f, 1.f}) {
    for (float away : {29.f, 36.f}) {
      Vector2 at = in(0, side * 5.5f, away);
      m.Torch(at.x, at.y, 2.2f);
    }
    Vector2 heap = in(0, side * 9, 38);
    m.Put("bones", heap.x, heap.y), m.Put("bones", heap.x + 1, heap.y - 1);
  }
  // A chapel.
  for (float away : {30.f, 33.f, 36.f}) {
    for (float side : {-1.f, 1.f}) {
      Vector2 at = in(1, side * 3.6f, away);
      m.Put(Pew, at.x, at.y, first + step, 0);
      m.Bar({at.x, 0.5f, at.y}, {3, 1, 0.7f}, first + step);
    }
  }
  Vector2 altar = in(1, 0, 41);
  m.Put(Coffin, altar.x, altar.y, first + step + 90), m.Wall(altar.x, altar.y, 2, 2, 1);
  for (float side : {-3.f, -1.6f, 1.6f, 3.f}) {
    Vector2 at = in(1, side, 42);
    Candles(m, at.x, at.y);
  }
  // Rows of the dead.
  for (int i = 0; i < 8; ++i) {
    Vector2 at = in(2, static_cast<float>(i % 4) * 4.4f - 6.6f, i < 4 ? 31 : 37);
    m.Put(Coffin, at.x, at.y, first + 2 * step), m.Bar({at.x, 0.5f, at.y}, {1.3f, 1, 2.5f}, first + 2 * step);
    if (i % 3 == 0) Candles(m, at.x + 1.6f, at.y, 3);
  }
  for (float side : {-9.f, 9.f}) {
    Vector2 at = in(2, side, 40);
    m.Torch(at.x, at.y, 2.2f);
  }
  // Stores.
  for (int i = 0; i < 12; ++i) {
    Vector2 at = in(3, m.b.Chance(-11, 11), m.b.Chance(28, 43));
    m.Put(i % 3 ? Thing(Barrel) : Thing(Crates), at.x, at.y, m.b.Chance(0, 360), 0.9f);
  }
  for (float side : {-6.f, 6.f}) {
    Vector2 at = in(3, side, 35);
    m.Torch(at.x, at.y, 2);
  }
  // A well that glows.
  Vector2 well = in(4, 0, 35);
  m.Pond(well.x, well.y, 5);
  for (int i = 0; i < 6; ++i) {
    Vector2 at = well + Around(static_cast<float>(i) * 60, 7);
    Mushrooms(m, at.x, at.y, "#5fe0d0", 0.8f);
  }
  // What has fallen in, and what grows there.
  for (int i = 0; i < 16; ++i) {
    Vector2 at = in(5, m.b.Chance(-12, 12), m.b.Chance(27, 44));
    float size = m.b.Chance(0.4f, 1.5f);
    m.b.Stand({at.x, 0, at.y});
    Rock(m.b, size, "#7a7f80");
    m.b.Stand({});
    if (size > 0.7f) m.Wall(at.x, at.y, size * 1.5f, size * 1.5f, size);
    if (i % 3 == 0) Mushrooms(m, at.x + 2, at.y + 1, i % 2 ? "#b08aff" : "#8f9cff");
  }
  // The cave beyond.
  for (int i = 0; i < 6; ++i) {
    float way = first + step * (static_cast<float>(i) + 0.5f);
    Vector2 at = Around(way + 16, 58);
    m.StrongRoom(at.x, at.y, way + 16, outer);
    Vector2 light = Around(way + 16, 52);
    m.Torch(light.x, light.y, 2.2f);
  }
  m.Scatter([](Builder& b) { Column(b, b.Chance(1.4f, 5), "#666c6e"); }, 46, 52, 1.1f);
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.4f, 2.2f), "#5f6668"); }, 60, 50, 1.4f);
  for (int i = 0; i < 26; ++i) {
    Vector2 at = Around(m.b.Chance(0, 360), m.b.Chance(50, 76));
    if (!m.IsAtRoom(at.x, at.y)) Mushrooms(m, at.x, at.y, i % 2 ? "#5fb0e0" : "#8f7ae0", m.b.Chance(0.6f, 1.4f));
  }
  m.Scatter(Urn, 60, 12), m.Scatter(Things().at("bones"), 26, 8);
}

// --- The Flooded Vault: halls in a row along a way of light, under water up to the ankles

/// It holds a lantern out of the water, higher than three people.
void Hand(Map& m, Vector2 at, float turn) {
  Builder& b = m.b;
  b.Stand({at.x, 0, at.y}, turn);
  size_t first = b.mesh->vertices.size();
  b.Paint("#8fa8a0").Tube({{{0, -0.2f, 0.5f}, {1.25f, 1}},
                           {{0, 1.1f, 0.4f}, {1, 0.8f}},
                           {{0, 2, 0.3f}, {1.35f, 0.8f}},
                           {{0, 3, 0.25f}, {1.5f, 0.7f}},
                           {{0, 3.5f, 0.2f}, {1.35f, 0.5f}}},
                          {0, 0, 1}, 14);
  for (int i = 0; i < 4; ++i) {
    float x = -1.05f + 0.7f * static_cast<float>(i), high = i == 0 || i == 3 ? 4.6f : 5.1f;
    b.Tube({{{x, 3, 0.3f}, {0.34f, 0.34f}},
            {{x * 1.08f, 4.2f, 0.2f}, {0.33f, 0.33f}},
            {{x * 1.02f, high, -0.35f}, {0.3f, 0.3f}},
            {{x * 0.9f, high - 0.15f, -1}, {0.24f, 0.24f}},
            {{x * 0.8f, high - 0.6f, -1.35f}, {0.14f, 0.14f}}},
           {0, 0, 1}, 9);
  }
  b.Tube({{{1.2f, 1.7f, 0.1f}, {0.36f, 0.36f}},
          {{1.9f, 2.5f, -0.4f}, {0.34f, 0.34f}},
          {{1.6f, 3.3f, -1}, {0.28f, 0.28f}},
          {{1.1f, 3.6f, -1.3f}, {0.15f, 0.15f}}},
         {0, 0, 1}, 9);
  Grown(b, first, 0.05f, 0.6f);
  b.Paint("#3a4a48")
      .Cone({0, 2.3f, -1.1f}, {0, 2.45f, -1.1f}, 0.62f, 8, 0.55f)
      .Cone({0, 3.7f, -1.1f}, {0, 4.2f, -1.1f}, 0.66f, 8, 0.1f);
  for (int i = 0; i < 8; ++i) {
    Vector2 bar = Around(static_cast<float>(i) * 45, 0.52f);
    b.Cone({bar.x, 2.4f, bar.y - 1.1f}, {bar.x, 3.7f, bar.y - 1.1f}, 0.04f, 4, 0.04f);
  }
  b.Stand({});
  m.bright.Stand({at.x, 0, at.y}, turn).Paint("#c8fff0").Ball({0, 3.05f, -1.1f}, {0.36f, 0.55f, 0.36f}, 12);
  Vector3 lamp = Quaternion::Euler({0, turn, 0}) * Vector3{0, 3.2f, -2.2f};
  m.Light({at.x + lamp.x, lamp.y, at.y + lamp.z}, {0.9f, 1.7f, 1.5f}, 20);
}

/// What grows where it is always wet.
void Corals(Map& m, float x, float z, const char* color) {
  Color tone = *Color::FromHtml(color);
  for (int i = 0; i < 5; ++i) {
    Vector3 root{x + m.b.Chance(-0.8f, 0.8f), 0, z + m.b.Chance(-0.8f, 0.8f)};
    m.b.Stand(root, m.b.Chance(0, 360)).Paint((tone * m.b.Chance(0.6f, 1)).WithAlpha(1));
    float high = m.b.Chance(0.4f, 1.1f);
    m.b.Cone({}, {0, high, 0}, 0.09f, 6, 0.05f);
    for (float side : {-1.f, 1.f}) m.b.Cone({0, high * 0.5f, 0}, {side * high * 0.4f, high * 1.1f, 0}, 0.06f, 5, 0.03f);
    m.bright.Stand(root).Paint(tone).Ball({0, high + 0.06f, 0}, {0.08f, 0.08f, 0.08f}, 6);
  }
  m.b.Stand({});
  m.Light({x, 1, z}, tone * 0.8f, 5);
}

void Vault(Map& m) {
  const Map::Stone high{"#6f8a8a", 2.8f, 0.9f}, low{"#86a09a", 0.6f, 0.5f};
  auto in = [&](float along, float aside) { return Around(ahead, along) + Around(ahead + 90, aside); };
  auto wall = [&](float a, float s, float c, float t) { m.Masonry(in(a, s), in(c, t), high); };
  // Nine halls, open to each other.
  for (float side : {-1.f, 1.f}) {
    for (float end : {-1.f, 1.f}) {
      float inner = end < 0 ? 23 : 17;  // the viewer needs room
      wall(end * inner, side * 6, end * inner, side * 17), wall(end * 6, side * 17, end * inner, side * 17);
      wall(end * 17, side * 24, end * 17, side * 44), wall(end * (inner + 7), side * 17, end * 44, side * 17);
      wall(end * 46, side * 8, end * 46, side * 38), wall(end * 8, side * 46, end * 38, side * 46);
      Vector2 fire = in(end * (inner - 3), side * 14);
      m.Brazier(fire.x, fire.y);
    }
  }
  // The ahead of light, and what crosses it.
  m.Lay("tiles", "#4f7a78", in(14, 0), {5, 60}, ahead), m.Lay("tiles", "#b8b08a", in(14, 0), {3.6f, 60}, ahead);
  m.Lay("tiles", "#4f7a78", {}, {60, 5}, ahead), m.Lay("tiles", "#8fa89a", {}, {60, 3.6f}, ahead);
  m.LayRing("tiles", "#4f7a78", {}, 0, 8), m.LayRing("tiles", "#b8b08a", {}, 5.4f, 7),
      m.LayRing("tiles", "#2f8a86", {}, 0, 4.6f);
  m.Flood("#3f9a9ae0", [&](Vector2 at) {
    Vector2 along = Around(ahead, 1), aside = Around(ahead + 90, 1);
    float a = at.x * along.x + at.y * along.y, s = at.x * aside.x + at.y * aside.y;
    float dry = std::min(
        {std::abs(s) - (a > -16 && a < 44 ? 3 : 0), std::abs(a) - (std::abs(s) < 30 ? 3 : 0), at.length() - 9});
    float waves = std::sin(at.x * 0.23f + std::sin(at.y * 0.17f) * 2) + std::cos(at.y * 0.21f - at.x * 0.11f);
    return std::min(dry * 0.4f, 0.55f + waves * 0.45f);
  });
  for (float side : {-1.f, 1.f}) {
    m.Basin(in(25, side * 8), {3.4f, 14}, ahead, low);
    for (float a : {17.f, 33.f}) {
      Vector2 at = in(a, side * 5.2f);
      m.Torch(at.x, at.y, 2.2f);
    }
  }
  Vector2 hand = in(39, 0);
  m.Basin(hand, {9, 7}, ahead, low), Hand(m, hand, ahead);
  for (float a : {9.f, 12.5f}) {  // seen while a team gets ready
    m.Fall(in(-22.4f, -a), in(-22.4f, -a - 2), 2.8f), m.Fall(in(-a, -16.4f), in(-a - 2, -16.4f), 2.8f);
  }
  Vaulting(m, 24.6f, 7, 15, "#7a9a98");
  // Old water works: arches that still carry water.
  for (float a : {-8.f, 0.f, 8.f}) {
    Vector2 post = in(a, 36);
    m.Put([](Builder& b) { Column(b, 3.6f, "#86a09a"); }, post.x, post.y, ahead, 1.1f);
  }
  m.b.Stand({in(0, 36).x, 0, in(0, 36).y}, ahead).Paint("#86a09a").Box({0, 4.1f, 0}, {1.5f, 0.5f, 22}).Stand({});
  for (float a : {-4.f, 4.f})
    m.Fall(in(a - 1.6f, 35), in(a + 1.6f, 35), 4), m.Basin(in(a, 34.4f), {2.6f, 4.4f}, ahead, low);
  // A ship that came down with the roof.
  Vector2 wreck = in(-32, 4);
  m.b.Stand({wreck.x, -1.5f, wreck.y}, ahead + 70);
  m.b.Paint("#5f4a38").Tube({{{0, 1.6f, -7}, {1.1f, 1.3f}},
                             {{0, 1, -4}, {2.2f, 1.6f}},
                             {{0, 0.9f, 2}, {2.3f, 1.5f}},
                             {{0, 1.8f, 7}, {0.1f, 0.6f}}},
                            {0, 1, 0}, 12);
  m.b.Paint("#8a7250")
      .Box({0, 2.2f, -1}, {3.6f, 0.16f, 10})
      .Cone({0, 2, 0.5f}, {1.8f, 6.4f, 0}, 0.2f, 7, 0.14f)
      .Cone({0, 2, -4}, {-2, 4.6f, -5}, 0.18f, 7, 0.12f);
  m.b.Paint("#c8bea4").Flat({{0.6f, 3.4f, 0.4f}, {1.7f, 6.1f, 0.1f}, {3.2f, 3.6f, 1.6f}}, true).Stand({});
  m.Bar({wreck.x, 1.5f, wreck.y}, {4.6f, 3, 14}, ahead + 70);
  const char* tones[] = {"#ff9a86", "#5fe0d0", "#ffd36b", "#b08aff"};
  for (int i = 0; i < 34; ++i) {
    Vector2 at = Around(m.b.Chance(0, 360), m.b.Chance(20, 74));
    if (m.IsAtRoom(at.x, at.y)) continue;
    Corals(m, at.x, at.y, tones[i % 4]);
  }
  for (auto [a, s, turn] :
       {Vector3{56, 20, 0}, {56, -20, 0}, {-56, 18, 180}, {-54, -22, 180}, {10, 57, 90}, {8, -57, 270}}) {
    Vector2 at = in(a, s);
    m.StrongRoom(at.x, at.y, ahead + turn, high);
    Vector2 light = in(a - 5 * std::cos(turn * degrees), s - 5 * std::sin(turn * degrees));
    m.Torch(light.x, light.y, 2);
  }
  m.Scatter([](Builder& b) { Column(b, b.Chance(1.2f, 4.5f), "#6f8a8a"); }, 44, 22, 1.1f);
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.3f, 1.2f), "#5f7876"); }, 44, 14, 0);
  m.Scatter(Urn, 30, 12);
}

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
  AnimationClip::Track turning{"wings"};
  constexpr int steps = 8;
  for (int i = 0; i <= steps; ++i) {
    float part = static_cast<float>(i) / steps;
    turning.times.push_back(part * round), turning.turns.push_back(Quaternion::Euler(0, 0, part * 360));
  }
  clip.tracks.push_back(turning);
  std::string gulls;
  for (int bird = 0; bird < 3; ++bird) {
    AnimationClip::Track flight{fmt::format("gull{}", bird)};
    for (int i = 0; i <= 2 * steps; ++i) {
      float part = static_cast<float>(i) / (2 * steps), angle = (part + static_cast<float>(bird) * 0.31f) * 360;
      Vector2 at = Around(angle, 15 + 4 * static_cast<float>(bird));
      flight.times.push_back(part * round);
      flight.places.push_back({at.x, 4.4f + std::sin(angle * 2 * degrees) * 0.8f, at.y});
      flight.turns.push_back(Quaternion::Euler(0, angle + 90, -22));
    }
    clip.tracks.push_back(flight);
    gulls += fmt::format("<object name=\"gull{}\"><MeshRenderer mesh=\"gull\" materials=\"scenery\"/></object>", bird);
  }
  m.package.Add(clip.name, clip);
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
  for (auto [angle, away, turn] : {Vector3{ahead + 34, 20, 0}, {ahead + 39, 18.5f, 0}, {ahead - 118, 19.5f, 0}}) {
    Vector2 at = Around(angle, away);
    m.Put(Millstone, at.x, at.y, turn, 1.8f);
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

const Landscapes& Dungeons() {
  static const Landscapes all{
      {"undercroft",
       {"slabs", "#5a6260", "#4f5856", "#39423f", 80, true, "", "#10161f", "#46526a", "#4c5a70", Undercroft}},
      {"vault", {"slabs", "#5a7a78", "#4a6a6a", "#2f484e", 80, true, "", "#0e2a32", "#4a6472", "#5a7480", Vault}},
      {"tower",
       {"slabs", "#b09c84", "#a08c76", "#8a7460", 45, false, "#5f6fae", "#f0c4ac", "#8a7c98", "#ffc890", MillTower,
        -1000, "#ffd8c0", 150, 25}},
      {"cellar", {"slabs", "#7a6450", "#6a5644", "#4a3a2e", 30, true, "", "#1c120c", "#6a5648", "#7a6450", Cellar}},
  };
  return all;
}

}  // namespace localworld
