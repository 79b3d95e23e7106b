#pragma once
#include "field/CameraEffectController.h"

/// A thing of the map that does something when an event begins, and when it ends.
class EventComponent : public Component {
 public:
  enum class EventMode : int32_t { Start, End };
  enum class ActionType : int32_t { Animation, Destroy, Show, Hide, Not };
  struct ActionObjectData {
    ActionType actionType = ActionType::Not;
    float actionStartTime = 0;
    std::string animationName, queuedAnimationName;
  };
  std::array<ActionObjectData, 2> actionData;
  /// `manager` waits in its place while the object isn't active.
  void EventStart(EventMode mode, Component& manager);
  void OnCreated() override;
  void OnFixedUpdate() override;
  void Widgets(Template& t) override;

 private:
  void Act(const ActionObjectData& data);
  std::optional<EventMode> eventMode;
  double eventStartTime = 0;
};

/// Begins and ends an event of the map: at a time, when somebody leaves a place, or when it is told to.
class EventComponentManager : public Component {
 public:
  enum class EventPlayMode : int32_t { Once, Loop, Not };
  enum class EventType : int32_t { Time, Triger, Notice, Not };
  EventPlayMode eventPlayMode{};
  EventType startEventType = EventType::Notice, endEventType = EventType::Notice;
  float startEventStartTime = 0, endEventStartTime = 0;
  Ref<SceneObject> startTrigerKeyObj, endTrigerKeyObj;
  std::string startJudgObjName, endJudgObjName;
  std::vector<Ref<EventComponent>> eventComponents;
  Ref<EventCameraComponent> eventCamera;

  void EventStart() { eventStart = true; }
  void EventEnd() { eventEnd = true; }
  Task OnStarted() override;
  void OnFixedUpdate() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  enum class EventState : int32_t { StartWait, Start, EndWait, End };
  EventState eventState{};
  bool eventStart = false, eventEnd = false;
  double eventStartTime = INFINITY;
};

/// Makes these and all else that maps need of this folder known to templates.
void RegisterFieldBehaviours();

/// Tells an event when somebody has left its place.
class EvolutionDungionEventTriger : public Component {
 public:
  void SetInfo(Function<void()> send, std::string colliderJudgObjName);
  void OnFixedUpdate() override;

 private:
  Function<void()> send;
  std::string colliderJudgObjName;
  Ref<SceneObject> judged;
  bool isInside = false;
};
