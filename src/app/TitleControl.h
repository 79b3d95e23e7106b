#pragma once

/// Leads the player from the title into the game.
class TitleControl : public Component {
 public:
  static TitleControl* Create();
  Task OnStarted() override;
};
