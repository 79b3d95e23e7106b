/*
 * Turns boxes, sprites, fills and letters into coloured quads, and joins the quads of many widgets
 * into one list. A `DrawList` collects quads in the widget's own space, with a side list that
 * tells at which quad another separate texture begins. `DrawBatch::Add` copies them, moves them
 * into the canvas's space, tints them and cuts them at a clip. Radial fills and clips share
 * `Polygon`, which cuts a quad by straight lines and splits the rest into quads again. All of it
 * relies on one order of corners: lower left, lower right, upper right, upper left.
 */
#include "engine/Painter.h"

#include "engine/LetterShade.h"
#include "engine/Letters.h"
#include "engine/Texture.h"

namespace engine {
namespace {

using Vertex = DrawList::Vertex;
using Quad = DrawList::Quad;

// Each byte is blended for itself, so the order of the channels doesn't matter. The 0.5 rounds to
// the nearest: halfway from 0 to 255 is 127.5 and becomes 128.
uint32_t Blend(uint32_t a, uint32_t b, float t) {
  if (a == b) return a;
  uint32_t blended = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    float from = a >> shift & 255, to = b >> shift & 255;
    blended |= uint32_t(from + (to - from) * t + 0.5f) << shift;
  }
  return blended;
}

// Blends along the lower and the upper edge first, then between the two results.
uint32_t ColorIn(const Quad& quad, float x, float y) {
  return Blend(Blend(quad[0].color, quad[1].color, x), Blend(quad[3].color, quad[2].color, x), y);
}

Vertex Blend(const Vertex& a, const Vertex& b, float t) {
  // Size, corners, kind and layer are taken from `a`; they are the same at all four corners of a
  // quad.
  Vertex blended = a;
  blended.position += (b.position - a.position) * t;
  blended.at += (b.at - a.at) * t;
  blended.color = Blend(a.color, b.color, t);
  return blended;
}

/// A convex shape while it is being cut.
struct Polygon {
  // A straight cut adds at most one corner to a convex shape, so a quad cut by the four sides of a
  // clip has at most eight.
  std::array<Vertex, 12> corners;
  int count = 0;

  explicit Polygon(const Quad& quad) : count(4) { std::ranges::copy(quad, corners.begin()); }

  /// Keeps the side where `side(position)` isn't negative; `side` must be linear.
  template <class Side>
  void Cut(Side side) {
    // The corners are overwritten while the old ones are still being read, hence the copy.
    Polygon whole = *this;
    count = 0;
    for (int i = 0; i < whole.count; ++i) {
      const Vertex &a = whole.corners[i], &b = whole.corners[(i + 1) % whole.count];
      float atA = side(a.position), atB = side(b.position);
      if (atA >= 0) corners[count++] = a;
      // The edge crosses the line here. With 3 at `a` and -1 at `b` the new corner lies 3/4 of the
      // way to `b`. The divisor can't be zero, since just one of the two is negative.
      if ((atA < 0) != (atB < 0)) corners[count++] = Blend(a, b, atA / (atA - atB));
    }
  }

