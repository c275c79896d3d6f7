#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Button.h"
#include "minigame/ui/actors/MinigameGuide.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigame/ui/tutorial/TutorialPointerController.h"
#include "minigame/ui/tutorial/TutorialSpotlightController.h"

namespace Tandrel {

class TutorialTest : public TestApp {
 protected:
  TutorialTest() {
    hands->Show();
    spotlights->Show();
    Run(1);
  }

  static testing::AssertionResult IsAt(const Component& thing, Vec2 place, float tolerance = .01f) {
    const Vec2 at = thing.object().position().xy();
    if (!thing.isActiveAndEnabled()) return testing::AssertionFailure() << "it's hidden";
    return testing::AssertionResult(Length(at - place) < tolerance) << "it's at " << at.x << ", " << at.y;
  }

  const Ref<Scene> scene = Play([](Scene& scene) { scene.Add<MinigameBehaviour>(); });
  const Ref<MinigameHandUI> hands = scene->Add<MinigameHandUI>();
  const Ref<MinigameSpotlightUI> spotlights = scene->Add<MinigameSpotlightUI>();
  const Ref<Screen> screen = scene->Add<Screen>();
  const Ref<SceneObject> fish = scene->At({-4, 1}).Add("Fish"), boat = scene->At({4, 1}).Add("Boat");
};

TEST_F(TutorialTest, HandAndSpotlightFindAButtonOnAnyScreenAndLetTheFingerThrough) {
  View::Resize({1440, 1080});
  scene->At({30, 5}).Add<Camera>()->size = 8;
  const auto button = screen->At(BottomRight).Add<IconButton>("slap");
  int clicks = 0;
  button->onClicked += [&] { ++clicks; };

  hands->hand().StartPoint(button, 1.5f);
  spotlights->Point(0, button);
  Run(1.4f);
  EXPECT_TRUE(IsAt(hands->hand(), Finger::On(*button)));
  EXPECT_TRUE(IsAt(*spotlights->spotlights()[0], Finger::On(*button)));
  EXPECT_GT(spotlights->spotlights()[0]->size.x, button->size().x);
  Finger::Tap(*button);
  EXPECT_EQ(clicks, 1);
  Run(.2f);
  EXPECT_FALSE(hands->hand().isActiveAndEnabled());
}

TEST_F(TutorialTest, TheyFindAThingInDepthAsLargeAsItIsSeen) {
  const auto camera = scene->At({20, 0, 0}).Add<PerspectiveCamera>();
  camera->object().angles({0, 90, 0});
  fish->position({20 + 2 * camera->focalLength(), 2, -6});
  fish->angles({0, 90, 0});
  fish->bounds = Rect::Around({}, {4, 2});
  hands->hand().StartFollow(fish);
  spotlights->StartFollow(0, fish);
  Run(.1f);
  EXPECT_TRUE(IsAt(hands->hand(), {3, 1}));
  EXPECT_TRUE(IsAt(*spotlights->spotlights()[0], {3, 1}));
  EXPECT_NEAR(spotlights->spotlights()[0]->object().right().x, 1, 1e-3);
  EXPECT_LT(Length(Mark(fish).size() - Vec2(200, 100)), .1f);
}

TEST_F(TutorialTest, TheyFollowUntilTheThingGoesOrTheScreenHides) {
  const auto camera = scene->Add<Camera>();
  hands->handOffset = {0, -50};
  hands->hand(2).StartFollow(hands->WithOffset(fish));
  spotlights->StartFollow(2, fish);
  fish->position({3, 2});
  camera->object().position({1, 0});
  app.Frame();
  fish->Destroy();
  Run(.1f);
  EXPECT_TRUE(IsAt(hands->hand(2), {3, 1.5f}));
  EXPECT_TRUE(IsAt(*spotlights->spotlights().at(2), {3, 2}));
  EXPECT_FALSE(hands->hand(1).isActiveAndEnabled());

  for (MinigameUI* each : std::initializer_list<MinigameUI*>{&*hands, &*spotlights}) {
    each->Hide();
    each->Show();
  }
  Run(.1f);
  EXPECT_FALSE(hands->hand(2).isActiveAndEnabled());
  EXPECT_FALSE(spotlights->spotlights()[2]->isActiveAndEnabled());

  hands->DespawnAll();
  spotlights->DespawnAll();
  hands->hand().Point(boat);
  spotlights->Point(0, boat);
  Run(.1f);
  EXPECT_EQ(scene->root().GetAllBelow<HandUI>().size(), 1u);
  EXPECT_EQ(scene->root().GetAllBelow<Hole>().size(), 1u);
}

TEST_F(TutorialTest, ADragIsShownSoManyTimesUnlessItIsStopped) {
  HandUI& hand = hands->hand();
  int completions = 0;
  hand.StartMove(fish, boat, 3, 2, [&] { ++completions; });
  Run(1);
  EXPECT_TRUE(IsAt(hand, {0, 1}, .3f));
  EXPECT_EQ(hand.opacity(), 1);
  boat->position({4, -3});
  Run(.99f);
  EXPECT_LT(hand.opacity(), .2f) << "It isn't seen on its way back";
  Run(3.91f);
  EXPECT_TRUE(IsAt(hand, {4, -3}, .1f));
  EXPECT_EQ(completions, 0);
  Run(1);
  EXPECT_TRUE(IsAt(hand, {-4, 1}));
  EXPECT_EQ(completions, 1);

  hand.StartMove(fish, boat, 3, 2, [&] { ++completions; });
  Run(1);
  hands->PauseAll();
  Run(10);
  EXPECT_TRUE(IsAt(hand, {0, -1}, .3f));
  hand.Stop();
  Run(10);
  EXPECT_FALSE(hand.isActiveAndEnabled());
  EXPECT_EQ(completions, 1);
}

TEST_F(TutorialTest, TheGuideGivesEachLegItsShareOfTheTime) {
  const auto guide = scene->Add<MinigameGuide>();
  TutorialHandController& hand = *guide->helperHand;
  hand.movementEasing = EaseType::Linear;
  app.Frame();
  EXPECT_FALSE(hand.isActiveAndEnabled());

  guide->StartDrag({{0, 0}, {1, 0}, {1, 3}}, 2.f, false);
  Run(.5f);
  EXPECT_TRUE(IsAt(hand, {1, 0}, .1f));
  Run(.75f);
  EXPECT_TRUE(IsAt(hand, {1, 1.5f}, .1f));
  Run(1.5f);
  EXPECT_FALSE(hand.isPlaying());

  guide->StartDrag({{2, 2}, {2, 2}});
  EXPECT_TRUE(IsAt(hand, {2, 2}));
  guide->StartPointTarget(fish, 1);
  Time::scale(0);
  Run(2);
  Time::scale(1);
  for (int frame = 1; frame < 50; ++frame) app.Frame();
  EXPECT_TRUE(IsAt(hand, {-4, 1}));
  Run(.04f);
  EXPECT_FALSE(hand.isActiveAndEnabled());
}

TEST_F(TutorialTest, PointersBobOnceAndAreGivenBack) {
  const auto pointers = screen->At(Centre).Add<TutorialPointerController>();
  pointers->pointingDuration = 1;
  pointers->pauseBetweenLoopDuration = .5f;
  pointers->pointingOffset = {0, -100};
  int givenBack = 0;
  pointers->onDespawnPointer += [&] { ++givenBack; };

  pointers->Point({fish, boat}, false);
  Run(1);
  EXPECT_TRUE(IsAt(*pointers->GetAllBelow<Image>().at(1), {4, 1}, .05f));
  Run(1.3f);
  EXPECT_TRUE(IsAt(*pointers->GetAllBelow<Image>().at(0), {-4, 0}));
  Run(.4f);
  EXPECT_FALSE(pointers->isPlaying());
  EXPECT_EQ(givenBack, 2);
  EXPECT_FALSE(pointers->GetBelow<Image>());
}

TEST_F(TutorialTest, SpotlightsThatAreClosedWhileTheyOpenStayClosed) {
  const auto openings = screen->Fill().Add<TutorialSpotlightController>();
  int completions = 0;
  const Ref<Hole> single = openings->Show(Mark::OnCanvas({}), {100, 50});
  openings->ShowAll({fish, boat}, {200, 200});
  Run(.2f);
  openings->Hide([&] { ++completions; });
  Run(.4f);
  EXPECT_TRUE(openings->isPlaying());
  Run(.2f);
  EXPECT_FALSE(openings->isPlaying());
  EXPECT_EQ(completions, 2);
  for (const Ref<Hole>& hole : openings->GetAllBelow<Hole>()) {
    EXPECT_EQ(hole->size, (hole == single ? Vec2{100, 50} : Vec2()));
  }
}

}  // namespace Tandrel
