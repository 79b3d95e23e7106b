/*
 * Number inputs that keep whole numbers within limits, whether typed, stepped by buttons or
 * dragged. Each input leads its changes through one method that clamps, stores and writes the
 * result back: nowCount for the count field, SetValueWithoutNotify for the slider, OnEdited for
 * the range. Writing back is silent, so a correction does not come in again as a new edit. The
 * limits are kept in order because std::clamp requires it.
 */
#include "ui/widgets/CountInput.h"

#include "data/DataText.h"
#include "resources/UISoundManager.h"

namespace {

using SoundType = UISoundManager::SoundType;

/// One more or less, and no further than the limits of the type.
int32_t Next(int32_t count, int32_t step) {
  // Adds in 64 bits, since INT32_MAX + 1 would overflow in 32.
  return static_cast<int32_t>(std::clamp<int64_t>(int64_t{count} + step, INT32_MIN, INT32_MAX));
}

}  // namespace

// --- RichCountInput and CountInput

void RichCountInput::Widgets(Template& t) {
  t.optional(downButton, "downButton");
  t.optional(inputField, "inputField");
  t.optional(upButton, "upButton");
}

void RichCountInput::OnCreated() {
  if (!inputField) BuildParts("UGUI/Common/CountInput", *this);
  // Shows the starting count before any listener on the parts is added.
  nowCount(now);
  if (inputField) {
    inputField->contentType(InputField::Content::Integer);
    // Text that is no number falls back to the present count, and nowCount then overwrites what
    // was typed.
    inputField->ended.Add(this,
                          [this](const std::string& text) { nowCount(ParseNumber<int32_t>(text).value_or(now)); });
  }
  if (downButton) downButton->clicked.Add(this, [this] { Press(-1, onCheckDownButton); });
  if (upButton) upButton->clicked.Add(this, [this] { Press(1, onCheckUpButton); });
}

// The event fires only on a real change, and after the count is stored, so listeners read the new
// one. The field is rewritten even without a change: with a limit of 99 and a count of 99, a typed
// 500 must turn back into 99.
void RichCountInput::nowCount(int32_t value) {
  value = std::clamp(value, least, most);
  if (std::exchange(now, value) != value) onValueChangedEvent(now);
  UpdateButtons();
  if (!inputField) return;
  inputField->SetSilently(std::to_string(now));
  inputFieldUpdate(*inputField, now);
}
void RichCountInput::maxCount(int32_t value) {
  // A maximum below the minimum is raised to it. With 5 as the minimum, asking for 3 gives 5.
  most = std::max(value, least);
  if (now > most) nowCount(most);
  UpdateButtons();
}
void RichCountInput::minCount(int32_t value) {
  least = std::min(value, most);
  if (now < least) nowCount(least);
  UpdateButtons();
}

void RichCountInput::Press(int32_t step, const Function<bool()>& check) {
  // A refused press ends here, without sound or change; without a check, every press is let
  // through.
  if (check && !check()) return;
  if (least < now && now < most) UISoundManager::PlaySound(step > 0 ? SoundType::Plus : SoundType::Minus);
  nowCount(Next(now, step));
}

// Only the colour changes; the buttons stay pressable, and nowCount clamps a press at the limit.
// Inactive graphics are dyed too, so that they are right once they are switched on.
void CountInput::UpdateButtons() {
  auto dress = [](const Ref<RepeatButton>& button, bool leadsOn) {
    if (!button) return;
    for (Graphic* graphic : button->object().GetAllBelow<Graphic>(Inactive::Include)) {
      graphic->color(leadsOn ? colors::white : Color{0.5f, 0.5f, 0.5f, 1});
    }
  };
  dress(downButton, nowCount() > minCount());
  dress(upButton, nowCount() < maxCount());
}

// --- SliderInput

