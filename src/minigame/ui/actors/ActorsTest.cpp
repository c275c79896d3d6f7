#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/test/TestApp.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/ui/actors/MinigameObstacles.h"
#include "minigame/ui/actors/MinigamePlatformSpecific.h"
#include "minigame/ui/actors/MinigameVFXPlayer.h"
#include "minigame/ui/actors/ParticleSystemPlayer.h"
#include "minigame/ui/actors/Spyglass.h"

namespace Tandrel {

TEMPLATE(testRock, Sprite&) {}

class ActorsTest : public TestApp {
 protected:
  const Ref<Scene> scene = Play([](Scene& scene) { scene.Add<MinigameBehaviour>(); });
};

TEST_F(ActorsTest, EachEffectGoesWhenItsOwnParticlesHave) {
  const auto player = scene->At({5, 5}).Add<MinigameVFXPlayer>();
  const Ref<SceneObject> first = player->CorrectEvent({1, 2});
  Run(.5f);
  const Ref<SceneObject> second = player->CorrectEvent({3, 4});
  Run(.5f);
  EXPECT_FALSE(first);
  EXPECT_EQ(second->position(), Vec3(3, 4));
  Run(.5f);
  EXPECT_FALSE(second);
}

TEST_F(ActorsTest, APlayerCallsBackAsItsDelayedEffectEnds) {
  const auto particles = scene->Add<Particles>(ParticleStyle{.seconds = 1, .life = 1});
  particles->startDelay = 1;
  bool isOver = false;
  ParticleSystemPlayer{particles}.Play(*particles, [&] { isOver = true; });
  Run(2.9f);
  EXPECT_TRUE(particles->isAlive() && !isOver);
  Run(.2f);
  EXPECT_TRUE(!particles->isAlive() && isOver);
}

TEST_F(ActorsTest, EachHandsSpyglassHasItsOwnReach) {
  scene->At({1, 0}).Add<CircleCollider>(.2f);
  const auto glasses = scene->Add<MinigameSpyglasses>();
  using enum InputOrientation;
  std::string found;
  for (const auto& [hand, reach] : {std::pair(Left, .5f), std::pair(Right, 1.f)}) {
    const auto glass = glasses->orientationLookup[hand] = glasses->Add<Spyglass>();
    glass->searchRadius = reach;
    glass->onTargetSearch += [&](const SpyglassHit& hit) { found += std::to_string(hit.hits.size()); };
  }
  for (const auto& [hand, glass] : glasses->orientationLookup) glass->Find({});
  EXPECT_EQ(found, "01");
}

TEST_F(ActorsTest, ObstaclesOfEarlierCallsCountTowardsTheLimit) {
  const auto rocks = scene->Add<MinigameObstacles>();
  rocks->spawner = MakeAsset<SimpleSpawner>("Rocks", testRock);
  rocks->Spawn({{1, 0}, {2, 0}});
  rocks->Spawn({{3, 0}, {4, 0}});
  ASSERT_EQ(rocks->obstacles().size(), 3u);
  EXPECT_EQ(rocks->obstacles().back()->position(), Vec3(3, 0));
  rocks->DespawnAll();
  rocks->Spawn({{5, 0}});
  app.Frame();
  EXPECT_EQ(rocks->GetAllBelow<Sprite>().size(), 1u);
}

TEST_F(ActorsTest, APlatformWithoutSettingsTakesTheDefaultOnes) {
  using enum MinigameRuntimePlatform;
  const auto settings = scene->Add<MinigamePlatformSpecific>();
  EXPECT_FALSE(settings->GetDataForCurrentPlatform<MinigamePlatformSpecificData>());
  for (const MinigameRuntimePlatform platform : {IPhonePlayer, Default, Android}) {
    settings->platformSpecifics.emplace_back(settings->Add<MinigamePlatformSpecificData>())->platform =
        platform;
  }
  EXPECT_EQ(settings->GetDataFor(Android)->platform, Android);
  EXPECT_EQ(settings->GetDataFor(WebGLPlayer)->platform, Default);
}

}  // namespace Tandrel
