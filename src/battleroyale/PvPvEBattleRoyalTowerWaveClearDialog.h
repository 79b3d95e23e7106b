#pragma once

class DungeonControllerSuperClass;

/// What a wave of the tower has brought.
class PvPvEBattleRoyalTowerWaveClearDialog {
 public:
  static SceneObject* Create(Function<void()> /*onClose*/, DungeonControllerSuperClass*) {
    return NotBuilt("the end of a wave"), nullptr;
  }
};
