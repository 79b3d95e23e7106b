#include "settings/screens/ConfigComponent.h"

#include "app/GameSystem.h"
#include "engine/Names.h"
#include "social/ChatDatas.h"
#include "ui/framework/Dropdowns.h"
#include "ui/framework/UIUtil.h"

ConfigElement_FixedChatText::ConfigElement_FixedChatText(std::string titleLabel, Function<std::string()> loadValue,
                                                         Click clickAction)
    : ConfigElement_InputText(std::move(titleLabel), {}, std::move(loadValue), std::move(clickAction), {},
                              ConfigType::FixedChatInput) {
  maxChara = GameSystem::inst->chatDatas->fixedChatCharacterMax;
}

namespace {

template <class Element>
class ViewOf : public ConfigComponent {
 public:
  void SetInfo(const ConfigElementPtr& info) override {
    element = std::static_pointer_cast<Element>(info);
    if (_titleLabel) _titleLabel->text(element->titleLabel);
    SetUp();
    Update();
    element->onUpdate.Add(this, [this] { Update(); });
  }
  void Widgets(Template& t) override { t.optional(_titleLabel, "_titleLabel"); }

 protected:
  /// Once: labels, and what the player does.
  virtual void SetUp() {}
  /// Shows a value, without handing it over as the player's choice.
  virtual void Show(const typename Element::Value& value) = 0;
  std::shared_ptr<Element> element;
  Ref<Label> _titleLabel;

 private:
  void Update() {
    if (element->loadValue) Show(element->loadValue());
    SetEditable(element->loadEditable());
  }
};

// --- without a value

class ConfigComponent_Space : public ViewOf<ConfigElement_Space> {
  void Show(const int& units) override {
    auto& room = *object().GetOrAdd<LayoutElement>();
    if (unit < 0) unit = room.wanted().y;
    room.wanted({-1, unit * static_cast<float>(units)});
  }
  float unit = -1;  // the layout file's height
};

class ConfigComponent_Line : public ViewOf<ConfigElement_Line> {
  void Show(const std::monostate&) override {}
};

// --- buttons

class ConfigComponent_Button : public ViewOf<ConfigElement_Button> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_buttton, "_buttton");
  }

 protected:
  void SetUp() override { _buttton->button()->clicked.Add(this, element->clickAction); }
  void Show(const std::string& caption) override { _buttton->SetText(caption); }
  Ref<ButtonTextPair> _buttton;
};

class ConfigComponent_ButtonOnly : public ConfigComponent_Button {
 public:
  void Widgets(Template& t) override { t(_buttton, "_button"); }
};

class ConfigComponent_MultiButton : public ViewOf<ConfigElement_MultiButton> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_buttton, "_buttton");
  }

 private:
  void SetUp() override { _buttton->object().active(false); }
  void Show(const std::vector<std::string>& captions) override {
    while (buttonList.size() < captions.size()) {
      auto* button = _buttton->object().Copy(_buttton->object().parent())->Get<ButtonTextPair>();
      int index = static_cast<int>(buttonList.size());
      button->button()->clicked.Add(this, [this, index] { element->clickAction(index); });
      buttonList.push_back(button);
    }
    for (size_t i = 0; i < buttonList.size(); ++i) {
      buttonList[i]->object().active(i < captions.size());
      if (i < captions.size()) buttonList[i]->SetText(captions[i]);
    }
  }
  Ref<ButtonTextPair> _buttton;  // the others are copies of it
  std::vector<Ref<ButtonTextPair>> buttonList;
};

class ConfigComponent_ImageButton : public ViewOf<ConfigElement_ImageButton> {
 public:
  void Widgets(Template& t) override {
    t(_titleLabel, "_nameLabel"), t(_buttonImage, "_buttonImage"), t(_button, "_button");
  }

