/*
 * Builds human figures: a table gives each known name a body, colours, a tool and habits, and
 * AddPerson turns one row into a skinned mesh, its animation clips and the object text that ties
 * them together by name. One Builder collects body, legs, face, hair, cap and tool in turn, and
 * the list of materials it gathers decides afterwards which colours are written. MakePerson puts a
 * single person into a package and makes its text the template.
 */
#include "localworld/bundles/People.h"

namespace localworld {
namespace {

/// What somebody has for the daily work.
using Tool = void (*)(Builder&);

// Arms are spread while a figure is built: what hangs from a lowered hand lies along x, downwards away from the body.

void Basket(Builder& b) {
  // The left arm points to negative x, so the floor of the basket at -0.74 hangs lowest; the wider
  // mouth is at -0.58, and the handle arches back towards the body to -0.42.
  b.Hang("LeftForeArm")
      .Paint("#b08a5a")
      .Tube({{{-0.74f, 1.5f, 0.04f}, {0.11f, 0.13f}}, {{-0.58f, 1.5f, 0.04f}, {0.15f, 0.17f}}}, {0, 0, 1}, 12);
  b.Paint("#8a6a42").Tube({{{-0.58f, 1.5f, 0.2f}, {0.015f, 0.015f}},
                           {{-0.42f, 1.46f, 0.04f}, {0.015f, 0.015f}},
                           {{-0.58f, 1.5f, -0.12f}, {0.015f, 0.015f}}},
                          {0, 1, 0}, 6);
  for (auto [z, color] : {std::pair(-0.03f, "#c8352c"), {0.05f, "#7fb35a"}, {0.12f, "#ffd36b"}})
    b.Paint(color).Ball({-0.56f, 1.5f, z}, {0.05f, 0.06f, 0.05f}, 8);
}
// Two pieces on two bones, so that the bib follows the spine and the skirt the hips. They overlap
// between 0.96 and 0.97, which helps to cover the waist when the figure bends.
void Apron(Builder& b) {
  b.Paint("#8a6a4a").Hang("Spine").Flat(
      {{-0.1f, 1.28f, 0.155f}, {0.1f, 1.28f, 0.155f}, {0.13f, 0.96f, 0.15f}, {-0.13f, 0.96f, 0.15f}}, true);
  b.Hang("Hips").Flat({{-0.15f, 0.97f, 0.155f}, {0.15f, 0.97f, 0.155f}, {0.2f, 0.6f, 0.215f}, {-0.2f, 0.6f, 0.215f}},
                      true);
}
// Apron leaves the builder on its own bone and colour, so both are set anew for the hammer.
void Hammer(Builder& b) {
  Apron(b);
  b.Hang("RightHand").Paint("#8a6238").Cone({0.6f, 1.37f, 0.04f}, {0.98f, 1.37f, 0.04f}, 0.018f, 6, 0.018f);
  b.Paint("#6a7074").Box({0.99f, 1.37f, 0.04f}, {0.08f, 0.08f, 0.18f});
}
void Oar(Builder& b) {
  b.Hang("RightHand").Paint("#a08058").Cone({1.42f, 1.45f, 0.05f}, {-0.6f, 1.45f, 0.05f}, 0.022f, 7, 0.022f);
  b.Box({-0.8f, 1.45f, 0.05f}, {0.5f, 0.03f, 0.16f});
}
void Glass(Builder& b) {
  b.Hang("RightHand").Paint("#c8a76b").Cone({0.66f, 1.38f, 0.05f}, {0.8f, 1.38f, 0.05f}, 0.014f, 6, 0.014f);
  b.Tube({{{0.87f, 1.38f, 0.04f}, {0.08f, 0.08f}}, {{0.87f, 1.38f, 0.06f}, {0.08f, 0.08f}}}, {0, 1, 0}, 14);
  // The pane is 0.028 thick and the rim 0.02: it stands out by 0.004 on each side instead of
  // vanishing inside the rim.
  b.Paint("#bfe8f0").Tube({{{0.87f, 1.38f, 0.036f}, {0.064f, 0.064f}}, {{0.87f, 1.38f, 0.064f}, {0.064f, 0.064f}}},
                          {0, 1, 0}, 14);
}
// On the right arm a greater x ends up lower, so the butt is at 1.42 and the tip at -1 points
// upwards. The blade begins at -0.68, a little before the shaft ends at -0.7, which leaves no gap.
void Spear(Builder& b) {
  b.Hang("RightHand").Paint("#6b4f35").Cone({1.42f, 1.45f, 0.05f}, {-0.7f, 1.45f, 0.05f}, 0.02f, 6, 0.018f);
  b.Paint("#dfe8ee").Cone({-0.68f, 1.45f, 0.05f}, {-1, 1.45f, 0.05f}, 0.055f, 4);
}
void Sash(Builder& b) {
  b.Hang("Spine1").Paint("#c8352c").Flat(
      {{-0.16f, 1.44f, 0.1f}, {-0.1f, 1.44f, 0.12f}, {0.16f, 1.07f, 0.16f}, {0.1f, 1.05f, 0.165f}}, true);
  b.Paint("#ffd36b").Ball({0.12f, 1.06f, 0.17f}, {0.045f, 0.045f, 0.02f}, 8);
}

struct Person {
  bool woman;
  // A cap of 0 means a bare head.
  int face, hair, outfit, cap;
  const char *eyes, *locks, *skin;
  Tool tool;
  std::vector<const char*> habits;  ///< now and then
};

const std::map<std::string, Person>& People() {
  // Built at the first call and kept, so references to its rows stay valid afterwards.
  static const std::map<std::string, Person> people{
      {"mira", {true, 12, 12, 1, 0, "#3a5a78", "#2b2320", "#d9a57a", Basket, {"look", "wave", "stretch"}}},
      {"ferryman", {false, 3, 3, 2, 2, "#3a5a78", "#c9a15a", "#a8713f", Oar, {"look", "yawn", "go"}}},
      {"brenna", {true, 11, 14, 3, 0, "#3a5a78", "#8a3b22", "#6f4526", Hammer, {"stretch", "look", "laugh"}}},
      {"appraiser", {false, 2, 5, 4, 4, "#3a5a78", "#d8d4cc", "#f0c8a0", Glass, {"look", "bow", "yawn"}}},
      {"oda", {true, 13, 11, 5, 0, "#3a5a78", "#35506e", "#d9a57a", Spear, {"look", "stretch"}}},
      {"rook", {false, 1, 2, 1, 1, "#3a5a78", "#6b4a2f", "#a8713f", Sash, {"cheer", "look", "laugh"}}},
      {"saffi", {true, 12, 11, 23, 0, "#4a6a3a", "#c0523a", "#e8b894", Basket, {"look", "wave", "laugh"}}},
      {"peddler", {false, 2, 4, 23, 1, "#5a3a28", "#4a3a2c", "#c88a5c", Apron, {"wave", "look", "bow"}}},
  };
  return people;
}

}  // namespace

std::string AddPerson(Package& package, const std::string& name, Vector3 place, float turn) {
  auto found = People().find(name);
  // Both branches are rows of the static table, so nothing is copied. An unknown name borrows the
  // looks of mira but keeps its own name in the object text.
  const Person& who = found == People().end() ? People().at("mira") : found->second;  // simple figures are all alike
  const Outfit& outfit = OutfitOf(who.outfit);
  Builder b(&HumanRig());
  AddBody(b, who.woman, outfit, "tops"), AddLegs(b, who.woman, outfit, "legs");
  AddFace(b, who.face, who.woman, "face"), AddHair(b, who.hair, who.woman, "hair");
  if (who.cap) AddCap(b, who.cap, "cap");
  // This name matches none of the colour rules below, so the tool's material gets an empty list.
  b.Part("tool");
  who.tool(b);
  package.Add("person", b);
  std::string materials, names, clips;
  for (const std::string& part : b.materials) {
    std::vector<std::string> colors;
    if (part.ends_with("_skin")) colors = {who.skin};
    if (part.ends_with("_body") || part == "cap") colors = outfit.colors;
    if (part == "hair") colors = {who.locks};
    if (part == "face") colors = {who.eyes, "#5a3e28", "#ffffff", "#b0574f"};
    materials += MaterialText(part, colors, "passes=\"Silhouette Outline\"");
    names += part + " ";
  }
  auto motions = PersonMotions(who.woman ? "f" : "m");
  // The first motion is the one that plays by default; the list must not be empty.
  const std::string usual = motions[0].name;
  for (AnimationClip& clip : motions) {
    // Habits are endings of clip names: for mira a clip that ends in _wave is kept, and one that
    // ends in _yawn is left out.
    auto isThis = [&](const char* habit) { return clip.name.ends_with(std::string("_") + habit); };
    if (clip.name != usual && std::ranges::none_of(who.habits, isThis)) continue;
    // The usual clip keeps the wrap it came with; a habit is played through a single time.
    if (clip.name != usual) clip.wrap = AnimationClip::Wrap::Once;
    package.Add(clip);
    clips += clip.name + " ";
  }
  return fmt::format(
      "<object name=\"{}\" at=\"{} {} {}\" turn=\"0 {} 0\">{}{}<object name=\"body\"><SkinnedMeshRenderer "
      "mesh=\"person\" "
      "materials=\"{}\" bones=\"{}\"/></object><Animation clip=\"{}\" clips=\"{}\"/><NpcRandomAction/></object>",
      name, place.x, place.y, place.z, turn, materials, HumanRig().Objects(b.swings()), names, b.bones(), usual, clips);
}

MadeBundle MakePerson(const std::string& asset) {
  Package package;
  std::string person = AddPerson(package, WithoutLow(asset));
  package.Template(asset, person);
  // The template has the asset's full name, while the person was looked up by what WithoutLow
  // leaves of it.
  return package.Finish();
}

}  // namespace localworld
