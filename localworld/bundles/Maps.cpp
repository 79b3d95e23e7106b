#include "core/KestroLayerMask.h"
#include "engine/LightProbes.h"
#include "localworld/bundles/Figures.h"

namespace localworld {
namespace {

// --- things that stand around; each is built around the place where it stands

void House(Builder& b, float wide, const char* wall, const char* roof) {
  b.Paint(wall).Box({0, 1.6f, 0}, {wide, 3.2f, wide * 0.8f});
  float h = wide * 0.42f, z = wide * 0.46f, x = wide * 0.58f;
  b.Paint(roof);
  b.Flat({{-x, 3.1f, -z}, {-x, 3.2f + h, 0}, {x, 3.2f + h, 0}, {x, 3.1f, -z}}, true);
  b.Flat({{x, 3.1f, z}, {x, 3.2f + h, 0}, {-x, 3.2f + h, 0}, {-x, 3.1f, z}}, true);
  b.Paint(wall).Flat({{-wide / 2, 3.2f, -wide * 0.4f}, {-wide / 2, 3.1f + h, 0}, {-wide / 2, 3.2f, wide * 0.4f}}, true);
  b.Flat({{wide / 2, 3.2f, wide * 0.4f}, {wide / 2, 3.1f + h, 0}, {wide / 2, 3.2f, -wide * 0.4f}}, true);
  b.Paint("#5a3f2a").Box({0, 1, -wide * 0.4f - 0.02f}, {1, 2, 0.1f});
  b.Paint("#ffd98a");
  for (float side : {-1.f, 1.f}) b.Box({side * wide * 0.3f, 1.9f, -wide * 0.4f - 0.02f}, {0.7f, 0.8f, 0.08f});
}

/// Nothing that grows is even: moves the corners since `first` in and out, the same way where two meet, and leaves less
/// light below.
void Grown(Builder& b, size_t first, float uneven, float dark) {
  auto& corners = b.mesh->vertices;
  float low = 1e9f, high = -1e9f;
  for (size_t i = first; i < corners.size(); ++i) {
    low = std::min(low, corners[i].position.y), high = std::max(high, corners[i].position.y);
  }
  for (size_t i = first; i < corners.size(); ++i) {
    auto& [place, normal, uv, color, channel] = corners[i];
    float wave = std::sin(place.x * 7.3f + place.y * 3.1f) + std::sin(place.z * 8.9f - place.y * 5.7f);
    place = place + normal * (wave * 0.5f * uneven);
    color = (color * std::lerp(dark, 1.12f, (place.y - low) / std::max(high - low, 0.01f))).WithAlpha(1);
  }
}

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
  size_t first = b.mesh->vertices.size();
  b.Paint(leaves).Ball({lean, high * 0.79f, 0}, {high * 0.28f, high * 0.24f, high * 0.28f}, 9);
  constexpr int clumps = 5;
  for (int i = 0; i < clumps; ++i) {
    float around = (static_cast<float>(i) + b.Chance(0, 0.6f)) * 360 / clumps * degrees, wide = b.Chance(0.19f, 0.25f);
    b.Ball({lean + std::sin(around) * high * 0.27f, high * b.Chance(0.52f, 0.7f), std::cos(around) * high * 0.27f},
           Vector3{wide, wide * 0.8f, wide} * high, 8);
  }
  Grown(b, first, high * 0.035f, 0.55f);
}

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
    Grown(b, first, wide * 0.2f, 0.6f);
  }
}

void Rock(Builder& b, float size, const char* color = "#8a8f88") {
  size_t first = b.mesh->vertices.size(), start = b.mesh->triangles.size();
  b.Paint(color).Ball({0, size * 0.25f, 0}, {size, size * b.Chance(0.6f, 0.9f), size * b.Chance(0.7f, 1)}, 7);
  Grown(b, first, size * 0.22f, 0.6f);
  // Broken stone has edges: every face gets corners of its own.
  auto& mesh = *b.mesh;
  std::vector<engine::Mesh::Vertex> corners;
  for (size_t i = start; i < mesh.triangles.size(); i += 3) {
    auto at = [&](size_t n) { return mesh.vertices[mesh.triangles[i + n]]; };
    Vector3 normal = Cross(at(1).position - at(0).position, at(2).position - at(0).position).normalized();
    for (size_t n = 0; n < 3; ++n) corners.push_back(at(n)), corners.back().normal = normal;
  }
  mesh.vertices.resize(first);
  mesh.vertices.insert(mesh.vertices.end(), corners.begin(), corners.end());
  for (size_t i = start; i < mesh.triangles.size(); ++i) mesh.triangles[i] = static_cast<uint32_t>(first + i - start);
}

void Reed(Builder& b) {
  b.Paint("#4f7a3a");
  for (int i = 0; i < 5; ++i) {
    float x = b.Chance(-0.3f, 0.3f), z = b.Chance(-0.3f, 0.3f);
    b.Cone({x, 0, z}, {x * 1.5f, b.Chance(0.7f, 1.3f), z * 1.5f}, 0.05f, 4);
  }
}

void Column(Builder& b, float high, const char* color) {
  b.Paint(color).Box({0, 0.15f, 0}, {1.1f, 0.3f, 1.1f}).Cone({0, 0.3f, 0}, {0, high, 0}, 0.4f, 10, 0.34f);
  b.Box({0, high + 0.12f, 0}, {1, 0.24f, 1});
}

void Lamp(Builder& b) {
  b.Paint("#2f3b3a").Cone({0, 0, 0}, {0, 2.5f, 0}, 0.07f, 6, 0.05f).Box({0, 2.5f, 0}, {0.34f, 0.06f, 0.34f});
  b.Paint("#ffd98a").Box({0, 2.72f, 0}, {0.24f, 0.36f, 0.24f});
  b.Paint("#2f3b3a").Cone({0, 2.92f, 0}, {0, 3.12f, 0}, 0.24f, 4);
}

void Barrel(Builder& b) {
  b.Paint("#8a6238").Tube(
      {{{0, 0, 0}, {0.28f, 0.28f}}, {{0, 0.42f, 0}, {0.35f, 0.35f}}, {{0, 0.85f, 0}, {0.28f, 0.28f}}});
  b.Paint("#4a4f52").Tube({{{0, 0.2f, 0}, {0.33f, 0.33f}}, {{0, 0.26f, 0}, {0.335f, 0.335f}}});
  b.Tube({{{0, 0.6f, 0}, {0.335f, 0.335f}}, {{0, 0.66f, 0}, {0.33f, 0.33f}}});
}

void Boat(Builder& b) {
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
      float y = high * part, wide = 3.4f - part * 1.6f, tall = high * 0.24f;
      b.Paint("#5a4230").Cone({-wide - 0.2f, y + tall, z}, {wide + 0.2f, y + tall, z}, 0.08f, 5, 0.08f);
      b.Paint("#efe6d0").Sheet(4, 4, [=](float row, float column) {
        float belly = std::sin(row * 180 * degrees) * 0.9f;
        return Builder::Point{{std::lerp(-wide, wide, column), y + tall * row, z + 0.15f + belly}, {0, 0.7f, 0.6f}};
      });
      b.Sheet(4, 4, [=](float row, float column) {
        float belly = std::sin(row * 180 * degrees) * 0.9f;
        return Builder::Point{{std::lerp(-wide, wide, column), y + tall * row, z + 0.13f + belly}, {0, 0.7f, -0.6f}};
      });
    }
    b.Paint("#b0432c").Flat({{0, high, z}, {0, high + 0.9f, z}, {0, high + 0.45f, z - 2}}, true);
  }
}

