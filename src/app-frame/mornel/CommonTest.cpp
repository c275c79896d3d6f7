#include "app-frame/mornel/ComponentSingleton.h"
#include "app-frame/mornel/RoutineRunner.h"
#include "app-frame/mornel/SceneContainer.h"
#include "engine/test/TestApp.h"

namespace Mornel {

class Harbour : public ComponentSingleton<Harbour> {};

class MornelCommonTest : public TestApp {};

TEST_F(MornelCommonTest, ASecondSingletonGivesWayToTheFirst) {
  const Ref<Harbour> first = Harbour::instance();
  Play([](Scene& scene) { scene.Add<Harbour>(); });
  EXPECT_EQ(FindAll<Harbour>(), std::vector{first});
  EXPECT_EQ(Harbour::instance(), first);
  first->object().Destroy();
  app.Frame();
  EXPECT_TRUE(Harbour::instance());
}

TEST_F(MornelCommonTest, AContainerIsFoundByItsPath) {
  Play([](Scene&) {});
  const Ref<SceneObject> idle = SceneContainer::Create("Boats/Idle", true),
                         brief = SceneContainer::GetOrCreate("Rafts/Idle");
  EXPECT_EQ(idle->parent()->name() + "/" + idle->name(), "Boats/Idle");
  EXPECT_EQ(brief->name(), "Idle");
  EXPECT_FALSE(brief->parent());
  Play([](Scene&) {});
  EXPECT_EQ(SceneContainer::Create("Boats/Idle", true), idle);
  EXPECT_FALSE(brief);
  SceneContainer::Destroy("Boats/Idle");
  EXPECT_NE(SceneContainer::GetOrCreate("Boats/Idle"), idle);
}

static Routine Count(int* frames) {
  for (;; ++*frames) co_await NextFrame();
}

TEST_F(MornelCommonTest, RoutinesNeedNoComponentAndOutliveScenes) {
  int frames = 0, others = 0;
  const RoutineHandle first = RoutineRunner::Start("Tide", Count(&frames));
  Play([](Scene&) {});
  Play([](Scene&) {});
  EXPECT_EQ(frames, 2);
  const RoutineHandle wind = RoutineRunner::Start("Wind", Count(&others));
  RoutineRunner::Start("Tide", Count(&frames), first);
  EXPECT_FALSE(first->isRunning());

  for (const auto end : {+[] { RoutineRunner::StopAll("Tide"); }, +[] { RoutineRunner::Destroy("Tide"); }}) {
    const RoutineHandle tide = RoutineRunner::Start("Tide", Count(&frames));
    end();
    EXPECT_FALSE(tide->isRunning());
    EXPECT_TRUE(wind->isRunning());
  }
  RoutineRunner::DestroyAll();
  EXPECT_FALSE(wind->isRunning());
  EXPECT_TRUE(RoutineRunner::Start("Wind", Count(&others))->isRunning());
}

}  // namespace Mornel
