/*
 * Shapes the land of a map: the ground, worn paths and clearings, laid floors, corn, grass,
 * flowers and the trees around. Height() gives the terrain its shape, for the ground as for the
 * trees, and Cover() records where something is laid and how high it must lie. Grass() reads the
 * corners in roads and the list covers, so paths, clearings, floors and corn have to come before
 * it. AddFloors() hands over what Lay() and LayRing() gathered, so it comes after the last of
 * them.
 */
#include "localworld/bundles/Map.h"

#include "core/KestroLayerMask.h"

namespace localworld {

void Map::Path(const std::vector<Vector2>& places, float wide) {
  pathLevel += 0.003f;  // one lies above the other where they cross
  // The curve needs a neighbour on either side of a stretch. At both ends the clamp repeats the
  // outermost place, so index -1 reads place 0. With fewer than two places nothing is drawn.
  auto place = [&](int i) {
    return places[static_cast<size_t>(std::clamp(i, 0, static_cast<int>(places.size()) - 1))];
  };
  std::vector<Vector3> middle;
  for (int i = 0; i + 1 < static_cast<int>(places.size()); ++i) {
    Vector2 a = place(i - 1), b = place(i), c = place(i + 1), d = place(i + 2);
    // Steps of about 1.5: a stretch of 10 gives 6 of them, and a short one still gets its single
    // step.
    int steps = std::max(static_cast<int>((c - b).length() / 1.5f), 1);
    for (int step = 0; step < steps; ++step) {
      float t = static_cast<float>(step) / static_cast<float>(steps);
      // A Catmull-Rom curve, which passes through the given places themselves: t = 0 yields
      // exactly b.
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
      // The outer corners of a row and the whole first and last row get alpha 0, so the path fades
      // out on every side. Grass() takes the corners with alpha above 0 as trodden.
      bool isEdge = std::abs(across) > 0.5f || i == 0 || i + 2 == middle.size();
      Vector3 place = middle[i] + side * (wide * across);
      roads.mesh->vertices.push_back({place, {0, 1, 0}, Laid(place, earth), trodden.WithAlpha(isEdge ? 0 : 1)});
    }
    // Joins this row of four corners to the one before by three quads. The first row has none
    // before it, hence the test of i.
    for (uint32_t n = 0; i && n < 3; ++n) {
      uint32_t at = first + static_cast<uint32_t>(i - 1) * 4 + n;
      roads.mesh->triangles.insert(roads.mesh->triangles.end(), {at, at + 4, at + 5, at, at + 5, at + 1});
    }
  }
}

void Map::Grass(int count, const char* color, std::initializer_list<const char*> flowers, float reach) {
  const int across = static_cast<int>(field.half * 2);
  // One cell for each unit of the field: with a half of 30, x = -30 falls into cell 0 and x = 29.9
  // into cell 59. Places outside are clamped to the border cells.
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
    float wide = std::min(field.half, reach);
    Vector3 at{b.Chance(-1, 1) * wide, 0, b.Chance(-1, 1) * wide};
    if (at.length() > reach) continue;
    // Two waves make thick run between -2 and 2, so that grass grows in patches. The draw below
    // lets a tuft stand wherever thick is above 1.2 and none below -1.6. So count is the number of
    // tries, not of tufts.
    float thick = std::sin(at.x * 0.31f + std::sin(at.z * 0.23f) * 2) + std::cos(at.z * 0.37f - at.x * 0.11f);
    if (b.Chance(-1.6f, 1.2f) > thick || trodden[spot(at.x, at.z)] || IsInPond(at.x, at.z)) continue;
    if (std::ranges::any_of(covers, [&](auto& floor) { return floor.Contains({at.x, at.z}); })) continue;
    float lush = 0.8f + 0.2f * Clamp01(thick);
    for (int blade = 0; blade < 5; ++blade) Blade(at, b.Chance(0.16f, 0.38f) * lush, tone * b.Chance(0.85f, 1.2f));
    if (flowers.size() == 0 || b.Chance(0, 1) > 0.22f) continue;
    // The 8 keeps the index positive, as thick * 2 is at least -4. Nearby tufts have a similar
    // thick and so tend to share a flower: 0.6 gives 9, which is the first of three.
    Color petals = *Color::FromHtml(flowers.begin()[static_cast<size_t>(thick * 2 + 8) % flowers.size()]);
    for (int n = 0; n < 3; ++n) Flower(at + Vector3{b.Chance(-0.5f, 0.5f), 0, b.Chance(-0.5f, 0.5f)}, petals);
  }
}

