#pragma once

/// The login bonus of the day, and when the next one comes.
class LoginBonusReceive {
 public:
  void Update() {}
  /// Asks for it at home; it is kept until it is shown.
  Task StartLoginBonusRequest(bool /*isTitleLogin*/) { return NotBuilt("login bonuses"), Task(); }
  Task StartLoginBonusDisp() { return NotBuilt("login bonuses"), Task(); }
  void ClearLoginBonusInfo() {}
};
