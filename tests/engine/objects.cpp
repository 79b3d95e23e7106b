namespace {

/// Writes down its steps, "name:step".
struct Recorder : Component {
  static inline std::vector<std::string> log;
  void Note(const char* step) { log.push_back(object().name() + ":" + step); }
  void OnCreated() override { Note("created"); }
  void OnEnabled() override { Note("enabled"); }
  Task OnStarted() override {
    Note("started");
    co_await NextFrame();
    Note("started later");
  }
  void OnUpdate() override { Note("update"); }
  void OnLateUpdate() override { Note("late"); }
  void OnDisabled() override { Note("disabled"); }
  void OnDestroyed() override { Note("destroyed"); }
};

struct Early : Component {
  static constexpr int order = -1;
  void OnUpdate() override { Recorder::log.push_back("early"); }
};

struct Empty : Component {};

struct engine_objects : testing::Test {
  TestLoop loop;
  engine_objects() { Recorder::log.clear(); }
  std::vector<std::string> Log() { return std::exchange(Recorder::log, {}); }
  using Lines = std::vector<std::string>;
};

TEST_F(engine_objects, StepsRunInOrder) {
  auto* parent = SceneObject::Create("parent");
  parent->Add<Recorder>();
  auto* child = SceneObject::Create("child", parent);
  child->Add<Recorder>()->enabled(false);
  child->Add<Early>();
  EXPECT_EQ(Log(), (Lines{"parent:created", "parent:enabled", "child:created", "child:enabled", "child:disabled"}));
  loop.Frame();
  EXPECT_EQ(Log(), (Lines{"parent:started", "early", "parent:update", "parent:late"}));
  parent->active(false);
  EXPECT_EQ(Log(), Lines{"parent:disabled"});
  loop.Frame();
  EXPECT_EQ(Log(), Lines{});  // the first step's task ended with the object's activity
  parent->active(true);
  child->Get<Recorder>()->enabled(true);
  loop.Frame();
  EXPECT_EQ(Log(), (Lines{"parent:enabled", "child:enabled", "child:started", "early", "parent:update", "child:update",
                          "parent:late", "child:late"}));
}

TEST_F(engine_objects, DestroyIsCompleteWhenItReturns) {
  struct AddsMore : Component {
    void OnDestroyed() override { SceneObject::Create("late child", &object())->Add<Recorder>(); }
  };
  auto* root = SceneObject::Create("root");
  auto* object = SceneObject::Create("object", root);
  Ref<Recorder> recorder = object->Add<Recorder>();
  Ref<SceneObject> child = SceneObject::Create("child", object);
  child->Add<Recorder>();
  object->Add<AddsMore>();
  Log();
  Destroy(object);
  EXPECT_EQ(Log(), (Lines{"object:disabled", "child:disabled", "object:destroyed", "late child:created",
                          "late child:enabled", "child:destroyed", "late child:disabled", "late child:destroyed"}));
  EXPECT_FALSE(recorder);
  EXPECT_FALSE(child);
  EXPECT_EQ(child.get(), nullptr);
  EXPECT_THROW(recorder->OnUpdate(), std::logic_error);
  EXPECT_TRUE(root->children().empty());
  loop.Frame();
  EXPECT_EQ(Log(), Lines{});
}

TEST_F(engine_objects, ReferencesDontSurviveReuseOfASlot) {
  Ref<SceneObject> old = SceneObject::Create("old");
  Destroy(old.get());
  loop.Frame();
  for (int i = 0; i < 10; ++i) SceneObject::Create("new");
  EXPECT_FALSE(old);
}

TEST_F(engine_objects, AFailingStepDoesntStopTheFrame) {
  struct Fails : Component {
    void OnUpdate() override { throw std::runtime_error("broken"); }
  };
  SceneObject::Create("a")->Add<Fails>();
  SceneObject::Create("b")->Add<Recorder>();
  LogCapture log;
  loop.Frame();
  EXPECT_TRUE(log.Has("broken"));
  EXPECT_EQ(Log().back(), "b:late");
}

TEST_F(engine_objects, FindByTypeNameAndPath) {
  struct Interface {
    virtual ~Interface() = default;
  };
  struct Both : Recorder, Interface {};
  auto* root = SceneObject::Create("root");
  auto* hidden = SceneObject::Create("hidden", root);
  auto* leaf = SceneObject::Create("leaf", hidden);
  auto* both = leaf->Add<Both>();
  hidden->active(false);
  EXPECT_EQ(root->Find("hidden/leaf"), leaf);
  EXPECT_EQ(root->Find("leaf"), nullptr);
  EXPECT_EQ(root->FindBelow("leaf"), leaf);
  EXPECT_EQ(root->GetBelow<Interface>(), nullptr);
  EXPECT_EQ(root->GetBelow<Interface>(Inactive::Include), both);
  EXPECT_EQ(leaf->GetAbove<Recorder>(), both);
  Ref<Interface> reference = both;
  EXPECT_EQ(leaf->GetOrAdd<Recorder>(), both);
  Destroy(leaf);
  EXPECT_FALSE(reference);
}

TEST_F(engine_objects, ReparentingKeepsTheWorldPlaceWhenAsked) {
  auto* a = SceneObject::Create("a");
  a->localPosition({1, 2, 3});
  a->localRotation(Quaternion::Euler(0, 90, 0));
  a->localScale({2, 2, 2});
  auto* b = SceneObject::Create("b");
  b->localPosition({5, 0, 0});
  b->parent(a, SceneObject::Keep::WorldPlace);
  EXPECT_LT(Distance(b->position(), {5, 0, 0}), 1e-4f);
  EXPECT_LT(Distance(b->localScale(), {0.5f, 0.5f, 0.5f}), 1e-4f);
  a->localPosition({2, 2, 3});  // the cached place below follows
  EXPECT_LT(Distance(b->position(), {6, 0, 0}), 1e-4f);
  a->parent(b);  // refused: it would hang below itself
  EXPECT_EQ(a->parent(), nullptr);
}

TEST_F(engine_objects, ScenesReplaceAndAdd) {
  Lines events;
  Scenes::Register("first", [] { SceneObject::Create("one"); });
  Scenes::Register("second", [] { SceneObject::Create("two"); });
  auto listening = Scenes::unloaded.Listen([&](const std::string& name) { events.push_back(name); });
  SceneObject::Create("hub")->SurviveScenes();
  Scenes::Load("first");
  loop.Frame();
  Scenes::LoadAdditive("second");
  loop.Frame();
  EXPECT_TRUE(SceneObject::FindAnywhere("one") && SceneObject::FindAnywhere("two"));
  Scenes::Load("second");
  loop.Frame();
  EXPECT_FALSE(SceneObject::FindAnywhere("one"));
  EXPECT_TRUE(SceneObject::FindAnywhere("hub") && SceneObject::FindAnywhere("two"));
  EXPECT_EQ(events, (Lines{"first", "second"}));
  EXPECT_EQ(Scenes::current(), "second");
}

TEST_F(engine_objects, EventsFollowTheirOwners) {
  Event<int> event;
  Lines calls;
  auto* first = SceneObject::Create("first")->Add<Empty>();
  Ref<Empty> second = SceneObject::Create("second")->Add<Empty>();
  event.Add(first, [&](int value) {
    calls.push_back(fmt::format("first {}", value));
    Destroy(second.get());
    event.Add(first, [&](int) { calls.push_back("added"); });
  });
  event.Add(second, [&](int) { calls.push_back("second"); });
  event(1);
  EXPECT_EQ(calls, Lines{"first 1"});
  {
    auto listening = event.Listen([&](int) { calls.push_back("listener"); });
    event(2);
  }
  event(3);
  EXPECT_EQ(calls, (Lines{"first 1", "first 2", "added", "listener", "first 3", "added", "added"}));
}

}  // namespace