bool Map::Paving::Contains(Vector2 place) const {
  Vector2 way = place - middle;
  // A round above 0 makes it a disc, and half and turn no longer count. Otherwise the place is
  // turned back by turn, so that it can be compared with an upright rectangle.
  if (round > 0) return way.length() < round;
  Vector3 seen = Quaternion::Euler({0, -turn, 0}) * Vector3{way.x, 0, way.y};
  return std::abs(seen.x) < half.x && std::abs(seen.z) < half.y;
}

void Map::Corn(Vector2 middle, Vector2 size, float turn) {
  // The level is not needed here; the call enters the field in covers, which keeps grass out of
  // the corn.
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

// Enters a floor in covers and returns the height to lay it at. It looks at points spread over the
// floor and goes 0.003 above the highest covering found there, so that two never share a plane:
// the first lies at 0.004, one on top of it at 0.007, a third at 0.010. What is laid later lies
// above.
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
    // The earth is solid up to 0.8 of the radius and then fades: at 0.9 alpha is 0.5, at the rim
    // 0.
    float away = (Vector2{place.x, place.z} - middle).length() / radius;
    uv = Laid(place, earth), color = trodden.WithAlpha(Clamp01((1 - away) * 5));
  }
}

void Map::Lay(const char* kind, const char* color, Vector2 middle, Vector2 size, float turn) {
  Builder& floor = floors[kind];
  floor.Stand({middle.x, Cover({middle, size * 0.5f, turn}), middle.y}, turn).Paint(color);
  // Floors are cut into pieces of 2 or a little more, 3 of them for a length of 7, because
  // ShineOn() lights corners and nothing in between.
  constexpr float tile = 2;
  floor.Sheet(std::max(static_cast<int>(size.y / tile), 1), std::max(static_cast<int>(size.x / tile), 1),
              [=](float row, float column) {
                return Builder::Point{{size.x * (column - 0.5f), 0, size.y * (row - 0.5f)}, {0, 1, 0}};
              });
}

void Map::LayRing(const char* kind, const char* color, Vector2 middle, float inner, float outer) {
  Builder& floor = floors[kind];
  // The whole disc is covered, the hole too: no grass grows inside the ring, and a floor laid
  // there later is raised above it.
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
    // The product of two draws crowds the trees towards the field, whose edge they keep at least 4
    // away from. The draw of side picks one of its four sides.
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
  // Puts b back to the origin, or what is built next would stand at the last tree.
  b.Stand({});
}

