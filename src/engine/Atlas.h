#pragma once
#include <vector>

#include "engine/Sprites.h"

namespace engine {

/// The texture that all sprites and letters share: square layers, filled in shelves. Pixels wait in memory until
/// something is drawn, so lists can be built without a window.
class Atlas {
 public:
  static constexpr int side = 2048;

  /// Rows from the top, colours multiplied by alpha. Throws when the picture is larger than a layer.
  static AtlasPlace Add(int width, int height, std::vector<uint32_t> pixels);
  static const AtlasPlace& Of(const Sprite& sprite);

  static uint32_t version();
  /// Starts anew when too many layers are in use; does so only in the first call of a frame.
  static uint32_t TidiedVersion();

  /// Sends what waits and binds the texture to the first unit.
  static void Bind();
};

}  // namespace engine
