#pragma once

/// What the player can pay, and how prices look beside it.
class Costs {
 public:
  static int64_t Gold();  ///< the player's own
  /// In the colour of warnings, or as usual.
  static std::string Warn(bool warns, const std::string& text);
  static std::string Warn(bool warns, int64_t amount);
};
