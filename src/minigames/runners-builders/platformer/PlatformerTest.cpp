#include "engine/drawing/SkeletonAnimation.h"
#include "engine/physics/Collider.h"
#include "engine/test/TestApp.h"
#include "minigames/runners-builders/platformer/Angles.h"
#include "minigames/runners-builders/platformer/PlatformerCharacterController.h"
#include "minigames/runners-builders/platformer/PlatformerInteractor.h"
#include "minigames/runners-builders/platformer/PlatformerSpawnOnDestroy.h"
#include "minigames/runners-builders/platformer/PlatformerState.h"
#include "minigames/runners-builders/platformer/Scrollers.h"
#include "minigames/runners-builders/platformer/StaticObstacleController.h"

namespace Tandrel::Platformer {

namespace {

class PlatformerTest : public TestApp {
 protected:
  void Lay(const char* layer, std::vector<Vec2> outline) {
    scene->Add<PolygonCollider>(std::move(outline))->object().layer = LayerNamed(layer);
  }
  void LayBox(const char* layer, Vec2 min, Vec2 max) {
    Lay(layer, {min, {max.x, min.y}, max, {min.x, max.y}});
  }

  /// One unit wide, with its place between its feet.
  Ref<PlatformerCharacterController> AddCharacter(Vec3 place) {
    const Ref<BoxCollider> box = scene->At(place).Add<BoxCollider>(Vec2{1, 2}, Vec2{0, 1});
    box->isTrigger = true;
    box->Attach<LayerSwitcher>(std::vector<std::string>{"Ground", "Ledge"});
    return box->Attach<PlatformerCharacterController>();
  }
  void Walk(PlatformerCharacterController& character, Vec3 step, int steps) {
    for (int i = 0; i < steps; ++i) {
      character.Move(step);
      Run(1 / 60.f);
    }
  }

  const Ref<Scene> scene = Play([](Scene&) {});
};

struct Coin : BoxCollider, IPlatformerInteractable {
  Coin() : BoxCollider({1, 1}) {}
  void CollisionEnter() override { told += "enter "; }
  void CollisionStay() override { ++stays; }
  void CollisionExit() override { told += "exit "; }
  Vec3 GetPosition() const override { return object().position(); }

