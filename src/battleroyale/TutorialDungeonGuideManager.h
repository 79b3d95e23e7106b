#pragma once

/// Explains the battle royale in its tutorial, when something happens for the first time.
class TutorialDungeonGuideManager : public Component {
 public:
  enum class Type : int32_t {
    None,
    Intro,
    Relic,
    Lv,
    Boss,
    Dead,
    Portal,
    Circle,
    Potion,
    TactialItem,
    Subbag,
    Wave,
    Sonar,
    RemainingTime
  };
  /// Does nothing outside that match.
  static void AddEvent(Type) {}
};
