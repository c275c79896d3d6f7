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
  Routine StopInCondition(std::string kept) {
    co_await Until([this, kept] {
      handle->Stop();
      heard += kept;
      return true;
    });
    heard += "never";
  }
  Routine FailInCondition() {
    co_await Until([] { return Ref<Runner>()->heard.empty(); });
    heard += "never";
  }
  Routine End() {
    co_await EndOfFrame();
    heard += "1";
    co_await EndOfFrame();
    heard += "2";
  }
  Routine Ask(Task<std::string> task) { heard += co_await task; }
  void ListenTo(Event<>& event, std::function<void()> handler) { Listen(event, handler); }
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
  runner->StartRoutine(runner->FailInCondition());
  EXPECT_EQ(Heard(1), "");
  EXPECT_EQ(TakeErrors(), 2);
  runner->handle = runner->StartRoutine(runner->StopInCondition("a text that no small buffer holds"));
  EXPECT_EQ(Heard(1), "a text that no small buffer holds");
  runner->StartRoutine(runner->SwitchOff());
  EXPECT_EQ(Heard(2), "a long text that no small buffer holds");
}

static Task<std::string> Greet(std::string name, Task<std::string> greeting) {
  std::string told = co_await greeting + ", " + name;
  co_await Seconds(1);
  if (name.empty()) throw InvalidOperationError("nobody to greet");
  co_return told;
}

static Task<> Call(std::function<void()> callback) {
  co_await NextFrame();
  callback();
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

TEST_F(RoutineTest, WhatRunsOnAnObjectEndsWithIt) {
  const struct {
    const char* way;
    void (*end)(Runner&);
    const char* expected;
  } cases[] = {
      {"switched off", [](Runner& runner) { runner.SetActive(false); }, "task "},
      {"destroyed", [](Runner& runner) { runner.object().Destroy(); }, "event routine task tween "},
      {"with its scene", [](Runner&) { App::Current().scenes.Load("Test"); }, "event task "},
  };
  for (const auto& [way, end, expected] : cases) {
    std::string heard;
    Event<> event;
    const auto say = [&](const char* text) { return [&heard, text] { heard += text; }; };
    runner = app.scenes.active()->Add<Runner>();
    runner->ListenTo(event, say("event "));
    runner->After(NextFrame(), say("routine "));
    runner->After(0, say("tween "));
    Call(say("task "));
    end(*runner);
    event();
    Run(.1f);
    event();
    EXPECT_EQ(heard, expected) << way;
  }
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

TEST_F(RoutineTest, AnEndlessTweenKeepsItsPaceForDays) {
  float share = 0;
  runner->Animate({.seconds = 10, .step = [&](float now) { share = now; }, .repeats = -1});
  Run(.1f);
  const float week = 7 * 24 * 60 * 60;
  app.tweens.Step(week, week);
  const float before = share;
  Run(1);
  EXPECT_NEAR(share - before, .1f, .001f);
}

}  // namespace Engine
