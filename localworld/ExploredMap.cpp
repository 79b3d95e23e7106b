#include "localworld/ExploredMap.h"

namespace localworld {

static constexpr int32_t cells = 40;  // on each side
static constexpr float cellSize = 4;

MapFillGetResponsePacket ExploredMap::All() const {
  constexpr float edge = -cells * cellSize / 2;
  return {cells, cellSize, edge, edge, {seen}};
}

MapFillDiffEventPacket ExploredMap::Uncover(Vector3 center, float reach) {
  seen.resize(cells * cells);
  auto cellOf = [](float place) { return static_cast<int32_t>(std::clamp(place / cellSize + cells / 2, -1e6f, 1e6f)); };
  int32_t x = cellOf(center.x), z = cellOf(center.z), around = static_cast<int32_t>(reach / cellSize);
  MapFillDiffEventPacket fresh;
  for (int32_t row = std::max(z - around, 0); row <= std::min(z + around, cells - 1); ++row) {
    for (int32_t column = std::max(x - around, 0); column <= std::min(x + around, cells - 1); ++column) {
      if (std::exchange(seen[static_cast<size_t>(row * cells + column)], 1)) continue;
      fresh.diff_data_list.push_back({static_cast<int16_t>(column), static_cast<int16_t>(row)});
    }
  }
  return fresh;
}

}  // namespace localworld
