#include "engine/core/MoveTowards.h"
#include "engine/core/Random.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics.h"
#include "engine/test/Finger.h"
#include "foundation/collections/ListExtensions.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/runners-builders/island-hop/VadodErorodudeControllers.h"
#include "progress/CurriculumSources.h"
#include "progress/SessionData.h"

namespace Tandrel::VadodErorodude {

class IslandHopTest : public MinigameTest {
 protected:
  VadodErorodudeGameLogic& logic() const { return the<VadodErorodudeGameLogic>(); }
  VadodErorodudeNavigationUI& navigation() const { return the<VadodErorodudeNavigationUI>(); }
  const std::vector<Ref<Island>>& islands() const { return logic().archipelago()->activeIslands(); }
  Vec2 shipPlace() const { return logic().ship->object().position().xy(); }
  Vec2 middle() const { return logic().archipelago()->object().position().xy(); }
  static Vec2 PortOf(const Ref<Island>& island) { return island->port->object().position().xy(); }

  /// Closes the prompts that come, until the child may draw. False once the game is over.
  bool WaitForHelm() {
    const bool hasCome = RunUntil([&] {
      if (isOver() || game->flow->onBoardingEnd->isCurrent()) return true;
      if (game->flow->roundPrompt->isCurrent()) game->flow->roundPrompt->PopUntilRemoved();
      return navigation().isShown() && !logic().ship->isMoving();
    });
    EXPECT_TRUE(hasCome);
    Run(1.5f);
    return hasCome && !isOver() && navigation().isShown();
  }

  void Draw(const std::vector<Vec2>& way, std::optional<Vec2> from = {}) {
    Vec2 place = from.value_or(shipPlace());
    Finger finger;
    finger.Press(place);
    for (const Vec2 next : way) {
      while (place != next) finger.MoveTo(place = MoveTowards(place, next, .4f).xy());
    }
    finger.Release();
    Run(.2f);
  }
  void Sail() {
    Finger::Tap(*navigation().sailButton);
    EXPECT_TRUE(RunUntil([&] { return isOver() || !logic().ship->isMoving(); }));
    Run(.1f);
  }

  /// Along the channel, with a swerve from each rock, and no further than the screen shows.
  void SailTowards(Vec2 goal) {
    const float end = std::min(goal.x, View::Current().area().max.x - 1),
                step = end > shipPlace().x ? .5f : -.5f;
    std::vector<Vec2> way;
    for (float x = shipPlace().x + 2 * step; (end - x) / step > 2; x += step) way.push_back({x, 0});
    if (end == goal.x) {
      way.push_back(goal);
    } else {  // between two archipelagos, where no port is
      std::erase_if(way, [&](Vec2 point) { return point.x > logic().archipelago()->checkpoint().x; });
    }
    for (const Ref<Obstacle>& rock : FindAll<Obstacle>()) {
      const Vec2 place = rock->object().position().xy();
      for (Vec2& point : way) {
        const bool isNear = rock->isActiveAndEnabled() && std::abs(point.x - place.x) < 1.6f && point != goal;
        if (isNear && std::abs(place.y) == 1) point.y = -.4f * place.y;
      }
    }
    Draw(way);
    Sail();
  }

