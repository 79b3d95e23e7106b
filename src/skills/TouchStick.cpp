/*
 * Turns a touch, or the value of another stick, into the analog value of one channel and moves a
 * glow to show it. Pointer events set touchPos and outputPos; OnUpdate lets the other stick
 * override them while it is pushed, keeps them within GlowRadius, publishes outputPos and moves
 * the glow. The part is disabled from OnCreated until Init.
 */
#include "skills/TouchStick.h"

#include "api/OwnCharacter.h"
#include "settings/UIConfig.h"
#include "skills/TouchButtonManager.h"
#include "ui/framework/PadInput.h"

namespace {

constexpr int channel = TouchButtonManager::Styck0;
constexpr float padFactor = 1.5f;     // two thirds of the way is full speed
constexpr float nearlyBack = 0.004f;  // squared

Vector2 Clamped(Vector2 value, float low, float high) {
  return {std::clamp(value.x, low, high), std::clamp(value.y, low, high)};
}
Vector2 OfLength(Vector2 value, float length) {
  // A vector of almost no length has no direction and would divide by zero, so it becomes zero.
  return value.length() > 1e-5f ? value * (length / value.length()) : Vector2();
}

}  // namespace

void TouchStick::Widgets(Template& t) {
  t(glowRectTrans, "glowRectTrans"), t(_inEditObject, "_inEditObject"), t.list(handles, "handle", 0);
}

void TouchStick::OnCreated() {
  enabled(false);
  editMode(false);
}

void TouchStick::Init() {
  editMode(false);
  SetScale({ScaleDefault, ScaleDefault});
  SetOffset(OffsetDefault);
  enabled(true);
  stickInputEvent = [] {
    Vector2 value = PadInput::GetValue(PadInput::ActionStickType::Move);
    return Vector2{value.x, -value.y};
  };
}

void TouchStick::UpdateSetting(const MainUIConfig& config) {
  SetScale(config.padLeftScale);
  SetOffset(config.padLeftOffset);
}

bool TouchStick::editMode() const { return _inEditObject->activeSelf(); }
void TouchStick::editMode(bool value) { _inEditObject->active(value); }

void TouchStick::inputEnable(bool value) {
  if (!value) ResetStick();
  enabled(value);
}

void TouchStick::SetScale(Vector2 scale) {
  Vector2 size = Clamped(scale, ScaleMin, ScaleMax);
  object().localScale({size.x, size.y, 1});
}
void TouchStick::SetOffset(Vector2 offset) { rectTra().anchoredPosition(Clamped(offset, OffsetMin, OffsetMax)); }

void TouchStick::ResetStick() {
  isTouch = false;
  touchPos = outputPos = glowPos = prevInputPos = {};
  glowRectTrans->anchoredPosition({});
}

void TouchStick::OnDisabled() {
  ResetStick();
  // Without this the channel would keep the last value, and its reader would see a stick that is
  // still held.
  TouchButtonManager::AnalogRefresh(channel);
}

// --- touches: any of them is full speed, whatever its distance

void TouchStick::OnPointerDown(PointerEvent& event) { Touch(glowRectTrans->parent()->FromScreen(event.position)); }

void TouchStick::OnDrag(PointerEvent& event) {
  Vector2 position = glowRectTrans->parent()->FromScreen(event.position);
  // Too far from the centre the finger counts as lifted, but a drag that comes back within the
  // radius touches again.
  position.length() > CancelRadius ? Release() : Touch(position);
}

void TouchStick::Touch(Vector2 position) {
  isTouch = true;
  touchPos = position;
  // A touch at (30, 40) has length 50 and becomes (60, 80), which OnUpdate publishes as (0.6,
  // 0.8).
  outputPos = OfLength(position, GlowRadius);
}
void TouchStick::Release() {
  isTouch = false;
  touchPos = outputPos = {};
}

// --- each frame

void TouchStick::OnUpdate() {
  if (!IsOnline()) {
    if (!isTouch) return;
    ResetStick();
    return TouchButtonManager::AnalogRefresh(channel);
  }
  ReadSource();
  // Holds the glow at the rim, and cuts a pad pushed all the way from 150 to 100.
  if (touchPos.length() > GlowRadius) touchPos = outputPos = OfLength(touchPos, GlowRadius);
  TouchButtonManager::SetAnalogData(channel, outputPos * NormalizeFactor);
  MoveGlow();
}

void TouchStick::ReadSource() {
  Vector2 value = stickInputEvent ? stickInputEvent() : Vector2();
  if (value != Vector2()) {
    isTouch = true;
    // Half of the way gives 0.5 * 1.5 * 100 = 75, published as 0.75.
    touchPos = outputPos = prevInputPos = value * (padFactor * GlowRadius);
  } else if (prevInputPos != Vector2()) {
    // Only the return to the centre releases. An idle stick comes through here without effect, so
    // it does not break off a touch.
    Release();
    prevInputPos = {};
  }
}

void TouchStick::MoveGlow() {
  if (isTouch) {
    glowPos = touchPos;
  } else if (glowPos != Vector2()) {
    // Goes a share of the remaining way in each frame, 7 percent at 0.02 seconds. It would never
    // quite arrive, so ResetStick ends it close to the centre.
    glowPos = glowPos * (1 - Clamp01(frameClock.realDelta * GlowSpeed));
    if (glowPos.x * glowPos.x + glowPos.y * glowPos.y < nearlyBack) return ResetStick();
  }
  glowRectTrans->anchoredPosition(glowPos);
}