  std::string told;
  int stays = 0;
};

TEMPLATE(leftBehind, Coin&) {}

}  // namespace

TEST_F(PlatformerTest, ACharacterGoesAsFarAsTheLevelLetsIt) {
  LayBox("Ground", {-20, -1}, {40, 0});
  LayBox("Ground", {-6, 0}, {-5, 9});
  LayBox("Ground", {-5, 6}, {-2, 7});
  LayBox("Ledge", {0, 2.95f}, {2, 3});
  Lay("Ground", {{10, 0}, {20, 0}, {16, 1}, {14, 1}});
  const struct {
    const char* what;
    Vec3 from, step, to;
    bool CollisionInfo::* met;
  } walks[] = {
      {"floor", {-3, 2}, {0, -.3f}, {-3, 0}, &CollisionInfo::below},
      {"wall", {-3, 0}, {-.3f, -.01f}, {-4.5f, 0}, &CollisionInfo::left},
      {"ceiling", {-3, 0}, {0, .3f}, {-3, 4}, &CollisionInfo::above},
      {"ledge from above", {1, 8}, {0, -.7f}, {1, 3}, &CollisionInfo::below},
      {"ledge from below", {1, 0}, {0, .11f}, {1, 4.4f}, nullptr},
  };
  for (const auto& [what, from, step, to, met] : walks) {
    const auto character = AddCharacter(from);
    Walk(*character, step, 40);
    EXPECT_LT(Length(character->object().position() - to), .01f) << what;
    EXPECT_TRUE(!met || character->collisions.*met) << what;
  }

  const auto climber = AddCharacter({9, 0});
  float highest = 0;
  bool hasDescended = false;
  for (int steps = 0; climber->object().position().x < 21; ++steps) {
    ASSERT_LT(steps, 600);
    Walk(*climber, {.05f, -.05f}, 1);
    highest = std::max(highest, climber->object().position().y);
    hasDescended |= climber->collisions.descendingSlope;
  }
  EXPECT_NEAR(highest, 1, .01f);
  EXPECT_TRUE(hasDescended);
  EXPECT_NEAR(climber->object().position().y, 0, .01f);
}

TEST_F(PlatformerTest, ADropLeadsThroughLedgesForItsTimeButNotThroughTheGround) {
  LayBox("Ground", {-5, -1}, {5, 0});
  for (const float y : {3, 6}) LayBox("Ledge", {-1, y - .05f}, {1, y});
  const auto character = AddCharacter({0, 6});
  for (const float landing : {3, 0, 0}) {
    character->PlatformDrop(.2f);
    Walk(*character, {0, -.1f}, 60);
    EXPECT_NEAR(character->object().position().y, landing, .01f);
  }
  EXPECT_EQ(character->Get<LayerSwitcher>()->GetLayerPriority("Ground", "Ledge"), "Ground");
  EXPECT_EQ(character->Get<LayerSwitcher>()->GetLayerPriority("Cloud", "Ledge"), "Ledge");
}

TEST_F(PlatformerTest, ABlockerKeepsBackOnlyTheStay) {
  const auto interactor = AddCharacter({})->Attach<PlatformerInteractor>();
  const Ref<Coin> unheard = scene->At({0, 1}).Add<Coin>();
  Run(.1f);
  EXPECT_EQ(unheard->told, "");

  for (auto* contact : {&interactor->onInteractableCollisionEnter, &interactor->onInteractableCollisionStay,
                        &interactor->onInteractableCollisionExit}) {
    *contact += {interactor, [](Ref<IPlatformerInteractable>) {}};
  }
  interactor->blockerLayerMask = LayersNamed({"Ground"});
  LayBox("Ground", {.3f, 0}, {.4f, 2});
  const Ref<Coin> behindWall = scene->At({.9f, 1}).Add<Coin>();
  Run(.1f);
  behindWall->SetActive(false);
  EXPECT_EQ(behindWall->told, "enter exit ");
  EXPECT_EQ(behindWall->stays, 0);
  EXPECT_GT(unheard->stays, 0);
}

TEST_F(PlatformerTest, AStateIsShownOnceAndLeavesAloneWhatItDoesNotName) {
  const auto running = MakeAsset<PlatformerState>("Running"), landing = MakeAsset<PlatformerState>("Landing");
  running->animations = {"run"};
  running->isAnimationSpeedDependent = true;
  running->particleEffects = ParticleStyles::dust;
  const Ref<SkeletonAnimation> figure = scene->Add<SkeletonAnimation>("rabbit");
  const auto animations = figure->Attach<PlatformerAnimationController>();
  PlatformerStateController states;
  states.Subscribe(animations);
  states.Subscribe(figure->Attach<PlatformerSFXController>());
  states.Subscribe(figure->Attach<PlatformerVFXController>());

  animations->animationSpeedFactor = 2;
  states.currentState(running);
  animations->animationSpeedFactor = 3;
  states.currentState(running);
  states.currentState(landing);
  EXPECT_EQ(figure->animation(), "run");
  EXPECT_EQ(figure->timeScale, 2);
  EXPECT_TRUE(figure->GetBelow<Particles>()->isAlive());

  for (int i = 0; i < 2; ++i) animations->SetDirection(PlatformerCharacterDirection::Left);
  EXPECT_EQ(figure->object().localScale().x, -1);
}

TEST_F(PlatformerTest, TheViewScrollsUntilItHasATarget) {
  const auto camera = scene->Add<Camera>()->Attach<CameraScroller>();
  const auto world = scene->Add<WorldScroller>();
  camera->gameSpeed = world->gameSpeed = 3;
  Run(1);
  EXPECT_NEAR(camera->object().position().x, 3, .1f);
  EXPECT_NEAR(world->object().position().x, -3, .1f);

  const Ref<SceneObject> target = scene->At({20, 7}).Add("Target");
  camera->SetFollowTarget(target);
  camera->SetZoom(3);
  const auto follower = scene->Add<CameraFollow>();
  follower->target = target;
  follower->deadZoneSize = {1, 0};
  follower->yClampMax = 2;
  Run(1);
  EXPECT_NEAR(camera->object().position().x, 20, .01f);
  EXPECT_EQ(Camera::main()->size, 3);
  EXPECT_EQ(follower->object().position(), Vec3(19, 2));
  EXPECT_NEAR(AngleFromDirection({-1, 0}), 270, .01f);
}

TEST_F(PlatformerTest, AHazardGoesRoundUntilItIsStopped) {
  const auto hazard = scene->Add<StaticObstacleController>();
  std::string phases;
  hazard->onIdle += {hazard, [&] { phases += 'i'; }};
  hazard->onWarning += {hazard, [&] { phases += 'w'; }};
  hazard->onAttack += {hazard, [&] { phases += 'a'; }};
  for (int i = 0; i < 2; ++i) hazard->StartObstacleRoutine();
  Run(3.5f);
  hazard->StopObstacleRoutine();
  Run(2);
  EXPECT_EQ(phases, "iiwai");
}

TEST_F(PlatformerTest, SomethingIsLeftBehindButNotInASceneThatGoes) {
  for (const float x : {4, 8}) scene->At({x, 0}).Add<PlatformerSpawnOnDestroy>()->objectToSpawn = leftBehind;
  FindAny<PlatformerSpawnOnDestroy>()->object().Destroy();
  Run(.1f);
  EXPECT_EQ(FindAny<Coin>()->GetPosition(), Vec3(4, 0));
  Play([](Scene&) {});
  EXPECT_FALSE(FindAny<Coin>());
}

}  // namespace Tandrel::Platformer
