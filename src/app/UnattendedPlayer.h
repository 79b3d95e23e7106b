#pragma once
#include "engine/Hand.h"
#include "ui/framework/UIPanel.h"

/// Takes the player's place when nobody is there: presses what each screen offers first, and makes up the names that
/// are asked for.
class UnattendedPlayer {
 public:
  /// Reads what is open for a moment, then goes on.
  static void Play(Hand& hand);
  static void Act(Hand& hand, UIPanel& panel);
};