void Lighthouse(Builder& b) {
  size_t first = b.mesh->vertices.size();
  b.Paint("#7f8a78").Ball({}, {15, 6, 11}, 14);
  Grown(b, first, 1.2f, 0.6f);
  for (int i = 0; i < 5; ++i) {
    float low = 4.f + static_cast<float>(i) * 3.2f, wide = 2.4f - static_cast<float>(i) * 0.22f;
    b.Paint(i % 2 ? "#b0432c" : "#f0e8d8").Cone({0, low, 0}, {0, low + 3.2f, 0}, wide, 12, wide - 0.22f);
  }
  b.Paint("#3a4244").Cone({0, 20, 0}, {0, 20.4f, 0}, 2, 12, 2).Cone({0, 22.6f, 0}, {0, 24.4f, 0}, 1.6f, 12);
  b.Paint(Color{2.4f, 2, 1.2f, 1}).Cone({0, 20.4f, 0}, {0, 22.6f, 0}, 1, 10, 1);
}

void Windmill(Builder& b) {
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

/// Without its lid one sees that it is empty.
void Chest(Builder& b, const char* wood, const char* metal) {
  b.Paint(wood).Box({0, 0.25f, 0}, {0.9f, 0.5f, 0.6f}).Paint("#1c1712").Box({0, 0.49f, 0}, {0.78f, 0.04f, 0.48f});
  b.Paint(metal);
  for (float x : {-0.36f, 0.36f}) b.Box({x, 0.24f, 0}, {0.08f, 0.5f, 0.63f});  // bands around it
}
/// Seen from its hinge.
void Lid(Builder& b, const char* wood, const char* metal) {
  b.Paint(wood).Tube({{{-0.45f, 0, -0.3f}, {0.3f, 0.22f}}, {{0.45f, 0, -0.3f}, {0.3f, 0.22f}}}, {0, 1, 0}, 10);
  b.Paint(metal).Box({0, -0.08f, -0.61f}, {0.16f, 0.2f, 0.06f});
  for (float x : {-0.36f, 0.36f}) {
    b.Tube({{{x - 0.04f, 0, -0.3f}, {0.315f, 0.235f}}, {{x + 0.04f, 0, -0.3f}, {0.315f, 0.235f}}}, {0, 1, 0}, 10);
  }
}
struct ChestKind {
  std::string_view name;
  const char *wood, *metal;
};
constexpr ChestKind chests[] = {
    {"chest_1", "#8a6238", "#8a8f88"}, {"chest_2", "#4f6a86", "#dfe8ee"}, {"chest_3", "#7a2430", "#ffd36b"}};

using Thing = void (*)(Builder&);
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
         b.Paint("#c8352c").Flat({{-0.12f, 0.27f, 0}, {0.3f, 0.27f, 0.62f}, {0.12f, 0.27f, -0.06f}}, true);
         b.Paint("#35506e").Flat({{-0.12f, 0.27f, 0}, {-0.3f, 0.27f, -0.62f}, {0.12f, 0.27f, -0.06f}}, true);
         b.Paint("#8a6a3a")
             .Ball({0, 0.28f, 0}, {0.09f, 0.07f, 0.09f}, 8)
             .Ball({0, 0.12f, 1.1f}, {0.16f, 0.08f, 0.16f}, 8);
       }},
      {"shell",
       [](Builder& b) {
         for (int i = 0; i < 26; ++i) {  // rounder and rounder, the way it grew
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
           float around = (static_cast<float>(i) * 51 + 20) * degrees, high = i % 3 == 1 ? 1 : 2.4f;
           Vector3 at{std::sin(around) * 2.2f, 0, std::cos(around) * 2.2f};
           b.Cone(at, at + Vector3{0, high, 0}, 0.24f, 8, 0.2f).Box(at + Vector3{0, high, 0}, {0.6f, 0.16f, 0.6f});
         }
       }},
      {"gate",
       [](Builder& b) {
         b.Paint("#5f6a6c")
             .Box({-2.4f, 2.2f, 0}, {1, 4.4f, 1})
             .Box({2.4f, 2.2f, 0}, {1, 4.4f, 1})
             .Box({0, 4.8f, 0}, {6.4f, 0.9f, 1.2f});
         b.Paint("#c8a76b").Ball({0, 4.8f, -0.62f}, {0.4f, 0.4f, 0.1f}, 10);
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
         for (Vector3 at : {Vector3{17, 0, -20}, {19.4f, 0, -19}, {18.4f, 0, -22}}) {
           size_t first = b.mesh->vertices.size();
           b.Stand(at).Paint("#cfae5a").Tube({{{0, 0, 0}, {0.9f, 0.9f}},
                                              {{0, 0.5f, 0}, {1.06f, 1.06f}},
                                              {{0, 1.1f, 0}, {0.98f, 0.98f}},
                                              {{0, 1.7f, 0}, {0.6f, 0.6f}},
                                              {{0, 2.05f, 0}, {0.1f, 0.1f}}},
                                             {0, 0, 1}, 14);
           Grown(b, first, 0.12f, 0.62f);
           b.Paint("#7b5a3a").Cone({0, 1.6f, 0}, {0.04f, 2.5f, 0}, 0.05f, 5, 0.04f);
         }
         b.Stand({});
       }},
      {"stall",
       [](Builder& b) {
         b.Stand({}, 180);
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
         b.Paint("#7c8580").Box({0, 1.3f, 0}, {4, 2.6f, 0.6f}).Paint("#68716d").Box({0, 2.7f, 0}, {4.2f, 0.24f, 0.8f});
       }},
      {"rock", [](Builder& b) { Rock(b, 1.1f); }},
      {"ore",
       [](Builder& b) {
         Rock(b, 0.8f, "#6f7678");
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
         b.Paint("#7b5a3a").Box({0, 0.5f, 0}, {2.4f, 1, 0.9f});
         for (float x : {-1.1f, 1.1f}) b.Cone({x, 0, 0.5f}, {x, 2.4f, 0.5f}, 0.06f, 6, 0.06f);
         b.Paint("#c8352c").Flat({{-1.4f, 2.1f, -0.8f}, {-1.4f, 2.6f, 0.7f}, {1.4f, 2.6f, 0.7f}, {1.4f, 2.1f, -0.8f}},
                                 true);
       }},
      {"gull_statue",
       [](Builder& b) {
         b.Paint("#9aa39c")
             .Box({0, 0.6f, 0}, {0.9f, 1.2f, 0.9f})
             .Ball({0, 1.7f, 0}, {0.35f, 0.4f, 0.6f}, 8)
             .Ball({0, 2.2f, 0.3f}, {0.22f, 0.22f, 0.24f}, 8)
             .Cone({0, 2.2f, 0.5f}, {0, 2.15f, 0.85f}, 0.08f, 5);
       }},
      {"spears",
       [](Builder& b) {
         b.Paint("#a8b0b4");
         for (int x = -2; x <= 2; ++x) {
           for (int z = -2; z <= 2; ++z)
             b.Cone({static_cast<float>(x) * 0.4f, 0, static_cast<float>(z) * 0.4f},
                    {static_cast<float>(x) * 0.4f, 1, static_cast<float>(z) * 0.4f}, 0.06f, 5);
         }
       }},
      {"firebar",
       [](Builder& b) {
         b.Paint("#4a4f52")
             .Cone({0, 0, 0}, {0, 0.9f, 0}, 0.3f, 8, 0.2f)
             .Paint("#ff8a3c")
             .Cone({0, 0.9f, 0}, {0, 0.9f, 3}, 0.12f, 6, 0.08f);
       }},
      {"swamp",
       [](Builder& b) {
         b.Paint("#4f6a3a")
             .Ball({0, -0.02f, 0}, {1.8f, 0.08f, 1.8f}, 12)
             .Paint("#7a9a4a")
             .Ball({0.5f, 0.03f, 0.4f}, {0.2f, 0.12f, 0.2f}, 6);
       }},
      {"portal_blue",
       [](Builder& b) {
         b.Paint("#6a7f9a")
             .Tube({{{0, 0, 0}, {1.3f, 1.3f}}, {{0, 0.2f, 0}, {1.2f, 1.2f}}}, {0, 0, 1}, 14)
             .Paint("#7fd0ff")
             .Ball({0, 1.3f, 0}, {0.4f, 0.7f, 0.4f}, 8);
       }},
      {"portal_red",
       [](Builder& b) {
         b.Paint("#7a5a5a")
             .Tube({{{0, 0, 0}, {1.3f, 1.3f}}, {{0, 0.2f, 0}, {1.2f, 1.2f}}}, {0, 0, 1}, 14)
             .Paint("#ff7a66")
             .Ball({0, 1.3f, 0}, {0.4f, 0.7f, 0.4f}, 8);
       }},
  };
  return things;
}

