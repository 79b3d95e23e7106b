#pragma once
#include "tutorial/TutorialState.h"

// Lessons at home. They watch what the player does on the real screens.

class TutorialCharmEquipState : public TutorialChapterState {
 public:
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};

class TutorialDecomposeState : public TutorialChapterState {
 public:
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};

class TutorialAfterLoginBonusState : public TutorialChapterState {
 public:
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
