#pragma once

class FieldPlayerController;

/// Which parts of the map the player has seen.
class MinimapFillManager {
 public:
  Event<> onFillReset, onFill;
  void OnCreateFPC(FieldPlayerController*) {}
  void OnCreateObject(SceneObject*) {}
  void Reset() { NotBuilt("the fog of the map"); }
};
