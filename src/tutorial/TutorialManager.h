#pragma once

/// Leads new players through the game.
class TutorialManager : public Component {
 public:
  static bool enable() { return false; }
  static bool isInTutorialMap() { return false; }
};
