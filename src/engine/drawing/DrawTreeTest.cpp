#include "engine/drawing/DrawTree.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/View.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"

namespace Engine {

class DrawTreeTest : public TestApp {
 protected:
  DrawTreeTest() {
    scene = Play([](Scene&) {});
  }

  /// The names of what lies under the world's middle, the topmost first.
  std::string Stack() {
    std::string names;
    for (const Ref<Component>& hit : DrawTree::Current().HitsAt({})) names += hit->object().name();
    return names;
  }
  Ref<Sprite> Add(Builder& parent, const std::string& name, int order = 0, Layer layer = Layer::Field) {
    const Ref<Sprite> sprite = parent.Named(name).Add<Sprite>();
    sprite->size({1, 1});
    sprite->order = order;
    sprite->layer = layer;
    return sprite;
  }

  Ref<Scene> scene;
};

TEST_F(DrawTreeTest, LayerThenOrderThenTheTreeSayWhatLiesInFront) {
  Add(*scene, "a");
  Add(*scene, "b");
  Add(*scene, "c", 2000000000);
  Add(*scene, "d", -2000000000);
  Add(*scene, "e", 0, Layer::Backdrop);
  Add(*Add(*scene, "f"), "g", -1);
  EXPECT_EQ(Stack(), "cfbagde");
}

TEST_F(DrawTreeTest, AGroupIsSortedAsOne) {
  const Ref<SortingGroup> group = scene->Add<SortingGroup>(Layer::Field, 1);
  Add(*group, "a", 9);
  Add(*group, "b", 3);
  Add(*scene, "c", 2);
  EXPECT_EQ(Stack(), "cab");
}

TEST_F(DrawTreeTest, ACardShowsTheSideThatIsTurnedToUs) {
  const Ref<SceneObject> card = scene->Add("card");
  Add(*card, "front")->Attach<OneSided>();
  const Ref<Sprite> back = Add(*card, "back");
  back->Attach<OneSided>();
  back->object().localAngles({0, 180, 0});
  EXPECT_EQ(Stack(), "front");
  card->localAngles({0, 100, 0});
  EXPECT_EQ(Stack(), "back");
  card->localAngles({});
  for (const Vec3 scale : {Vec3(-1, 1, 1), Vec3(1, 1, 0)}) {  // mirrored or flat, but still turned to us
    card->localScale(scale);
    EXPECT_EQ(Stack(), "front");
  }
}

TEST_F(DrawTreeTest, CanvasesFollowTheCamera) {
  const Ref<Panel> corner = scene->Add<Canvas>()->At(TopRight).Size(10, 10).Add<Panel>(Surface{});
  const auto cornerOnScreen = [&] {
    return View::Current().ToScreen(corner->object().ToWorld() * Vec3(corner->object().bounds.max));
  };
  View::Resize({2048, 1536});
  Run(1 / 60.f);
  EXPECT_NEAR(Length(View::Current().size() - Vec2{19.2f, 14.4f}), 0, 1e-4);
  EXPECT_NEAR(Length(cornerOnScreen() - Vec2{2048, 1536}), 0, .1);

  const Ref<Camera> camera = scene->At(Vec3{30, -2, -10}).Add<Camera>();
  camera->size = Camera::usualSize * 2;
  Run(1 / 60.f);
  EXPECT_NEAR(Length(cornerOnScreen() - Vec2{2048, 1536}), 0, .1);
  EXPECT_EQ(View::Current().ToScreen({30, -2}), Vec2(1024, 768));
  EXPECT_NEAR(View::Current().area().max.x, 30 + 19.2, 1e-4);
}

}  // namespace Engine
