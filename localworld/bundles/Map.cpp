/*
 * Builds a landscape piece by piece and packs it into one bundle. The building methods gather
 * shapes in shared meshes such as b and masonry, text for objects with a use of their own in more,
 * and barriers in walls and blocks, which Bar feeds. Scatter keeps clear of the pond, passages and
 * crops known so far, so those must be made first. Finish comes last: it adds the ground, the
 * small map and the outer walls, then writes the gathered text into one template and returns the
 * packed bytes.
 */
#include "localworld/bundles/Map.h"

#include "core/KestroLayerMask.h"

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

// Keeps the bar twice: as text for the walls object that Finish writes, and as a block that can be
// read again, as Masonry does for shades.
void Map::Bar(Vector3 middle, Vector3 size, float turn) {
  walls += Barrier(middle, size, turn);
  blocks.push_back({middle, size, turn});
}

void Map::Masonry(Vector2 from, Vector2 to, const Stone& stone) {
  auto [color, high, thick] = stone;
  const GroundPicture& courses = GroundOf("courses");
  Vector2 way = to - from, middle = (from + to) * 0.5f;
  // The wall reaches half its thickness past both points, so that walls which meet in a corner
  // close it: 10 apart and 0.8 thick makes 10.8. The minus turns the local x axis along the way
  // between the points.
  float length = way.length() + thick, turn = std::atan2(-way.y, way.x) / degrees;
  size_t first = masonry.mesh->vertices.size();
  masonry.Stand({middle.x, 0, middle.y}, turn).Paint((*Color::FromHtml(color) * (1 / courses.light)).WithAlpha(1));
  auto face = [&](Vector3 right, Vector3 out, float wide, float away) {
    masonry.Sheet(3, std::max(static_cast<int>(wide / 2), 1), [=](float row, float column) {
      return Builder::Point{right * (wide * (column - 0.5f)) + out * away + Vector3{0, high * row, 0}, out};
    });
  };
  // Two long faces and two ends; the top stays open, since the coping stones cover it and sink at
  // least 0.02 into the wall.
  for (float side : {-1.f, 1.f}) {
    face({side, 0, 0}, {0, 0, side}, length, thick / 2), face({0, 0, side}, {side, 0, 0}, thick, length / 2);
  }
  Grown(masonry, first, 0, 0.5f);
  Vector3 along{way.normalized().x, 0, way.normalized().y}, across{-along.z, 0, along.x};
  // The picture is laid by place in the world, which the corners have once the builder's frame is
  // applied, so courses run level from one wall to the next. On a long face the part along does
  // the work, on an end the part across.
  for (size_t i = first; i < masonry.mesh->vertices.size(); ++i) {
    auto& [place, normal, uv, tone, channel] = masonry.mesh->vertices[i];
    uv = {(Dot(place, along) + Dot(place, across)) / courses.wide, place.y / courses.wide};
  }
  b.Stand({middle.x, 0, middle.y}, turn);
  // The last stone is cut to end with the wall; a rest of 0.3 or less stays bare.
  for (float x = -length / 2; x < length / 2 - 0.3f;) {  // coping stones, none like the other
    float wide = std::min(b.Chance(0.8f, 1.5f), length / 2 - x), shade = b.Chance(0.95f, 1.25f);
    b.Paint((*Color::FromHtml(color) * shade).WithAlpha(1));
    b.Box({x + wide / 2, high + 0.08f, 0}, {wide - 0.05f, b.Chance(0.2f, 0.32f), thick + 0.16f});
    x += wide;
  }
  b.Stand({});
  Bar({middle.x, high / 2, middle.y}, {length, std::max(high, 4.f), thick}, turn);  // nobody jumps over it
  constexpr float eyes = 1.6f;
  // Takes the block that Bar has just added, so no other bar may come between. MiniMap draws the
  // shades.
  if (high > eyes) shades.push_back(blocks.back());
}

