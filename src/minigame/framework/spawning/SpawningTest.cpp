#include <set>

#include "engine/core/Random.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/View.h"
#include "engine/test/TestApp.h"
#include "foundation/pool/Pool.h"
#include "minigame/framework/spawning/MinigamePoints.h"
#include "minigame/framework/spawning/Spawner.h"

namespace Tandrel {
namespace {

struct Shell : Component, ISpawnable {
  void Copy(const SceneObject& original) override { object().PlaceLike(original); }
};

TEMPLATE(cockle, Shell& shell) { shell.object().localScale(2); }
TEMPLATE(mussel, Shell&) {}
TEMPLATE(whelk, Shell&) {}

class SpawningTest : public TestApp {
 protected:
  size_t shellsInSight() const {
    return std::ranges::count_if(scene->root().GetAllBelow<Shell>(),
                                 [](const Ref<Shell>& shell) { return shell->isActiveAndEnabled(); });
  }

  const Ref<Scene> scene = app.scenes.Create("Beach");
};

TEST_F(SpawningTest, HandsOutAndTakesBackWithAndWithoutAPool) {
  for (const bool isPooled : {false, true}) {
    const Ref<Spawner> spawner = MakeAsset<SimpleSpawner>("Shells", cockle);
    spawner->poolHolder = MakeAsset<PoolHolder>("Pool");
    if (isPooled) spawner->poolHolder->pool = scene->Add<Pool>();

    const Ref<Shell> first = spawner->Spawn<Shell>();
    first->object().localScale(5);
    spawner->Despawn(first);
    Run(.1f);
    const std::vector<Ref<Shell>> shells = spawner->Spawn<Shell>(3);
    EXPECT_EQ(shells[0] == first, isPooled);
    EXPECT_EQ(shells[0]->object().name(), "cockle");
    EXPECT_EQ(shells[0]->object().localScale().x, 2);
    EXPECT_EQ(spawner->Spawn<Shell>(-5).size(), 1u);
    EXPECT_THROW(spawner->Spawn<Sprite>(), NullReferenceError);
    EXPECT_EQ(shellsInSight(), 4u);

    shells[1]->object().Destroy();
    Run(.1f);
    spawner->DespawnAll();
    Run(.1f);
    EXPECT_EQ(shellsInSight(), 0u);
  }
}

TEST_F(SpawningTest, ChoosesTemplatesInPassesOrByWeight) {
  Random::Seed(1);
  const Ref<SimpleSpawner> inPasses = MakeAsset<SimpleSpawner>("Passes");
  inPasses->templates = {cockle, mussel, whelk};
  inPasses->templateSelectionMethod = SimpleSpawner::TemplateSelectionMethod::RandomSequential;
  for (int pass = 0; pass < 10; ++pass) {
    std::set<std::string> names;
    for (int i = 0; i < 3; ++i) names.insert(inPasses->GetTemplate()->name());
    EXPECT_EQ(names.size(), 3u);
  }

  const Ref<ProbabilitySpawner> byWeight = MakeAsset<ProbabilitySpawner>("Weights");
  EXPECT_THROW(byWeight->Spawn(), ArgumentError);
  byWeight->templates = {{cockle, 1}, {mussel, 3}, {whelk, 0}};
  std::map<std::string, int> counts;
  for (int i = 0; i < 2000; ++i) ++counts[byWeight->GetTemplate()->name()];
  EXPECT_NEAR(counts["mussel"], 1500, 80);
  EXPECT_EQ(counts["whelk"], 0);
}

TEST_F(SpawningTest, PointsAreMarkersFirstThenScatteredApart) {
  const Ref<PointGenerator> generator = scene->At({10, 0}).Add<PointGenerator>(std::vector<Vec3>{{1, 2}});
  EXPECT_EQ(generator->Generate(10), (std::vector<Vec3>{{11, 2}}));

  generator->strategy = std::make_unique<Rect2DPointGeneratorStrategy>(Rect{{0, 0}, {1, 1}}, 5);
  ASSERT_EQ(generator->Generate(3).size(), 2u) << "only one fits";
  EXPECT_TRUE((Rect{{10, 0}, {11, 1}}.Contains(generator->points[1].xy())));

  const Ref<PointGenerator> right =
      scene->Add<PointGenerator>(Rect2DPointGeneratorStrategy({{1, 0}, {1, 1}}, 0));
  right->isInViewport = true;
  right->defaultPointsCount = 4;
  Run(.1f);
  EXPECT_EQ(right->points.size(), 4u);
  EXPECT_FLOAT_EQ(right->randomPoint().x, View::Current().area().max.x);
}

TEST_F(SpawningTest, PathsTakeTheQuadrantsInTurn) {
  scene->Add<MinigameBehaviour>();
  const Ref<MinigameQuadrantPoints> paths = scene->Add<MinigameQuadrantPoints>();
  EXPECT_THROW(paths->GetNextPath(), ArgumentError);
  const auto around = [&](Vec3 place) {
    return scene->At(place).Add<PointGenerator>(Rect2DPointGeneratorStrategy({}));
  };
  paths->quadrants = {{around({1, 0, 9}), around({-1, 0})}, {around({2, 0, 9}), around({-2, 0})}};
  Run(.1f);
  for (const float x : {1, 2, 1}) {
    const auto [start, end] = paths->GetNextPath();
    EXPECT_EQ(start, Vec3(x, 0, 9));
    EXPECT_EQ(end, Vec3(-x, 0));
  }
}

}  // namespace
}  // namespace Tandrel
