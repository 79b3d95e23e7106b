/*
 * Builds a character's head from generated surfaces: skin with nose and ears, a painted face, hair
 * and headwear. Skull() turns an angle and a height into a point, and face, hair and hoods are
 * placed with it, so a change to its profile moves them together. Angle 0 looks forward along +z
 * and 90 points to +x. The Builder keeps its state between calls: what it hangs on and its paint
 * hold until they are set again, so the order of calls matters. The style number is read anew by
 * face, hair and cap, with its own meaning in each.
 */
#include "localworld/bundles/People.h"

namespace localworld {
namespace {

using Path = engine::Function<Vector3(float)>;
constexpr float crown = 1.806f;
constexpr Vector3 middle{0, 1.65f, -0.005f};

// The rows climb by height, their first number, and end at crown. The profile is built on the
// first call and shared by reference afterwards.
const Lathe& Skull() {
  static const Lathe skull({{1.488f, 0.01f, 0.012f, 0.062f},
                            {1.494f, 0.036f, 0.034f, 0.052f},
                            {1.508f, 0.062f, 0.066f, 0.036f},
                            {1.535f, 0.09f, 0.1f, 0.018f},
                            {1.57f, 0.113f, 0.126f, 0.006f},
                            {1.615f, 0.131f, 0.142f},
                            {1.66f, 0.139f, 0.148f, -0.003f},
                            {1.705f, 0.138f, 0.147f, -0.005f},
                            {1.745f, 0.125f, 0.133f, -0.007f},
                            {1.772f, 0.104f, 0.111f, -0.008f},
                            {1.79f, 0.077f, 0.082f, -0.008f},
                            {1.8f, 0.047f, 0.05f, -0.008f},
                            {1.805f, 0.018f, 0.02f, -0.008f},
                            {crown, 0.001f, 0.001f, -0.008f}});
  return skull;
}

/// Heads are drawn larger than they would be, so that faces can be read from afar.
Builder& OnHead(Builder& b, float size = 1.24f) { return b.Hang("Head").Grow(size, {0, 1.52f, 0}); }

// --- the face is painted on the skull, one layer over the other

Builder::Point OnFace(Vector2 place, int layer) {
  const Lathe& skull = Skull();
  // Half the width of the skull at this height turns a flat x into an angle: an x of half that
  // width gives asin 0.5, so 30 degrees. Past the side of the head the clamp holds it at 90, where
  // asin would return NaN. Layer 0 lies 0.0016 above the skull and layer 4 0.0044, so that paint
  // does not sink into the layer below.
  float wide = skull.At(90, place.y).place.x;
  return skull.At(std::asin(std::clamp(place.x / wide, -1.f, 1.f)) / degrees, place.y,
                  0.0016f + 0.0007f * static_cast<float>(layer));
}

void Spot(Builder& b, Vector2 center, Vector2 radius, int layer) {
  // Row 0 puts its points on the center and row 1 on the rim, so a single row makes a filled
  // ellipse.
  b.Sheet(1, 16, [&](float row, float column) {
    float around = column * 360 * degrees;
    return OnFace(center + Vector2{std::cos(around) * radius.x, std::sin(around) * radius.y} * row, layer);
  });
}

/// A stroke of the brush, thin at its ends.
void Stroke(Builder& b, float width, int layer, const engine::Function<Vector2(float)>& path) {
  // The path is sampled 0.02 beyond both ends to find its direction, so it must be defined there
  // too and must not stand still. The sine leaves 0.19 of the width at the ends and all of it in
  // the middle. With one column, side is 0 or 1 and picks the edge.
  b.Sheet(10, 1, [&](float along, float side) {
    Vector2 way = (path(along + 0.02f) - path(along - 0.02f)).normalized();
    float half = width / 2 * std::sin((0.06f + 0.88f * along) * 180 * degrees);
    return OnFace(path(along) + Vector2{-way.y, way.x} * (side ? half : -half), layer);
  });
}

// --- hair is a shell with locks on it

/// A lock along a path, flat like a leaf.
void Lock(Builder& b, const Path& path, float wide, float thick) {
  float shade = b.Chance(0.86f, 1);
  b.Paint(Color{shade, shade, shade}, Main);
  b.Sheet(8, 8, [&](float along, float around) {
    // The flat side faces away from middle: across is square to both the path and the line from
    // middle. A path running straight at middle would leave it without a direction.
    Vector3 place = path(along), way = (path(along + 0.03f) - path(along - 0.03f)).normalized();
    Vector3 across = Cross(way, (place - middle).normalized()).normalized(), out = Cross(across, way);
    // A lock starts at 0.7 of its size, is full at 0.4 of its length and then closes to a tip. The
    // floor of 0.001 leaves 0.03 of the size at the very end, so the last ring does not shrink to
    // nothing.
    float size = (0.7f + 0.3f * std::sin(std::min(along / 0.4f, 1.f) * 90 * degrees)) *
                 std::sqrt(std::max(1 - along * along * along, 1e-3f));
    float c = std::cos(around * 360 * degrees), s = std::sin(around * 360 * degrees);
    return Builder::Point{place + across * (c * wide * size) + out * (s * thick * size),
                          (across * (c / wide) + out * (s / thick)).normalized()};
  });
}

/// One that lies on the head: from and to which angle and height.
void Strand(Builder& b, Vector2 from, Vector2 to, float wide = 0.03f, float lift = 0.016f) {
  Lock(
      b,
      [=](float t) {
        return Skull()
            .At(std::lerp(from.x, to.x, t), std::lerp(from.y, to.y, t), lift + 0.006f * std::sin(t * 180 * degrees))
            .place;
      },
      wide, 0.012f);
}

/// One that hangs from the head, or stands away from it.
void Hanging(Builder& b, Vector3 from, Vector3 by, Vector3 to, float wide, float thick, float wave = 0) {
  Lock(
      b,
      [=](float t) {
        // A quadratic curve from one end to the other, pulled towards by: halfway it is a quarter
        // from, half by and a quarter to.
        Vector3 place = from * ((1 - t) * (1 - t)) + by * (2 * t * (1 - t)) + to * (t * t);
        return place + Vector3{std::sin(t * 540 * degrees) * wave, 0, std::cos(t * 540 * degrees) * wave * 0.5f};
      },
      wide, thick);
}

// The height where hair begins, alike on both sides. It is 1.725 up to 45 degrees from the front,
// eases to 1.6 at 80 and then, between 90 and 160, to 1.535. At 62.5 the first ease is half done,
// which gives 1.6625.
float Hairline(float angle) {
  auto smooth = [](float t) { return t = Clamp01(t), t * t * (3 - 2 * t); };
  float away = std::abs(angle);
  return std::lerp(std::lerp(1.725f, 1.6f, smooth((away - 45) / 35)), 1.535f, smooth((away - 90) / 70));
}

void Shell(Builder& b) {
  constexpr float thick = 0.019f;
  b.Paint(Color{0.9f, 0.9f, 0.9f}, Main).Sheet(8, 32, [](float row, float column) {
    // The last row closes the shell in one point. Below it the thickness grows from 0.0038 at the
    // hairline to 0.019 from row 0.2 on, so the edge lies close to the skin.
    if (row == 1) return Builder::Point{{0, crown + thick, -0.008f}, {0, 1, 0}};
    float angle = std::lerp(-180.f, 180.f, column), low = Hairline(angle);
    return Skull().At(angle, std::lerp(low, crown, std::sin(row * 90 * degrees)),
                      thick * std::min(0.2f + row * 4, 1.f));
  });
}

void Fringe(Builder& b, int number, bool woman) {
  float part = number == 3 ? 0 : woman ? 16.f : -16.f;
  float low = number == 2 || woman ? 1.682f : 1.694f;
  for (float end : {-58.f, -38.f, -18.f, 2.f, 22.f, 42.f, 60.f}) {
    // Locks hang lower the further they end from the parting. With the parting at 16, the lock for
    // -58 starts at 16 - 74 * 0.45 = -17.3, ends at -64 and drops 0.027.
    float drop = std::abs(end - part) / 60 * 0.022f;
    Strand(b, {part + (end - part) * 0.45f, 1.79f}, {end + (end < part ? -6 : 8), low - drop}, 0.03f);
  }
  BothSides([&](const std::string&, float x) {
    float end = number == 4 || woman ? 1.53f : number == 2 ? 1.55f : 1.6f;
    Strand(b, {x * 62, 1.76f}, {x * 74, end}, 0.026f);
    Strand(b, {x * 86, 1.76f}, {x * 90, end + 0.012f}, 0.028f);
  });
}

void BackOfHair(Builder& b, int number, bool woman) {
  const Lathe& skull = Skull();
  bool isLong = number == 4, isWavy = number == 2;
  if (number == 3 || isLong || isWavy) {  // long enough to swing
    // The axis points down, so heights are negative here: 1.58 for Hair and 1.37 for HairEnd. What
    // b builds from now on hangs on this chain, which is why AddHair calls this after the shell
    // and the fringe.
    b.Hang(b.Chain({0, -1, 0}, {{-9, "Head"}, {-1.58f, "Hair"}, {-1.37f, "HairEnd"}}, 0.07f));
  }
  if (number == 3) {  // tied
    b.Paint(Color{0.45f, 0.4f, 0.4f}, Main).Ball({0, 1.712f, -0.172f}, {0.03f, 0.034f, 0.026f}, 10);
    float end = woman ? 1.26f : 1.4f;
    for (float x : {-0.022f, 0.022f, 0.f}) {
      Hanging(b, {x * 0.4f, 1.712f, -0.18f}, {x * 2, 1.76f, -0.34f}, {x * 2.4f, end + std::abs(x), -0.24f}, 0.042f,
              0.032f);
    }
  } else if (number == 5) {  // wild
    for (int i = 0; i < 22; ++i) {
      // 137 and 220 share no factor, so the 22 angles all differ. They stay within 70 to 289,
      // clear of the face: i = 1 gives 207 and i = 2 gives 124.
      float angle = 70 + static_cast<float>(i * 137 % 220), y = 1.58f + static_cast<float>(i) / 22 * 0.2f;
      auto root = skull.At(angle, y, 0.008f);
      Vector3 tip = root.place + root.normal * b.Chance(0.07f, 0.1f) + Vector3{0, b.Chance(-0.01f, 0.05f), 0};
      Hanging(b, root.place, root.place + root.normal * 0.05f, tip, 0.034f, 0.022f);
    }
  } else {
    float end = isLong ? 1.14f : isWavy ? 1.4f : woman ? 1.5f : 1.53f;
    for (float angle : {105.f, 125.f, 145.f, 165.f, 180.f, 195.f, 215.f, 235.f, 255.f}) {
      auto root = skull.At(angle, 1.72f, 0.012f), side = skull.At(angle, 1.6f, isLong || isWavy ? 0.045f : 0.026f);
      Vector3 tip = skull.At(angle, 1.56f, isLong || isWavy ? 0.03f : 0.012f).place;
      // The tip takes its height from end instead of the skull and rises towards the sides: long
      // hair ends at 1.14 behind, but at 1.275 at 105 degrees.
      tip.y = end + std::abs(angle - 180) * (isLong ? 0.0018f : 0.0003f);
      Hanging(b, root.place, side.place, tip, isLong ? 0.042f : 0.036f, 0.018f, isWavy ? 0.01f : 0);
    }
  }
}

}  // namespace

void AddFace(Builder& b, int number, bool woman, const std::string& name) {
  bool bright = number == 2, stern = number == 3;
  const Lathe& skull = Skull();
  OnHead(b).Part(name + "_skin").Paint(colors::white, Main);
  b.Sheet(22, 32, [&](float row, float column) {
    return skull.At(column * 360, std::lerp(1.4885f, crown - 0.0002f, (1 - std::cos(row * 180 * degrees)) / 2));
  });
  b.Ball(skull.At(0, 1.594f, -0.006f).place, {0.009f, 0.01f, 0.011f}, 10);
  BothSides([&](const std::string&, float x) {
    b.Ball({x * 0.135f, 1.618f, -0.004f}, {0.015f, 0.032f, 0.022f}, 10);
    if (!woman && !bright) return;
    b.Paint(Color{1, 0.86f, 0.84f}, Main);
    Spot(b, {x * 0.078f, 1.578f}, {0.018f, 0.009f}, 0);
    // Paint holds until it is changed, so without this the second ear would get the color of the
    // cheek.
    b.Paint(colors::white, Main);
  });

  b.Part(name);
  float high = bright ? 0.031f : stern ? 0.022f : 0.027f, wide = woman ? 0.031f : 0.028f;
  BothSides([&](const std::string&, float x) {
    Vector2 eye{x * 0.054f, 1.63f};
    b.Hang("Eyes");
    b.Paint(Color{0.97f, 0.97f, 0.95f});
    Spot(b, eye, {wide, high}, 0);
    b.Paint(colors::white, Main);
    Spot(b, eye + Vector2{-x * 0.003f, -0.001f}, {0.0205f, high * 0.94f}, 1);
    b.Paint(Color{0.09f, 0.07f, 0.1f});
    Spot(b, eye + Vector2{-x * 0.003f, 0}, {0.0105f, high * 0.56f}, 2);
    b.Paint(colors::white);
    Spot(b, eye + Vector2{0.006f, high * 0.38f}, {0.0058f, 0.0068f}, 3);
    b.Paint(Color{0.16f, 0.11f, 0.11f});
    Stroke(b, woman ? 0.011f : 0.009f, 4, [&](float t) {
      float along = std::lerp(-1.1f, 1.25f, t);
      return eye + Vector2{x * along * wide, high * (1.02f - 0.62f * along * along)};
    });
    b.Hang("Head").Paint(colors::white, Second);
    // A positive slant lowers the inner end of the brow and lifts the outer one: the stern brow
    // runs from 0.020 above the eye's center to 0.044.
    float slant = stern ? 0.012f : bright ? -0.004f : 0.002f;
    Stroke(b, woman ? 0.007f : 0.011f, 1, [&](float t) {
      float along = std::lerp(-1.f, 1.1f, t);
      return eye + Vector2{x * along * 0.03f, (stern ? 0.038f : 0.048f) + slant * along - 0.006f * along * along};
    });
  });
  float smile = bright ? 0.011f : stern ? -0.003f : 0.005f, half = bright ? 0.026f : 0.02f;
  b.Paint(colors::white, Accent);
  Stroke(b, woman ? 0.0085f : 0.006f, 1, [&](float t) {
    float along = std::lerp(-1.f, 1.f, t);
    // A positive smile lifts the corners: a bright one has them at 1.5555 and its middle at
    // 1.5445. The negative one of a stern face bends the other way.
    return Vector2{along * half, 1.55f + smile * (along * along - 0.5f)};
  });
}

void AddHair(Builder& b, int number, bool woman, const std::string& name) {
  OnHead(b).Part(name);
  Shell(b);
  Fringe(b, number, woman);
  BackOfHair(b, number, woman);
}

void AddCap(Builder& b, int number, const std::string& name) {
  OnHead(b, 1.34f).Part(name).Paint(colors::white, Main);  // with room for the hair
  auto dome = [&](float y, float wide, float high) {
    b.Sheet(8, 24, [=](float row, float column) {
      float up = row * 90 * degrees, around = column * 360 * degrees;
      Vector3 out{std::cos(up) * std::cos(around), std::sin(up), std::cos(up) * std::sin(around)};
      return Builder::Point{Vector3{0, y, -0.012f} + out * Vector3{wide, high, wide}, out};
    });
  };
  auto band = [&](float y, float wide, float high, int channel) {
    b.Paint(colors::white, channel);
    b.Tube({{{0, y, -0.012f}, {wide, wide}}, {{0, y + high, -0.012f}, {wide, wide}}}, {0, 0, 1}, 24);
  };
  // A number without a case of its own ends in default, so some headwear is drawn for any number.
  switch (number) {
    case 2:
    case 7:  // helm
      dome(1.69f, 0.172f, 0.165f);
      band(1.68f, 0.178f, 0.035f, Accent);
      b.Box({0, 1.665f, 0.158f}, {0.022f, 0.09f, 0.02f}).Cone({0, 1.84f, -0.02f}, {0, 1.95f, -0.12f}, 0.03f, 12);
      break;
    case 3:
    case 8:
    case 24:  // hood
      b.Sheet(8, 28, [](float row, float column) {
        // Row 0 spans 52 to 308 degrees and leaves 104 open for the face. With growing row the
        // angles blend into a full circle, so the top closes.
        float angle = std::lerp(52.f, 308.f, column),
              y = std::lerp(1.5f, crown - 0.0005f, std::sin(row * 90 * degrees));
        return Skull().At(angle * (1 - row) + row * column * 360, std::max(y, 1.52f), 0.03f + 0.012f * (1 - row));
      });
      b.Cone({0, 1.78f, -0.1f}, {0, 1.72f, -0.27f}, 0.075f, 14);
      b.Paint(colors::white, Trim)
          .Tube({{{0, 1.47f, -0.01f}, {0.145f, 0.125f}}, {{0, 1.52f, -0.02f}, {0.118f, 0.11f}}}, {0, 0, 1}, 20);
      break;
    case 4:
    case 9:  // circlet
      band(1.725f, 0.162f, 0.018f, Trim);
      b.Paint(colors::white, Accent).Ball({0, 1.737f, 0.151f}, {0.016f, 0.022f, 0.01f}, 10);
      break;
    case 5:
    case 10:
    case 22:  // crown
      band(1.745f, 0.152f, 0.036f, Trim);
      for (int i = 0; i < 9; ++i) {
        // The 90 puts point 0, the tall one, at the front.
        float around = (static_cast<float>(i) * 40 + 90) * degrees;
        Vector3 at{std::cos(around) * 0.149f, 1.772f, std::sin(around) * 0.149f - 0.012f};
        b.Cone(at, at + Vector3{0, i == 0 ? 0.085f : 0.05f, 0}, 0.022f, 6);
      }
      b.Paint(colors::white, Accent).Ball({0, 1.765f, 0.142f}, {0.014f, 0.018f, 0.01f}, 10);
      break;
    default:  // a cap with a peak, or a hat with a brim
      dome(1.72f, 0.168f, 0.125f);
      band(1.716f, 0.172f, 0.022f, Second);
      b.Paint(colors::white, number == 23 ? Main : Second);
      if (number == 23) {
        b.Tube({{{0, 1.714f, -0.012f}, {0.28f, 0.28f}}, {{0, 1.724f, -0.012f}, {0.26f, 0.26f}}}, {0, 0, 1}, 28);
      } else {
        b.Ball({0, 1.718f, 0.14f}, {0.11f, 0.013f, 0.085f}, 16);
      }
  }
}

}  // namespace localworld
