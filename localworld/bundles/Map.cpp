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
void Map::Masonry(Vector2 from, Vector2 to, const Stone& stone) {
  auto [color, high, thick] = stone;
  const GroundPicture& courses = GroundOf("courses");
  Vector2 way = to - from, middle = (from + to) * 0.5f;
  float length = way.length() + thick, turn = std::atan2(-way.y, way.x) / degrees;
  size_t first = masonry.mesh->vertices.size();
  masonry.Stand({middle.x, 0, middle.y}, turn).Paint((*Color::FromHtml(color) * (1 / courses.light)).WithAlpha(1));
  auto face = [&](Vector3 right, Vector3 out, float wide, float away) {
    masonry.Sheet(3, std::max(static_cast<int>(wide / 2), 1), [=](float row, float column) {
      return Builder::Point{right * (wide * (column - 0.5f)) + out * away + Vector3{0, high * row, 0}, out};
    });
  };
  for (float side : {-1.f, 1.f}) {
    face({side, 0, 0}, {0, 0, side}, length, thick / 2), face({0, 0, side}, {side, 0, 0}, thick, length / 2);
  }
  Grown(masonry, first, 0, 0.5f);
  Vector3 along{way.normalized().x, 0, way.normalized().y}, across{-along.z, 0, along.x};
  for (size_t i = first; i < masonry.mesh->vertices.size(); ++i) {
    auto& [place, normal, uv, tone, channel] = masonry.mesh->vertices[i];
    uv = {(Dot(place, along) + Dot(place, across)) / courses.wide, place.y / courses.wide};
  }
  b.Stand({middle.x, 0, middle.y}, turn);
  for (float x = -length / 2; x < length / 2 - 0.3f;) {  // coping stones, none like the other
    float wide = std::min(b.Chance(0.8f, 1.5f), length / 2 - x), shade = b.Chance(0.95f, 1.25f);
    b.Paint((*Color::FromHtml(color) * shade).WithAlpha(1));
    b.Box({x + wide / 2, high + 0.08f, 0}, {wide - 0.05f, b.Chance(0.2f, 0.32f), thick + 0.16f});
    x += wide;
  }
  b.Stand({});
  Bar({middle.x, high / 2, middle.y}, {length, std::max(high, 4.f), thick}, turn);  // nobody jumps over it
  constexpr float eyes = 1.6f;
  if (high > eyes) shades.push_back(blocks.back());
}

void Map::Round(Vector2 middle, float radius, float from, float to, const Stone& stone) {
  int parts = std::max(static_cast<int>(std::ceil((to - from) * degrees * radius / 5)), 1);
  auto at = [&](int i) {
    float angle = std::lerp(from, to, static_cast<float>(i) / static_cast<float>(parts)) * degrees;
    return middle + Vector2{std::sin(angle), std::cos(angle)} * radius;
  };
  for (int i = 0; i < parts; ++i) Masonry(at(i), at(i + 1), stone);
}

void Map::StrongRoom(float x, float z, float turn, const Stone& stone) {
  constexpr float half = 3, gap = 1.25f;
  Quaternion facing = Quaternion::Euler({0, turn, 0});
  float end = gap + stone.thick / 2;
  auto wall = [&](Vector3 a, Vector3 c) {
    a = facing * a, c = facing * c;
    Masonry({x + a.x, z + a.z}, {x + c.x, z + c.z}, stone);
  };
  wall({-half, 0, half}, {half, 0, half});
  for (float side : {-1.f, 1.f}) {
    wall({side * half, 0, -half}, {side * half, 0, half});
    wall({side * half, 0, -half}, {side * end, 0, -half});
  }
  Vector3 middle{x, 0, z};
  passages.push_back({middle + facing * Vector3{0, 0, -half}, turn, middle});
}
bool Map::IsAtRoom(float x, float z) const {
  constexpr float around = 6.5f;
  return std::ranges::any_of(passages, [=](auto& gap) { return Distance(gap.place, {x, 0, z}) < around; });
}

void Map::Bound(float radius) {
  constexpr int sides = 24;
  float wide = 2 * radius * std::tan(180.f / sides * degrees) + 1;
  for (int i = 0; i < sides; ++i) {
    float angle = static_cast<float>(i) * 360 / sides;
    Vector2 middle = Around(angle, radius + 0.5f);
    Bar({middle.x, 5, middle.y}, {wide, 10, 1}, angle);
  }
}

