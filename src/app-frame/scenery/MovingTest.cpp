#include "app-frame/scenery/Moving.h"
#include "engine/test/TestApp.h"

namespace Tandrel {

class MovingTest : public TestApp {};

TEST_F(MovingTest, NeitherWandersNorGrowsWhenShownAgainAndAgain) {
  const Ref<Scene> scene = Play([](Scene& scene) {
    scene.Add<Moving>(Moving::Way{.move = {1, 0}, .turn = 5, .swell = .1f, .seconds = 1});
  });
  const SceneObject& object = scene->root().GetBelow<Moving>()->object();
  for (int times = 0; times < 5; ++times) {
    app.Frame();
    EXPECT_NEAR(object.anchoredPosition().x, 0, .1f) << "It sets out from where it rests";
    Run(.5f);
    EXPECT_NEAR(object.anchoredPosition().x, 1, .1f);
    EXPECT_NEAR(object.localAngles().z, 5, .5f);
    Run(.5f);
    EXPECT_NEAR(object.localScale().x, 1.1f, .01f);
    object.Get<Moving>()->SetActive(false);
    object.Get<Moving>()->SetActive(true);
  }
}

}  // namespace Tandrel
