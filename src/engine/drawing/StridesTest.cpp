#include "engine/drawing/Strides.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/View.h"
#include "engine/physics/RigidBody.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"

namespace Engine {

namespace {

/// Does in each physics step what a test tells it to.
struct Stepper : Component {
  std::function<void()> step;
  void OnPhysicsStep() override { step(); }
};

float DrawnX(const Ref<SceneObject>& object) {
  float x = object->position().x;
  for (Ref<SceneObject> each = object; each; each = each->parent()) x += Strides::Current().LagOf(*each).x;
  return x;
}

}  // namespace

class StridesTest : public TestApp {
 protected:
  /// It flies to the right, 6 units a second.
  static Ref<SceneObject> AddFlyer(Builder& parent) {
    const Ref<RigidBody> body = parent.Add<RigidBody>();
    body->gravityScale = 0;
    body->velocity = {6, 0};
    return body->object();
  }

  const Ref<Scene> scene = Play([](Scene&) {});
};

TEST_F(StridesTest, ABodyIsDrawnAtAnEvenPaceWhateverTheFrameRate) {
  const Ref<SceneObject> mirrored = scene->Add("Mirrored");
  mirrored->localScale({-2, 2, 1});
  const Ref<SceneObject> flyer = AddFlyer(*mirrored);
  Run(.1f);
  for (const float rate : {30, 60, 120}) {
    for (int frame = 0; frame < 12; ++frame) {
      const float before = DrawnX(flyer);
      app.Frame(1 / rate);
      EXPECT_NEAR(DrawnX(flyer) - before, 6 / rate, 1e-3) << rate;
      EXPECT_NEAR(std::remainder(flyer->position().x, 6 * Time::fixedDelta), 0, 1e-3)
          << "It stands at a whole step";
    }
  }
}

TEST_F(StridesTest, JumpsAndNewParentsAreShownAtOnce) {
  const Ref<SceneObject> jumper = scene->Add("Jumper"), adopted = scene->Add("Adopted");
  const Ref<SceneObject> parent = scene->At({.5f, 0}).Add("Parent");
  scene->Add<Stepper>()->step = [=] {
    jumper->position({5, 0});
    adopted->SetParent(*parent);
  };
  for (int frame = 0; frame < 3; ++frame) {
    app.Frame();
    for (const auto& object : {jumper, adopted}) EXPECT_EQ(DrawnX(object), object->position().x);
  }
  EXPECT_EQ(jumper->position().x, 5);
}

TEST_F(StridesTest, ACameraGlidesAndCanvasesStayWithIt) {
  const Ref<SceneObject> flyer = AddFlyer(*scene), canvas = scene->Add<Canvas>()->object();
  flyer->Add<Camera>();
  for (int frame = 0; frame < 8; ++frame) {
    app.Frame();
    for (const auto& object : {flyer, canvas}) {
      EXPECT_NEAR(DrawnX(object), Strides::Current().view().centre.x, 1e-4);
    }
  }
}

}  // namespace Engine
