#include "engine/core/Template.h"
#include "engine/test/TestApp.h"
#include "foundation/Names.h"

namespace Mornel {

class Buoy : public Component {};
TEMPLATE(buoy, Buoy&) {}

class ProxySceneTest : public TestApp {};

TEST_F(ProxySceneTest, NewObjectsAlwaysHaveAPlaceToGo) {
  static const SceneEntry quay("Quay", [](Scene&) {});
  app.Start("Quay");
  const auto proxy = [this] { return app.scenes.Find("ProxySceneSingleton"); };
  EXPECT_TRUE(proxy());
  app.scenes.Load("Quay");
  app.Frame();
  EXPECT_TRUE(proxy());
  EXPECT_EQ(app.scenes.active(), app.scenes.Find("Quay"));

  app.scenes.Unload(app.scenes.Find("Quay"));
  app.Frame();
  EXPECT_EQ(Copy(buoy)->scene().name(), "ProxySceneSingleton");
  app.scenes.LoadBeside("Quay");
  app.Frame();
  EXPECT_EQ(app.scenes.active(), app.scenes.Find("Quay"));
}

}  // namespace Mornel
