#pragma once

/// The player's account at the maker's platform.
class DnmAuthService {
 public:
  /// True when there is a new token.
  static TaskOf<bool> RefreshToken();
  static std::string dunmereToken();
};