/// A part of a thing that one can't walk through.
struct Solid {
  float aside, wide, high, deep, ahead = 0;
};
std::vector<Solid> SolidParts(const std::string& thing) {
  static const std::map<std::string, std::vector<Solid>> parts{
      {"lamp", {{0, 0.4f, 3, 0.4f}}},
      {"barrel", {{0, 0.7f, 0.9f, 0.7f}}},
      {"boat", {{0, 2, 2, 2}}},
      {"windmill", {{0, 4.4f, 7, 4.4f}}},
      {"fence", {{0, 3.2f, 1, 0.3f}}},
      {"fir_tree", {{0, 0.6f, 4, 0.6f}}},
      {"meadow_hay", {{17, 1.6f, 2, 1.6f, -20}, {19.4f, 1.6f, 2, 1.6f, -19}, {18.4f, 1.6f, 2, 1.6f, -22}}},
      {"stall", {{0, 2, 2, 1.2f}, {2, 0.7f, 0.9f, 0.7f}}},
      {"gull_statue", {{0, 1, 2, 1}}},
      {"banner", {{0, 0.3f, 4, 0.3f}}},
      {"gate", {{-2.4f, 1, 4.4f, 1}, {2.4f, 1, 4.4f, 1}}},
      {"door", {{0, 2.5f, 2.8f, 0.5f}}},
      {"door_iron", {{0, 2.5f, 2.8f, 0.5f}}},
  };
  auto found = parts.find(thing);
  return found == parts.end() ? std::vector<Solid>() : found->second;
}

std::string Barrier(Vector3 middle, Vector3 size, float turn = 0) {
  return fmt::format(
      "<object name=\"wall\" layer=\"{}\" at=\"{} {} {}\" turn=\"0 {} 0\"><Collider box=\"0 0 0 {} {} {}\"/></object>",
      KestroLayerMask::WALL, middle.x, middle.y, middle.z, turn, size.x, size.y, size.z);
}

std::string BarriersOf(const std::string& thing) {
  std::string all;
  for (auto [aside, wide, high, deep, ahead] : SolidParts(thing)) {
    all += Barrier({aside, high / 2, ahead}, {wide, high, deep});
  }
  return all;
}

// --- fields

struct Field {
  const char* floor;                 ///< one of the grounds
  const char *ground, *patch, *rim;  ///< its colours, and that of what lies around it
  float half;                        ///< how far one can walk from the middle
  bool indoors;
  const char *sky, *fog, *ambient, *sun;
  void (*fill)(class Map&);
  float shore = -1000;  ///< beyond it, along z, the ground lies under water
  const char* clouds = "#ffffff";
  float haze = 180;  ///< so far away one sees nothing else
};

/// What one can't walk through, seen from above.
struct Block {
  Vector3 middle, size;
  float turn;
};

class Map {
 public:
  Map(const std::string& name, const Field& field) : field(field), name(name) { b.Part("scenery"); }

