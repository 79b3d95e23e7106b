/*
 * Places the lights of a map and works them into its surfaces. Torch, Fire and Brazier build the
 * thing, note its flames in fires and wicks and list a lamp through Light(). Shine() gives the
 * lamps their walls and multiplies their light into the corners of the meshes, Probes() measures
 * the same lamps for whoever moves, and AddFires() writes out the flames. Meshes must be built and
 * colored before Shine(), and Shine() must precede Probes(), which needs those walls. Sky, gleams
 * and the course of the day are added as text to more.
 */
#include "localworld/bundles/Map.h"

#include "core/KestroLayerMask.h"
#include "engine/LightProbes.h"

namespace localworld {

constexpr Color firelight{1.5f, 0.92f, 0.46f};

void Map::Torch(float x, float z, float high) {
  b.Stand({x, 0, z}).Paint("#4a3a2a").Cone({0, 0, 0}, {0, high - 0.2f, 0}, 0.07f, 6, 0.05f);
  b.Paint("#3a3834")
      .Cone({0, 0, 0}, {0, 0.16f, 0}, 0.26f, 6, 0.12f)
      .Cone({0, high - 0.3f, 0}, {0, high, 0}, 0.07f, 6, 0.17f);
  b.Stand({});
  fires.push_back({x, high, z});
  // A wick is a bare point for flames to rise from. AddFires() counts them, so more wicks mean
  // more flames.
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

// The walls stay empty until Shine() fills them; before that, Lamp::On() finds nothing in the way.
void Map::Light(Vector3 at, Color glow, float reach) { lamps.push_back({at, glow, reach, {}}); }

/// All flames of a map are one swarm, and all light below them is one sheet.
void Map::AddFires() {
  // A map without fires gets neither the meshes nor the materials. Otherwise 13 flames a second
  // are made per wick, and as many may live at once: a torch and a campfire have 7 wicks, so 91.
  if (fires.empty()) return;
  for (Vector3 fire : fires) pools.Stand({fire.x, 0.04f, fire.z}).Square(3.6f);
  package.Add("wicks", wicks), package.Add("pools", pools);
  size_t flames = wicks.mesh->vertices.size();
  more += fmt::format(
      "<material name=\"fire\" color=\"#ff9a4a\" lit=\"0\" glows=\"1\" keywords=\"SOFT WALL\"/>"
      "<material name=\"light\" color=\"#ff9a4a38\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<object name=\"pools\"><MeshRenderer mesh=\"pools\" materials=\"light\"/></object>"
      "<object name=\"wicks\"><MeshRenderer mesh=\"wicks\" materials=\"fire\"/></object>"
      "<object name=\"fires\"><ParticleSystem materials=\"fire\" shape=\"5\" surface=\"wicks\" rate=\"{0} {0}\" "
      "lifetime=\"0.4 0.7\" speed=\"0.6 1\" size=\"0.25 0.5\" endSize=\"0.3\" most=\"{0}\"/></object>",
      flames * 13);
}

/// How much brighter it is there, without a thought of which way a surface looks.
Vector3 Map::Lamp::On(Vector3 place) const {
  // The light falls off by the square of what is left of the reach: at half of it a quarter
  // remains, and at its end nothing.
  float near = 1 - Distance(at, place) / reach;
  if (near <= 0) return {};
  bool isDark = std::ranges::any_of(walls, [&](auto& wall) { return wall.Crosses(at, place, -0.06f); });
  return isDark ? Vector3{} : Vector3{glow.r, glow.g, glow.b} * (near * near);
}

void Map::Shine() {
  for (Lamp& lamp : lamps) {
    for (auto& wall : shades) {
      bool isNear = Distance(wall.middle, lamp.at) < lamp.reach + wall.Reach();
      // A wall that holds the lamp itself is left out, or it would darken everything the lamp
      // reaches. Walls too far away are skipped, so On() has fewer to test. A second run would add
      // them again and brighten the corners twice.
      if (isNear && !wall.Crosses(lamp.at, lamp.at, 0.1f)) lamp.walls.push_back(wall);
    }
  }
  for (auto* part : {&b, &masonry, &ground, &roads}) ShineOn(*part->mesh);
  for (auto& [kind, floor] : floors) ShineOn(*floor.mesh);
  for (auto& [place, meadow] : meadows) ShineOn(*meadow);
}

void Map::ShineOn(engine::Mesh& mesh) const {
  Color sky = *Color::FromHtml(field.ambient) + *Color::FromHtml(field.sun) * (field.indoors ? 0 : 0.8f);
  // Light is stored as a factor on the color, relative to the sky, so no channel of sky may be 0.
  // With a sky of 0.5 the cap is 2.7: a factor of 4, 2.84, 1.92 is scaled as a whole to 2.7, 1.92,
  // 1.30 and keeps its hue.
  const float most = 1.35f / std::max({sky.r, sky.g, sky.b});  // or it would be white
  for (auto& [place, normal, uv, color, channel] : mesh.vertices) {
    Vector3 light;
    for (const Lamp& lamp : lamps) {
      if (std::abs(lamp.at.x - place.x) > lamp.reach || std::abs(lamp.at.z - place.z) > lamp.reach) continue;
      float facing = Dot((lamp.at - place).normalized(), normal);
      // Surfaces turned slightly away still get a little: facing 1 counts fully, 0 gives 0.2, and
      // 0.06 is the least. The place is moved 0.1 off the surface before walls are tested.
      if (facing > -0.3f) light += lamp.On(place + normal * 0.1f) * std::max(facing * 0.8f + 0.2f, 0.06f);
    }
    Vector3 more{1 + light.x / sky.r, 1 + light.y / sky.g, 1 + light.z / sky.b};
    more *= std::min(most / std::max({more.x, more.y, more.z}), 1.f);
    color.r *= more.x, color.g *= more.y, color.b *= more.z;
  }
}

void Map::Probes() {
  std::vector<Vector3> places;
  for (float x = -1; x <= 1; x += 0.2f) {
    for (float z = -1; z <= 1; z += 0.2f) places.push_back({x * field.half, 1, z * field.half});
  }
  auto add = [&](Vector3 place) {  // each is looked at for everybody who moves
    constexpr float apart = 3;
    // A new place must keep 3 units from those already there, so lamps close together do not pile
    // up probes.
    if (std::ranges::none_of(places, [&](Vector3 one) { return Distance(one, place) < apart; }))
      places.push_back(place);
  };
  for (const Lamp& lamp : lamps) {
    for (float away : {1.5f, lamp.reach * 0.55f}) {
      for (Vector3 side : {Vector3{away, 0, 0}, {-away, 0, 0}, {0, 0, away}, {0, 0, -away}})
        add(Vector3{lamp.at.x, 1, lamp.at.z} + side);
    }
  }
  Color sky = *Color::FromHtml(field.ambient);
  Vector3 even{sky.r, sky.g, sky.b};
  LightProbes measured;
  for (Vector3 place : places) {
    LightAround light{Vector3{}, even * 0.3f, {}, even * (field.indoors ? 1.6f : 0.9f)};  // people stay in sight
    for (const Lamp& lamp : lamps) {
      Vector3 way = (lamp.at - place).normalized(), shine = lamp.On(place) * 0.5f;
      // The first three entries hold the light by direction and the last the even part. A lamp
      // straight above adds to the second and the last.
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
  // Clear at the horizon and below, and of full color from a height of about 208.
  for (auto& corner : dome.mesh->vertices) corner.color = above.WithAlpha(Clamp01(corner.position.y / far * 2.4f));
  package.Add("sky", dome);
  more += fmt::format(
      "<material name=\"sky\" color=\"{}\" lit=\"0\" transparent=\"1\" bothSides=\"1\" keywords=\"SKY "
      "CLOUDS\"/><object "
      "name=\"sky\" layer=\"{}\"><MeshRenderer mesh=\"sky\" materials=\"sky\" sortingOrder=\"-100\"/></object>",
      field.clouds, KestroLayerMask::BACKGROUND);
}

void Map::Gleam(Vector3 at, Vector2 size, const char* color, float turn) {
  // The sheet goes into the package once, at the first gleam; later ones share it by name and set
  // their own size by scale.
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

void Map::Garland(Vector3 from, Vector3 to, int lamps, float sag) {
  // The sag is a parabola, 0 at both ends and full in the middle; at a quarter of the way it is
  // 0.75 of sag.
  auto at = [&](float t) { return from + (to - from) * t - Vector3{0, sag * 4 * t * (1 - t), 0}; };
  for (int i = 0; i < lamps; ++i) {
    // Each lamp hangs in the middle of its own piece of rope, and the pieces meet: with 4 lamps
    // the first is at 0.125 and its piece runs from 0 to 0.25.
    float t = (static_cast<float>(i) + 0.5f) / static_cast<float>(lamps), half = 0.5f / static_cast<float>(lamps);
    b.Paint("#3a3430").Cone(at(t - half), at(t + half), 0.015f, 4, 0.015f);
    b.Paint("#3a3430").Cone(at(t), at(t) - Vector3{0, 0.16f, 0}, 0.05f, 6, 0.09f);
    b.Paint(i % 3 ? Color{2, 1.5f, 0.75f, 1} : Color{2, 0.95f, 0.55f, 1});
    b.Ball(at(t) - Vector3{0, 0.28f, 0}, {0.13f, 0.16f, 0.13f}, 8);
  }
}

void Map::Day(const char* stages) {
  more += fmt::format("<SceneRenderChangeSettings isLoop=\"1\" renderSetting=\"{}\"/>", stages);
}

}  // namespace localworld
