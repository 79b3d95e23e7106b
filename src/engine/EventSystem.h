#pragma once
#include <map>

#include "engine/Input.h"
#include "engine/SceneObject.h"

namespace engine {

/// What a handler is told. `used` says that nobody else needs to act on it.
struct UiEvent {
  bool used = false;
};

/// The record of one touch or mouse button, from press to release.
struct PointerEvent : UiEvent {
  static constexpr int leftButton = -1, rightButton = -2, middleButton = -3;
  int id = leftButton;                     ///< of the touch, or one of these
  Vector2 position, delta, pressPosition;  ///< pixels from the lower left corner
  Vector2 scroll;
  Ref<SceneObject> under;       ///< the pointer is over this one now
  Ref<SceneObject> pressUnder;  ///< and was over this one when it went down
  Ref<SceneObject> entered, pressed, lastPressed, dragged;
  bool eligibleForClick = false, dragging = false, useDragThreshold = true;
  int clickCount = 0;
  double clickTime = -1;
  std::vector<Ref<SceneObject>> hovered;
};

enum class MoveDirection : uint8_t { None, Left, Up, Right, Down };
struct MoveEvent : UiEvent {
  Vector2 move;
  MoveDirection direction = MoveDirection::None;
};

// What a component can react to. Events go to the nearest object at or above the pointer that has a handler.
struct IPointerEnter {
  virtual void OnPointerEnter(PointerEvent&) = 0;
};
struct IPointerExit {
  virtual void OnPointerExit(PointerEvent&) = 0;
};
struct IPointerDown {
  virtual void OnPointerDown(PointerEvent&) = 0;
};
struct IPointerUp {
  virtual void OnPointerUp(PointerEvent&) = 0;
};
struct IPointerClick {
  virtual void OnPointerClick(PointerEvent&) = 0;
};
struct IPotentialDrag {
  virtual void OnPotentialDrag(PointerEvent&) = 0;
};
struct IBeginDrag {
  virtual void OnBeginDrag(PointerEvent&) = 0;
};
struct IDrag {
  virtual void OnDrag(PointerEvent&) = 0;
};
struct IEndDrag {
  virtual void OnEndDrag(PointerEvent&) = 0;
};
struct IDrop {
  virtual void OnDrop(PointerEvent&) = 0;
};
struct IScroll {
  virtual void OnScroll(PointerEvent&) = 0;
};
struct ISelect {
  virtual void OnSelect(UiEvent&) = 0;
};
struct IDeselect {
  virtual void OnDeselect(UiEvent&) = 0;
};
struct IUpdateSelected {
  virtual void OnUpdateSelected(UiEvent&) = 0;
};
struct ISubmit {
  virtual void OnSubmit(UiEvent&) = 0;
};
struct ICancel {
  virtual void OnCancel(UiEvent&) = 0;
};
struct IMove {
  virtual void OnMove(MoveEvent&) = 0;
};

/// Whether the object has an active component that handles it.
template <class Handler>
bool Handles(SceneObject* object) {
  return object && object->active() && std::ranges::any_of(object->components(), [](Component* component) {
           return component->activeAndEnabled() && dynamic_cast<Handler*>(component);
         });
}
/// Tells every handler of this object. False when there is none.
template <class Handler, class E>
bool Send(SceneObject* object, void (Handler::*call)(E&), std::type_identity_t<E>& event) {
  if (!object || !object->active()) return false;
  bool told = false;
  Ref<SceneObject> there = object;  // a handler may destroy it, or some of its components
  for (size_t i = 0; there && i < there->components().size(); ++i) {
    Component* component = there->components()[i];
    auto* handler = component->activeAndEnabled() ? dynamic_cast<Handler*>(component) : nullptr;
    if (!handler) continue;
    told = true;
    (handler->*call)(event);
    if (there && i < there->components().size() && there->components()[i] != component) --i;
  }
  return told;
}
/// The nearest object at or above this one that handles it, or null.
template <class Handler>
SceneObject* HandlerAbove(SceneObject* object) {
  while (object && !Handles<Handler>(object)) object = object->parent();
  return object;
}
/// Tells that object, and gives it back.
template <class Handler, class E>
SceneObject* SendUp(SceneObject* object, void (Handler::*call)(E&), std::type_identity_t<E>& event) {
  object = HandlerAbove<Handler>(object);
  return Send(object, call, event) ? object : nullptr;
}

class InputModule;

/// Turns what the player does into events, through the input module of its object that was added last and wants to
/// work, and keeps the current selection. Every root canvas sees to it that there is one.
class EventSystem final : public Component {
 public:
  /// The one of the scene; made when it is first needed.
  static EventSystem& current();
  static EventSystem* existing() { return instance.get(); }

