#pragma once
#include "tutorial/GuidanceStates.h"
#include "tutorial/TutorialGuides.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIPanel.h"

class EffectController;
class GuideLineObject;

// Steps that lead the player through a field, and show what is to be done there.

// --- the main screen

struct MainUIInvisibleState : ActionState {
  MainUIInvisibleState() : ActionState([] { UIManager::MainUIVisible(false); }) {}
};
/// With only some of its parts.
template <bool skills, bool menu>
struct MainUIPartsState : ActionState {
  MainUIPartsState() : ActionState(Show) {}
  static void Show() {
    UIManager::MainUIVisible(true);
    UIManager::skillActive(skills);
    UIManager::statusActive(true);
    UIManager::chatActive(false);
    UIManager::menuActive(menu);
  }
};
using MainUIVisibleState1 = MainUIPartsState<false, false>;
using MainUIVisibleState2 = MainUIPartsState<true, false>;
using MainUIVisibleState3 = MainUIPartsState<true, true>;

/// Lets the player play, and holds the character still again.
struct PlayableState : ActionState {
  PlayableState();
};
struct UnplayableState : ActionState {
  UnplayableState();
};
struct FinishEffectState : WaitState {
  FinishEffectState();
};
struct PortalEffectState : WaitState {
  explicit PortalEffectState(Vector3 pos);
};
struct FadeInState : WaitTaskState {
  FadeInState();
};
struct FadeOutState : WaitTaskState {
  FadeOutState();
};
/// Closes the menu as soon as that is possible.
struct CloseWindowState : WaitTaskState {
  CloseWindowState();
};

// --- words

/// As said by the lantern, which teaches.
std::string Voice(const std::string& text);

/// Can be skipped.
struct MessageState : ObjectLifeTimeState {
  explicit MessageState(std::string text);
};
/// Stays while the player goes on. Nothing uses it yet.
struct MessageState3 : ObjectState {
  explicit MessageState3(std::string text);
};
/// Nothing uses it yet.
struct TitleState : ObjectLifeTimeState {
  explicit TitleState(std::string text);
};

// --- what points at something

struct TapFingerState : ObjectState {
  explicit TapFingerState(FocusObjectType type);
};
/// The hand goes when another state ends, which somebody else drives.
class LifeTimeTapFingerState : public ObjectLifeTimeState {
 public:
  LifeTimeTapFingerState(FocusObjectType type, TutorialStatePtr lifeTimeState);
  void OnStart() override;
  void OnUpdate() override;

 private:
  TutorialStatePtr lifeTimeState;
};
struct UIFocusFingerState : ObjectState {
  explicit UIFocusFingerState(Function<SceneObject*()> target);
  void OnUpdate() override;
};

/// The camera follows a point until the states around it end.
class CameraMoveState : public ObjectState {
 public:
  explicit CameraMoveState(Function<Vector3()> getPos);
  void OnUpdate() override;
  void OnFinish() override;
  void OnFinally() override { OnFinish(); }

 private:
  Function<Vector3()> getPos;
};

/// A point of the field, or whatever another state points at.
class GuideDestination {
 public:
  GuideDestination(Vector3 point) : point(point) {}
  template <std::derived_from<IMarkerPos> T>
  GuideDestination(std::shared_ptr<T> getter) : getter(std::move(getter)) {}
  std::optional<Vector3> operator()() const { return getter ? getter->markerPos() : point; }

 private:
  std::shared_ptr<IMarkerPos> getter;
  std::optional<Vector3> point;
};

class GuideLineState : public ObjectState {
 public:
  explicit GuideLineState(GuideDestination dest);
  void OnStart() override;
  void OnUpdate() override;

 private:
  GuideDestination dest;
};

/// An effect that stays until the states around it end. The state itself ends when the effect is there.
class GuideEffectState : public ITutorialState {
 public:
  GuideEffectState(std::string effectId, GuideDestination dest)
      : effectId(std::move(effectId)), dest(std::move(dest)) {}
  bool isFinish() const override { return loading.ended(); }
  void OnStart() override;
  void OnUpdate() override;
  void OnFinish() override;
  void OnFinally() override { OnFinish(); }

 protected:
  /// Whether it is shown.
  virtual bool Place(SceneObject& effect, Vector3 to) = 0;

 private:
  std::string effectId;
  GuideDestination dest;
  TaskHandle<Ref<EffectController>> loading;
};
/// Turns around the player.
class ArrowGuideState : public GuideEffectState {
 public:
  explicit ArrowGuideState(GuideDestination dest) : GuideEffectState("TUTORIAL_GUIDE", std::move(dest)) {}

 protected:
  bool Place(SceneObject& arrow, Vector3 to) override;
};
class MarkerPlaceState : public GuideEffectState {
 public:
  explicit MarkerPlaceState(GuideDestination dest) : GuideEffectState("TUTORIAL_MARKER", std::move(dest)) {}

 protected:
  bool Place(SceneObject& marker, Vector3 to) override;
};

// --- missions

struct MissionPanelState : ObjectState {
  explicit MissionPanelState(TutorialMissionPanel::Missions missions);
};
/// Lists what is to be done, points the way, and lets the player play until the mission has ended.
class MissionDoState : public ParallelState {
 public:
  MissionDoState(TutorialMissionPanel::Missions missions, TutorialStatePtr mission, GuideDestination marker,
                 bool withEffect = true);
};
struct MissionDoState_NoEffect : MissionDoState {
  MissionDoState_NoEffect(TutorialMissionPanel::Missions missions, TutorialStatePtr mission, GuideDestination marker)
      : MissionDoState(std::move(missions), std::move(mission), std::move(marker), false) {}
};