void SliderInput::Widgets(Template& t) {
  t.optional(minusButton, "minusButton");
  t.optional(slider, "slider");
  t.optional(plusButton, "plusButton");
}
void SliderInput::OnCreated() {
  if (!slider) BuildParts("UGUI/Common/SliderInput", *this);
}

// May be called again for new limits, as the old listeners are cleared first and would otherwise
// answer twice. The three parts must exist by then, because they are used without a test.
void SliderInput::Initialize(int32_t min, int32_t max, int32_t value, Function<void(int32_t)> onValueChanged) {
  slider->changed.Clear();
  minusButton->clicked.Clear();
  plusButton->clicked.Clear();
  least = std::min(min, max), most = max;
  now = std::clamp(value, least, most);
  slider->Range(static_cast<float>(min), static_cast<float>(max));
  slider->SetSilently(static_cast<float>(value));
  // The slider moves in fractions; 3.7 is rounded to 4, and Change sets the handle back onto the
  // whole number.
  slider->changed.Add(this, [this](float moved) { Change(static_cast<int32_t>(std::nearbyint(moved))); });
  minusButton->clicked.Add(this, [this] {
    UISoundManager::PlaySound(SoundType::Minus);
    Change(Next(now, -1));
  });
  plusButton->clicked.Add(this, [this] {
    UISoundManager::PlaySound(SoundType::Plus);
    Change(Next(now, 1));
  });
  onValueChangeEvent = std::move(onValueChanged);
  UpdateButtons();
}

void SliderInput::Change(int32_t value) {
  SetValueWithoutNotify(value);
  onValueChangeEvent(now);
}
void SliderInput::SetValueWithoutNotify(int32_t value) {
  now = std::clamp(value, least, most);
  slider->SetSilently(static_cast<float>(now));
  UpdateButtons();
}
void SliderInput::UpdateButtons() {
  plusButton->interactable(now < most);
  minusButton->interactable(least < now);
}
void SliderInput::minValue(int32_t value) {
  // Pushes the maximum up if needed: with 0 to 100, a minimum of 150 makes both limits 150, and
  // the current value follows.
  least = value, most = std::max(most, value);
  currentValue(now);
}
void SliderInput::maxValue(int32_t value) {
  least = std::min(least, value), most = value;
  currentValue(now);
}
// Only stores the number; SetValueWithoutNotify is the one that also moves the slider and updates
// the buttons.
void SliderInput::currentValue(int32_t value) { now = std::clamp(value, least, most); }

// --- RangeInputField

void RangeInputField::Widgets(Template& t) {
  t(minInput, "minInput");
  t(maxInput, "maxInput");
}
void RangeInputField::OnCreated() {
  // Text that is no number becomes this end's own limit.
  minInput->ended.Add(
      this, [this](const std::string& text) { OnEdited(*minInput, ParseNumber<int32_t>(text).value_or(limitMin)); });
  maxInput->ended.Add(
      this, [this](const std::string& text) { OnEdited(*maxInput, ParseNumber<int32_t>(text).value_or(limitMax)); });
}
void RangeInputField::SetRange(int32_t min, int32_t max) {
  limitMin = min, limitMax = max;
  minInput->SetSilently(std::to_string(min));
  maxInput->SetSilently(std::to_string(max));
}
// The field's text is the only store of the chosen number, so Min and Max always reflect what is
// written there.
int32_t RangeInputField::Min() const { return ParseNumber<int32_t>(minInput->text()).value_or(limitMin); }
int32_t RangeInputField::Max() const { return ParseNumber<int32_t>(maxInput->text()).value_or(limitMax); }

void RangeInputField::OnEdited(InputField& edited, int32_t value) {
  // Must be written before the comparison, because Min and Max read the fields. With 10 to 20
  // chosen, typing 30 as the minimum makes the maximum 30 as well, provided the limits allow 30.
  edited.SetSilently(std::to_string(Fit(value)));
  // The other end gives way.
  if (Max() < Min()) (&edited == minInput ? maxInput : minInput)->SetSilently(edited.text());
  OnEditEnd();
}
