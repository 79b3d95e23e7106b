/*
 * Paints the repeating pictures for grounds, walls and falling water by arithmetic and hands them
 * out by kind. Each painter starts a Sheet of even brightness, changes it in layers and turns it
 * into a bitmap with Finish; GroundOf paints a kind when it is first asked for and keeps the
 * result. The order of the layers counts, because Stroke and Pebble replace what is there, Mottle
 * adds to it and Pave scales it. Patterns wrap at the borders so that copies can lie side by side.
 */
#include <numbers>

#include "localworld/bundles/Figures.h"

namespace localworld {
namespace {

// Has to be a power of two, because At wraps with a mask.
constexpr int size = 256;

/// Light and dark of a picture that goes on over its edges.
class Sheet {
 public:
  /// How bright a spot is, and its shift towards yellow.
  struct Spot {
    float light, warmth;
  };
  explicit Sheet(float light) : spots(size_t(size) * size, Spot{light, 0}) {}
  // Negative places wrap too: -1 becomes 255 and 256 becomes 0, so strokes and pebbles may run
  // over an edge and go on at the opposite one.
  Spot& At(int x, int y) { return spots[size_t(y & (size - 1)) * size + size_t(x & (size - 1))]; }

  /// Soft patches, so many along each side.
  void Mottle(int count, float strength) {
    std::vector<float> corners(size_t(count) * count);
    for (float& corner : corners) corner = dice.Chance(-strength, strength);
    // Taken modulo count, so the last patch blends back into the first and no seam shows.
    auto corner = [&](int x, int y) { return corners[size_t(y % count) * count + size_t(x % count)]; };
    for (int y = 0; y < size; ++y) {
      for (int x = 0; x < size; ++x) {
        float u = float(x * count) / size, v = float(y * count) / size;
        int i = int(u), j = int(v);
        u -= float(i), v -= float(j);
        // Eases the blend, or creases would show along the patch borders: 0.25 becomes 0.25 * 0.25
        // * 2.5, about 0.16, while 0, 0.5 and 1 stay as they are.
        u *= u * (3 - 2 * u), v *= v * (3 - 2 * v);
        At(x, y).light += std::lerp(std::lerp(corner(i, j), corner(i + 1, j), u),
                                    std::lerp(corner(i, j + 1), corner(i + 1, j + 1), u), v);
      }
    }
  }
  /// A stroke that ends in a point.
  void Stroke(Vector2 from, float angle, float length, Spot tone) {
    Vector2 way{std::cos(angle), std::sin(angle)};
    // Steps shorter than a spot leave no gaps at any angle. The first 60 percent is two spots
    // wide, counted along x, the rest one; the tone climbs from 0.8 to nearly 1.1 times the given
    // light.
    for (float along = 0; along < length; along += 0.7f) {
      Vector2 at = from + way * along;
      for (int side = 0; side < (along < length * 0.6f ? 2 : 1); ++side) {
        At(int(std::floor(at.x)) + side, int(std::floor(at.y))) = {tone.light * (0.8f + 0.3f * along / length),
                                                                   tone.warmth};
      }
    }
  }
  /// Round, lit from above, with a shade below.
  void Pebble(Vector2 at, float radius, Spot tone) {
    int reach = int(radius) + 2;
    for (int y = -reach; y <= reach; ++y) {
      for (int x = -reach; x <= reach; ++x) {
        Spot& spot = At(int(at.x) + x, int(at.y) + y);
        // Height counts 1.3 times, which makes the pebble flatter than wide. Its light goes from
        // about 1.24 times the tone at the top to 0.86 at the bottom.
        float away = std::hypot(float(x), float(y) * 1.3f) / radius;
        if (away < 1) spot = {tone.light * (1.05f - 0.25f * float(y) / radius), tone.warmth};
        // The shade only darkens, so the ground below the pebble still shows through.
        if (away >= 1 && y > 0 && away < 1.5f) spot.light *= 0.86f;
      }
    }
  }
  /// Stones side by side: `corner` gives a place's distance from the joint, from 0 to 1, and the number of its stone.
  void Pave(float joint, float uneven, const Function<std::pair<float, uint32_t>(float, float)>& stone) {
    for (int y = 0; y < size; ++y) {
      for (int x = 0; x < size; ++x) {
        auto [inside, number] = stone(float(x), float(y));
        // The spot to the lower right tells the slope. It is also asked for at 256, so a stone
        // function has to accept that and wrap its numbers.
        auto [next, same] = stone(float(x) + 1, float(y) + 1);
        // Scatters neighbouring numbers: the product wraps at 32 bits, its upper 12 bits give 0 to
        // 4095, and the tone lies from -0.5 to just under 0.5. With uneven at 0.3 a stone is
        // scaled by 0.85 to 1.15.
        float tone = float(number * 2654435761u >> 20) / 4096 - 0.5f;
        Spot& spot = At(x, y);
        spot.light *= (1 + tone * uneven) * std::lerp(joint, 1.f, Clamp01(inside * 5));
        // Upper left edges, where `inside` grows towards the next spot, become lighter and lower
        // right ones darker. Across a joint the difference says nothing about a slope, so it
        // counts only within one stone.
        spot.light += std::clamp((inside - next) * -0.9f, -0.12f, 0.12f) * (number == same ? 1.f : 0.f);
        spot.warmth += tone * 0.05f;
      }
    }
  }
  Bitmap Finish() const {
    Bitmap picture(size, size, colors::white);
    for (size_t i = 0; i < spots.size(); ++i) {
      auto [light, warmth] = spots[i];
      // Warmth raises red and lowers blue, and green stays the plain light: 0.8 with a warmth of
      // 0.05 gives 214, 204 and 193.
      for (auto [channel, shift] : {std::pair(0, warmth), {1, 0.f}, {2, -warmth}}) {
        picture.pixels[i * 4 + size_t(channel)] = uint8_t(Clamp01(light * (1 + shift)) * 255);
      }
    }
    return picture;
  }
  // Serves only as a source of chance here; no mesh is built with it.
  Builder dice;

