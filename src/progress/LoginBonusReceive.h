#pragma once

/// The login bonus of the day, and when the next one comes.
class LoginBonusReceive {
 public:
  void Update() {}
};
