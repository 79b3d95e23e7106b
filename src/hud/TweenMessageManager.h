#pragma once

/// Notices that move over the screen, one after the other.
class TweenMessageManager : public Component {
 public:
  void ClearAchieveQueue() {}
  /// A notice is shown or waits to be.
  bool existAnyMessage() const { return false; }
  void Reset(bool clearAchievement) { NotBuilt(clearAchievement ? "moving notices" : "moving notices"); }
  /// The circle that is safe begins to shrink.
  void AddSafeCircleMessageQueue() { NotBuilt("the notice of the shrinking circle"); }
};
