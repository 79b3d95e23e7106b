#include "tutorial/EquipChapters.h"

#include "api/Account.h"
#include "app/GameSystem.h"
#include "settings/LocalRecords.h"
#include "social/PartyManager.h"
#include "tutorial/GuidanceStates.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/UIManager.h"

namespace {

using Wording = StringTable::TableData;
using Tips = TutorialTipsElement::Type;
using KPI = TutorialManager::KPIProgress;

template <class T, class... Args>
TutorialStatePtr Make(Args&&... args) {
  return std::make_shared<T>(std::forward<Args>(args)...);
}
TutorialStatePtr Message(Wording text) { return Make<MessageState2>(StringTable::GetStringTable(text)); }
TutorialStatePtr MessageUntil(Condition done, Wording text) {
  return Make<MessageUntilState>(std::move(done), StringTable::GetStringTable(text));
}
TutorialStatePtr WaitForFade() {
  return Make<WaitUntilState>([] { return IFadeView::instance().isIdle(); });
}
TutorialStatePtr WaitForLobby() {
  return Make<WaitUntilState>([] {
    FrameWindowControllerAbstract* lobby = OpenFrameWindow(UIManagerKind::LOBBY);
    return !lobby || !lobby->taskBlockGroup.isBlocking();
  });
}

/// The next battle is for the player alone, in the dungeon that the lobby proposes.
TutorialStatePtr LeaveParty() {
  return Make<WaitTaskState>([]() -> Task {
    CharacterConfig::partyMatch(true);
    CharacterConfig::lastSelectNormalDungeonId(0);
    co_await PartyManager::inst->PartySecede();
  });
}

Condition IsOpen(UIManagerKind kind) {
  return [kind] { return OpenFrameWindow(kind) != nullptr; };
}
/// Also when the window is gone.
Condition Holds(UIManagerKind kind, const char* key, bool holds) {
  return [=] {
    auto* window = OpenFrameWindow(kind);
    return !window || window->taskBlockGroup.CheckBlock(key) == holds;
  };
}
TutorialStatePtr WaitForWindow(UIManagerKind kind) {
  return Make<WaitFrameWindowStartState>([kind] { return OpenFrameWindow(kind); });
}

/// From the equipment menu to the best equipment.
TutorialSteps WearTheBest(Wording openMenu, Wording recommend, Wording done) {
  using enum UIManagerKind;
  return {MessageUntil(IsOpen(HOME_EQUIP), openMenu),
          Make<KPIState>(KPI::OutGameTapEquipMenu),
          MessageUntil(IsOpen(EQUIP), Wording::TutorialTextUI33),
          WaitForWindow(EQUIP),
          MessageUntil(Holds(EQUIP, "RecommendDialog", true), recommend),
          MessageUntil(Holds(EQUIP, "RecommendDialog", false), Wording::TutorialTextUI35),
          Make<BlockWaitUntilState>(Holds(EQUIP, "Recommend", false)),
          Message(done)};
}

TutorialSteps Joined(std::initializer_list<TutorialSteps> parts) {
  TutorialSteps all;
  for (auto& part : parts) all.insert(all.end(), part.begin(), part.end());
  return all;
}

/// How many windows of the upgrade are open: the choice of an item, and that of its materials.
ptrdiff_t UpgradeWindows() {
  FrameWindowControllerAbstract* now = GameSystem::nowWindowManager;
  if (!now) return 0;
  return std::ranges::count_if(now->frameWindowNavigation().frameWindows(), [](auto& window) {
    return window && window->uiManagerKind() == UIManagerKind::UPGRADE;
  });
}

}  // namespace

TutorialSteps TutorialEquipState::CreateState() {
  return Joined(
      {{WaitForFade(), Make<KPIState>(KPI::OutGameStart), LeaveParty(), WaitForLobby(), Make<BackToHomeState>()},
       WearTheBest(Wording::TutorialTextUI32, Wording::TutorialTextUI34, Wording::TutorialTextUI36),
       {Make<TipsState>(Tips::Equip), Make<KPIState>(KPI::OutGameEndEquip)}});
}

TutorialSteps TutorialEquipState2::CreateState() {
  auto hasLeftSmith = [] { return !OpenFrameWindow(UIManagerKind::BLACKSMITH); };
  return Joined({{WaitForFade(), MessageUntil(hasLeftSmith, Wording::TutorialTextUI22), Make<BackToHomeState>()},
                 WearTheBest(Wording::TutorialTextUI75, Wording::TutorialTextUI76, Wording::TutorialTextUI77),
                 {Make<TipsState>(Tips::DungeonFinish), Make<KPIState>(KPI::OutGameEndReEquip)}});
}

/// Who finds nothing to improve and leaves the blacksmith has seen enough.
TutorialSteps TutorialUpgradeState::CreateState() {
  bool hasMaterial = TutorialManager::hasUpgradeWeaponItem;
  auto left = [] { return !OpenFrameWindow(UIManagerKind::BLACKSMITH); };
  auto until = [left](Condition done) { return Condition([=] { return left() || done(); }); };
  TutorialSteps welcome = {LeaveParty(),
                           WaitForFade(),
                           Make<KPIState>(KPI::OutGameBackLobby),
                           WaitForLobby(),
                           Make<BackToHomeState>(),
                           Message(hasMaterial ? Wording::TutorialTextUI66 : Wording::TutorialTextUI67)};
  if (!hasMaterial) {
    constexpr auto gift = static_cast<int32_t>(TutorialManager::TutorialID::FirstDungeonItem);
    welcome.push_back(Make<ActionState>([] { CommonApi::TutorialClearRequestStart(gift); }));
    welcome.push_back(Make<TipsState>(Tips::Attribute));
  }
  return Joined({welcome,
                 {MessageUntil([] { return !UIManager::lobbyController(); }, Wording::TutorialTextUI37), WaitForFade(),
                  Make<KPIState>(KPI::OutGameBackHome),
                  MessageUntil(IsOpen(UIManagerKind::BLACKSMITH), Wording::TutorialTextUI17),
                  Make<KPIState>(KPI::OutGameTapBlackSmith),
                  MessageUntil(until([] { return UpgradeWindows() > 0; }), Wording::TutorialTextUI18),
                  MessageUntil(until([] { return UpgradeWindows() > 1; }), Wording::TutorialTextUI19),
                  MessageUntil(until(Holds(UIManagerKind::UPGRADE, "UpgradeCommand", true)), Wording::TutorialTextUI20),
                  Make<BlockWaitUntilState>(until(Holds(UIManagerKind::UPGRADE, "UpgradeResult", true))),
                  Message(Wording::TutorialTextUI21), Make<TipsState>(Tips::Upgrade),
                  Make<WaitUntilState>(until(Holds(UIManagerKind::UPGRADE, "UpgradeCommand", false))),
                  Make<KPIState>(KPI::OutGameEndUpgrade)}});
}
