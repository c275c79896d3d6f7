#include "engine/physics/Physics.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/test/TestApp.h"

namespace Engine {

/// Writes down whom its object's colliders met.
class Feeler : public Component {
 public:
  static inline std::string felt;
  std::function<void(Collider&)> onEnter;

 private:
  void Feel(const char* how, Collider& other) {
    felt += (felt.empty() ? "" : " ") + object().name() + how + other.object().name();
  }
  void OnTriggerEnter(Collider& other) override {
    Feel("(", other);
    if (onEnter) onEnter(other);
  }
  void OnTriggerStay(Collider& other) override { Feel("=", other); }
  void OnTriggerExit(Collider& other) override { Feel(")", other); }
  void OnCollisionEnter(Collider& other) override {
    Feel("*", other);
    if (onEnter) onEnter(other);
  }
};

class PhysicsTest : public TestApp {
 protected:
  Ref<Collider> Box(const std::string& name, Vec2 at, Vec2 size = {1, 1}) {
    const auto box = scene->Named(name).At(Vec3(at)).Add<BoxCollider>(size);
    box->Attach<Feeler>();
    return box;
  }
  Ref<Collider> Ball(const std::string& name, Vec2 at) {
    const auto ball = scene->Named(name).At(Vec3(at)).Add<CircleCollider>(.5f);
    ball->Attach<RigidBody>()->gravityScale = 0;
    ball->Attach<Feeler>();
    return ball;
  }
  std::string Felt() {
    app.Frame(Time::fixedDelta);
    return std::exchange(Feeler::felt, "");
  }
  static std::string Names(const std::vector<Ref<Collider>>& colliders) {
    std::string names;
    for (const auto& collider : colliders) names += collider->object().name();
    return names;
  }