  SceneObject* selected() const { return selection.get(); }
  /// Null clears the selection.
  void Select(SceneObject* object);
  /// False for a tap right after another one: a finger that trembles, or a second one that slipped.
  bool Counts();
  /// Nor does the second half of a double tap on what has only just come up there.
  bool Counts(const PointerEvent& tap);
  Ref<SceneObject> firstSelected;
  bool sendNavigation = true;
  /// How far a finger may tremble, in pixels.
  static float dragThreshold();

  InputModule* module() const { return active.get(); }
  /// Whether the player uses a pad or keys, not a pointer: then the selected control shows a ring.
  static bool keysInUse() { return byKeys; }
  static void keysInUse(bool value);

  void OnCreated() override;

 private:
  void Process();
  static inline Ref<EventSystem> instance;
  static inline bool byKeys = false;
  Ref<SceneObject> selection;
  Ref<InputModule> active;
  bool selecting = false;
  double lastTap = -1;
  Ref<SceneObject> lastTapped;
  Vector2 lastPlace;
};

/// Decides which events the player's input raises. This base keeps the pointers' records and has the usual steps;
/// replace it by adding another module to the event system's object.
class InputModule : public Component {
 public:
  virtual bool IsSupported() { return true; }
  virtual bool ShouldActivate() { return enabled(); }
  virtual void Activate() {}
  virtual void Deactivate() { ClearSelection(); }
  virtual void Update() {}     ///< each frame, also while another module is active
  virtual void Process() = 0;  ///< each frame of the active module

  /// Ends what the pointers are doing, as when a window takes over.
  void ForgetPointers();

 protected:
  PointerEvent* pointer(int id);
  EventSystem& events() const { return *object().Get<EventSystem>(); }
  bool SendUpdateToSelected();
  void ClearSelection();

  /// The record of a touch or a mouse button, brought up to date. `changes`: it goes down or up in this frame.
  PointerEvent& Record(int id, Vector2 position, bool changes);
  /// Press and release in the fixed order: down, potential drag; up, click (or drop), end of the drag.
  virtual void Press(PointerEvent& pointer);
  virtual void Release(PointerEvent& pointer);
  virtual void Drag(PointerEvent& pointer);
  void Enter(PointerEvent& pointer, SceneObject* object);
  void Drop(int id) { records.erase(id); }
  void DeselectIfElsewhere(SceneObject* pressed);
  MoveEvent MoveOf(Vector2 vector, float deadZone = 0.6f) const;

  void ProcessTouches();
  void ProcessMouse(std::initializer_list<int> buttons);

 private:
  std::map<int, PointerEvent> records;
  uint64_t seenChanges = 0;
};

/// Arrow keys and pads move, Return, Space and the lower button submit, Escape and the right button cancel.
class StandardInput final : public InputModule {
 public:
  float repeatDelay = 0.5f, repeatsPerSecond = 10;
  void Process() override;

 private:
  void Move();
  double lastMove = 0;
  Vector2 lastVector;
  int movesInRow = 0;
  bool submitHeld = false, cancelHeld = false;
};

}  // namespace engine
