#pragma once

/// What the player has achieved.
class AchievementManager : public Component {
 public:
  void Reset() { NotBuilt("achievements"); }
};
