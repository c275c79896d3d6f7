#include "engine/physics/Physics3D.h"

#include "engine/core/Scene.h"
#include "engine/test/TestApp.h"

namespace Engine {

class Physics3DTest : public TestApp {
 protected:
  const Ref<Scene> scene = Play([](Scene&) {});
};

TEST_F(Physics3DTest, ASweptSphereMeetsTurnedAndScaledBodies) {
  const auto box = scene->At({0, 0, 5}).Add<BoxCollider3D>(Vec3{1, 1, 1});
  box->object().localScale(2);
  box->object().localAngles({0, 45, 0});
  scene->At({10, 0, 5}).Add<SphereCollider3D>(1.f)->object().localScale({1, -2, 1});
  scene->At({20, 0, 5}).Add<BoxCollider3D>()->object().bounds = {{0, 0}, {2, 2}};

  const struct {
    Vec3 from;
    float radius, distance;
    std::optional<float> meetsAt;
  } cases[] = {{{0, 0, 0}, 0, 10, 5 - std::sqrt(2.f)},
               {{0, 0, 0}, .2f, 3, {}},
               {{0, 1.1f, 0}, 0, 10, {}},
               {{0, 1.3f, 0}, .5f, 10, 4.6f - std::sqrt(2.f)},
               {{0, 0, 5}, 0, 10, 0},
               {{0, 0, 8}, .2f, 10, {}},
               {{10, 0, 0}, .5f, 10, 2.5f},
               {{12.6f, 0, 0}, .5f, 10, {}},
               {{21.9f, 1.9f, 0}, 0, 10, 5},
               {{19.5f, 1, 0}, .2f, 10, {}}};
  for (const auto& [from, radius, distance, meetsAt] : cases) {
    SCOPED_TRACE(testing::Message() << from.x << ", " << from.y << ", " << from.z);
    const std::vector<RayHit3D> hits = Physics3D::SphereCastAll({from}, radius, distance);
    ASSERT_EQ(hits.size(), meetsAt ? 1u : 0u);
    if (meetsAt) EXPECT_NEAR(hits[0].distance, *meetsAt, .001f);
  }
}

TEST_F(Physics3DTest, QueriesGoByDistanceLayerTriggerAndSwitch) {
  const auto far = scene->At({0, 0, 4}).Add<SphereCollider3D>();
  const auto near = scene->At({0, 0, 2}).Add<SphereCollider3D>();
  near->isTrigger = true;
  far->object().layer = 9;

  EXPECT_EQ(Physics3D::SphereCastAll({}, 0).at(0).collider, near);
  EXPECT_EQ(Physics3D::SphereCastAll({}, 0, 10, 1 << 9).at(0).collider, far);
  EXPECT_EQ(Physics3D::SphereCastAll({}, 0, 10, allLayers, Physics3D::Triggers::Ignore).at(0).collider, far);
  EXPECT_EQ(Physics3D::OverlapSphere({0, 0, 3}, .4f).size(), 0u);
  EXPECT_EQ(Physics3D::OverlapSphere({0, 0, 3}, .6f).size(), 2u);
  far->SetActive(false);
  EXPECT_EQ(Physics3D::OverlapSphere({0, 0, 3}, .6f).size(), 1u);
}

}  // namespace Engine