  void Put(Thing thing, float x, float z, float turn = 0, float solid = 0) {
    b.Stand({x, 0, z}, turn);
    thing(b);
    b.Stand({});
    if (solid > 0) Wall(x, z, solid, solid);
  }
  void Put(const char* thing, float x, float z, float turn = 0) {
    Put(Things().at(thing), x, z, turn);
    for (auto [aside, wide, high, deep, ahead] : SolidParts(thing)) Wall(x + aside, z + ahead, wide, deep, high);
  }
  void Wall(float x, float z, float wide, float deep, float high = 6) { Bar({x, high / 2, z}, {wide, high, deep}); }
  void Bar(Vector3 middle, Vector3 size, float turn = 0) {
    walls += Barrier(middle, size, turn);
    blocks.push_back({middle, size, turn});
  }
  /// Somewhere in the field, but not where people arrive.
  void Scatter(Thing thing, int count, float nearest, float solid = 0) {
    for (int i = 0; i < count; ++i) {
      float x = b.Chance(-1, 1) * field.half * 0.95f, z = b.Chance(-1, 1) * field.half * 0.95f;
      if (std::abs(x) < nearest && std::abs(z) < nearest + 12) x += x < 0 ? -nearest : nearest;
      if (std::abs(x) < field.half && !IsInPond(x, z)) Put(thing, x, z, b.Chance(0, 360), solid);
    }
  }
  /// Trodden earth that winds from one place to the next.
  void Path(const std::vector<Vector2>& places, float wide) {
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
            (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
            0.5f;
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
  /// Blades and flowers that sway, thick in some places and thin in others, but not where one treads.
  void Grass(int count, const char* color, std::initializer_list<const char*> flowers = {}) {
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
  /// On the slopes around the field, seen from afar.
  void Forest(int count, const char* color) {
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
  /// Lamps on a rope between two places.
  void Garland(Vector3 from, Vector3 to, int lamps, float sag) {
    auto at = [&](float t) { return from + (to - from) * t - Vector3{0, sag * 4 * t * (1 - t), 0}; };
    for (int i = 0; i < lamps; ++i) {
      float t = (static_cast<float>(i) + 0.5f) / static_cast<float>(lamps), half = 0.5f / static_cast<float>(lamps);
      b.Paint("#3a3430").Cone(at(t - half), at(t + half), 0.015f, 4, 0.015f);
      b.Paint("#3a3430").Cone(at(t), at(t) - Vector3{0, 0.16f, 0}, 0.05f, 6, 0.09f);
      b.Paint(i % 3 ? Color{2, 1.5f, 0.75f, 1} : Color{2, 0.95f, 0.55f, 1});
      b.Ball(at(t) - Vector3{0, 0.28f, 0}, {0.13f, 0.16f, 0.13f}, 8);
    }
  }
  /// A sheet of light that stands upright, with sparks that rise from it.
  void Gleam(Vector3 at, Vector2 size, const char* color) {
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

  /// Far and wide, where the ground lies lower.
  void Sea(float level) {
    constexpr float reach = 220;
    Water({0, level, 0}, reach, "#3f8a92c0", "Reflective",
          fmt::format("<Collider box=\"0 -0.05 0 {0} 0.1 {0}\"/>", reach * 2));
  }
  /// One sees its ground, and nobody falls in.
  void Pond(float x, float z, float radius) {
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
  bool IsInPond(float x, float z) const { return std::hypot(x - pond.x, z - pond.y) < pond.z; }
  void Torch(float x, float z, float high = 1.8f) {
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

  /// Whoever sits down near it sits on it.
  void Bench(float x, float z, float turn = 0) {
    constexpr float deep = 0.5f, legs = 0.42f, sitting = 0.5f;  // so far above the feet
    b.Stand({x, 0, z}, turn);
    b.Paint("#7b5a3a").Box({0, legs, 0}, {1.6f, 0.08f, deep}).Box({0, 0.8f, -deep / 2}, {1.6f, 0.3f, 0.07f});
    for (float side : {-0.65f, 0.65f}) b.Box({side, 0.45f, -0.1f}, {0.1f, 0.9f, 0.3f});
    b.Stand({});
    more += fmt::format("<object name=\"bench\" tag=\"Chair\" at=\"{} {} {}\" turn=\"0 {} 0\" scale=\"1 1 0.1\"/>", x,
                        sitting, z, turn);
  }
  /// Carries whoever steps onto it to the other place and back.
  void Ferry(Vector3 from, Vector3 to, float seconds) {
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

  /// Light and air of each part of a day, and how many seconds it takes to come.
  void Day(const char* stages) {
    more += fmt::format("<SceneRenderChangeSettings isLoop=\"1\" renderSetting=\"{}\"/>", stages);
  }

  /// For what the player exhibits; seen from beyond.
  void Shelves(float x, float z) {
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
        fmt::format("<object name=\"shelves\" at=\"{} 0 {}\" turn=\"0 180 0\"><DisplayItems shelf=\"{}\"/>{}</object>",
                    x, z, names, places);
    Wall(x, z, 4, 0.8f, 2.4f);
  }

  std::vector<uint8_t> Finish(const std::string& asset) {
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
      more +=
          fmt::format("<object name=\"{0}\" layer=\"{1}\"><MeshRenderer mesh=\"{0}\" materials=\"blades\"/></object>",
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

  Builder b;
  const Field& field;
  std::vector<Rect> paved;  ///< where nothing grows, along x and z

  std::vector<Block> blocks;

 private:
  void Water(Vector3 place, float reach, const char* color, const char* kind, const std::string& floor = "") {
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
  static Vector2 Laid(Vector3 place, const GroundPicture& ground) {
    return {place.x / ground.wide, place.z / ground.wide};
  }

  /// Whoever comes near a fire is lit by it, from its side.
  void Probes() {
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

  /// The higher, the bluer; near the ground one sees the haze that lies behind everything.
  void Sky() {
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

  /// Flat where one walks, hills or walls around it.
  float Height(float x, float z) const {
    if (IsInPond(x, z)) {
      float away = std::hypot(x - pond.x, z - pond.y) / pond.z;
      return -1.9f * (1 - away * away);
    }
    if (z < field.shore) return -3 * Clamp01((field.shore - z) / 3);
    float out = std::max(std::abs(x), std::abs(z)) - field.half - 1;
    if (out <= 0) return 0;
    if (field.indoors)
      return std::min(out * 3, 7.f) + std::sin(x * 0.7f) * std::cos(z * 0.6f) * Clamp01(out - 1) * 0.8f;
    float bumps = 1 + 0.5f * std::sin(x * 0.045f + z * 0.02f) + 0.4f * std::cos(z * 0.051f - x * 0.033f) +
                  0.2f * std::sin(x * 0.13f + z * 0.11f);
    return std::min(out * 0.2f, 26.f) * bumps;
  }

  /// The mesh of what grows around a place: what isn't seen isn't drawn.
  engine::Mesh& Meadow(Vector3 at) {
    constexpr float wide = 27;
    auto& part = meadows[{static_cast<int>(std::floor(at.x / wide)), static_cast<int>(std::floor(at.z / wide))}];
    if (!part) part = std::make_shared<engine::Mesh>();
    return *part;
  }
  /// Its height stands in its picture's y: so far the wind moves it.
  void Leaf(engine::Mesh& mesh, Vector3 a, Vector3 tip, Vector3 c, Color color, float dark = 0.55f) {
    auto first = static_cast<uint32_t>(mesh.vertices.size());
    for (Vector3 place : {a, tip, c}) {
      Color shade = (color * (place == tip ? 1.f : dark)).WithAlpha(1);
      mesh.vertices.push_back({place, {0, 1, 0}, {0, place.y}, shade});
      mesh.triangles.push_back(first++);
    }
  }
  void Blade(Vector3 at, float high, Color color) {
    float turn = b.Chance(0, 6.28f), lean = b.Chance(0.02f, 0.2f), away = b.Chance(0, 0.22f);
    Vector3 side{std::cos(turn) * 0.03f, 0, std::sin(turn) * 0.03f}, out{-std::sin(turn), 0, std::cos(turn)};
    Vector3 root = at + out * away;
    Leaf(Meadow(at), root - side, root + out * lean + Vector3{0, high, 0}, root + side, color);
  }
  void Flower(Vector3 at, Color petals) {
    float high = b.Chance(0.2f, 0.36f), turn = b.Chance(0, 1.5f);
    Vector3 head = at + Vector3{0, high, 0};
    Leaf(Meadow(at), at, head, at + Vector3{0.025f, 0, 0}, {0.3f, 0.45f, 0.2f});
    for (int i = 0; i < 4; ++i) {
      float around = turn + static_cast<float>(i) * 90 * degrees;
      Vector3 out{std::cos(around) * 0.075f, 0.03f, std::sin(around) * 0.075f}, side{-out.z * 0.6f, 0, out.x * 0.6f};
      Leaf(Meadow(at), head + out - side, head, head + out + side, petals, 1.1f);
    }
  }

  void Ground() {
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
      float light =
          1 + 0.1f * std::sin(x * 0.61f + std::sin(z * 0.43f) * 2.3f) + 0.09f * std::cos(z * 0.83f - x * 0.37f);
      float wet = pond.z > 0 ? 1.08f - std::hypot(x - pond.x, z - pond.y) / pond.z : 0;
      Color other = wet > 0 ? *Color::FromHtml("#c8b68a") : rim;
      Color tone = Lerp(Lerp(plain, patch, mix), other, wet > 0 ? Clamp01(wet * 7) : std::abs(y) / 2);
      corner.color = (tone * (light / floor.light)).WithAlpha(1);
      corner.uv = Laid(corner.position, floor);
    }
  }
  /// Round, over the squares of the ground, which lie a little lower there.
  void Shore() {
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

  /// Seen from above, in few colours; a pixel is a unit wide.
  void MiniMap() {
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

  Builder ground, roads;
  std::map<std::pair<int, int>, std::shared_ptr<engine::Mesh>> meadows;
  std::string name, more, walls;
  float pathLevel = 0.01f;
  Package package;
  bool hasFire = false, hasGleam = false;
  std::vector<Vector3> fires;
  Vector3 pond;  // x, z and how wide it is
};

void Harbour(Map& m) {
  m.Sea(-0.4f);
  const char *walls[] = {"#e8dcc0", "#d8c4a0", "#c8d0c4", "#e0c8b0"},
             *roofs[] = {"#8a3b22", "#35506e", "#6b4a2f", "#7a2430"};
  for (int i = 0; i < 6; ++i) {
    float x = -30 + static_cast<float>(i) * 12;
    if (i == 2 || i == 3) continue;  // the way to the portals
    m.b.Stand({x, 0, 27});
    House(m.b, 7, walls[i % 4], roofs[i % 4]);
    m.b.Stand({}), m.Wall(x, 27, 7.5f, 6);
  }
  for (float side : {-1.f, 1.f}) {
    for (int i = 0; i < 3; ++i) {
      float z = -14 + static_cast<float>(i) * 13;
      m.b.Stand({side * 30, 0, z}, side * -90);
      House(m.b, 6.5f, walls[(i + 1) % 4], roofs[(i + 2) % 4]);
      m.b.Stand({}), m.Wall(side * 30, z, 5.6f, 7);
      m.Put("lamp", side * 12, z);
    }
    m.Put("barrel", side * 22, -20), m.Put("barrel", side * 22.8f, -19.4f);
  }
  // Planks lead out to the water, and nobody falls in.
  m.b.Paint("#9a7a52");
  for (int i = 0; i < 16; ++i) m.b.Box({0, 0.03f, -21 - static_cast<float>(i) * 0.9f}, {6, 0.08f, 0.8f});
  for (float side : {-1.f, 1.f}) {
    m.Wall(side * 23, -22, 39, 1), m.Wall(side * 3.4f, -29, 0.4f, 14);
    for (int i = 0; i < 5; ++i)
      m.b.Paint("#7b5a3a").Cone({side * 3, -3, -22.f - static_cast<float>(i) * 3},
                                {side * 3, 0.7f, -22.f - static_cast<float>(i) * 3}, 0.15f, 6, 0.13f);
  }
  m.Wall(0, -36, 7, 1);
  m.Put("boat", -6, -31, 20), m.Put("boat", 7, -32, -30);
  for (float side : {-1.f, 1.f}) {  // the quay's edge, and what is loaded there
    m.b.Paint("#8f8676").Box({side * 21.5f, 0, -21.7f}, {37, 0.4f, 0.7f});
    for (float x : {6.f, 11.f, 17.f})
      m.b.Paint("#3a4244").Cone({side * x, 0, -21.6f}, {side * x, 0.6f, -21.6f}, 0.16f, 8, 0.2f);
    m.b.Stand({side * 8.6f, 0, -19.6f}, side * 12);
    m.b.Paint("#9a7a52").Box({0, 0.4f, 0}, {0.8f, 0.8f, 0.8f}).Box({0.95f, 0.35f, 0.1f}, {0.7f, 0.7f, 0.7f});
    m.b.Paint("#b08a5a").Box({0.35f, 1.1f, 0}, {0.7f, 0.6f, 0.7f});
    m.b.Stand({});
    m.b.Paint("#4a3a2a").Cone({side * 8, 0, -6}, {side * 8, 5.3f, -6}, 0.1f, 7, 0.07f),
        m.Wall(side * 8, -6, 0.4f, 0.4f);
  }
  m.Garland({-8, 5.2f, -6}, {8, 5.2f, -6}, 13, 0.8f);
  m.Garland({-8, 5.2f, -6}, {-26, 4.6f, -14}, 11, 0.9f), m.Garland({8, 5.2f, -6}, {26, 4.6f, -14}, 11, 0.9f);
  m.b.Stand({-19, -0.6f, -74}, 70);
  Ship(m.b);
  m.b.Stand({44, -2, -118});
  Lighthouse(m.b);
  for (auto [x, z, wide, high] :
       {std::array{70.f, -150.f, 60.f, 22.f}, {130, -140, 60, 34}, {-90, -165, 70, 26}, {-20, -205, 60, 13}}) {
    size_t first = m.b.mesh->vertices.size();
    m.b.Stand({x, -3, z}).Paint("#5f7a5c").Ball({}, {wide, high, 26}, 18);
    Grown(m.b, first, high * 0.12f, 0.7f);
  }
  m.b.Stand({});
  m.Put("gull_statue", 0, 5, 180);
}

void Meadow(Map& m) {
  m.Day(
      "#c4d8d8 25 230 #74868c 120; #e8b088 25 200 #8c7068 40; #2c3c5c 15 150 #38445c 40; #2c3c5c 15 150 #38445c 60;"
      "#d8b8b0 20 190 #706c80 40; #c4d8d8 25 230 #74868c 40");
  m.Ferry({-7, 0, -16}, {-26, 0, -24}, 12);
  m.Path({{0, -34}, {0, -8}, {8, 12}, {20, 29}}, 3.2f);
  m.Path({{0, -8}, {-24, 6}, {-60, 12}}, 2.4f);
  m.Pond(-14, -20, 7);
  m.Shelves(5, -18);
  m.Grass(9000, "#7fa24c", {"#f4efe0", "#ffd36b", "#c08bff", "#ff9a86"});
  m.Forest(260, "#4f7a4a");
  m.Put("windmill", 24, 34, 30);
  m.Scatter([](Builder& b) { Tree(b, "#6f9a4a", b.Chance(3.5f, 5.5f)); }, 50, 38, 0.6f);
  m.Scatter([](Builder& b) { Tree(b, "#a8a84a", b.Chance(3, 4.5f)); }, 16, 20, 0.6f);
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.4f, 1.2f)); }, 24, 8, 1);
  for (float x : {5.6f, 8.8f, 20.6f, 23.8f, 27.f, 30.2f}) m.Put("fence", x, 22);  // the path leads through
}

/// A wall of the ruin along x or z; `door` is where along it one can go through.
void Rampart(Map& m, Vector2 from, Vector2 to, std::optional<float> door = {}) {
  constexpr float gap = 1.25f, thick = 0.9f, high = 1.4f;  // the camera looks over it
  bool alongX = from.y == to.y;
  float begin = alongX ? from.x : from.y, end = alongX ? to.x : to.y, across = alongX ? from.y : from.x;
  auto piece = [&](float a, float b) {
    if (b - a < 0.1f) return;
    float middle = (a + b) / 2, length = b - a + thick;
    Vector2 at = alongX ? Vector2{middle, across} : Vector2{across, middle};
    Vector2 size = alongX ? Vector2{length, thick} : Vector2{thick, length};
    m.b.Paint("#8a8f82").Box({at.x, high / 2, at.y}, {size.x, high, size.y});
    m.b.Paint("#6f7a66").Box({at.x, high + 0.1f, at.y}, {size.x + 0.2f, 0.24f, size.y + 0.2f});
    m.Wall(at.x, at.y, size.x, size.y);
    for (float along = a + 2; along < b - 1; along += m.b.Chance(3, 7)) {  // what has fallen down, and grows
      float side = across + (m.b.Chance(0, 1) > 0.5f ? 0.9f : -0.9f);
      m.Put([](Builder& b) { Rock(b, b.Chance(0.2f, 0.5f), "#8a8f82"); }, alongX ? along : side, alongX ? side : along);
    }
  };
  if (!door) return piece(begin, end);
  piece(begin, *door - gap - thick / 2), piece(*door + gap + thick / 2, end);
  Vector2 at = alongX ? Vector2{*door, across} : Vector2{across, *door};
  m.b.Stand({at.x, 0, at.y}, alongX ? 0.f : 90.f).Paint("#5f6a5c");
  for (float side : {-1.f, 1.f}) m.b.Box({side * 1.5f, 1.5f, 0}, {0.5f, 3, 1.2f});
  m.b.Stand({});
}

/// Ruined rooms beside an old road, one behind the other, where new players learn to fight.
void Road(Map& m) {
  m.Path({{0, -100}, {0, 100}}, 4.4f);
  auto floor = [&](float x, float z, float wide, float deep) {
    m.paved.push_back({x, z, wide, deep});
    for (float i = 1; i < wide; i += 2) {
      for (float j = 1; j < deep; j += 2) {
        Color stone = Lerp(*Color::FromHtml("#9a9c88"), *Color::FromHtml("#7f8a70"), m.b.Chance(0, 1));
        m.b.Paint(stone).Box({x + i, 0.01f, z + j}, {1.92f, 0.03f, 1.92f});
      }
    }
  };
  floor(50, -12, 24, 24), floor(58, 12, 22, 20), floor(80, 8, 20, 24), floor(84, -36, 16, 44);
  Rampart(m, {50, -12}, {74, -12}), Rampart(m, {50, 12}, {74, 12}, 66), Rampart(m, {50, -12}, {50, 12});
  Rampart(m, {74, -12}, {74, 12}), Rampart(m, {58, 12}, {58, 32}), Rampart(m, {58, 32}, {100, 32});
  Rampart(m, {80, 8}, {80, 32}, 22), Rampart(m, {100, 8}, {100, 32}), Rampart(m, {80, 8}, {100, 8}, 92);
  Rampart(m, {84, -36}, {84, 8}), Rampart(m, {100, -36}, {100, 8}), Rampart(m, {84, -36}, {100, -36});
  for (Vector2 at : {Vector2{52, -10},
                     {72, -10},
                     {52, 10},
                     {60, 30},
                     {78, 14},
                     {98, 30},
                     {86, -10},
                     {98, -10},
                     {86, -34},
                     {98, -34}})
    m.Torch(at.x, at.y, 2.2f);
  m.Put("bones", 54, 8), m.Put("barrel", 72, 9), m.Put("barrel", 71, 10), m.Put("banner", 97.5f, 31);
  for (int i = 0; i < 70; ++i) {  // the wood around it
    float x = m.b.Chance(-95, 100), z = m.b.Chance(-95, 95);
    if ((x > 46 && z > -40 && z < 36) || std::abs(x) < 7) continue;
    m.Put([](Builder& b) { Fir(b, b.Chance(4, 8)); }, x, z, 0, 0.6f);
  }
  for (float z = -38; z < 36; z += 5) m.Put([](Builder& b) { Fir(b, b.Chance(5, 9)); }, 45.5f + m.b.Chance(-1, 1), z);
  for (float x = 50; x < 104; x += 5) m.Put([](Builder& b) { Fir(b, b.Chance(5, 9)); }, x, 36.5f + m.b.Chance(-1, 1));
  m.Put("lamp", 3.4f, 0), m.Put("lamp", -3.6f, 16);
  m.Grass(9000, "#76944c", {"#f4efe0", "#ffd36b"}), m.Forest(160, "#4a7048");
}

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
  m.Put("gate", 0, 26);
  m.Gleam({0, 2.2f, 26.2f}, {6, 7}, "#3fc0c0"), m.Gleam({0, 2.2f, 26.1f}, {4.4f, 5.6f}, "#4f9a98");
  for (float side : {-1.f, 1.f}) m.Torch(side * 4.4f, 24, 3), m.Torch(side * 4.3f, 18.6f, 1.5f);
  for (float side : {-1.f, 1.f}) {
    for (int i = 0; i < 5; ++i)
      m.Torch(side * 7, -20 + static_cast<float>(i) * 10, 2.2f),
          m.Put([](Builder& b) { Column(b, 8, "#5f6f78"); }, side * 14, -20 + static_cast<float>(i) * 10, 0, 1.1f);
  }
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.5f, 1.6f), "#4f5f66"); }, 26, 12, 1.2f);
}

void Court(Map& m) {
  auto ring = [&](const char* color, float inner, float outer) {
    m.b.Paint(color).Sheet(1, 48, [=](float row, float column) {
      float around = column * 360 * degrees, away = std::lerp(inner, outer, row);
      return Builder::Point{{std::sin(around) * away, 0.014f, std::cos(around) * away}, {0, 1, 0}};
    });
  };
  ring("#b0a888", 16.4f, 17), ring("#b0a070", 4.7f, 5.1f), ring("#4f8a88", 0, 3), ring("#b0a070", 3, 3.2f);
  for (int i = 0; i < 12; ++i) {
    float around = static_cast<float>(i) * 30 * degrees, x = std::sin(around) * 20, z = std::cos(around) * 20;
    m.Put(i % 3 ? Thing([](Builder& b) { Column(b, 5, "#a8bcb4"); })
                : Thing([](Builder& b) { Column(b, 2.4f, "#8fa8a0"); }),
          x, z, 0, 1.1f);
  }
}

void Yard(Map& m) {
  m.Path({{0, -20}, {0, 10}}, 8), m.Path({{-12, 10}, {12, 10}}, 5);
  m.Grass(2600, "#86984e", {"#ffd36b"}), m.Forest(90, "#5a7a46");
  for (int i = -3; i <= 3; ++i)
    m.Put("fence", static_cast<float>(i) * 3.2f, 18), m.Put("fence", static_cast<float>(i) * 3.2f, -18);
  for (float x : {-6.f, 0.f, 6.f}) {
    m.Put(
        [](Builder& b) {
          b.Paint("#8a6d4b")
              .Cone({0, 0, 0}, {0, 1.8f, 0}, 0.08f, 6, 0.08f)
              .Box({0, 1.35f, 0}, {1.2f, 0.1f, 0.1f})
              .Paint("#d8b878")
              .Ball({0, 1.2f, 0}, {0.3f, 0.45f, 0.3f}, 8)
              .Ball({0, 1.85f, 0}, {0.18f, 0.2f, 0.18f}, 8);
        },
        x, 13, 0, 0.7f);
  }
  m.Put("barrel", 9, -10), m.Scatter([](Builder& b) { Tree(b, "#7a9a4a", 4); }, 10, 14, 0.6f);
}

void Glowing(Builder& b) {
  const char* caps[] = {"#7fe8d8", "#8fc8ff", "#b8a0ff"};
  for (int i = 0; i < 4; ++i) {
    float x = b.Chance(-0.5f, 0.5f), z = b.Chance(-0.5f, 0.5f), high = b.Chance(0.2f, 0.6f);
    b.Paint("#d8e0d8").Cone({x, 0, z}, {x, high, z}, 0.05f, 5, 0.04f);
    b.Paint(caps[static_cast<int>(b.Chance(0, 2.99f))]).Ball({x, high, z}, {0.16f, 0.1f, 0.16f}, 7);
  }
}

void Dungeon(Map& m) {
  for (int i = 0; i < 8; ++i) {  // a ring of columns where one arrives
    float around = (static_cast<float>(i) + 0.5f) * 45 * degrees, x = std::sin(around) * 13, z = std::cos(around) * 13;
    m.Put([](Builder& b) { Column(b, 6, "#8a969a"); }, x, z, 0, 1.1f);
    m.Torch(x * 0.86f, z * 0.86f, 1.6f);
  }
  m.Scatter([](Builder& b) { Column(b, b.Chance(2.4f, 6), "#76848a"); }, 40, 16, 1.1f);
  for (int i = 0; i < 34; ++i) {  // walls that one walks around
    float x = m.b.Chance(-1, 1) * m.field.half * 0.9f, z = m.b.Chance(-1, 1) * m.field.half * 0.9f;
    if (std::abs(x) < 17 && std::abs(z) < 29) continue;
    bool across = m.b.Chance(0, 1) > 0.5f;
    m.Put("wall", x, z, across ? 0 : 90), m.Wall(x, z, across ? 4.2f : 0.9f, across ? 0.9f : 4.2f);
  }
  for (int i = 0; i < 22; ++i)
    m.Torch(m.b.Chance(-1, 1) * m.field.half * 0.85f, m.b.Chance(-1, 1) * m.field.half * 0.85f, 2);
  m.Scatter(Things().at("bones"), 16, 6);
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.2f, 0.7f), "#6f7c80"); }, 40, 8);
  m.Scatter(Glowing, 60, 5);
}

void Tower(Builder& b, float wide, float high) {
  b.Paint("#8f877c").Box({0, high / 2, 0}, {wide, high, wide}).Box({0, 1, 0}, {wide * 1.1f, 2, wide * 1.1f});
  b.Box({0, high + 0.5f, 0}, {wide * 1.16f, 1.4f, wide * 1.16f});
  for (float x : {-0.5f, -0.17f, 0.17f, 0.5f}) {
    for (float z : {-0.5f, 0.5f}) b.Box({x * wide, high + 1.6f, z * wide}, {wide * 0.16f, 1.2f, wide * 0.16f});
  }
  b.Paint("#4f5a6a").Cone({0, high + 1, 0}, {0, high + wide * 1.5f, 0}, wide * 0.62f, 4);
  b.Paint(Color{2, 1.6f, 0.9f, 1});  // somebody is at home
  for (float x : {-0.2f, 0.02f, 0.24f}) b.Box({x * wide, high * 0.78f, -wide * 0.52f}, {wide * 0.1f, 1.6f, 0.2f});
  for (float x : {-0.1f, 0.14f}) b.Box({x * wide, high * 0.48f, -wide * 0.53f}, {wide * 0.1f, 1.4f, 0.2f});
}

/// Somebody in a red cloak, seen from behind, with a lantern and a sword.
void Traveller(Builder& b) {
  for (float side : {-1.f, 1.f}) {
    b.Paint("#3a2e28").Cone({side * 0.13f, 0.06f, 0}, {side * 0.12f, 0.6f, 0}, 0.085f, 8, 0.1f);
    b.Ball({side * 0.13f, 0.07f, 0.05f}, {0.09f, 0.08f, 0.15f}, 8);
  }
  size_t first = b.mesh->vertices.size();
  b.Paint("#9a3226").Tube({{{0, 0.34f, -0.06f}, {0.42f, 0.3f}},
                           {{0, 0.7f, -0.04f}, {0.35f, 0.26f}},
                           {{0, 1.15f, 0}, {0.27f, 0.2f}},
                           {{0, 1.4f, 0}, {0.22f, 0.17f}},
                           {{0, 1.5f, 0}, {0.1f, 0.1f}}},
                          {0, 0, 1}, 18);
  Grown(b, first, 0.05f, 0.62f);
  b.Paint("#a83a2b")
      .Ball({0, 1.62f, 0}, {0.19f, 0.21f, 0.2f}, 14)
      .Cone({0, 1.72f, -0.04f}, {0.04f, 1.74f, -0.32f}, 0.13f, 10);
  b.Tube({{{0, 1.4f, 0}, {0.27f, 0.22f}}, {{0, 1.5f, 0}, {0.17f, 0.16f}}}, {0, 0, 1}, 14);
  b.Paint("#3a2e28").Cone({0.26f, 1.32f, 0}, {0.46f, 0.86f, 0.12f}, 0.075f, 8, 0.06f);
  b.Cone({-0.26f, 1.32f, 0}, {-0.44f, 0.98f, 0.16f}, 0.075f, 8, 0.06f);
  b.Paint("#c8a76b").Cone({0.4f, 0.84f, 0.12f}, {0.56f, 0.8f, 0.12f}, 0.025f, 6, 0.025f);
  b.Paint("#dfe8ee").Cone({0.48f, 0.82f, 0.12f}, {0.74f, 0.1f, 0.2f}, 0.03f, 6);
  b.Paint("#3a3430").Cone({-0.46f, 0.92f, 0.18f}, {-0.46f, 0.84f, 0.18f}, 0.03f, 6, 0.1f);
  b.Paint(Color{2.2f, 1.6f, 0.8f, 1}).Ball({-0.46f, 0.74f, 0.18f}, {0.08f, 0.11f, 0.08f}, 10);
}

/// What is seen behind the title.
void Castle(Map& m) {
  m.Put(Traveller, 5.5f, 3, -6);
  m.Path({{4, -90}, {2, -12}, {5, 20}, {2, 86}}, 3.4f);
  m.Grass(12000, "#728c48", {"#f4efe0", "#ffd36b"});
  m.Put([](Builder& b) { Tower(b, 9, 17); }, -25, 84);
  m.Put([](Builder& b) { Tower(b, 8, 24); }, 17, 82);
  m.b.Stand({}).Paint("#7f786e");
  m.b.Box({-12, 4, 85}, {22, 9, 3}).Box({9, 4, 85}, {8, 9, 3}).Box({2, 7, 85}, {8, 3, 3});
  m.b.Paint("#3a3434").Box({2, 3, 87}, {8, 6, 1}).Paint("#7f786e");
  for (int i = 0; i < 14; ++i) m.b.Box({-21 + static_cast<float>(i) * 2.4f, 9.2f, 84}, {1.3f, 1.6f, 1});
  m.b.Box({30, 3, 88}, {22, 7, 3});
  for (int i = 0; i < 60; ++i) {
    float z = m.b.Chance(4, 92), x = m.b.Chance(-1, 1) * (24 + z * 0.9f);
    if (std::abs(x - 4) < 8 + z * 0.05f) continue;
    if (m.b.Chance(0, 1) > 0.45f) {
      m.Put([](Builder& b) { Tree(b, "#7a8a46", b.Chance(4, 7)); }, x, z);
    } else {
      m.Put([](Builder& b) { Fir(b, b.Chance(5, 9)); }, x, z);
    }
  }
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.2f, 0.8f)); }, 30, 6);
}

