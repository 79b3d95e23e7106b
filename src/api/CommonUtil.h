#pragma once

/// What many features of the game share.
class CommonUtil {
 public:
  /// Ends when the game is not, or no longer, in maintenance.
  static Task CheckMentenansLoop();
};
