#include "tutorial/HomeChapters.h"

#include "api/Account.h"
#include "app/GameSystem.h"
#include "core/wordings/tutorial.h"
#include "equipment/EquipPartsSelectViewController.h"
#include "improvement/EquipUpgradeTargetSelectWindowController.h"
#include "improvement/EquipUpgradeWindowController.h"
#include "rooms/MatchingManager.h"
#include "tutorial/Steps.h"
#include "types/UIManagerKind.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/UIManager.h"

using namespace steps;

namespace {

using Parts = EquipPartsSelectViewController;
using Targets = EquipUpgradeTargetSelectWindowController;
using Materials = EquipUpgradeWindowController;

FrameWindowControllerAbstract* Lobby() { return OpenFrameWindow(UIManagerKind::LOBBY); }

/// From the equipment menu to the best equipment.
TutorialSteps WearTheBest(TextKey openMenu, TextKey recommend, TextKey done) {
  return {TalkUntil(openMenu, IsOpen(UIManagerKind::HOME_EQUIP)),
          Report(KPI::OutGameTapEquipMenu),
          WaitForWindow(UIManagerKind::HOME_EQUIP),
          TalkUntil(Text::TutorialTextUI33, [] { return Window<Parts>() != nullptr; }),
          WaitForWindow<Parts>(),
          TalkUntil(recommend, GoneOrHolds<Parts>("RecommendDialog")),
          TalkUntil(Text::TutorialTextUI35, GoneOrHolds<Parts>("RecommendDialog", false)),
          Make<BlockWaitUntilState>(GoneOrHolds<Parts>("Recommend", false)),
          Talk(done)};
}

/// Until a room is found, however often the player gives up.
TutorialStatePtr FindRoom() {
  using enum MatchingManager::MatchingState;
  auto isIn = [](auto state) { return GameSystem::inst->matchingManager->latestMatchingState() == state; };
  auto search = [isIn] {
    return InTurn(TalkUntil(Text::TutorialTextUI40, [] { return !Lobby() || MatchingManager::latestMatchingNow(); }),
                  Make<BlockWaitUntilState>([isIn] { return !Lobby() || !isIn(MatchSearch); }));
  };
  return Make<WhileState>([isIn] { return !Lobby() || !isIn(RoomFound); }, search);
}

}  // namespace

// --- before the first match

TutorialSteps TutorialEquipState::CreateState() {
  return Joined({{WaitForFade(), Report(KPI::OutGameStart), LeaveParty(), WaitForLobby(), Make<BackToHomeState>()},
                 WearTheBest(Text::TutorialTextUI32, Text::TutorialTextUI34, Text::TutorialTextUI36),
                 {Show(Tips::Equip), Report(KPI::OutGameEndEquip)}});
}

TutorialSteps TutorialToLobbyState::CreateState() {
  auto isOnTheWay = [] { return !UIManager::MainUIVisible() && IFadeView::instance().isIdle(); };
  auto reading = std::make_shared<TaskBlockGroup::TaskBlockNode>();  // the lobby waits meanwhile
  return {LeaveParty(),
          WaitForFade(),
          TalkUntil(Text::TutorialTextUI46, [] { return !OpenFrameWindow(UIManagerKind::HOME_EQUIP); }),
          Make<BackToHomeState>(),
          TalkUntil(Text::TutorialTextUI38, isOnTheWay),
          Report(KPI::OutGameGoLobby),
          Make<BlockWaitUntilState>(IsOpen(UIManagerKind::LOBBY)),
          WaitForLobby(),
          Do([reading] {
            if (Lobby()) *reading = Lobby()->taskBlockGroup.Block("Tutorial");
          }),
          Report(KPI::OutGameReachLobby),
          Talk(Text::TutorialTextUI39),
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
          Talk(Text::TutorialTextUI41),
          Show(Tips::LobbyRetry),
          Make<WhileState>([] { return !Lobby(); },
                           [] { return TalkUntil(Text::TutorialTextUI42, IsOpen(UIManagerKind::LOBBY)); }),
          Make<WaitFrameWindowStartState>(Lobby),
          FindRoom()};
}