void Map::AddFloors() {
  for (auto& [kind, floor] : floors) {
    const GroundPicture& picture = GroundOf(kind);
    for (auto& corner : floor.mesh->vertices) {
      // Dividing by the picture's light makes up for how bright or dark the picture is. It changes
      // the stored colors, so a second call would divide them again.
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

// The picture is laid by place in the world, once per ground.wide units, so surfaces with the same
// picture join without a seam.
Vector2 Map::Laid(Vector3 place, const GroundPicture& ground) { return {place.x / ground.wide, place.z / ground.wide}; }

// The pond comes first, a bowl 1.9 deep in its middle and 0 at its rim. Beyond the shore the land
// falls to -3 within 3 units. The field and one unit around it are flat. Outside, indoor maps rise
// steeply to about 7, others by 0.2 per unit up to 26, times bumps: 20 units out that is 4 where
// bumps is 1.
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
  // Grass is split into squares of 27, each with a mesh made on first use. Rounding down gives x =
  // -1 the square -1; a plain cast would merge it with square 0.
  auto& part = meadows[{static_cast<int>(std::floor(at.x / wide)), static_cast<int>(std::floor(at.z / wide))}];
  if (!part) part = std::make_shared<engine::Mesh>();
  return *part;
}

void Map::Leaf(engine::Mesh& mesh, Vector3 a, Vector3 tip, Vector3 c, Color color, float dark) {
  auto first = static_cast<uint32_t>(mesh.vertices.size());
  for (Vector3 place : {a, tip, c}) {
    Color shade = (color * (place == tip ? 1.f : dark)).WithAlpha(1);
    // The normal points up, so ShineOn() lights a leaf like the ground below it. The second uv
    // value holds the height.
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
    // The petals meet at the head, which is passed as tip, so 1.1 brightens their outer corners.
    Leaf(Meadow(at), head + out - side, head, head + out + side, petals, 1.1f);
  }
}

void Map::Ground() {
  Color plain = *Color::FromHtml(field.ground), patch = *Color::FromHtml(field.patch),
        rim = *Color::FromHtml(field.rim);
  // Fine where one walks, coarser towards the horizon.
  auto along = [&](float part) {
    // Three quarters of the lines fall on the field, up to half + 1, just where Height() begins to
    // rise. With a half of 40, t = 0.75 gives 41 and t = 1 gives 41 + 64 + 12 = 117.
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
  } else {
    ground.Sheet(88, 88, [&](float row, float column) {
      float x = along(column), z = along(row);
      Vector3 slope{Height(x - 0.5f, z) - Height(x + 0.5f, z), 1, Height(x, z - 0.5f) - Height(x, z + 0.5f)};
      return Builder::Point{{x, Height(x, z), z}, slope.normalized()};
    });
  }
  // Before the loop below, so that the corners of the shore get their color and uv as well.
  if (pond.z > 0) Shore();
  const GroundPicture& floor = GroundOf(field.floor);
  for (auto& corner : ground.mesh->vertices) {
    auto [x, y, z] = corner.position;
    float mix = 0.5f + 0.35f * std::sin(x * 0.16f + std::sin(z * 0.11f) * 2) + 0.3f * std::cos(z * 0.19f - x * 0.07f);
    float light = 1 + 0.1f * std::sin(x * 0.61f + std::sin(z * 0.43f) * 2.3f) + 0.09f * std::cos(z * 0.83f - x * 0.37f);
    // Above 0 out to 1.08 times the pond's radius; from 0.94 inwards the color is wholly that of
    // the bank.
    float wet = pond.z > 0 ? 1.08f - std::hypot(x - pond.x, z - pond.y) / pond.z : 0;
    Color other = wet > 0 ? *Color::FromHtml("#c8b68a") : rim;
    Color tone = Lerp(Lerp(plain, patch, mix), other, wet > 0 ? Clamp01(wet * 7) : std::abs(y) / 2);
    corner.color = (tone * (light / floor.light)).WithAlpha(1);
    corner.uv = Laid(corner.position, floor);
  }
}

void Map::Shore() {
  for (auto& corner : ground.mesh->vertices) {
    // The coarse ground sinks out of the way of the finer sheet that follows. Outside the pond
    // that sheet lies 0.006 above Height() instead.
    if (IsInPond(corner.position.x, corner.position.z)) corner.position.y -= 0.35f;
  }
  ground.Sheet(14, 48, [&](float row, float column) {
    float turn = column * 2 * std::numbers::pi_v<float>, away = pond.z * 1.35f * row;
    float x = pond.x + std::cos(turn) * away, z = pond.y + std::sin(turn) * away;
    Vector3 slope{Height(x - 0.5f, z) - Height(x + 0.5f, z), 1, Height(x, z - 0.5f) - Height(x, z + 0.5f)};
    return Builder::Point{{x, Height(x, z) + 0.006f, z}, slope.normalized()};
  });
}

}  // namespace localworld
