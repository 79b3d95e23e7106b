#pragma once
#include "tutorial/TutorialManager.h"

/// Tells the server that a lesson is done, and takes its overlays down.
class TutorialEndState : public TutorialChapterState {
 public:
  using TutorialID = TutorialManager::TutorialID;
  TutorialEndState(TutorialGlobalState& global, TutorialID id, bool goesHome = false)
      : TutorialChapterState(global), id(id), goesHome(goesHome) {}
  TutorialSteps CreateState() override;
  /// Also without having given the lesson.
  Task ClearTask();

 private:
  class EndState;
  const TutorialID id;
  const bool goesHome;  ///< the player moves to the home field then
};

// One for each lesson that the server remembers.
template <TutorialManager::TutorialID ID, bool toHome = false>
struct TutorialEndOf : TutorialEndState {
  explicit TutorialEndOf(TutorialGlobalState& global) : TutorialEndState(global, ID, toHome) {}
};
using TutorialEndMainState = TutorialEndOf<TutorialManager::TutorialID::BasicAction, true>;
using TutorialEndHomeArriveState = TutorialEndOf<TutorialManager::TutorialID::ArriveHome>;
using TutorialEndTutorialState = TutorialEndOf<TutorialManager::TutorialID::ClearTutorial, true>;
using TutorialEndDecomposeState = TutorialEndOf<TutorialManager::TutorialID::DecomposeClear>;
using TutorialEndCharmEquipState = TutorialEndOf<TutorialManager::TutorialID::CharmEquip>;
using TutorialEndCharmEvolutionState = TutorialEndOf<TutorialManager::TutorialID::CharmEvolutionClear>;
using TutorialEndRandomStatusRelotteryState = TutorialEndOf<TutorialManager::TutorialID::RandomStatusRelotteryClear>;
