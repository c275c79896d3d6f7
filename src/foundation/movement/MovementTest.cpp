#include "engine/test/TestApp.h"
#include "foundation/movement/AudioSourceFade.h"
#include "foundation/movement/EaseMachine.h"
#include "foundation/movement/PositionLerp.h"
#include "foundation/movement/ScaleLerp.h"

namespace Zelmor {

class MovementTest : public TestApp {
 protected:
  Ref<Scene> scene = Play([](Scene&) {});
};

TEST_F(MovementTest, AnEaseMachineStopsShortOfTheEnd) {
  const auto runner = scene->Add<ScaleLerp>();
  const EaseMachine machine{.easing = EaseType::EaseInQuad, .defaultDuration = 1};
  RoutineHandle slot;
  std::vector<float> told;
  machine.Play(*runner, slot, [&](float value) { told.push_back(value); });
  EXPECT_EQ(told, std::vector{0.f});
  Run(2);
  EXPECT_FALSE(slot->isRunning());
  EXPECT_NEAR(told.size(), 60, 1);
  EXPECT_NEAR(told[30], .25f, .02f);
  EXPECT_LT(told.back(), 1);

  machine.Play(*runner, slot, [&](float value) { told.push_back(value); }, true, .5f);
  machine.Play(*runner, slot, [](float) {}, true, .5f);
  told.clear();
  Run(1);
  EXPECT_TRUE(told.empty());
  EXPECT_TRUE(slot->isRunning());
  EaseMachine::Stop(slot);
  EXPECT_FALSE(slot->isRunning());

  EXPECT_EQ(machine.Play(.5f), .25f);
  EXPECT_EQ(machine.Play(3, [&](float value) { told.push_back(value); }, 2), 1);
  EXPECT_EQ(told, std::vector{1.f});
}

TEST_F(MovementTest, AScaleGoesThereAndBack) {
  const auto lerp = scene->Add<ScaleLerp>();
  lerp->targetScale = {2, 4, 2};
  lerp->speed = 2;
  lerp->isLooping = true;
  auto height = [&] { return lerp->object().localScale().y; };
  Run(.25f);
  EXPECT_NEAR(height(), 2, .2f);
  Run(.25f);
  EXPECT_NEAR(height(), 4, .2f);
  Run(.5f);
  EXPECT_NEAR(height(), 0, .3f);
}

TEST_F(MovementTest, APlaceLiesBetweenTwoOthers) {
  const auto lerp = scene->Add<PositionLerp>();
  lerp->lerpValue(.5f);  // has no places yet
  lerp->startPosition = scene->At({2, 0}).Add("start");
  lerp->targetPosition = scene->At({2, 4}).Add("target");
  for (const auto& [value, height] : {std::pair{.25f, 1.f}, {1.5f, 4.f}}) {
    lerp->lerpValue(value);
    EXPECT_EQ(lerp->object().position(), Vec3(2, height));
  }
}

TEST_F(MovementTest, AFadeEndsAtItsTarget) {
  const auto source = scene->Add<AudioSource>();
  bool isDone = false;
  source->StartRoutine(StartFade(source, .5f, 0, [&] { isDone = true; }));
  EXPECT_TRUE(isDone);
  EXPECT_EQ(source->volume(), 1);
  source->StartRoutine(StartFade(source, .5f, 1));
  Run(.5f);
  EXPECT_NEAR(source->volume(), .75f, .02f);
  Run(1);
  EXPECT_EQ(source->volume(), .5f);
}

}  // namespace Zelmor
