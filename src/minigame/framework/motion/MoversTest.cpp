#include "engine/core/Noise.h"
#include "engine/core/Random.h"
#include "engine/core/Scene.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Strides.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics3D.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"
#include "minigame/framework/motion/Boids.h"
#include "minigame/framework/motion/MinigameRoamingAIAgent2DGroup.h"
#include "minigame/framework/motion/Movers.h"
#include "minigame/framework/motion/Scrolling.h"
#include "minigame/framework/motion/StateController.h"

namespace Tandrel {
namespace {

using namespace PluggableFiniteStateMachine;

class MoversTest : public TestApp {
 protected:
  static Vec3 PlaceOf(const Ref<Component>& thing) { return thing->object().position(); }

  const Ref<Scene> scene = app.scenes.Create("Field");
};

TEST(NoiseTest, WandersWithoutJumps) {
  float lowest = 1, highest = 0, before = SmoothNoise({-10, 3.3f});
  for (float x = -10; x < 10; x += .01f) {
    const float now = SmoothNoise({x, 3.3f});
    ASSERT_NEAR(now, before, .02f) << x;
    before = now;
    lowest = std::min(lowest, now);
    highest = std::max(highest, now);
  }
  EXPECT_LT(lowest, .35f);
  EXPECT_GT(highest, .65f);
}

TEST_F(MoversTest, BoidsDriftApartTurnToTheCentreAndKeepWithinBounds) {
  const Ref<Boid2DController> flock = scene->Add<Boid2DController>();
  flock->boundsOffset = {};
  flock->boundsSize = {10, 4};
  flock->velocity = 0;
  flock->rotationSpeed = 360;
  const auto add = [&](Vec3 place) {
    const Ref<Boid2D> boid = scene->At(place).Add<Boid2D>();
    flock->AddBoid(boid);
    flock->AddBoid(boid);
    return boid;
  };
  const Ref<Boid2D> left = add({-.25f, 0}), right = add({.25f, 0}), unseen = add({4, 0});
  for (const Ref<Boid2D>& boid : {left, right}) boid->Attach<CircleCollider>(.1f);
  Run(.21f);
  EXPECT_EQ(flock->boidsCount(), 3);
  EXPECT_NEAR(PlaceOf(right).x, .25f + 1.1f * .2f, .03f);
  EXPECT_FLOAT_EQ(PlaceOf(left).x, -PlaceOf(right).x);
  Run(.2f);
  EXPECT_LT(Length(unseen->object().up() - Normalized(Vec3(-5, 1))), .01f);

  flock->RemoveBoid(right);
  const Vec3 leftBehind = PlaceOf(right);
  flock->velocity = 20;
  for (int i = 0; i < 30; ++i) {
    Run(.1f);
    ASSERT_TRUE(flock->bounds().Grown(.03f).Contains(PlaceOf(left).xy()));
  }
  EXPECT_EQ(PlaceOf(right), leftBehind);
}

TEST_F(MoversTest, AnAgentArrivesOnceAndFollowsOnAfterAStop) {
  const Ref<SimpleAIAgent2D> agent = scene->Add<SimpleAIAgent2D>();
  std::string told;
  agent->onMove += [&] { told += "move "; };
  agent->onStop += [&] { told += "stop "; };
  agent->onArrived += [&] { told += "there "; };
  agent->Move({1, 0, 5});
  Run(.3f);
  EXPECT_EQ(PlaceOf(agent), Vec3(1, 0));
  const Ref<SceneObject> bait = scene->At({5, 0}).Add("Bait");
  agent->Move(bait);
  agent->Stop();
  bait->position({1, 2});
  Run(1);
  agent->Move();
  Run(1);
  EXPECT_EQ(PlaceOf(agent), Vec3(1, 2));
  EXPECT_EQ(told, "move there move stop move there ");
}

TEST_F(MoversTest, SteeringGoesRoundARockAndKeepsItsDepth) {
  const Ref<SimpleAISteeringBehaviour2D> boat = scene->At({-6, 0, 2}).Add<SimpleAISteeringBehaviour2D>();
  boat->Attach<CircleCollider>(.3f);
  scene->At({0, -1.2f}).Add<CircleCollider>(2);
  boat->raycastLength = 4;
  boat->SetDestination({6, 0, 2});
  boat->isActive = true;
  for (int left = 200; left > 0 && !boat->hasReachedDestination(); --left) {
    Run(.1f);
    ASSERT_GT(Length(PlaceOf(boat).xy() - Vec2{0, -1.2f}), 2);
  }
  EXPECT_FALSE(boat->isActive);
  EXPECT_EQ(PlaceOf(boat).z, 2);
}

TEST_F(MoversTest, AStateMachineRestsThenPatrolsUntilItIsSwitchedOff) {
  const Ref<State> resting = MakeAsset<State>("Rest"), patrolling = MakeAsset<State>("Patrol");
  resting->actions = {IdleAction, nullptr};
  resting->transitions = {{CoinFlipDecision, patrolling}, {[](StateController&) { return true; }}};
  patrolling->actions = {PatrolAction};
  const Ref<BoolVariable> onDuty = MakeAsset<BoolVariable>("On duty");
  const Ref<StateController> guard = scene->Add<SimpleAISteeringBehaviour2D>()->Attach<StateController>();
  guard->currentState = resting;
  guard->waypoints = {scene->At({3, 0}).Add("Far"), scene->At({-3, 1}).Add("Back")};
  guard->shouldSetActive = onDuty;
  guard->SetActive(false);
  guard->SetActive(true);
  std::vector<int> reached;
  guard->steering().onDestinationReached += [&] { reached.push_back(guard->nextWaypointIndex); };

  Run(1);
  onDuty->value(true);
  Run(4.9f);
  EXPECT_EQ(guard->currentState, resting);
  Run(22);
  onDuty->value(false);
  const Vec3 place = PlaceOf(guard);
  Run(1);
  EXPECT_EQ(PlaceOf(guard), place);
  reached.resize(3, -1);
  EXPECT_EQ(reached, (std::vector{0, 1, 0}));
}

TEST_F(MoversTest, MoversGoTheirWays) {
  const Ref<SceneObject> turned = scene->Add("Turned");
  turned->angles({0, 0, 90});
  const Ref<SimpleMove> inWorld = turned->Add<SimpleMove>(Vec3{8, 0}),
                        inParent = turned->Add<SimpleMove>(Vec3{1, 0});
  inParent->space = Space::Self;
  const Ref<SimpleMove2D> ahead = turned->Add<SimpleMove2D>(Vec2{0, 1}, 2);
  const Ref<PingPongMovement> swing = scene->Add<PingPongMovement>(2, 3),
                              still = scene->Add<PingPongMovement>(0, 3);
  const Ref<Follower> follower = scene->At({0, 7}).Add<Follower>();
  follower->target = inWorld->object();
  follower->shouldFollowY = false;
  follower->isActive = follower->shouldClampX = true;
  follower->clamp = {{0, 0}, {5, 0}};
  Run(1);
  const std::pair<Ref<Component>, Vec3> expected[] = {{inWorld, {8, 0}}, {inParent, {0, 1}},
                                                      {ahead, {-2, 0}},  {swing, {1, 0}},
                                                      {still, {}},       {follower, {5, 7}}};
  for (const auto& [mover, place] : expected) {
    EXPECT_LT(Length(PlaceOf(mover) - place), .2f) << mover->object().name();
  }
}

TEST_F(MoversTest, SceneryCoversTheViewWhicheverWayItSlides) {
  const Ref<BackgroundRepeater> row = scene->Add<BackgroundRepeater>();
  for (const float x : {30, 15, 0, -15}) {
    row->background.push_back({row->At({x, 0}).Add("Hill")});
  }
  using Source = BackgroundRepeater::Background::BoundsSource;
  row->background[0].piece->bounds = Rect::Around({}, {15, 4});
  row->background[1].piece->Attach<BoxCollider>(Vec2{15, 4});
  row->background[1].boundsSource = Source::Collider2D;
  row->background[2].piece->Attach<BoxCollider3D>(Vec3{15, 4, 1});
  row->background[3].piece->Attach<SphereCollider3D>(7.5f);
  row->background[2].boundsSource = row->background[3].boundsSource = Source::Collider;
  const Ref<ParallaxController> parallax = scene->Add<ParallaxController>();
  parallax->referenceTransform = row->object();
  parallax->backgrounds = {{parallax->Add("Far"), .25f}};
  const Ref<SimpleMove> slide = row->Attach<SimpleMove>(Vec3{1, 0});
  for (const float speed : {-20, 30}) {
    slide->speed = speed;
    for (int i = 0; i < 40; ++i) {
      Run(.1f);
      const Rect covered = row->background.front().bounds().Joined(row->background.back().bounds());
      ASSERT_NEAR(covered.Width(), 60, .01f);
      ASSERT_TRUE(covered.Contains({-9.6f, 0}) && covered.Contains({9.6f, 0})) << speed << " " << i;
    }
  }
  EXPECT_NEAR(parallax->backgrounds[0].background->position().x, PlaceOf(row).x * .75f, .5f);
}

TEST_F(MoversTest, FarSceneryStandsStillOnTheScreenWhetherTheCameraMovesInFramesOrSteps) {
  const Ref<Camera> camera = scene->Add<Camera>();
  const Ref<ParallaxController> parallax = scene->Add<ParallaxController>();
  parallax->referenceTransform = camera->object();
  const auto expectStill = [&] {
    for (int frame = 0; frame < 12; ++frame) {
      Run(1 / 60.f);
      const Strides& strides = Strides::Current();
      ASSERT_NEAR(PlaceOf(parallax).x + strides.LagOf(parallax->object()).x, strides.view().centre.x, .001f);
    }
  };
  Run(.1f);
  const Ref<SimpleMove> steps = camera->Attach<SimpleMove>(Vec3{1, 0});
  steps->speed = 5;
  expectStill();
  steps->enabled(false);
  camera->Animate({.seconds = 1, .step = [=](float t) { camera->object().localPosition({1 + 5 * t, 0}); }});
  expectStill();
}

TEST_F(MoversTest, APannedCameraKeepsTheGrabbedPointUnderTheFingerUpToItsLimit) {
  const Ref<CameraPan> pan = scene->Add<Camera>()->Attach<CameraPan>();
  pan->isEnabled(true);
  pan->clamp = Rect{{-5, 0}, {5, 0}};
  const float unit = View::Current().pixelsPerUnit();
  Pointers::Current().Press(0, {0, 0});
  for (const auto& [finger, camera] : {std::pair{0, 0}, {2, -2}, {9, -5}, {1, -1}}) {
    Pointers::Current().Move(0, Vec2{1, 1} * finger * unit);
    Run(.1f);
    EXPECT_LT(Length(PlaceOf(pan) - Vec3(camera, 0)), .01f);
  }
}

TEST_F(MoversTest, RoamingAgentsNeverShareAPoint) {
  Random::Seed(3);
  scene->Add<MinigameBehaviour>();
  const Ref<MinigameRoamingAIAgent2DGroup> group = scene->Add<MinigameRoamingAIAgent2DGroup>();
  const auto add = [&] { return Ref<Component>(scene->Add<SimpleAIAgent2D>()); };
  group->SetAgents(std::vector{add(), add(), group->Get<Component>(), add()});
  const auto areApart = [&] {
    const auto& all = group->agents();
    return all[0]->destination != all[1]->destination && all[1]->destination != all[2]->destination &&
           all[0]->destination != all[2]->destination;
  };
  int arrivals = 0, gatherings = 0;
  group->onAgentArrived += [&] { ++arrivals; };
  for (int round = 1; round <= 10; ++round) {
    group->SetPoints({{0, 0}, {1, 0}, {2, 0, 1}, {3, 0}});
    group->MoveCollective([&] { ++gatherings; });
    ASSERT_TRUE(areApart());
    ASSERT_EQ(group->freePoints().size(), 1u);
    Run(1);
    ASSERT_EQ(gatherings, round);
    ASSERT_EQ(arrivals, round * 3);
  }

  group->agentMoveChance = -.5f;
  group->MoveCollective([&] { ++gatherings; });
  group->Roam();
  for (int i = 0; i < 20; ++i) {
    Run(.5f);
    ASSERT_TRUE(areApart());
  }
  EXPECT_GT(arrivals, 40);
  EXPECT_EQ(gatherings, 10) << "roaming took over";
}

}  // namespace
}  // namespace Tandrel
