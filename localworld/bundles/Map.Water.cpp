/*
 * Gives a map its water in two ways. Sea and Pond each lay one flat square through Water, which
 * puts the mesh into the package and the object's text into more at once. Flood, Basin and Fall
 * add to the shared flood and falls meshes, which go into the package when Finish runs, so all
 * three must be called before it. Flood writes the object that shows the flood mesh; Basin pours
 * into that same mesh and so relies on a call of Flood.
 */
#include "localworld/bundles/Map.h"

#include "core/KestroLayerMask.h"

namespace localworld {

constexpr float floodLevel = 0.12f;

void Map::Sea(float level) {
  // The collider is 0.1 thick and centred 0.05 below the water, so its top lies at the surface; a
  // reach of 220 makes it 440 wide.
  constexpr float reach = 220;
  Water({0, level, 0}, reach, "#3f8a92c0", "Reflective",
        fmt::format("<Collider box=\"0 -0.05 0 {0} 0.1 {0}\"/>", reach * 2));
}

void Map::Pond(float x, float z, float radius) {
  // IsInPond reads this, with the radius in z, so a pond must be made before Scatter if things are
  // to keep out of it.
  pond = {x, z, radius};
  Water({x, -0.3f, z}, radius, "#2f8a86", "Refractive");
  constexpr float sides = 12;
  // Each bar is as long as the pond is wide and as broad as one side of a twelve-sided ring, so
  // six of them, 30 degrees apart, bar all twelve sides. A radius of 5 gives 2.68.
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

void Map::Flood(const char* color, const Function<float(Vector2)>& depth) {
  constexpr float cell = 2;
  auto& mesh = *flood.mesh;
  // An even number of cells that reaches past the field's edge: a half of 50 gives 52 cells, from
  // -52 to 52.
  int across = static_cast<int>(field.half / cell) * 2 + 2;
  auto at = [&](int i) { return (static_cast<float>(i) - static_cast<float>(across) / 2) * cell; };
  // Basins may have added corners already, so indices count from here.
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
      // One wet corner is enough for a cell to be drawn, so the water fades out to alpha 0 at its
      // edge; dry cells get no triangles, and so no collider either.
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
  // The flood object itself stands at floodLevel, which is taken off here: a wall 0.6 high puts
  // the mesh at 0.36 and the water at 0.48, 0.12 below the top.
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
  // Width and height are divided by the picture's size, so it repeats every 3 units however large
  // the fall is.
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

}  // namespace localworld
