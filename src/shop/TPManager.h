#pragma once

/// The points for the lucky box.
class TPManager {
 public:
  Task Update() { return NotBuilt("points for the lucky box"), Task(); }
};
