#pragma once

/// Notices that move over the screen, one after the other.
class TweenMessageManager : public Component {
 public:
  void ClearAchieveQueue() {}
  void Reset(bool clearAchievement) { NotBuilt(clearAchievement ? "moving notices" : "moving notices"); }
};
