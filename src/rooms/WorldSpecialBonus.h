#pragma once

/// Tells of bonuses that all players of the world have earned together.
class WorldSpecialBonus {
 public:
  static void AddMsg(const std::vector<std::string>& /*values*/) { NotBuilt("the world's bonuses"); }
};
