#pragma once

/// Tells in the chat and on the screen what the whole world gets more of.
struct WorldSpecialBonus {
  /// One number for each kind of bonus; 0 for none.
  static void AddMsg(const std::vector<std::string>& argS);
};