 private:
  void SetUp() override { _button->clicked.Add(this, element->clickAction); }
  void Show(const std::shared_ptr<const Sprite>& picture) override {
    _buttonImage->sprite(picture);
    _buttonImage->enabled(picture != nullptr);
  }
  Ref<Image> _buttonImage;
  Ref<Button> _button;
};

// --- choices

class ConfigComponent_Toggle : public ViewOf<ConfigElement_Toggle> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_toggle, "_toggle");
  }

 private:
  void SetUp() override { _toggle->changed.Add(this, element->clickAction); }
  void Show(const bool& on) override { _toggle->SetSilently(on); }
  Ref<Toggle> _toggle;
};

/// Boxes with a label each.
template <class Element>
class Boxes : public ViewOf<Element> {
 public:
  void Widgets(Template& t) override {
    ViewOf<Element>::Widgets(t);
    t(box, "_boxes");
  }

 protected:
  void SetUp() override {
    for (auto& label : this->element->labels) {
      auto* made = _boxes.empty() ? box.get() : box->object().Copy(box->object().parent())->template Get<Toggle>();
      _boxes.push_back(made);
      if (auto* text = made->object().template GetBelow<Label>()) text->text(label);
      made->changed.Add(this, [this](bool on) { OnClick(on); });
    }
  }
  virtual void OnClick(bool on) = 0;
  Ref<Toggle> box;  // the others are copies of it
  std::vector<Ref<Toggle>> _boxes;
};

class ConfigComponent_RadioBox : public Boxes<ConfigElement_RadioBox> {
 protected:
  void SetUp() override {
    Boxes::SetUp();
    auto* together = object().Add<ToggleGroup>();
    for (auto& box : _boxes) box->group(together);
  }
  void OnClick(bool on) override {
    auto chosen = std::ranges::find_if(_boxes, [](auto& box) { return box->isOn(); });
    if (on) element->clickAction(static_cast<int>(chosen - _boxes.begin()));
  }
  void Show(const int& chosen) override {
    if (chosen >= 0 && static_cast<size_t>(chosen) < _boxes.size())
      _boxes[static_cast<size_t>(chosen)]->SetSilently(true);
  }
};

class ConfigComponent_RadioBox2 : public ConfigComponent_RadioBox {
 public:
  void Widgets(Template& t) override {
    ConfigComponent_RadioBox::Widgets(t);
    t(_titleLabel2, "_titleLabel2");
  }

 private:
  void SetUp() override {
    ConfigComponent_RadioBox::SetUp();
    _titleLabel2->text(element->titleLabel2);
  }
  Ref<Label> _titleLabel2;
};

class ConfigComponent_CheckBox : public Boxes<ConfigElement_CheckBox> {
  void OnClick(bool) override {
    int mask = 0;
    for (size_t i = 0; i < _boxes.size(); ++i) mask |= _boxes[i]->isOn() ? 1 << i : 0;
    element->clickAction(mask);
  }
  void Show(const int& mask) override {
    for (size_t i = 0; i < _boxes.size(); ++i) _boxes[i]->SetSilently(mask & 1 << i);
  }
};

class ConfigComponent_DropDown : public ViewOf<ConfigElement_DropDown> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_dropdown, "_dropdown");
  }

 private:
  void SetUp() override {
    _dropdown->options(element->labels);
    _dropdown->changed.Add(this, element->clickAction);
  }
  void Show(const int& index) override { _dropdown->SetSilently(index); }
  Ref<FixedDropdown_Rich> _dropdown;
};

// --- sliders

class ConfigComponent_Slider : public ViewOf<ConfigElement_Slider> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_slider, "_slider"), t(_minLabel, "_minLabel"), t(_maxLabel, "_maxLabel");
  }

 private:
  void SetUp() override {
    _minLabel->text(element->labels.at(0));
    _maxLabel->text(element->labels.at(1));
    _slider->changed.Add(this, element->clickAction);
  }
  void Show(const float& value) override { _slider->SetSilently(value); }
  Ref<Label> _minLabel, _maxLabel;
  Ref<Slider> _slider;
};

