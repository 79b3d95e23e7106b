#pragma once

class DungeonControllerSuperClass;

/// Where the player picks arcana between the waves of a tower.
class PvPvEBattleRoyalTowerArcanaPickDialog {
 public:
  /// `onPicked` runs for each one.
  static SceneObject* Create(Function<void()> /*onPicked*/, DungeonControllerSuperClass*) {
    return NotBuilt("picking arcana between waves"), nullptr;
  }
};
