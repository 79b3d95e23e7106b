/*
 * Models scenery in code: houses, plants, stones, ships and smaller props are put together from
 * boxes, cones, tubes, balls and flat faces. Each recipe appends to the mesh of the Builder it is
 * given, and some note the vertex count beforehand so that they can rework only what they have
 * just added. The builder keeps its colour and its placement between calls, so recipes that move
 * it go back to the origin at the end. Things() looks recipes up by name, while SolidParts() holds
 * plain boxes for some of the same names, which BarriersOf() turns into collider markup. Only the
 * name ties the two tables together, so a changed shape may need its box changed by hand.
 */
#include "localworld/bundles/Things.h"

#include "core/KestroLayerMask.h"

namespace localworld {

// The front, with door and windows, faces -z. All but the heights of the walls, door and windows
// grows with the width: a house 5 wide is 4 deep, and its roof rises 2.1 above the walls.
void House(Builder& b, float wide, const char* wall, const char* roof) {
  b.Paint(wall).Box({0, 1.6f, 0}, {wide, 3.2f, wide * 0.8f});
  // Half the walls' size is 0.5 by 0.4 of the width, so 0.58 and 0.46 let the roof hang over on
  // all sides.
  float h = wide * 0.42f, z = wide * 0.46f, x = wide * 0.58f;
  b.Paint(roof);
  b.Flat({{-x, 3.1f, -z}, {-x, 3.2f + h, 0}, {x, 3.2f + h, 0}, {x, 3.1f, -z}}, true);
  b.Flat({{x, 3.1f, z}, {x, 3.2f + h, 0}, {-x, 3.2f + h, 0}, {-x, 3.1f, z}}, true);
  // The gable's tip stays 0.1 below the ridge, so the wall does not poke through the roof.
  b.Paint(wall).Flat({{-wide / 2, 3.2f, -wide * 0.4f}, {-wide / 2, 3.1f + h, 0}, {-wide / 2, 3.2f, wide * 0.4f}}, true);
  b.Flat({{wide / 2, 3.2f, wide * 0.4f}, {wide / 2, 3.1f + h, 0}, {wide / 2, 3.2f, -wide * 0.4f}}, true);
  b.Paint("#5a3f2a").Box({0, 1, -wide * 0.4f - 0.02f}, {1, 2, 0.1f});
  b.Paint("#ffd98a");
  for (float side : {-1.f, 1.f}) b.Box({side * wide * 0.3f, 1.9f, -wide * 0.4f - 0.02f}, {0.7f, 0.8f, 0.08f});
}

// Works on every vertex from first to the end of the mesh, so call it straight after the part it
// is meant for and before adding anything that should stay smooth. Corners move along their
// normals by at most uneven, and colours run from dark at the bottom to 1.12 at the top. The shift
// depends only on place and normal, so corners that share both move together and leave no crack.
// Normals are not worked out anew.
void Grown(Builder& b, size_t first, float uneven, float dark) {
  auto& corners = b.mesh->vertices;
  float low = 1e9f, high = -1e9f;
  for (size_t i = first; i < corners.size(); ++i) {
    low = std::min(low, corners[i].position.y), high = std::max(high, corners[i].position.y);
  }
  for (size_t i = first; i < corners.size(); ++i) {
    auto& [place, normal, uv, color, channel] = corners[i];
    // Two sines give -2 to 2; the 0.5 below brings that back to -1 to 1, so uneven is the greatest
    // shift in either direction.
    float wave = std::sin(place.x * 7.3f + place.y * 3.1f) + std::sin(place.z * 8.9f - place.y * 5.7f);
    place = place + normal * (wave * 0.5f * uneven);
    // The range was measured before the corners moved, so the share of height can fall a little
    // outside 0 to 1, and lerp simply runs on past its ends. The 0.01 keeps a perfectly flat part
    // from dividing by zero. Alpha is set afterwards, so shading cannot make anything see-through.
    color = (color * std::lerp(dark, 1.12f, (place.y - low) / std::max(high - low, 0.01f))).WithAlpha(1);
  }
}

// Lean, crown height and the places of the clumps come from the builder's Chance, so an added or
// moved Chance call also shifts the numbers drawn by whatever is built after it.
void Tree(Builder& b, const char* leaves, float high) {
  float lean = b.Chance(-0.2f, 0.2f), thick = high * 0.055f;
  b.Paint("#5f4733").Tube({{{0, -0.1f, 0}, {thick * 1.7f, thick * 1.7f}},
                           {{lean * 0.3f, high * 0.2f, 0}, {thick, thick}},
                           {{lean, high * 0.6f, 0}, {thick * 0.6f, thick * 0.6f}}},
                          {0, 0, 1}, 7);
  for (float side : {-1.f, 1.f}) {
    b.Cone({lean * 0.5f, high * 0.34f, 0}, {lean + side * high * 0.2f, high * 0.58f, side * high * 0.08f}, thick * 0.5f,
           5, thick * 0.3f);
  }
  // Taken after trunk and branches, so that only the leaves are made uneven and shaded.
  size_t first = b.mesh->vertices.size();
  b.Paint(leaves).Ball({lean, high * 0.79f, 0}, {high * 0.28f, high * 0.24f, high * 0.28f}, 9);
  constexpr int clumps = 5;
  for (int i = 0; i < clumps; ++i) {
    // Each clump has a sector of 72 degrees and strays at most 0.6 of it, so neighbours stay at
    // least 28.8 degrees apart and the crown has no bald side.
    float around = (static_cast<float>(i) + b.Chance(0, 0.6f)) * 360 / clumps * degrees, wide = b.Chance(0.19f, 0.25f);
    b.Ball({lean + std::sin(around) * high * 0.27f, high * b.Chance(0.52f, 0.7f), std::cos(around) * high * 0.27f},
           Vector3{wide, wide * 0.8f, wide} * high, 8);
  }
  Grown(b, first, high * 0.035f, 0.55f);
}

// Five skirts of needles, each narrower than the one below. For a height of 5 the lowest starts at
// 0.7 with radius 1.35, and the top one starts at 3.58 and ends at 4.88. A skirt is 0.26 of the
// height tall but the next begins 0.144 further up, so they overlap and hide the gaps.
void Fir(Builder& b, float high) {
  b.Paint("#4f3b2b").Cone({0, -0.1f, 0}, {0, high * 0.3f, 0}, high * 0.035f, 6, high * 0.025f);
  constexpr int storeys = 5;
  for (int i = 0; i < storeys; ++i) {
    float part = static_cast<float>(i) / storeys, y = high * (0.14f + 0.72f * part),
          wide = high * 0.25f * (1.08f - part);
    size_t first = b.mesh->vertices.size();
    b.Paint("#3d6650").Tube({{{0, y, 0}, {wide, wide}},
                             {{0, y + high * 0.1f, 0}, {wide * 0.5f, wide * 0.5f}},
                             {{0, y + high * 0.26f, 0}, {0, 0}}},
                            {0, 0, 1}, 9);
    // Called once for each storey rather than once for the tree, so every skirt goes from a dark
    // hem to a light tip and the storeys stand out from one another.
    Grown(b, first, wide * 0.2f, 0.6f);
  }
}

// Shapes a ball into a stone, then splits its shared corners so that each face is shaded flat. Its
// middle lies only a quarter of the size above the ground, so the underside is sunk in.
void Rock(Builder& b, float size, const char* color) {
  size_t first = b.mesh->vertices.size(), start = b.mesh->triangles.size();
  b.Paint(color).Ball({0, size * 0.25f, 0}, {size, size * b.Chance(0.6f, 0.9f), size * b.Chance(0.7f, 1)}, 7);
  // Has to come before the split: while faces still share corners they move as one. With a normal
  // for each face, the corners would be pushed different ways and the stone would tear open at its
  // edges.
  Grown(b, first, size * 0.22f, 0.6f);
  // Broken stone has edges: every face gets corners of its own.
  auto& mesh = *b.mesh;
  // Collected apart from the mesh, because the old vertices are still being read through the
  // triangle indices until the loop is done.
  std::vector<engine::Mesh::Vertex> corners;
  for (size_t i = start; i < mesh.triangles.size(); i += 3) {
    auto at = [&](size_t n) { return mesh.vertices[mesh.triangles[i + n]]; };
    Vector3 normal = Cross(at(1).position - at(0).position, at(2).position - at(0).position).normalized();
    for (size_t n = 0; n < 3; ++n) corners.push_back(at(n)), corners.back().normal = normal;
  }
  // Drops the shared corners and puts the separate ones in their place. This holds because nothing
  // before first or start belongs to the stone, so no earlier triangle points at the vertices
  // removed.
  mesh.vertices.resize(first);
  mesh.vertices.insert(mesh.vertices.end(), corners.begin(), corners.end());
  // The new corners lie in triangle order, so the indices simply count up. With first 100 and
  // start 300, index entry 304 becomes 104.
  for (size_t i = start; i < mesh.triangles.size(); ++i) mesh.triangles[i] = static_cast<uint32_t>(first + i - start);
}

void Reed(Builder& b) {
  b.Paint("#4f7a3a");
  for (int i = 0; i < 5; ++i) {
    float x = b.Chance(-0.3f, 0.3f), z = b.Chance(-0.3f, 0.3f);
    // The tip lies 1.5 times as far from the middle as the foot, so the stalks fan outwards.
    b.Cone({x, 0, z}, {x * 1.5f, b.Chance(0.7f, 1.3f), z * 1.5f}, 0.05f, 4);
  }
}

void Column(Builder& b, float high, const char* color) {
  b.Paint(color).Box({0, 0.15f, 0}, {1.1f, 0.3f, 1.1f}).Box({0, high + 0.12f, 0}, {1, 0.24f, 1});
  size_t first = b.mesh->vertices.size();
  // The shaft gets rings along its length instead of just two ends, since Grown can only shade
  // where there are vertices. Its radius narrows from about 0.4 towards 0.34.
  std::vector<Builder::Ring> rings;
  for (float y = 0.3f; y < high + 1; y += 1.2f) {
    float wide = 0.4f - 0.06f * std::min(y / high, 1.f);
    rings.push_back({{0, std::min(y, high), 0}, {wide, wide}});
    if (y >= high) break;
  }
  b.Tube(rings, {0, 0, 1}, 10);
  // An unevenness of 0 moves nothing, so this call only shades. Base and capital were added before
  // first and keep their plain colour.
  Grown(b, first, 0, 0.7f);
}

static void Lamp(Builder& b) {
  b.Paint("#2f3b3a").Cone({0, 0, 0}, {0, 2.5f, 0}, 0.07f, 6, 0.05f).Box({0, 2.5f, 0}, {0.34f, 0.06f, 0.34f});
  b.Paint("#ffd98a").Box({0, 2.72f, 0}, {0.24f, 0.36f, 0.24f});
  b.Paint("#2f3b3a").Cone({0, 2.92f, 0}, {0, 3.12f, 0}, 0.24f, 4);
}

void Barrel(Builder& b) {
  b.Paint("#8a6238").Tube(
      {{{0, 0, 0}, {0.28f, 0.28f}}, {{0, 0.42f, 0}, {0.35f, 0.35f}}, {{0, 0.85f, 0}, {0.28f, 0.28f}}});
  // The hoops must be a little wider than the wood behind them or they would vanish into it: at
  // height 0.2 the barrel's radius is about 0.313 and the hoop's is 0.33.
  b.Paint("#4a4f52").Tube({{{0, 0.2f, 0}, {0.33f, 0.33f}}, {{0, 0.26f, 0}, {0.335f, 0.335f}}});
  b.Tube({{{0, 0.6f, 0}, {0.335f, 0.335f}}, {{0, 0.66f, 0}, {0.33f, 0.33f}}});
}

void Crates(Builder& b) {
  b.Paint("#8a6d4b").Box({0, 0.45f, 0}, {0.9f, 0.9f, 0.9f}).Box({1, 0.35f, 0.2f}, {0.7f, 0.7f, 0.7f});
  b.Paint("#a08058").Box({0.3f, 1.2f, 0}, {0.6f, 0.6f, 0.6f});
}

static void Boat(Builder& b) {
  // The hull is a tube lying along z, so it is given the y axis as its direction across, where the
  // upright tubes here that name one use z. The two radii of a ring are half the width and half
  // the height.
  b.Paint("#7b5a3a").Tube({{{0, 0.2f, -2}, {0.3f, 0.3f}},
                           {{0, 0.1f, -0.8f}, {0.8f, 0.45f}},
                           {{0, 0.1f, 0.8f}, {0.8f, 0.45f}},
                           {{0, 0.4f, 2.2f}, {0.05f, 0.2f}}},
                          {0, 1, 0}, 8);
  b.Paint("#c9a15a").Box({0, 0.5f, 0}, {1.5f, 0.08f, 2.6f}).Cone({0, 0.5f, 0.2f}, {0, 3.6f, 0.2f}, 0.06f, 6, 0.04f);
  b.Paint("#f4efe0")
      .Flat({{0, 0.9f, 0.3f}, {0, 3.4f, 0.3f}, {0, 1, 1.9f}}, true)
      .Flat({{0, 0.9f, 0.1f}, {0, 3.2f, 0.1f}, {0, 1, -1.3f}}, true);
}

// The bow points to +z. Each of the three masts carries two sails hung from yards, and a pennant
// that trails towards the stern.
void Ship(Builder& b) {
  b.Paint("#6b4a30").Tube({{{0, 1.6f, -9}, {1.2f, 1.4f}},
                           {{0, 0.9f, -6}, {2.4f, 1.7f}},
                           {{0, 0.7f, 3}, {2.5f, 1.6f}},
                           {{0, 1.9f, 9}, {0.1f, 0.6f}}},
                          {0, 1, 0}, 10);
  b.Paint("#c9a15a").Box({0, 2.2f, -1}, {4, 0.16f, 13}).Box({0, 3, -7.4f}, {3.4f, 1.4f, 3});
  b.Cone({0, 2.6f, 8}, {0, 4.4f, 12.5f}, 0.14f, 6, 0.08f);
  for (auto [z, high] : {std::pair(-4.5f, 13.f), {0.5f, 15.5f}, {5.f, 12.5f}}) {
    b.Paint("#5a4230").Cone({0, 2, z}, {0, high, z}, 0.2f, 6, 0.1f);
    for (float part : {0.42f, 0.72f}) {
      // For the middle mast, 15.5 high, the lower sail spans 6.51 to 10.23 and the upper one 11.16
      // to 14.88. The upper is also narrower, 2.25 to each side against 2.73.
      float y = high * part, wide = 3.4f - part * 1.6f, tall = high * 0.24f;
      b.Paint("#5a4230").Cone({-wide - 0.2f, y + tall, z}, {wide + 0.2f, y + tall, z}, 0.08f, 5, 0.08f);
      auto sail = [&](float ahead, float facing) {
        b.Sheet(4, 4, [=](float row, float column) {
          // Half a sine wave from the lower edge to the upper: nothing at either edge, 0.9 forward
          // in the middle, so the cloth still meets its yard.
          float belly = std::sin(row * 180 * degrees) * 0.9f;
          return Builder::Point{{std::lerp(-wide, wide, column), y + tall * row, ahead + belly}, {0, 0.7f, facing}};
        });
      };
      // The same cloth is laid twice, with normals leaning to +z and to -z, so that each side has
      // its own lighting. The 0.02 between them keeps the sheets from lying in one plane.
      b.Paint("#efe6d0"), sail(z + 0.15f, 0.6f), sail(z + 0.13f, -0.6f);
    }
    b.Paint("#b0432c").Flat({{0, high, z}, {0, high + 0.9f, z}, {0, high + 0.45f, z - 2}}, true);
  }
}

// The tower starts at height 4, inside a rock that reaches about 6, so its foot stays covered even
// where Grown sinks the rock by the full 1.2.
void Lighthouse(Builder& b) {
  size_t first = b.mesh->vertices.size();
  b.Paint("#7f8a78").Ball({}, {15, 6, 11}, 14);
  Grown(b, first, 1.2f, 0.6f);
  for (int i = 0; i < 5; ++i) {
    // Each of the five bands ends at the radius the next begins with, 2.4 to 2.18, then 2.18 to
    // 1.96 and so on, so the tower has no ledges. The last ends at 20, where the gallery begins.
    float low = 4.f + static_cast<float>(i) * 3.2f, wide = 2.4f - static_cast<float>(i) * 0.22f;
    b.Paint(i % 2 ? "#b0432c" : "#f0e8d8").Cone({0, low, 0}, {0, low + 3.2f, 0}, wide, 12, wide - 0.22f);
  }
  b.Paint("#3a4244").Cone({0, 20, 0}, {0, 20.4f, 0}, 2, 12, 2).Cone({0, 22.6f, 0}, {0, 24.4f, 0}, 1.6f, 12);
  // Colour parts above 1 are brighter than a hex string can name, which is why the light is given
  // as a Color. The other burning or glowing props do the same.
  b.Paint(Color{2.4f, 2, 1.2f, 1}).Cone({0, 20.4f, 0}, {0, 22.6f, 0}, 1, 10, 1);
}

// Built around the origin with the axle along z, so a turn about z, such as MillTurn makes, spins
// the wings in place.
void MillWings(Builder& b, float reach) {
  b.Paint("#5a3f2a").Cone({0, 0, reach * 0.16f}, {0, 0, reach * -0.06f}, reach * 0.05f, 10, reach * 0.04f);
  for (int i = 0; i < 4; ++i) {
    b.At({0, 0, reach * -0.04f}, {0, 0, 90 * static_cast<float>(i)});
    b.Paint("#6b4f35").Box({0, reach / 2, 0}, {reach * 0.026f, reach, reach * 0.02f});
    // Seven slats, from 0.2 to 0.98 of the reach. Their thickness is fixed, while their length and
    // spacing follow the reach.
    for (float part = 0.2f; part < 1; part += 0.13f)
      b.Box({reach * 0.095f, reach * part, 0}, {reach * 0.19f, 0.1f, 0.08f});
    b.Paint("#b8402c").Flat({{reach * 0.02f, reach * 0.17f, -0.06f},
                             {reach * 0.02f, reach * 0.96f, -0.06f},
                             {reach * 0.18f, reach * 0.96f, -0.2f},
                             {reach * 0.18f, reach * 0.17f, -0.2f}},
                            true);
  }
  // Without this, whatever is built next would stand at the last wing's place and angle.
  b.At({});
}

// One full turn about z in nine keys, 45 degrees apart. Blending between turns normally takes the
// shortest way, and 0 and 360 degrees are the same position, so keys at the two ends alone would
// give no movement. With 4 seconds, key 2 falls at 1 second and 90 degrees. The last key matches
// the first, so the track can repeat without a jump.
AnimationClip::Track MillTurn(std::string wings, float seconds) {
  AnimationClip::Track track{std::move(wings)};
  constexpr int steps = 8;
  for (int i = 0; i <= steps; ++i) {
    float part = static_cast<float>(i) / steps;
    track.times.push_back(part * seconds), track.turns.push_back(Quaternion::Euler(0, 0, part * 360));
  }
  return track;
}

// Here the wings are part of the body and stand still at a slant of 25 degrees. The axle starts
// inside the tower, whose radius at that height is about 1.55, so no gap shows.
static void Windmill(Builder& b) {
  b.Paint("#efe3c4")
      .Cone({0, 0, 0}, {0, 7, 0}, 2.4f, 10, 1.5f)
      .Paint("#8a3b22")
      .Cone({0, 7, 0}, {0, 8.8f, 0}, 1.8f, 10);
  b.Paint("#5a3f2a").Box({0, 1.1f, -2.3f}, {1.1f, 2.2f, 0.3f}).Cone({0, 6.6f, -1}, {0, 6.6f, -2.4f}, 0.16f, 6, 0.14f);
  for (int i = 0; i < 4; ++i) {
    b.At({0, 6.6f, -2.3f}, {0, 0, 25.f + 90 * static_cast<float>(i)});
    b.Paint("#7b5a3a")
        .Box({0, 2.2f, 0}, {0.12f, 4.4f, 0.1f})
        .Paint("#f4efe0")
        .Box({0.5f, 2.6f, 0}, {0.8f, 3.2f, 0.04f});
  }
  b.At({});
}

/// A ring of stone with two horns; the light between them is added by whoever shows it.
static void Portal(Builder& b, const char* stone, const char* gem) {
  b.Paint(stone).Cone({0, 0, 0}, {0, 0.14f, 0}, 1.6f, 18, 1.5f).Cone({0, 0.14f, 0}, {0, 0.26f, 0}, 1.25f, 18, 1.15f);
  for (float side : {-1.f, 1.f}) {
    b.Paint(stone).Tube({{{side * 1.05f, 0.1f, 0}, {0.26f, 0.26f}},
                         {{side * 1.3f, 1.1f, 0}, {0.22f, 0.22f}},
                         {{side * 1.15f, 2.1f, 0}, {0.17f, 0.17f}},
                         {{side * 0.62f, 2.85f, 0}, {0.06f, 0.06f}}},
                        {0, 0, 1}, 8);
    // The horn's radius is 0.22 here, so a gem centred 0.2 to the front shows about 0.08 of itself
    // beyond the stone.
    b.Paint(gem).Ball({side * 1.3f, 1.1f, -0.2f}, {0.12f, 0.16f, 0.1f}, 6);
  }
}

// The map is made on the first call and kept, so references into it stay good. Recipes run only
// when someone calls them, not while the map is being filled. Names must differ: of two equal ones
// the map would keep the first and silently drop the second.
const std::map<std::string, Thing>& Things() {
  static const std::map<std::string, Thing> things{
      {"lamp", Lamp},
      {"barrel", Barrel},
      {"boat", Boat},
      {"windmill", Windmill},
      {"fir_tree", [](Builder& b) { Fir(b, 5); }},
      {"fence",
       [](Builder& b) {
         b.Paint("#8a6d4b");
         for (float x : {-1.5f, 0.f, 1.5f}) b.Box({x, 0.5f, 0}, {0.14f, 1, 0.14f});
         b.Box({0, 0.78f, 0}, {3.2f, 0.1f, 0.08f}).Box({0, 0.42f, 0}, {3.2f, 0.1f, 0.08f});
       }},
      // what the collection book tells of
      {"old_lantern",
       [](Builder& b) {
         b.Paint("#8a6a3a")
             .Cone({0, 0, 0}, {0, 0.12f, 0}, 0.42f, 8, 0.36f)
             .Cone({0, 0.95f, 0}, {0, 1.3f, 0}, 0.44f, 8, 0.1f);
         for (int i = 0; i < 8; ++i) {
           float around = static_cast<float>(i) * 45 * degrees;
           // The bars run from 0.1 to 1.0, and so reach slightly into both the foot, which ends at
           // 0.12, and the cap, which begins at 0.95.
           Vector3 at{std::sin(around) * 0.36f, 0.1f, std::cos(around) * 0.36f};
           b.Cone(at, at + Vector3{0, 0.9f, 0}, 0.03f, 5, 0.03f);
         }
         b.Paint(Color{2, 1.3f, 0.5f, 1}).Ball({0, 0.5f, 0}, {0.24f, 0.34f, 0.24f}, 10);
         b.Paint("#c8a76b").Tube(
             {{{-0.2f, 1.3f, 0}, {0.03f, 0.03f}}, {{0, 1.52f, 0}, {0.03f, 0.03f}}, {{0.2f, 1.3f, 0}, {0.03f, 0.03f}}});
       }},
      {"compass",
       [](Builder& b) {
         b.Paint("#c8963c").Cone({0, 0, 0}, {0, 0.2f, 0}, 1, 20, 0.94f);
         b.Paint("#f4efe0").Cone({0, 0.2f, 0}, {0, 0.23f, 0}, 0.8f, 20, 0.8f);
         // The needle's halves share one short edge and point opposite ways. They lie at 0.27,
         // clear of the dial's face at 0.23.
         b.Paint("#c8352c").Flat({{-0.12f, 0.27f, 0}, {0.3f, 0.27f, 0.62f}, {0.12f, 0.27f, -0.06f}}, true);
         b.Paint("#35506e").Flat({{-0.12f, 0.27f, 0}, {-0.3f, 0.27f, -0.62f}, {0.12f, 0.27f, -0.06f}}, true);
         b.Paint("#8a6a3a")
             .Ball({0, 0.28f, 0}, {0.09f, 0.07f, 0.09f}, 8)
             .Ball({0, 0.12f, 1.1f}, {0.16f, 0.08f, 0.16f}, 8);
       }},
      {"shell",
       [](Builder& b) {
         for (int i = 0; i < 26; ++i) {  // rounder and rounder, the way it grew
           // Over 26 balls the spiral makes two and a half turns, 36 degrees a step, while it
           // sinks from 1.5 to 0.45, moves out to 0.55 and swells from 0.1 to 0.5. The square
           // keeps the early balls small.
           float t = static_cast<float>(i) / 25, around = t * 900 * degrees, away = 0.55f * t,
                 wide = 0.1f + 0.4f * t * t;
           b.Paint(i % 3 ? "#f0b8a0" : "#c8705a");
           b.Ball({std::sin(around) * away, 1.5f - t * 1.05f, std::cos(around) * away}, {wide, wide, wide}, 9);
         }
       }},
      {"first_lighthouse",
       [](Builder& b) {
         b.Paint("#8f9a90")
             .Cone({0, 0, 0}, {0, 1.6f, 0}, 1.1f, 12, 0.95f)
             .Paint("#a8523c")
             .Cone({0, 1.6f, 0}, {0, 2.6f, 0}, 0.95f, 12, 0.84f);
         b.Paint("#8f9a90")
             .Cone({0.1f, 2.6f, 0}, {0.3f, 3.3f, 0}, 0.7f, 7, 0.3f)
             .Paint("#2f3b3a")
             .Box({0, 0.5f, -1}, {0.5f, 1, 0.3f});
         for (int i = 0; i < 9; ++i) {
           // Nine steps 40 degrees apart go once round the tower, each 0.22 higher than the last.
           float around = static_cast<float>(i) * 40 * degrees;
           b.Paint("#7f8a80").Box(
               {std::sin(around) * 1.5f, 0.1f + 0.22f * static_cast<float>(i), std::cos(around) * 1.5f},
               {0.7f, 0.2f, 0.7f});
         }
       }},
      {"tide_court",
       [](Builder& b) {
         b.Paint("#3f9aa0")
             .Cone({0, 0, 0}, {0, 0.1f, 0}, 2.6f, 20, 2.6f)
             .Paint("#a8bcb4")
             .Cone({0, 0, 0}, {0, 0.2f, 0}, 1.3f, 16, 1.2f);
         for (int i = 0; i < 7; ++i) {
           // Seven times 51 is 357, near enough to a full circle. The columns with i 1 and 4 are
           // the short ones.
           float around = (static_cast<float>(i) * 51 + 20) * degrees, high = i % 3 == 1 ? 1 : 2.4f;
           Vector3 at{std::sin(around) * 2.2f, 0, std::cos(around) * 2.2f};
           b.Cone(at, at + Vector3{0, high, 0}, 0.24f, 8, 0.2f).Box(at + Vector3{0, high, 0}, {0.6f, 0.16f, 0.6f});
         }
       }},
      {"gateway",
       [](Builder& b) {
         b.Paint("#5f6a6c")
             .Box({-2.4f, 2.2f, 0}, {1, 4.4f, 1})
             .Box({2.4f, 2.2f, 0}, {1, 4.4f, 1})
             .Box({0, 4.8f, 0}, {6.4f, 0.9f, 1.2f});
         b.Paint("#c8a76b").Ball({0, 4.8f, -0.62f}, {0.4f, 0.4f, 0.1f}, 10);
       }},
      {"gate",  // of bars that end in points
       [](Builder& b) {
         b.Paint("#5a4a3a");
         for (float high : {0.5f, 1.25f, 2.f}) b.Box({0, high, 0}, {2.4f, 0.16f, 0.18f});
         for (int i = -3; i <= 3; ++i) {
           float x = static_cast<float>(i) * 0.36f;
           b.Paint("#6a5844").Box({x, 1.35f, 0}, {0.16f, 2.4f, 0.12f});
           // Points close both ends of the bar, the lower one touching the ground and the upper
           // one ending at 2.8, the height of the gate's box in SolidParts.
           b.Paint("#8a8f88").Cone({x, 0.16f, 0}, {x, 0, 0}, 0.08f, 4).Cone({x, 2.5f, 0}, {x, 2.8f, 0}, 0.09f, 4);
         }
         b.Paint("#c8a76b").Ball({0, 1.6f, -0.12f}, {0.24f, 0.24f, 0.06f}, 10);  // the watchman's sign
       }},
      {"banner",
       [](Builder& b) {
         b.Paint("#6b4f35").Cone({0, 0, 0}, {0, 4, 0}, 0.06f, 6, 0.05f).Box({0, 3.8f, 0}, {1.4f, 0.06f, 0.06f});
         b.Paint("#b0432c").Flat({{-0.6f, 1.6f, 0}, {-0.6f, 3.75f, 0}, {0.6f, 3.75f, 0}, {0.6f, 1.6f, 0}, {0, 1.1f, 0}},
                                 true);
         b.Paint("#ffd36b").Ball({0, 2.7f, 0}, {0.25f, 0.25f, 0.03f}, 8);
       }},
      {"meadow_hay",
       [](Builder& b) {
         // These stacks stand at their places in the meadow, not around the origin. SolidParts
         // repeats the same three places, so move both together.
         for (Vector3 at : {Vector3{3, 0, 34}, {5.4f, 0, 35.4f}, {4.4f, 0, 32}}) {
           size_t first = b.mesh->vertices.size();
           b.Stand(at).Paint("#cfae5a").Tube({{{0, 0, 0}, {0.9f, 0.9f}},
                                              {{0, 0.5f, 0}, {1.06f, 1.06f}},
                                              {{0, 1.1f, 0}, {0.98f, 0.98f}},
                                              {{0, 1.7f, 0}, {0.6f, 0.6f}},
                                              {{0, 2.05f, 0}, {0.1f, 0.1f}}},
                                             {0, 0, 1}, 14);
           // Before the pole is added, so that stays straight, and once for each stack, so the
           // shading spans just that one.
           Grown(b, first, 0.12f, 0.62f);
           b.Paint("#7b5a3a").Cone({0, 1.6f, 0}, {0.04f, 2.5f, 0}, 0.05f, 5, 0.04f);
         }
         b.Stand({});
       }},
      {"stall",
       [](Builder& b) {
         b.Stand({}, 180);
         // Looked up when the stall is built, by which time the map is complete. The name has to
         // stay in the map, since at() throws if it is missing.
         Things().at("merchant")(b);
         b.Stand({2, 0, 0});
         Barrel(b);
         b.Stand({});
       }},
      {"door",
       [](Builder& b) {
         b.Paint("#7b5a3a")
             .Box({0, 1.4f, 0}, {2.2f, 2.8f, 0.2f})
             .Paint("#c8a76b")
             .Ball({0.8f, 1.3f, -0.14f}, {0.09f, 0.09f, 0.09f}, 6);
       }},
      {"door_iron",
       [](Builder& b) {
         b.Paint("#4a5457");
         for (int i = -4; i <= 4; ++i) b.Box({static_cast<float>(i) * 0.26f, 1.4f, 0}, {0.09f, 2.8f, 0.09f});
         b.Box({0, 0.6f, 0}, {2.3f, 0.14f, 0.14f}).Box({0, 2.2f, 0}, {2.3f, 0.14f, 0.14f});
       }},
      {"wall",
       [](Builder& b) {
         constexpr int courses = 5;
         for (int i = 0; i < courses; ++i) {  // stone upon stone, every second course by half a stone further
           float y = 0.28f + static_cast<float>(i) * 0.54f;
           // Even courses have four stones with joints at -0.7, 0 and 0.7; odd ones have three
           // wider stones with joints at -0.42 and 0.42. So no joint lies above another.
           for (float x = i % 2 ? -0.84f : -1.05f; x < 1.3f; x += i % 2 ? 0.84f : 0.7f) {
             float shade = b.Chance(0.85f, 1.1f);
             b.Paint(Color{0.49f * shade, 0.53f * shade, 0.5f * shade})
                 .Box({x, y, b.Chance(-0.04f, 0.04f)}, {i % 2 ? 0.8f : 0.66f, 0.5f, 0.56f});
           }
         }
       }},
      {"rock", [](Builder& b) { Rock(b, 1.1f); }},
      {"ore",
       [](Builder& b) {
         Rock(b, 0.8f, "#6f7678");
         // The nuggets come after Rock has finished its corners, so they stay smooth and keep
         // their full colour.
         b.Paint("#ffc93c");
         for (int i = 0; i < 7; ++i)
           b.Ball({b.Chance(-0.5f, 0.5f), b.Chance(0.3f, 0.7f), b.Chance(-0.5f, 0.5f)}, {0.14f, 0.12f, 0.14f}, 5);
       }},
      {"pot",
       [](Builder& b) {
         b.Paint("#b8704a").Tube({{{0, 0, 0}, {0.2f, 0.2f}},
                                  {{0, 0.3f, 0}, {0.36f, 0.36f}},
                                  {{0, 0.55f, 0}, {0.2f, 0.2f}},
                                  {{0, 0.65f, 0}, {0.26f, 0.26f}}});
         // The pot is widest, 0.36, at height 0.3, where the band is about 0.3625: just enough to
         // show.
         b.Paint("#e8dcc0").Tube({{{0, 0.26f, 0}, {0.36f, 0.36f}}, {{0, 0.34f, 0}, {0.365f, 0.365f}}});
       }},
      {"stone", [](Builder& b) { Rock(b, 0.5f); }},
      {"grave",
       [](Builder& b) {
         b.Paint("#8a928e")
             .Box({0, 0.5f, 0}, {0.8f, 1, 0.2f})
             .Ball({0, 1, 0}, {0.4f, 0.3f, 0.1f}, 10)
             .Paint("#5a4a38")
             .Box({0, 0.06f, -0.8f}, {0.9f, 0.12f, 1.5f});
       }},
      {"bones",
       [](Builder& b) {
         b.Paint("#e8e2d0").Ball({0, 0.18f, 0}, {0.2f, 0.18f, 0.22f}, 8);
         for (int i = 0; i < 5; ++i)
           b.Cone({b.Chance(-0.6f, 0.6f), 0.05f, b.Chance(-0.5f, 0.5f)},
                  {b.Chance(-0.6f, 0.6f), 0.07f, b.Chance(-0.5f, 0.5f)}, 0.04f, 5, 0.04f);
       }},
      {"bell",
       [](Builder& b) {
         b.Paint("#6b4f35")
             .Box({-0.8f, 1.3f, 0}, {0.16f, 2.6f, 0.16f})
             .Box({0.8f, 1.3f, 0}, {0.16f, 2.6f, 0.16f})
             .Box({0, 2.6f, 0}, {2, 0.16f, 0.2f})
             .Paint("#d8a94b")
             .Cone({0, 1.4f, 0}, {0, 2.3f, 0}, 0.5f, 12, 0.2f);
       }},
      {"lever",
       [](Builder& b) {
         b.Paint("#68716d")
             .Box({0, 0.2f, 0}, {0.6f, 0.4f, 0.6f})
             .Paint("#7b5a3a")
             .Cone({0, 0.3f, 0}, {0.3f, 1.2f, 0}, 0.06f, 6, 0.05f)
             .Paint("#b0432c")
             .Ball({0.3f, 1.25f, 0}, {0.1f, 0.1f, 0.1f}, 8);
       }},
      {"shrine",
       [](Builder& b) {
         b.Paint("#9aa39c")
             .Cone({0, 0, 0}, {0, 0.5f, 0}, 1.1f, 8, 0.9f)
             .Cone({0, 0.5f, 0}, {0, 2, 0}, 0.3f, 8, 0.22f)
             .Paint("#8fd8ff")
             .Ball({0, 2.3f, 0}, {0.26f, 0.36f, 0.26f}, 8);
       }},
      {"magic_box",
       [](Builder& b) {
         b.Paint("#4a2f6a").Box({0, 0.5f, 0}, {1.1f, 0.9f, 1.1f}).Paint("#ffd36b");
         for (float x : {-0.55f, 0.55f}) {
           for (float z : {-0.55f, 0.55f}) b.Box({x, 0.5f, z}, {0.12f, 1, 0.12f});
         }
         b.Paint("#f4efe0").Ball({0, 1.15f, 0}, {0.4f, 0.32f, 0.4f}, 12);  // its eye
         for (float z : {-0.36f, 0.36f}) b.Paint("#c08bff").Ball({0, 1.18f, z}, {0.16f, 0.18f, 0.08f}, 10);
       }},
      {"merchant",
       [](Builder& b) {
         b.Paint("#7b5a3a").Box({0, 0.5f, 0}, {2.6f, 1, 0.8f}).Paint("#9a7450").Box({0, 1.02f, 0}, {2.8f, 0.08f, 1});
         for (float x : {-1.3f, 1.3f}) {
           b.Paint("#5f4733")
               .Cone({x, 0, -0.5f}, {x, 2.2f, -0.5f}, 0.06f, 6, 0.05f)
               .Cone({x, 0, 1.2f}, {x, 2.7f, 1.2f}, 0.06f, 6, 0.05f);
         }
         for (int i = 0; i < 8; ++i) {  // a striped roof, with a fringe
           // Eight stripes of 0.375 cover -1.5 to 1.5 exactly. The roof falls from 2.75 at the
           // back to 2.15 over the counter, and each stripe's fringe hangs from that front edge.
           float x = -1.5f + 0.375f * static_cast<float>(i), next = x + 0.375f;
           b.Paint(i % 2 ? "#f4efe0" : "#b8382c")
               .Flat({{x, 2.15f, -0.9f}, {x, 2.75f, 1.4f}, {next, 2.75f, 1.4f}, {next, 2.15f, -0.9f}}, true);
           b.Flat({{x, 2.15f, -0.9f}, {next, 2.15f, -0.9f}, {(x + next) / 2, 1.92f, -0.92f}}, true);
         }
         const char* wares[] = {"#c8352c", "#7fe3a0", "#8fd8ff", "#ffd36b", "#b08aff"};
         for (int i = 0; i < 7; ++i) {  // flasks
           // The counter's top is at 1.06, so the flasks stand on it, in two staggered rows. The
           // row ends at 0.75, leaving room for the lamp hanging at 1.1.
           Vector3 at{-1.05f + 0.3f * static_cast<float>(i), 1.06f, i % 2 ? -0.12f : 0.14f};
           b.Paint(wares[i % 5])
               .Ball(at + Vector3{0, 0.1f, 0}, {0.09f, 0.1f, 0.09f}, 8)
               .Cone(at + Vector3{0, 0.18f, 0}, at + Vector3{0, 0.3f, 0}, 0.035f, 6, 0.03f);
         }
         b.Paint("#3a3834")
             .Cone({1.1f, 1.95f, -0.75f}, {1.1f, 2.15f, -0.75f}, 0.015f, 4, 0.015f)
             .Paint(Color{2.2f, 1.6f, 0.8f, 1})
             .Ball({1.1f, 1.82f, -0.75f}, {0.11f, 0.14f, 0.11f}, 8);
       }},
      {"gull_statue",
       [](Builder& b) {
         b.Paint("#9aa39c")
             .Box({0, 0.6f, 0}, {0.9f, 1.2f, 0.9f})
             .Ball({0, 1.7f, 0}, {0.35f, 0.4f, 0.6f}, 8)
             .Ball({0, 2.2f, 0.3f}, {0.22f, 0.22f, 0.24f}, 8)
             .Cone({0, 2.2f, 0.5f}, {0, 2.15f, 0.85f}, 0.08f, 5);
       }},
      {"firebar",  // four arms, as long as they burn
       [](Builder& b) {
         b.Paint("#4a4f52")
             .Cone({0, 0, 0}, {0, 0.3f, 0}, 0.6f, 10, 0.45f)
             .Cone({0, 0.3f, 0}, {0, 1, 0}, 0.24f, 8, 0.2f);
         b.Paint(Color{2.2f, 1.1f, 0.35f, 1}).Ball({0, 1.1f, 0}, {0.3f, 0.3f, 0.3f}, 10);
         for (Vector3 way : {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}}) {
           b.Paint("#3a3430").Cone(Vector3{0, 0.8f, 0}, Vector3{0, 0.8f, 0} + way * 4, 0.05f, 5, 0.05f);
           // Six fires on each arm, at 0.8, 1.44 and so on to 4, the arm's end. The limit of 4.1
           // leaves room for rounding in the sum, which might otherwise lose the last one.
           for (float away = 0.8f; away < 4.1f; away += 0.64f) {
             b.Paint(Color{2, 0.6f + away * 0.1f, 0.25f, 1})
                 .Ball(Vector3{0, 0.8f, 0} + way * away, {0.2f, 0.2f, 0.2f}, 8);
           }
         }
       }},
      {"swamp",
       [](Builder& b) {
         b.Paint("#3f5230")
             .Cone({0, 0.01f, 0}, {0, 0.05f, 0}, 3, 22, 2.9f)
             .Paint("#242f1c")
             .Cone({0.3f, 0.04f, 0.2f}, {0.3f, 0.07f, 0.2f}, 2.2f, 18, 2.1f);
         for (int i = 0; i < 12; ++i) {
           // An even 30 degrees for each blob with a random distance spreads them over the whole
           // pool without their forming a ring.
           float around = static_cast<float>(i) * 30 * degrees, away = b.Chance(0.8f, 2.6f),
                 size = b.Chance(0.1f, 0.28f);
           b.Paint(i % 3 ? "#8aa84a" : "#6a8a3a")
               .Ball({std::sin(around) * away, 0.07f, std::cos(around) * away}, {size, size * 0.6f, size}, 8);
         }
         for (int i = 0; i < 7; ++i) {
           float around = static_cast<float>(i) * 51 * degrees;
           // Reed always plants around its own origin, so the builder is moved to the rim for each
           // clump.
           b.Stand({std::sin(around) * 2.8f, 0, std::cos(around) * 2.8f});
           Reed(b);
         }
         b.Stand({});
       }},
      {"portal_blue", [](Builder& b) { Portal(b, "#6a7f9a", "#bfe8ff"); }},
      {"portal_red", [](Builder& b) { Portal(b, "#8a6a60", "#ffd8a0"); }},
  };
  return things;
}

