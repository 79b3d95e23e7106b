/*
 * Turns touches, mouse, keys and pads into calls to the handlers of scene objects, and keeps the
 * current selection. Whenever Loop::pointers is raised, the event system updates its modules,
 * picks the one to work and lets it process the input. The standard module serves the selected
 * object first, then the pointers. Each touch or mouse button has a record that is brought up to
 * date before Press, Drag, Release and Enter use it, because these compare what lies under the
 * pointer now with what the record remembers.
 */
#include "engine/EventSystem.h"

#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Window.h"

namespace engine {

// --- the selection

EventSystem& EventSystem::current() {
  if (instance) return *instance;
  auto* object = SceneObject::Create("EventSystem");
  object->SurviveScenes();
  auto* events = object->Add<EventSystem>();
  object->Add<StandardInput>();
  return *events;
}

void EventSystem::OnCreated() {
  instance = this;
  // The flag is static and would otherwise carry over from an earlier event system.
  byKeys = false;
  Loop::pointers.Add(this, [this] {
    if (activeAndEnabled()) Process();
  });
}

void EventSystem::Select(SceneObject* object) {
  if (selecting || selection == object) return;
  selecting = true;  // a handler can't change the selection while it changes
  // A reference and not a plain pointer, since a handler may destroy the object before it is
  // repainted below.
  Ref<SceneObject> before = selection;
  UiEvent event;
  Send(before, &IDeselect::OnDeselect, event);
  // An inactive object counts as null: the old selection ends and no new one begins.
  selection = object && object->active() ? object : nullptr;
  Send(selection, &ISelect::OnSelect, event);
  selecting = false;
  if (before && before->rect()) before->rect()->Repaint();
  if (selection && selection->rect()) selection->rect()->Repaint();
}

bool EventSystem::Counts() {
  constexpr double shortest = 0.1;
  // A refused tap doesn't move lastTap. After a tap at 10.00 one at 10.05 is refused, but one at
  // 10.11 counts.
  if (frameClock.realTime - lastTap < shortest) return false;
  lastTap = frameClock.realTime;
  return true;
}

// On a window 1440 pixels high this is 30 pixels.
float EventSystem::dragThreshold() { return static_cast<float>(Window::height()) / 48; }

bool EventSystem::Counts(const PointerEvent& tap) {
  constexpr double doubleTap = 0.3;
  bool samePlace = Distance(tap.position, lastPlace) < dragThreshold();
  bool isNew = tap.pressed != lastTapped;
  // Refuses a tap on another object at the same place within 0.3 seconds. Tapping the same object
  // again after 0.2 seconds counts.
  if (isNew && samePlace && frameClock.realTime - lastTap < doubleTap) return false;
  // Asked last because it stores the time of the tap; the place and object below are likewise kept
  // only for taps that count.
  if (!Counts()) return false;
  lastTapped = tap.pressed, lastPlace = tap.position;
  return true;
}

void EventSystem::keysInUse(bool value) {
  if (byKeys == value) return;
  byKeys = value;
  // Uses existing(), so noting the kind of input doesn't create an event system.
  EventSystem* events = existing();
  if (events && events->selection && events->selection->rect()) events->selection->rect()->Repaint();
}

void EventSystem::Process() {
  if (selection && !selection->active()) Select(nullptr);
  // These are references because a module may be destroyed while another one is updated.
  static std::vector<Ref<InputModule>> modules;  // in every frame, so it keeps its memory
  modules.clear();
  for (Component* component : object().components()) {
    // Inserting at the front turns the order around, so the module added last is asked first.
    if (auto* module = dynamic_cast<InputModule*>(component)) modules.insert(modules.begin(), module);
  }
  for (auto& module : modules) {
    if (module) module->Update();
  }
  // The active module stays if none asks to work.
  InputModule* next = active.get();
  for (auto& module : modules) {
    if (module && module->IsSupported() && module->ShouldActivate()) {
      next = module.get();
      break;
    }
  }
  if (next != active) {
    // The old module is deactivated while it is still the active one; by default this ends its
    // hovering and clears the selection.
    if (active) active->Deactivate();
    active = next;
    if (active) active->Activate();
  }
  if (active) active->Process();
}

// --- what all modules share

PointerEvent* InputModule::pointer(int id) {
  auto found = records.find(id);
  return found == records.end() ? nullptr : &found->second;
}

void InputModule::ForgetPointers() {
  // Leaving for null sends the exits, which needs the records, so they are cleared afterwards.
  for (auto& [id, record] : records) Enter(record, nullptr);
  records.clear();
}

void InputModule::ClearSelection() {
  ForgetPointers();
  events().Select(nullptr);
}

bool InputModule::SendUpdateToSelected() {
  UiEvent event;
  Send(events().selected(), &IUpdateSelected::OnUpdateSelected, event);
  // A selected object that marks the event as used keeps StandardInput from navigating in this
  // frame.
  return event.used;
}

PointerEvent& InputModule::Record(int id, Vector2 position, bool changes) {
  auto [found, fresh] = records.try_emplace(id);
  PointerEvent& pointer = found->second;
  pointer.id = id;
  pointer.used = false;
  // A new record has no earlier position, so its delta is zero and not a jump from the corner.
  pointer.delta = fresh ? Vector2{} : position - pointer.position;
  bool moved = fresh || changes || pointer.delta != Vector2{};
  pointer.position = position;
  // Looks up the object only when the answer may differ: the pointer moved, went down or up, the
  // canvases changed, or the object found before is gone.
  if (moved || seenChanges != Canvas::changes || !pointer.under) pointer.under = Canvas::At(position);
  return pointer;
}

void InputModule::DeselectIfElsewhere(SceneObject* pressed) {
  // Compares the nearest object that can be selected, so pressing a child of the selected control
  // keeps the selection.
  if (HandlerAbove<ISelect>(pressed) != events().selected()) events().Select(nullptr);
}

void InputModule::Press(PointerEvent& pointer) {
  SceneObject* under = pointer.under;
  pointer.eligibleForClick = true;
  pointer.delta = {};
  pointer.dragging = false;
  pointer.useDragThreshold = true;
  pointer.pressPosition = pointer.position;
  pointer.pressUnder = under;
  EventSystem::keysInUse(false);
  DeselectIfElsewhere(under);
  // A new touch hasn't entered anything yet, so the enter events come before the down event.
  if (pointer.entered != under) Enter(pointer, under);
  SceneObject* receiver = SendUp(under, &IPointerDown::OnPointerDown, pointer);
  // Without a handler for the press itself, the one for the click is remembered, so that Release
  // can match it.
  if (!receiver) receiver = HandlerAbove<IPointerClick>(under);
  double now = frameClock.realTime;
  // Each press is measured from the one before: presses at 5.0, 5.2 and 5.4 count 1, 2 and 3, and
  // one at 5.8 starts at 1 again.
  bool again = receiver && receiver == pointer.lastPressed && now - pointer.clickTime < 0.3;
  pointer.clickCount = again ? pointer.clickCount + 1 : 1;
  pointer.clickTime = now;
  pointer.pressed = pointer.lastPressed = receiver;
  // May be another object than the pressed one, such as a scrolling list around a button.
  pointer.dragged = HandlerAbove<IDrag>(under);
  // A handler can clear useDragThreshold here to have the drag begin with the first movement.
  Send(pointer.dragged, &IPotentialDrag::OnPotentialDrag, pointer);
}

void InputModule::Release(PointerEvent& pointer) {
  Send(pointer.pressed, &IPointerUp::OnPointerUp, pointer);
  SceneObject* clicked = HandlerAbove<IPointerClick>(pointer.under);
  // A click needs the same handler under the pointer as at the press. Only when there is no click
  // can a running drag end in a drop.
  if (pointer.pressed && pointer.pressed == clicked && pointer.eligibleForClick) {
    Send(clicked, &IPointerClick::OnPointerClick, pointer);
  } else if (pointer.dragged && pointer.dragging) {
    SendUp(pointer.under, &IDrop::OnDrop, pointer);
  }
  pointer.eligibleForClick = false;
  pointer.pressed = pointer.pressUnder = nullptr;
  // The drag's fields are cleared after this call because it still needs them.
  if (pointer.dragging) Send(pointer.dragged, &IEndDrag::OnEndDrag, pointer);
  pointer.dragging = false;
  pointer.dragged = nullptr;
}

void InputModule::Drag(PointerEvent& pointer) {
  if (!pointer.dragged || pointer.delta == Vector2{}) return;
  if (!pointer.dragging) {
    bool isNear = Distance(pointer.pressPosition, pointer.position) < EventSystem::dragThreshold();
    if (pointer.useDragThreshold && isNear) return;
    pointer.dragging = true;
    Send(pointer.dragged, &IBeginDrag::OnBeginDrag, pointer);
  }
  if (pointer.pressed != pointer.dragged) {  // a drag ends the press that another control was waiting to complete
    pointer.eligibleForClick = false;
    // Sent now so the control doesn't stay pressed. With `pressed` cleared, Release won't send it
    // a second time.
    Send(pointer.pressed, &IPointerUp::OnPointerUp, pointer);
    pointer.pressed = nullptr;
  }
  Send(pointer.dragged, &IDrag::OnDrag, pointer);
}

void InputModule::Enter(PointerEvent& pointer, SceneObject* object) {
  if (pointer.entered == object) return;
  pointer.entered = object;
  auto& hovered = pointer.hovered;  // from the inner ones outwards
  while (!hovered.empty()) {
    SceneObject* first = hovered.front();
    // Stops at the first object that is, or contains, the new one. Going from C in B in A to D in
    // A, C and B are left, A stays, and only D is entered.
    if (first && (first == object || (object && object->IsBelow(first)))) break;
    hovered.erase(hovered.begin());
    Send(first, &IPointerExit::OnPointerExit, pointer);
  }
  SceneObject* known = hovered.empty() ? nullptr : hovered.front().get();
  size_t entered = 0;
  // New objects go in front of the known ones, again from the inside outwards.
  for (SceneObject* at = object; at && at != known; at = at->parent()) hovered.insert(hovered.begin() + entered++, at);
  // The size is checked in each round because a handler may shorten the list.
  for (size_t i = 0; i < std::min(entered, hovered.size()); ++i) {
    Send(hovered[i], &IPointerEnter::OnPointerEnter, pointer);
  }
}

MoveEvent InputModule::MoveOf(Vector2 vector, float deadZone) const {
  MoveEvent event;
  event.move = vector;
  // Below the dead zone the direction stays None, though the vector is passed on.
  if (vector.length() < deadZone) return event;
  if (std::abs(vector.x) > std::abs(vector.y)) {
    event.direction = vector.x > 0 ? MoveDirection::Right : MoveDirection::Left;
  } else {
    // Ties go to the vertical: (0.7, 0.7) is Up.
    event.direction = vector.y > 0 ? MoveDirection::Up : MoveDirection::Down;
  }
  return event;
}

void InputModule::ProcessTouches() {
  for (const Touch& touch : Input::touches()) {
    bool ended = touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Canceled;
    PointerEvent& pointer = Record(touch.id, touch.position, ended);
    if (touch.phase == Touch::Phase::Began) Press(pointer);
    if (!ended) {
      Enter(pointer, pointer.under);
      Drag(pointer);
      continue;
    }
    // A canceled touch still sends the up event, but no click.
    if (touch.phase == Touch::Phase::Canceled) pointer.eligibleForClick = false;
    Release(pointer);
    Enter(pointer, nullptr);
    // Erases the record that `pointer` refers to, so it has to come last.
    Drop(touch.id);
  }
  // Stored after all touches, so each of them notices a change of the canvases.
  seenChanges = Canvas::changes;
}

void InputModule::ProcessMouse(std::initializer_list<int> buttons) {
  for (int button : buttons) {
    Key key = button == PointerEvent::leftButton    ? Key::Mouse0
              : button == PointerEvent::rightButton ? Key::Mouse1
                                                    : Key::Mouse2;
    PointerEvent& pointer = Record(button, Input::mouse(), Input::Pressed(key) || Input::Released(key));
    pointer.scroll = Input::scroll();
    if (Input::Pressed(key)) Press(pointer);
    // Without focus the button's release may never arrive, so the press is ended here. Release
    // clears eligibleForClick, which keeps this from repeating.
    bool lost = pointer.eligibleForClick && !Input::focused();
    if (Input::Released(key) || lost) {
      Release(pointer);
      if (pointer.entered != pointer.under) Enter(pointer, nullptr);
    }
    // Only the left button's record follows the moving mouse, or an object would be entered once
    // for each button. Scrolling is sent once for the same reason.
    if (button == PointerEvent::leftButton) Enter(pointer, pointer.under);
    Drag(pointer);
    if (button == PointerEvent::leftButton && pointer.scroll != Vector2{}) {
      SendUp(pointer.under, &IScroll::OnScroll, pointer);
    }
  }
  seenChanges = Canvas::changes;
}

// --- the module that is there from the start

namespace {

bool HeldOnPads(Pad::Button button) {
  return std::ranges::any_of(Input::pads(), [&](const Pad& pad) { return pad.buttons[button]; });
}

Vector2 Steering() {
  // Opposite directions held together cancel out to 0.
  auto held = [](Key key, Pad::Button button) { return Input::Held(key) || HeldOnPads(button) ? 1.f : 0.f; };
  Vector2 vector{held(Key::RightArrow, Pad::DpadRight) - held(Key::LeftArrow, Pad::DpadLeft),
                 held(Key::UpArrow, Pad::DpadUp) - held(Key::DownArrow, Pad::DpadDown)};
  // The stick's vertical axis is negated to match the keys, where up is positive.
  for (const Pad& pad : Input::pads()) vector += {pad.axes[Pad::LeftX], -pad.axes[Pad::LeftY]};
  return vector;
}

}  // namespace

void StandardInput::Process() {
  bool used = SendUpdateToSelected();
  bool submit = Input::Held(Key::Return) || Input::Held(Key::KeypadEnter) || HeldOnPads(Pad::South);
  bool cancel = Input::Held(Key::Escape) || HeldOnPads(Pad::East);
  // The held state is stored even when navigation is skipped, so a key still held afterwards
  // doesn't count as newly pressed.
  bool submitted = !std::exchange(submitHeld, submit) && submit;
  bool canceled = !std::exchange(cancelHeld, cancel) && cancel;
  if (!used && events().sendNavigation) {
    UiEvent event;
    Move();
    if (submitted) {
      EventSystem::keysInUse(true);
      // Reads the selection after Move, so a submit in the same frame goes to the newly selected
      // object.
      Send(events().selected(), &ISubmit::OnSubmit, event);
    }
    if (canceled) Send(events().selected(), &ICancel::OnCancel, event);
  }
  ProcessTouches();
  // Some platforms also report a touch as a mouse, so the mouse is left alone while there are
  // touches.
  if (Input::touches().empty() && Input::mousePresent()) {
    ProcessMouse({PointerEvent::leftButton, PointerEvent::rightButton, PointerEvent::middleButton});
  }
}

void StandardInput::Move() {
  MoveEvent event = MoveOf(Steering());
  if (event.direction == MoveDirection::None) {
    // After letting go, the next push moves at once.
    movesInRow = 0;
    return;
  }
  bool similar = movesInRow && Dot(event.move, lastVector) > 0;
  // The first repeat waits longer than the others: held from 0, it moves at 0, just after 0.5,
  // then about every 0.1 seconds. A turn to another direction doesn't wait.
  double wait = similar && movesInRow == 1 ? repeatDelay : 1 / repeatsPerSecond;
  if (similar && frameClock.realTime <= lastMove + wait) return;
  EventSystem::keysInUse(true);
  // With nothing selected, the first push only selects a control and doesn't move on from it.
  if (!events().selected()) {
    Selectable* first = events().firstSelected ? events().firstSelected->Get<Selectable>() : Selectable::First();
    if (first) first->Select();
  } else {
    Send(events().selected(), &IMove::OnMove, event);
  }
  movesInRow = similar ? movesInRow + 1 : 1;
  lastMove = frameClock.realTime;
  lastVector = event.move;
}

}  // namespace engine
