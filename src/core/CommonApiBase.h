#pragma once

/// Dialogs for code that has no screen of its own.
class CommonApiBase {
 public:
  /// Ends when the player has closed the dialog.
  static Task MessageBoxTask(std::string title, std::string message, std::string okLabel = {});
};
