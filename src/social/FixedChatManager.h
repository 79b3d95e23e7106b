#pragma once

/// Sends preset phrases, not too often.
class FixedChatManager {
 public:
  static constexpr float remarkInterval = 5;  ///< seconds
  Event<bool> onRemarkChanged;
  bool remarkEnable() const { return enabled; }
  /// To the team, the party, or those who stand near.
  void Remark(const std::string& text);
  void ResetRemarkEnabledStartTime();
  void Update();

 private:
  void remarkEnable(bool value);
  double remarkEnableTime = 0;
  bool enabled = true;
};
