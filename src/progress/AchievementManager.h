#pragma once

/// What the player has achieved.
class AchievementManager : public Component {
 public:
  void Reset() { NotBuilt("achievements"); }
  /// Whether it was reached, with its reward received or not.
  static bool ContainsCleared(int32_t /*achieveNo*/) { return NotBuilt("achievements"), false; }
  /// Whether the missions of the first days are over.
  static bool isStartDashFinished() { return NotBuilt("achievements"), false; }
};
