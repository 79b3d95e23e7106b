/*
 * Turns drags, pinches and taps, and what a pad does, into analog values and the camera reset of
 * TouchButtonManager. The pointer events only gather state in the finger slots, dragValue and
 * isDoubleTap, apart from onTap, which is raised at once. OnUpdate works out the pinch, lets the
 * pad override it and the drag, and then hands on what is not zero.
 */
#include "skills/TouchScreen.h"

#include "api/OwnCharacter.h"
#include "core/Collections.h"
#include "engine/Canvas.h"
#include "engine/Window.h"
#include "skills/TouchButtonManager.h"
#include "ui/framework/UIUtil.h"

namespace {

constexpr float pinchFactor = 0.01f;

}  // namespace

TouchScreen* TouchScreen::Create() {
  return UIUtil::CreatePanelUI<TouchScreen>("UGUI/MainUI/TouchPanel", CanvasManager::Layer::TouchPanel);
}

void TouchScreen::OnCreated() {
  object().GetOrAdd<CanvasGroup>();
  if (!object().Get<Graphic>()) object().Add<Image>()->color(Color(0, 0, 0, 0));  // it feels touches, and shows nothing
}

void TouchScreen::CancelTouch() {
  fingers = {};
  dragValue = {};
  lastTouchTime = -1;
}

// --- fingers

TouchScreen::Finger* TouchScreen::Of(std::optional<int> id) { return FindIn(fingers, id, &Finger::id); }

void TouchScreen::OnBeginDrag(PointerEvent& event) {
  // An empty id finds a free slot. A third finger gets none, and its position is not followed.
  Finger* free = Of({});
  if (free) free->id = event.id;
  Follow(free, event);
}
void TouchScreen::OnDrag(PointerEvent& event) { Follow(Of(event.id), event); }

/// How far one finger has gone, in parts of the screen. Two of them pinch.
void TouchScreen::Follow(Finger* finger, const PointerEvent& event) {
  if (finger) finger->position = object().rect()->FromScreen(event.position);
  Vector2 part{event.delta.x / static_cast<float>(Window::width()),
               event.delta.y / static_cast<float>(Window::height())};
  // A free slot means that one finger drags, and its steps add up: 192 pixels in a window 1920
  // wide add 0.1. With both slots taken it is a pinch, which must not turn the camera.
  dragValue = Of({}) ? dragValue + part : Vector2();
}

void TouchScreen::OnEndDrag(PointerEvent& event) {
  if (Finger* finger = Of(event.id)) *finger = {};
  if (!fingers[0].id && !fingers[1].id) dragValue = {};
}

void TouchScreen::OnPointerClick(PointerEvent& event) {
  bool isDragging = fingers[0].id || fingers[1].id;
  if (isDragging || event.id == PointerEvent::rightButton || event.id == PointerEvent::middleButton) return;
  isDoubleTap = lastTouchTime >= 0 && frameClock.realTime < lastTouchTime + DoubleTapTime;
  // After taps at 10.0 and 10.2 seconds the second is a double tap; the -1 makes one at 10.3 count
  // as a first tap again.
  lastTouchTime = isDoubleTap ? -1 : frameClock.realTime;
  onTap(event.position);
}

// --- each frame

void TouchScreen::OnUpdate() {
  if (!IsOnline()) {
    if (fingers[0].id) CancelTouch();
    return;
  }
  UpdatePinch();
  ReadSources();
  if (std::exchange(isDoubleTap, false)) TouchButtonManager::SetNow(TouchButtonManager::ButtonType::CameraReset);
  if (dragValue != Vector2()) TouchButtonManager::SetAnalogData(TouchButtonManager::Styck1, dragValue);
  if (pinchDelta != 0) TouchButtonManager::SetAnalogData(TouchButtonManager::Styck2, {0, pinchDelta});
}

void TouchScreen::UpdatePinch() {
  pinchDelta = 0;
  if (!fingers[0].id || !fingers[1].id) return prevPinchDist.reset();
  float distance = (fingers[0].position - fingers[1].position).length();
  // Measured against the frame before, so the first frame of a pinch gives nothing. Fingers that
  // move 50 units apart give 0.5.
  if (prevPinchDist) pinchDelta = (distance - *prevPinchDist) * pinchFactor;
  prevPinchDist = distance;
}

void TouchScreen::ReadSources() {
  Vector2 value = stickInputEvent ? stickInputEvent() : Vector2();
  // When the stick comes back to the centre, its zero is taken once more and ends the turn. After
  // that an idle stick leaves a finger's drag alone.
  if (value != Vector2() || prevInputPos != Vector2()) dragValue = prevInputPos = value;
  float zoom = zoomInputEvent ? zoomInputEvent() : 0;
  if (zoom != 0) pinchDelta = zoom;
  if (resetInputEvent && resetInputEvent()) isDoubleTap = true;
}