 private:
  std::vector<Spot> spots;
};

Bitmap Grass() {
  Sheet sheet(0.72f);
  auto& dice = sheet.dice;
  for (int i = 0; i < 1500; ++i) {
    Vector2 root{dice.Chance(0, size), dice.Chance(0, size)};
    float light = dice.Chance(0.66f, 0.82f);
    sheet.Stroke(root, dice.Chance(0, 6.28f), dice.Chance(7, 17), {light, dice.Chance(-0.04f, 0.06f)});
  }
  // After the blades, because strokes would wipe the patches out.
  sheet.Mottle(4, 0.06f), sheet.Mottle(9, 0.05f);
  return sheet.Finish();
}

Bitmap Earth() {
  Sheet sheet(0.76f);
  sheet.Mottle(4, 0.05f), sheet.Mottle(17, 0.05f), sheet.Mottle(64, 0.05f);
  auto& dice = sheet.dice;
  for (int i = 0; i < 90; ++i) {
    sheet.Pebble({dice.Chance(0, size), dice.Chance(0, size)}, dice.Chance(1.2f, 4.5f),
                 {dice.Chance(0.68f, 0.92f), dice.Chance(-0.08f, 0.02f)});
  }
  return sheet.Finish();
}

Bitmap Cobbles() {
  // A power of two for the mask below; being even, it also keeps shifted and unshifted rows
  // alternating across the border.
  constexpr int count = 8;
  constexpr float step = float(size) / count;
  Sheet sheet(0.8f);
  sheet.Mottle(6, 0.05f), sheet.Mottle(50, 0.05f);
  std::array<Vector2, count * count> middles;
  for (int i = 0; i < count * count; ++i) {
    bool isOdd = i / count % 2;
    middles[size_t(i)] = {sheet.dice.Chance(0.22f, 0.78f) + (isOdd ? 0.5f : 0), sheet.dice.Chance(0.26f, 0.74f)};
  }
  sheet.Pave(0.55f, 0.3f, [&](float x, float y) {
    float nearest = 1e9f, second = 1e9f;
    uint32_t which = 0;
    int column = int(x / step), row = int(y / step);
    for (int j = row - 1; j <= row + 1; ++j) {
      // Middles lie 0.22 to 1.28 cells to the right of their column's start, so the search goes
      // two columns back but only one ahead.
      for (int i = column - 2; i <= column + 1; ++i) {
        auto cell = uint32_t((j & (count - 1)) * count + (i & (count - 1)));
        // The cell wraps but i and j do not, which puts stones beyond the border at their true
        // distance.
        float away = std::hypot((float(i) + middles[cell].x) * step - x, (float(j) + middles[cell].y) * step - y);
        if (away < nearest) {
          second = std::exchange(nearest, away), which = cell;
        } else {
          second = std::min(second, away);
        }
      }
    }
    // Equally far from two middles is the joint, 0; a difference of 16 spots, half a step, already
    // gives 1.
    return std::pair(std::min((second - nearest) / step * 2, 1.f), which + 7);
  });
  return sheet.Finish();
}

Bitmap Slabs() {
  constexpr int rows = 4, columns = 3;
  Sheet sheet(0.8f);
  sheet.Mottle(5, 0.06f), sheet.Mottle(23, 0.04f), sheet.Mottle(90, 0.05f);
  for (int i = 0; i < 26; ++i) {  // worn and cracked
    float angle = sheet.dice.Chance(0, 6.28f);
    Vector2 at{sheet.dice.Chance(0, size), sheet.dice.Chance(0, size)};
    for (int n = 0; n < 4; ++n) {
      sheet.Stroke(at, angle, 9, {0.62f, 0});
      // Pieces are 9 long and start 8 apart, so a crack has no gaps. The angle turns only after
      // the step.
      at = at + Vector2{std::cos(angle), std::sin(angle)} * 8, angle += sheet.dice.Chance(-0.7f, 0.7f);
    }
  }
  sheet.Pave(0.5f, 0.26f, [](float x, float y) {
    float v = y * rows / size;
    int row = int(v) % rows;
    // The four rows are shifted by 0, 0.5, 0.21 and 0.71 of a slab, so no two have their upright
    // joints in line.
    float u = x * columns / size + (row % 2 ? 0.5f : 0) + (row > 1 ? 0.21f : 0);
    int column = int(u) % columns;
    // A slab is about 85 spots wide and 64 high; the factor 4/3 brings both distances to one unit,
    // so joints are equally thick all round.
    float fromSide = std::min(u - std::floor(u), std::ceil(u) - u) * rows / columns,
          fromEnd = std::min(v - std::floor(v), std::ceil(v) - v);
    return std::pair(std::min(std::min(fromSide, fromEnd) * 9, 1.f), uint32_t(row * columns + column + 3));
  });
  return sheet.Finish();
}

/// Small square stones in rings of colour.
Bitmap Tiles() {
  constexpr int count = 12;
  Sheet sheet(0.82f);
  sheet.Mottle(5, 0.05f), sheet.Mottle(40, 0.05f);
  sheet.Pave(0.5f, 0.5f, [](float x, float y) {
    float u = x * count / size, v = y * count / size;
    int column = int(u) % count, row = int(v) % count;
    float fromEdge = std::min({u - std::floor(u), std::ceil(u) - u, v - std::floor(v), std::ceil(v) - v});
    return std::pair(std::min(fromEdge * 5, 1.f), uint32_t(row * count + column + 11));
  });
  return sheet.Finish();
}

/// Boards side by side, nailed down at their ends.
Bitmap Planks() {
  constexpr int boards = 6;
  Sheet sheet(0.74f);
  auto& dice = sheet.dice;
  for (int i = 0; i < 700; ++i) {  // grain
    sheet.Stroke({dice.Chance(0, size), dice.Chance(0, size)}, dice.Chance(-0.04f, 0.04f), dice.Chance(14, 60),
                 {dice.Chance(0.6f, 0.8f), dice.Chance(-0.02f, 0.06f)});
  }
  sheet.Pave(0.45f, 0.3f, [](float x, float y) {
    float v = y * boards / size;
    int row = int(v) % boards;
    // Two boards to a row, with rows shifted by 0, 5, 3, 1, 6 and 4 sevenths of a board to keep
    // the ends apart.
    float u = x * 2 / size + float(row * 5 % 7) / 7;
    float fromSide = std::min(v - std::floor(v), std::ceil(v) - v),
          fromEnd = std::min(u - std::floor(u), std::ceil(u) - u);
    // Joints at the ends are finer: `inside` reaches 1 after 128 / 40 = 3.2 spots there, but after
    // about 7 at the sides.
    return std::pair(std::min({fromSide * 6, fromEnd * 40, 1.f}), uint32_t(row * 2 + int(u) % 2 + 5));
  });
  return sheet.Finish();
}

/// White water that comes down; it is added to what lies behind.
Bitmap Falls() {
  // Nearly black, since what is added between the strands should hardly change the view behind.
  // The strokes keep close to a quarter turn, 1.57, and so run along y.
  Sheet sheet(0.1f);
  auto& dice = sheet.dice;
  for (int i = 0; i < 420; ++i) {
    sheet.Stroke({dice.Chance(0, size), dice.Chance(0, size)}, dice.Chance(1.53f, 1.61f), dice.Chance(20, 110),
                 {dice.Chance(0.2f, 0.75f), -0.08f});
  }
  return sheet.Finish();
}

/// A wall: courses of stones, every second one by half a stone further.
Bitmap Courses() {
  constexpr int rows = 4, columns = 3;
  Sheet sheet(0.8f);
  sheet.Mottle(6, 0.06f), sheet.Mottle(31, 0.05f);
  sheet.Pave(0.5f, 0.34f, [](float x, float y) {
    float v = y * rows / size;
    int row = int(v) % rows;
    float u = x * columns / size + (row % 2 ? 0.5f : 0);
    float fromSide = std::min(u - std::floor(u), std::ceil(u) - u) * 2,
          fromEnd = std::min(v - std::floor(v), std::ceil(v) - v);
    return std::pair(std::min(std::min(fromSide, fromEnd) * 7, 1.f), uint32_t(row * columns + int(u) % columns + 23));
  });
  return sheet.Finish();
}

Bitmap Sand() {
  Sheet sheet(0.8f);
  sheet.Mottle(6, 0.05f), sheet.Mottle(19, 0.05f), sheet.Mottle(80, 0.07f);
  return sheet.Finish();
}

}  // namespace

// The kind has to be a name from the table below. Entries of a std::map stay where they are, so a
// returned reference holds while other kinds are added.
const GroundPicture& GroundOf(const std::string& kind) {
  static std::map<std::string, GroundPicture> made;
  auto [found, isNew] = made.try_emplace(kind);
  if (!isNew) return found->second;
  static const std::map<std::string, std::pair<float, Bitmap (*)()>> kinds{
      {"grass", {3, Grass}}, {"earth", {3.6f, Earth}},     {"cobbles", {1.5f, Cobbles}},
      {"slabs", {4, Slabs}}, {"tiles", {3, Tiles}},        {"planks", {2.2f, Planks}},
      {"sand", {4, Sand}},   {"courses", {2.4f, Courses}}, {"falls", {3, Falls}}};
  auto& [wide, paint] = kinds.at(kind);
  Bitmap picture = paint();
  uint64_t sum = 0;
  // Starts at 1 to read green, the channel without warmth. The mean, from 0 to 1, is kept beside
  // the picture and has to be summed before the picture is moved away.
  for (size_t i = 1; i < picture.pixels.size(); i += 4) sum += picture.pixels[i];
  return found->second = {wide, float(sum) / (255.f * size * size), std::move(picture)};
}

}  // namespace localworld
