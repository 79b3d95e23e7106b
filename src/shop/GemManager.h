#pragma once

/// How many gems the player has.
class GemManager {
 public:
  Task Update() { return NotBuilt("gems"), Task(); }
};
