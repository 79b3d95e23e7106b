#pragma once

class FieldPlayerController;
struct MapFillDiffData;
struct MapFillGetResponsePacket;

/// Which parts of the map the player has seen.
class MinimapFillManager {
 public:
  Event<> onFillReset, onFill;
  void OnCreateFPC(FieldPlayerController*) {}
  void OnCreateObject(SceneObject*) {}
  bool enableFill() const { return false; }
  void InitFill(const MapFillGetResponsePacket&) {}
  void Fills(const std::vector<MapFillDiffData>&) {}
  void Reset() { NotBuilt("the fog of the map"); }
};
