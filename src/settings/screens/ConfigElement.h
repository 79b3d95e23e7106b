#pragma once
#include "engine/Controls.h"
#include "ui/framework/InputController.h"

/// The kinds of rows. Each has its own view and layout file.
enum class ConfigType : int32_t {
  Space,
  Button,
  ButtonOnly,
  MultiButton,
  Toggle,
  RadioBox,
  RadioBox2,
  CheckBox,
  Slider,
  StepSlider,
  InputText,
  TextBlock,
  TitleMessage,
  TextLine,
  RangeInput,
  ImageButton,
  List,
  Group,
  InputKeyTest,
  FixedChatInput,
  Line,
  DropDown
};

enum class ConfigEditableType : int32_t { Ok, Grayout, Hide };

/// A row of the settings. It holds no value: its functions read and change the options.
struct IConfigElement {
  using Editable = Function<ConfigEditableType()>;
  IConfigElement(ConfigType type, Editable loadEditable, std::string titleLabel = {})
      : type(type), loadEditable(std::move(loadEditable)), titleLabel(std::move(titleLabel)) {}
  virtual ~IConfigElement() = default;

  const ConfigType type;
  const Editable loadEditable;  ///< without one the row can always be used
  const std::string titleLabel;
  /// The row reads its value and its usability again.
  void ValueUpdate() { onUpdate(); }
  Event<> onUpdate;
};
using ConfigElementPtr = std::shared_ptr<IConfigElement>;
using ConfigElements = std::vector<ConfigElementPtr>;

/// A row with a value of this class. `Choice` is what the player hands over by using it.
template <ConfigType kind, class T, class... Choice>
struct ConfigElementOf : IConfigElement {
  using Value = T;
  using Click = Function<void(Choice...)>;
  using Labels = std::vector<std::string>;
  ConfigElementOf(std::string titleLabel, Labels labels, Function<Value()> loadValue, Click clickAction = {},
                  Editable loadEditable = {}, ConfigType type = kind)
      : IConfigElement(type, std::move(loadEditable), std::move(titleLabel)),
        labels(std::move(labels)),
        loadValue(std::move(loadValue)),
        clickAction(std::move(clickAction)) {}

  const Labels labels;  ///< of the boxes or steps, or at the ends of a slider
  const Function<Value()> loadValue;
  const Click clickAction;
};

using ConfigElement_Space = ConfigElementOf<ConfigType::Space, int>;  ///< in units of the layout file's height
using ConfigElement_Line = ConfigElementOf<ConfigType::Line, std::monostate>;
using ConfigElement_Button = ConfigElementOf<ConfigType::Button, std::string>;  ///< the value is its caption
using ConfigElement_ButtonOnly = ConfigElementOf<ConfigType::ButtonOnly, std::string>;
using ConfigElement_MultiButton = ConfigElementOf<ConfigType::MultiButton, std::vector<std::string>, int>;
using ConfigElement_ImageButton = ConfigElementOf<ConfigType::ImageButton, std::shared_ptr<const Sprite>>;
using ConfigElement_Toggle = ConfigElementOf<ConfigType::Toggle, bool, bool>;
using ConfigElement_CheckBox = ConfigElementOf<ConfigType::CheckBox, int, int>;  ///< a bit for each box
using ConfigElement_DropDown = ConfigElementOf<ConfigType::DropDown, int, int>;
using ConfigElement_Slider = ConfigElementOf<ConfigType::Slider, float, float>;
using ConfigElement_StepSlider = ConfigElementOf<ConfigType::StepSlider, int, int>;
using ConfigElement_TextBlock = ConfigElementOf<ConfigType::TextBlock, std::string>;
using ConfigElement_TitleMessage = ConfigElementOf<ConfigType::TitleMessage, std::string>;
using ConfigElement_TextLine = ConfigElementOf<ConfigType::TextLine, std::string>;
using ConfigElement_InputKeyTest = ConfigElementOf<ConfigType::InputKeyTest, const InputController::InputSource*>;
using ConfigElement_List = ConfigElementOf<ConfigType::List, ConfigElements>;
using ConfigElement_Group = ConfigElementOf<ConfigType::Group, ConfigElements>;  ///< may have a title

/// One of several boxes. With a second title it is of another kind.
struct ConfigElement_RadioBox : ConfigElementOf<ConfigType::RadioBox, int, int> {
  ConfigElement_RadioBox(std::string titleLabel, Labels labels, Function<int()> loadValue, Click clickAction,
                         Editable loadEditable = {}, std::string titleLabel2 = {})
      : ConfigElementOf(std::move(titleLabel), std::move(labels), std::move(loadValue), std::move(clickAction),
                        std::move(loadEditable), titleLabel2.empty() ? ConfigType::RadioBox : ConfigType::RadioBox2),
        titleLabel2(std::move(titleLabel2)) {}
  const std::string titleLabel2;
};

/// A text, handed over when the player has written it.
struct ConfigElement_InputText : ConfigElementOf<ConfigType::InputText, std::string, std::string> {
  using ConfigElementOf::ConfigElementOf;
  int32_t maxChara = 0;
  std::string placeHolder;
  InputField::Content contentType{};
};

/// A phrase for the chat.
struct ConfigElement_FixedChatText : ConfigElement_InputText {
  ConfigElement_FixedChatText(std::string titleLabel, Function<std::string()> loadValue, Click clickAction);
};

/// Two texts: the lower and the upper bound.
struct ConfigElement_RangeInput
    : ConfigElementOf<ConfigType::RangeInput, std::pair<std::string, std::string>, bool /*upper*/, std::string> {
  using ConfigElementOf::ConfigElementOf;
  int32_t maxChara = 0;
  InputField::Content contentType{};
};

/// What stands on one tab of the settings.
struct ConfigPage {
  std::string titleLabel;
  ConfigElements elements;
  void ValueUpdate() const {
    for (auto& element : elements) element->ValueUpdate();
  }
};
