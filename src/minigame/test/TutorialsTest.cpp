#include <random>

#include "engine/core/Scene.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/input/LollipopUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"

namespace Tandrel {

class TutorialsTest : public MinigameTest {};

TEST_F(TutorialsTest, EachGivesWayToItsGameAndThatToItsStoryWhenAChildOnlyTaps) {
  std::mt19937 random(1);
  const auto between = [&](float low, float high) {
    return std::uniform_real_distribution(low, high)(random);
  };
  const auto tapUntil = [&](const std::function<bool()>& condition) {
    for (int taps = 0; taps < 400 && !condition(); ++taps) {
      Finger::Tap(View::Current().centre + Vec2{between(-8, 8), between(-5, 3.5f)});  // below the HUD
      for (int frames = 0; frames < 10; ++frames) app.Frame(.1f);
    }
    return condition();
  };
  int tutorials = 0;
  for (const Engine::SceneEntry& scene : Engine::SceneEntry::all()) {
    Play(scene.name);
    const Ref<Minigame> opened = FindAny<Minigame>();
    if (!opened || !opened->info->hasOnBoarding) continue;
    SCOPED_TRACE(scene.name);
    Enter(WithTutorial);
    ++tutorials;
    EXPECT_TRUE(tapUntil([&] { return !game->flow->onBoardingStart->isOnStack(); }));
    EXPECT_FALSE(FindAny<MinigameHandUI>() && IsHandShown());
    EXPECT_FALSE(FindAny<MinigameSpotlightUI>() && FindAny<MinigameSpotlightUI>()->isShown());
    for (const Ref<LollipopUI>& ring : FindAll<LollipopUI>())
      EXPECT_LT(ring->object().anchoredPosition().y, -1000) << "A ring is left that the hand has moved";
    if (game->info->type == MinigameType::Minigame) continue;
    PassScreens();
    EXPECT_TRUE(tapUntil([this] { return isOver(); })) << "No clock ends a narrated game";
  }
  EXPECT_GT(tutorials, 20);
}

TEST_F(TutorialsTest, AHandShowsTheGestureAgainToAChildWhoHasHeardTheHelp) {
  for (const std::string scene :
       {"RoomTidy", "LumaglyphBuilder", "LetterQuest", "LetterPaintball", "Fishing"}) {
    Open(scene);
    ASSERT_TRUE(RunUntil([this] { return game->flow->helpScreen->isCurrent(); }, 60)) << scene;
    EXPECT_FALSE(IsHandShown()) << scene;
    Run(1);
    Press("yes");
    EXPECT_TRUE(RunUntil([this] { return !game->flow->helpScreen->isCurrent() && IsHandShown(); })) << scene;
  }
}

}  // namespace Tandrel
