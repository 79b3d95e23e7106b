/*
 * Runs events on a map. The manager turns a clock, a visitor who leaves a place or a call from
 * outside into the flags eventStart and eventEnd. Its OnUpdate consumes them, tells the parts and
 * moves the state on; the parts then wait for their own delay before they act. The trigger finds
 * the visitor by name and calls back when it goes from inside the collider to outside. The manager
 * has a single deadline, eventStartTime, which serves for both a timed start and a timed end.
 */
#include "field/EventComponents.h"

#include "api/OwnCharacter.h"
#include "core/CommonUtilBase.h"
#include "engine/Animation.h"
#include "engine/Bundle.h"
#include "engine/BundleTypes.h"
#include "engine/Physics.h"
#include "field/DisplayItems.h"
#include "field/NpcRandomAction.h"
#include "field/SceneRenderSettings.h"

// --- things that take part

void EventComponent::OnCreated() {
  // What the start of the event is to show must be hidden until then.
  bool comesLater = actionData[0].actionType == ActionType::Show;
  if (comesLater && object().activeSelf()) object().active(false);
}

void EventComponent::EventStart(EventMode mode, Component& manager) {
  const ActionObjectData& data = actionData[static_cast<size_t>(mode)];
  // A part that still waits for its delay ignores further orders.
  if (eventMode) return;
  if (data.actionType != ActionType::Show) {
    eventMode = mode;
    eventStartTime = frameClock.realTime;
    return;
  }
  manager.StartTask([self = Ref(this), delay = data.actionStartTime]() -> Task {
    co_await Seconds(delay);
    // The object may have been destroyed during the wait.
    if (self) CommonUtilBase::SetActiveRecursively(&self->object(), true);
  });
}

void EventComponent::OnFixedUpdate() {
  if (!eventMode) return;
  const ActionObjectData data = actionData[static_cast<size_t>(*eventMode)];
  if (frameClock.realTime < eventStartTime + data.actionStartTime) return;
  // Cleared before acting, so the next step doesn't act again and the part can take its next
  // order.
  eventMode.reset();
  Act(data);
}

void EventComponent::Act(const ActionObjectData& data) {
  auto* animation = object().Get<Animation>();
  switch (data.actionType) {
    case ActionType::Animation:
      if (!animation) return;
      if (!data.animationName.empty()) animation->CrossFade(data.animationName);
      if (!data.queuedAnimationName.empty()) animation->PlayQueued(data.queuedAnimationName);
      return;
    case ActionType::Destroy:
      return Destroy(&object());
    case ActionType::Hide:
      return object().active(false);
    // Show doesn't get here, since EventStart handles it; Not does nothing.
    default:
      return;
  }
}

// --- the event

Task EventComponentManager::OnStarted() {
  auto listen = [this](const Ref<SceneObject>& place, const std::string& name, bool& request) {
    // The flag is a member of the manager, so the callback may outlive this lambda but not the
    // manager.
    if (place) place->Add<EvolutionDungionEventTriger>()->SetInfo(Bound<>(this, [&request] { request = true; }), name);
  };
  if (startEventType == EventType::Triger) listen(startTrigerKeyObj, startJudgObjName, eventStart);
  if (startEventType == EventType::Time) {
    // The delay of a timed start counts from the moment the game is online. An end trigger below
    // is set up after this wait, too.
    co_await Until(IsOnline);
    eventStartTime = frameClock.realTime + startEventStartTime;
  }
  if (endEventType == EventType::Triger) listen(endTrigerKeyObj, endJudgObjName, eventEnd);
}

void EventComponentManager::OnFixedUpdate() {
  // The deadline is infinite until a timed phase sets it, so nothing happens before. A loop with a
  // start time of 5 and an end time of 3 starts at 5, ends at 8 and starts again at 13.
  if (frameClock.realTime < eventStartTime) return;
  if (eventState == EventState::EndWait && endEventType == EventType::Time) eventEnd = true;
  if (eventState == EventState::StartWait && startEventType == EventType::Time) eventStart = true;
}

