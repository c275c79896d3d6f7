#include "engine/test/TestApp.h"

namespace Engine {

class Runner : public Component {
 public:
  std::string heard;
  RoutineHandle handle;

  Routine Tell(std::string text, int times) {
    for (int i = 0; i < times; ++i) {
      heard += text + std::to_string(i) + " ";
      co_await Seconds(1);
    }
  }
  Routine Nested() {
    co_await Tell("a long text that no small buffer holds, ", 2);
    std::string word = "until ";
    co_await Until([this] { return heard == "x"; });
    heard += word;
    handle->Stop();
    heard += "stopped";
    co_await NextFrame();
    heard += "never";
  }
  Routine SwitchOff() {
    std::string kept = "a long text that no small buffer holds";
    co_await NextFrame();
    SetActive(false);
    heard += kept;
    co_await NextFrame();
    heard += "never";
  }
  Routine Fail() {
    co_await NextFrame();
    Ref<Runner>()->heard = "nobody";
  }
  Routine End() {
    co_await EndOfFrame();
    heard += "1";
    co_await EndOfFrame();
    heard += "2";
  }
  Routine Ask(Task<std::string> task) { heard += co_await task; }
};

class RoutineTest : public TestApp {
 protected:
  std::string Heard(float seconds) {
    runner->heard.clear();
    for (; seconds > 0; seconds -= .5f) app.Frame(.5f);
    return runner->heard;
  }

  Ref<Runner> runner = Play([](Scene& scene) { scene.Add<Runner>(); })->root().GetBelow<Runner>();
};

TEST_F(RoutineTest, WaitsNestsStopsAndFails) {
  runner->handle = runner->StartRoutine(runner->Nested());
  EXPECT_TRUE(Heard(3).ends_with("holds, 1 "));
  EXPECT_EQ(Heard(1), "");
  runner->heard += "x";
  app.Frame();
  EXPECT_EQ(runner->heard, "xuntil stopped");
  runner->StartRoutine(runner->End());
  EXPECT_EQ(Heard(.5f), "1");
  EXPECT_EQ(Heard(.5f), "2");

  runner->StartRoutine(runner->Fail());
  app.Frame();
  EXPECT_EQ(TakeErrors(), 1);
  runner->StartRoutine(runner->SwitchOff());
  EXPECT_EQ(Heard(2), "a long text that no small buffer holds");
}

static Task<std::string> Greet(std::string name, Task<std::string> greeting) {
  std::string told = co_await greeting + ", " + name;
  co_await Seconds(1);
  if (name.empty()) throw InvalidOperationError("nobody to greet");
  co_return told;
}

TEST_F(RoutineTest, TasksGoOnWhenTheirSceneHasGone) {
  const TaskSource<std::string> source;
  const Task<std::string> greeting = Greet("a name that no small buffer holds", source.task());
  Greet("", source.task());
  runner->StartRoutine(runner->Ask(source.task()));
  source.End("Hello");
  EXPECT_FALSE(greeting.isDone());
  EXPECT_EQ(Heard(.5f), "Hello");
  app.scenes.Load("Test");
  Run(2);
  EXPECT_EQ(greeting.Result(), "Hello, a name that no small buffer holds");
  EXPECT_EQ(TakeErrors(), 1);  // the one that failed and that nobody asked
}

TEST_F(RoutineTest, TweensEndWhereTheyStandWithTheirObject) {
  std::string heard;
  runner->After(0, [&] { heard += "soon "; });
  const TweenId there = runner->Animate({.seconds = 1,
                                         .step = [&](float t) { heard += t < 1 ? "." : "!"; },
                                         .onComplete = [&] { heard += "end "; }});
  EXPECT_EQ(heard, "");
  app.Frame(.5f);
  EXPECT_EQ(std::exchange(heard, ""), "soon .");
  app.tweens.Pause(there);
  app.Frame(5);
  app.tweens.Resume(there);
  app.Frame(.5f);
  EXPECT_EQ(std::exchange(heard, ""), "!end ");

  runner->After(1, [&] { heard += "never"; });
  app.tweens.Cancel(runner->After(1, [&] { heard += "at once"; }), true);
  runner->SetActive(false);
  runner->SetActive(true);
  Run(2);
  EXPECT_EQ(heard, "at once");
}

}  // namespace Engine
