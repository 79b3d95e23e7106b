#include "ui/framework/PadPreset.h"

namespace {

using Action = PadInput::ActionType;
using Controller = InputController;
using Type = Controller::InputSourceType;

/// A binding of the table below.
struct Binding {
  Type type{};
  int16_t id = -1;
  bool negative = false;
};
constexpr Binding none, wheelUp{Type::Axis, 30}, wheelDown{Type::Axis, 30, true};
constexpr Binding key(int16_t code) { return {Type::Keyboard, code}; }
constexpr Binding button(int16_t number) { return {Type::Button, number}; }
constexpr Binding plus(int16_t axis) { return {Type::Axis, static_cast<int16_t>(axis + 19)}; }
constexpr Binding minus(int16_t axis) { return {Type::Axis, static_cast<int16_t>(axis + 19), true}; }

struct Default {
  Action action;
  Binding bindings[6];  // keyboard, iOS, DualShock 4 on the desktop and on Android, Xbox 360 on both
};
// clang-format off
constexpr Default defaults[] = {
    {Action::MoveRight, {key(100), plus(1), plus(1), plus(1), plus(1), plus(1)}},
    {Action::MoveLeft, {key(97), minus(1), minus(1), minus(1), minus(1), minus(1)}},
    {Action::MoveUp, {key(119), minus(2), minus(2), minus(2), minus(2), minus(2)}},
    {Action::MoveDown, {key(115), plus(2), plus(2), plus(2), plus(2), plus(2)}},
    {Action::Fire1, {key(118), button(12), button(3), button(3), button(3), button(3)}},
    {Action::Fire2, {key(99), button(15), button(0), button(2), button(2), button(2)}},
    {Action::Fire3, {key(120), button(14), button(1), button(0), button(0), button(0)}},
    {Action::Fire4, {key(122), button(13), button(2), button(1), button(1), button(1)}},
    {Action::Fire5, {key(32), button(9), button(5), button(5), button(5), button(5)}},
    {Action::DungeonAction, {key(101), button(8), button(4), button(4), button(4), button(4)}},
    {Action::LockOn, {key(9), button(4), button(10), button(8), button(8), button(8)}},
    {Action::Item1Use, {key(114), button(7), minus(7), minus(5), minus(6), minus(5)}},
    {Action::Item2Use, {key(102), button(5), plus(7), plus(5), plus(6), plus(5)}},
    {Action::Map, {key(109), button(4), plus(8), plus(6), plus(7), minus(6)}},
    {Action::PinPointerRight, {key(262), plus(3), plus(3), plus(3), plus(4), plus(3)}},
    {Action::PinPointerLeft, {key(260), minus(3), minus(3), minus(3), minus(4), minus(3)}},
    {Action::PinPointerUp, {key(264), minus(4), minus(6), minus(4), minus(5), minus(4)}},
    {Action::PinPointerDown, {key(258), plus(4), plus(6), plus(4), plus(5), plus(4)}},
    {Action::PinSelect, {key(261), none, button(11), button(9), button(9), button(9)}},
    {Action::ZoomIn, {wheelUp, button(4), plus(8), plus(6), plus(7), minus(6)}},
    {Action::ZoomOut, {wheelDown, button(6), minus(8), minus(6), minus(7), plus(6)}},
    {Action::CursorRight, {key(275), button(5), plus(7), plus(5), plus(6), plus(5)}},
    {Action::CursorLeft, {key(276), button(7), minus(7), minus(5), minus(6), minus(5)}},
    {Action::CursorUp, {key(273), button(4), plus(8), plus(6), plus(7), minus(6)}},
    {Action::CursorDown, {key(274), button(6), minus(8), minus(6), minus(7), plus(6)}},
    {Action::Submit, {key(13), button(14), button(1), button(0), button(0), button(0)}},
    {Action::Cancel, {key(27), button(13), button(2), button(1), button(1), button(1)}},
    {Action::Menu, {key(282), button(10), button(9), button(10), button(7), button(10)}},
    {Action::Pause, {key(19), button(6), button(8), button(11), button(6), button(11)}},
    {Action::PreviewRotateRight, {key(262), plus(3), plus(3), plus(3), plus(4), plus(3)}},
    {Action::PreviewRotateLeft, {key(260), minus(3), minus(3), minus(3), minus(4), minus(3)}},
    {Action::PreviewMoveUp, {key(264), minus(4), minus(6), minus(4), minus(5), minus(4)}},
    {Action::PreviewMoveDown, {key(258), plus(4), plus(6), plus(5), plus(5), plus(4)}},
    {Action::PreviewZoomIn, {wheelUp, minus(2), minus(2), minus(2), minus(2), minus(2)}},
    {Action::PreviewZoomOut, {wheelDown, plus(2), plus(2), plus(2), plus(2), plus(2)}},
    {Action::PreviewReset, {key(261), none, button(11), button(9), button(9), button(9)}},
    {Action::OpenChatWindow, {key(47), none, none, none, none, none}},
    {Action::ArcanaLeft, {key(49), button(10), button(6), button(6), minus(3), plus(7)}},
    {Action::ArcanaRight, {key(50), button(11), button(7), button(7), plus(3), plus(8)}},
    {Action::RelicBag, {none, button(6), minus(8), minus(6), minus(7), plus(6)}},
};

/// Names and icons by button number, and by axis number for both directions.
struct Device {
  int column;  // in `defaults`
  const char* buttonNames[16];
  const char* buttonIcons[16];
  const char* axisNames[8][2];
  const char* axisIcons[8][2];
};
constexpr Device iosController = {1,
  {"Pause", "", "", "", "D-pad Up", "D-pad Right", "D-pad Down", "D-pad Left", "L1", "R1", "L2", "R2", "Y", "B", "A", "X"},
  {"183", "", "", "", "47", "47_3", "47_1", "47_2", "23", "24", "25", "26", "4", "2", "1", "3"},
  {{"L Stick Left", "L Stick Right"}, {"L Stick Up", "L Stick Down"}, {"R Stick Left", "R Stick Right"}, {"R Stick Up", "R Stick Down"}},
  {{"9", "8"}, {"7", "6"}, {"14", "13"}, {"12", "11"}}};
constexpr Device dualShock4 = {2,
  {"□", "×", "○", "△", "L1", "R1", "L2", "R2", "SHARE", "OPTIONS", "L3", "R3"},
  {"15", "18", "17", "16", "23", "24", "25", "26", "44", "45", "5", "10"},
  {{"L Stick Left", "L Stick Right"}, {"L Stick Up", "L Stick Down"}, {"R Stick Left", "R Stick Right"}, {}, {}, {"R Stick Up", "R Stick Down"}, {"D-pad Left", "D-pad Right"}, {"D-pad Down", "D-pad Up"}},
  {{"9", "8"}, {"7", "6"}, {"14", "13"}, {}, {}, {"12", "11"}, {"50_2", "50"}, {"50_1", "50_3"}}};
constexpr Device dualShock4Android = {3,
  {"×", "〇", "□", "△", "L1", "R1", "L2", "R2", "L3", "R3", "OPTIONS", "SHARE"},
  {"18", "17", "15", "16", "23", "24", "25", "26", "5", "10", "45", "44"},
  {{"L Stick Left", "L Stick Right"}, {"L Stick Up", "L Stick Down"}, {"R Stick Left", "R Stick Right"}, {"R Stick Up", "R Stick Down"}, {"D-pad Left", "D-pad Right"}, {"D-pad Up", "D-pad Down"}},
  {{"9", "8"}, {"7", "6"}, {"14", "13"}, {"12", "11"}, {"50_2", "50"}, {"50_1", "50_3"}}};
constexpr Device xbox360 = {4,
  {"A", "B", "X", "Y", "LB", "RB", "BACK", "START", "L Stick Button", "R Stick Button"},
  {"1", "2", "3", "4", "29", "30", "20", "19", "5", "10"},
  {{"L Stick Left", "L Stick Right"}, {"L Stick Up", "L Stick Down"}, {"LT", "RT"}, {"R Stick Left", "R Stick Right"}, {"R Stick Up", "R Stick Down"}, {"D-pad Left", "D-pad Right"}, {"D-pad Down", "D-pad Up"}},
  {{"9", "8"}, {"7", "6"}, {"27", "28"}, {"14", "13"}, {"12", "11"}, {"47_2", "47"}, {"47_1", "47_3"}}};
constexpr Device xbox360Android = {5,
  {"A", "B", "X", "Y", "LB", "RB", "", "", "L Stick Button", "R Stick Button", "START", "BACK"},
  {"1", "2", "3", "4", "29", "30", "", "", "5", "10", "19", "20"},
  {{"L Stick Left", "L Stick Right"}, {"L Stick Up", "L Stick Down"}, {"R Stick Left", "R Stick Right"}, {"R Stick Up", "R Stick Down"}, {"D-pad Left", "D-pad Right"}, {"D-pad Up", "D-pad Down"}, {"LT", "LT"}, {"RT", "RT"}},
  {{"9", "8"}, {"7", "6"}, {"14", "13"}, {"12", "11"}, {"47_2", "47"}, {"47_3", "47_1"}, {"27", "27"}, {"28", "28"}}};
// clang-format on

std::unique_ptr<Controller::InputSource> DefaultOf(int column, Action action) {
  auto row = std::ranges::find(defaults, action, &Default::action);
  Binding binding = row == std::end(defaults) ? none : row->bindings[column];
  auto name = static_cast<Controller::InputAxisName>(binding.id);
  if (binding.id < 0) return nullptr;
  if (binding.type == Type::Keyboard)
    return std::make_unique<Controller::InputSource_Key>(static_cast<Key>(binding.id));
  if (binding.type == Type::Button) return std::make_unique<Controller::InputSource_Button>(name);
  return std::make_unique<Controller::InputSource_Axis>(name, binding.negative);
}

bool IsNegative(const Controller::InputSource& source) {
  auto* axis = dynamic_cast<const Controller::InputSource_Axis*>(&source);
  return axis && axis->negative;
}
bool IsWheel(const Controller::InputSource& source) { return source.type() == Type::Axis && source.id() == 30; }
std::string Icon(std::string_view number) {
  return number.empty() ? std::string() : fmt::format("icon_controller_{}", number);
}

class PadPreset_Device : public PadPreset {
 public:
  explicit PadPreset_Device(const Device& device) : device(device) {}
  std::string GetButtonName(const InputSource& source) const override {
    return Pick(source, device.buttonNames, device.axisNames);
  }
  std::string GetButtonSpriteName(const InputSource& source) const override {
    return Icon(Pick(source, device.buttonIcons, device.axisIcons));
  }
  std::unique_ptr<InputSource> GetDefault(Action action) const override { return DefaultOf(device.column, action); }

