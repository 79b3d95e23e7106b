#include "ui/widgets/TouchDetector.h"

#include "core/CommonUtilBase.h"
#include "engine/Window.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/PadInput.h"

using Phase = TouchDetector::InputInfo::Phase;

// --- directions

TouchInfo::Dir4 TouchInfo::CalcDir(Vector3 way) {
  if (way.x == 0 && way.y == 0) return Dir4::None;
  if (way.y >= std::abs(way.x)) return Dir4::Up;
  if (way.y <= -std::abs(way.x)) return Dir4::Down;
  return way.x > 0 ? Dir4::Left : Dir4::Right;
}
float TouchInfo::CalcAngle(Vector3 way) {
  float length = way.length();
  return length < 1e-15f ? 0 : std::acos(std::clamp(-way.x / length, -1.f, 1.f)) / degrees;
}

// --- TouchDetector

TouchDetector::TouchDetector()
    : flickEnableSpeed(static_cast<float>(Window::width())), flickEnableDistance(flickEnableSpeed * 0.1f) {}

void TouchDetector::Reset() {
  prevInput = touchStartInput = dragStartInput = flickStartInput = {};
  enableTouchId.reset();
}

TouchDetector::InputInfo TouchDetector::CheckTouchInput() {
  auto& touches = Input::touches();
  if (touches.empty()) return {};
  auto found = std::ranges::find_if(touches, [&](const Touch& touch) {
    return enableTouchId ? touch.id == enableTouchId : touch.phase == Touch::Phase::Began;
  });
  enableTouchId.reset();
  if (found == touches.end()) return {};
  bool ends = found->phase == Touch::Phase::Ended || found->phase == Touch::Phase::Canceled;
  if (!ends) enableTouchId = found->id;
  Phase phase = ends ? Phase::Up : found->phase == Touch::Phase::Began ? Phase::Down : Phase::Drag;
  return {phase, {found->position.x, found->position.y}, frameClock.realTime, found->id};
}

TouchDetector::InputInfo TouchDetector::CheckMouseInput() {
  Phase phase = Input::Pressed(Key::Mouse0)    ? Phase::Down
                : Input::Released(Key::Mouse0) ? Phase::Up
                : Input::Held(Key::Mouse0)     ? Phase::Drag
                                               : Phase::Non;
  if (phase == Phase::Non) return {};
  return {phase, {Input::mouse().x, Input::mouse().y}, frameClock.realTime, 0};
}

TouchInfo TouchDetector::Since(const InputInfo& input, int32_t touchId) const {
  return {touchStartInput.position, prevInput.position, input.position, touchStartInput.passedTime(), touchId};
}

void TouchDetector::Update() {
  InputInfo input = CommonUtilBase::IsTouchDevice() ? CheckTouchInput() : CheckMouseInput();
  if (!input) return Reset();
  if (input.phase == Phase::Down) {
    touchStartInput = input;
    onTouchStart({input.position, {}, input.position, 0, input.touchId});
  } else if (input.phase == Phase::Drag) {
    Drag(input);
  } else {
    Up(input);
  }
  prevInput = input;
}

void TouchDetector::Drag(const InputInfo& input) {
  TouchInfo touch = Since(input, touchStartInput.touchId);
  if (dragStartInput) {
    onDrag({touch, dragStartInput.position, dragStartInput.passedTime()});
  } else if (touch.touchDistance() > EventSystem::dragThreshold()) {
    dragStartInput = input;
    onDragBegin({touch, input.position, 0});
  }
  // A flick is fast to its end.
  bool fast = Distance(prevInput.position, input.position) >= flickEnableSpeed * frameClock.realDelta;
  if (!fast) flickStartInput = {};
  if (fast && !flickStartInput) flickStartInput = input;
}

void TouchDetector::Up(const InputInfo& input) {
  TouchInfo touch = Since(input, input.touchId);
  if (touchStartInput) onTouchEnd(touch);
  if (dragStartInput) {
    onDragEnd({touch, dragStartInput.position, dragStartInput.passedTime()});
    dragStartInput = {};
  }
  if (flickStartInput && Distance(flickStartInput.position, input.position) > flickEnableDistance) {
    float speed = Distance(prevInput.position, input.position) / frameClock.realDelta;
    onFlick({touch, flickStartInput.position, speed, flickStartInput.passedTime()});
  }
  flickStartInput = touchStartInput = {};
}

// --- PinchScaling

void PinchScaling::Widgets(Template& t) {
  t(touchArea, "touchArea");
  t(target, "target");
  t.value(parameter.minScale, "minScale"), t.value(parameter.maxScale, "maxScale"), t.value(parameter.delta, "delta");
}

void PinchScaling::OnUpdate() {
  auto& touches = Input::touches();
  float zoom = 0;
  if (touches.size() >= 2 && touchArea->ContainsScreen(touches[0].position) &&
      touchArea->ContainsScreen(touches[1].position)) {
    float before = Distance(touches[0].position - touches[0].delta, touches[1].position - touches[1].delta);
    zoom = (Distance(touches[0].position, touches[1].position) - before) / static_cast<float>(Window::height());
  }
  if (zoom == 0) zoom = PadInput::GetValue(PadInput::ActionAxisType::PreviewZoom) * -10 * frameClock.realDelta;
  Vector3 scale = target->object().localScale();
  auto zoomed = [&](float now) {
    return std::clamp(now + parameter.delta * zoom, parameter.minScale, parameter.maxScale);
  };
  target->object().localScale({zoomed(scale.x), zoomed(scale.y), scale.z});
}
