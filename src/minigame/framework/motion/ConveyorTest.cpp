#include <set>

#include "engine/core/Template.h"
#include "engine/drawing/Visual.h"
#include "engine/test/TestApp.h"
#include "minigame/framework/motion/FieldLayer.h"

namespace Tandrel {
namespace {

TEMPLATE(crate, ConveyorObject&) {}
TEMPLATE(pancake, FieldObject& pancake) {
  pancake.Attach<SortingGroup>();
  pancake.Attach<ConveyorObjectJuice>()->juice.flows = {
      {.duration = 1,
       .actions = {{.actionType = JuiceAction::RotateAround, .axisRotationValue = {.value = 90}}}}};
}

class ConveyorTest : public TestApp {
 protected:
  /// An object takes two seconds from this conveyor's start to its end.
  template <class Kind = ConveyorLayer>
  Ref<Kind> AddBelt() {
    const Ref<Kind> belt = scene->Add<Kind>(Vec3{-10, 0, 3}, Vec3{10, 0, 3});
    belt->minSpawnInterval = belt->maxSpawnInterval = 1;
    belt->onConveyorObjectSetup += [this](Ref<ConveyorObject> rider) { released.push_back(rider); };
    belt->onConveyorObjectReachEndPoint += [this] { ++arrivals; };
    return belt;
  }

  const Ref<Scene> scene = app.scenes.Create("Belt");
  std::vector<Ref<ConveyorObject>> released;
  int arrivals = 0;
};

TEST_F(ConveyorTest, ReleasesEachOnceAPassAtItsPaceAndParksThemOnArrival) {
  const Ref<ConveyorLayer> belt = AddBelt();
  belt->templates = {crate};
  belt->speedFactor(2);
  Run(.6f);
  ASSERT_EQ(released.size(), 2u);
  EXPECT_NEAR(released[0]->object().position().x, 2, .5f);

  int pauses = 0;
  released[0]->onPause += [&] { ++pauses; };
  belt->Pause();
  Run(5);
  EXPECT_EQ(pauses, 1);
  EXPECT_EQ(arrivals, 0);
  belt->Resume();
  Run(1.7f);
  std::set<ObjectId> different;
  for (const Ref<ConveyorObject>& rider : released) different.insert(rider.id());
  EXPECT_EQ(different.size(), 5u);
  EXPECT_EQ(arrivals, 3);
  EXPECT_FALSE(released[0]->object().activeSelf());

  belt->isCanSpawn = false;
  belt->LerpSpeedFactorValue(3);
  Run(3);
  EXPECT_EQ(arrivals, 5);
  EXPECT_NEAR(belt->speedFactor(), 3, .001f);
}

TEST_F(ConveyorTest, CopesWithAStandstillAndWithRidersThatComeAndGo) {
  const Ref<ConveyorLayer> belt = AddBelt();
  const Ref<ConveyorObject> rider = scene->Add(crate);
  belt->Add(rider);
  belt->speedFactor(0);
  Run(3);
  belt->LerpSpeedFactorValue(1);
  Run(2.4f);
  EXPECT_NEAR(rider->object().position().x, 9, 1);
  Run(.2f);
  EXPECT_EQ(arrivals, 1);

  Run(1.5f);
  belt->Remove(rider);
  belt->Add(rider);
  Run(3);
  EXPECT_EQ(arrivals, 2) << "the run that was broken off does not count";

  rider->object().Destroy();
  Run(3);
  EXPECT_EQ(arrivals, 2);
}

TEST_F(ConveyorTest, ASceneObjectAsTemplatePassesItsSettingsOnOrRidesAlone) {
  const Ref<ConveyorLayer> belt = AddBelt();
  belt->instanceCountPerTemplate = 2;
  belt->templates = {scene->Add<ConveyorObject>(), scene->Add(crate)};
  for (const Ref<ConveyorObject>& original : belt->templates) original->moveSpeed = 2;
  Run(8);
  ASSERT_EQ(released.size(), 4u);
  for (const Ref<ConveyorObject>& rider : released) EXPECT_EQ(rider->moveSpeed, 2);
}

TEST_F(ConveyorTest, AFieldThrowsInAnArcBehindItsCoverAndSpinsAlikeEachTime) {
  const Ref<FieldLayer> field = AddBelt<FieldLayer>();
  field->arcPeak = 8;
  field->wheatPatchSortingGroup = scene->Add<SortingGroup>(Layer::Field, 10);
  const Ref<FieldObject> thrown = scene->Add(pancake);
  thrown->isSpinning = true;
  thrown->spinSpeedMultiplier = 1.5f;
  field->Add(thrown);
  Run(1.02f);
  EXPECT_LT(Length(thrown->object().position() - Vec3(0, 4, 3)), .3f);
  EXPECT_EQ(thrown->Get<SortingGroup>()->order, 8);
  Run(6);
  EXPECT_GT(released.size(), 1u);
  EXPECT_EQ(thrown->Get<ConveyorObjectJuice>()->juice.flows[0].duration, 1.5f);

  thrown->isSpinning = false;
  Run(3);
  EXPECT_EQ(thrown->object().up(), Vec3(0, 1)) << "what has spun before flies upright";
}

}  // namespace
}  // namespace Tandrel
