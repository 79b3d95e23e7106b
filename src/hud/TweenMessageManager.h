#pragma once

/// Asks the player to look at something that has arrived.
struct ApplyMessage {
  enum class TYPE : int32_t { NONE, Apply_Friend, Apply_Party, Apply_Guild, HELP, MAIL, QUEST, GM_MAIL };
};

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
  /// Skipped when the same notice waits already.
  void AddApplyMessageQueue(const std::string& /*message*/, ApplyMessage::TYPE) { NotBuilt("moving notices"); }
  /// A notice is shown or waits to be.
  bool existAnyMessage() const { return false; }
  void Reset(bool clearAchievement) { NotBuilt(clearAchievement ? "moving notices" : "moving notices"); }
};