void Map::Round(Vector2 middle, float radius, float from, float to, const Stone& stone) {
  // One straight wall for each 5 units of arc or less, and at least one: a quarter circle of
  // radius 10 is 15.7 long and gets 4.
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
  // Masonry adds half a thickness to each end, so the front walls stop that much earlier: with 0.8
  // they end at 1.65 and reach to 1.25, which leaves a gap 2.5 wide.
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
  // Counted from the middle of the gap, this takes in the room, whose back wall is 6 away, nearly
  // to its far corners, and as much ground before the door.
  constexpr float around = 6.5f;
  return std::ranges::any_of(passages, [=](auto& gap) { return Distance(gap.place, {x, 0, z}) < around; });
}

void Map::Bound(float radius) {
  constexpr int sides = 24;
  // The side of a ring of 24 around the circle, and 1 more so that neighbours overlap: radius 30
  // gives 7.9 + 1. The bars are 1 thick and stand half of that further out, so their inner faces
  // touch the circle.
  float wide = 2 * radius * std::tan(180.f / sides * degrees) + 1;
  for (int i = 0; i < sides; ++i) {
    float angle = static_cast<float>(i) * 360 / sides;
    Vector2 middle = Around(angle, radius + 0.5f);
    Bar({middle.x, 5, middle.y}, {wide, 10, 1}, angle);
  }
}

void Map::Scatter(Thing thing, int count, float nearest, float solid) {
  // These are tries: a place that is refused isn't drawn again, so fewer than count may stand in
  // the end.
  for (int i = 0; i < count; ++i) {
    float x = b.Chance(-1, 1) * field.half * 0.95f, z = b.Chance(-1, 1) * field.half * 0.95f;
    // Keeps the strip around the middle free by moving things aside: with nearest 10, an x of 2
    // becomes 12. That may lead out of the field, hence the test of x that follows.
    if (std::abs(x) < nearest && std::abs(z) < nearest + 12) x += x < 0 ? -nearest : nearest;
    if (std::abs(x) < field.half && !IsInPond(x, z) && !IsAtRoom(x, z) && std::ranges::none_of(crops, [&](auto& crop) {
          return crop.Contains({x, z});
        })) {
      Put(thing, x, z, b.Chance(0, 360), solid);
    }
  }
}

void Map::Bench(float x, float z, float turn) {
  constexpr float deep = 0.5f, legs = 0.42f, sitting = 0.5f;  // so far above the feet, and behind them
  b.Stand({x, 0, z}, turn);
  b.Paint("#7b5a3a").Box({0, legs, 0}, {1.6f, 0.08f, deep}).Box({0, 0.8f, -deep / 2}, {1.6f, 0.3f, 0.07f});
  for (float side : {-0.65f, 0.65f}) b.Box({side, 0.45f, -0.1f}, {0.1f, 0.9f, 0.3f});
  b.Stand({});
  more += fmt::format("<object name=\"bench\" tag=\"Chair\" at=\"{} {} {}\" turn=\"0 {} 0\" scale=\"1 1 {}\"/>", x,
                      sitting, z, turn, 2 * sitting);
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
    // These go inside the rails object, so the barriers rise and sink with the rails.
    bars += Barrier({side, 1.5f, 0}, {0.1f, 3, 3.3f}) + Barrier({0, 1.5f, side}, {3.3f, 3, 0.1f});
  }
  package.Add("rails", rails);
  AnimationClip ride{"ride", seconds * 2, AnimationClip::Wrap::Loop};
  // The ferry waits for a quarter of the time at each end: with 8 seconds it rests until 2,
  // arrives at 8, rests until 10 and is back at 16, where the loop begins anew.
  float rest = seconds * 0.25f, late = seconds + rest;
  ride.tracks = {{"ferry", {0, rest, seconds, late, seconds * 2}, {}, {from, from, to, to, from}}};
  // They rise before it sets off: nobody steps into the water.
  constexpr float quick = 0.3f;
  Vector3 up, down{0, -3.5f, 0};
  // The rails take 0.3 seconds to rise and are up when each crossing begins. Their times stay in
  // rising order only if rest is above 0.6, so a crossing must take more than 2.4 seconds.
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