// Boxes that stand in for a thing when something bumps into it, in the thing's own coordinates.
// The numbers are aside, wide, high, deep and, where given, ahead. A name without an entry gives
// an empty list, so such a thing blocks nobody. The gateway has a box for each pillar, which
// leaves the way between them open.
std::vector<Solid> SolidParts(const std::string& thing) {
  static const std::map<std::string, std::vector<Solid>> parts{
      {"lamp", {{0, 0.4f, 3, 0.4f}}},
      {"barrel", {{0, 0.7f, 0.9f, 0.7f}}},
      {"boat", {{0, 2, 2, 2}}},
      {"windmill", {{0, 4.4f, 7, 4.4f}}},
      {"fence", {{0, 3.2f, 1, 0.3f}}},
      {"fir_tree", {{0, 0.6f, 4, 0.6f}}},
      {"meadow_hay", {{3, 1.6f, 2, 1.6f, 34}, {5.4f, 1.6f, 2, 1.6f, 35.4f}, {4.4f, 1.6f, 2, 1.6f, 32}}},
      {"stall", {{0, 2, 2, 1.2f}, {2, 0.7f, 0.9f, 0.7f}}},
      {"gull_statue", {{0, 1, 2, 1}}},
      {"banner", {{0, 0.3f, 4, 0.3f}}},
      {"gateway", {{-2.4f, 1, 4.4f, 1}, {2.4f, 1, 4.4f, 1}}},
      {"gate", {{0, 2.5f, 2.8f, 0.5f}}},
      {"wall", {{0, 2.5f, 2.8f, 0.6f}}},
      {"door", {{0, 2.5f, 2.8f, 0.5f}}},
      {"door_iron", {{0, 2.5f, 2.8f, 0.5f}}},
  };
  auto found = parts.find(thing);
  return found == parts.end() ? std::vector<Solid>() : found->second;
}

// The place goes on the object and the collider is centred on it, so turn swings the box about its
// own middle. The size is the full extent, not half of it.
std::string Barrier(Vector3 middle, Vector3 size, float turn) {
  return fmt::format(
      "<object name=\"wall\" layer=\"{}\" at=\"{} {} {}\" turn=\"0 {} 0\"><Collider box=\"0 0 0 {} {} {}\"/></object>",
      KestroLayerMask::WALL, middle.x, middle.y, middle.z, turn, size.x, size.y, size.z);
}

std::string BarriersOf(const std::string& thing) {
  std::string all;
  for (auto [aside, wide, high, deep, ahead] : SolidParts(thing)) {
    // SolidParts counts height from the ground but Barrier wants the middle, hence the half: a
    // barrel 0.9 high gets its middle at 0.45. The text still uses the thing's own coordinates, so
    // it belongs wherever the thing itself is placed.
    all += Barrier({aside, high / 2, ahead}, {wide, high, deep});
  }
  return all;
}

}  // namespace localworld