  void AddTo(std::vector<Quad>& quads) const {
    // A fan around corner 0, two triangles to a quad. Five corners give 0 1 2 3 and 0 3 4 4, where
    // the repeated corner makes the second triangle empty. Fewer than three corners give nothing.
    for (int i = 1; i + 1 < count; i += 2) {
      quads.push_back({corners[0], corners[i], corners[i + 1], corners[std::min(i + 2, count - 1)]});
    }
  }
};

/// Lower left, lower right, upper right, upper left: the order of a quad's corners.
std::array<uint32_t, 4> CornerColors(const Paint& paint) {
  uint32_t first = DrawList::Pack(paint.bottomLeft);
  if (paint.plain) return {first, first, first, first};
  return {first, DrawList::Pack(paint.bottomRight), DrawList::Pack(paint.topRight), DrawList::Pack(paint.topLeft)};
}

Quad MakeQuad(Rect box, Rect at, const std::array<uint32_t, 4>& colors, DrawList::Kind kind, uint8_t layer = 0) {
  Quad quad;
  float x[]{box.x, box.right()}, y[]{box.y, box.top()}, u[]{at.x, at.right()}, v[]{at.y, at.top()};
  for (int i = 0; i < 4; ++i) {
    int right = i == 1 || i == 2, top = i >= 2;
    quad[i] = {
        .position = {x[right], y[top]}, .at = {u[right], v[top]}, .color = colors[i], .kind = kind, .layer = layer};
  }
  return quad;
}

/// The part of a quad between these fractions of its width and height.
Quad Part(const Quad& quad, float left, float bottom, float right, float top) {
  auto at = [&](float x, float y) { return Blend(Blend(quad[0], quad[1], x), Blend(quad[3], quad[2], x), y); };
  return {at(left, bottom), at(right, bottom), at(right, top), at(left, top)};
}

/// In the shared texture, whose rows run from the top.
Rect Texels(const AtlasPlace& place, int width, int height) {
  constexpr float texel = 1.f / Atlas::side;
  // The height is negative so that the lower corners of a quad get the last row of the picture.
  return {place.x * texel, (place.y + height) * texel, width * texel, -height * texel};
}

Quad SpriteQuad(Rect box, const Sprite& sprite, const Paint& paint) {
  const AtlasPlace& place = Atlas::Of(sprite);
  Rect texels = Texels(place, sprite.bitmap().width, sprite.bitmap().height);
  return MakeQuad(box, texels, CornerColors(paint), DrawList::FromAtlas, place.layer);
}

void AddFilled(std::vector<Quad>& quads, const Quad& whole, Fill fill, float amount) {
  amount = Clamp01(amount);
  if (amount == 0) return;
  switch (fill) {
    case Fill::FromLeft:
      return quads.push_back(Part(whole, 0, 0, amount, 1));
    case Fill::FromRight:
      return quads.push_back(Part(whole, 1 - amount, 0, 1, 1));
    case Fill::FromBottom:
      return quads.push_back(Part(whole, 0, 0, 1, amount));
    case Fill::FromTop:
      return quads.push_back(Part(whole, 0, 1 - amount, 1, 1));
    case Fill::Clockwise:
    case Fill::CounterClockwise:
      break;
  }
  // Two halves, each cut by the hand of a clock that starts at the top.
  float turn = fill == Fill::Clockwise ? 1 : -1, angle = amount * 360 * degrees;
  // The hand points up at 0 and, clockwise, to the right at a quarter: the angle is 90 degrees and
  // the hand (1, 0).
  Vector2 center = (whole[0].position + whole[2].position) / 2, hand{std::sin(angle) * turn, std::cos(angle)};
  auto beforeHand = [&](Vector2 p) { return ((p.y - center.y) * hand.x - (p.x - center.x) * hand.y) * turn; };
  Polygon first(whole), second(whole);
  first.Cut([&](Vector2 p) { return (p.x - center.x) * turn; });
  // The cut follows the whole line through the centre, not just the hand. From one half on it
  // would take away parts of this side that belong to the fill, so the side stays whole and the
  // other one is cut.
  if (amount < 0.5f) first.Cut(beforeHand);
  first.AddTo(quads);
  if (amount <= 0.5f) return;
  second.Cut([&](Vector2 p) { return (center.x - p.x) * turn; });
  second.Cut(beforeHand);
  second.AddTo(quads);
}

/// Leaves of the last quad only what lies inside.
void CutLast(std::vector<Quad>& quads, const Rect& clip) {
  const Quad& quad = quads.back();
  Vector2 low = quad[0].position, high = low;
  // The corners may be turned or mirrored by now, so the extent has to be searched.
  for (const Vertex& v : quad) {
    low = {std::min(low.x, v.position.x), std::min(low.y, v.position.y)};
    high = {std::max(high.x, v.position.x), std::max(high.y, v.position.y)};
  }
  if (low.x >= clip.x && high.x <= clip.right() && low.y >= clip.y && high.y <= clip.top()) return;
  // Copies the corners before `pop_back` ends the life of what `quad` refers to.
  Polygon polygon(quad);
  quads.pop_back();
  if (low.x >= clip.right() || high.x <= clip.x || low.y >= clip.top() || high.y <= clip.y) return;
  polygon.Cut([&](Vector2 p) { return p.x - clip.x; });
  polygon.Cut([&](Vector2 p) { return clip.right() - p.x; });
  polygon.Cut([&](Vector2 p) { return p.y - clip.y; });
  polygon.Cut([&](Vector2 p) { return clip.top() - p.y; });
  polygon.AddTo(quads);
}

// Multiplies byte by byte, with 255 as one: a tint byte of 255 leaves the colour's byte as it was.
uint32_t Tinted(uint32_t color, uint32_t tint) {
  uint32_t product = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    product |= ((color >> shift & 255) * (tint >> shift & 255) + 127) / 255 << shift;
  }
  return product;
}

}  // namespace

