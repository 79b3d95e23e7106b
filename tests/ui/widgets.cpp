#include "engine/Shapes.h"
#include "ui/framework/Dropdowns.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/TouchWidgets.h"
#include "ui/framework/UIUtil.h"

namespace {

using Lines = std::vector<std::string>;

struct ui_widgets : testing::Test {
  TestLoop loop;
  Canvas* canvas = Canvas::Create("canvas");
  Lines log;
  ui_widgets() {
    Input::Reset();
    EventSystem::current();
  }
  ~ui_widgets() override { Input::Reset(); }

  template <class T>
  T* Make(Vector2 size = {200, 100}, Vector2 place = {}) {
    T* widget = shapes::Child(&canvas->object(), "widget")->Add<T>();
    widget->object().rect()->Pin({0.5f, 0.5f}, size, place);
    return widget;
  }
  Event<>::Handler Note(const char* text) {
    return [this, text] { log.push_back(text); };
  }
  static Vector2 Middle(Component* widget) {
    RectTransform& rect = *widget->object().rect();
    return rect.ToScreen(rect.area().center());
  }
  void Press(Component* widget) {
    Input::script.MoveMouse(Middle(widget));
    Input::script.Press(Key::Mouse0);
    loop.Frame();
  }
  void Release() {
    Input::script.Release(Key::Mouse0);
    loop.Frame();
  }
};

TEST_F(ui_widgets, ALongPressIsNoTap) {
  auto* button = Make<LongPressButton>();
  button->onClick.Add(button, Note("click"));
  button->onLongPressEnable.Add(button, Note("enabled"));
  button->onLongPressed.Add(button, Note("pressed"));
  Press(button);
  Release();
  EXPECT_EQ(log, Lines{"click"});
  Press(button);
  loop.Run(0.6);
  Release();
  EXPECT_EQ(log, (Lines{"click", "enabled", "pressed", "click"}));
}

TEST_F(ui_widgets, ARepeatButtonClicksWhileItIsHeld) {
  auto* button = Make<RepeatButton>();
  button->clicked.Add(button, Note("click"));
  Press(button);
  Release();
  EXPECT_EQ(log.size(), 1u);
  EXPECT_TRUE(button->wasTap());
  Press(button);
  loop.Run(0.75);
  Release();
  EXPECT_EQ(log.size(), 4u);
  EXPECT_FALSE(button->wasTap());
}

TEST_F(ui_widgets, TapsThatComeTooFastAreSwallowed) {
  auto *one = Make<Button>(), *other = Make<Button>({200, 100}, {0, 300});
  one->clicked.Add(one, Note("one"));
  other->clicked.Add(other, Note("other"));
  loop.Run(1);
  Press(one);
  Release();
  Press(other);
  Release();
  EXPECT_EQ(log, Lines{"one"});
  loop.Run(0.2);
  Press(other);
  Release();
  EXPECT_EQ(log, (Lines{"one", "other"}));
  auto* next = Make<Button>({200, 100}, {0, 300});  // comes up under the finger
  next->clicked.Add(next, Note("next"));
  for (double pause : {0.15, 0.3}) {
    loop.Run(pause);
    Press(next);
    Release();
  }
  EXPECT_EQ(log, (Lines{"one", "other", "next"})) << "the second half of a double tap isn't meant for it";
}

TEST_F(ui_widgets, AControlShrinksUnderTheFingerAndInAListAfterTheClick) {
  auto* button = Make<Button>();
  auto shown = [&](double after) { return loop.Run(after), button->rect().shownScale(); };
  Press(button);
  EXPECT_FLOAT_EQ(shown(0.3), 0.9f);
  Release();
  EXPECT_FLOAT_EQ(shown(0.3), 1);
  auto* view = Make<ScrollView>();
  button->object().parent(&view->object());
  Press(button);
  EXPECT_FLOAT_EQ(shown(0.3), 1);
  Release();
  EXPECT_LT(shown(0.05), 1);
  EXPECT_FLOAT_EQ(shown(0.5), 1);
}

TEST_F(ui_widgets, AnIconIsDraggedInOneDirectionAndScrollsInTheOther) {
  auto* view = Make<ScrollView>({400, 200});
  view->content = shapes::Child(&view->object(), "content")->rect();
  view->content->Pin({0.5f, 1}, {400, 1000});
  auto* icon = shapes::Child(&view->content->object(), "icon")->Add<DraggableItemDetailsIcon>();
  icon->object().Add<Image>()->color(colors::white);
  icon->object().rect()->Pin({0.5f, 1}, {100, 100}, {0, -50});
  icon->onDrag = [this](Vector2, DraggableItemDetailsIcon*) { log.push_back("drag"); };
  auto drag = [&](Vector2 way) {
    Vector2 start = Middle(icon);
    Press(icon);
    for (int i = 1; i <= 4; ++i) {
      Input::script.MoveMouse(start + way * static_cast<float>(i) / 4.f);
      loop.Frame();
    }
    Release();
  };
  drag({60, 10});
  EXPECT_FALSE(log.empty());
  EXPECT_FLOAT_EQ(view->normalizedPosition().y, 1);
  log.clear();
  drag({10, 80});
  EXPECT_TRUE(log.empty());
  EXPECT_LT(view->normalizedPosition().y, 1);
}

TEST_F(ui_widgets, AGridMapPlacesChildrenInTheirCells) {
  auto* grid = Make<GridMapLayoutGroup>({420, 210});
  grid->cellCount({4, 2});
  grid->spacing({20, 10});
  auto* child = shapes::Child(&grid->object(), "child")->Add<GridMapLayoutElement>();
  child->position({3, 1});
  canvas->LayOut();
  EXPECT_EQ(child->rect().size(), (Vector2{90, 100}));
  Vector3 corner = grid->object().ToLocal(child->rect().worldCorners()[1]);
  EXPECT_NEAR(corner.x + 210, 330, 0.01);
  EXPECT_NEAR(105 - corner.y, 110, 0.01);
}

TEST_F(ui_widgets, AReusedListMakesNothingNew) {
  auto* dropdown = Make<ReuseDropdown>();
  dropdown->options({"a", "b", "c"});
  std::set<SceneObject*> before;
  auto all = [&] {
    std::set<SceneObject*> objects;
    canvas->object().Walk([&](SceneObject& object) { return objects.insert(&object), true; });
    return objects;
  };
  dropdown->Open();
  dropdown->Close();
  before = all();
  dropdown->Open();
  EXPECT_EQ(all(), before);
  auto* row = dropdown->rect().canvas()->object().FindBelow("b");
  ASSERT_TRUE(row);
  row->Get<Toggle>()->isOn(true);
  EXPECT_EQ(dropdown->value(), 1);
  EXPECT_FALSE(dropdown->open());
}

TEST_F(ui_widgets, SpritesComeAtOnceOrWhenTheirPackHasCome) {
  using Type = SpritePackManager::AtlasType;
  auto& packs = *SpritePackManager::instance();
  EXPECT_TRUE(packs.GetSprite(Type::Common, "coin"));
  EXPECT_FALSE(packs.GetSprite(Type::Common, "nothing of the kind"));
  EXPECT_FALSE(packs.GetSprite(Type::ItemIcon, "nothing of the kind"));
  auto* owner = Make<Image>();
  auto* gone = Make<Image>();
  int answers = 0;
  packs.RequestSprite(
      owner, [&](auto) { ++answers; }, Type::ItemIcon, "sword");
  packs.RequestSprite(
      gone, [&](auto) { answers += 100; }, Type::ItemIcon, "sword");
  Destroy(&gone->object());
  packs.StartTask([&]() -> Task {
    co_await packs.LoadSpritePack({Type::ItemIcon, Type::SkillIcon});
    log.push_back("loaded");
  });
  EXPECT_TRUE(loop.RunUntil([&] { return !log.empty(); }, 60));
  EXPECT_EQ(answers, 1);
}

}  // namespace
