#pragma once
#include "tutorial/TutorialState.h"

// Lessons at home. They watch what the player does on the real screens.

/// To wear the best of what one has.
struct TutorialEquipState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
/// Into the first real match.
struct TutorialToLobbyState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
/// Once more, after a lost one.
struct TutorialLobbyRetryState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
/// At the blacksmith, after the first real match.
struct TutorialUpgradeState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
/// To wear what was improved.
struct TutorialEquipState2 : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
struct TutorialBeforeLoginBonusState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
struct TutorialAfterLoginBonusState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
  void OnFinally() override;
};
