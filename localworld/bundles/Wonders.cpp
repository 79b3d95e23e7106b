#include "localworld/bundles/Wonders.h"

#include "core/KestroLayerMask.h"

namespace localworld {

void FallingStars(Map& m) {
  m.more +=
      "<material name=\"splinter\" color=\"#a8b8ff\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<object name=\"splinters\" off=\"1\"><object name=\"splinter\"><ParticleSystem materials=\"splinter\" "
      "rate=\"90 90\" lifetime=\"0.3 0.7\" speed=\"0 0.2\" size=\"0.12 0.34\" endSize=\"0.1\" shape=\"0\"/>"
      "<moveThis translationSpeedY=\"-13\" translationSpeedZ=\"5\"/><destroyThisTimed destroyTime=\"1.7\"/></object>"
      "</object><object name=\"dark sky\" at=\"0 20 0\"><TemplateGenerator createThis=\"splinter\" "
      "thisManyTimes=\"100000\" overThisTime=\"90000\" xWidth=\"90\" zWidth=\"90\" detachToWorld=\"0\"/></object>";
}

void Halo(Map& m, Vector3 at, float size, const char* color) {
  Builder sheet;
  sheet.Flat({{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}}, true);
  m.package.Add("halo", sheet);
  AnimationClip beat{"beat", 3, AnimationClip::Wrap::Loop};
  AnimationClip::Track track{"heart", {0, 0.4f, 0.8f, 1.2f, 3}};
  for (float wide : {1.f, 1.16f, 1.02f, 1.2f, 1.f}) track.scales.push_back({wide, wide, wide});
  beat.tracks.push_back(track);
  m.package.Add(beat);
  m.more += fmt::format(
      "<material name=\"halo\" color=\"{0}\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<object name=\"beating\"><Animation clip=\"beat\" clips=\"beat\"/><object name=\"heart\"/></object>"
      "<object name=\"halo\" at=\"{1} {2} {3}\"><MeshRenderer mesh=\"halo\" materials=\"halo\"/><BillBoardObject/>"
      "<TraceScale target=\"heart\" multiply=\"{4}\"/></object>",
      color, at.x, at.y, at.z, size);
}

void Fireflies(Map& m) {
  m.more +=
      "<material name=\"firefly\" color=\"#d8f08a\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>"
      "<object name=\"fireflies\"><PlayerPursuit/><object name=\"swarm\" at=\"0 1.4 0\"><ParticleSystem "
      "materials=\"firefly\" shape=\"4\" box=\"22 2 22\" rate=\"9 9\" lifetime=\"3 5\" speed=\"0.1 0.4\" "
      "size=\"0.08 0.16\" endSize=\"0.2\"/></object></object>";
}

void Mirror(Map& m, Vector2 at, float radius) {
  constexpr int corners = 32;
  std::vector<Vector3> rim;
  for (int i = 0; i < corners; ++i) {
    Vector2 place = Around(static_cast<float>(i) * 360 / corners, radius);
    rim.push_back({place.x, 0, place.y});
  }
  Builder pool;
  pool.Flat(rim);
  m.package.Add("mirror", pool);
  m.more += fmt::format(
      "<material name=\"mirror\" color=\"#8290a4\" lit=\"0\"/><object name=\"mirror\" at=\"{} 0.05 {}\" "
      "layer=\"{}\"><MeshRenderer mesh=\"mirror\" materials=\"mirror\"/><MirrorReflection m_TextureSize=\"256\"/>"
      "</object>",
      at.x, at.y, KestroLayerMask::WATER);
}

void Brambles(Map& m, Vector2 at, float radius) {
  constexpr int twigs = 46;
  for (int i = 0; i < twigs; ++i) {
    Vector2 root = Around(m.b.Chance(0, 360), m.b.Chance(0, radius));
    float high = m.b.Chance(0.25f, 0.8f), wide = m.b.Chance(0.4f, 0.9f);
    m.b.Stand({at.x + root.x, 0, at.y + root.y}, m.b.Chance(0, 360)).Paint(i % 3 ? "#4a3a34" : "#5f4a3a");
    m.b.Tube({{{-wide, 0, 0}, {0.05f, 0.05f}},
              {{-wide * 0.6f, high * 0.7f, 0}, {0.05f, 0.05f}},
              {{0, high, 0}, {0.045f, 0.045f}},
              {{wide * 0.6f, high * 0.7f, 0}, {0.035f, 0.035f}},
              {{wide, 0.05f, 0}, {0.02f, 0.02f}}},
             {0, 0, 1}, 5);
    for (float along : {-0.6f, -0.2f, 0.3f, 0.7f}) {
      Vector3 on{along * wide, high * (1 - std::abs(along)), 0};
      m.b.Cone(on, on + Vector3{0.04f, 0.16f, m.b.Chance(-0.1f, 0.1f)}, 0.03f, 4);
    }
    if (i % 4 == 0) m.b.Paint("#c0302c").Ball({0, high + 0.04f, 0.05f}, {0.06f, 0.06f, 0.06f}, 6);
    if (i % 2 == 0) m.b.Paint("#3f6a34").Ball({wide * 0.4f, high * 0.6f, 0}, {0.16f, 0.05f, 0.12f}, 6);
  }
  m.b.Stand({});
}

/// Two currents, one above the other and faster.
void RunningLight(Map& m, Vector2 from, Vector2 to, float wide) {
  constexpr float picture = 4;
  Vector2 way = to - from, aside = Vector2{way.y, -way.x} * (wide / 2 / way.length());
  Builder strip;
  strip.Flat({{from.x - aside.x, 0, from.y - aside.y},
              {to.x - aside.x, 0, to.y - aside.y},
              {to.x + aside.x, 0, to.y + aside.y},
              {from.x + aside.x, 0, from.y + aside.y}},
             true);
  for (auto& corner : strip.mesh->vertices) corner.uv.y *= way.length() / picture;
  m.package.Add("current", strip), m.package.AddPicture("current", GroundOf("falls").picture);
  for (auto [name, high, moves] :
       {std::tuple("slow", 0.06f, "UVScroller m_MaterialScrollDatas=\"slow _MainTex 0 -0.1\""),
        {"fast", 0.08f, "TweenUV2 m_DataList=\"fast 0 -1 4 4 1\""}}) {
    m.more += fmt::format(
        "<material name=\"{0}\" texture=\"current\" color=\"#2f6a66\" lit=\"0\" glows=\"1\"/><object name=\"{0}\" "
        "at=\"0 {1} 0\"><MeshRenderer mesh=\"current\" materials=\"{0}\"/><{2}/></object>",
        name, high, moves);
  }
}

void Ghost(Map& m, Vector2 at, float turn) {
  Builder figure;
  figure.Tube({{{0, 0.1f, 0}, {0.42f, 0.4f}},
               {{0, 0.7f, 0}, {0.3f, 0.26f}},
               {{0, 1.25f, 0}, {0.26f, 0.18f}},
               {{0, 1.45f, 0}, {0.1f, 0.1f}}},
              {0, 0, 1}, 12);
  figure.Ball({0, 1.64f, 0}, {0.17f, 0.2f, 0.18f}, 10);
  m.package.Add("ghost", figure);
  for (auto [name, end] : {std::pair("prays", Vector3{}), {"wanders", Vector3{3.5f, 0, -1}}}) {
    AnimationClip clip{name, 12, AnimationClip::Wrap::Loop};
    clip.tracks = {{"shroud", {0, 6, 12}, {}, {{}, end, {}}}};
    m.package.Add(clip);
  }
  // It comes for a few seconds, goes to pieces and comes again, as long as anybody may stay.
  constexpr int longest = 1200, round = 24;
  std::string shown, broken;
  for (int time = 0; time < longest; time += round) {
    shown += fmt::format("{} 0 0 0; {} 0.7 0 0; {} 0.7 0 0; {} 0 0 0; ", time, time + 4, time + 14, time + 18);
    broken += fmt::format("{} 0 0 0; {} 0 0 0; {} 0.9 0 0; ", time, time + 13, time + 18);
  }
  shown.resize(shown.size() - 2), broken.resize(broken.size() - 2);
  m.more += fmt::format(
      "<material name=\"ghost\" color=\"#8fc4e8\" lit=\"0\" transparent=\"1\"/><object name=\"ghost\" "
      "at=\"{} 0 {}\" turn=\"0 {} 0\"><Animation clip=\"prays\" clips=\"prays wanders\"/><SimpleAnimTimeLine "
      "targetAnimation=\"ghost\" keyPoints=\"prays 24 1; wanders 24 1\"/><object name=\"shroud\"><MeshRenderer "
      "mesh=\"ghost\" materials=\"ghost\"/><AlphaAnimationController FadeCurve=\"{}\"/><DissolveAnimationController "
      "FadeCurve=\"{}\"/></object></object>",
      at.x, at.y, turn, shown, broken);
}

}  // namespace localworld
