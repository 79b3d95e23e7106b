#pragma once

/// The start-up: everything the client needs before its title.
class InitGameSystem : public Component {
 public:
  bool AllowShowDialog = false;  ///< the screen has faded in, so the start-up may begin
  bool IsDoneInit = false;

  /// Tells that the start-up failed, with its code. With `useRetry` the player may try again.
  static Task OfficialSiteDialogTask(std::string message, std::string errorCode, bool useRetry);

  Task OnStarted() override;
};