void DrawList::Clear() {
  quads.clear();
  textures.clear();
}

void DrawList::Box(Rect box, const Paint& paint, Corners corners) {
  if (box.width <= 0 || box.height <= 0) return;
  bool plain = !(corners.topLeft | corners.topRight | corners.bottomRight | corners.bottomLeft);
  Rect at{-box.width / 2, -box.height / 2, box.width, box.height};
  Quad quad = MakeQuad(box, at, CornerColors(paint), plain ? Plain : corners.kind == Corners::Cut ? CutBox : RoundBox);
  for (Vertex& v : quad) {
    // In eighths, 16 bits reach just under 8192 units; larger boxes are held at that limit. A
    // width of 100 is stored as 800.
    v.size[0] = std::clamp(box.width * 8, 0.f, 65535.f), v.size[1] = std::clamp(box.height * 8, 0.f, 65535.f);
    v.corners[0] = corners.topLeft, v.corners[1] = corners.topRight;
    v.corners[2] = corners.bottomRight, v.corners[3] = corners.bottomLeft;
  }
  quads.push_back(quad);
}

void DrawList::Picture(Rect box, const Sprite& sprite, const Paint& paint) {
  quads.push_back(SpriteQuad(box, sprite, paint));
}

void DrawList::Frame(Rect box, const Sprite& sprite, const Paint& paint, bool center) {
  const Border& border = sprite.border();
  if (border.none()) return Picture(box, sprite, paint);
  if (box.width <= 0 || box.height <= 0) return;
  Quad whole = SpriteQuad(box, sprite, paint);
  // Where slices end, as fractions of the box and of the sprite. A box too small for its borders shrinks them.
  using Ends = std::array<Vector2, 4>;
  auto ends = [](float low, float high, float length, float spriteLength) {
    // A sprite 40 wide with borders of 10 in a box of 100 is sliced at 0.1 and 0.9 of the box, and
    // at 0.25 and 0.75 of the sprite. In a box of 10 both borders shrink to 5 and meet at 0.5. The
    // 0.001 prevents a division by zero where an axis has no border.
    float squeeze = std::min(1.f, length / std::max(low + high, 0.001f)) / length;
    return Ends{{{0, 0}, {low * squeeze, low / spriteLength}, {1 - high * squeeze, 1 - high / spriteLength}, {1, 1}}};
  };
  Ends x = ends(border.left, border.right, box.width, sprite.size().x);
  Ends y = ends(border.bottom, border.top, box.height, sprite.size().y);
  Vector2 corner = whole[0].at, extent = whole[2].at - corner;
  Vertex grid[4][4];
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 4; ++column) {
      // Starts as the lower left corner, which also brings the kind and layer along.
      Vertex& v = grid[row][column] = whole[0];
      v.position += Vector2{x[column].x, y[row].x} * box.size();
      v.at = corner + Vector2{x[column].y, y[row].y} * extent;
      if (!paint.plain) v.color = ColorIn(whole, x[column].x, y[row].x);
    }
  }
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      if (row == 1 && column == 1 && !center) continue;
      // Slices without width or height are left out, such as the middle of a squeezed box.
      if (x[column + 1].x - x[column].x < 1e-5f || y[row + 1].x - y[row].x < 1e-5f) continue;
      Vertex *low = &grid[row][column], *high = &grid[row + 1][column];
      quads.push_back({low[0], low[1], high[1], high[0]});
    }
  }
}

