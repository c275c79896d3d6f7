#include "app-frame/scenes/Bootstrapper.h"
#include "app-frame/scenes/SceneLoaderAddonBehaviour.h"
#include "engine/core/Template.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

class ScenesTest : public TestApp {};

SCENE(TestPier) {}
SCENE(TestLighthouse) {}

static const AssetOf<SceneLoader> pier("TestPier"), lighthouse("TestLighthouse"), nowhere("Nowhere");

TEST_F(ScenesTest, ALoaderBringsItsSceneInAndOut) {
  int completions = 0;
  const auto count = [&] { ++completions; };
  pier->LoadScene();
  app.Frame();
  lighthouse->LoadSceneAdditive(count);
  lighthouse->SetSceneActive();  // too early
  app.Frame();
  EXPECT_EQ(completions, 1);
  EXPECT_EQ(app.scenes.active(), pier->sceneInstance());
  lighthouse->SetSceneActive();
  EXPECT_EQ(app.scenes.active(), lighthouse->sceneInstance());

  lighthouse->UnloadScene(count);
  app.Frame();
  EXPECT_EQ(completions, 2);
  EXPECT_FALSE(lighthouse->sceneInstance());
  EXPECT_EQ(app.scenes.active(), pier->sceneInstance());

  EXPECT_THROW(nowhere->LoadScene(), SceneLoadException);
}

TEST_F(ScenesTest, AComponentTellsWhetherAnotherSceneIsThere) {
  static int loaded, unloaded;
  loaded = unloaded = 0;
  const auto tell = [](Scene& scene) {
    auto addon = scene.Add<SceneLoaderAddonBehaviour>();
    addon->sceneLoader = pier;
    addon->onSceneLoaded += [] { ++loaded; };
    addon->onSceneUnloaded += [] { ++unloaded; };
  };
  Play(tell);
  EXPECT_EQ(unloaded, 1);
  pier->LoadScene();
  app.Frame();
  app.scenes.LoadBeside("Test");
  app.Frame();
  EXPECT_EQ(loaded, 1);
}

class Lamp : public Component {};
TEMPLATE(lamp, Lamp&) {}

TEST_F(ScenesTest, SomeObjectsExistForTheWholeRun) {
  const ConfigOf<Bootstrapper> bootstrapper;
  bootstrapper->bootstrapObjects = {nullptr, lamp};
  app.Start("TestPier");
  lighthouse->LoadScene();
  app.Frame();
  const auto lamps = FindAll<Lamp>();
  ASSERT_EQ(lamps.size(), 1u);
  EXPECT_EQ(lamps[0]->object().name(), "lamp");
}

}  // namespace Zelmor
