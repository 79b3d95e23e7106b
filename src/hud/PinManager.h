#pragma once

struct PinData;
struct PvPvEBattleRoyalMapPinResponsePacket;

/// The pins that the player and the party set on the map.
class PinManager {
 public:
  Event<const PinData&> onUpdate;
  void OnUpdatePin(const PvPvEBattleRoyalMapPinResponsePacket&) { NotBuilt("map pins"); }
  void Update() {}
  void Reset() { NotBuilt("map pins"); }
};