// --- after it

/// Who has nothing to improve has seen enough.
TutorialSteps TutorialUpgradeState::CreateState() {
  constexpr auto gift = TutorialManager::TutorialID::FirstDungeonItem;
  bool getsGift = !TutorialManager::hasUpgradeWeaponItem && !TutorialManager::IsClear(gift);
  auto unless = [this](Condition isUpgradable) {
    return Do([this, isUpgradable] {
      if (isUpgradable()) return;
      TutorialManager::SendKPI(KPI::OutGameEndUpgrade);
      isFinish(true);
    });
  };
  auto canChoose = [] { return Window<Targets>() && Window<Targets>()->isUpgradable(); };
  auto canUpgrade = [] { return Window<Materials>() && Window<Materials>()->isUpgradable(); };
  TutorialSteps giving;
  if (getsGift) {
    giving = {Do([] { CommonApi::TutorialClearRequestStart(static_cast<int32_t>(gift)); }), Show(Tips::Attribute)};
  }
  return Joined({{LeaveParty(), WaitForFade(), Report(KPI::OutGameBackLobby), WaitForLobby(), Make<BackToHomeState>(),
                  Talk(getsGift ? Text::TutorialTextUI67 : Text::TutorialTextUI66)},
                 giving,
                 {TalkUntil(Text::TutorialTextUI37, IsOutOfLobby),
                  WaitForFade(),
                  Report(KPI::OutGameBackHome),
                  TalkUntil(Text::TutorialTextUI17, IsOpen(UIManagerKind::BLACKSMITH)),
                  Report(KPI::OutGameTapBlackSmith),
                  WaitForWindow(UIManagerKind::BLACKSMITH),
                  TalkUntil(Text::TutorialTextUI18, [] { return Window<Targets>() != nullptr; }),
                  WaitForWindow<Targets>(),
                  unless(canChoose),
                  TalkUntil(Text::TutorialTextUI19, [] { return Window<Materials>() != nullptr; }),
                  WaitForWindow<Materials>(),
                  unless(canUpgrade),
                  TalkUntil(Text::TutorialTextUI78,
                            GoneOr<Materials>([](Materials& window) { return window.anyMaterialSelected(); })),
                  unless(canUpgrade),
                  TalkUntil(Text::TutorialTextUI20, GoneOrHolds<Materials>("UpgradeCommand")),
                  Make<BlockWaitUntilState>(GoneOrHolds<Materials>("UpgradeResult")),
                  Talk(Text::TutorialTextUI21),
                  Show(Tips::Upgrade),
                  WaitUntil(GoneOrHolds<Materials>("UpgradeCommand", false)),
                  Report(KPI::OutGameEndUpgrade)}});
}

TutorialSteps TutorialEquipState2::CreateState() {
  auto hasLeftSmith = [] { return !OpenFrameWindow(UIManagerKind::BLACKSMITH); };
  return Joined({{WaitForFade(), TalkUntil(Text::TutorialTextUI22, hasLeftSmith), Make<BackToHomeState>()},
                 WearTheBest(Text::TutorialTextUI75, Text::TutorialTextUI76, Text::TutorialTextUI77),
                 {Show(Tips::DungeonFinish), Report(KPI::OutGameEndReEquip)}});
}

TutorialSteps TutorialBeforeLoginBonusState::CreateState() {
  return {WaitForFade(), Make<BackToHomeState>(),      TalkUntil(Text::TutorialTextUI37, IsOutOfLobby),
          WaitForFade(), Talk(Text::TutorialTextUI68), Show(Tips::FinishAll)};
}

TutorialSteps TutorialAfterLoginBonusState::CreateState() { return {Talk(Text::TutorialTextUI45)}; }

void TutorialAfterLoginBonusState::OnFinally() {
  TutorialChapterState::OnFinally();
  TutorialManager::ClearOverlays();
}
