#include "app/devtools/LessonLauncher.h"

#include "engine/test/TestApp.h"
#include "progress/LessonPosition.h"

namespace Tandrel {

using LessonLauncherTest = TestApp;

TEST_F(LessonLauncherTest, StartsTheLessonAtTheStepOfAScene) {
  Play("LessonPlayTest");
  Run(1);
  const auto launcher = FindAny<LessonGameScenePlayTest>();
  EXPECT_THROW(launcher->Prewarm("Nowhere"), ArgumentError);
  const auto [scene, sequence] = launcher->configs.at(launcher->configs.size() - 1);
  launcher->Prewarm(scene);
  for (int seconds = 0; seconds < 30 && !app.scenes.Find(scene); ++seconds) Run(1);
  EXPECT_TRUE(app.scenes.Find(scene)) << scene;
  EXPECT_EQ(LessonPosition::stepIndex->value(), sequence.step - 1);
  EXPECT_FALSE(launcher);
}

}  // namespace Tandrel
