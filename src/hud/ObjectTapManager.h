#pragma once

/// What the player taps and pins on the field.
class ObjectTapManager {
 public:
  void Update() {}
  void Reset() { NotBuilt("taps on the field"); }
};
