/*
 * Turns the name of an avatar part into a finished bundle. MakeAvatarPart reads sex, number and
 * kind from the name, lets the matching function fill a Builder, gathers the material text
 * alongside, and packs both under the full name. The skeleton from HumanRig is shared by the
 * skinned parts, which is what lets separately made tops, legs and hair move as one figure. Part
 * names in the mesh and names in the material text have to agree, since the template refers to
 * materials by name.
 */
#include "localworld/bundles/People.h"

namespace localworld {
namespace {

using Colors = std::vector<std::string>;
// The four colours become _ColorA to _ColorD of the material, and the number after them is the
// coat's length below the waist. Number 1 must stay, because OutfitOf falls back on it.
const std::map<int, Outfit> outfits{
    {1, {{"#4f6f57", "#7b5a3a", "#d9c79c", "#c8a76b"}, 0.22f, false, true}},
    {2, {{"#5f7690", "#2f3b4a", "#c8d0d8", "#c8a76b"}, 0.16f, true, false}},
    {3, {{"#c4924a", "#6b4f35", "#f3ead2", "#8a3b22"}, 0.10f, false, true}},
    {4, {{"#2f857f", "#1c4a55", "#d6efe6", "#8fd8ff"}, 0.52f, false, true}},
    {5, {{"#454c92", "#1e2145", "#ffd36b", "#f4efe0"}, 0.30f, true, true, true}},
    {6, {{"#6d8a7d", "#4a5d55", "#cdd9d2", "#a9b8b0"}, 0.10f, false, false}},
    {7, {{"#8fb4dc", "#3d5068", "#ffffff", "#ffd36b"}, 0.16f, true, false}},
    {8, {{"#efb862", "#8a6238", "#ffffff", "#ffd36b"}, 0.10f, false, true}},
    {9, {{"#49c0b6", "#256a78", "#ffffff", "#ffd36b"}, 0.52f, false, true}},
    {10, {{"#7078e0", "#2b2f66", "#ffe9a0", "#ffffff"}, 0.30f, true, true, true}},
    {21, {{"#f4efe0", "#2f4f86", "#2f4f86", "#c8a76b"}, 0.05f, false, true}},
    {22, {{"#c8352c", "#7a1c22", "#ffd36b", "#f4efe0"}, 0.36f, true, true, true}},
    {23, {{"#efe3c4", "#8a6d4b", "#a9b98c", "#6b4a2f"}, 0.18f, false, false}},
    {24, {{"#3b3350", "#1b1828", "#8c6fd0", "#c08bff"}, 0.44f, false, true, true}},
};
const char* skinTone = "#f0c8a0";

/// Hangs on a bone, so it is built around that.
void Accessory(Builder& b, int number) {
  b.Part("accessory").Paint(colors::white, Main);
  if (number == 1) {  // wings
    for (float x : {-1.f, 1.f}) {
      b.Flat({{x * 0.03f, 0.02f, -0.13f}, {x * 0.22f, 0.34f, -0.24f}, {x * 0.4f, 0.2f, -0.26f}, {x * 0.2f, 0, -0.2f}},
             true);
      b.Paint(colors::white, Second);
      b.Flat({{x * 0.03f, 0, -0.13f}, {x * 0.26f, -0.02f, -0.22f}, {x * 0.22f, -0.22f, -0.2f}}, true);
      // The next wing starts in the first colour again.
      b.Paint(colors::white, Main);
    }
  } else if (number == 2) {  // a lantern at the belt
    b.Ball({0.17f, -0.08f, 0.06f}, {0.05f, 0.065f, 0.05f}, 8);
    b.Paint(colors::white, Second).Cone({0.17f, -0.02f, 0.06f}, {0.17f, 0.02f, 0.06f}, 0.04f);
    b.Cone({0.17f, -0.15f, 0.06f}, {0.17f, -0.17f, 0.06f}, 0.035f, 8, 0.03f);
  } else {  // a gull on the shoulder
    // Counted from the left shoulder at -0.05, this comes to -0.17, right above the joint of the
    // arm.
    constexpr float x = -0.12f;
    b.Ball({x, 0.1f, -0.01f}, {0.05f, 0.05f, 0.085f}, 8).Ball({x, 0.165f, 0.05f}, {0.035f, 0.035f, 0.037f}, 8);
    b.Paint(colors::white, Second).Cone({x, 0.163f, 0.08f}, {x, 0.158f, 0.125f}, 0.014f, 5);
    b.Cone({x, 0.11f, -0.08f}, {x, 0.1f, -0.18f}, 0.04f, 5);
  }
}

/// Of the `<material>` elements in this text.
std::string NamesOf(std::string_view materials) {
  // Expects the name to be the first attribute, just as MaterialText writes it. Two materials
  // "a_skin" and "a_face" give "a_skin a_face", in the order of the text; without any the result
  // is empty.
  constexpr std::string_view start = "<material name=\"";
  std::string names;
  for (size_t at = 0; (at = materials.find(start, at)) != materials.npos;) {
    at += start.size();
    if (!names.empty()) names += ' ';
    names += materials.substr(at, materials.find('"', at) - at);
  }
  return names;
}

}  // namespace

const Outfit& OutfitOf(int number) {
  // A number without an outfit gets the first one, so callers needn't check. The reference points
  // into the table and stays good.
  auto found = outfits.find(number);
  return found == outfits.end() ? outfits.at(1) : found->second;
}

// Built on the first call and shared from then on. Places are those in the whole figure, standing
// with its arms stretched out, not relative to the parent. Each bone comes after its parent. The
// numbers in the chains of the body lie close to these joints, so moving one means moving the
// other.
const Rig& HumanRig() {
  static const Rig rig = [] {
    Rig r{{{"Hips", "", {0, 0.95f, 0}},
           {"Spine", "Hips", {0, 1.07f, 0}},
           {"Spine1", "Spine", {0, 1.22f, 0}},
           {"Neck", "Spine1", {0, 1.46f, 0}},
           {"Head", "Neck", {0, 1.54f, 0.005f}},
           {"Eyes", "Head", {0, 1.656f, 0.005f}}}};
    BothSides([&](std::string side, float x) {
      r.bones.insert(r.bones.end(), {{side + "Shoulder", "Spine1", {x * 0.05f, 1.385f, 0}},
                                     {side + "Arm", side + "Shoulder", {x * 0.17f, 1.385f, 0}},
                                     {side + "ForeArm", side + "Arm", {x * 0.42f, 1.385f, 0}},
                                     {side + "Hand", side + "ForeArm", {x * 0.62f, 1.385f, 0}},
                                     {side + "Weapon", side + "Hand", {x * 0.68f, 1.375f, 0.02f}},
                                     {side + "UpLeg", "Hips", {x * 0.084f, 0.9f, 0}},
                                     {side + "Leg", side + "UpLeg", {x * 0.084f, 0.53f, 0.004f}},
                                     {side + "Foot", side + "Leg", {x * 0.084f, 0.15f, -0.008f}}});
    });
    // These swing by themselves: each carries the text of its spring. Skirt and AddCape look them
    // up by name.
    r.bones.insert(r.bones.end(),
                   {{"Hair", "Head", {0, 1.6f, -0.16f}, "<SpringBone length=\"0.3\" limit=\"48\"/>"},
                    {"HairEnd", "Hair", {0, 1.34f, -0.19f}, "<SpringBone length=\"0.25\" limit=\"34\"/>"},
                    {"Cape", "Spine1", {0, 1.4f, -0.1f}, "<SpringBone length=\"0.5\" limit=\"42\" inwards=\"0\"/>"},
                    {"CapeEnd", "Cape", {0, 0.92f, -0.2f}, "<SpringBone length=\"0.45\" limit=\"30\"/>"},
                    {"Coat", "Hips", {0, 1, 0}, "<SpringBone length=\"0.5\" limit=\"11\" inwards=\"1\"/>"}});
    return r;
  }();
  return rig;
}

// Channels get letters in order, so two colours give _ColorA and _ColorB. Nothing is escaped:
// names and colours must be free of quotes, and more has to be ready-made attributes.
std::string MaterialText(const std::string& name, const std::vector<std::string>& channels, const std::string& more) {
  std::string text = fmt::format("<material name=\"{}\"", name);
  for (size_t i = 0; i < channels.size(); ++i) text += fmt::format(" _Color{}=\"{}\"", char('A' + i), channels[i]);
  return text + " " + more + "/>";
}

// The name also serves as that of the mesh, so the mesh has to be in the package under the same
// name. The renderer's list is read back out of the material text, so both keep the same order.
// The bones stand beside the object with the renderer, not below it.
std::string SkinnedTemplate(const std::string& name, const std::string& materials, const Rig& rig, const Builder& mesh,
                            const std::string& more) {
  return fmt::format(
      "<object name=\"{0}\">{1}{2}<object name=\"body\"><SkinnedMeshRenderer mesh=\"{0}\" materials=\"{3}\" "
      "bones=\"{4}\"/></object>{5}</object>",
      name, materials, rig.Objects(mesh.swings()), NamesOf(materials), mesh.bones(), more);
}

// For a mesh that hangs on no bones; here too the mesh must have the template's name.
std::string PlainTemplate(const std::string& name, const std::string& materials, const std::string& more) {
  return fmt::format("<object name=\"{0}\">{1}<MeshRenderer mesh=\"{0}\" materials=\"{2}\"/>{3}</object>", name,
                     materials, NamesOf(materials), more);
}

// A name without a digit or with an unknown ending gives an empty bundle. Otherwise "f21_tops",
// for example, means a woman in outfit 21. Parts and materials use the shortened name, but mesh
// and template the full one.
MadeBundle MakeAvatarPart(const std::string& fullName) {
  std::string name = WithoutLow(fullName);
  bool woman = name[0] == 'f';
  size_t digit = name.find_first_of("0123456789");
  if (digit == std::string::npos) return {};
  // Reading stops at the first character that isn't a digit, so the ending does no harm.
  int number = std::atoi(name.c_str() + digit);
  const Outfit& outfit = OutfitOf(number);
  Colors hair{"#6b4a2f"}, skin{skinTone}, face{"#3a5a78", "#5a3e28", "#ffffff", "#b0574f"};
  Package package;
  Builder b(&HumanRig());
  std::string materials;
  // Adds to the text in the order of the calls, once for each part that the builder was given.
  auto paint = [&](const std::string& material, const Colors& colors, const char* more = "") {
    materials += MaterialText(material, colors, std::string("passes=\"Silhouette Outline\" ") + more);
  };
  // Skin has one tone everywhere, so that face, neck and hands match although they come from
  // different bundles.
  auto bare = [&](const std::string& part) { paint(part + "_skin", skin, "_RimColor=\"#33281f00\""); };
  if (name.ends_with("_face")) {
    AddFace(b, number, woman, name);
    bare(name), paint(name, face);
  } else if (name.ends_with("_hair")) {
    AddHair(b, number, woman, name);
    paint(name, hair);
  } else if (name.ends_with("_tops")) {
    AddBody(b, woman, outfit, name);
    // AddBody opens exactly these two parts, "_body" and "_skin".
    paint(name + "_body", outfit.colors), bare(name);
  } else if (name.ends_with("_bottoms")) {
    AddLegs(b, woman, outfit, name);
    paint(name + "_body", outfit.colors);
  } else if (name.ends_with("_cap")) {
    AddCap(b, number, name);
    paint(name, outfit.colors);
  } else if (name.ends_with("_ctb")) {  // a whole figure, for as long as the real one isn't there
    // The legs get a name of their own because both functions add "_body" to it. Face and hair are
    // number 1 whatever the figure's number is.
    AddBody(b, woman, outfit, name), AddLegs(b, woman, outfit, name + "_legs");
    AddFace(b, 1, woman, name + "_face"), AddHair(b, 1, woman, name + "_hair");
    paint(name + "_body", outfit.colors), bare(name), paint(name + "_legs_body", outfit.colors);
    bare(name + "_face"), paint(name + "_face", face), paint(name + "_hair", hair);
  } else if (name.ends_with("_acc")) {
    const char* bones[] = {"Spine1", "Hips", "LeftShoulder"};
    const Colors looks[] = {{"#cfe98a", "#8fd8a0"}, {"#ffb35c", "#7a3b22"}, {"#f4f4f4", "#d99a3c"}};
    // Numbers out of range take the nearest accessory: 0 becomes the first, 7 the third. Bones and
    // looks are indexed together, so their rows must stay in step with the branches of Accessory.
    int which = std::clamp(number, 1, 3) - 1;
    // Needs no skeleton: it isn't skinned, but sits as a stiff mesh in an object with the bone's
    // name.
    Builder thing;
    Accessory(thing, which + 1);
    package.Add(fullName, thing);
    package.Template(
        fullName,
        fmt::format("<object name=\"{0}\">{1}<object name=\"{2}\"><MeshRenderer mesh=\"{0}\" "
                    "materials=\"accessory\"/></object></object>",
                    fullName, MaterialText("accessory", looks[which], "passes=\"Silhouette Outline\""), bones[which]));
    // Returns here because its template differs from that of the skinned parts below.
    return package.Finish();
  } else {
    return {};
  }
  package.Add(fullName, b);
  package.Template(
      fullName,
      SkinnedTemplate(fullName, materials, HumanRig(), b,
                      name.ends_with("_ctb") ? "<Animation playAutomatically=\"0\"/><object name=\"master\"/>" : ""));
  return package.Finish();
}

}  // namespace localworld
