/*
 * Each lesson supplies its own step list through CreateState and takes its constructors from
 * TutorialChapterState, so a further lesson needs a struct like these and a list in the source
 * file.
 */
#pragma once
#include "tutorial/TutorialState.h"

// Short lessons about items, given when they first matter.

struct TutorialCharmEquipState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
struct TutorialDecomposeState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
struct TutorialEvolutionState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
struct TutorialRelotteryState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