const std::map<std::string, Field>& Fields() {
  static const std::map<std::string, Field> fields{
      // ground, patch, rim, half, indoors, sky, fog, ambient, sun
      {"harbour",
       {"cobbles", "#b0a48c", "#9c907a", "#567a5e", 40, false, "#4f8fc4", "#b4ccd0", "#7c8698", "#e8c898", Harbour,
        -22}},
      {"meadow",
       {"grass", "#6c8350", "#5a7348", "#54744e", 80, false, "#5a9ad0", "#b8cce0", "#74868c", "#e4d4a4", Meadow}},
      {"road",
       {"grass", "#6f8850", "#5f7846", "#4a6a48", 105, false, "#6f90a8", "#c8c8b4", "#78808c", "#e0b888", Road}},
      {"hall", {"slabs", "#b8ac94", "#a89a80", "#6a5f50", 30, true, "", "#3a3028", "#80766c", "#d0a878", Hall}},
      {"deepgate", {"slabs", "#5f6f74", "#55646a", "#3a4a52", 45, true, "", "#2b3d4a", "#64788c", "#a0b8c8", Deepgate}},
      {"court",
       {"slabs", "#6f7f74", "#65756a", "#3f6658", 30, false, "#4f90a8", "#a8c8c4", "#6a7a84", "#d0ccb0", Court}},
      {"yard", {"grass", "#8a9456", "#7a864c", "#6a8a52", 30, false, "#6a9cc4", "#d8d4b8", "#808488", "#e8c890", Yard}},
      {"undercroft",
       {"slabs", "#5a6260", "#4f5856", "#39423f", 80, true, "", "#1a2430", "#7888a0", "#98a8b0", Dungeon}},
      {"vault", {"slabs", "#4f6a6e", "#456066", "#2f484e", 80, true, "", "#16303a", "#6c90a0", "#90b8b8", Dungeon}},
      {"castle",
       {"grass", "#66794a", "#566a44", "#4c5c70", 95, false, "#1f4a70", "#d0a48c", "#6c7290", "#f0b070", Castle, -1000,
        "#f0c0a8", 340}},
      {"tower", {"slabs", "#6f6558", "#645a4e", "#4a4238", 45, true, "", "#2a2430", "#887c90", "#c8a890", Dungeon}},
  };
  return fields;
}

}  // namespace

