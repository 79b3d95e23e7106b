/*
 * Builds the step lists for four item lessons, whose texts wait on what the player does in the
 * real windows. The charm and decompose lessons put ComeHome in front and then lead from the home
 * screen to the right window. The evolution and relottery lessons begin by waiting for their
 * target window, and finish early through isFinish when the target does not qualify.
 */
#include "tutorial/ItemChapters.h"

#include "core/wordings/tutorial.h"
#include "equipment/EquipPartsSelectViewController.h"
#include "improvement/CharmEvolutionScreens.h"
#include "improvement/ItemDecomposeController.h"
#include "improvement/RandomStatusRelotteryScreens.h"
#include "tutorial/Steps.h"
#include "types/UIManagerKind.h"

using namespace steps;

namespace {

using Parts = EquipPartsSelectViewController;

// Handed over as a function, without a call, so that a step can look for the window while it runs
// and not once when the list is built.
template <class T>
bool IsShown() {
  return Window<T>() != nullptr;
}

/// Back to the home screen, unless the player is where the lesson takes place.
TutorialSteps ComeHome(TextKey greeting, Condition isThere) {
  // The test sits in a lambda because the player may open or leave the window while the greeting
  // is up; isThere is copied into it, since the steps outlive this call.
  return {WaitForFade(),
          WaitForLobby(),
          Talk(greeting),
          If([isThere] { return !isThere(); }, [] { return Make<BackToHomeState>(); }),
          TalkUntil(Text::TutorialTextUI37, IsOutOfLobby),
          WaitForFade()};
}

}  // namespace

TutorialSteps TutorialCharmEquipState::CreateState() {
  auto showsCharms = GoneOr<Parts>([](Parts& window) { return window.tab() == Parts::Tab::Charm; });
  return Joined({ComeHome(Text::TutorialTextUI79, IsShown<Parts>),
                 {TalkUntil(Text::TutorialTextUI80, IsOpen(UIManagerKind::HOME_EQUIP)),
                  WaitForWindow(UIManagerKind::HOME_EQUIP), TalkUntil(Text::TutorialTextUI81, IsShown<Parts>),
                  WaitForWindow<Parts>(), TalkUntil(Text::TutorialTextUI82, showsCharms),
                  TalkUntil(Text::TutorialTextUI83, GoneOrHolds<Parts>("RecommendDialog")),
                  TalkUntil(Text::TutorialTextUI84, GoneOrHolds<Parts>("RecommendDialog", false)),
                  Make<BlockWaitUntilState>(GoneOrHolds<Parts>("Recommend", false)), Talk(Text::TutorialTextUI85),
                  Show(Tips::CharmEquip)}});
}

TutorialSteps TutorialDecomposeState::CreateState() {
  using List = ItemDecomposeController;
  return Joined(
      {ComeHome(Text::TutorialTextUI88, IsShown<List>),
       {TalkUntil(Text::TutorialTextUI50, IsOpen(UIManagerKind::BLACKSMITH)), WaitForWindow(UIManagerKind::BLACKSMITH),
        TalkUntil(Text::TutorialTextUI51, IsShown<List>), WaitForWindow<List>(),
        Press(FocusObjectType::Decompose_TargetItem), Talk(Text::TutorialTextUI52), Show(Tips::Decompose),
        WaitUntil(GoneOrHolds<List>("UpgradeResult", false)), Talk(Text::TutorialTextUI55)}});
}

// These two end at once when there is nothing to try them on.

TutorialSteps TutorialEvolutionState::CreateState() {
  using Targets = CharmEvolutionTargetSelectWindowController;
  // The Do step looks the window up again, as it may have closed since the wait, and tests for
  // null before calling isUpgradable. With an upgradable target isFinish gets false and the steps
  // go on.
  return {WaitUntil(IsShown<Targets>),
          WaitForWindow<Targets>(),
          Do([this] { isFinish(!Window<Targets>() || !Window<Targets>()->isUpgradable()); }),
          TalkUntil(Text::TutorialTextUI86, IsShown<CharmEvolutionWindowController>),
          WaitForWindow<CharmEvolutionWindowController>(),
          Talk(Text::TutorialTextUI87),
          Show(Tips::CharmEvolution)};
}

TutorialSteps TutorialRelotteryState::CreateState() {
  using Targets = TargetSelectWindowController;
  // A window that closed after the wait ends the lesson just as an unsuitable item does.
  return {WaitUntil(IsShown<Targets>), WaitForWindow<Targets>(),
          Do([this] { isFinish(!Window<Targets>() || !Window<Targets>()->isRelotteriable()); }),
          Talk(Text::TutorialTextUI24), Show(Tips::Relottery)};
}