 private:
  static std::string Pick(const InputSource& source, const char* const (&buttons)[16],
                          const char* const (&axes)[8][2]) {
    size_t id = static_cast<size_t>(source.id());
    const char* text = nullptr;
    if (source.type() == Type::Button && id < std::size(buttons)) text = buttons[id];
    if (source.type() == Type::Axis && id - 20 < std::size(axes)) text = axes[id - 20][!IsNegative(source)];
    return text ? text : "";
  }
  const Device& device;
};

class PadPreset_Keyboard : public PadPreset {
 public:
  std::string GetButtonName(const InputSource& source) const override {
    if (IsWheel(source)) return IsNegative(source) ? "Mouse Scroll Down" : "Mouse Scroll Up";
    return source.type() == Type::Keyboard ? std::string(Input::Name(static_cast<Key>(source.id()))) : "";
  }
  std::string GetButtonSpriteName(const InputSource& source) const override {
    if (IsWheel(source)) return Icon("151");
    int number = source.type() == Type::Keyboard ? IconOf(source.id()) : 0;
    return number ? Icon(std::to_string(number)) : "";
  }
  std::unique_ptr<InputSource> GetDefault(Action action) const override { return DefaultOf(0, action); }

 private:
  static int IconOf(int code) {
    struct Range {
      int first, last, icon, step = 1;
    };
    static constexpr Range ranges[] = {{97, 122, 73},      {282, 293, 110},    {48, 57, 99},       {256, 265, 99},
                                       {33, 47, 153},      {58, 64, 168},      {91, 96, 175},      {8, 8, 139},
                                       {9, 9, 127},        {13, 13, 129},      {271, 271, 129},    {27, 27, 123},
                                       {32, 32, 130},      {127, 127, 126},    {277, 281, 134},    {300, 301, 132},
                                       {303, 304, 128, 0}, {305, 306, 125, 0}, {307, 308, 124, 0}, {309, 310, 131, 0}};
    for (auto& range : ranges) {
      if (code >= range.first && code <= range.last) return range.icon + (code - range.first) * range.step;
    }
    return 0;
  }
};

/// Has a name and an icon for everything.
class PadPreset_Unknown : public PadPreset {
 public:
  std::string GetButtonName(const InputSource& source) const override {
    if (source.type() == Type::Keyboard) return std::string(Input::Name(static_cast<Key>(source.id())));
    std::string name = Controller::NameOf(static_cast<Controller::InputAxisName>(source.id()));
    return source.type() == Type::Button ? name : name + (IsNegative(source) ? "(-)" : "(+)");
  }
  std::string GetButtonSpriteName(const InputSource&) const override { return Icon("173"); }
  std::unique_ptr<InputSource> GetDefault(Action) const override { return nullptr; }
};

}  // namespace

const PadPreset& PadPreset::GetPreset(std::string_view padName, Platform platform) {
  static const PadPreset_Device PadPreset_iOSGameController(iosController), PadPreset_DualShock4(dualShock4),
      PadPreset_DualShock4_Android(dualShock4Android), PadPreset_Xbox360(xbox360),
      PadPreset_Xbox360_Android(xbox360Android);
  if (platform == Platform::iOS) return PadPreset_iOSGameController;
  bool android = platform == Platform::Android;
  if (padName == "Wireless Controller" || padName == "Wireless Controller Touchpad") {
    return android ? PadPreset_DualShock4_Android : PadPreset_DualShock4;
  }
  return android ? PadPreset_Xbox360_Android : PadPreset_Xbox360;
}

std::vector<const PadPreset*> PadPreset::GetPresets(const std::vector<std::string>& padNames, Platform platform) {
  static const PadPreset_Keyboard keyboard;
  static const PadPreset_Unknown unknown;
  std::vector<const PadPreset*> presets;
  if (platform == Platform::Desktop) presets.push_back(&keyboard);  // the others have a touch screen
  presets.push_back(&GetPreset(padNames.empty() ? "" : padNames.front(), platform));
  presets.push_back(&unknown);
  return presets;
}
