#pragma once

/// How far the player is in the battle pass.
class BattlePassDatas {
 public:
  Task Update() { return NotBuilt("the battle pass"), Task(); }
};
