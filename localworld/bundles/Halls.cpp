#include "localworld/bundles/Map.h"

namespace localworld {
namespace {

void Hall(Map& m) {
  for (float side : {-1.f, 1.f}) {
    for (int i = 0; i < 6; ++i) {
      float z = -20 + static_cast<float>(i) * 8;
      m.Put([](Builder& b) { Column(b, 6, "#d8d0bc"); }, side * 12, z, 0, 1.1f);
      m.Put("banner", side * 14.5f, z + 4);
      m.Torch(side * 11, z + 4);
    }
  }
  m.b.Paint("#84302a")
      .Box({0, 0.015f, 0}, {5, 0.03f, 46})
      .Paint("#b8934a")
      .Box({-2.6f, 0.015f, 0}, {0.2f, 0.032f, 46})
      .Box({2.6f, 0.015f, 0}, {0.2f, 0.032f, 46});
}

void Deepgate(Map& m) {
  m.Bench(0, 18.8f, 180);  // a step behind who waits there for a match
  m.b.Paint("#66757a").Box({0, 0.08f, 26}, {10, 0.16f, 6}).Box({0, 0.2f, 26.4f}, {8, 0.3f, 4.4f});
  m.Put("gateway", 0, 26);
  m.Gleam({0, 2.2f, 26.2f}, {6, 7}, "#3fc0c0"), m.Gleam({0, 2.2f, 26.1f}, {4.4f, 5.6f}, "#4f9a98");
  for (float side : {-1.f, 1.f}) m.Torch(side * 4.4f, 24, 3), m.Torch(side * 4.3f, 18.6f, 1.5f);
  for (float side : {-1.f, 1.f}) {
    for (int i = 0; i < 5; ++i)
      m.Torch(side * 7, -20 + static_cast<float>(i) * 10, 2.2f),
          m.Put([](Builder& b) { Column(b, 8, "#5f6f78"); }, side * 14, -20 + static_cast<float>(i) * 10, 0, 1.1f);
  }
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.5f, 1.6f), "#4f5f66"); }, 26, 12, 1.2f);
}

// --- The Sunken Court: a ring of sand in the water, with half the harbour around it

/// Many people on their seats. They sway a little.
void Crowd(Map& m, const std::vector<std::pair<Vector3, float>>& seats) {
  const char *clothes[] = {"#b0432c", "#35506e", "#c89a3c", "#4f7a4a", "#7a4a7a", "#d8c8a8", "#3f8a88"},
             *skins[] = {"#f0c8a0", "#c88a5c", "#8a5a3a", "#e8b890"},
             *hairs[] = {"#3a2a1e", "#8a5a2c", "#1f1c1a", "#c8a060", "#9a9a94"};
  Builder people;
  people.Part("crowd");
  size_t who = 0;
  for (auto [seat, turn] : seats) {
    float tall = people.Chance(0.85f, 1.1f);
    people.Stand(seat, turn + people.Chance(-25, 25)).Paint(clothes[(who * 5 + who / 7) % std::size(clothes)]);
    people.Cone({0, 0, 0}, {0, 0.72f * tall, 0}, 0.27f, 6, 0.13f);
    if (who % 5 == 0) {  // somebody cheers
      for (float side : {-1.f, 1.f})
        people.Cone({side * 0.15f, 0.62f * tall, 0}, {side * 0.34f, 1.15f * tall, -0.05f}, 0.06f, 4, 0.05f);
    }
    people.Paint(skins[who % std::size(skins)]).Ball({0, 0.88f * tall, 0}, {0.15f, 0.17f, 0.15f}, 7);
    people.Paint(hairs[who / 2 % std::size(hairs)]).Ball({0, 0.95f * tall, 0.04f}, {0.17f, 0.14f, 0.16f}, 6);
    ++who;
  }
  for (auto& corner : people.mesh->vertices) corner.uv = {0, 0.25f};
  m.package.Add("crowd", people);
  m.more +=
      "<material name=\"crowd\" bothSides=\"1\" keywords=\"GROUND BLADES\"/><object name=\"crowd\">"
      "<MeshRenderer mesh=\"crowd\" materials=\"crowd\"/></object>";
}

/// A shell as large as a house, where whoever judges sits.
void Shell(Builder& b) {
  constexpr int ribs = 11;
  for (int i = 0; i < ribs; ++i) {
    float angle = -80 + 160.f * static_cast<float>(i) / (ribs - 1);
    float high = 5.2f - std::abs(angle) * 0.012f;
    Vector3 tip{std::sin(angle * degrees) * high, 0.6f + std::cos(angle * degrees) * high, 1.4f};
    b.Paint(i % 2 ? "#f0c8b4" : "#e4a898")
        .Tube({{{0, 0.5f, 0}, {0.3f, 0.2f}},
               {tip * 0.55f + Vector3{0, 0.3f, 0.5f}, {0.62f, 0.34f}},
               {tip, {0.78f, 0.3f}},
               {tip * 1.04f, {0.3f, 0.1f}}},
              {0, 0, 1}, 9);
  }
  b.Paint("#c8a76b").Box({0, 0.5f, -1}, {2, 1, 1.4f}).Box({0, 1.6f, -0.5f}, {1.6f, 1.8f, 0.3f});
}

