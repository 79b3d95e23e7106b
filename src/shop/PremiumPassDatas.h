#pragma once

/// The premium passes that the player has.
class PremiumPassDatas {
 public:
  Task Update() { return NotBuilt("premium passes"), Task(); }
  /// Says which passes have ended since it was said last.
  Task ExpireTask() { return NotBuilt("premium passes"), Task(); }
};
