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

// --- the way through the first battles

/// From the equipment into the first battle.
class TutorialToLobbyState : public TutorialChapterState {
 public:
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};

/// Once more, after a lost one.
class TutorialLobbyRetryState : public TutorialChapterState {
 public:
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};

class TutorialBeforeLoginBonusState : public TutorialChapterState {
 public:
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
