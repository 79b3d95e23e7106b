#include "tutorial/HomeChapters.h"

#include "api/Account.h"
#include "app/GameSystem.h"
#include "equipment/EquipPartsSelectViewController.h"
#include "improvement/EquipUpgradeTargetSelectWindowController.h"
#include "improvement/EquipUpgradeWindowController.h"
#include "rooms/MatchingManager.h"
#include "tutorial/Steps.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/UIManager.h"

using namespace steps;

namespace {

using Parts = EquipPartsSelectViewController;
using Targets = EquipUpgradeTargetSelectWindowController;
using Materials = EquipUpgradeWindowController;

FrameWindowControllerAbstract* Lobby() { return OpenFrameWindow(UIManagerKind::LOBBY); }

/// From the equipment menu to the best equipment.
TutorialSteps WearTheBest(Wording openMenu, Wording recommend, Wording done) {
  return {SayUntil(openMenu, IsOpen(UIManagerKind::HOME_EQUIP)),
          Report(KPI::OutGameTapEquipMenu),
          WaitForWindow(UIManagerKind::HOME_EQUIP),
          SayUntil(Wording::TutorialTextUI33, [] { return Window<Parts>() != nullptr; }),
          WaitForWindow<Parts>(),
          SayUntil(recommend, GoneOrHolds<Parts>("RecommendDialog")),
          SayUntil(Wording::TutorialTextUI35, GoneOrHolds<Parts>("RecommendDialog", false)),
          Make<BlockWaitUntilState>(GoneOrHolds<Parts>("Recommend", false)),
          Say(done)};
}

/// Until a room is found, however often the player gives up.
TutorialStatePtr FindRoom() {
  using enum MatchingManager::MatchingState;
  auto isIn = [](auto state) { return GameSystem::inst->matchingManager->latestMatchingState() == state; };
  auto search = [isIn] {
    return InTurn(SayUntil(Wording::TutorialTextUI40, [] { return !Lobby() || MatchingManager::latestMatchingNow(); }),
                  Make<BlockWaitUntilState>([isIn] { return !Lobby() || !isIn(MatchSearch); }));
  };
  return Make<WhileState>([isIn] { return !Lobby() || !isIn(RoomFound); }, search);
}

}  // namespace

// --- before the first match

TutorialSteps TutorialEquipState::CreateState() {
  return Joined({{WaitForFade(), Report(KPI::OutGameStart), LeaveParty(), WaitForLobby(), Make<BackToHomeState>()},
                 WearTheBest(Wording::TutorialTextUI32, Wording::TutorialTextUI34, Wording::TutorialTextUI36),
                 {Show(Tips::Equip), Report(KPI::OutGameEndEquip)}});
}

TutorialSteps TutorialToLobbyState::CreateState() {
  auto isOnTheWay = [] { return !UIManager::MainUIVisible() && IFadeView::instance().isIdle(); };
  auto reading = std::make_shared<TaskBlockGroup::TaskBlockNode>();  // the lobby waits meanwhile
  return {LeaveParty(),
          WaitForFade(),
          SayUntil(Wording::TutorialTextUI46, [] { return !OpenFrameWindow(UIManagerKind::HOME_EQUIP); }),
          Make<BackToHomeState>(),
          SayUntil(Wording::TutorialTextUI38, isOnTheWay),
          Report(KPI::OutGameGoLobby),
          Make<BlockWaitUntilState>(IsOpen(UIManagerKind::LOBBY)),
          WaitForLobby(),
          Do([reading] {
            if (Lobby()) *reading = Lobby()->taskBlockGroup.Block("Tutorial");
          }),
          Report(KPI::OutGameReachLobby),
          Say(Wording::TutorialTextUI39),
          Show(Tips::Lobby),
          Do([reading] { reading->Dispose(); }),
          FindRoom(),
          Report(KPI::OutGameGoTutorialDungeon)};
}

