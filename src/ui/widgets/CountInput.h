#pragma once
#include "engine/Parts.h"
#include "ui/framework/TouchWidgets.h"

/// A count in a field, with buttons for one more and one less.
class RichCountInput : public Component {
 public:
  Ref<RepeatButton> downButton, upButton;
  Ref<InputField> inputField;

  int32_t nowCount() const { return now; }
  void nowCount(int32_t value);
  int32_t maxCount() const { return most; }
  void maxCount(int32_t value);
  int32_t minCount() const { return least; }
  void minCount(int32_t value);

  Event<int32_t> onValueChangedEvent;
  /// Writes the count into the field, after the usual digits.
  Function<void(InputField&, int32_t)> inputFieldUpdate;
  /// May refuse a press.
  Function<bool()> onCheckDownButton, onCheckUpButton;

  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  virtual void UpdateButtons() {}

 private:
  void Press(int32_t step, const Function<bool()>& check);
  int32_t now = 0, most = 99999, least = 0;
};

/// The same, and a button that leads nowhere is grey.
class CountInput : public RichCountInput {
 protected:
  void UpdateButtons() override;
};

/// Whole numbers on a slider with buttons.
class SliderInput : public Component {
 public:
  Ref<Slider> slider;
  Ref<RepeatButton> minusButton, plusButton;

  void Initialize(int32_t min, int32_t max, int32_t value, Function<void(int32_t)> onValueChanged);
  void SetValueWithoutNotify(int32_t value);
  int32_t minValue() const { return least; }
  void minValue(int32_t value);
  int32_t maxValue() const { return most; }
  void maxValue(int32_t value);
  int32_t currentValue() const { return now; }
  void currentValue(int32_t value);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void Change(int32_t value);
  void UpdateButtons();
  int32_t least = 0, most = 100, now = 0;
  Function<void(int32_t)> onValueChangeEvent;
};

/// A smallest and a largest number. Nothing uses it yet.
class RangeInputField : public Component {
 public:
  Ref<InputField> minInput, maxInput;
  Function<void()> OnEditEnd;

  void SetRange(int32_t min, int32_t max);
  int32_t Min() const;
  int32_t Max() const;
  int32_t Fit(int32_t value) const { return std::clamp(value, limitMin, std::max(limitMin, limitMax)); }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void OnEdited(InputField& edited, int32_t value);
  int32_t limitMin = 0, limitMax = 0;
};
