#pragma once

/// The points for the lucky box.
class TPManager {
 public:
  Task Update() { return NotBuilt("the points for the lucky box"), Task(); }
  int64_t tp = 0, tpMax = 0;
  Event<int64_t> onUpdate;
};
