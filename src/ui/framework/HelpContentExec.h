#pragma once

/// The page that explains a screen, in the web view.
class HelpContentExec {
 public:
  /// Tells when the player has closed it.
  static TaskHandle<void> Create(Function<void(bool)> resultAction, std::string url);
};