void Map::Shelves(float x, float z) {
  b.At({x, 0, z}).Paint("#7b5a3a");
  for (float side : {-1.9f, 1.9f}) b.Box({side, 1.2f, 0}, {0.12f, 2.4f, 0.6f});
  std::string places, names;
  for (int i = 0; i < 6; ++i) {
    // Places 0 to 2 stand on the upper board and 3 to 5 on the lower, at x -1.2, 0 and 1.2. Each
    // board is drawn once, its top at the height of its places.
    float high = i < 3 ? 1.35f : 0.35f;
    if (i % 3 == 0) b.Box({0, high - 0.05f, 0}, {3.8f, 0.1f, 0.6f});
    names += fmt::format("place{} ", i);
    places += fmt::format("<object name=\"place{}\" at=\"{} {} 0\"/>", i, 1.2f * static_cast<float>(i % 3 - 1), high);
  }
  constexpr int stripes = 8;
  for (int i = 0; i < stripes; ++i) {  // a roof, since these are treasures, and the crown that stands on the menu, too
    b.Paint(i % 2 ? "#f0e8d8" : "#a8352c").Box({0.5f * (static_cast<float>(i) - 3.5f), 2.43f, 0}, {0.5f, 0.06f, 1});
  }
  b.Paint("#ffc93c").Box({0, 2.6f, -0.4f}, {0.7f, 0.2f, 0.1f});
  for (float tip : {-0.28f, 0.f, 0.28f}) b.Cone({tip, 2.68f, -0.4f}, {tip * 1.3f, 3.05f, -0.4f}, 0.12f, 4);
  for (float side : {-0.6f, 0.6f}) {  // flowers between what one shows
    for (float high : {0.35f, 1.35f}) {
      b.Paint("#4f7f9a").Ball({side, high + 0.12f, 0}, {0.1f, 0.13f, 0.1f}, 8);
      b.Paint("#5f8a4a").Cone({side, high + 0.2f, 0}, {side, high + 0.45f, 0}, 0.03f, 5, 0.03f);
      b.Paint(side < 0 ? "#ff9a86" : "#ffd36b").Ball({side, high + 0.48f, 0}, {0.09f, 0.07f, 0.09f}, 7);
    }
  }
  b.At({});
  more += fmt::format("<object name=\"shelves\" at=\"{} 0 {}\"><DisplayItems shelf=\"{}\"/>{}</object>", x, z, names,
                      places);
  Wall(x, z, 4, 0.8f, 2.4f);
}

