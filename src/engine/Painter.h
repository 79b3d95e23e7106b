#pragma once
#include <memory>
#include <vector>

#include "engine/Math.h"

namespace engine {

struct Letter;
class Sprite;
class Texture;

/// The colour of a shape: one, or one for each corner, blended between them.
struct Paint {
  Color topLeft, topRight, bottomLeft, bottomRight;
  bool plain;  ///< all are the same
  Paint(Color color = colors::white)
      : topLeft(color), topRight(color), bottomLeft(color), bottomRight(color), plain(true) {}
  Paint(Color top, Color bottom) : Paint(top, top, bottom, bottom) {}
  Paint(Color topLeft, Color topRight, Color bottomLeft, Color bottomRight)
      : topLeft(topLeft),
        topRight(topRight),
        bottomLeft(bottomLeft),
        bottomRight(bottomRight),
        plain(topLeft == topRight && bottomLeft == bottomRight && topLeft == bottomLeft) {}
};

/// How far a box's corners are rounded or cut away, in whole units up to 254.
struct Corners {
  enum Kind : uint8_t { Round, Cut } kind = Round;
  uint8_t topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0;
  static constexpr uint8_t full = 255;  ///< half of the box's shorter side
  static constexpr Corners Rounded(uint8_t radius) { return {Round, radius, radius, radius, radius}; }
  /// The look of every board: top left and bottom right are cut.
  static constexpr Corners Board(uint8_t cut) { return {Cut, cut, 0, cut, 0}; }
};

/// Which part of a picture is shown when it is filled by an amount from 0 to 1.
enum class Fill : uint8_t { FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise };

/// What one widget draws, in its own space: canvas units, y up, any origin (mostly the pivot). A widget keeps its list
/// and fills it again only when its looks or its size change. Building one needs no window.
class DrawList {
 public:
  void Clear();
  bool empty() const { return quads.empty(); }

  void Box(Rect box, const Paint& paint, Corners corners = {});
  /// The whole picture, stretched.
  void Picture(Rect box, const Sprite& sprite, const Paint& paint = {});
  /// Nine slices: the sprite's border keeps its size. Without a border, the same as Picture.
  void Frame(Rect box, const Sprite& sprite, const Paint& paint = {}, bool center = true);
  /// Radial fills start at the top.
  void Filled(Rect box, const Sprite& sprite, Fill fill, float amount, const Paint& paint = {});
  void Filled(Rect box, Fill fill, float amount, const Paint& paint);
  /// A texture of its own, such as what a camera draws; each one breaks the batch. `part` is in 0 to 1, y up.
  void Picture(Rect box, std::shared_ptr<const Texture> texture, const Paint& paint = {}, Rect part = {0, 0, 1, 1});
  void Glyph(Rect box, const Letter& letter, uint32_t color);  ///< a text layout places them

  enum Kind : uint8_t { FromAtlas, Text, Plain, FromTexture, RoundBox, CutBox };
  static uint32_t Pack(Color color) { return __builtin_bswap32(color.bytes()); }
  struct Vertex {
    Vector2 position;
    Vector2 at;             ///< in the texture, 0 to 1; for a box: units from its centre
    uint32_t color = 0;     ///< red in the lowest byte
    uint16_t size[2] = {};  ///< of a box with corners, in eighths of a unit
    uint8_t corners[4] = {};
    Kind kind = Plain;
    uint8_t layer = 0, spare[2] = {};
  };
  using Quad = std::array<Vertex, 4>;  ///< two triangles: 0 1 2, 0 2 3
  struct Use {
    size_t start;  ///< the first quad that shows this texture
    std::shared_ptr<const Texture> texture;
  };

 private:
  friend class DrawBatch;
  friend class TextLayout;
  std::vector<Quad> quads;
  std::vector<Use> textures;
};

/// The lists of a canvas, joined into one buffer that stays on the graphics card. When nothing changed, `Draw` is all a
/// frame has to do. When anything did: `Clear`, then `Add` every visible widget's list again, back to front.
class DrawBatch {
 public:
  DrawBatch() = default;
  ~DrawBatch();
  DrawBatch(const DrawBatch&) = delete;

  void Clear();
  /// `place` leads from the widget's space into the canvas's. `clip` is in the canvas's space.
  void Add(const DrawList& list, const Matrix& place, Color tint = colors::white, const Rect* clip = nullptr);
  /// `view` leads from the canvas's space to the screen (-1 to 1), such as Matrix::Orthographic(0, w, 0, h, -1, 1).
  void Draw(const Matrix& view);
  /// Pixels in a unit of the canvas's space; texts are placed on whole pixels.
  float pixelsPerUnit = 1;

  size_t quadCount() const { return quads.size(); }
  int drawCalls() const;  ///< of one Draw

  /// Rises when the shared texture was full and has started anew (only ever between two frames): every kept list must
  /// be filled again.
  static uint32_t textureVersion();

 private:
  void Send();
  std::vector<DrawList::Quad> quads;
  std::vector<DrawList::Use> textures;
  bool changed = true;
  uint32_t array = 0, buffer = 0;
};

}  // namespace engine