TutorialSteps TutorialLobbyRetryState::CreateState() {
  return {LeaveParty(),
          WaitForFade(),
          WaitForLobby(),
          Make<BackToHomeState>(),
          Say(Wording::TutorialTextUI41),
          Show(Tips::LobbyRetry),
          Make<WhileState>([] { return !Lobby(); },
                           [] { return SayUntil(Wording::TutorialTextUI42, IsOpen(UIManagerKind::LOBBY)); }),
          Make<WaitFrameWindowStartState>(Lobby),
          FindRoom()};
}

// --- after it

/// Who has nothing to improve has seen enough.
TutorialSteps TutorialUpgradeState::CreateState() {
  bool hasMaterial = TutorialManager::hasUpgradeWeaponItem;
  auto unless = [this](Condition isUpgradable) {
    return Do([this, isUpgradable] {
      if (isUpgradable()) return;
      TutorialManager::SendKPI(KPI::OutGameEndUpgrade);
      isFinish(true);
    });
  };
  auto canChoose = [] { return Window<Targets>() && Window<Targets>()->isUpgradable(); };
  auto canUpgrade = [] { return Window<Materials>() && Window<Materials>()->isUpgradable(); };
  TutorialSteps gift;
  if (!hasMaterial) {
    constexpr auto id = static_cast<int32_t>(TutorialManager::TutorialID::FirstDungeonItem);
    gift = {Do([] { CommonApi::TutorialClearRequestStart(id); }), Show(Tips::Attribute)};
  }
  return Joined({{LeaveParty(), WaitForFade(), Report(KPI::OutGameBackLobby), WaitForLobby(), Make<BackToHomeState>(),
                  Say(hasMaterial ? Wording::TutorialTextUI66 : Wording::TutorialTextUI67)},
                 gift,
                 {SayUntil(Wording::TutorialTextUI37, IsOutOfLobby),
                  WaitForFade(),
                  Report(KPI::OutGameBackHome),
                  SayUntil(Wording::TutorialTextUI17, IsOpen(UIManagerKind::BLACKSMITH)),
                  Report(KPI::OutGameTapBlackSmith),
                  WaitForWindow(UIManagerKind::BLACKSMITH),
                  SayUntil(Wording::TutorialTextUI18, [] { return Window<Targets>() != nullptr; }),
                  WaitForWindow<Targets>(),
                  unless(canChoose),
                  SayUntil(Wording::TutorialTextUI19, [] { return Window<Materials>() != nullptr; }),
                  WaitForWindow<Materials>(),
                  unless(canUpgrade),
                  SayUntil(Wording::TutorialTextUI78,
                           GoneOr<Materials>([](Materials& window) { return window.anyMaterialSelected(); })),
                  unless(canUpgrade),
                  SayUntil(Wording::TutorialTextUI20, GoneOrHolds<Materials>("UpgradeCommand")),
                  Make<BlockWaitUntilState>(GoneOrHolds<Materials>("UpgradeResult")),
                  Say(Wording::TutorialTextUI21),
                  Show(Tips::Upgrade),
                  WaitUntil(GoneOrHolds<Materials>("UpgradeCommand", false)),
                  Report(KPI::OutGameEndUpgrade)}});
}

TutorialSteps TutorialEquipState2::CreateState() {
  auto hasLeftSmith = [] { return !OpenFrameWindow(UIManagerKind::BLACKSMITH); };
  return Joined({{WaitForFade(), SayUntil(Wording::TutorialTextUI22, hasLeftSmith), Make<BackToHomeState>()},
                 WearTheBest(Wording::TutorialTextUI75, Wording::TutorialTextUI76, Wording::TutorialTextUI77),
                 {Show(Tips::DungeonFinish), Report(KPI::OutGameEndReEquip)}});
}

TutorialSteps TutorialBeforeLoginBonusState::CreateState() {
  return {WaitForFade(), Make<BackToHomeState>(),        SayUntil(Wording::TutorialTextUI37, IsOutOfLobby),
          WaitForFade(), Say(Wording::TutorialTextUI68), Show(Tips::FinishAll)};
}

TutorialSteps TutorialAfterLoginBonusState::CreateState() { return {Say(Wording::TutorialTextUI45)}; }

void TutorialAfterLoginBonusState::OnFinally() {
  TutorialChapterState::OnFinally();
  TutorialManager::ClearOverlays();
}
