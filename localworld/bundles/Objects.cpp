#include "localworld/bundles/Things.h"

namespace localworld {
namespace {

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

/// A wall of light around a circle of 1 m, seen from both sides.
MadeBundle MakeSafeCircle(const std::string& asset) {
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
      {"gate", gate},
      {"wall", gate},
      {"firebar", {{"before", {{0, {}}}}}},  // the client turns it
      {"rock",                               // shakes, and falls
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

/// What burns along a bar of fire.
std::string FlamesOf(const std::string& thing) {
  if (thing != "firebar") return "";
  std::string all = "<material name=\"flame\" color=\"#ff8a3c\" lit=\"0\" glows=\"1\" keywords=\"SOFT\"/>";
  for (const char* along : {"8 0.1 0.1", "0.1 0.1 8"}) {
    all += fmt::format(
        "<object name=\"flames\" at=\"0 0.85 0\"><ParticleSystem materials=\"flame\" shape=\"4\" box=\"{}\" "
        "rate=\"70 70\" lifetime=\"0.3 0.6\" speed=\"0.5 1\" size=\"0.3 0.6\" endSize=\"0.2\" most=\"60\"/></object>",
        along);
  }
  return all;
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
      asset,
      fmt::format("<object name=\"{0}\"><material name=\"thing\" keywords=\"ROUGH\"/><Animation clips=\"{1}\" "
                  "playAutomatically=\"0\"/>"
                  "<object name=\"part\"><MeshRenderer mesh=\"{0}\" materials=\"thing\"/>{2}{3}</object></object>",
                  asset, clips, BarriersOf(WithoutLow(asset)), FlamesOf(WithoutLow(asset))));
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