void Court(Map& m) {
  constexpr float ring = 17.5f;
  m.Bound(ring - 0.5f);
  m.LayRing("sand", "#b09c74", {}, 0, ring), m.LayRing("tiles", "#4f7a78", {}, 14.6f, 15.6f);
  m.LayRing("tiles", "#b8a070", {}, 3, 3.8f), m.LayRing("tiles", "#2f8a88", {}, 0, 3),
      m.LayRing("tiles", "#e0d0a0", {}, 0, 1.2f);
  m.Round({}, ring, 0, 360, {"#a8b4a4", 0.8f, 0.7f});
  m.Flood("#2f8f96f0", [](Vector2 at) {
    float away = at.length();
    return std::min(away - 17.5f, 24.5f - away) * 0.8f;
  });
  std::vector<std::pair<Vector3, float>> seats;
  constexpr int tiers = 5;
  for (int tier = 0; tier < tiers; ++tier) {
    float away = 23.2f + 1.7f * static_cast<float>(tier), high = 0.5f + 0.62f * static_cast<float>(tier);
    m.b.Stand({}).Paint(tier % 2 ? "#a8aea0" : "#98a296");
    m.b.Sheet(1, 60, [=](float row, float column) {
      Vector2 at = Around(column * 360, away + 1.7f * row);
      return Builder::Point{{at.x, high, at.y}, {0, 1, 0}};
    });
    m.b.Paint("#7f8a80").Sheet(1, 60, [=](float row, float column) {
      Vector2 at = Around(column * 360, away), in = Around(column * 360, -1);
      return Builder::Point{{at.x, high - 0.62f * (1 - row), at.y}, {in.x, 0, in.y}};
    });
    for (float angle = 0; angle < 360; angle += 55 / away * 1.6f) {
      bool isStair = std::abs(std::remainder(angle - ahead, 45)) < 3.2f;
      if (isStair || m.b.Chance(0, 1) > 0.55f) continue;
      Vector2 at = Around(angle, away + 0.9f);
      seats.push_back({{at.x, high, at.y}, angle});
    }
  }
  Crowd(m, seats);
  Vector2 shell = Around(ahead, 25.5f);
  m.b.Stand({shell.x, 0.4f, shell.y}, ahead);
  Shell(m.b);
  m.b.Stand({});
  for (float side : {-14.f, 14.f}) {
    Vector2 post = Around(ahead + side, 23);
    m.b.Stand({post.x, 0, post.y}, ahead + side).Paint("#a8b4a4").Box({0, 2.4f, 0.4f}, {2.6f, 4.8f, 1.2f}).Stand({});
    m.Fall(Around(ahead + side - 2.2f, 22.7f), Around(ahead + side + 2.2f, 22.7f), 4.2f);
  }
  for (int i = 0; i < 8; ++i) {  // the colours of both sides
    float angle = ahead + 22.5f + 45 * static_cast<float>(i);
    if (std::abs(std::remainder(angle - ahead - 180, 360)) < 60) continue;  // it would hang before the viewer
    Vector2 at = Around(angle, ring);
    bool isNorth = at.y > 0;
    m.b.Stand({at.x, 0, at.y}, angle + 180)
        .Paint("#6b4f35")
        .Cone({0, 0, 0}, {0, 4.2f, 0}, 0.08f, 6, 0.06f)
        .Box({0, 4, 0}, {1.5f, 0.07f, 0.07f});
    m.b.Paint(isNorth ? "#b0432c" : "#2f5f8a")
        .Flat({{-0.65f, 1.9f, 0}, {-0.65f, 3.95f, 0}, {0.65f, 3.95f, 0}, {0.65f, 1.9f, 0}, {0, 1.4f, 0}}, true);
    m.b.Paint("#ffd36b").Ball({0, 3, 0}, {0.26f, 0.26f, 0.03f}, 8).Stand({});
  }
}

}  // namespace

const Landscapes& Halls() {
  static const Landscapes all{
      {"hall", {"slabs", "#b8ac94", "#a89a80", "#6a5f50", 30, true, "", "#2a221c", "#5f564e", "#8f7658", Hall}},
      {"deepgate", {"slabs", "#5f6f74", "#55646a", "#3a4a52", 45, true, "", "#22323f", "#4a5c70", "#76909f", Deepgate}},
      {"court",
       {"grass", "#7a9470", "#6f8a68", "#5f8a64", 34, false, "#4f98c0", "#b4d4d4", "#74848e", "#dcd0ac", Court}},
  };
  return all;
}

}  // namespace localworld
