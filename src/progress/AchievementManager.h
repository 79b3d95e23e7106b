#pragma once

/// What the player has achieved.
class AchievementManager : public Component {
 public:
  void Reset() { NotBuilt("achievements"); }
  /// Asks for everything that was reached, and checks the menus' badges.
  void BeginUpdate(bool) { NotBuilt("achievements"); }
  OrderedMap<int32_t, bool> clearedInfos;  ///< by their numbers; true once the reward was received
  Event<int32_t> onClear, onReceiveReward;
  static bool ContainsClearedAndGained(int32_t /*achieveNo*/) { return NotBuilt("achievements"), false; }
  void OnClearAchievement(int32_t /*achieveNo*/) { NotBuilt("achievements"); }
  void OnReceiveReward(int32_t /*achieveNo*/) { NotBuilt("achievements"); }
  /// Whether it was reached, with its reward received or not.
  static bool ContainsCleared(int32_t /*achieveNo*/) { return NotBuilt("achievements"), false; }
  /// Whether the missions of the first days are over.
  static bool isStartDashFinished() { return NotBuilt("achievements"), false; }
};
