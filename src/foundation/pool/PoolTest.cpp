#include "foundation/pool/Pool.h"

#include "engine/test/TestApp.h"

namespace Zelmor {

class Piece : public Component {};
TEMPLATE(piece, Piece&) {}
TEMPLATE(freePiece, Piece&) {}

class PoolTest : public TestApp {
 protected:
  Ref<Pool> pool = Play([](Scene& scene) {
                     const auto pool = scene.Add<Pool>();
                     pool->poolItems = {{.original = piece, .initialSpawnCount = 5, .poolLimit = 3}};
                     made.clear();
                     pool->onInitializePoolItem += [](Ref<SceneObject>, Ref<SceneObject> copy) {
                       made += copy->activeSelf() ? "out " : "idle ";
                     };
                   })
                       ->root()
                       .GetBelow<Pool>();
  static inline std::string made;

  std::vector<Ref<SceneObject>> Copies() {
    std::vector<Ref<SceneObject>> copies;
    for (const auto& child : pool->object().children()) copies.push_back(*child);
    return copies;
  }
};

TEST_F(PoolTest, IdleCopiesAreUsedAgainInTurnUpToTheLimit) {
  const auto ready = Copies();
  ASSERT_EQ(ready.size(), 3);
  EXPECT_FALSE(ready[0]->activeSelf());

  std::vector<Ref<SceneObject>> out;
  for (int i = 0; i < 4; ++i) out.push_back(pool->Spawn(piece));
  EXPECT_TRUE(std::equal(ready.begin(), ready.end(), out.begin()));
  EXPECT_TRUE(out[3]->activeInHierarchy());
  EXPECT_EQ(made, "idle idle idle out ");
  for (const auto& copy : out) pool->Despawn(copy);
  EXPECT_TRUE(out[3]->isDestroyed());
  EXPECT_EQ(Copies(), ready);

  EXPECT_FALSE(pool->Spawn(piece, true)->activeSelf());
}

TEST_F(PoolTest, AHolderLeadsToThePoolOfTheScene) {
  static const AssetOf<PoolHolder> holder("Pieces");
  Play([](Scene& scene) {
    const auto assigner = scene.Add<PoolHolderAssigner>();
    assigner->pool = scene.Add<Pool>();
    assigner->poolHolder = holder;
  });
  EXPECT_EQ(holder->pool, FindAny<Pool>());
}

TEST_F(PoolTest, ACopyGivenBackTwiceOrDestroyedIsNotHandedOutTwice) {
  const Ref<SceneObject> a = pool->Spawn(freePiece), b = pool->Spawn(freePiece), c = pool->Spawn(freePiece);
  pool->Despawn(a);
  pool->Despawn(a);
  pool->Despawn(b);
  pool->Despawn(c);
  b->Destroy();
  app.Frame();
  c->Destroy();
  EXPECT_EQ(pool->Spawn(freePiece), a);
  const Ref<SceneObject> made = pool->Spawn(freePiece);
  EXPECT_FALSE(made == a || made == c);

  const Ref<SceneObject> stranger = pool->scene().Add("stranger");
  pool->Despawn(stranger);
  EXPECT_TRUE(stranger->isDestroyed());
}

}  // namespace Zelmor
