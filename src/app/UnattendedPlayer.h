#pragma once
#include "ui/framework/UIPanel.h"

/// Takes the player's place when nobody is there: presses what each screen offers first.
class UnattendedPlayer : public Component {
 public:
  static void Create();
  /// Presses the golden button, or what the panel selects first; names that are asked for are made up.
  static void Act(UIPanel& panel);
  void OnUpdate() override;

 private:
  Ref<UIPanel> seen;
  double since = 0;
};