class ConfigComponent_StepSlider : public ViewOf<ConfigElement_StepSlider> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_slider, "_slider"), t(stepText, "_stepTexts");
  }

 private:
  void SetUp() override {
    size_t last = element->labels.size() - 1;
    _slider->wholeNumbers(true);
    _slider->Range(0, static_cast<float>(last));
    _slider->changed.Add(this, [this](float step) { element->clickAction(static_cast<int>(std::lround(step))); });
    for (size_t i = 0; i <= last; ++i) {
      auto* label = i ? stepText->object().Copy(stepText->object().parent())->Get<Label>() : stepText.get();
      label->text(element->labels[i]);
      label->align(!i ? TextAlign::Left : i == last ? TextAlign::Right : TextAlign::Center);  // below its step
    }
  }
  void Show(const int& step) override { _slider->SetSilently(static_cast<float>(step)); }
  Ref<Label> stepText;  // the others are copies of it
  Ref<Slider> _slider;
};

// --- texts that the player writes

class ConfigComponent_InputText : public ViewOf<ConfigElement_InputText> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_input, "_input");
  }

 private:
  void SetUp() override {
    if (_titleLabel) _titleLabel->object().active(!element->titleLabel.empty());
    _input->characterLimit(element->maxChara);
    _input->contentType(element->contentType);
    _input->placeholder(element->placeHolder);
    _input->ended.Add(this, [this](const std::string& text) { element->clickAction(text); });
  }
  void Show(const std::string& text) override { _input->SetSilently(text); }
  Ref<InputField> _input;
};
class ConfigComponent_FixedChatInput : public ConfigComponent_InputText {};

class ConfigComponent_RangeInput : public ViewOf<ConfigElement_RangeInput> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_inputMin, "_inputMin"), t(_inputMax, "_inputMax");
  }

 private:
  void SetUp() override {
    for (auto& input : {_inputMin, _inputMax}) {
      input->characterLimit(element->maxChara);
      input->contentType(element->contentType);
      bool upper = input == _inputMax;
      input->ended.Add(this, [this, upper](const std::string& text) { element->clickAction(upper, text); });
    }
  }
  void Show(const std::pair<std::string, std::string>& texts) override {
    _inputMin->SetSilently(texts.first);
    _inputMax->SetSilently(texts.second);
  }
  Ref<InputField> _inputMin, _inputMax;
};

// --- texts

template <class Element>
class TextView : public ViewOf<Element> {
 public:
  void Widgets(Template& t) override { t(_label, "_label"); }

 protected:
  void Show(const std::string& text) override { _label->text(text); }
  Ref<Label> _label;
};
using ConfigComponent_TextBlock = TextView<ConfigElement_TextBlock>;
using ConfigComponent_TextLine = TextView<ConfigElement_TextLine>;

class ConfigComponent_TitleMessage : public TextView<ConfigElement_TitleMessage> {
 public:
  void Widgets(Template& t) override { t(_titleLabel, "titleText"), t(_label, "messageText"); }
};

// --- rows within a row

class ConfigComponent_Group : public ViewOf<ConfigElement_Group> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_contentRoot, "_contentRoot");
  }

 private:
  void Show(const ConfigElements& elements) override { components.Set(_contentRoot.get(), elements); }
  Ref<SceneObject> _contentRoot;
  ConfigComponents components;
};

class ConfigComponent_List : public ViewOf<ConfigElement_List> {
 public:
  void Widgets(Template& t) override { t(_scrollRect, "_scrollRect"); }

 private:
  void Show(const ConfigElements& elements) override { components.Set(&_scrollRect->content->object(), elements); }
  Ref<ScrollView> _scrollRect;
  ConfigComponents components;
};

// --- what a key, button or axis does right now

