#pragma once

struct AchieveMessage {
  struct Info {
    std::string message;
    int32_t achieveNo = 0;
  };
};

/// Notices that move over the screen, one after the other.
class TweenMessageManager : public Component {
 public:
  void AddAchieveQueue(const AchieveMessage::Info&) { NotBuilt("moving notices"); }
  void ClearAchieveQueue() {}
  /// A notice is shown or waits to be.
  bool existAnyMessage() const { return false; }
  void Reset(bool clearAchievement) { NotBuilt(clearAchievement ? "moving notices" : "moving notices"); }
};
