#pragma once

/// Won or lost, in large letters behind the result.
class PvPvEBattleRoyalResultBackground : public Component {
 public:
  void Reset() {}
  Task Play(bool /*escapeSuccess*/) { return NotBuilt("the end of a match, in large letters"), Task(); }
};