class ConfigComponent_InputKeyTest : public ViewOf<ConfigElement_InputKeyTest> {
 public:
  void Widgets(Template& t) override {
    ViewOf::Widgets(t);
    t(_valueImage, "_valueImage"), t(_thresholdImage, "_thresholdImage");
  }
  void OnUpdate() override {
    auto* source = element->loadValue();
    if (!source) return;
    auto* axis = dynamic_cast<const InputController::InputSource_Axis*>(source);
    _valueImage->fillAmount(axis ? axis->nonThresholdedValue01() : source->value01());
    _valueImage->SetAlpha(source->isPress() ? 1 : 0.5f);
    if (!axis) return;
    auto& marker = _thresholdImage->rect();
    marker.Anchors({axis->threshold, marker.anchorMin().y}, {axis->threshold, marker.anchorMax().y});
  }

 private:
  void Show(const InputController::InputSource* const& source) override {
    _valueImage->object().active(source);
    _thresholdImage->object().active(source && source->type() == InputController::InputSourceType::Axis);
  }
  Ref<Image> _valueImage, _thresholdImage;
};

// --- each kind with its view, in the order of `ConfigType`

struct Kind {
  const char* name;
  const ComponentType& view;
};
#define VIEW(name) \
  { #name, componentType < ConfigComponent_##name> }
const Kind kinds[] = {VIEW(Space),       VIEW(Button),    VIEW(ButtonOnly),   VIEW(MultiButton),  VIEW(Toggle),
                      VIEW(RadioBox),    VIEW(RadioBox2), VIEW(CheckBox),     VIEW(Slider),       VIEW(StepSlider),
                      VIEW(InputText),   VIEW(TextBlock), VIEW(TitleMessage), VIEW(TextLine),     VIEW(RangeInput),
                      VIEW(ImageButton), VIEW(List),      VIEW(Group),        VIEW(InputKeyTest), VIEW(FixedChatInput),
                      VIEW(Line),        VIEW(DropDown)};
#undef VIEW
static_assert(hasRowForEach<ConfigType, std::size(kinds)>);

}  // namespace

ConfigComponent* ConfigComponent::Create(SceneObject* parent, const ConfigElementPtr& element) {
  auto& [name, type] = kinds[static_cast<size_t>(element->type)];
  auto* view =
      static_cast<ConfigComponent*>(BuildUI(fmt::format("UGUI/Config/ConfigComponent_{}", name), parent, type, false));
  view->SetInfo(element);
  return view;
}

void ConfigComponent::SetEditable(ConfigEditableType state) {
  if (state == editableType) return;
  bool usable = state == ConfigEditableType::Ok, shown = state != ConfigEditableType::Hide;
  if (shown) {
    auto& group = UIExtension::CanvasGroup(object());
    group.alpha(usable ? 1 : 0.5f);
    group.interactable(usable);
  }
  object().active(shown);
  editableType = state;
}

void ConfigComponents::Set(SceneObject* parent, const ConfigElements& elements) {
  for (auto& view : views) {
    if (view) Destroy(&view->object());
  }
  views.clear();
  for (auto& element : elements) views.push_back(ConfigComponent::Create(parent, element));
}

void ConfigWindow_Page::ActivePage() {
  if (!initialized()) components.Set(&_scrollRect->content->object(), pageData.elements);
}

// --- ConfigDialog

void ConfigDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(_page, "_page");
}

ConfigDialog* ConfigDialog::Create(Function<void(bool)> resultAction, ConfigPage setting,
                                   const std::string& closeButtonLabel, CanvasManager::Layer layer) {
  auto* dialog = UIUtil::CreatePanelUI<ConfigDialog>("UGUI/Config/ConfigDialog", layer);
  dialog->resultAction = std::move(resultAction);
  dialog->SetSetting(std::move(setting));
  dialog->SetBackgroundType(BackgroundType::Tint);
  dialog->button()->SetText(closeButtonLabel);
  return dialog;
}

void ConfigDialog::SetSetting(ConfigPage setting) {
  SetTitle(setting.titleLabel);
  _page->DeletePage();
  _page->SetInfo(std::move(setting));
  _page->ActivePage();
}
