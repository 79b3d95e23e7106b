#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/Bitmap.h"

namespace engine {

/// What a frame keeps when it is stretched, in canvas units.
struct Border {
  float left = 0, bottom = 0, right = 0, top = 0;
  bool operator==(const Border&) const = default;
  bool none() const { return *this == Border{}; }
};

/// Where a picture lies in the texture that all sprites and letters share.
struct AtlasPlace {
  uint32_t version = 0;  ///< of the texture; older places are gone
  uint16_t layer = 0, x = 0, y = 0;
};

/// A picture of the user interface. Sprites share one texture, so a whole screen of them is drawn at once.
class Sprite {
 public:
  /// `size` is in canvas units; without one, a pixel is a unit.
  explicit Sprite(Bitmap bitmap, Border border = {}, Vector2 size = {});
  std::string name;
  Vector2 size() const { return extent; }
  const Border& border() const { return edges; }
  const Bitmap& bitmap() const { return pixels; }

 private:
  friend class Atlas;
  Bitmap pixels;
  Border edges;
  Vector2 extent;
  mutable AtlasPlace place;
};

/// The pictures that ship with the client, by name: the frames, icons and items of assets/ui ("btn-go", "coin",
/// "sword-steel"). They live as long as the program.
class Sprites {
 public:
  /// Null, and logged once, when there is none of that name.
  static Sprite* Find(std::string_view name);
  static bool Has(std::string_view name);
};

}  // namespace engine
