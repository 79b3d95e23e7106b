#include "localworld/bundles/Figures.h"

namespace localworld {
namespace {

using Colors = std::vector<std::string>;
enum Channel { Main = 1, Second, Trim, Accent };

/// What clothes look like: four colours, and what hangs on them.
struct Outfit {
  Colors colors;
  float coat = 0;  ///< how far down it reaches, in metres from the waist
  bool plates = false, collar = false;
};
const std::map<int, Outfit> outfits{
    {1, {{"#4f6f57", "#7b5a3a", "#d9c79c", "#c8a76b"}, 0.22f, false, true}},
    {2, {{"#5f7690", "#2f3b4a", "#c8d0d8", "#c8a76b"}, 0.16f, true, false}},
    {3, {{"#c4924a", "#6b4f35", "#f3ead2", "#8a3b22"}, 0.10f, false, true}},
    {4, {{"#2f857f", "#1c4a55", "#d6efe6", "#8fd8ff"}, 0.52f, false, true}},
    {5, {{"#454c92", "#1e2145", "#ffd36b", "#f4efe0"}, 0.30f, true, true}},
    {6, {{"#6d8a7d", "#4a5d55", "#cdd9d2", "#a9b8b0"}, 0.10f, false, false}},
    {7, {{"#8fb4dc", "#3d5068", "#ffffff", "#ffd36b"}, 0.16f, true, false}},
    {8, {{"#efb862", "#8a6238", "#ffffff", "#ffd36b"}, 0.10f, false, true}},
    {9, {{"#49c0b6", "#256a78", "#ffffff", "#ffd36b"}, 0.52f, false, true}},
    {10, {{"#7078e0", "#2b2f66", "#ffe9a0", "#ffffff"}, 0.30f, true, true}},
    {21, {{"#f4efe0", "#2f4f86", "#2f4f86", "#c8a76b"}, 0.05f, false, true}},
    {22, {{"#c8352c", "#7a1c22", "#ffd36b", "#f4efe0"}, 0.36f, true, true}},
    {23, {{"#efe3c4", "#8a6d4b", "#a9b98c", "#6b4a2f"}, 0.18f, false, false}},
    {24, {{"#3b3350", "#1b1828", "#8c6fd0", "#c08bff"}, 0.44f, false, true}},
};
const Outfit& OutfitOf(int number) {
  auto found = outfits.find(number);
  return found == outfits.end() ? outfits.at(1) : found->second;
}

const char* skinTone = "#f0c8a0";

/// Heads are drawn larger than they would be, so that faces can be read from afar.
Builder& Head(Builder& b) { return b.Hang("Head").Grow(1.24f, {0, 1.52f, 0}); }

/// Does the same for the left side (-1) and the right one (1).
template <class Make>
void BothSides(Make make) {
  make("Left", -1.f), make("Right", 1.f);
}

void Body(Builder& b, bool woman, const Outfit& outfit, const std::string& name) {
  float chest = woman ? 0.148f : 0.172f, waist = woman ? 0.112f : 0.132f, hips = woman ? 0.15f : 0.14f;
  b.Part(name + "_body").Paint(colors::white, Main);
  b.Tube({{{0, 0.9f, 0}, {hips, 0.112f}, "Hips"},
          {{0, 1.03f, 0}, {waist, 0.095f}, "Spine"},
          {{0, 1.18f, 0}, {chest - 0.015f, 0.108f}, "Spine1"},
          {{0, 1.32f, woman ? 0.012f : 0}, {chest, woman ? 0.122f : 0.112f}, "Spine1"},
          {{0, 1.41f, 0}, {chest - 0.025f, 0.09f}, "Spine1"},
          {{0, 1.45f, 0}, {0.07f, 0.065f}, "Spine1"}});
  if (outfit.coat > 0) {
    float end = 0.98f - outfit.coat, wide = 0.16f + outfit.coat * 0.26f;
    b.Tube({{{0, 1.02f, 0}, {waist + 0.012f, 0.107f}, "Hips"},
            {{0, 0.9f, 0}, {0.168f, 0.132f}, "Hips"},
            {{0, end, 0}, {wide, wide * 0.86f}, "Hips"}});
    b.Paint(colors::white, Trim);
    b.Tube({{{0, end + 0.012f, 0}, {wide + 0.004f, wide * 0.86f + 0.004f}, "Hips"},
            {{0, end - 0.012f, 0}, {wide + 0.004f, wide * 0.86f + 0.004f}, "Hips"}});
  }
  b.Paint(colors::white, Second);
  b.Tube({{{0, 1.0f, 0}, {waist + 0.018f, 0.112f}, "Spine"}, {{0, 1.05f, 0}, {waist + 0.018f, 0.112f}, "Spine"}});
  b.Paint(colors::white, Accent).Hang("Spine").Box({0, 1.025f, 0.112f}, {0.05f, 0.045f, 0.02f});
  b.Paint(colors::white, Trim);
  b.Tube(
      {{{0, 1.42f, 0}, {0.082f, 0.076f}, "Spine1"}, {{0, outfit.collar ? 1.49f : 1.45f, 0}, {0.086f, 0.08f}, "Neck"}});
  BothSides([&](std::string side, float x) {
    std::string arm = side + "Arm", fore = side + "ForeArm";
    b.Paint(colors::white, Main);
    b.Tube({{{x * 0.13f, 1.385f, 0}, {0.064f, 0.064f}, side + "Shoulder"},
            {{x * 0.2f, 1.385f, 0}, {0.058f, 0.06f}, arm},
            {{x * 0.4f, 1.385f, 0}, {0.048f, 0.048f}, arm},
            {{x * 0.45f, 1.385f, 0}, {0.048f, 0.048f}, fore},
            {{x * 0.58f, 1.385f, 0}, {0.05f, 0.05f}, fore}});
    b.Paint(colors::white, Trim);
    b.Tube({{{x * 0.565f, 1.385f, 0}, {0.056f, 0.056f}, fore}, {{x * 0.6f, 1.385f, 0}, {0.056f, 0.056f}, fore}});
    if (outfit.plates) {
      b.Paint(colors::white, Accent).Hang(arm).Ball({x * 0.21f, 1.41f, 0}, {0.085f, 0.06f, 0.085f}, 8);
    }
  });
  b.Part(name + "_skin").Paint(colors::white, Main);
  b.Tube({{{0, 1.42f, 0}, {0.05f, 0.05f}, "Neck"}, {{0, 1.53f, 0.005f}, {0.046f, 0.046f}, "Neck"}});
  BothSides([&](std::string side, float x) {
    b.Tube({{{x * 0.57f, 1.385f, 0}, {0.036f, 0.036f}, side + "ForeArm"},
            {{x * 0.64f, 1.385f, 0}, {0.034f, 0.038f}, side + "Hand"}});
    b.Hang(side + "Hand").Ball({x * 0.675f, 1.385f, 0.005f}, {0.05f, 0.034f, 0.045f}, 8);
    b.Ball({x * 0.66f, 1.39f, 0.045f}, {0.028f, 0.016f, 0.018f}, 6);
  });
}

void Legs(Builder& b, bool woman, const Outfit& outfit, const std::string& name) {
  b.Part(name + "_body");
  float apart = woman ? 0.078f : 0.084f;
  b.Paint(colors::white, Second);
  b.Tube({{{0, 0.98f, 0}, {woman ? 0.125f : 0.13f, 0.1f}, "Hips"},
          {{0, 0.9f, 0}, {woman ? 0.152f : 0.145f, 0.115f}, "Hips"},
          {{0, 0.83f, 0}, {0.12f, 0.1f}, "Hips"}});
  BothSides([&](std::string side, float x) {
    x *= apart;
    std::string up = side + "UpLeg", low = side + "Leg", foot = side + "Foot";
    b.Paint(colors::white, Second);
    b.Tube({{{x, 0.92f, 0}, {0.078f, 0.092f}, up},
            {{x, 0.75f, 0}, {0.075f, 0.084f}, up},
            {{x, 0.56f, 0.004f}, {0.06f, 0.064f}, up},
            {{x, 0.5f, 0.004f}, {0.058f, 0.06f}, low},
            {{x, 0.3f, -0.006f}, {0.05f, 0.052f}, low}});
    b.Paint(colors::white, Main);
    b.Tube({{{x, 0.37f, -0.004f}, {0.066f, 0.07f}, low},
            {{x, 0.2f, -0.008f}, {0.054f, 0.058f}, low},
            {{x, 0.1f, -0.008f}, {0.052f, 0.06f}, foot},
            {{x, 0.02f, 0}, {0.052f, 0.066f}, foot}});
    b.Hang(foot).Ball({x, 0.045f, 0.06f}, {0.05f, 0.045f, 0.1f}, 8);
    b.Paint(colors::white, Trim);
    b.Tube({{{x, 0.385f, -0.004f}, {0.07f, 0.074f}, low}, {{x, 0.35f, -0.004f}, {0.07f, 0.074f}, low}});
    if (outfit.plates) b.Paint(colors::white, Accent).Hang(low).Ball({x, 0.52f, 0.055f}, {0.045f, 0.055f, 0.025f}, 6);
  });
}

void Face(Builder& b, int number, bool woman, const std::string& name) {
  Head(b).Part(name + "_skin").Paint(colors::white, Main);
  b.Ball({0, 1.645f, 0.005f}, {0.142f, 0.158f, 0.146f}, 16);
  b.Ball({0, 1.565f, 0.03f}, {0.1f, 0.07f, 0.1f}, 12);
  b.Ball({0, 1.61f, 0.151f}, {0.014f, 0.014f, 0.014f}, 6);
  BothSides([&](std::string, float x) { b.Ball({x * 0.142f, 1.63f, 0}, {0.016f, 0.034f, 0.024f}, 6); });
  b.Part(name).Paint(colors::white, Main);
  float high = number == 2 ? 0.034f : number == 3 ? 0.022f : 0.029f, tilt = number == 3 ? -12.f : number == 2 ? 8.f : 0;
  BothSides([&](std::string, float x) {
    b.Paint(Color{0.12f, 0.1f, 0.12f}).Ball({x * 0.056f, 1.635f, 0.136f}, {0.0245f, high + 0.004f, 0.016f}, 10);
    b.Paint(colors::white, Main).Ball({x * 0.056f, 1.632f, 0.141f}, {0.0195f, high, 0.0155f}, 10);
    b.Paint(colors::white).Ball({x * 0.056f + 0.006f, 1.645f, 0.153f}, {0.006f, 0.008f, 0.005f}, 6);
    b.Paint(Color{0.3f, 0.2f, 0.16f});
    float brow = 1.688f, lean = std::tan(tilt * degrees) * 0.02f;
    b.Cone({x * 0.036f, brow - lean, 0.142f}, {x * 0.08f, brow + lean, 0.127f}, woman ? 0.0045f : 0.007f, 5, 0.003f);
  });
  b.Paint(Color{0.62f, 0.28f, 0.26f}).Box({0, 1.566f, 0.129f}, {number == 2 ? 0.036f : 0.026f, 0.006f, 0.008f});
}

void Hair(Builder& b, int number, bool woman, const std::string& name) {
  Head(b).Part(name).Paint(colors::white, Main);
  b.Ball({0, 1.675f, -0.016f}, {0.158f, 0.152f, 0.152f}, 14);
  auto strand = [&](Vector3 from, Vector3 to, float wide) { b.Cone(from, to, wide, 6, 0.004f); };
  // The fringe falls to one side.
  for (int i = -3; i <= 3; ++i) {
    float x = static_cast<float>(i) * 0.036f;
    float drop = number == 5 ? b.Chance(0.04f, 0.09f) : 0.062f - std::abs(x) * 0.1f;
    strand({x * 0.9f, 1.768f, 0.075f}, {x * 1.35f + 0.018f, 1.768f - drop, 0.152f - std::abs(x) * 0.32f}, 0.036f);
  }
  BothSides([&](std::string, float x) {
    strand({x * 0.135f, 1.72f, 0.055f}, {x * 0.146f, woman ? 1.54f : 1.6f, 0.062f}, 0.034f);
  });
  if (number == 2 || number == 4) {  // wavy, long
    float end = number == 4 ? 1.18f : 1.42f;
    for (int i = -3; i <= 3; ++i) {
      float x = static_cast<float>(i) * 0.042f;
      strand({x, 1.66f, -0.11f}, {x * 1.25f, end + std::abs(x) * 0.6f, -0.15f + std::abs(x) * 0.3f}, 0.05f);
    }
  }
  if (number == 3) {  // tied
    b.Ball({0, 1.7f, -0.175f}, {0.035f, 0.035f, 0.035f}, 8);
    strand({0, 1.7f, -0.18f}, {0, woman ? 1.3f : 1.42f, -0.25f}, 0.058f);
  }
  if (number == 5) {  // wild
    for (int i = 0; i < 16; ++i) {
      float around = static_cast<float>(i) * 137.5f * degrees, up = b.Chance(-0.2f, 0.9f);
      Vector3 out{std::cos(around) * (1 - up * 0.5f), up, std::sin(around) * (1 - up * 0.5f) - 0.25f};
      Vector3 root{0, 1.675f, -0.02f};
      strand(root + out * 0.11f, root + out * b.Chance(0.2f, 0.25f), 0.045f);
    }
  }
}

void Cap(Builder& b, int number, const std::string& name) {
  Head(b).Part(name).Paint(colors::white, Main);
  auto dome = [&](float y, float wide, float high) {
    b.Tube({{{0, y, -0.012f}, {wide, wide}},
            {{0, y + high * 0.5f, -0.014f}, {wide * 0.9f, wide * 0.9f}},
            {{0, y + high * 0.85f, -0.016f}, {wide * 0.6f, wide * 0.6f}},
            {{0, y + high, -0.016f}, {0.01f, 0.01f}}});
  };
  auto band = [&](float y, float wide, float high, int channel) {
    b.Paint(colors::white, channel).Tube({{{0, y, -0.012f}, {wide, wide}}, {{0, y + high, -0.012f}, {wide, wide}}});
  };
  switch (number) {
    case 2:
    case 7:  // helm
      dome(1.69f, 0.172f, 0.17f);
      band(1.68f, 0.18f, 0.035f, Accent);
      b.Box({0, 1.66f, 0.158f}, {0.022f, 0.1f, 0.02f}).Cone({0, 1.85f, -0.02f}, {0, 1.95f, -0.12f}, 0.03f);
      break;
    case 3:
    case 8:
    case 24:  // hood
      dome(1.64f, 0.178f, 0.25f);
      b.Cone({0, 1.84f, -0.08f}, {0, 1.74f, -0.3f}, 0.08f);
      b.Paint(colors::white, Trim).Tube({{{0, 1.46f, -0.01f}, {0.15f, 0.13f}}, {{0, 1.52f, -0.02f}, {0.12f, 0.11f}}});
      break;
    case 4:
    case 9:  // circlet
      band(1.73f, 0.166f, 0.022f, Trim);
      b.Paint(colors::white, Accent).Ball({0, 1.75f, 0.155f}, {0.02f, 0.028f, 0.014f}, 6);
      break;
    case 5:
    case 10:
    case 22:  // crown
      band(1.75f, 0.158f, 0.04f, Trim);
      for (int i = 0; i < 7; ++i) {
        float around = static_cast<float>(i) * 360 / 7 * degrees + 90 * degrees;
        Vector3 at{std::cos(around) * 0.155f, 1.78f, std::sin(around) * 0.155f - 0.012f};
        b.Cone(at, at + Vector3{0, i == 0 ? 0.1f : 0.06f, 0}, 0.026f, 5);
      }
      b.Paint(colors::white, Accent).Ball({0, 1.775f, 0.15f}, {0.018f, 0.022f, 0.012f}, 6);
      break;
    default:  // a cap with a peak, or a hat with a brim
      dome(1.73f, 0.17f, 0.12f);
      band(1.725f, 0.176f, 0.024f, Second);
      b.Paint(colors::white, number == 23 ? Main : Second);
      if (number == 23) {
        b.Tube({{{0, 1.722f, -0.012f}, {0.29f, 0.29f}}, {{0, 1.732f, -0.012f}, {0.27f, 0.27f}}}, {0, 0, 1}, 16);
      } else {
        b.Ball({0, 1.725f, 0.15f}, {0.12f, 0.014f, 0.09f}, 10);
      }
  }
}

/// Hangs on a bone, so it is built around that.
void Accessory(Builder& b, int number) {
  b.Part("accessory").Paint(colors::white, Main);
  if (number == 1) {  // wings
    for (float x : {-1.f, 1.f}) {
      b.Flat({{x * 0.03f, 0.02f, -0.13f}, {x * 0.22f, 0.34f, -0.24f}, {x * 0.4f, 0.2f, -0.26f}, {x * 0.2f, 0, -0.2f}},
             true);
      b.Paint(colors::white, Second);
      b.Flat({{x * 0.03f, 0, -0.13f}, {x * 0.26f, -0.02f, -0.22f}, {x * 0.22f, -0.22f, -0.2f}}, true);
      b.Paint(colors::white, Main);
    }
  } else if (number == 2) {  // a lantern at the belt
    b.Ball({0.17f, -0.08f, 0.06f}, {0.05f, 0.065f, 0.05f}, 8);
    b.Paint(colors::white, Second).Cone({0.17f, -0.02f, 0.06f}, {0.17f, 0.02f, 0.06f}, 0.04f);
    b.Cone({0.17f, -0.15f, 0.06f}, {0.17f, -0.17f, 0.06f}, 0.035f, 8, 0.03f);
  } else {  // a gull on the shoulder
    b.Ball({0, 0.13f, -0.01f}, {0.045f, 0.045f, 0.075f}, 8).Ball({0, 0.185f, 0.045f}, {0.03f, 0.03f, 0.032f}, 8);
    b.Paint(colors::white, Second).Cone({0, 0.183f, 0.07f}, {0, 0.178f, 0.11f}, 0.012f, 5);
    b.Cone({0, 0.14f, -0.07f}, {0, 0.13f, -0.16f}, 0.035f, 5);
  }
}

}  // namespace

const Rig& HumanRig() {
  static const Rig rig = [] {
    Rig r{{{"Hips", "", {0, 0.95f, 0}},
           {"Spine", "Hips", {0, 1.07f, 0}},
           {"Spine1", "Spine", {0, 1.22f, 0}},
           {"Neck", "Spine1", {0, 1.46f, 0}},
           {"Head", "Neck", {0, 1.54f, 0.005f}}}};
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
    return r;
  }();
  return rig;
}

std::string MaterialText(const std::string& name, const std::vector<std::string>& channels, const std::string& more) {
  std::string text = fmt::format("<material name=\"{}\"", name);
  for (size_t i = 0; i < channels.size(); ++i) text += fmt::format(" _Color{}=\"{}\"", char('A' + i), channels[i]);
  return text + " " + more + "/>";
}

std::string SkinnedTemplate(const std::string& name, const std::string& materials, const Rig& rig,
                            const std::string& more) {
  std::string names;
  for (size_t at = 0; (at = materials.find("<material name=\"", at)) != std::string::npos;) {
    at += 16;
    names += (names.empty() ? "" : " ") + materials.substr(at, materials.find('"', at) - at);
  }
  return fmt::format(
      "<object name=\"{0}\">{1}{2}<object name=\"body\"><SkinnedMeshRenderer mesh=\"{0}\" materials=\"{3}\" "
      "bones=\"{4}\"/></object>{5}</object>",
      name, materials, rig.Objects(), names, rig.Names(), more);
}

std::string PlainTemplate(const std::string& name, const std::string& materials, const std::string& more) {
  std::string text = SkinnedTemplate(name, materials, {}, more);
  size_t start = text.find("<object name=\"body\">"), end = text.find("</object>", start) + 9;
  std::string renderer = text.substr(start + 20, end - start - 29);
  renderer.replace(renderer.find("Skinned"), 7, "");
  renderer.replace(renderer.find("bones=\"\""), 8, "");
  return text.replace(start, end - start, renderer);
}

MadeBundle MakeAvatarPart(const std::string& fullName) {
  std::string name = fullName.ends_with("_low") ? fullName.substr(0, fullName.size() - 4) : fullName;
  bool woman = name[0] == 'f';
  size_t digit = name.find_first_of("0123456789");
  if (digit == std::string::npos) return {};
  int number = std::atoi(name.c_str() + digit);
  const Outfit& outfit = OutfitOf(number);
  Colors hair{"#6b4a2f"}, skin{skinTone}, eyes{"#3a5a78"};
  Package package;
  Builder b(&HumanRig());
  std::string materials;
  auto cloth = [&] { materials += MaterialText(name + "_body", outfit.colors, "passes=\"Silhouette\""); };
  auto bare = [&](const std::string& part) {
    materials += MaterialText(part + "_skin", skin, "passes=\"Silhouette\" _RimColor=\"#33281f00\"");
  };
  if (name.ends_with("_face")) {
    Face(b, number, woman, name);
    bare(name);
    materials += MaterialText(name, eyes);
  } else if (name.ends_with("_hair")) {
    Hair(b, number, woman, name);
    materials += MaterialText(name, hair, "passes=\"Silhouette\"");
  } else if (name.ends_with("_tops")) {
    Body(b, woman, outfit, name);
    cloth(), bare(name);
  } else if (name.ends_with("_bottoms")) {
    Legs(b, woman, outfit, name);
    cloth();
  } else if (name.ends_with("_cap")) {
    Cap(b, number, name);
    materials += MaterialText(name, outfit.colors, "passes=\"Silhouette\"");
  } else if (name.ends_with("_ctb")) {  // a whole figure, for as long as the real one isn't there
    Body(b, woman, outfit, name), Legs(b, woman, outfit, name + "_legs");
    Face(b, 1, woman, name + "_face"), Hair(b, 1, woman, name + "_hair");
    cloth(), bare(name);
    materials += MaterialText(name + "_legs", outfit.colors);
    bare(name + "_face");
    materials += MaterialText(name + "_face", eyes) + MaterialText(name + "_hair", hair);
  } else if (name.ends_with("_acc")) {
    const char* bones[] = {"Spine1", "Hips", "LeftShoulder"};
    const Colors looks[] = {{"#cfe98a", "#8fd8a0"}, {"#ffb35c", "#7a3b22"}, {"#f4f4f4", "#d99a3c"}};
    int which = std::clamp(number, 1, 3) - 1;
    Builder thing;
    Accessory(thing, which + 1);
    package.Add(fullName, thing);
    package.Template(fullName, fmt::format("<object name=\"{0}\">{1}<object name=\"{2}\"><MeshRenderer mesh=\"{0}\" "
                                           "materials=\"accessory\"/></object></object>",
                                           fullName, MaterialText("accessory", looks[which]), bones[which]));
    return package.Finish();
  } else {
    return {};
  }
  package.Add(fullName, b);
  package.Template(fullName, SkinnedTemplate(fullName, materials, HumanRig(),
                                             name.ends_with("_ctb") ? "<object name=\"master\"/>" : ""));
  return package.Finish();
}

}  // namespace localworld
