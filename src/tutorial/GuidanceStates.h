#pragma once
#include "core/TaskBlockGroup.h"
#include "data/tables/TutorialData.h"
#include "tutorial/TutorialManager.h"

class FrameWindowControllerAbstract;
class PagedMessageWindowControl;

// The small steps of which lessons are made. Texts are wordings; an empty one shows nothing.

/// All open menu windows, the top one first.
std::vector<Ref<FrameWindowControllerAbstract>> OpenFrameWindows();
/// The menu window that is on top, or null.
FrameWindowControllerAbstract* CurrentFrameWindow();
/// The open menu window of this kind, or null.
FrameWindowControllerAbstract* OpenFrameWindow(UIManagerKind kind);

class KPIState : public ActionState {
 public:
  explicit KPIState(TutorialManager::KPIProgress step) : ActionState([step] { TutorialManager::SendKPI(step); }) {}
};

/// Shows something that the player has to read. The menu window below can't be closed meanwhile.
class ReadState : public ObjectLifeTimeState {
 public:
  using ObjectLifeTimeState::ObjectLifeTimeState;
  void OnStart() override;
  void OnFinish() override { Release(); }
  void OnFinally() override { Release(); }

 private:
  void Release();
  TaskBlockGroup::TaskBlockNode readBlock;
};

class MessageState2 : public ReadState {
 public:
  explicit MessageState2(std::string text);
};

class TipsState : public ReadState {
 public:
  explicit TipsState(TutorialTipsElement::Type type);
};

/// Stays until the player has done what it says.
class MessageUntilState : public ObjectLifeTimeState {
 public:
  MessageUntilState(Condition deleteCondition, std::string text);
  void OnStart() override;
  void OnUpdate() override;

 private:
  Condition deleteCondition;
};

/// Asks the player to close all menu windows.
class BackToHomeState : public ITutorialState {
 public:
  void OnStart() override { Ask(); }
  void OnUpdate() override;
  void OnFinish() override;
  void OnFinally() override { OnFinish(); }

 private:
  void Ask();
  TutorialStatePtr doState;
};

/// Nothing can be touched until then.
class BlockWaitUntilState : public ParallelState {
 public:
  explicit BlockWaitUntilState(Condition condition);
};

/// The same until a menu window has opened; also when there is none.
class WaitFrameWindowStartState : public BlockWaitUntilState {
 public:
  explicit WaitFrameWindowStartState(Function<FrameWindowControllerAbstract*()> window);
};
