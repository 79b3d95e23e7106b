#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Template.h"
#include "engine/Tween.h"
#include "engine/Window.h"

namespace {

/// A screen as screens of the client are: it names its widgets, and nothing else says how it looks.
struct OfferScreen : Component {
  Ref<Label> _titleText, _itemText, _lowestOfferText, _emptyText;
  Ref<Image> _itemIcon;
  Ref<InputField> _priceInput;
  Ref<Slider> _amountSlider;
  Ref<Dropdown> _daysOnOfferDropdown;
  Ref<Toggle> _hideMyNameToggle;
  Ref<Button> _offerButton, _cancelButton, _backButton;

  void Widgets(Template& t) override {
    t(_titleText, "_titleText", Title);
    t(_backButton, "_backButton");
    t(_itemIcon, "_itemIcon");
    t(_itemText, "_itemText"), t(_lowestOfferText, "_lowestOfferText"), t(_emptyText, "_emptyText");
    t(_priceInput, "_priceInput");
    t(_amountSlider, "_amountSlider");
    t(_daysOnOfferDropdown, "_daysOnOfferDropdown");
    t(_hideMyNameToggle, "_hideMyNameToggle");
    t(_offerButton, "_offerButton"), t(_cancelButton, "_cancelButton", Cancel);
  }
  void OnCreated() override {
    _titleText->text("Offer for sale");
    _itemIcon->look("bow-violet");
    _itemText->text("Duskwillow Bow"), _lowestOfferText->text("18,400");
    _priceInput->text("17,900");
    _amountSlider->Range(1, 5), _amountSlider->wholeNumbers(true), _amountSlider->value(3);
    _daysOnOfferDropdown->options({"1 day", "3 days", "7 days"}), _daysOnOfferDropdown->value(1);
    _hideMyNameToggle->isOn(true);
  }
};

/// Every widget in every state.
struct GalleryScreen : Component {
  Ref<Label> _titleText, _richText, _lightPaperText, _outlinedText, _longText;
  Ref<Toggle> _onToggle, _offToggle, _disabledToggle, _checkToggle, _tabToggle, _chosenTabToggle, _chosenRowToggle;
  Ref<Slider> _slider, _disabledSlider;
  Ref<InputField> _nameInput, _placeholderInput, _passwordInput, _disabledInput;
  Ref<Dropdown> _dropdown;
  std::array<Ref<Button>, 8> _buttons;
  int clicks = 0;

