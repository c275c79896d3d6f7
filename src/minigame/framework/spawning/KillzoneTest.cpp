#include "minigame/framework/spawning/Killzone.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/test/TestApp.h"

namespace Tandrel {

using KillzoneTest = TestApp;

TEST_F(KillzoneTest, TakesOnlyWhatIsMarked) {
  const auto scene = Play([](Scene& scene) {
    const auto floor = scene.At({0, -3}).Add<BoxCollider>(Vec2{20, 1});
    floor->isTrigger = true;
    floor->Attach<Killzone>(MakeAsset<SimpleSpawner>("Balls"));
  });
  const auto drop = [&](float x) {
    const auto ball = scene->At({x, 0}).Add<CircleCollider>();
    ball->Attach<RigidBody>();
    return ball;
  };
  const auto marked = drop(-2), other = drop(2);
  marked->Attach<Killable>();
  Run(2);
  EXPECT_FALSE(marked);
  EXPECT_TRUE(other);
}

}  // namespace Tandrel