void DrawList::Filled(Rect box, const Sprite& sprite, Fill fill, float amount, const Paint& paint) {
  AddFilled(quads, SpriteQuad(box, sprite, paint), fill, amount);
}

void DrawList::Filled(Rect box, Fill fill, float amount, const Paint& paint) {
  AddFilled(quads, MakeQuad(box, {}, CornerColors(paint), Plain), fill, amount);
}

void DrawList::Picture(Rect box, std::shared_ptr<const Texture> texture, const Paint& paint, Rect part) {
  // Notes the index of the quad added next. Showing the same texture again continues the last
  // entry.
  if (textures.empty() || textures.back().texture != texture) textures.push_back({quads.size(), std::move(texture)});
  quads.push_back(MakeQuad(box, part, CornerColors(paint), FromTexture));
}

static const Paint* letterPaint = nullptr;  // of the innermost `LetterShade`
// Shades nest: each remembers the one before and puts it back, so they must end in the reverse
// order of their making.
LetterShade::LetterShade(const Paint& paint) : paint(paint), before(std::exchange(letterPaint, &this->paint)) {}
LetterShade::~LetterShade() { letterPaint = before; }

void DrawList::Glyph(Rect box, const Letter& letter, uint32_t color) {
  Rect texels = Texels(letter.place, letter.width, letter.height);
  std::array colors{color, color, color, color};
  // The shade replaces plain white alone; letters with another colour keep it.
  if (letterPaint && color == Pack(colors::white)) colors = CornerColors(*letterPaint);
  quads.push_back(MakeQuad(box, texels, colors, DrawList::Text, letter.place.layer));
}

// `Add` doesn't touch `changed`, so a refill has to begin here.
void DrawBatch::Clear() {
  quads.clear();
  textures.clear();
  changed = true;
}

void DrawBatch::Add(const DrawList& list, const Matrix& place, Color tint, const Rect* clip) {
  const auto& m = place.m;
  Vector2 origin{m[12], m[13]}, letterOrigin = origin;
  if (m[1] == 0 && m[4] == 0 && pixelsPerUnit > 0) {
    // Without turning or skewing, the origin of a text is moved to a whole pixel: at 2 pixels per
    // unit, 10.3 becomes 10.5. The whole text moves as one, so the distances between its letters
    // stay.
    letterOrigin = Vector2{std::round(origin.x * pixelsPerUnit), std::round(origin.y * pixelsPerUnit)} / pixelsPerUnit;
  }
  uint32_t tintBytes = DrawList::Pack(tint);
  // The starts rise along the list, so one pass over the quads meets them in order.
  auto use = list.textures.begin();
  for (size_t i = 0; i < list.quads.size(); ++i) {
    if (use != list.textures.end() && use->start == i) {
      // The start is counted anew within the batch. A texture that the batch used last goes on
      // without a new entry.
      if (textures.empty() || textures.back().texture != use->texture) textures.push_back({quads.size(), use->texture});
      ++use;
    }
    Quad& quad = quads.emplace_back(list.quads[i]);
    Vector2 from = quad[0].kind == DrawList::Text ? letterOrigin : origin;
    for (Vertex& v : quad) {
      // Both sums are finished before the position is overwritten, as each needs the old x and y.
      v.position = {m[0] * v.position.x + m[4] * v.position.y + from.x,
                    m[1] * v.position.x + m[5] * v.position.y + from.y};
      if (tintBytes != ~0u) v.color = Tinted(v.color, tintBytes);
    }
    // Comes after the move, since the clip is in the canvas's space.
    if (clip) CutLast(quads, *clip);
  }
}

}  // namespace engine
