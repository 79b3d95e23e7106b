#include "tutorial/HomeChapters.h"

#include "equipment/EquipPartsSelectViewController.h"
#include "tutorial/GuidanceStates.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/UIManager.h"

namespace {

using Wording = StringTable::TableData;
using Tips = TutorialTipsElement::Type;

TutorialStatePtr Message(Wording text) { return std::make_shared<MessageState2>(StringTable::GetStringTable(text)); }
TutorialStatePtr MessageUntil(Condition done, Wording text) {
  return std::make_shared<MessageUntilState>(std::move(done), StringTable::GetStringTable(text));
}
TutorialStatePtr ShowTips(Tips type) { return std::make_shared<TipsState>(type); }
TutorialStatePtr WaitUntil(Condition done) { return std::make_shared<WaitUntilState>(std::move(done)); }
TutorialStatePtr WaitForFade() {
  return WaitUntil([] { return IFadeView::instance().isIdle(); });
}
Condition IsOpen(UIManagerKind kind) {
  return [kind] { return OpenFrameWindow(kind) != nullptr; };
}
bool IsOutOfLobby() { return !UIManager::lobbyController(); }

EquipPartsSelectViewController* PartsWindow() {
  return dynamic_cast<EquipPartsSelectViewController*>(OpenFrameWindow(UIManagerKind::EQUIP));
}
/// Also when the window is gone.
Condition PartsWindowHolds(const char* key, bool holds) {
  return [key, holds] { return !PartsWindow() || PartsWindow()->taskBlockGroup.CheckBlock(key) == holds; };
}

void Press(FocusObjectType type) {
  SceneObject* control = CanvasManager::instance().GetTutorialFocusObject(type);
  auto* button = control ? control->GetBelow<Button>() : nullptr;
  if (button) button->Click();
}

/// Back to the home screen, unless the player is where the lesson takes place.
TutorialSteps ComeHome(Wording greeting, Condition isThere) {
  return {
      WaitForFade(),
      WaitUntil(IsOutOfLobby),
      Message(greeting),
      std::make_shared<IfState>([isThere] { return !isThere(); }, [] { return std::make_shared<BackToHomeState>(); }),
      MessageUntil(IsOutOfLobby, StringTable::TutorialTextUI37),
      WaitForFade()};
}

TutorialSteps Joined(TutorialSteps first, TutorialSteps second) {
  std::ranges::move(second, std::back_inserter(first));
  return first;
}

}  // namespace

TutorialSteps TutorialCharmEquipState::CreateState() {
  auto showsCharms = [] {
    return !PartsWindow() || PartsWindow()->tab() == EquipPartsSelectViewController::Tab::Charm;
  };
  return Joined(ComeHome(StringTable::TutorialTextUI79, [] { return PartsWindow() != nullptr; }),
                {MessageUntil(IsOpen(UIManagerKind::HOME_EQUIP), StringTable::TutorialTextUI80),
                 MessageUntil([] { return PartsWindow() != nullptr; }, StringTable::TutorialTextUI81),
                 std::make_shared<WaitFrameWindowStartState>(PartsWindow),
                 MessageUntil(showsCharms, StringTable::TutorialTextUI82),
                 MessageUntil(PartsWindowHolds("RecommendDialog", true), StringTable::TutorialTextUI83),
                 MessageUntil(PartsWindowHolds("RecommendDialog", false), StringTable::TutorialTextUI84),
                 std::make_shared<BlockWaitUntilState>(PartsWindowHolds("Recommend", false)),
                 Message(StringTable::TutorialTextUI85), ShowTips(Tips::CharmEquip)});
}

TutorialSteps TutorialDecomposeState::CreateState() {
  auto window = [] { return OpenFrameWindow(UIManagerKind::DECOMPOSE); };
  return Joined(ComeHome(StringTable::TutorialTextUI88, IsOpen(UIManagerKind::DECOMPOSE)),
                {MessageUntil(IsOpen(UIManagerKind::BLACKSMITH), StringTable::TutorialTextUI50),
                 MessageUntil(IsOpen(UIManagerKind::DECOMPOSE), StringTable::TutorialTextUI51),
                 std::make_shared<WaitFrameWindowStartState>(window),
                 std::make_shared<ActionState>([] { Press(FocusObjectType::Decompose_TargetItem); }),
                 Message(StringTable::TutorialTextUI52), ShowTips(Tips::Decompose),
                 WaitUntil([window] { return !window() || !window()->taskBlockGroup.CheckBlock("UpgradeResult"); }),
                 Message(StringTable::TutorialTextUI55)});
}

TutorialSteps TutorialAfterLoginBonusState::CreateState() { return {Message(StringTable::TutorialTextUI45)}; }
