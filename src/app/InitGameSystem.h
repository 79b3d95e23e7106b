#pragma once

/// The start-up: everything the client needs before its title.
class InitGameSystem : public Component {
 public:
  bool AllowShowDialog = false;  ///< the screen has faded in, so the start-up may begin
  bool IsDoneInit = false;

  Task OnStarted() override;
};
