#include "localworld/bundles/Wonders.h"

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
  for (AnimationClip clip : {hang("high", 3.1f), hang("half", 2.1f), hang("low", 1.1f)}) m.package.Add(clip);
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
  Vector2 altar = in(1, 0, 41), mourner = in(1, 0, 38.5f);
  Ghost(m, mourner, first + step);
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
  // In the last minutes the roof gives way.
  m.more +=
      "<material name=\"dust\" color=\"#b8b0a040\" lit=\"0\" transparent=\"1\" keywords=\"SOFT\"/><object "
      "name=\"dust\" "
      "at=\"0 9 0\"><ParticleSystem materials=\"dust\" playOnAwake=\"0\" shape=\"4\" box=\"60 1 60\" rate=\"45 45\" "
      "lifetime=\"2.6 3.4\" speed=\"0 0.2\" size=\"0.1 0.34\" gravity=\"1.5\" most=\"160\"/>"
      "<PvpParticleController playingTimetable=\"300 0\"/></object>";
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
  // The way of light, and what crosses it.
  m.Lay("tiles", "#4f7a78", in(14, 0), {5, 60}, ahead), m.Lay("tiles", "#b8b08a", in(14, 0), {3.6f, 60}, ahead);
  m.Lay("tiles", "#4f7a78", {}, {60, 5}, ahead), m.Lay("tiles", "#8fa89a", {}, {60, 3.6f}, ahead);
  m.LayRing("tiles", "#4f7a78", {}, 0, 8), m.LayRing("tiles", "#b8b08a", {}, 5.4f, 7),
      m.LayRing("tiles", "#2f8a86", {}, 0, 4.6f);
  RunningLight(m, in(-16, 0), in(34, 0), 1.2f);
  m.Flood("#3fa8a8f0", [&](Vector2 at) {
    Vector2 along = Around(ahead, 1), aside = Around(ahead + 90, 1);
    float a = at.x * along.x + at.y * along.y, s = at.x * aside.x + at.y * aside.y;
    float dry = std::min(
        {std::abs(s) - (a > -16 && a < 44 ? 3 : 0), std::abs(a) - (std::abs(s) < 30 ? 3 : 0), at.length() - 9});
    float waves = std::sin(at.x * 0.23f + std::sin(at.y * 0.17f) * 2) + std::cos(at.y * 0.21f - at.x * 0.11f);
    float well = (4.4f - at.length()) * 0.8f;
    return std::max(well, std::min(dry * 0.5f, 0.82f + waves * 0.24f));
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

}  // namespace

const Landscapes& Dungeons() {
  static const Landscapes all{
      {"undercroft",
       {"slabs", "#5a6260", "#4f5856", "#39423f", 80, true, "", "#10161f", "#505e78", "#56667e", Undercroft}},
      {"vault", {"slabs", "#5a7a78", "#4a6a6a", "#2f484e", 80, true, "", "#0e2a32", "#54707e", "#62808c", Vault}},
  };
  return all;
}

}  // namespace localworld