MadeBundle MakeMap(const std::string& asset) {
  std::string name = WithoutLow(asset);
  auto field = Fields().find(name);
  if (field == Fields().end()) return {};
  Map map(name, field->second);
  field->second.fill(map);
  return map.Finish(asset);
}

Vector3 OutOfWalls(const std::string& landscape, Vector3 place, float body) {
  static std::map<std::string, std::vector<Block>> known;
  auto [walls, isNew] = known.try_emplace(landscape);
  auto field = isNew ? Fields().find(landscape.substr(landscape.rfind('/') + 1)) : Fields().end();
  if (field != Fields().end()) {
    Map map(field->first, field->second);
    field->second.fill(map);
    walls->second = std::move(map.blocks);
  }
  for (auto& [middle, size, angle] : walls->second) {
    Quaternion turn = Quaternion::Euler({0, angle, 0});
    Vector3 seen = turn.Inverse() * (place - middle);
    float x = size.x / 2 + body - std::abs(seen.x), z = size.z / 2 + body - std::abs(seen.z);
    if (x <= 0 || z <= 0) continue;
    x < z ? seen.x += std::copysign(x, seen.x) : seen.z += std::copysign(z, seen.z);
    place = middle + turn * seen;
  }
  return place;
}

/// A wall of light around a circle of 1 m, seen from both sides.
static MadeBundle MakeSafeCircle(const std::string& asset) {
  Builder b;
  b.Part("light").Paint("#ffffff");
  constexpr int sides = 64;
  auto at = [](int i, float high) {
    float angle = static_cast<float>(i) * 360 / sides * degrees;
    return Vector3{std::sin(angle), high, std::cos(angle)};
  };
  for (int i = 0; i < sides; ++i) b.Flat({at(i, 0), at(i, 7), at(i + 1, 7), at(i + 1, 0)}, true);
  Package package;
  package.Add(asset, b);
  package.Template(asset,
                   PlainTemplate(asset, "<material name=\"light\" color=\"#6fc8ff60\" lit=\"0\" transparent=\"1\"/>"));
  return package.Finish();
}