  /// Answers how many bumps there were on the way.
  int Visit(Ref<Island> island) {
    int bumps = 0;
    bool hasDocked = false;
    const Subscription docking = logic().ship->onShipDocked.Add([&] { hasDocked = true; });
    for (int leg = 0; leg < 8 && !hasDocked && WaitForHelm(); ++leg) {
      if (leg == 0 && Length(shipPlace() - PortOf(island)) < 2.5f) {  // it must leave the port to dock again
        const Vec2 checkpoint = logic().archipelago()->checkpoint();
        Draw({{shipPlace().x, 0}, checkpoint, checkpoint + Vec2(0, 3), checkpoint});
        Sail();
        continue;
      }
      SailTowards(PortOf(island));
      if (!the<PostObstacleHitUI>().isShown()) continue;
      ++bumps;
      Run(1 + Random::Range(0.f, 1.f));
      Press("Sail on");
      Run(Random::Range(0.f, 6.f));
    }
    docking->Remove();
    EXPECT_TRUE(hasDocked || isOver() || game->timer->isCompleted());
    Run(3);
    return bumps;
  }
};

TEST_F(IslandHopTest, AHandShowsTheWayToAChildWhoHasHeardTheHelp) {
  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  EXPECT_FALSE(the<RoutePointer>().isMoving());
  ASSERT_TRUE(RunUntil([&] { return game->flow->helpScreen->isCurrent(); }));
  Run(1);
  Press("yes");
  ASSERT_TRUE(RunUntil([&] { return game->flow->roundPrompt->isCurrent(); }));
  ASSERT_TRUE(WaitForHelm());
  EXPECT_TRUE(the<RoutePointer>().isMoving());
}

TEST_F(IslandHopTest, TheTutorialLeadsToTwoIslandsAndRepeatsItselfForAChildWhoWaits) {
  Open("VadodErorodude", WithTutorial);
  ASSERT_TRUE(RunUntil([] { return IsSaid("vadod.introduction.1"); }));
  Run(.1f);
  EXPECT_TRUE(game->flow->roundPrompt->isCurrent()) << "It speaks of a word that can't be seen";
  game->flow->roundPrompt->PopUntilRemoved();
  Run(.1f);
  EXPECT_FALSE(IsSaid("vadod.introduction.1")) << "The word has gone";
  ASSERT_TRUE(WaitForHelm());
  EXPECT_TRUE(IsHandShown());
  ASSERT_TRUE(RunUntil([] { return !IsSaid("vadod.draw.1"); }));
  EXPECT_TRUE(RunUntil([] { return IsSaid("vadod.draw.1"); }));
  ASSERT_TRUE(RunUntil([] { return !IsSaid("vadod.draw.1"); }));
  Run(.2f);
  Press("speaker");
  EXPECT_TRUE(RunUntil([&] { return game->flow->roundPrompt->isCurrent(); }, 1));
  Visit(islands()[1]);
  Visit(islands()[0]);
  ASSERT_TRUE(WaitForHelm());
  EXPECT_EQ(middle().x, Archipelago::size.x);
  Visit(islands()[0]);
  ASSERT_TRUE(WaitForTutorialEnd());

  game->flow->onBoardingEnd->Next();
  Run(1);
  ASSERT_TRUE(WaitForHelm());
  Visit(islands()[0]);
  EXPECT_EQ(Finish().totalCorrectCount, 1);
}

TEST_F(IslandHopTest, AmongRocksTheTutorialLeadsAroundThemAndGoesOnAfterABump) {
  OpenAt("VadodErorodude", MinigameComplexity::Tricky, WithTutorial);
  ASSERT_TRUE(WaitForHelm());
  const std::vector<Ref<Obstacle>> rocks = logic().archipelago()->GetAllBelow<Obstacle>();
  for (int frame = 0; frame < 8 * 60; ++frame) {
    app.Frame();
    const Vec2 hand = the<RoutePointer>().object().position().xy();
    for (const Ref<Obstacle>& rock : rocks) {
      if (rock->isActiveAndEnabled()) EXPECT_GT(Length(rock->object().position().xy() - hand), .6f);
    }
  }
  const Vec2 rock = rocks[0]->object().position().xy();
  Draw({{rock.x - 1.5f, 0}, rock});
  Sail();
  Run(1);
  Press("Sail on");
  EXPECT_TRUE(RunUntil(IsHandShown, 40));
}

TEST_F(IslandHopTest, TheHandReachesItsGoalOnASlowTabletToo) {
  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  RoutePointer& hand = the<RoutePointer>();
  const Vec3 start = logic().ship->object().position();
  for (int i = 0; i < 6; ++i) {
    const Ref<SceneObject> goal = game->At(start + Vec3(4 + .07f * float(i), 0)).Add("Goal");
    hand.StartMoving(goal);
    float furthest = start.x;
    for (int frame = 0; frame < 20; ++frame) {
      app.Frame(.1f);
      furthest = std::max(furthest, hand.object().position().x);
    }
    hand.StopMoving();
    EXPECT_NEAR(furthest, goal->position().x, .16f);
  }
}

TEST_F(IslandHopTest, ReadingPaysInVadodErorodude) {
  const auto secondFromLeft = [&] {
    std::vector<Ref<Island>> inOrder = islands();
    std::ranges::sort(inOrder, {}, [](const Ref<Island>& island) { return PortOf(island).x; });
    return inOrder.at(1);
  };
  ExpectThatReadingPays("VadodErorodude",
                        {.reader = [&] { Visit(islands()[0]); },
                         .stubborn = [&] { Visit(secondFromLeft()); },
                         .guesser = [&] { Visit(RandomItem(islands())); },
                         .follower = [&] { Visit(islands()[the<RoutePointer>().isMoving() ? 0 : 1]); },
                         .waitForTurn = [&] { return WaitForHelm(); }});
}

TEST_F(IslandHopTest, EveryPortCanBeReachedAtEveryLevel) {
  constexpr int obstaclesAt[] = {0, 3, 4};  // rocks, and then a whale too
  for (int seed = 0; seed < 50; ++seed) {
    SCOPED_TRACE(seed);
    Random::Seed(seed);
    const int level = seed % 3;
    OpenAt("VadodErorodude", level);
    game->timer->SetActive(false);
    the<MinigameAdaptiveness>().adaptiveness(seed % 2);
    for (int round = 0; round < 5; ++round) {
      ASSERT_TRUE(WaitForHelm());
      ASSERT_NEAR(middle().x, round * Archipelago::size.x, .01f);
      const auto obstacles = logic().archipelago()->GetAllBelow<Obstacle>();
      const auto isThere = [](const Ref<Obstacle>& obstacle) { return obstacle->isActiveAndEnabled(); };
      ASSERT_EQ(std::ranges::count_if(obstacles, isThere), obstaclesAt[level]);
      int bumps = round < 2 ? Visit(islands()[1 + seed % (islands().size() - 1)]) : 0;
      bumps += Visit(islands()[0]);
      if (level == 0) ASSERT_EQ(bumps, 0);
    }
  }
}

TEST_F(IslandHopTest, TheSailButtonHidesNeitherTheShipNorAnIslandWithoutItsPointer) {
  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  const Vec2 button = Finger::On(*navigation().sailButton);
  Draw({{button.x, 0}, {button.x, -5}});
  Sail();
  Run(2);
  Draw({{shipPlace().x, 0}});
  EXPECT_TRUE(logic().routeManager->TryPeekNextPoint()) << "The ship can't be drawn away";

  EXPECT_FALSE(navigation().targetPointer->isShown() || navigation().shipPointer->isShown());
  islands()[0]->object().position(button);
  app.Frame();
  EXPECT_TRUE(navigation().targetPointer->isShown());
}

TEST_F(IslandHopTest, OnlyAnIslandThatWasMeantIsAnAnswer) {
  for (int seed = 0; seed < 12; ++seed) {
    SCOPED_TRACE(seed);
    Random::Seed(seed);
    View::Resize(seed % 2 == 0 ? Vec2{1920, 1080} : Vec2{2400, 1080});
    Open("VadodErorodude");
    logic().onErrorEvent += [] { ADD_FAILURE() << "The child meant no island"; };
    ASSERT_TRUE(WaitForHelm());
    Visit(islands()[0]);
    ASSERT_TRUE(WaitForHelm());
    const Ref<OffScreenPointer> arrow = navigation().targetPointer;
    ASSERT_TRUE(arrow->isShown());
    for (int leg = 0; leg < 4 && arrow->isShown(); ++leg) {
      Draw({Finger::On(*arrow)});
      Sail();
      ASSERT_TRUE(WaitForHelm());
    }
    EXPECT_FALSE(arrow->isShown());
    EXPECT_GT(shipPlace().x, logic().archipelago()->checkpoint().x - 1.1f) << "a button may hide an island";
    Draw({PortOf(islands()[0])});  // straight on, whatever shore is in the way
    Sail();
    EXPECT_TRUE(RunUntil([&] { return game->flow->roundEnd->isOnStack() || !navigation().isShown(); }, 1));
  }
}

TEST_F(IslandHopTest, ARoutePassesLandGoesOnFromItsEndAndIsReplacedFromTheShip) {
  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  RouteManager& route = *logic().routeManager;
  const Vec2 start = shipPlace(), island = islands()[0]->object().position().xy();
  Draw({start + Vec2(.9f, 0)});
  EXPECT_TRUE(route.routePoints().empty());

  Draw({start + Vec2(2.5f, 0)});
  Draw({start + Vec2(5, 0)}, start + Vec2(2.5f, 0));
  EXPECT_EQ(route.routePoints().size(), 4u);

  Finger finger;
  finger.Press(start);
  finger.MoveTo(island + Vec2(-2.5f, 0));
  finger.MoveTo(island);
  finger.MoveTo(island + Vec2(2.5f, 0));
  const std::vector<Vec2> points = route.routePoints();
  ASSERT_GE(points.size(), 3u);
  for (size_t i = 1; i < points.size(); ++i)
    EXPECT_FALSE(Physics::LineCast(points[i - 1], points[i], LayersNamed({landLayer})));
  finger.MoveTo(island);
  finger.Release();
  Run(.2f);
  EXPECT_EQ(route.routePoints().back(), PortOf(islands()[0]));
}

TEST_F(IslandHopTest, FingersThatRestBounceOrNeverLetGoChangeNothing) {
  for (const Tutorial tutorial : {WithoutTutorial, WithTutorial}) {
    Open("VadodErorodude", tutorial);
    int right = 0;
    logic().onCorrectEvent += [&] { ++right; };
    ASSERT_TRUE(WaitForHelm());
    Finger resting(1), drawing(2);
    resting.Press(shipPlace());
    drawing.Press(shipPlace());
    drawing.MoveTo(shipPlace() + Vec2(2, 0));
    drawing.MoveTo(islands()[0]->object().position().xy());
    resting.MoveTo(shipPlace() + Vec2(0, 1.5f));
    EXPECT_TRUE(RunUntil([&] { return game->flow->helpScreen->isOnStack() || IsSaid("vadod.sail.1"); }));
    game->flow->helpScreen->PopUntilRemoved();
    Run(1);  // the word is said again
    ASSERT_TRUE(WaitForHelm());

    const Vec2 sail = Finger::On(*navigation().sailButton);
    for (int tap = 0; tap < 2; ++tap) {
      Finger::Tap(sail);
      Run(.2f);
    }
    EXPECT_TRUE(RunUntil([&] { return right == 1; }));
    resting.Release();
    drawing.Release();
  }

  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  const Vec2 island = islands()[1]->object().position().xy();
  Draw({island});
  Finger::Tap(island);
  EXPECT_FALSE(the<MinigameVisualPromptUI>().isShown());

  Finger light;
  light.Press(shipPlace());
  light.MoveTo(island);
  Pointers::Current().Release(0, View::Current().ToScreen(island));
  Run(.05f);
  light.Press(island);
  light.MoveTo(PortOf(islands()[0]));
  light.Release();
  Run(.2f);
  EXPECT_FALSE(the<MinigameVisualPromptUI>().isShown());
  EXPECT_LT(Length(logic().routeManager->routePoints().back() - PortOf(islands()[0])), .01f);
}

TEST_F(IslandHopTest, NothingCanBeDrawnBehindAScreen) {
  const auto draws = [&] {
    Draw({shipPlace() + Vec2(4, 0)});
    return logic().routeManager->TryPeekNextPoint().has_value();
  };
  Play("VadodErorodude");
  game = FindAny<Minigame>();
  ASSERT_TRUE(RunUntil([&] { return game->flow->titleScreen->isCurrent(); }));
  EXPECT_FALSE(draws());

  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  game->flow->gamePause->Push();
  Run(1);
  EXPECT_FALSE(draws());
  game->flow->gamePause->PopUntilRemoved();
  Run(1);
  EXPECT_TRUE(draws());
  logic().routeManager->ClearRoute();
  game->flow->gameEnd->Set();
  Run(.1f);
  EXPECT_FALSE(draws());

  Open("VadodErorodude", WithTutorial);
  ASSERT_TRUE(WaitForHelm());
  EXPECT_TRUE(draws());
  Finger::Tap(*navigation().sailButton);
  the<MinigameInputStruggleDetector>().onNoProgress();
  ASSERT_TRUE(WaitForTutorialEnd());
  EXPECT_FALSE(navigation().isShown() || logic().ship->isMoving());
  EXPECT_FALSE(draws());
  game->flow->onBoardingEnd->Next();
  Run(1);
  ASSERT_TRUE(WaitForHelm());
  Visit(islands()[0]);
  EXPECT_EQ(Finish().totalCorrectCount, 1);
}

TEST_F(IslandHopTest, PressingAPointerMovesTheViewThere) {
  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  Visit(islands()[0]);
  ASSERT_TRUE(WaitForHelm());
  Press("desert-island");
  Run(2);
  EXPECT_NEAR(View::Current().centre.x, islands()[0]->object().position().x, .1f);
  Press("sailboat");
  Run(2);
  EXPECT_NEAR(View::Current().centre.x, shipPlace().x, .1f);
}

TEST_F(IslandHopTest, OnlyAShipThatTheChildStopsInAPortHasDocked) {
  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  int dockings = 0;
  logic().ship->onShipDocked += [&] { ++dockings; };
  const Vec2 port = PortOf(islands()[1]);
  Draw({{port.x - 2, port.y}, {port.x + 3, port.y * .5f}});
  Finger::Tap(*navigation().sailButton);
  ASSERT_TRUE(RunUntil([&] { return shipPlace().x > port.x - 1; }));

  game->flow->roundPrompt->Push();
  Run(1);
  EXPECT_FALSE(logic().ship->isMoving());
  game->flow->roundPrompt->PopUntilRemoved();
  Run(.05f);
  EXPECT_TRUE(logic().ship->isMoving());
  EXPECT_EQ(dockings, 0);
  navigation().stopButton->Click();
  Run(1);
  EXPECT_EQ(dockings, 1);
}

TEST_F(IslandHopTest, ABumpIsNoMistakeTheSecondShowsTheWayAndAnIslandShowsItsWord) {
  do {
    OpenAt("VadodErorodude", MinigameComplexity::Tricky);
    ASSERT_TRUE(WaitForHelm());
  } while (islands()[1]->gameElement()->image);  // only names lead to a word
  const Vec2 rock = logic().archipelago()->GetBelow<Obstacle>()->object().position().xy();
  for (const bool isSecond : {false, true}) {
    Draw({{rock.x - 1.5f, 0}, rock});
    Sail();
    Run(1);
    EXPECT_EQ(shipPlace(), logic().archipelago()->checkpoint());
    Press("Sail on");
    Run(2.1f);
    EXPECT_EQ(IsHandShown(), isSecond);
  }

  Finger::Tap(*islands()[1]);
  EXPECT_TRUE(the<MinigameVisualPromptUI>().isShown());
  EXPECT_EQ(the<MinigameVisualPromptUI>().gameElement(), islands()[1]->gameElement());
  game->flow->roundPrompt->Push();
  Run(.1f);
  EXPECT_EQ(the<MinigameVisualPromptUI>().gameElement(), islands()[0]->gameElement());
  ASSERT_TRUE(WaitForHelm());
  EXPECT_EQ(Finish().totalErrorCount, 0);
}

TEST_F(IslandHopTest, ALearnerMeetsNoWordThatTheirLessonsHaveNotTaught) {
  TandrelBackend::lessonSessionData->session.emplace("", 1, 2).learnerId = 1;
  Await(curriculumContent->LoadAsync());
  for (const LessonStamp place : {LessonStamp{0, 0, 3}, {2, 0, 0}}) {
    TandrelBackend::lessonSessionData->session->lastCompletedLessonActivity = place;
    Open("VadodErorodude");
    for (int round = 0; round < 8; ++round) {
      ASSERT_TRUE(WaitForHelm());
      for (const Ref<Island>& island : islands()) {
        const GameElement& shown = *island->gameElement();
        const bool isTaught = shown.gPCText.text().find_first_not_of("satpinmdgock") == std::string::npos;
        EXPECT_TRUE(shown.image || (place.level > 0 && isTaught)) << shown.gPCText.text();
      }
      Visit(islands()[0]);
    }
  }
}

TEST_F(IslandHopTest, AnIslandWithAPictureShowsNoWord) {
  TandrelBackend::lessonSessionData->session.emplace("", 1, 2).learnerId = 1;  // a beginner gets pictures
  Open("VadodErorodude");
  ASSERT_TRUE(WaitForHelm());
  for (const Ref<Island>& island : islands()) {
    Finger::Tap(*island);
    EXPECT_FALSE(the<MinigameVisualPromptUI>().isShown());
  }
}

TEST_F(IslandHopTest, StandsWildFingers) {
  for (const Tutorial tutorial : {WithoutTutorial, WithTutorial}) {
    OpenAt("VadodErorodude", tutorial == WithTutorial ? 0 : 2, tutorial);
    PlayWildly(60, 1 + tutorial);
    game->flow->roundPrompt->Push();
    Run(1);
    ASSERT_TRUE(WaitForHelm());
    Visit(islands()[0]);
  }
}

}  // namespace Tandrel::VadodErorodude