void Map::Scatter(Thing thing, int count, float nearest, float solid) {
  for (int i = 0; i < count; ++i) {
    float x = b.Chance(-1, 1) * field.half * 0.95f, z = b.Chance(-1, 1) * field.half * 0.95f;
    if (std::abs(x) < nearest && std::abs(z) < nearest + 12) x += x < 0 ? -nearest : nearest;
    if (std::abs(x) < field.half && !IsInPond(x, z) && !IsAtRoom(x, z) && std::ranges::none_of(crops, [&](auto& crop) {
          return crop.Contains({x, z});
        })) {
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
      bool isEdge = std::abs(across) > 0.5f || i == 0 || i + 2 == middle.size();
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
    if (std::ranges::any_of(covers, [&](auto& floor) { return floor.Contains({at.x, at.z}); })) continue;
    float lush = 0.8f + 0.2f * Clamp01(thick);
    for (int blade = 0; blade < 5; ++blade) Blade(at, b.Chance(0.16f, 0.38f) * lush, tone * b.Chance(0.85f, 1.2f));
    if (flowers.size() == 0 || b.Chance(0, 1) > 0.22f) continue;
    Color petals = *Color::FromHtml(flowers.begin()[static_cast<size_t>(thick * 2 + 8) % flowers.size()]);
    for (int n = 0; n < 3; ++n) Flower(at + Vector3{b.Chance(-0.5f, 0.5f), 0, b.Chance(-0.5f, 0.5f)}, petals);
  }
}
bool Map::Paving::Contains(Vector2 place) const {
  Vector2 way = place - middle;
  if (round > 0) return way.length() < round;
  Vector3 seen = Quaternion::Euler({0, -turn, 0}) * Vector3{way.x, 0, way.y};
  return std::abs(seen.x) < half.x && std::abs(seen.z) < half.y;
}
void Map::Corn(Vector2 middle, Vector2 size, float turn) {
  Cover({middle, size * 0.5f, turn});
  crops.push_back(covers.back());
  Quaternion facing = Quaternion::Euler({0, turn, 0});
  Color ripe = *Color::FromHtml("#dcb450");
  for (float z = -size.y / 2; z < size.y / 2; z += 0.8f) {
    for (float x = -size.x / 2; x < size.x / 2; x += 0.34f) {
      Vector3 aside = facing * Vector3{x + b.Chance(-0.1f, 0.1f), 0, z + b.Chance(-0.12f, 0.12f)},
              at{middle.x + aside.x, 0, middle.y + aside.z};
      for (int stalk = 0; stalk < 3; ++stalk) Blade(at, b.Chance(0.75f, 1.05f), ripe * b.Chance(0.8f, 1.15f));
    }
  }
}
float Map::Cover(Paving floor) {
  constexpr float sheet = 0.003f;
  constexpr int looks = 8;
  floor.level = 0.004f;
  for (int i = 0; i <= looks * looks; ++i) {
    Vector2 part{static_cast<float>(i % looks) / (looks - 1) * 2 - 1,
                 static_cast<float>(i / looks) / (looks - 1) * 2 - 1};
    Vector3 aside = Quaternion::Euler({0, floor.turn, 0}) * Vector3{part.x * floor.half.x, 0, part.y * floor.half.y};
    Vector2 place = floor.middle + (floor.round > 0 ? Around(part.x * 180, (part.y + 1) / 2 * floor.round)
                                                    : Vector2{aside.x, aside.z});
    for (auto& other : covers) {
      if (other.Contains(place)) floor.level = std::max(floor.level, other.level + sheet);
    }
  }
  covers.push_back(floor);
  return floor.level;
}
void Map::Clearing(Vector2 middle, float radius) {
  pathLevel += 0.003f;
  const GroundPicture& earth = GroundOf("earth");
  Color trodden = *Color::FromHtml("#b59c74") * (1 / earth.light);
  size_t first = roads.mesh->vertices.size();
  roads.Stand({middle.x, pathLevel, middle.y}).Sheet(8, 40, [&](float row, float column) {
    Vector2 at = Around(column * 360, row * radius);
    return Builder::Point{{at.x, 0, at.y}, {0, 1, 0}};
  });
  for (size_t i = first; i < roads.mesh->vertices.size(); ++i) {
    auto& [place, normal, uv, color, channel] = roads.mesh->vertices[i];
    float away = (Vector2{place.x, place.z} - middle).length() / radius;
    uv = Laid(place, earth), color = trodden.WithAlpha(Clamp01((1 - away) * 5));
  }
}
void Map::Lay(const char* kind, const char* color, Vector2 middle, Vector2 size, float turn) {
  Builder& floor = floors[kind];
  floor.Stand({middle.x, Cover({middle, size * 0.5f, turn}), middle.y}, turn).Paint(color);
  constexpr float tile = 2;
  floor.Sheet(std::max(static_cast<int>(size.y / tile), 1), std::max(static_cast<int>(size.x / tile), 1),
              [=](float row, float column) {
                return Builder::Point{{size.x * (column - 0.5f), 0, size.y * (row - 0.5f)}, {0, 1, 0}};
              });
}
void Map::LayRing(const char* kind, const char* color, Vector2 middle, float inner, float outer) {
  Builder& floor = floors[kind];
  floor.Stand({middle.x, Cover({middle, {}, 0, outer}), middle.y}).Paint(color);
  int around = std::clamp(static_cast<int>(outer * 4), 24, 72),
      across = std::max(static_cast<int>((outer - inner) / 2), 1);
  floor.Sheet(across, around, [=](float row, float column) {
    float angle = column * 360 * degrees, away = std::lerp(inner, outer, row);
    return Builder::Point{{std::sin(angle) * away, 0, std::cos(angle) * away}, {0, 1, 0}};
  });
}
void Map::Forest(int count, const char* color) {
  Color leaves = *Color::FromHtml(color);
  for (int i = 0; i < count; ++i) {
    float away = field.half + 4 + 50 * b.Chance(0, 1) * b.Chance(0.3f, 1), along = b.Chance(-1, 1) * (away + 8);
    int side = static_cast<int>(b.Chance(0, 3.99f));
    Vector3 at{side < 2 ? along : away, 0, side < 2 ? away : along};
    if (side % 2) at = at * -1.f;
    if (at.z < field.shore) continue;
    float high = b.Chance(5, 10), wide = high * 0.24f;
    at.y = 1e9f;  // it stands where the slope is lowest around it
    for (float side : {-wide, wide}) at.y = std::min({at.y, Height(at.x + side, at.z), Height(at.x, at.z + side)});
    b.Stand(at).Paint((leaves * b.Chance(0.75f, 1.15f)).WithAlpha(1));
    b.Cone({0, 0, 0}, {0, high * 0.66f, 0}, wide, 6);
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
void Map::Gleam(Vector3 at, Vector2 size, const char* color, float turn) {
  if (!std::exchange(hasGleam, true)) {
    Builder sheet;
    sheet.Flat({{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}}, true);
    package.Add("sheet", sheet);
  }
  std::string name = fmt::format("gleam{}", color);
  more += fmt::format(
      "<material name=\"{0}\" color=\"{1}\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<object name=\"gleam\" at=\"{2} {3} {4}\" turn=\"0 {7} 0\" scale=\"{5} {6} 1\"><MeshRenderer mesh=\"sheet\" "
      "materials=\"{0}\"/></object>"
      "<object name=\"sparks\" at=\"{2} 0.2 {4}\"><ParticleSystem materials=\"{0}\" rate=\"9 12\" lifetime=\"1.5 3\" "
      "speed=\"0.4 1.1\" size=\"0.05 0.16\" endSize=\"0.2\" angle=\"10\" radius=\"1.4\"/></object>",
      name, color, at.x, at.y, at.z, size.x, size.y, turn);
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
constexpr float floodLevel = 0.12f;

void Map::Flood(const char* color, const Function<float(Vector2)>& depth) {
  constexpr float cell = 2;
  auto& mesh = *flood.mesh;
  int across = static_cast<int>(field.half / cell) * 2 + 2;
  auto at = [&](int i) { return (static_cast<float>(i) - static_cast<float>(across) / 2) * cell; };
  auto first = static_cast<uint32_t>(mesh.vertices.size());
  for (int z = 0; z <= across; ++z) {
    for (int x = 0; x <= across; ++x) {
      float deep = Clamp01(depth({at(x), at(z)}));
      mesh.vertices.push_back({{at(x), 0, at(z)}, {0, 1, 0}, {at(x) / 6, at(z) / 6}, {1, 1, 1, deep}});
      if (!x || !z) continue;
      uint32_t corner = first + static_cast<uint32_t>(z * (across + 1) + x),
               below = corner - static_cast<uint32_t>(across) - 1;
      float wet =
          deep + mesh.vertices[corner - 1].color.a + mesh.vertices[below].color.a + mesh.vertices[below - 1].color.a;
      if (wet > 0)
        mesh.triangles.insert(mesh.triangles.end(), {below - 1, corner - 1, corner, below - 1, corner, below});
    }
  }
  more += fmt::format(
      "<material name=\"flood\" color=\"{0}\" transparent=\"1\" WaveSpeed=\"9 4 0 0\" _WaveScale=\"6\" "
      "keywords=\"Reflective\"/><object name=\"flood\" at=\"0 {1} 0\" layer=\"{2}\"><MeshRenderer mesh=\"flood\" "
      "materials=\"flood\" sortingOrder=\"-40\"/><SpWater/><object name=\"wet\" at=\"0 -0.08 0\" layer=\"{2}\">"
      "<Collider mesh=\"flood\"/></object></object>",
      color, floodLevel, KestroLayerMask::WATER);
}
void Map::Basin(Vector2 middle, Vector2 size, float turn, const Stone& stone) {
  Quaternion facing = Quaternion::Euler({0, turn, 0});
  auto corner = [&](float x, float z) {
    Vector3 at = facing * Vector3{x * size.x / 2, 0, z * size.y / 2};
    return middle + Vector2{at.x, at.z};
  };
  Masonry(corner(-1, -1), corner(1, -1), stone), Masonry(corner(1, -1), corner(1, 1), stone);
  Masonry(corner(1, 1), corner(-1, 1), stone), Masonry(corner(-1, 1), corner(-1, -1), stone);
  flood.Stand({middle.x, stone.high - 0.12f - floodLevel, middle.y}, turn).Paint(colors::white);
  flood.Sheet(1, 1, [&](float row, float column) {
    return Builder::Point{{size.x * (column - 0.5f), 0, size.y * (row - 0.5f)}, {0, 1, 0}};
  });
  Bar({middle.x, 1, middle.y}, {size.x, 2, size.y}, turn);
}
void Map::Fall(Vector2 from, Vector2 to, float high, float low) {
  constexpr float picture = 3;
  float wide = (to - from).length();
  auto first = static_cast<uint32_t>(falls.mesh->vertices.size());
  for (auto [at, y, u] : {std::tuple(from, low, 0.f), {from, high, 0.f}, {to, high, wide}, {to, low, wide}}) {
    falls.mesh->vertices.push_back({{at.x, y, at.y}, {0, 1, 0}, {u / picture, y / picture}, colors::white});
  }
  falls.mesh->triangles.insert(falls.mesh->triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  Vector2 middle = (from + to) * 0.5f;
  more += fmt::format(
      "<object name=\"spray\" at=\"{} {} {}\"><ParticleSystem materials=\"spray\" shape=\"4\" box=\"{} 0.1 {}\" "
      "rate=\"16 16\" "
      "lifetime=\"0.5 0.9\" speed=\"0.3 0.8\" size=\"0.3 0.7\" endSize=\"1.6\"/></object>",
      middle.x, low + 0.1f, middle.y, std::abs(to.x - from.x), std::abs(to.y - from.y));
}
void Map::AddFalls() {
  if (falls.mesh->vertices.empty()) return;
  package.Add("falls", falls), package.AddPicture("fallswater", GroundOf("falls").picture);
  more += fmt::format(
      "<material name=\"falls\" texture=\"fallswater\" color=\"#a8e4e8\" lit=\"0\" glows=\"1\" bothSides=\"1\"/>"
      "<material name=\"spray\" color=\"#5f8f9440\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<object name=\"falls\" layer=\"{}\"><MeshRenderer mesh=\"falls\" materials=\"falls\"/><TweenUV "
      "m_DataList=\"falls 0 1 1.2 "
      "1\"/></object>",
      KestroLayerMask::BACKGROUND);
}

constexpr Color firelight{1.5f, 0.92f, 0.46f};

void Map::Torch(float x, float z, float high) {
  b.Stand({x, 0, z}).Paint("#4a3a2a").Cone({0, 0, 0}, {0, high - 0.2f, 0}, 0.07f, 6, 0.05f);
  b.Paint("#3a3834")
      .Cone({0, 0, 0}, {0, 0.16f, 0}, 0.26f, 6, 0.12f)
      .Cone({0, high - 0.3f, 0}, {0, high, 0}, 0.07f, 6, 0.17f);
  b.Stand({});
  fires.push_back({x, high, z});
  for (float rise : {0.02f, 0.12f}) wicks.mesh->vertices.push_back({{x, high + rise, z}});
  Light({x, high, z}, firelight, 9);
}
void Map::Fire(float x, float z) {
  Wall(x, z, 1.4f, 1.4f, 1);
  fires.push_back({x, 0.2f, z});
  for (int i = 0; i < 5; ++i) {
    Vector2 at = Around(static_cast<float>(i) * 72, 0.22f);
    wicks.mesh->vertices.push_back({{x + at.x, 0.25f, z + at.y}});
  }
  Light({x, 1.2f, z}, firelight, 8);
  more += fmt::format(
      "<object name=\"crackling\" at=\"{} 0.3 {}\"><SoundSetting soundName=\"fire\" isLoop=\"1\"/></object>", x, z);
}
void Map::Brazier(float x, float z) {
  b.Stand({x, 0, z})
      .Paint("#3a3834")
      .Cone({0, 0, 0}, {0, 0.7f, 0}, 0.5f, 8, 0.16f)
      .Cone({0, 0.6f, 0}, {0, 1.15f, 0}, 0.3f, 10, 0.72f);
  bright.Stand({x, 0, z}).Paint("#c8561e").Ball({0, 1.1f, 0}, {0.6f, 0.16f, 0.6f}, 10);
  b.Stand({});
  Wall(x, z, 1.2f, 1.2f, 1.2f);
  fires.push_back({x, 1.2f, z});
  for (int i = 0; i < 6; ++i) {
    float angle = static_cast<float>(i) * 60 * degrees;
    wicks.mesh->vertices.push_back({{x + std::sin(angle) * 0.35f, 1.3f, z + std::cos(angle) * 0.35f}});
  }
  Light({x, 1.8f, z}, firelight * 1.6f, 15);
}
void Map::Light(Vector3 at, Color glow, float reach) { lamps.push_back({at, glow, reach, {}}); }

/// All flames of a map are one swarm, and all light below them is one sheet.
void Map::AddFires() {
  if (fires.empty()) return;
  for (Vector3 fire : fires) pools.Stand({fire.x, 0.04f, fire.z}).Square(3.6f);
  package.Add("wicks", wicks), package.Add("pools", pools);
  size_t flames = wicks.mesh->vertices.size();
  more += fmt::format(
      "<material name=\"fire\" color=\"#ff9a4a\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<material name=\"light\" color=\"#ff9a4a38\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<object name=\"pools\"><MeshRenderer mesh=\"pools\" materials=\"light\"/></object>"
      "<object name=\"wicks\"><MeshRenderer mesh=\"wicks\" materials=\"fire\"/></object>"
      "<object name=\"fires\"><ParticleSystem materials=\"fire\" shape=\"5\" surface=\"wicks\" rate=\"{0} {0}\" "
      "lifetime=\"0.4 0.7\" speed=\"0.6 1\" size=\"0.25 0.5\" endSize=\"0.3\" most=\"{0}\"/></object>",
      flames * 13);
}

void Map::AddFloors() {
  for (auto& [kind, floor] : floors) {
    const GroundPicture& picture = GroundOf(kind);
    for (auto& corner : floor.mesh->vertices) {
      corner.uv = Laid(corner.position, picture);
      corner.color = (corner.color * (1 / picture.light)).WithAlpha(1);
    }
    package.Add("floor_" + kind, floor), package.AddPicture(kind, picture.picture);
    more += fmt::format(
        "<material name=\"floor_{0}\" texture=\"{0}\" keywords=\"GROUND ROUGH\"/><object name=\"floor_{0}\" "
        "layer=\"{1}\">"
        "<MeshRenderer mesh=\"floor_{0}\" materials=\"floor_{0}\"/></object>",
        kind, KestroLayerMask::BACKGROUND);
  }
}

// --- light

/// How much brighter it is there, without a thought of which way a surface looks.
Vector3 Map::Lamp::On(Vector3 place) const {
  float near = 1 - Distance(at, place) / reach;
  if (near <= 0) return {};
  bool isDark = std::ranges::any_of(walls, [&](auto& wall) { return wall.Crosses(at, place, -0.06f); });
  return isDark ? Vector3{} : Vector3{glow.r, glow.g, glow.b} * (near * near);
}

void Map::Shine() {
  for (Lamp& lamp : lamps) {
    for (auto& wall : shades) {
      bool isNear = Distance(wall.middle, lamp.at) < lamp.reach + wall.Reach();
      if (isNear && !wall.Crosses(lamp.at, lamp.at, 0.1f)) lamp.walls.push_back(wall);
    }
  }
  for (auto* part : {&b, &masonry, &ground, &roads}) ShineOn(*part->mesh);
  for (auto& [kind, floor] : floors) ShineOn(*floor.mesh);
}

void Map::ShineOn(engine::Mesh& mesh) const {
  Color sky = *Color::FromHtml(field.ambient) + *Color::FromHtml(field.sun) * (field.indoors ? 0 : 0.8f);
  const float most = 1.35f / std::max({sky.r, sky.g, sky.b});  // or it would be white
  for (auto& [place, normal, uv, color, channel] : mesh.vertices) {
    Vector3 light;
    for (const Lamp& lamp : lamps) {
      if (std::abs(lamp.at.x - place.x) > lamp.reach || std::abs(lamp.at.z - place.z) > lamp.reach) continue;
      float facing = Dot((lamp.at - place).normalized(), normal);
      if (facing > -0.3f) light += lamp.On(place + normal * 0.1f) * std::max(facing * 0.8f + 0.2f, 0.06f);
    }
    Vector3 more{1 + light.x / sky.r, 1 + light.y / sky.g, 1 + light.z / sky.b};
    more *= std::min(most / std::max({more.x, more.y, more.z}), 1.f);
    color.r *= more.x, color.g *= more.y, color.b *= more.z;
  }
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
  more += fmt::format("<object name=\"shelves\" at=\"{} 0 {}\"><DisplayItems shelf=\"{}\"/>{}</object>", x, z, names,
                      places);
  Wall(x, z, 4, 0.8f, 2.4f);
}

std::vector<uint8_t> Map::Finish(const std::string& asset) {
  Ground();
  if (!field.indoors) Sky();
  MiniMap();
  AddFires(), Shine(), AddFloors(), AddFalls();
  if (!flood.mesh->vertices.empty()) package.Add("flood", flood);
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
  if (!masonry.mesh->vertices.empty()) {
    package.Add("masonry", masonry), package.AddPicture("courses", GroundOf("courses").picture);
    more += fmt::format(
        "<material name=\"masonry\" texture=\"courses\" keywords=\"ROUGH WALL\"/><object name=\"masonry\" layer=\"{}\">"
        "<MeshRenderer mesh=\"masonry\" materials=\"masonry\"/></object>",
        KestroLayerMask::BACKGROUND);
  }
  if (!bright.mesh->vertices.empty()) {
    package.Add("bright", bright);
    more += fmt::format(
        "<object name=\"bright\" layer=\"{}\"><MeshRenderer mesh=\"bright\" "
        "materials=\"bright\"/></object>",
        KestroLayerMask::BACKGROUND);
  }
  if (!lamps.empty()) Probes();
  package.Template(
      asset,
      fmt::format("<object name=\"{0}\"><material name=\"scenery\" keywords=\"ROUGH WALL\"/><material name=\"bright\" "
                  "lit=\"0\"/>"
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
  for (const Lamp& lamp : lamps) {
    for (float away : {1.5f, lamp.reach * 0.55f}) {
      for (Vector3 side : {Vector3{away, 0, 0}, {-away, 0, 0}, {0, 0, away}, {0, 0, -away}})
        places.push_back(Vector3{lamp.at.x, 1, lamp.at.z} + side);
    }
  }
  Color sky = *Color::FromHtml(field.ambient);
  Vector3 even{sky.r, sky.g, sky.b};
  LightProbes measured;
  for (Vector3 place : places) {
    LightAround light{Vector3{}, even * 0.2f, {}, even * 0.9f};
    for (const Lamp& lamp : lamps) {
      Vector3 way = (lamp.at - place).normalized(), shine = lamp.On(place) * 0.5f;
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
  ground.Part("ground");
  if (field.cliff > 0) {
    ground.Sheet(16, 64, [&](float row, float column) {
      Vector2 at = Around(column * 360, row * field.cliff);
      return Builder::Point{{at.x, 0, at.y}, {0, 1, 0}};
    });
    ground.Sheet(4, 64, [&](float row, float column) {
      Vector2 out = Around(column * 360, 1);
      float away = field.cliff + 1.5f * row;
      return Builder::Point{{out.x * away, -16 * row, out.y * away}, {out.x, 0.1f, out.y}};
    });
  }
  for (int side = field.cliff > 0 ? 0 : 88; side; side = 0)
    ground.Sheet(side, side, [&](float row, float column) {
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
  constexpr int finer = 4;  // drawn larger, so that edges are smooth
  const int size = static_cast<int>(field.half * 2), wide = size * finer;
  Bitmap picture(wide, wide, (*Color::FromHtml(field.ground) * 0.8f).WithAlpha(1));
  std::vector<float> heights(static_cast<size_t>(wide) * wide, -1);
  auto paint = [&](int x, int y, float height, Color c) {
    size_t at = static_cast<size_t>(y) * wide + x;
    if (heights[at] > height) return;
    heights[at] = height;
    uint32_t bytes = c.WithAlpha(1).bytes();
    for (size_t i = 0; i < 4; ++i) picture.pixels[at * 4 + i] = static_cast<uint8_t>(bytes >> (24 - 8 * i));
  };
  for (int y = 0; y < wide; ++y) {
    for (int x = 0; x < wide; ++x) {
      if (IsInPond(field.half - static_cast<float>(x) / finer, static_cast<float>(y) / finer - field.half))
        paint(x, y, 0, *Color::FromHtml("#4f8f96"));
    }
  }
  // The client turns maps by half a circle.
  auto place = [&](Vector3 at) { return Vector2{(field.half - at.x) * finer, (field.half + at.z) * finer}; };
  auto draw = [&](const engine::Mesh& mesh, float low, float high, float light = 0.7f) {
    for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
      auto &v = mesh.vertices[mesh.triangles[i]], &w = mesh.vertices[mesh.triangles[i + 1]],
           &u = mesh.vertices[mesh.triangles[i + 2]];
      float height = std::max({v.position.y, w.position.y, u.position.y});
      if (height < low || height > high) continue;
      Vector2 a = place(v.position), b = place(w.position) - a, c = place(u.position) - a;
      float area = b.x * c.y - b.y * c.x;
      if (std::abs(area) < 1e-3f) continue;
      auto [left, right] = std::minmax({0.f, b.x, c.x});
      auto [top, bottom] = std::minmax({0.f, b.y, c.y});
      auto within = [&](float value) { return std::clamp(static_cast<int>(value), 0, wide - 1); };
      for (int y = within(a.y + top); y <= within(a.y + bottom); ++y) {
        for (int x = within(a.x + left); x <= within(a.x + right); ++x) {
          float dx = static_cast<float>(x) + 0.5f - a.x, dy = static_cast<float>(y) + 0.5f - a.y;
          float s = (dx * c.y - dy * c.x) / area, t = (b.x * dy - b.y * dx) / area;
          if (s < 0 || t < 0 || s + t > 1) continue;
          float cover = v.color.a + (w.color.a - v.color.a) * s + (u.color.a - v.color.a) * t;
          if (cover > 0.5f) paint(x, y, height, v.color * light);
        }
      }
    }
  };
  Builder walls;
  for (auto& [middle, size, turn] : shades) {
    walls.Stand({middle.x, 0, middle.z}, turn).Paint("#b8c0b8").Box({0, 5, 0}, {size.x + 0.3f, 10, size.z + 0.3f});
  }
  for (auto& [kind, floor] : floors) draw(*floor.mesh, 0, 1);
  draw(*roads.mesh, 0, 1), draw(*b.mesh, field.indoors ? 1 : 0.3f, 12), draw(*walls.mesh, 0, 12, 1);
  package.AddPicture("minimap", picture.Resized(size, size));
}

}  // namespace localworld
