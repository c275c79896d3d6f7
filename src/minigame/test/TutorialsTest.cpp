#include <random>

#include "engine/core/Scene.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"

namespace Tandrel {

class TutorialsTest : public MinigameTest {};

TEST_F(TutorialsTest, EachGivesWayToItsGameWhenAChildOnlyTaps) {
  std::mt19937 random(1);
  const auto between = [&](float low, float high) {
    return std::uniform_real_distribution(low, high)(random);
  };
  int tutorials = 0;
  for (const Engine::SceneEntry& scene : Engine::SceneEntry::all()) {
    Play(scene.name);
    const Ref<Minigame> opened = FindAny<Minigame>();
    if (!opened || !opened->info->hasOnBoarding) continue;
    SCOPED_TRACE(scene.name);
    Enter(WithTutorial);
    ++tutorials;
    const auto hasEnded = [&] { return game->flow->onBoardingEnd->isCurrent(); };
    for (int taps = 0; taps < 400 && !hasEnded(); ++taps) {
      Finger::Tap(View::Current().centre + Vec2{between(-8, 8), between(-5, 3.5f)});  // below the HUD
      for (int frames = 0; frames < 10; ++frames) app.Frame(.1f);
    }
    EXPECT_TRUE(hasEnded());
    EXPECT_FALSE(FindAny<MinigameHandUI>() && IsHandShown());
  }
  EXPECT_GT(tutorials, 20);
}

}  // namespace Tandrel