void EventComponentManager::OnUpdate() {
  auto tell = [this](EventComponent::EventMode mode) {
    // Goes through a copy, so the loop isn't disturbed if the list changes during the calls.
    for (auto& component : std::vector(eventComponents)) {
      if (component) component->EventStart(mode, *this);
    }
  };
  // A start goes first. If both are requested in the same frame, the end stays pending and follows
  // in the next one.
  if (std::exchange(eventStart, false)) {
    tell(EventComponent::EventMode::Start);
    if (eventCamera) eventCamera->EventStart();
    eventState = EventState::EndWait;
    if (endEventType == EventType::Time) eventStartTime = frameClock.realTime + endEventStartTime;
  } else if (std::exchange(eventEnd, false)) {
    tell(EventComponent::EventMode::End);
    // In the state End the clock no longer starts the event, because OnFixedUpdate acts in the two
    // waiting states alone; a direct EventStart() still does.
    eventState = eventPlayMode == EventPlayMode::Loop ? EventState::StartWait : EventState::End;
    if (startEventType == EventType::Time) eventStartTime = frameClock.realTime + startEventStartTime;
  }
}

// --- its place

void EvolutionDungionEventTriger::SetInfo(Function<void()> newSend, std::string name) {
  send = std::move(newSend);
  colliderJudgObjName = std::move(name);
}

/// Marks on the map have names of people, too.
static SceneObject* Walking(std::string_view name) {
  for (auto* body : CommonUtilBase::FindSceneComponents<CharacterController>()) {
    if (body->object().name() == name) return &body->object();
  }
  return nullptr;
}

void EvolutionDungionEventTriger::OnFixedUpdate() {
  auto* place = object().Get<Collider>();
  // Searches again in every step until somebody with this name exists, then keeps the result.
  if (!judged) judged = Walking(colliderJudgObjName);
  if (!place || !judged) return;
  constexpr float above = 1000;  // a ray through the whole place tells whether something stands in it
  Vector3 point = judged->position();
  auto top = place->Ray(point + Vector3{0, above}, {0, -1, 0}, 2 * above);
  auto bottom = place->Ray(point - Vector3{0, above}, {0, 1, 0}, 2 * above);
  // The visitor is inside if it stands between the highest and the lowest surface at its spot. In
  // a place from y 0 to 4, a visitor at 1 is inside and one at 5 isn't.
  bool isIn = top && bottom && point.y <= top->point.y && point.y >= bottom->point.y;
  // Reports the change from inside to outside, so a visitor who was never inside triggers nothing,
  // and every later departure reports again.
  if (std::exchange(isInside, isIn) && !isIn) send();
}

// --- as templates of maps give them

void EventComponent::Widgets(Template& t) {
  // Index 0 is the start and 1 the end, matching the values of EventMode.
  t.value(actionData[0].actionType, "startAction"), t.value(actionData[0].actionStartTime, "startTime");
  t.value(actionData[0].animationName, "startAnimation"), t.value(actionData[0].queuedAnimationName, "startThen");
  t.value(actionData[1].actionType, "endAction"), t.value(actionData[1].actionStartTime, "endTime");
  t.value(actionData[1].animationName, "endAnimation"), t.value(actionData[1].queuedAnimationName, "endThen");
}

void EventComponentManager::Widgets(Template& t) {
  t.value(eventPlayMode, "play"), t.value(startEventType, "startType"), t.value(endEventType, "endType");
  t.value(startEventStartTime, "startTime"), t.value(endEventStartTime, "endTime");
  t.optional(startTrigerKeyObj, "startPlace"), t.optional(endTrigerKeyObj, "endPlace");
  t.value(startJudgObjName, "startVisitor"), t.value(endJudgObjName, "endVisitor");
  t.list(eventComponents, "parts", 0), t.optional(eventCamera, "camera");
}

void RegisterFieldBehaviours() {
  // The trigger component isn't listed; the manager adds it in code when it starts.
  RegisterInBundles<EventComponent, EventComponentManager, CameraEffectAttach, EventCameraComponent,
                    SceneRenderSettings, TraceScale, NpcRandomAction, DisplayItems>();
}
