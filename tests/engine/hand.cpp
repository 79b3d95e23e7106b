#include "engine/Hand.h"

#include "engine/Toolkit.h"

namespace {

struct engine_hand : testing::Test {
  TestLoop loop;
  Hand hand{[this] { loop.Frame(); }};
  Canvas* canvas = Canvas::Create("Screen");

  Button* AddButton(const char* text, Vector2 place, SceneObject* parent = nullptr) {
    auto* object = SceneObject::Create("button", parent ? parent : &canvas->object());
    RectTransform::Of(*object).Pin({0.5f, 0.5f}, {300, 100}, place);
    auto* button = object->Add<Button>();
    auto* label = SceneObject::Create("words", object)->Add<Label>();
    label->rect().Fill();
    label->text(text);
    return button;
  }
  std::string Refused(const char* what) {
    hand.patience = 0.3;
    try {
      hand.Tap(what);
    } catch (const Hand::Stuck& stuck) {
      return stuck.what();
    }
    return "";
  }
};

TEST_F(engine_hand, PressesOnlyWhatAPersonCouldPress) {
  int clicks = 0;
  Button* start = AddButton("<b>Start</b>", {});
  start->clicked.Add(canvas, [&] { ++clicks; });
  hand.Tap("Start");
  hand.byMouse = true;
  hand.Tap("Start");
  EXPECT_EQ(clicks, 2);

  auto* ring = SceneObject::Create("ring", &canvas->object())->Add<Image>();
  EXPECT_EQ(Refused("Start"), "\"Start\" can't be pressed: it is covered by ring");
  ring->raycastTarget = false;
  start->interactable(false);
  EXPECT_EQ(Refused("Start"), "\"Start\" can't be pressed: it is greyed out");
  start->object().active(false);
  EXPECT_EQ(Refused("Start"), "\"Start\" can't be pressed: it isn't on the screen");
  AddButton("Start", {5000, 0});
  EXPECT_EQ(Refused("Start"), "\"Start\" can't be pressed: it is outside the screen");
  EXPECT_EQ(clicks, 2);
}

TEST_F(engine_hand, PullsAListUntilAnEntryCanBeReached) {
  auto* list = SceneObject::Create("list", &canvas->object());
  RectTransform::Of(*list).Pin({0.5f, 0.5f}, {400, 500});
  list->Add<RectMask>();
  auto* view = list->Add<ScrollView>();
  auto* content = SceneObject::Create("content", list);
  RectTransform::Of(*content).Pin({0.5f, 1}, {400, 3000});
  view->content = content->rect();
  std::string pressed;
  for (int i = 0; i < 30; ++i) {
    std::string name = fmt::format("Entry {}.", i);
    Button* entry = AddButton(name.c_str(), {0, 1450.f - 100 * i}, content);
    entry->clicked.Add(canvas, [&pressed, name] { pressed = name; });
  }
  hand.Tap("Entry 27.");
  EXPECT_EQ(pressed, "Entry 27.");
  hand.Tap("Entry 2.");
  EXPECT_EQ(pressed, "Entry 2.");
}

TEST_F(engine_hand, WritesOverWhatStandsInAField) {
  auto* field = SceneObject::Create("name", &canvas->object())->Add<InputField>();
  field->rect().size({400, 80});
  field->text("Traveller");
  hand.Type("name", "Mira");
  EXPECT_EQ(field->text(), "Mira");
}

}  // namespace
