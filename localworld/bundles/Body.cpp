/*
 * Models a clothed human figure from numbers: trunk, coat, cape, sleeves, hands and legs. A Lathe
 * turns an angle and a height into a surface point with its normal, and Wrap and Cloth feed such
 * points to the Builder's sheets, while limbs are tubes through hand-placed rings. Hang and Paint
 * set the bones and the colour channel for the shapes that come after them, so their order
 * matters, and helpers that change the hold of the back put it back before they return. AddBody
 * and AddLegs are the entry points, and the part names they open must match the materials that are
 * made for them.
 */
#include "localworld/bundles/People.h"

namespace localworld {

// --- round things

Lathe::Ring Lathe::RingAt(float y) const {
  // The rings must be there and sorted by rising height. Below the first or above the last, the
  // end ring comes back whole, with its own height instead of the one asked for; At relies on that
  // when it measures the slope.
  auto above = std::ranges::find_if(rings, [y](const Ring& ring) { return ring.y > y; });
  if (above == rings.begin()) return rings.front();
  if (above == rings.end()) return rings.back();
  // Ring i is the last one at or below y, so b.y <= y < c.y. For the man at y = 1 the first ring
  // above is 1.02, so b is the one at 0.96 and t is about 0.67. At either end a missing neighbour
  // is replaced by b or c itself.
  auto i = above - rings.begin() - 1, last = std::ssize(rings) - 1;
  const Ring &a = rings[std::max(i - 1, decltype(i){0})], &b = rings[i], &c = rings[i + 1],
             &d = rings[std::min(i + 2, last)];
  float t = (y - b.y) / (c.y - b.y);
  // A cubic through b and c: t = 0 gives b, t = 1 gives c. The slopes there come from the
  // neighbours on both sides, scaled to this span because the rings aren't evenly spaced. Where a
  // is b, this becomes the plain slope from b to c, and nothing divides by zero as long as no two
  // rings share a height.
  auto curve = [&](float Ring::*value) {
    float before = (c.*value - a.*value) * (c.y - b.y) / (c.y - a.y);
    float after = (d.*value - b.*value) * (c.y - b.y) / (d.y - b.y);
    float t2 = t * t, t3 = t2 * t;
    return b.*value * (2 * t3 - 3 * t2 + 1) + before * (t3 - 2 * t2 + t) + c.*value * (3 * t2 - 2 * t3) +
           after * (t3 - t2);
  };
  // The curve can swing below its rings, and At divides by wide and deep, so these stay above
  // zero. A forward shift may well be negative.
  return {y, std::max(curve(&Ring::wide), 1e-3f), std::max(curve(&Ring::deep), 1e-3f), curve(&Ring::forward)};
}

// Angle 0 is the front (+z), 90 is +x and 180 the back. The point is moved by out along the
// normal, not just sideways, so layers keep their distance where the body slopes.
Builder::Point Lathe::At(float angle, float y, float out) const {
  constexpr float step = 0.003f;
  float right = std::sin(angle * degrees), front = std::cos(angle * degrees);
  Ring ring = RingAt(y), low = RingAt(y - step), high = RingAt(y + step);
  // The normal of an ellipse isn't the direction from its middle: each part is divided by the
  // radius on that axis.
  Vector3 outward = Vector3{right / ring.wide, 0, front / ring.deep}.normalized();
  // Usually 0.006, but half of that at an end ring. Further outside both samples are the same
  // ring, and the floor turns 0 / 0 into a slope of zero.
  float rise = std::max(high.y - low.y, 1e-4f);
  Vector3 slope{(high.wide - low.wide) / rise * right, 0,
                (high.forward - low.forward + (high.deep - low.deep) * front) / rise};
  // Tilts the normal until it is at right angles to the slope: where the body widens upwards it
  // points down. Widening by 1 for each 1 of height tilts it by 45 degrees.
  Vector3 normal = (outward - Vector3{0, Dot(slope, outward), 0}).normalized();
  return {Vector3{ring.wide * right, y, ring.forward + ring.deep * front} + normal * out, normal};
}

// Rows climb from low to high and columns go round from one angle to the other, both as shares
// from 0 to 1.
Builder& Wrap(Builder& b, const Lathe& body, const Band& band) {
  return b.Sheet(band.rows, band.columns, [&](float row, float column) {
    return body.At(std::lerp(band.from, band.to, column), std::lerp(band.low, band.high, row), band.out);
  });
}

// --- the body

namespace {

// Each ring is height, half width, half depth and, where given, a shift forward. Both shapes span
// 0.84 to 1.462, so the same bands fit either. They are built on first use and live on, so the
// reference stays good.
const Lathe& Torso(bool woman) {
  static const Lathe man({{0.84f, 0.118f, 0.096f},
                          {0.9f, 0.136f, 0.106f},
                          {0.96f, 0.136f, 0.104f},
                          {1.02f, 0.124f, 0.095f},
                          {1.08f, 0.121f, 0.092f},
                          {1.15f, 0.132f, 0.098f},
                          {1.23f, 0.152f, 0.106f, 0.003f},
                          {1.31f, 0.165f, 0.11f, 0.004f},
                          {1.37f, 0.158f, 0.101f},
                          {1.41f, 0.132f, 0.085f, -0.004f},
                          {1.44f, 0.095f, 0.069f, -0.006f},
                          {1.462f, 0.062f, 0.056f, -0.004f}});
  static const Lathe her({{0.84f, 0.13f, 0.1f},
                          {0.9f, 0.148f, 0.11f},
                          {0.96f, 0.142f, 0.105f},
                          {1.02f, 0.118f, 0.09f},
                          {1.08f, 0.106f, 0.082f},
                          {1.15f, 0.115f, 0.09f, 0.003f},
                          {1.23f, 0.132f, 0.108f, 0.014f},
                          {1.29f, 0.138f, 0.116f, 0.016f},
                          {1.35f, 0.138f, 0.1f, 0.004f},
                          {1.41f, 0.118f, 0.08f, -0.004f},
                          {1.44f, 0.086f, 0.065f, -0.006f},
                          {1.462f, 0.056f, 0.052f, -0.004f}});
  return woman ? her : man;
}

Builder::Hold Back(const Builder& b) {
  return b.Chain({0, 1, 0}, {{0, "Hips"}, {1.06f, "Spine"}, {1.2f, "Spine1"}, {1.47f, "Neck"}});
}
// x is 1 or -1 and gives the direction too, so distances along either arm count up from the middle
// of the body.
Builder::Hold Arm(const Builder& b, const std::string& side, float x) {
  return b.Chain({x, 0, 0},
                 {{0, side + "Shoulder"}, {0.16f, side + "Arm"}, {0.42f, side + "ForeArm"}, {0.61f, side + "Hand"}},
                 0.03f);
}
// Measured downwards, so heights turn negative and still ascend along the chain. The -9 lies far
// above the figure: what is higher than 0.92 belongs to the hips.
Builder::Hold Leg(const Builder& b, const std::string& side) {
  return b.Chain({0, -1, 0}, {{-9, "Hips"}, {-0.92f, side + "UpLeg"}, {-0.53f, side + "Leg"}, {-0.13f, side + "Foot"}});
}

/// What hangs from the waist follows the legs, the more the lower it is, and swings.
Builder::Hold Skirt(float share) {
  // The order of these bones must be that of the weights below.
  const Rig& rig = HumanRig();
  std::array<uint8_t, 4> bones{rig["Hips"], rig["LeftUpLeg"], rig["RightUpLeg"], rig["Coat"]};
  return [=](Vector3 place) {
    // low goes from 0 at a height of 0.98 to 1 at 0.58, and right from 0 to 1 between x = -0.2 and
    // 0.2. With a share of 0.6, a point at height 0.5 in the middle gives 76 to each leg and about
    // 102 to the coat bone.
    float low = Clamp01((0.98f - place.y) / 0.4f), legs = low * share, right = Clamp01(place.x / 0.2f + 0.5f);
    auto byte = [](float part) { return static_cast<uint8_t>(part * 255); };
    uint8_t leftLeg = byte(legs * (1 - right)), rightLeg = byte(legs * right), free = byte(low * (1 - share));
    // The parts are rounded down, so together they never pass 255, and the hips take what is left.
    // That keeps the sum at exactly 255.
    return engine::Mesh::Skin{bones, {static_cast<uint8_t>(255 - leftLeg - rightLeg - free), leftLeg, rightLeg, free}};
  };
}

/// Cloth that is seen from both sides; its inside is darker.
void Cloth(Builder& b, int rows, int columns, int channel, const engine::Function<Builder::Point(float, float)>& at) {
  // The function is asked twice for the same grid, so it must answer the same both times; a random
  // fold would tear the two sides apart.
  b.Paint(colors::white, channel).Sheet(rows, columns, at);
  // The inside lies 3 mm behind with its normals turned round, so that the two sheets don't fight
  // for the same place and each is lit from its own side.
  b.Paint(Color{0.6f, 0.58f, 0.62f}, channel).Sheet(rows, columns, [&](float row, float column) {
    auto point = at(row, column);
    return Builder::Point{point.place - point.normal * 0.003f, -point.normal};
  });
}

void AddCoat(Builder& b, const Outfit& outfit) {
  // The length counts down from the waist at 0.98, and a longer coat flares more: 0.22 ends at
  // 0.76 with a half width of about 0.208. The hem has to stay below 0.95, or the rings would no
  // longer ascend.
  float end = 0.98f - outfit.coat, wide = 0.155f + outfit.coat * 0.24f;
  Lathe coat({{end, wide, wide * 0.86f},
              {std::lerp(end, 0.95f, 0.6f), std::lerp(wide, 0.158f, 0.55f), std::lerp(wide * 0.86f, 0.124f, 0.55f)},
              {0.96f, 0.152f, 0.118f},
              {1.03f, 0.135f, 0.104f}});
  auto at = [&](float low, float high, float out) {
    // The numbers are copied because this function has returned by the time the sheet asks for
    // points; the coat itself outlives the sheets and can be referred to.
    return [&coat, low, high, out, end](float row, float column) {
      float angle = 360 * column, y = std::lerp(low, high, row);
      // Seven folds go round, 9 mm deep at the hem and fading to nothing at 0.96, where the belt
      // holds the cloth. The floor keeps the divisor above zero for a very short coat.
      float fold = std::cos(angle * 7 * degrees) * 0.009f * Clamp01((0.96f - y) / std::max(0.96f - end, 0.01f));
      return coat.At(angle, y, out + fold);
    };
  };
  b.Hang(Skirt(0.6f));
  Cloth(b, 6, 42, Main, at(end, 1.03f, 0));
  // Starts 2 mm below the hem: there the lathe keeps the shape of its lowest ring but uses the
  // height asked for, so the edge is covered.
  b.Paint(colors::white, Trim).Sheet(1, 42, at(end - 0.002f, end + 0.022f, 0.003f));
  // The belt is drawn next and must bend with the back, not swing with the coat.
  b.Hang(Back(b));
}

void AddCape(Builder& b) {
  Lathe cape(
      {{0.42f, 0.36f, 0.34f}, {0.8f, 0.29f, 0.24f}, {1.2f, 0.23f, 0.16f}, {1.36f, 0.2f, 0.12f}, {1.455f, 0.1f, 0.09f}});
  // Down to 1.36 the cape is fixed to the chest; below that it follows two bones that swing.
  b.Hang(b.Chain({0, -1, 0}, {{-9, "Spine1"}, {-1.36f, "Cape"}, {-0.94f, "CapeEnd"}}, 0.09f));
  Cloth(b, 8, 28, Second, [&](float row, float column) {
    // Goes round the back only, 164 degrees of it. The folds are deepest at the bottom row and
    // gone at the shoulders.
    float angle = std::lerp(98.f, 262.f, column), y = std::lerp(0.42f, 1.455f, row);
    return cape.At(angle, y, std::cos(angle * 6 * degrees) * 0.014f * (1 - row));
  });
  b.Hang(Back(b));
}

void AddSleeve(Builder& b, const std::string& side, float x, bool woman, const Outfit& outfit) {
  float thin = woman ? 0.86f : 1;
  // Rings are placed by their distance from the middle of the body, with x as the mirror. Only the
  // thickness changes for a woman; the length must keep fitting the shared skeleton.
  auto ring = [&](float at, float radius) {
    return Builder::Ring{{x * at, 1.385f, 0}, {radius * thin, radius * thin}};
  };
  b.Hang(Arm(b, side, x)).Paint(colors::white, Main);
  b.Tube({ring(0.08f, 0.05f), ring(0.13f, 0.066f), ring(0.18f, 0.065f), ring(0.25f, 0.056f), ring(0.33f, 0.049f),
          ring(0.39f, 0.046f), ring(0.42f, 0.046f), ring(0.45f, 0.046f), ring(0.51f, 0.047f), ring(0.585f, 0.047f)},
         {0, 0, 1}, 12);
  // The cuff is wider than the sleeve and reaches past its end at 0.585, which hides the edge.
  b.Paint(colors::white, Trim).Tube({ring(0.548f, 0.053f), ring(0.596f, 0.056f)}, {0, 0, 1}, 12);
  if (!outfit.plates) return;
  b.Paint(colors::white, Accent).Ball({x * 0.178f, 1.412f, 0}, {0.078f, 0.058f, 0.08f}, 14);
  b.Paint(colors::white, Trim).Ball({x * 0.205f, 1.392f, 0}, {0.07f, 0.05f, 0.072f}, 14);
}

void AddHand(Builder& b, const std::string& side, float x) {
  // The first ring lies at 0.57, inside the sleeve, so no gap opens at the wrist. The last is
  // almost a point and closes the fingertips.
  auto ring = [&](float at, float high, float deep) { return Builder::Ring{{x * at, 1.383f, 0.004f}, {high, deep}}; };
  b.Hang(Arm(b, side, x));
  b.Tube({ring(0.57f, 0.028f, 0.03f), ring(0.615f, 0.027f, 0.031f), ring(0.64f, 0.031f, 0.04f),
          ring(0.67f, 0.035f, 0.045f), ring(0.7f, 0.032f, 0.042f), ring(0.718f, 0.02f, 0.028f),
          ring(0.724f, 0.003f, 0.005f)},
         {0, 0, 1}, 10);
  b.Cone({x * 0.64f, 1.39f, 0.036f}, {x * 0.688f, 1.372f, 0.056f}, 0.015f, 7, 0.01f);
  b.Ball({x * 0.69f, 1.371f, 0.057f}, {0.011f, 0.011f, 0.011f}, 7);
}

}  // namespace

void AddBody(Builder& b, bool woman, const Outfit& outfit, const std::string& name) {
  const Lathe& torso = Torso(woman);
  // Sleeves, coat and cape go into this part too; the one after it holds bare skin, which has a
  // material of its own.
  b.Part(name + "_body").Hang(Back(b)).Paint(colors::white, Main);
  // Layers are kept apart by their distance from the torso: shirt 0.004, button strip 0.007,
  // breastplate 0.013, its edge 0.017, belt 0.026. Two at the same distance would flicker.
  Wrap(b, torso, {0.93f, 1.462f, 0.004f, -180, 180, 16, 24});
  // A strip with buttons down the front, or a breastplate.
  if (outfit.plates) {
    b.Paint(colors::white, Trim);
    Wrap(b, torso, {1.12f, 1.385f, 0.013f, -82, 82, 8, 14});
    b.Paint(colors::white, Accent);
    Wrap(b, torso, {1.12f, 1.145f, 0.017f, -82, 82, 1, 14});
  } else {
    b.Paint(colors::white, Trim);
    Wrap(b, torso, {1.04f, 1.44f, 0.007f, -8, 8, 10, 2});
    b.Paint(colors::white, Accent);
    for (float y : {1.12f, 1.2f, 1.28f, 1.36f}) b.Ball(torso.At(0, y, 0.008f).place, {0.009f, 0.009f, 0.006f}, 6);
  }
  if (outfit.coat > 0) AddCoat(b, outfit);
  b.Paint(colors::white, Second);
  // Covers the coat's upper edge at 1.03, so it has to stay further out than that.
  Wrap(b, torso, {0.995f, 1.05f, 0.026f, -180, 180, 2, 24});
  // The buckle hangs on a single bone and so stays stiff while the belt around it bends.
  b.Paint(colors::white, Accent).Hang("Spine").Box(torso.At(0, 1.022f, 0.028f).place, {0.052f, 0.046f, 0.014f});
  b.Hang(Back(b));
  float high = outfit.collar ? 1.5f : 1.472f;
  Lathe collar({{1.425f, 0.088f, 0.076f, -0.004f}, {high, 0.086f, 0.08f, -0.002f}});
  Cloth(b, 2, 18, Trim, [&](float row, float column) {
    // Angle 0 is the front, so going from 20 to 340 leaves the collar open there by 40 degrees.
    return collar.At(std::lerp(20.f, 340.f, column), std::lerp(1.425f, high, row));
  });
  if (outfit.cape) AddCape(b);
  // Has to come before the skin part is opened, or the sleeves would get the colour of skin.
  BothSides([&](const std::string& side, float x) { AddSleeve(b, side, x, woman, outfit); });

  b.Part(name + "_skin").Paint(colors::white, Main);
  b.Hang(b.Chain({0, 1, 0}, {{0, "Spine1"}, {1.46f, "Neck"}, {1.53f, "Head"}}, 0.025f));
  float neck = woman ? 0.042f : 0.049f;
  // Begins at 1.42, below the shirt's upper edge at 1.462, and so stays joined to it when the head
  // turns.
  b.Tube({{{0, 1.42f, -0.004f}, {neck + 0.008f, neck + 0.008f}},
          {{0, 1.47f, 0}, {neck, neck}},
          {{0, 1.55f, 0.006f}, {neck, neck}}},
         {0, 0, 1}, 12);
  BothSides([&](const std::string& side, float x) { AddHand(b, side, x); });
}

void AddLegs(Builder& b, bool woman, const Outfit& outfit, const std::string& name) {
  // Ends in "_body" just as the torso's part does, so whoever puts both into one mesh must pass
  // different names.
  b.Part(name + "_body").Hang("Hips").Paint(colors::white, Second);
  // Reaches up to 1.03 under the shirt, which starts at 0.93 and lies 4 mm further out; the
  // overlap keeps the waist closed.
  Wrap(b, Torso(woman), {0.84f, 1.03f, 0, -180, 180, 6, 20});
  b.Ball({0, 0.85f, 0}, {0.1f, 0.05f, 0.09f}, 12);
  float apart = woman ? 0.078f : 0.084f, thin = woman ? 0.94f : 1;
  BothSides([&](const std::string& side, float x) {
    // From here on x is the middle of this leg, no longer just its side.
    x *= apart;
    auto ring = [&](float y, float wide, float deep, float forward = 0) {
      return Builder::Ring{{x, y, forward}, {wide * thin, deep * thin}};
    };
    b.Hang(Leg(b, side)).Paint(colors::white, Second);
    // The trousers end at 0.3, inside the boot that begins at 0.375 and is wider, so the knee can
    // bend without baring a gap.
    b.Tube({ring(0.93f, 0.07f, 0.088f), ring(0.86f, 0.081f, 0.093f), ring(0.76f, 0.078f, 0.086f),
            ring(0.66f, 0.068f, 0.076f), ring(0.585f, 0.06f, 0.067f), ring(0.53f, 0.057f, 0.063f, 0.002f),
            ring(0.475f, 0.055f, 0.06f), ring(0.4f, 0.053f, 0.059f, -0.006f), ring(0.3f, 0.047f, 0.052f, -0.008f)},
           {0, 0, 1}, 12);
    b.Paint(colors::white, Main);
    b.Tube(
        {ring(0.375f, 0.063f, 0.069f, -0.006f), ring(0.3f, 0.056f, 0.061f, -0.008f),
         ring(0.2f, 0.048f, 0.053f, -0.008f), ring(0.13f, 0.047f, 0.056f, -0.004f), ring(0.08f, 0.048f, 0.062f, 0.002f),
         ring(0.03f, 0.046f, 0.06f, 0.003f), ring(0.006f, 0.043f, 0.056f, 0.003f)},
        {0, 0, 1}, 12);
    b.Hang(side + "Foot");
    // These rings follow one another forwards instead of upwards, hence the other axis; their
    // second radius is now a height. All of it hangs on the foot, so the sole stays stiff.
    b.Tube({{{x, 0.05f, -0.01f}, {0.044f, 0.045f}},
            {{x, 0.046f, 0.04f}, {0.046f, 0.041f}},
            {{x, 0.036f, 0.085f}, {0.049f, 0.033f}},
            {{x, 0.028f, 0.125f}, {0.045f, 0.025f}},
            {{x, 0.021f, 0.152f}, {0.029f, 0.015f}},
            {{x, 0.019f, 0.16f}, {0.005f, 0.004f}}},
           {0, 1, 0}, 10);
    // Back to the whole leg: the boot's upper edge and the knee plate sit above the foot.
    b.Hang(Leg(b, side)).Paint(colors::white, Trim);
    b.Tube({ring(0.39f, 0.067f, 0.073f, -0.006f), ring(0.35f, 0.066f, 0.072f, -0.006f)}, {0, 0, 1}, 12);
    if (outfit.plates) b.Paint(colors::white, Accent).Ball({x, 0.53f, 0.045f}, {0.046f, 0.06f, 0.032f}, 10);
  });
}

}  // namespace localworld
