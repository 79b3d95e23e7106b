#pragma once

struct PinData;

/// The pins as they stand on the ground.
class GroundPinManager {
 public:
  void OnAdd(const PinData&) {}
  void Reset() {}
};
