#include "ui/framework/InputController.h"

#include "data/DataText.h"

namespace {

using Name = InputController::InputAxisName;

/// Pads number their buttons and axes differently; stored key settings rely on these numbers.
struct PadNumbers {
  std::vector<Pad::Button> buttons;
  /// Of axis 1 to 8; what it is made of, positive part first.
  struct Axis {
    int positive = -1, negative = -1;
    bool buttons = false;
  };
  std::vector<Axis> axes;
};

const PadNumbers& NumbersOf(const Pad& pad) {
  static const PadNumbers usual{{Pad::South, Pad::East, Pad::West, Pad::North, Pad::LeftShoulder, Pad::RightShoulder,
                                 Pad::Back, Pad::Start, Pad::LeftStick, Pad::RightStick, Pad::Guide},
                                {{Pad::LeftX},
                                 {Pad::LeftY},
                                 {Pad::RightTrigger, Pad::LeftTrigger},
                                 {Pad::RightX},
                                 {Pad::RightY},
                                 {Pad::DpadRight, Pad::DpadLeft, true},
                                 {Pad::DpadUp, Pad::DpadDown, true}}};
  // Its triggers are buttons 6 and 7, which `ReadButton` knows.
  static const PadNumbers wireless{
      {Pad::West, Pad::South, Pad::East, Pad::North, Pad::LeftShoulder, Pad::RightShoulder, Pad::ButtonCount,
       Pad::ButtonCount, Pad::Back, Pad::Start, Pad::LeftStick, Pad::RightStick, Pad::Guide},
      {{Pad::LeftX},
       {Pad::LeftY},
       {Pad::RightX},
       {},
       {},
       {Pad::RightY},
       {Pad::DpadRight, Pad::DpadLeft, true},
       {Pad::DpadUp, Pad::DpadDown, true}}};
  return pad.name.starts_with("Wireless Controller") ? wireless : usual;
}

float ReadButton(const Pad& pad, size_t number) {
  auto& buttons = NumbersOf(pad).buttons;
  if (number >= buttons.size()) return 0;
  if (buttons[number] == Pad::ButtonCount) return pad.axes[number == 6 ? Pad::LeftTrigger : Pad::RightTrigger] > 0.5f;
  return pad.buttons[buttons[number]];
}

float ReadAxis(const Pad& pad, size_t number) {
  auto& axes = NumbersOf(pad).axes;
  if (number >= axes.size()) return 0;
  auto part = [&](int index) -> float {
    if (index < 0) return 0;
    return axes[number].buttons ? static_cast<float>(pad.buttons[index]) : pad.axes[index];
  };
  return part(axes[number].positive) - part(axes[number].negative);
}

float Read(Name name) {
  if (name == Name::MouseScroll) return Input::scroll().y;
  if (Input::pads().empty()) return 0;
  const Pad& pad = Input::pads().front();
  size_t number = static_cast<size_t>(name);
  return name < Name::Axis1 ? ReadButton(pad, number) : ReadAxis(pad, number - static_cast<size_t>(Name::Axis1));
}

}  // namespace

std::string InputController::NameOf(InputAxisName name) {
  int32_t number = static_cast<int32_t>(name);
  if (name == Name::MouseScroll) return "MouseScroll";
  return name < Name::Axis1 ? fmt::format("Button{}", number) : fmt::format("Axis{}", number - 19);
}

bool InputController::InputSource_Key::IsWriting() {
  SceneObject* chosen = EventSystem::current().selected();
  auto* field = chosen ? chosen->Get<InputField>() : nullptr;
  return field && field->editing();
}

void InputController::InputSource_Button::Update() {
  before = now;
  now = Read(key) > 0;
}

void InputController::InputSource_Axis::Update() {
  prevValue = nowValue;
  nowValue = negative ? -Read(key) : Read(key);
}

std::string InputController::InputSource::Save(const InputSource& source) {
  std::string text = fmt::format("{},{}", static_cast<int32_t>(source.type()), source.id());
  if (auto* axis = dynamic_cast<const InputSource_Axis*>(&source)) {
    text += fmt::format(",{},{}", axis->threshold, axis->negative ? "True" : "False");
  }
  return text;
}

std::unique_ptr<InputController::InputSource> InputController::InputSource::Load(std::string_view text) {
  auto fields = SplitAll(text);
  fields.resize(std::max<size_t>(fields.size(), 4));
  int32_t id = ParseNumber<int32_t>(fields[1]).value_or(0);
  auto name = static_cast<InputAxisName>(id);
  bool known = id >= 0 && name < InputAxisName::Count;
  switch (static_cast<InputSourceType>(ParseNumber<int32_t>(fields[0]).value_or(0))) {
    case InputSourceType::Keyboard:
      // A number outside the keyboard would be read past its end.
      if (id < 0 || id >= static_cast<int32_t>(Key::Count)) return nullptr;
      return std::make_unique<InputSource_Key>(static_cast<Key>(id));
    case InputSourceType::Button:
      return known ? std::make_unique<InputSource_Button>(name) : nullptr;
    case InputSourceType::Axis: {
      float threshold = Clamp01(ParseNumber<float>(fields[2]).value_or(DefaultThreshold));
      bool negative = ParseBool(fields[3]).value_or(false);
      return known ? std::make_unique<InputSource_Axis>(name, threshold, negative) : nullptr;
    }
  }
  return nullptr;
}

void InputController::InputDetector::Update() {
  previous = current;
  for (size_t i = 0; i < current.size(); ++i) current[i] = Read(static_cast<InputAxisName>(i));
}

std::unique_ptr<InputController::InputSource> InputController::InputDetector::Detect() const {
  for (size_t i = 0; i < current.size(); ++i) {
    if (std::abs(current[i]) <= 0.5f || std::abs(current[i] - previous[i]) <= 0.05f) continue;
    auto name = static_cast<InputAxisName>(i);
    if (TypeOf(name) == InputSourceType::Button) return std::make_unique<InputSource_Button>(name);
    return std::make_unique<InputSource_Axis>(name, current[i] < previous[i]);
  }
  for (int32_t code = 1; code < static_cast<int32_t>(Key::Count); ++code) {
    auto key = static_cast<Key>(code);
    if (key != Key::Mouse0 && Input::Pressed(key)) return std::make_unique<InputSource_Key>(key);
  }
  return nullptr;
}
