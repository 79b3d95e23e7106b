namespace {

using Lines = std::vector<std::string>;

struct Host : Component {};

/// Something that must be given back however a task ends.
struct Held {
  Lines& log;
  std::string name;
  ~Held() { log.push_back("released " + name); }
};

struct engine_tasks : testing::Test {
  TestLoop loop;
  Lines log;
  Host* host = SceneObject::Create("host")->Add<Host>();
};

TEST_F(engine_tasks, WaitsLastAsLongAsTheySay) {
  bool open = false;
  Ref<SceneObject> dialog = SceneObject::Create("dialog");
  host->StartTask([=, this, &open]() -> Task {
    log.push_back("at once");
    co_await Until([] { return true; });
    log.push_back("still at once");
    co_await NextFrame();
    log.push_back(fmt::format("frame {}", frameClock.frame));
    co_await Until([&] { return open; });
    log.push_back(fmt::format("frame {}", frameClock.frame));
    co_await Gone(dialog);
    log.push_back("gone");
    frameClock.scale = 0.5f;
    co_await GameSeconds(0.5);
    log.push_back(fmt::format("{:.1f} s", frameClock.realTime));
    co_await Seconds(0.5);
    log.push_back(fmt::format("{:.1f} s", frameClock.realTime));
    co_await EndOfFrame();
    log.push_back("end of frame");
  });
  EXPECT_EQ(log, (Lines{"at once", "still at once"}));
  loop.Frame(0.125);
  loop.Frame(0.125);
  open = true;
  loop.Frame(0.125);
  Destroy(dialog.get());
  for (int i = 0; i < 20; ++i) loop.Frame(0.125);
  EXPECT_EQ(log, (Lines{"at once", "still at once", "frame 1", "frame 3", "gone", "1.5 s", "2.0 s", "end of frame"}));
}

TEST_F(engine_tasks, StoppedTasksGiveEverythingBackInnermostFirst) {
  struct Work {
    static Task Inner(Lines* log) {
      Held held{*log, "inner"};
      co_await Seconds(100);
      log->push_back("never");
    }
    static Task Outer(Lines* log) {
      Held held{*log, "outer"};
      co_await Inner(log);
    }
  };
  auto stopped = host->StartTask(Work::Outer(&log));
  stopped.Stop();
  EXPECT_EQ(log, (Lines{"released inner", "released outer"}));
  log.clear();
  host->StartTask(Work::Outer(&log));
  host->object().active(false);
  EXPECT_EQ(log, (Lines{"released inner", "released outer"}));
  host->object().active(true);
  log.clear();
  host->StartTask(Work::Outer(&log));
  Destroy(&host->object());
  EXPECT_EQ(log, (Lines{"released inner", "released outer"}));
}

TEST_F(engine_tasks, ARunningTaskThatClosesItsOwnerFinishesItsStatement) {
  host->StartTask([this]() -> Task {
    Held held{log, "held"};
    co_await NextFrame();
    Destroy(&host->object());
    log.push_back("statement after");
    co_await Until([] { return true; });
    log.push_back("never");
  });
  loop.Frame();
  EXPECT_EQ(log, (Lines{"statement after", "released held"}));
}

TEST_F(engine_tasks, HandlesGiveResultsAndEmptyValuesOfStoppedTasks) {
  auto answer = host->StartTask([]() -> TaskOf<std::string> {
    co_await Seconds(1);
    co_return "answer";
  });
  auto stopped = host->StartTask([]() -> TaskOf<std::string> {
    co_await Seconds(1000);
    co_return "never";
  });
  host->StartTask([=, this]() -> Task {
    log.push_back(co_await answer);
    log.push_back(fmt::format("frame {}", frameClock.frame));
    log.push_back("<" + co_await stopped + ">");
  });
  loop.Frame(0.5);
  loop.Frame(0.5);
  EXPECT_EQ(log, (Lines{"answer", "frame 2"}));
  stopped.Stop();
  loop.Frame();
  EXPECT_EQ(log.back(), "<>");
}

TEST_F(engine_tasks, ErrorsReachTheAwaiterOrTheLog) {
  struct Work {
    static TaskOf<int> Fails() {
      co_await NextFrame();
      throw std::runtime_error("broken");
    }
  };
  host->StartTask([this]() -> Task {
    try {
      co_await Work::Fails();
    } catch (const std::exception& e) {
      log.push_back(e.what());
    }
    co_await Work::Fails();
  });
  LogCapture lines;
  loop.Frame();
  EXPECT_EQ(log, Lines{"broken"});
  EXPECT_TRUE(lines.lines.empty());
  loop.Frame();
  EXPECT_TRUE(lines.Has("broken"));
}

TEST_F(engine_tasks, ALongLoopOfTasksThatDontWaitKeepsTheStackFlat) {
  struct Work {
    static TaskOf<int> One() { co_return 1; }
  };
  int sum = 0;
  host->StartTask([&]() -> Task {
    for (int i = 0; i < 100'000; ++i) sum += co_await Work::One();
  });
  EXPECT_EQ(sum, 100'000);
}

}  // namespace
