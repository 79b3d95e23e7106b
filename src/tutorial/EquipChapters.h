#pragma once
#include "tutorial/TutorialState.h"

// Lessons at home about the player's equipment.

struct TutorialEquipState : TutorialChapterState {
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
