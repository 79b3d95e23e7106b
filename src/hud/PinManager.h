#pragma once

struct PinData;

/// The pins that the player and the party set on the map.
class PinManager {
 public:
  Event<const PinData&> onUpdate;
  void Update() {}
  void Reset() { NotBuilt("map pins"); }
};
