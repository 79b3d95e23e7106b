/*
 * Turns touches and pad actions into button states. A held TouchButton sets its bit in each frame,
 * and ButtonRefresh compares these bits with those of the frame before.
 */
#include "skills/TouchButton.h"

#include "api/OwnCharacter.h"

void TouchButtonManager::ButtonRefresh() {
  // Starts the new frame at zero, so a button that nobody sets again counts as released.
  uint32_t now = std::exchange(m_Button.now, 0), before = std::exchange(m_Button.before, now);
  // With now 0b011 and before 0b110, press is 0b010, on is 0b001 and off is 0b100.
  m_Button.press = now & before;
  m_Button.on = now & ~before;
  m_Button.off = before & ~now;
}

void TouchButtonManager::SetAnalogData(int index, Vector2 value) {
  if (Known(index)) m_analog[static_cast<size_t>(index)] = value;
}

void TouchButton::PressExec(bool press) {
  if (pressed == press) return;
  pressed = press;
  (press ? onButtonDown : onButtonUp)();
}

void TouchButton::UpdateInputEvent() {
  if (actionType == PadInput::ActionType::None) return;
  if (PadInput::GetButtonDown(actionType)) {
    PressExec(true);
  } else if (PadInput::GetButtonUp(actionType)) {
    PressExec(false);
  }
}

void TouchButton::OnUpdate() {
  if (!IsOnline()) return PressExec(false);
  UpdateInputEvent();
  if (pressed) TouchButtonManager::SetNow(buttonType);
}

void TouchButton::Widgets(Template& t) { t.value(buttonType, "buttonType"), t.value(actionType, "actionType"); }