  void Widgets(Template& t) override {
    t(_titleText, "_titleText", Title);
    t(_richText, "_richText"), t(_lightPaperText, "_lightPaperText"), t(_outlinedText, "_outlinedText");
    t(_longText, "_longText");
    t(_nameInput, "_nameInput"), t(_placeholderInput, "_placeholderInput"), t(_passwordInput, "_passwordInput");
    t(_disabledInput, "_disabledInput"), t(_slider, "_slider"), t(_disabledSlider, "_disabledSlider");
    t(_dropdown, "_dropdown"), t(_onToggle, "_onToggle"), t(_offToggle, "_offToggle");
    t(_disabledToggle, "_disabledToggle"), t(_checkToggle, "_checkToggle"), t(_tabToggle, "_tabToggle");
    t(_chosenTabToggle, "_chosenTabToggle"), t(_chosenRowToggle, "_chosenRowToggle");
    t.list(_buttons, "_buttons");
  }
  void OnCreated() override {
    _titleText->text("Gallery");
    _richText->text(
        "Plain, <b>bold</b>, <i>italic</i>, <color=#ffd36b>lamp</color>, <size=60%>small</size>, <b>日本語</b> ไทย "
        "Кнопка");
    _lightPaperText->text("<color=red>red</color> <color=#008000ff>green</color> <color=#2020c0>blue</color>");
    _outlinedText->text("Outlined"), _outlinedText->outline(4), _outlinedText->color(colors::green);
    _longText->text(
        "A text that is much too long for its row becomes smaller first, and then it goes on in a second line below");
    _nameInput->text("Mirela");
    _placeholderInput->placeholder("Write here");
    _passwordInput->text("secret"), _passwordInput->contentType(InputField::Content::Password);
    _disabledInput->text("Off"), _disabledInput->interactable(false);
    _slider->value(0.6f), _disabledSlider->value(0.3f), _disabledSlider->interactable(false);
    _dropdown->options({"First", "Second", "Third"});
    _onToggle->isOn(true);
    _disabledToggle->isOn(true), _disabledToggle->interactable(false);
    _checkToggle->look("check"), _checkToggle->isOn(true);
    _tabToggle->look("tab");
    _chosenTabToggle->look("tab"), _chosenTabToggle->isOn(true);
    _chosenRowToggle->look("row"), _chosenRowToggle->isOn(true);
    const char* names[] = {"Normal", "Pressed", "Disabled", "Main", "Danger", "Focus", "With pad", "Main off"};
    for (int i = 0; i < 8; ++i) {
      _buttons[i]->look(i == 3 || i == 7 ? "btn-go" : i == 4 ? "btn-no" : "btn");
      _buttons[i]->object().GetBelow<Label>(Inactive::Include)->text(names[i]);
      _buttons[i]->clicked.Add(this, [this] { ++clicks; });
    }
    _buttons[2]->interactable(false), _buttons[7]->interactable(false);
    _buttons[6]->padLetter("X");
  }
};

class engine_toolkit : public testing::Test {
 protected:
  engine_toolkit() {
    Input::Reset();
    if (Window::isOpen()) Window::Resize(1280, 720);
  }
  void Picture(const std::string& name, int width = 1280, int height = 720, int notch = 0) {
    Window::Open({.width = width, .height = height, .offscreen = true, .notch = notch});
    loop.Frame();
    loop.Frame();
    std::filesystem::create_directories("build/pictures");
    Window::Read().Save("build/pictures/" + name + ".png");
  }
  TestLoop loop;
  Canvas* canvas = Canvas::Create("Canvas");
};

TEST_F(engine_toolkit, A_screen_needs_nothing_but_its_declaration) {
  auto* area = SceneObject::Create("Layer", &canvas->object());
  area->Add<SafeArea>();
  CreatePanelUI<OfferScreen>("Test/Offer", area);
  Picture("plain-screen");
  Picture("plain-screen-wide", 2400, 1080, 66);
}

TEST_F(engine_toolkit, Every_widget_in_every_state) {
  auto* area = SceneObject::Create("Layer", &canvas->object());
  area->Add<SafeArea>();
  auto* gallery = CreatePanelUI<GalleryScreen>("Test/Gallery", area);
  loop.Frame();
  Input::script.Touch(1, gallery->_buttons[1]->rect().ToScreen());
  loop.Frame();
  gallery->_buttons[5]->Select();
  EventSystem::keysInUse(true);
  Picture("gallery");
  gallery->object().GetBelow<ScrollView>()->normalizedPosition({0, 0});
  gallery->_dropdown->Open();
  Picture("gallery-scrolled");
  Input::script.Lift(1);
  Picture("gallery-wide", 2400, 1080, 66);
}

TEST_F(engine_toolkit, Clicks_drags_typed_texts_and_pads_change_a_screen) {
  auto* gallery = CreatePanelUI<GalleryScreen>("Test/Gallery", &canvas->object());
  EventSystem::current();
  auto& hand = Input::script;
  auto tap = [&](Vector2 place) {
    hand.Touch(1, place);
    loop.Frame();
    hand.Lift(1);
    loop.Frame();
  };
  auto press = [&](Key key) {
    hand.Press(key);
    loop.Frame();
    hand.Release(key);
    loop.Frame();
  };
  loop.Frame();
  tap(gallery->_buttons[3]->rect().ToScreen());
  EXPECT_EQ(gallery->clicks, 1);
  tap(gallery->_buttons[2]->rect().ToScreen());  // off
  EXPECT_EQ(gallery->clicks, 1);

  auto* rows = gallery->_nameInput->object().GetAbove<ScrollView>();
  Vector2 start = rows->rect().ToScreen();
  hand.Touch(1, start);
  loop.Frame();
  for (int i = 1; i <= 10; ++i) hand.Touch(1, start + Vector2{0, i * 10.f}), loop.Frame();
  EXPECT_NEAR(rows->content->anchoredPosition().y, 120, 1);  // 100 pixels, the first 20 of which were none yet
  hand.Lift(1);
  loop.Frame();
  EXPECT_EQ(gallery->clicks, 1);
  rows->Show(gallery->_slider->rect());
  Rect track = gallery->_slider->rect().area();
  tap(gallery->_slider->rect().ToScreen({track.right() - 5, track.center().y}));
  EXPECT_EQ(gallery->_slider->value(), 1);

  rows->Show(gallery->_nameInput->rect());
  tap(gallery->_nameInput->rect().ToScreen());
  EXPECT_TRUE(gallery->_nameInput->editing());
  press(Key::End);
  hand.Type("おn");
  loop.Frame();
  press(Key::Backspace);
  press(Key::Return);
  EXPECT_EQ(gallery->_nameInput->text(), "Mirelaお");
  EXPECT_FALSE(gallery->_nameInput->editing());

  int pad = hand.ConnectPad("Pad");
  auto button = [&](int which) {
    hand.PadButton(pad, which, true);
    loop.Frame();
    hand.PadButton(pad, which, false);
    loop.Frame();
  };
  gallery->_buttons[4]->Select();
  button(Pad::DpadDown);
  EXPECT_EQ(EventSystem::current().selected(), &gallery->_buttons[5]->object());
  button(Pad::South);
  EXPECT_EQ(gallery->clicks, 2);
}

}  // namespace
