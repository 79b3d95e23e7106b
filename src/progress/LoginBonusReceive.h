#pragma once
#include "net/messages/BattlePass.h"

/// The login bonuses of the day, and when the next ones come.
class LoginBonusReceive {
 public:
  /// Once the day is over, asks the player to log in again.
  void Update();
  void ClearLoginBonusInfo() { answer = nullptr, disped = false; }
  /// Asks for them, in places where they can be shown; after the title screen always.
  TaskHandle<void> StartLoginBonusRequest(bool isTitleLogin);
  /// Shows them, once.
  TaskHandle<void> StartLoginBonusDisp();
  bool isExistAnyBonus() const { return answer && !answer->login_bonus_info.info.empty(); }
  /// On the server's clock.
  std::optional<DateTime> nextResetTime() const { return resetTime; }
  /// The first reset after this time.
  static DateTime ResetTimeAfter(DateTime checked);

 private:
  Task Request(bool isTitleLogin);
  Task Display();
  std::shared_ptr<const LoginBonusInfoGetResponsePacket> answer;
  std::optional<DateTime> resetTime;
  bool disped = false;
};