namespace {

/// How a thing moves when it is used: where it is at some moments, seen from its place.
struct Move {
  const char* clip;
  std::vector<std::pair<float, Vector3>> places;
};

const std::map<std::string, std::vector<Move>>& Moves() {
  static const std::vector<Move> gate{
      {"before", {{0, {}}}},
      {"locked", {{0, {}}}},
      {"after", {{0, {}}, {0.7f, {0, -2.9f, 0}}}}};  // above it would hide who walks through
  constexpr float above = 5.2f;
  static const std::map<std::string, std::vector<Move>> moves{
      {"door", gate},
      {"door_iron", gate},
      {"rock",  // shakes, and falls
       {{"before", {{0, {0, above, 0}}}},
        {"after",
         {{0, {0, above, 0}},
          {0.6f, {0.08f, above - 0.1f, 0}},
          {1.2f, {-0.08f, above - 0.1f, 0.06f}},
          {1.8f, {0.1f, above - 0.2f, -0.06f}},
          {2.5f, {0, above - 0.3f, 0}},
          {3, {}}}}}},
      {"spears",
       {{"before", {{0, {0, -1.1f, 0}}}},
        {"after", {{0, {0, -1.1f, 0}}, {1.2f, {0, -0.9f, 0}}, {1.35f, {}}, {2.2f, {}}, {2.6f, {0, -1.1f, 0}}}}}}};
  return moves;
}

MadeBundle MakeMovingThing(const std::string& asset, Builder& b, const std::vector<Move>& moves) {
  Package package;
  package.Add(asset, b);
  std::string clips;
  for (auto& move : moves) {
    AnimationClip clip{move.clip, std::max(move.places.back().first, 0.1f), AnimationClip::Wrap::ClampForever};
    AnimationClip::Track track{"part"};
    for (auto& [time, place] : move.places) track.times.push_back(time), track.places.push_back(place);
    clip.tracks.push_back(std::move(track));
    package.Add(clip.name, clip);
    clips += clip.name + " ";
  }
  package.Template(
      asset, fmt::format("<object name=\"{0}\"><material name=\"thing\" keywords=\"ROUGH\"/><Animation clips=\"{1}\" "
                         "playAutomatically=\"0\"/>"
                         "<object name=\"part\"><MeshRenderer mesh=\"{0}\" materials=\"thing\"/>{2}</object></object>",
                         asset, clips, BarriersOf(WithoutLow(asset))));
  return package.Finish();
}

MadeBundle MakeChest(const std::string& asset, const ChestKind& kind) {
  Builder body, lid;
  Chest(body.Part("thing"), kind.wood, kind.metal);
  Lid(lid.Part("thing"), kind.wood, kind.metal);
  Package package;
  package.Add(asset, body), package.Add("lid", lid);
  auto turn = [&](const char* name, Quaternion end) {
    AnimationClip clip{name, 0.6f, AnimationClip::Wrap::ClampForever};
    clip.tracks = {{"lid", {0, clip.length}, {Quaternion(), end}}};
    package.Add(clip.name, clip);
  };
  turn("before", {}), turn("after", Quaternion::Euler(105, 0, 0));
  package.Template(asset,
                   fmt::format("<object name=\"{0}\"><material name=\"thing\"/>"
                               "<Animation clips=\"before after\" playAutomatically=\"0\"/>"
                               "<MeshRenderer mesh=\"{0}\" materials=\"thing\"/><object name=\"lid\" "
                               "at=\"0 0.5 0.3\"><MeshRenderer mesh=\"lid\" materials=\"thing\"/></object></object>",
                               asset));
  return package.Finish();
}

}  // namespace

MadeBundle MakeObject(const std::string& asset) {
  if (asset.starts_with("ofo0101_safezone")) return MakeSafeCircle(asset);
  std::string name = WithoutLow(asset);
  if (auto* chest = std::ranges::find(chests, name, &ChestKind::name); chest != std::end(chests)) {
    return MakeChest(asset, *chest);
  }
  auto thing = Things().find(name);
  Builder b;
  b.Part("thing");
  (thing == Things().end() ? Things().at("barrel") : thing->second)(b);
  if (auto moves = Moves().find(name); moves != Moves().end()) return MakeMovingThing(asset, b, moves->second);
  Package package;
  package.Add(asset, b);
  package.Template(asset, PlainTemplate(asset, "<material name=\"thing\" keywords=\"ROUGH\"/>", BarriersOf(name)));
  return package.Finish();
}

}  // namespace localworld
