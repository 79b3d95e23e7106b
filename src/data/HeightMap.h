#pragma once
#include "engine/SceneObject.h"

/// The ground of an area as a grid of cells, in one or more layers.
class HeightMapData {
 public:
  struct HeightMapPlayer {
    float offset_y = 0, quantunization_y = 0;
    std::vector<uint8_t> heights;  ///< row by row; 0: no ground
    bool has_color = false;
    std::vector<uint8_t> colors;  ///< three for each cell
  };
  int32_t version = 0;
  int16_t width = 0, height = 0;
  float height_up = 0, height_down = 0, offset_x = 0, offset_z = 0;
  float quantumization_xz = 0;  ///< how wide a cell is
  int32_t layers_count = 0;
  std::vector<HeightMapPlayer> layers;

  /// Of the ground there; nothing outside and where there is none.
  std::optional<float> GetHeight(Vector3 position, size_t layerIndex) const;
};

namespace HeightMapUtils {

/// Nothing when the file is no height map, newer than this reader, or cut off.
std::optional<HeightMapData> Create(std::span<const uint8_t> file);
/// To look at it: an object with a mesh for each layer.
SceneObject* CreateMesh(const HeightMapData& heightMapData);

}  // namespace HeightMapUtils
