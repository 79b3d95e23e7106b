#pragma once

/// How many gems the player has.
class GemManager {
 public:
  struct GemData {
    int32_t gem = 0, freeGem = 0;
    int32_t paidGem() const { return gem - freeGem; }
  };
  GemData data;
  Event<const GemData&> onUpdate;
  /// Asks the shop. False when it gave no answer; what was known before then holds on.
  TaskOf<bool> Update();
};
