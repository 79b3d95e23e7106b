#pragma once

/// The picture of the map under its fog.
class MiniMapTextureManager {
 public:
  void OnUpdateMap() {}
  void OnMapFillReset() {}
  void OnMapFill() {}
};
