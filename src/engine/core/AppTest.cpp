#include "engine/core/App.h"
#include "engine/core/Asset.h"

#include "engine/core/Time.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Collider.h"
#include "engine/test/TestApp.h"

namespace Engine {

static std::string heard;
static std::string Heard() { return std::exchange(heard, ""); }

/// Writes down everything that a frame brings it.
class Witness : public Component, public IPointerHandler {
 public:
  Ref<SceneObject> leaving, leavingLast;

  Routine Wait() {
    co_await NextFrame();
    heard += "routine ";
  }
  Routine WaitForTheEnd() {
    co_await EndOfFrame();
    heard += "end ";
    leavingLast->Destroy();
  }

 private:
  void OnCreate() override { heard += "created "; }
  void OnFirstFrame() override { heard += "first "; }
  void OnPointerDown(Pointer&) override { heard += "finger "; }
  void OnPhysicsStep() override { heard += "step "; }
  void OnTriggerEnter(Collider&) override { heard += "contact "; }
  void OnFrame() override {
    heard += "frame ";
    if (leaving) leaving->Destroy();
  }
  void OnLateFrame() override { heard += "late "; }
  void OnDestroyed() override { heard += "gone "; }
};

/// Tells only that it comes and goes.
struct Passer : Component {
  void OnCreate() override { heard += "(created "; }
  void OnFirstFrame() override { heard += "(first "; }
  void OnDestroyed() override { heard += "gone) "; }
};

class AppTest : public TestApp {};

static Task<> Work() {
  co_await NextFrame();
  heard += "task ";
}

TEST_F(AppTest, AFrameGoesInOneOrder) {
  const Ref<Scene> scene = Play([](Scene& scene) {
    auto witness = scene.Add<Witness>();
    witness->Attach<BoxCollider>(Vec2{1, 1});
    for (int i = 0; i < 2; ++i) scene.Add<Passer>();
  });
  const Ref<Witness> witness = scene->root().GetBelow<Witness>();
  const auto passers = scene->root().GetAllBelow<Passer>();
  witness->leaving = passers[0]->object();
  witness->leavingLast = passers[1]->object();
  scene->Add<BoxCollider>(Vec2{1, 1})->isTrigger = true;
  witness->StartRoutine(witness->Wait());
  witness->StartRoutine(witness->WaitForTheEnd());
  witness->After(0, [=] {
    heard += "tween ";
    witness->Add<Passer>();
  });
  Work();
  const SceneEntry beside("Beside", [](Scene& scene) { scene.Add<Passer>(); });
  app.scenes.LoadBeside("Beside");
  Pointers::Current().Press(0, View::Current().ToScreen({}));
  Heard();
  app.Frame(Time::fixedDelta, [] { heard += "drawn "; });
  EXPECT_EQ(Heard(),
            "(created (first finger step contact frame routine task tween (created (first late gone) drawn "
            "end gone) ");
}

TEST_F(AppTest, NoSceneComesBesideOneThatHasBeenLeftMeanwhile) {
  Play([](Scene&) {});
  app.scenes.Load("Test");
  const SceneOperationHandle beside = app.scenes.LoadBeside("Test");
  beside->onCompleted += [] { ADD_FAILURE(); };
  app.Frame();
  EXPECT_TRUE(beside->isDone);
  EXPECT_EQ(app.scenes.loaded().size(), 1);
}

TEST(NamesDeathTest, WhatIsDefinedTwiceStopsTheProgram) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto twice = [](auto define) { define(), define(); };
  EXPECT_DEATH(twice([] { SceneEntry("Results", [](Scene&) {}); }), "Two scenes are called Results");
  EXPECT_DEATH(twice([] { AssetOf<Asset>("Lives", [](Asset&) {}); }), "defined as \"Lives\"");
}

}  // namespace Engine
