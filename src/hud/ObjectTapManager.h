#pragma once

/// What the player taps and pins on the field.
class ObjectTapManager {
 public:
  void Update() {}
  /// Pins the local player's dead body for the others.
  void TapDeadBody() { NotBuilt("pins on the field"); }
  void Reset() { NotBuilt("taps on the field"); }
};