  Ref<Scene> scene = Play([](Scene&) {});
};

TEST_F(PhysicsTest, QueriesFollowEveryChangeAtOnce) {
  const Ref<Collider> a = Box("a", {0, 0}, {4, 2}), b = Box("b", {1, 0});
  EXPECT_EQ(Names(Physics::OverlapPoint({.9f, .4f})), "ab");
  a->object().localAngles({0, 0, 90});
  EXPECT_EQ(Names(Physics::OverlapPoint({1.4f, .4f})), "b");
  EXPECT_EQ(Names(Physics::OverlapPoint({0, 1.9f})), "a");
  b->object().SetParent(a->object());
  a->object().localScale({1, -1, 1});  // b comes to lie on the other side
  EXPECT_EQ(Names(Physics::OverlapPoint({-.9f, 0})), "ab");
  As<BoxCollider>(a)->size({1, 1});
  EXPECT_EQ(Names(Physics::OverlapPoint({-1, 0})), "b");
  EXPECT_EQ(Names(Physics::OverlapCircle({-1, 1}, .6f)), "b");
  EXPECT_EQ(Names(Physics::OverlapBox({-1.9f, .9f}, {1, 1})), "b");
  EXPECT_EQ(Names(Physics::OverlapBox({-1.9f, .9f}, {1, 1}, 45)), "");

  b->isTrigger = true;
  Physics::queriesHitTriggers(false);
  EXPECT_EQ(Names(Physics::OverlapCircle({0, 0}, 9)), "a");
  Physics::queriesHitTriggers(true);
  a->object().layer = ignoreRayCastLayer;
  EXPECT_EQ(Names(Physics::OverlapCircle({0, 0}, 9)), "b");
  a->object().layer = LayerNamed("Bridge");
  EXPECT_EQ(Names(Physics::OverlapCircle({0, 0}, 9, LayersNamed({"Bridge"}))), "a");
  a->SetActive(false);
  EXPECT_EQ(Names(Physics::OverlapCircle({0, 0}, 9)), "");
}

TEST_F(PhysicsTest, AnOutlineMayBeConcave) {
  const auto u = scene->Add<PolygonCollider>(
      std::vector<Vec2>{{0, 0}, {3, 0}, {3, 3}, {2, 3}, {2, 1}, {1, 1}, {1, 3}, {0, 3}});
  EXPECT_TRUE(Physics::OverlapPoint({1.5f, 2}).empty());
  EXPECT_EQ(Physics::OverlapPoint({2.5f, 2}).size(), 1);
  EXPECT_EQ(u->bounds(), (Rect{{0, 0}, {3, 3}}));
  EXPECT_FLOAT_EQ(Physics::RayCast({1.5f, 5}, {0, -1}).distance, 4);
}

TEST_F(PhysicsTest, RaysMeetTheNearestFirst) {
  const Ref<Collider> floor = Box("floor", {0, -.5f}, {10, 1}), step = Box("step", {5, 0});
  const Ref<Collider> ball = Ball("ball", {0, 3});

  const RayHit hit = Physics::RayCast({0, 9}, {0, -2});
  EXPECT_EQ(hit.collider, ball);
  EXPECT_FLOAT_EQ(hit.distance, 5.5f);
  EXPECT_EQ(hit.normal, Vec2(0, 1));
  EXPECT_EQ(hit.point, Vec2(0, 3.5f));
  EXPECT_EQ(Physics::RayCastAll({0, 9}, {0, -1}).back().collider, floor);
  EXPECT_EQ(Physics::RayCastAll({0, 9}, {0, -1}, Physics::noLimit, allLayers, 1).size(), 1);
  EXPECT_FALSE(Physics::RayCast({0, 9}, {0, -1}, 5));
  EXPECT_EQ(Physics::LineCast({-9, .2f}, {9, .2f}).collider, step);
  EXPECT_EQ(Physics::RayCast({0, 3}, {}).collider, ball);
  EXPECT_FALSE(Physics::RayCast({0, 9}, {}));

  for (const Vec2 start : {Vec2{0, 0}, Vec2{0, -.5f}}) {  // on it and in it
    const RayHit under = Physics::RayCast(start, {0, -1});
    EXPECT_EQ(under.collider, floor);
    EXPECT_EQ(under.distance, 0);
  }
}

TEST_F(PhysicsTest, TriggersTellAlsoWhenNothingMoves) {
  const Ref<Collider> ship = Box("ship", {0, 0}), port = Box("port", {3, 0});
  port->isTrigger = true;
  EXPECT_EQ(Felt(), "");
  ship->object().position({2.5f, 0});
  EXPECT_EQ(Felt(), "ship(port port(ship");
  EXPECT_EQ(Felt(), "ship=port port=ship");
  ship->object().position({0, 0});
  EXPECT_EQ(Felt(), "ship)port port)ship");

  ship->object().position({2.5f, 0});
  Felt();
  port->SetActive(false);
  EXPECT_EQ(std::exchange(Feeler::felt, ""), "ship)port port)ship");
  port->SetActive(true);
  port->object().Destroy();
  EXPECT_EQ(Felt(), "ship(port port(ship ship)port port)ship");
}

TEST_F(PhysicsTest, AContactThatAnAnswerEndsIsNotTold) {
  const Ref<Collider> hero = Box("hero", {0, 0}, {4, 1}), a = Box("a", {-1, 0}), b = Box("b", {1, 0});
  a->isTrigger = b->isTrigger = true;
  hero->Get<Feeler>()->onEnter = [=](Collider&) {
    a->SetActive(false);
    b->SetActive(false);
  };
  EXPECT_EQ(Felt(), "hero(a hero)a a)hero");
}

TEST_F(PhysicsTest, ABallBouncesWithoutLossAndTellsOnce) {
  const Ref<Collider> wall = Box("wall", {3, 0}, {1, 9});
  const Ref<Collider> ball = Ball("ball", {0, 0});
  const Ref<RigidBody> body = ball->Get<RigidBody>();
  ball->bounciness = 1;
  ball->friction = 0;
  Vec2 after;
  ball->Get<Feeler>()->onEnter = [&](Collider&) { after = body->velocity; };
  for (const float speed :
       {.2f, 6.f, 90.f}) {  // too slow to bounce by itself, and fast enough to pass through
    ball->object().position({1.9f, 0});
    Felt();
    body->velocity = {speed, 0};
    std::string felt;
    for (int i = 0; i < 30; ++i) {
      As<BoxCollider>(wall)->size({1, 9 + i * .1f});
      felt += Felt();
    }
    EXPECT_EQ(felt, "wall*ball ball*wall") << speed;
    EXPECT_NEAR(after.x, -speed, .01f);
    EXPECT_LT(ball->object().position().x, 2);
  }
}

TEST_F(PhysicsTest, ABouncyBallComesToRest) {
  Box("floor", {0, -1}, {9, 1});
  const Ref<Collider> ball = Ball("ball", {0, 3});
  ball->bounciness = .8f;
  ball->Get<RigidBody>()->gravityScale = 1;
  Run(15);
  const Vec3 before = ball->object().position();
  Run(.1f);
  EXPECT_EQ(ball->object().position(), before);
}

TEST_F(PhysicsTest, BodiesFallTurnPauseAndSleep) {
  const Ref<Collider> ball = Ball("ball", {0, 0});
  const Ref<RigidBody> body = ball->Get<RigidBody>();
  auto where = [&] { return ball->object().position(); };
  body->gravityScale = 1;
  Run(1);
  EXPECT_NEAR(where().y, -4.9f, .2f);
  body->isKinematic = true;
  body->velocity = {1, 0};
  ball->object().position({0, 0, 7});
  Run(1);
  EXPECT_NEAR(where().x, 1, .03f);
  EXPECT_EQ(where().z, 7);

  body->isKinematic = false;
  body->Sleep();
  ball->object().position({0, 0});
  Run(1);
  EXPECT_EQ(where(), Vec3(0, 0));
  body->gravityScale = 0;
  body->AddImpulse({0, 2});
  body->AddTorque(1);
  Run(.1f);
  EXPECT_NEAR(where().y, .2f, .05f);
  EXPECT_GT(body->angularVelocity, 0);
  EXPECT_GT(ball->object().angles().z, 0);
}

TEST_F(PhysicsTest, ATurningBodyTurnsTheSameWayInAMirroredField) {
  const Ref<Collider> stick = Box("stick", {1, 0}, {2, .1f});
  const auto field = scene->Add("field");
  stick->object().SetParent(*field);
  field->localScale({-1, 1, 1});
  const auto body = stick->Attach<RigidBody>();
  body->gravityScale = 0;
  body->angularVelocity = 90;
  Run(.5f);
  EXPECT_EQ(Physics::OverlapPoint({-1 + .6f, .6f}).size(), 1);
  EXPECT_EQ(Physics::OverlapPoint({-1 + .6f, -.6f}).size(), 0);
}

}  // namespace Engine
