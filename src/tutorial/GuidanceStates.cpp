#include "tutorial/GuidanceStates.h"

#include "app/GameSystem.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/tutorial.h"
#include "data/tables/GlobalResources.h"
#include "tutorial/SceneStates.h"
#include "tutorial/TutorialTipsDialog.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/talk/PagedMessageWindowControl.h"

namespace {

SceneObject* Talk(const std::string& text, bool closesItself) {
  if (text.empty()) return nullptr;
  auto* talk = PagedMessageWindowControl2::Create();
  talk->autoDestroy = closesItself;
  talk->SetMessageInfo(Voice(text));
  return &talk->object();
}

}  // namespace

std::vector<Ref<FrameWindowControllerAbstract>> OpenFrameWindows() {
  FrameWindowControllerAbstract* first = GameSystem::nowWindowManager;
  if (!first) return {};
  return first->frameWindowNavigation().frameWindows();
}

FrameWindowControllerAbstract* CurrentFrameWindow() {
  auto windows = OpenFrameWindows();
  return windows.empty() ? nullptr : windows.front().get();
}

FrameWindowControllerAbstract* OpenFrameWindow(UIManagerKind kind) {
  for (auto& window : OpenFrameWindows()) {
    if (window && window->uiManagerKind() == kind) return window.get();
  }
  return nullptr;
}

// --- something to read

void ReadState::OnStart() {
  ObjectLifeTimeState::OnStart();
  if (auto* window = CurrentFrameWindow()) readBlock = window->taskBlockGroup.Block("TutorialReadBlock");
}

/// A little later, so that the tap that closed the text doesn't close the window too.
void ReadState::Release() {
  Remove();
  CommonUtilBase::StartTask([](TaskBlockGroup::TaskBlockNode) -> Task { co_await Seconds(0.5); }(std::move(readBlock)));
}

MessageState2::MessageState2(std::string text) : ReadState([text] { return Talk(text, true); }) {}

TipsState::TipsState(TutorialTipsElement::Type type)
    : ReadState([type]() -> SceneObject* {
        auto& tips = gr().tutorialTipsData.Find(type);
        return tips.empty() ? nullptr : &TutorialTipsDialog::Create(tips)->object();
      }) {}

MessageUntilState::MessageUntilState(Condition deleteCondition, std::string text)
    : ObjectLifeTimeState([text, waits = bool(deleteCondition)] { return Talk(text, !waits); }),
      deleteCondition(std::move(deleteCondition)) {}

void MessageUntilState::OnStart() {
  ObjectLifeTimeState::OnStart();
  if (deleteCondition && deleteCondition()) isFinish(true);
}
void MessageUntilState::OnUpdate() {
  if (isFinish()) return;
  if (deleteCondition && deleteCondition()) return isFinish(true);
  ObjectLifeTimeState::OnUpdate();
}

// --- the way home

void BackToHomeState::Ask() {
  Ref window = CurrentFrameWindow();
  if (!window || UIManager::lobbyController()) return isFinish(true);
  doState = std::make_shared<MessageUntilState>([window] { return !window || CurrentFrameWindow() != window.get(); },
                                                Say(Text::TutorialTextUI56));
  doState->OnStart();
}

void BackToHomeState::OnUpdate() {
  if (isFinish() || !doState) return;
  if (!doState->isFinish()) return doState->OnUpdate();
  OnFinish();
  Ask();
}

void BackToHomeState::OnFinish() {
  if (auto state = std::exchange(doState, nullptr)) state->OnFinish();
}

// --- waiting

BlockWaitUntilState::BlockWaitUntilState(Condition condition)
    : ParallelState(Steps(std::make_shared<ObjectState>(
                              [] { return &BlockPanel::Create(CanvasManager::Layer::TutorialFinger)->object(); }),
                          std::make_shared<WaitUntilState>(std::move(condition)))) {}

WaitFrameWindowStartState::WaitFrameWindowStartState(Function<FrameWindowControllerAbstract*()> window)
    : BlockWaitUntilState([window] {
        FrameWindowControllerAbstract* opened = window();
        return !opened || (opened->currentCategoryInfo() && !opened->taskBlockGroup.isBlocking());
      }) {}
