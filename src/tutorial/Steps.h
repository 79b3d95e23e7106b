#pragma once
#include "tutorial/GuidanceStates.h"
#include "ui/framework/UIPanel.h"

/// Short names for what lessons are made of.
namespace steps {

using Tips = TutorialTipsElement::Type;
using KPI = TutorialManager::KPIProgress;

template <class T, class... Args>
std::shared_ptr<T> Make(Args&&... args) {
  return std::make_shared<T>(std::forward<Args>(args)...);
}
template <class... States>
TutorialStatePtr Together(States... states) {
  return Make<ParallelState>(TutorialSteps{std::move(states)...});
}
template <class... States>
TutorialStatePtr InTurn(States... states) {
  return Make<SequentialState>(TutorialSteps{std::move(states)...});
}
TutorialSteps Joined(std::initializer_list<TutorialSteps> parts);

TutorialStatePtr Do(Function<void()> action);
TutorialStatePtr WaitUntil(Condition until);
/// Only if it holds when its turn comes.
TutorialStatePtr If(Condition condition, CreateTutorialState createState);
TutorialStatePtr Talk(TextKey text);
/// It stays until the player has done what it says.
TutorialStatePtr TalkUntil(TextKey text, Condition done);
TutorialStatePtr Show(Tips type);
TutorialStatePtr Report(KPI step);
/// Presses a control for the player, who sees what comes of it.
TutorialStatePtr Press(FocusObjectType control);
/// Only this control can be touched then.
TutorialStatePtr PointAt(FocusObjectType control);

TutorialStatePtr WaitForFade();
TutorialStatePtr WaitForLobby();
/// The first battles are for the player alone, in the dungeon that the lobby proposes.
TutorialStatePtr LeaveParty();

// --- menu windows

bool IsOutOfLobby();
Condition IsOpen(UIManagerKind kind);
/// Until its buttons can be used. Nothing if it is closed.
TutorialStatePtr WaitForWindow(UIManagerKind kind);

/// The open menu window of a class, or null.
template <class T>
T* Window() {
  for (auto& window : OpenFrameWindows()) {
    if (auto* found = dynamic_cast<T*>(window.get())) return found;
  }
  return nullptr;
}
template <class T>
TutorialStatePtr WaitForWindow() {
  return Make<WaitFrameWindowStartState>([] { return Window<T>(); });
}
/// Also when the window is gone.
template <class T>
Condition GoneOr(Function<bool(T&)> test) {
  return [test] { return !Window<T>() || test(*Window<T>()); };
}
/// Whether the window is busy with that; also when it is gone.
template <class T>
Condition GoneOrHolds(const char* key, bool holds = true) {
  return GoneOr<T>([key, holds](T& window) { return window.taskBlockGroup.CheckBlock(key) == holds; });
}

}  // namespace steps
