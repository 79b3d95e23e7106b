#include "tutorial/ItemChapters.h"

#include "equipment/EquipPartsSelectViewController.h"
#include "improvement/CharmEvolutionScreens.h"
#include "improvement/ItemDecomposeController.h"
#include "improvement/RandomStatusRelotteryScreens.h"
#include "tutorial/Steps.h"

using namespace steps;

namespace {

using Parts = EquipPartsSelectViewController;

template <class T>
bool IsShown() {
  return Window<T>() != nullptr;
}

/// Back to the home screen, unless the player is where the lesson takes place.
TutorialSteps ComeHome(Wording greeting, Condition isThere) {
  return {WaitForFade(),
          WaitForLobby(),
          Say(greeting),
          If([isThere] { return !isThere(); }, [] { return Make<BackToHomeState>(); }),
          SayUntil(Wording::TutorialTextUI37, IsOutOfLobby),
          WaitForFade()};
}

}  // namespace

TutorialSteps TutorialCharmEquipState::CreateState() {
  auto showsCharms = GoneOr<Parts>([](Parts& window) { return window.tab() == Parts::Tab::Charm; });
  return Joined({ComeHome(Wording::TutorialTextUI79, IsShown<Parts>),
                 {SayUntil(Wording::TutorialTextUI80, IsOpen(UIManagerKind::HOME_EQUIP)),
                  WaitForWindow(UIManagerKind::HOME_EQUIP), SayUntil(Wording::TutorialTextUI81, IsShown<Parts>),
                  WaitForWindow<Parts>(), SayUntil(Wording::TutorialTextUI82, showsCharms),
                  SayUntil(Wording::TutorialTextUI83, GoneOrHolds<Parts>("RecommendDialog")),
                  SayUntil(Wording::TutorialTextUI84, GoneOrHolds<Parts>("RecommendDialog", false)),
                  Make<BlockWaitUntilState>(GoneOrHolds<Parts>("Recommend", false)), Say(Wording::TutorialTextUI85),
                  Show(Tips::CharmEquip)}});
}

TutorialSteps TutorialDecomposeState::CreateState() {
  using List = ItemDecomposeController;
  return Joined(
      {ComeHome(Wording::TutorialTextUI88, IsShown<List>),
       {SayUntil(Wording::TutorialTextUI50, IsOpen(UIManagerKind::BLACKSMITH)),
        WaitForWindow(UIManagerKind::BLACKSMITH), SayUntil(Wording::TutorialTextUI51, IsShown<List>),
        WaitForWindow<List>(), Press(FocusObjectType::Decompose_TargetItem), Say(Wording::TutorialTextUI52),
        Show(Tips::Decompose), WaitUntil(GoneOrHolds<List>("UpgradeResult", false)), Say(Wording::TutorialTextUI55)}});
}

// These two end at once when there is nothing to try them on.

TutorialSteps TutorialEvolutionState::CreateState() {
  using Targets = CharmEvolutionTargetSelectWindowController;
  return {WaitUntil(IsShown<Targets>),
          WaitForWindow<Targets>(),
          Do([this] { isFinish(!Window<Targets>() || !Window<Targets>()->isUpgradable()); }),
          SayUntil(Wording::TutorialTextUI86, IsShown<CharmEvolutionWindowController>),
          WaitForWindow<CharmEvolutionWindowController>(),
          Say(Wording::TutorialTextUI87),
          Show(Tips::CharmEvolution)};
}

TutorialSteps TutorialRelotteryState::CreateState() {
  using Targets = TargetSelectWindowController;
  return {WaitUntil(IsShown<Targets>), WaitForWindow<Targets>(),
          Do([this] { isFinish(!Window<Targets>() || !Window<Targets>()->isRelotteriable()); }),
          Say(Wording::TutorialTextUI24), Show(Tips::Relottery)};
}
