#pragma once
#include "core/StringTable.h"
#include "tutorial/TutorialState.h"

/// What the player carried out of a match is opened. `relics` and `gold` explain what has just come to light.
TutorialSteps AppraisalSteps(TextKey begin, TutorialSteps relics, TutorialSteps gold, TextKey end);

/// After the first real match.
struct TutorialDungeonResultState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};

/// One find and one purse a day are better than others. Each is explained when it first happens.
struct TutorialDailyBonusState : TutorialChapterState {
  using TutorialChapterState::TutorialChapterState;
  TutorialSteps CreateState() override;
};
