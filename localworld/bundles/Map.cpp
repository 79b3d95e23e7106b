#include "localworld/bundles/Map.h"

#include "core/KestroLayerMask.h"
#include "engine/LightProbes.h"

namespace localworld {

void Map::Put(Thing thing, float x, float z, float turn, float solid) {
  b.Stand({x, 0, z}, turn);
  thing(b);
  b.Stand({});
  if (solid > 0) Wall(x, z, solid, solid);
}
void Map::Put(const char* thing, float x, float z, float turn) {
  Put(Things().at(thing), x, z, turn);
  for (auto [aside, wide, high, deep, ahead] : SolidParts(thing)) Wall(x + aside, z + ahead, wide, deep, high);
}
void Map::Bar(Vector3 middle, Vector3 size, float turn) {
  walls += Barrier(middle, size, turn);
  blocks.push_back({middle, size, turn});
}
void Map::StrongRoom(float x, float z, float turn, const char* stone) {
  constexpr float half = 3, thick = 0.7f, high = 2.9f, gap = 1.25f;
  Quaternion facing = Quaternion::Euler({0, turn, 0});
  Vector3 middle{x, 0, z};
  Color color = *Color::FromHtml(stone);
  b.Stand(middle, turn);
  auto wall = [&](Vector3 at, float wide, float deep) {
    b.Paint(color).Box(at + Vector3{0, high / 2, 0}, {wide, high, deep});
    b.Paint((color * 0.8f).WithAlpha(1)).Box(at + Vector3{0, high + 0.1f, 0}, {wide + 0.16f, 0.22f, deep + 0.16f});
    Bar(middle + facing * (at + Vector3{0, high / 2, 0}), {wide, high, deep}, turn);
  };
  wall({0, 0, half}, 2 * half + thick, thick);
  for (float side : {-1.f, 1.f}) {
    wall({side * half, 0, 0}, thick, 2 * half - thick);
    wall({side * (half + gap + thick / 2) / 2, 0, -half}, half + thick / 2 - gap, thick);
  }
  b.Stand({});
  passages.push_back({middle + facing * Vector3{0, 0, -half}, turn, middle});
}
bool Map::IsAtRoom(float x, float z) const {
  constexpr float around = 6.5f;
  return std::ranges::any_of(passages, [=](auto& gap) { return Distance(gap.place, {x, 0, z}) < around; });
}

void Map::Scatter(Thing thing, int count, float nearest, float solid) {
  for (int i = 0; i < count; ++i) {
    float x = b.Chance(-1, 1) * field.half * 0.95f, z = b.Chance(-1, 1) * field.half * 0.95f;
    if (std::abs(x) < nearest && std::abs(z) < nearest + 12) x += x < 0 ? -nearest : nearest;
    if (std::abs(x) < field.half && !IsInPond(x, z) && !IsAtRoom(x, z)) {
      Put(thing, x, z, b.Chance(0, 360), solid);
    }
  }
}
void Map::Path(const std::vector<Vector2>& places, float wide) {
  pathLevel += 0.003f;  // one lies above the other where they cross
  auto place = [&](int i) {
    return places[static_cast<size_t>(std::clamp(i, 0, static_cast<int>(places.size()) - 1))];
  };
  std::vector<Vector3> middle;
  for (int i = 0; i + 1 < static_cast<int>(places.size()); ++i) {
    Vector2 a = place(i - 1), b = place(i), c = place(i + 1), d = place(i + 2);
    int steps = std::max(static_cast<int>((c - b).length() / 1.5f), 1);
    for (int step = 0; step < steps; ++step) {
      float t = static_cast<float>(step) / static_cast<float>(steps);
      Vector2 at =
          (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f;
      middle.push_back({at.x, pathLevel, at.y});
    }
  }
  b.Stand({});
  const GroundPicture& earth = GroundOf("earth");
  Color trodden = *Color::FromHtml("#b59c74") * (1 / earth.light);
  auto first = static_cast<uint32_t>(roads.mesh->vertices.size());
  for (size_t i = 0; i + 1 < middle.size(); ++i) {
    Vector3 way = (middle[i + 1] - middle[i]).normalized(), side{way.z, 0, -way.x};
    for (float across : {-0.85f, -0.3f, 0.3f, 0.85f}) {  // trodden in the middle, overgrown towards its edges
      bool isEdge = std::abs(across) > 0.5f;
      Vector3 place = middle[i] + side * (wide * across);
      roads.mesh->vertices.push_back({place, {0, 1, 0}, Laid(place, earth), trodden.WithAlpha(isEdge ? 0 : 1)});
    }
    for (uint32_t n = 0; i && n < 3; ++n) {
      uint32_t at = first + static_cast<uint32_t>(i - 1) * 4 + n;
      roads.mesh->triangles.insert(roads.mesh->triangles.end(), {at, at + 4, at + 5, at, at + 5, at + 1});
    }
  }
}
void Map::Grass(int count, const char* color, std::initializer_list<const char*> flowers) {
  const int across = static_cast<int>(field.half * 2);
  std::vector<bool> trodden(static_cast<size_t>(across) * across);
  auto spot = [&](float x, float z) {
    int i = std::clamp(static_cast<int>(x + field.half), 0, across - 1);
    return static_cast<size_t>(std::clamp(static_cast<int>(z + field.half), 0, across - 1) * across + i);
  };
  for (auto& stone : roads.mesh->vertices) {
    for (float x : {-0.9f, 0.f, 0.9f}) {
      for (float z : {-0.9f, 0.f, 0.9f}) {
        if (stone.color.a > 0) trodden[spot(stone.position.x + x, stone.position.z + z)] = true;
      }
    }
  }
  Color tone = *Color::FromHtml(color);
  for (int i = 0; i < count; ++i) {
    Vector3 at{b.Chance(-1, 1) * field.half, 0, b.Chance(-1, 1) * field.half};
    float thick = std::sin(at.x * 0.31f + std::sin(at.z * 0.23f) * 2) + std::cos(at.z * 0.37f - at.x * 0.11f);
    if (b.Chance(-1.6f, 1.2f) > thick || trodden[spot(at.x, at.z)] || IsInPond(at.x, at.z)) continue;
    if (std::ranges::any_of(paved, [&](const Rect& floor) { return floor.Contains({at.x, at.z}); })) continue;
    float lush = 0.8f + 0.2f * Clamp01(thick);
    for (int blade = 0; blade < 5; ++blade) Blade(at, b.Chance(0.16f, 0.38f) * lush, tone * b.Chance(0.85f, 1.2f));
    if (flowers.size() == 0 || b.Chance(0, 1) > 0.22f) continue;
    Color petals = *Color::FromHtml(flowers.begin()[static_cast<size_t>(thick * 2 + 8) % flowers.size()]);
    for (int n = 0; n < 3; ++n) Flower(at + Vector3{b.Chance(-0.5f, 0.5f), 0, b.Chance(-0.5f, 0.5f)}, petals);
  }
}
void Map::Forest(int count, const char* color) {
  Color leaves = *Color::FromHtml(color);
  for (int i = 0; i < count; ++i) {
    float away = field.half + 4 + 50 * b.Chance(0, 1) * b.Chance(0.3f, 1), along = b.Chance(-1, 1) * (away + 8);
    int side = static_cast<int>(b.Chance(0, 3.99f));
    Vector3 at{side < 2 ? along : away, 0, side < 2 ? away : along};
    if (side % 2) at = at * -1.f;
    if (at.z < field.shore) continue;
    at.y = Height(at.x, at.z) - 0.4f;
    float high = b.Chance(5, 10);
    b.Stand(at).Paint((leaves * b.Chance(0.75f, 1.15f)).WithAlpha(1));
    b.Cone({0, high * 0.12f, 0}, {0, high * 0.7f, 0}, high * 0.24f, 6);
    b.Cone({0, high * 0.42f, 0}, {0, high, 0}, high * 0.17f, 6);
  }
  b.Stand({});
}
void Map::Garland(Vector3 from, Vector3 to, int lamps, float sag) {
  auto at = [&](float t) { return from + (to - from) * t - Vector3{0, sag * 4 * t * (1 - t), 0}; };
  for (int i = 0; i < lamps; ++i) {
    float t = (static_cast<float>(i) + 0.5f) / static_cast<float>(lamps), half = 0.5f / static_cast<float>(lamps);
    b.Paint("#3a3430").Cone(at(t - half), at(t + half), 0.015f, 4, 0.015f);
    b.Paint("#3a3430").Cone(at(t), at(t) - Vector3{0, 0.16f, 0}, 0.05f, 6, 0.09f);
    b.Paint(i % 3 ? Color{2, 1.5f, 0.75f, 1} : Color{2, 0.95f, 0.55f, 1});
    b.Ball(at(t) - Vector3{0, 0.28f, 0}, {0.13f, 0.16f, 0.13f}, 8);
  }
}
void Map::Gleam(Vector3 at, Vector2 size, const char* color) {
  if (!std::exchange(hasGleam, true)) {
    Builder sheet;
    sheet.Flat({{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}}, true);
    package.Add("sheet", sheet);
  }
  std::string name = fmt::format("gleam{}", color);
  more += fmt::format(
      "<material name=\"{0}\" color=\"{1}\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<object name=\"gleam\" at=\"{2} {3} {4}\" scale=\"{5} {6} 1\"><MeshRenderer mesh=\"sheet\" "
      "materials=\"{0}\"/></object>"
      "<object name=\"sparks\" at=\"{2} 0.2 {4}\"><ParticleSystem materials=\"{0}\" rate=\"9 12\" lifetime=\"1.5 3\" "
      "speed=\"0.4 1.1\" size=\"0.05 0.16\" endSize=\"0.2\" angle=\"10\" radius=\"1.4\"/></object>",
      name, color, at.x, at.y, at.z, size.x, size.y);
}

void Map::Sea(float level) {
  constexpr float reach = 220;
  Water({0, level, 0}, reach, "#3f8a92c0", "Reflective",
        fmt::format("<Collider box=\"0 -0.05 0 {0} 0.1 {0}\"/>", reach * 2));
}
void Map::Pond(float x, float z, float radius) {
  pond = {x, z, radius};
  Water({x, -0.3f, z}, radius, "#2f8a86", "Refractive");
  constexpr float sides = 12;
  float side = radius * 2 * std::tan(180 / sides * degrees);
  for (float turn = 0; turn < 180; turn += 360 / sides) Bar({x, 1, z}, {radius * 2, 2, side}, turn);
  for (int i = 0; i < 22; ++i) {
    float away = b.Chance(0.1f, 0.85f), turn = b.Chance(0, 6.28f);
    Vector3 place{x + std::cos(turn) * radius * away, 0, z + std::sin(turn) * radius * away};
    place.y = Height(place.x, place.z);
    b.Stand(place, b.Chance(0, 360));
    i % 3 ? Rock(b, b.Chance(0.2f, 0.5f), "#b8a888") : Reed(b);
  }
  b.Stand({});
}
void Map::Torch(float x, float z, float high) {
  fires.push_back({x, high, z});
  b.At({x, 0, z}).Paint("#4a3a2a").Cone({0, 0, 0}, {0, high, 0}, 0.09f, 6, 0.07f).At({});
  if (!std::exchange(hasFire, true)) {
    more +=
        "<material name=\"fire\" color=\"#ff9a4a\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
        "<material name=\"light\" color=\"#ff9a4a50\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>";
    Builder square;
    square.Square(0.5f);
    package.Add("square", square);
  }
  more += fmt::format(
      "<object name=\"light\" at=\"{} 0.04 {}\" scale=\"9 1 9\"><MeshRenderer mesh=\"square\" materials=\"light\"/>"
      "</object>",
      x, z);
  more += fmt::format(
      "<object name=\"fire\" at=\"{} {} {}\"><ParticleSystem materials=\"fire\" rate=\"14 14\" lifetime=\"0.4 0.7\" "
      "speed=\"0.6 1\" size=\"0.2 0.4\" endSize=\"0.3\" angle=\"8\" radius=\"0.05\"/></object>",
      x, high + 0.1f, z);
}

void Map::Bench(float x, float z, float turn) {
  constexpr float deep = 0.5f, legs = 0.42f, sitting = 0.5f;  // so far above the feet
  b.Stand({x, 0, z}, turn);
  b.Paint("#7b5a3a").Box({0, legs, 0}, {1.6f, 0.08f, deep}).Box({0, 0.8f, -deep / 2}, {1.6f, 0.3f, 0.07f});
  for (float side : {-0.65f, 0.65f}) b.Box({side, 0.45f, -0.1f}, {0.1f, 0.9f, 0.3f});
  b.Stand({});
  more += fmt::format("<object name=\"bench\" tag=\"Chair\" at=\"{} {} {}\" turn=\"0 {} 0\" scale=\"1 1 0.1\"/>", x,
                      sitting, z, turn);
}
void Map::Ferry(Vector3 from, Vector3 to, float seconds) {
  Builder raft;
  raft.Part("scenery").Paint("#9a7a52");
  for (int i = 0; i < 8; ++i) raft.Box({-1.4f + 0.4f * static_cast<float>(i), -0.03f, 0}, {0.38f, 0.12f, 3.2f});
  raft.Paint("#c9a15a");
  for (float side : {-1.5f, 1.5f}) raft.Box({0, 0, side}, {3.3f, 0.12f, 0.16f});
  package.Add("ferry", raft);
  Builder rails;
  rails.Part("scenery").Paint("#7b5a3a");
  std::string bars;
  for (float side : {-1.6f, 1.6f}) {
    rails.Box({side, 0.8f, 0}, {0.08f, 0.08f, 3.2f}).Box({0, 0.8f, side}, {3.2f, 0.08f, 0.08f});
    for (float end : {-1.6f, 1.6f}) rails.Box({side, 0.4f, end}, {0.12f, 0.9f, 0.12f});
    bars += Barrier({side, 1.5f, 0}, {0.1f, 3, 3.3f}) + Barrier({0, 1.5f, side}, {3.3f, 3, 0.1f});
  }
  package.Add("rails", rails);
  AnimationClip ride{"ride", seconds * 2, AnimationClip::Wrap::Loop};
  float rest = seconds * 0.25f, late = seconds + rest;
  ride.tracks = {{"ferry", {0, rest, seconds, late, seconds * 2}, {}, {from, from, to, to, from}}};
  // They rise before it sets off: nobody steps into the water.
  constexpr float quick = 0.3f;
  Vector3 up, down{0, -3.5f, 0};
  ride.tracks.push_back({"rails",
                         {0, rest - quick, rest, seconds, seconds + quick, late - quick, late, seconds * 2 - quick},
                         {},
                         {down, down, up, up, down, down, up, up}});
  package.Add("ride", ride);
  more += fmt::format(
      "<object name=\"ride\"><Animation clip=\"ride\" clips=\"ride\"/>"
      "<object name=\"ferry\" layer=\"{}\"><MeshRenderer mesh=\"ferry\" materials=\"scenery\"/>"
      "<Collider box=\"0 -0.03 0 3.2 0.12 3.2\"/><object name=\"rails\" layer=\"{}\">"
      "<MeshRenderer mesh=\"rails\" materials=\"scenery\"/>{}</object></object></object>",
      KestroLayerMask::MOVE_FLOOR, KestroLayerMask::BACKGROUND, bars);
}

void Map::Day(const char* stages) {
  more += fmt::format("<SceneRenderChangeSettings isLoop=\"1\" renderSetting=\"{}\"/>", stages);
}

void Map::Shelves(float x, float z) {
  b.At({x, 0, z}).Paint("#7b5a3a");
  for (float side : {-1.9f, 1.9f}) b.Box({side, 1.2f, 0}, {0.12f, 2.4f, 0.6f});
  std::string places, names;
  for (int i = 0; i < 6; ++i) {
    float high = i < 3 ? 1.35f : 0.35f;
    if (i % 3 == 0) b.Box({0, high - 0.05f, 0}, {3.8f, 0.1f, 0.6f});
    names += fmt::format("place{} ", i);
    places += fmt::format("<object name=\"place{}\" at=\"{} {} 0\"/>", i, 1.2f * static_cast<float>(i % 3 - 1), high);
  }
  b.At({});
  more +=
      fmt::format("<object name=\"shelves\" at=\"{} 0 {}\" turn=\"0 180 0\"><DisplayItems shelf=\"{}\"/>{}</object>", x,
                  z, names, places);
  Wall(x, z, 4, 0.8f, 2.4f);
}

std::vector<uint8_t> Map::Finish(const std::string& asset) {
  Ground();
  if (!field.indoors) Sky();
  float h = field.half;
  for (float side : {-1.f, 1.f}) Wall(side * (h + 1), 0, 2, h * 2 + 4, 20), Wall(0, side * (h + 1), h * 2 + 4, 2, 20);
  package.Add("map", b);
  package.Add("ground", ground);
  package.AddPicture("floor", GroundOf(field.floor).picture);
  if (!roads.mesh->vertices.empty()) {
    package.Add("roads", roads);
    package.AddPicture("earth", GroundOf("earth").picture);
    more += fmt::format(
        "<material name=\"road\" texture=\"earth\" transparent=\"1\" bothSides=\"1\" keywords=\"RAGGED\"/><object "
        "name=\"roads\" "
        "layer=\"{}\"><MeshRenderer mesh=\"roads\" materials=\"road\" sortingOrder=\"-50\"/></object>",
        KestroLayerMask::BACKGROUND);
  }
  if (!meadows.empty()) more += "<material name=\"blades\" bothSides=\"1\" keywords=\"GROUND BLADES\"/>";
  for (auto& [place, mesh] : meadows) {
    std::string part = fmt::format("meadow{}_{}", place.first, place.second);
    package.Add(part, *mesh);
    more += fmt::format("<object name=\"{0}\" layer=\"{1}\"><MeshRenderer mesh=\"{0}\" materials=\"blades\"/></object>",
                        part, KestroLayerMask::BACKGROUND);
  }
  MiniMap();
  if (hasFire) Probes();
  package.Template(
      asset,
      fmt::format("<object name=\"{0}\"><material name=\"scenery\" keywords=\"ROUGH WALL\"/>"
                  "<material name=\"ground\" texture=\"floor\" keywords=\"GROUND ROUGH\"/>{1}"
                  "<SceneRenderSettings fog=\"1\" fogMode=\"1\" fogColor=\"{2}\" fogStartDistance=\"{3}\" "
                  "fogEndDistance=\"{4}\" ambientLight=\"{5}\" sunLight=\"{11}\" sceneShadowColor=\"#b8c0d4\" "
                  "envMapNo=\"{12}\"/>"
                  "<ShadowSetting distance=\"50\"/>"
                  "<object name=\"scenery\" layer=\"{6}\"><MeshRenderer mesh=\"map\" materials=\"scenery\"/></object>"
                  "<object name=\"land\" layer=\"{6}\"><MeshRenderer mesh=\"ground\" materials=\"ground\"/></object>"
                  "<object name=\"ground\" layer=\"{7}\"><Collider box=\"0 -1 0 {8} 2 {8}\"/></object>"
                  "<object name=\"walls\" layer=\"{9}\">{10}</object>"
                  "<object name=\"_minimap_texture\"><MiniMapTexture m_Texture=\"minimap\" "
                  "m_scaleRatio=\"1\"/></object></object>",
                  asset, more, field.fog, field.indoors ? 14 : 25, field.indoors ? 75 : field.haze, field.ambient,
                  KestroLayerMask::BACKGROUND, KestroLayerMask::GROUND, h * 2 + 40, KestroLayerMask::WALL, walls,
                  field.sun, field.indoors ? 1 : 0));
  return package.Finish();
}

void Map::Water(Vector3 place, float reach, const char* color, const char* kind, const std::string& floor) {
  Builder plane;
  plane.Square(reach);
  package.Add("water", plane);
  more += fmt::format(
      "<material name=\"water\" color=\"{}\" transparent=\"1\" WaveSpeed=\"9 4 0 0\" _WaveScale=\"6\" "
      "keywords=\"{}\"/>"
      "<object name=\"water\" at=\"{} {} {}\" layer=\"{}\"><MeshRenderer mesh=\"water\" "
      "materials=\"water\"/><SpWater/>{}"
      "</object>",
      color, kind, place.x, place.y, place.z, KestroLayerMask::WATER, floor);
}
Vector2 Map::Laid(Vector3 place, const GroundPicture& ground) { return {place.x / ground.wide, place.z / ground.wide}; }

void Map::Probes() {
  std::vector<Vector3> places;
  for (float x = -1; x <= 1; x += 0.2f) {
    for (float z = -1; z <= 1; z += 0.2f) places.push_back({x * field.half, 1, z * field.half});
  }
  for (Vector3 fire : fires) {
    for (float away : {1.5f, 5.f}) {
      for (Vector3 side : {Vector3{away, 0, 0}, {-away, 0, 0}, {0, 0, away}, {0, 0, -away}})
        places.push_back(Vector3{fire.x, 1, fire.z} + side);
    }
  }
  Color sky = *Color::FromHtml(field.ambient);
  Vector3 even{sky.r, sky.g, sky.b}, glow{0.66f, 0.43f, 0.24f};
  LightProbes measured;
  for (Vector3 place : places) {
    LightAround light{Vector3{}, even * 0.2f, {}, even * 0.9f};
    for (Vector3 fire : fires) {
      Vector3 way = fire - place, shine = glow * (1 / (1 + way.squaredLength() / 5));
      way = way.normalized();
      light[0] += shine * way.x, light[1] += shine * way.y, light[2] += shine * way.z, light[3] += shine;
    }
    measured.probes.push_back({place, light});
  }
  package.Add("light", measured);
  more += "<SceneLightProbes lightProbes=\"light\"/>";
}

void Map::Sky() {
  constexpr float far = 500;
  Color above = *Color::FromHtml(field.sky);
  Builder dome;
  dome.Ball({}, {far, far, far}, 32);
  for (auto& corner : dome.mesh->vertices) corner.color = above.WithAlpha(Clamp01(corner.position.y / far * 2.4f));
  package.Add("sky", dome);
  more += fmt::format(
      "<material name=\"sky\" color=\"{}\" lit=\"0\" transparent=\"1\" bothSides=\"1\" keywords=\"SKY "
      "CLOUDS\"/><object "
      "name=\"sky\" layer=\"{}\"><MeshRenderer mesh=\"sky\" materials=\"sky\" sortingOrder=\"-100\"/></object>",
      field.clouds, KestroLayerMask::BACKGROUND);
}

float Map::Height(float x, float z) const {
  if (IsInPond(x, z)) {
    float away = std::hypot(x - pond.x, z - pond.y) / pond.z;
    return -1.9f * (1 - away * away);
  }
  if (z < field.shore) return -3 * Clamp01((field.shore - z) / 3);
  float out = std::max(std::abs(x), std::abs(z)) - field.half - 1;
  if (out <= 0) return 0;
  if (field.indoors) return std::min(out * 3, 7.f) + std::sin(x * 0.7f) * std::cos(z * 0.6f) * Clamp01(out - 1) * 0.8f;
  float bumps = 1 + 0.5f * std::sin(x * 0.045f + z * 0.02f) + 0.4f * std::cos(z * 0.051f - x * 0.033f) +
                0.2f * std::sin(x * 0.13f + z * 0.11f);
  return std::min(out * 0.2f, 26.f) * bumps;
}

engine::Mesh& Map::Meadow(Vector3 at) {
  constexpr float wide = 27;
  auto& part = meadows[{static_cast<int>(std::floor(at.x / wide)), static_cast<int>(std::floor(at.z / wide))}];
  if (!part) part = std::make_shared<engine::Mesh>();
  return *part;
}
void Map::Leaf(engine::Mesh& mesh, Vector3 a, Vector3 tip, Vector3 c, Color color, float dark) {
  auto first = static_cast<uint32_t>(mesh.vertices.size());
  for (Vector3 place : {a, tip, c}) {
    Color shade = (color * (place == tip ? 1.f : dark)).WithAlpha(1);
    mesh.vertices.push_back({place, {0, 1, 0}, {0, place.y}, shade});
    mesh.triangles.push_back(first++);
  }
}
void Map::Blade(Vector3 at, float high, Color color) {
  float turn = b.Chance(0, 6.28f), lean = b.Chance(0.02f, 0.2f), away = b.Chance(0, 0.22f);
  Vector3 side{std::cos(turn) * 0.03f, 0, std::sin(turn) * 0.03f}, out{-std::sin(turn), 0, std::cos(turn)};
  Vector3 root = at + out * away;
  Leaf(Meadow(at), root - side, root + out * lean + Vector3{0, high, 0}, root + side, color);
}
void Map::Flower(Vector3 at, Color petals) {
  float high = b.Chance(0.2f, 0.36f), turn = b.Chance(0, 1.5f);
  Vector3 head = at + Vector3{0, high, 0};
  Leaf(Meadow(at), at, head, at + Vector3{0.025f, 0, 0}, {0.3f, 0.45f, 0.2f});
  for (int i = 0; i < 4; ++i) {
    float around = turn + static_cast<float>(i) * 90 * degrees;
    Vector3 out{std::cos(around) * 0.075f, 0.03f, std::sin(around) * 0.075f}, side{-out.z * 0.6f, 0, out.x * 0.6f};
    Leaf(Meadow(at), head + out - side, head, head + out + side, petals, 1.1f);
  }
}

void Map::Ground() {
  Color plain = *Color::FromHtml(field.ground), patch = *Color::FromHtml(field.patch),
        rim = *Color::FromHtml(field.rim);
  // Fine where one walks, coarser towards the horizon.
  auto along = [&](float part) {
    float t = part * 2 - 1, inner = std::min(std::abs(t), 0.75f) / 0.75f,
          outer = std::max(std::abs(t) - 0.75f, 0.f) * 4;
    return std::copysign(inner * (field.half + 1) + outer * outer * field.half * 1.6f + outer * 12, t);
  };
  ground.Part("ground").Sheet(88, 88, [&](float row, float column) {
    float x = along(column), z = along(row);
    Vector3 slope{Height(x - 0.5f, z) - Height(x + 0.5f, z), 1, Height(x, z - 0.5f) - Height(x, z + 0.5f)};
    return Builder::Point{{x, Height(x, z), z}, slope.normalized()};
  });
  if (pond.z > 0) Shore();
  const GroundPicture& floor = GroundOf(field.floor);
  for (auto& corner : ground.mesh->vertices) {
    auto [x, y, z] = corner.position;
    float mix = 0.5f + 0.35f * std::sin(x * 0.16f + std::sin(z * 0.11f) * 2) + 0.3f * std::cos(z * 0.19f - x * 0.07f);
    float light = 1 + 0.1f * std::sin(x * 0.61f + std::sin(z * 0.43f) * 2.3f) + 0.09f * std::cos(z * 0.83f - x * 0.37f);
    float wet = pond.z > 0 ? 1.08f - std::hypot(x - pond.x, z - pond.y) / pond.z : 0;
    Color other = wet > 0 ? *Color::FromHtml("#c8b68a") : rim;
    Color tone = Lerp(Lerp(plain, patch, mix), other, wet > 0 ? Clamp01(wet * 7) : std::abs(y) / 2);
    corner.color = (tone * (light / floor.light)).WithAlpha(1);
    corner.uv = Laid(corner.position, floor);
  }
}
void Map::Shore() {
  for (auto& corner : ground.mesh->vertices) {
    if (IsInPond(corner.position.x, corner.position.z)) corner.position.y -= 0.35f;
  }
  ground.Sheet(14, 48, [&](float row, float column) {
    float turn = column * 2 * std::numbers::pi_v<float>, away = pond.z * 1.35f * row;
    float x = pond.x + std::cos(turn) * away, z = pond.y + std::sin(turn) * away;
    Vector3 slope{Height(x - 0.5f, z) - Height(x + 0.5f, z), 1, Height(x, z - 0.5f) - Height(x, z + 0.5f)};
    return Builder::Point{{x, Height(x, z) + 0.006f, z}, slope.normalized()};
  });
}

void Map::MiniMap() {
  const int size = static_cast<int>(field.half * 2);
  Bitmap picture(size, size, *Color::FromHtml(field.ground) * 0.8f);
  auto paint = [&](int x, int y, Color c) {
    if (x < 0 || y < 0 || x >= size || y >= size) return;
    uint8_t* pixel = &picture.pixels[(y * size + x) * 4];
    uint32_t bytes = c.WithAlpha(1).bytes();
    for (int i = 0; i < 4; ++i) pixel[i] = static_cast<uint8_t>(bytes >> (24 - 8 * i));
  };
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      if (IsInPond(field.half - static_cast<float>(x), static_cast<float>(y) - field.half))
        paint(x, y, *Color::FromHtml("#4f8f96"));
    }
  }
  auto corners = roads.mesh->vertices;
  corners.insert(corners.end(), b.mesh->vertices.begin(), b.mesh->vertices.end());
  for (auto& vertex : corners) {
    bool isPath = &vertex - corners.data() < static_cast<ptrdiff_t>(roads.mesh->vertices.size());
    if (isPath ? vertex.color.a <= 0 : vertex.position.y < (field.indoors ? 1 : 0.3f) || vertex.position.y > 12)
      continue;
    // The client turns maps by half a circle.
    int x = static_cast<int>(field.half - vertex.position.x), y = static_cast<int>(field.half + vertex.position.z);
    for (int i = 0; i < 9; ++i) paint(x + i % 3 - 1, y + i / 3 - 1, vertex.color * 0.7f);
  }
  package.AddPicture("minimap", picture);
}

}  // namespace localworld