std::vector<uint8_t> Map::Finish(const std::string& asset) {
  // Whatever adds to more or walls must run before Template, which takes both as they are then.
  Ground();
  if (!field.indoors) Sky();
  MiniMap();
  AddFires(), Shine(), AddFloors(), AddFalls();
  if (!flood.mesh->vertices.empty()) package.Add("flood", flood);
  float h = field.half;
  // The walls are 2 thick and centred 1 outside, so their inner faces stand at the field's edge,
  // and the 4 added to the length closes the corners. A half of 50 puts them at 51, from -52 to
  // 52.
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
                  "lit=\"0\" keywords=\"WALL\"/>"
                  "<material name=\"ground\" texture=\"floor\" keywords=\"GROUND ROUGH\"/>{1}"
                  "<SceneRenderSettings fog=\"1\" fogMode=\"1\" fogColor=\"{2}\" fogStartDistance=\"{3}\" "
                  "fogEndDistance=\"{4}\" ambientLight=\"{5}\" sunLight=\"{11}\" sceneShadowColor=\"#b8c0d4\" "
                  "envMapNo=\"{12}\"/>"
                  "<ShadowSetting distance=\"50\"/>"
                  "<object name=\"scenery\" layer=\"{6}\"><MeshRenderer mesh=\"map\" materials=\"scenery\"/></object>"
                  "<object name=\"land\" layer=\"{6}\"><MeshRenderer mesh=\"ground\" materials=\"ground\"/></object>"
                  "<object name=\"ground\" layer=\"{7}\"><Collider box=\"0 -1.045 0 {8} 2 {8}\"/></object>"
                  "<object name=\"walls\" layer=\"{9}\">{10}</object>"
                  "<object name=\"_minimap_texture\"><MiniMapTexture m_Texture=\"minimap\" "
                  "m_scaleRatio=\"1\"/></object></object>",
                  asset, more, field.fog, field.indoors ? 14 : 25, field.indoors ? 75 : field.haze, field.ambient,
                  KestroLayerMask::BACKGROUND, KestroLayerMask::GROUND, h * 2 + 40, KestroLayerMask::WALL, walls,
                  field.sun, field.indoors ? 1 : 0));
  return package.Finish();
}

void Map::MiniMap() {
  constexpr int finer = 4;  // drawn larger, so that edges are smooth
  // One pixel for each unit of the field, drawn four times finer and shrunk at the end: a half of
  // 50 is drawn at 400 and kept at 100.
  const int size = static_cast<int>(field.half * 2), wide = size * finer;
  Bitmap picture(wide, wide, (*Color::FromHtml(field.ground) * 0.8f).WithAlpha(1));
  std::vector<float> heights(static_cast<size_t>(wide) * wide, -1);
  auto paint = [&](int x, int y, float height, Color c) {
    size_t at = static_cast<size_t>(y) * wide + x;
    // Higher things cover lower ones; at the same height the later one wins, so the order of the
    // draws counts. Heights begin at -1 so that what lies at 0 shows.
    if (heights[at] > height) return;
    heights[at] = height;
    uint32_t bytes = c.WithAlpha(1).bytes();
    for (size_t i = 0; i < 4; ++i) picture.pixels[at * 4 + i] = static_cast<uint8_t>(bytes >> (24 - 8 * i));
  };
  for (int y = 0; y < wide; ++y) {
    for (int x = 0; x < wide; ++x) {
      // The reverse of place below, and it must stay so: with a half of 50, pixel 0 stands for x =
      // 50 and z = -50 in both.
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
      // Seen from above, an upright triangle has no area, and the shares below divide by it.
      if (std::abs(area) < 1e-3f) continue;
      auto [left, right] = std::minmax({0.f, b.x, c.x});
      auto [top, bottom] = std::minmax({0.f, b.y, c.y});
      auto within = [&](float value) { return std::clamp(static_cast<int>(value), 0, wide - 1); };
      for (int y = within(a.y + top); y <= within(a.y + bottom); ++y) {
        for (int x = within(a.x + left); x <= within(a.x + right); ++x) {
          float dx = static_cast<float>(x) + 0.5f - a.x, dy = static_cast<float>(y) + 0.5f - a.y;
          // Shares of the second and third corner in this point. The area keeps its sign, so
          // triangles of either winding pass the test.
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
    // High walls become boxes that reach up to 10, which passes the limit of 12 below and covers
    // lower things; 0.3 more makes them broader on the map.
    walls.Stand({middle.x, 0, middle.z}, turn).Paint("#b8c0b8").Box({0, 5, 0}, {size.x + 0.3f, 10, size.z + 0.3f});
  }
  for (auto& [kind, floor] : floors) draw(*floor.mesh, 0, 1);
  draw(*roads.mesh, 0, 1), draw(*b.mesh, field.indoors ? 1 : 0.3f, 12), draw(*walls.mesh, 0, 12, 1);
  package.AddPicture("minimap", picture.Resized(size, size));
}

}  // namespace localworld
