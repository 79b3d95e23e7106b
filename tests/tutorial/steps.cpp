#include <gtest/gtest.h>

#include "engine/Loop.h"
#include "tutorial/TutorialState.h"

namespace {

struct tutorial_steps : testing::Test {
  TestLoop loop;
  std::string told;
  bool done = false;

  TutorialStatePtr Tell(char word) {
    return std::make_shared<ActionState>([this, word] { told += word; });
  }
  TutorialStatePtr Hint() {
    return std::make_shared<ObjectState>([] { return SceneObject::Create("Hint"); });
  }
  TutorialStatePtr UntilDone() {
    return std::make_shared<WaitUntilState>([this] { return done; });
  }
};

TEST_F(tutorial_steps, AHintStaysUntilThePlayerHasDoneWhatItSays) {
  SequentialState lesson({Tell('a'), std::make_shared<ParallelState>(Steps(Hint(), UntilDone())), Tell('b')});
  lesson.OnStart();
  lesson.OnUpdate();
  loop.Frame();
  EXPECT_EQ(told, "a");
  EXPECT_TRUE(SceneObject::FindAnywhere("Hint"));
  done = true;
  lesson.OnUpdate();
  loop.Frame();
  EXPECT_EQ(told, "ab");
  EXPECT_TRUE(lesson.isFinish());
  EXPECT_FALSE(SceneObject::FindAnywhere("Hint"));
}

TEST_F(tutorial_steps, ALessonThatIsLeftTakesItsHintsAway) {
  SequentialState lesson({std::make_shared<ParallelState>(Steps(Hint(), UntilDone())), Tell('b')});
  lesson.OnStart();
  lesson.OnUpdate();
  lesson.OnFinally();
  loop.Frame();
  EXPECT_FALSE(SceneObject::FindAnywhere("Hint"));
  EXPECT_EQ(told, "");
}

}  // namespace
