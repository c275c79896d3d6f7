#include "engine/drawing/Perspective.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/CameraImage.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Strides.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"

namespace Engine {

class PerspectiveTest : public TestApp {
 protected:
  /// The names of what is seen at a point of the flat plane, the topmost first.
  static std::string StackAt(Vec2 flat) {
    std::string names;
    for (const Ref<Component>& hit : DrawTree::Current().HitsAt(flat)) names += hit->object().name();
    return names;
  }
  static Ref<Sprite> AddSheet(Builder& parent, const std::string& name, Vec3 place, float side = 4) {
    const Ref<Sprite> sheet = parent.Named(name).At(place).Add<Sprite>();
    sheet->size({side, side});
    return sheet;
  }

  const Ref<Scene> scene = Play([](Scene&) {});
  const Ref<PerspectiveCamera> camera = scene->Add<PerspectiveCamera>(90.f);
};

TEST_F(PerspectiveTest, TheFieldOfViewSpansTheScreenAndOtherShapesShowNoLess) {
  camera->object().position({5, 1, 0});
  camera->object().angles({0, 90, 0});
  for (const Vec2 pixels : {Vec2{1920, 1080}, {1024, 768}, {1600, 720}}) {
    View::Resize(pixels);
    const View view = View::Current();
    EXPECT_LT(Length(*view.Flatten({15, 11, -5}) - Vec2(2.7f, 5.4f)), 1e-4);
    EXPECT_LT(Length(view.Behind({2.7f, 5.4f}, 10) - Vec3(15, 11, -5)), 1e-4);
    EXPECT_TRUE(view.Shows({15, 10.9f, -17.7f}));
    EXPECT_FALSE(view.Shows({15, 1, -30}));
    EXPECT_FALSE(view.Shows({-5, 1, 0})) << "behind the camera";
  }
  camera->object().angles({});
  EXPECT_LT(Length(View::Current().AreaAt(9).max - Vec2(25, 10)), 1e-3);
}

TEST_F(PerspectiveTest, NearerThingsLieInFrontWhateverTheirOrderAndHoweverTheCameraTurns) {
  AddSheet(*scene, "a", {8, 0, 10});
  AddSheet(*scene, "b", {0, 0, 11}, 100)->order = 5;
  AddSheet(*scene, "c", {4, 0, 5})->layer = Layer::Backdrop;
  AddSheet(*scene, "behind", {-8, 0, -10});
  const Ref<Sprite> card = AddSheet(*scene, "d", {6.4f, 0, 8});
  card->object().angles({0, -30, 0});
  AddSheet(*card, "e", {.5f, 0});  // its middle is further away than the card's
  for (const float turn : {0.f, 40.f}) {
    camera->object().angles({0, turn, 0});
    EXPECT_EQ(StackAt(*View::Current().Flatten({8, 0, 10})), "edabc");
  }
}

TEST_F(PerspectiveTest, ACardShowsTheSideThatIsTurnedToTheCamera) {
  camera->object().angles({0, 180, 0});
  const Ref<Sprite> card = AddSheet(*scene, "card", {0, 0, -10});
  card->Attach<OneSided>();
  EXPECT_EQ(StackAt({}), "");
  card->object().angles({0, 180, 0});
  EXPECT_EQ(StackAt({}), "card");
}

TEST_F(PerspectiveTest, FingersReachButtonsOnTheScreenAndInDepthWhileASecondCameraLooksElsewhere) {
  camera->object().position({40, 3, 7});
  camera->object().angles({15, -60, 5});
  const Ref<Screen> screen = scene->Add<Screen>();
  screen->Fill().Add<CameraImage>(scene->Add<PerspectiveCamera>(5.f));
  const Ref<Button> onScreen = screen->At(TopRight).Add<Button>("Go");
  const Ref<Sprite> sheet = AddSheet(*scene, "sheet", View::Current().Behind({-4, 2}, 20), 1);
  std::string clicks;
  onScreen->onClicked += [&] { clicks += "screen "; };
  sheet->Attach<Button>()->onClicked += [&] { clicks += "depth "; };
  Run(.1f);
  EXPECT_EQ(Camera::main(), camera);
  EXPECT_GT(Finger::On(*onScreen).x, 7);
  Finger::Tap(*onScreen);
  Finger::Tap(Vec2(-4, 2));
  Finger::Tap(Vec2(-4.3f, 2));  // within its size, but not as small as it is seen
  EXPECT_EQ(clicks, "screen depth ");
}

TEST_F(PerspectiveTest, ACameraThatTurnsInStepsIsSeenToTurnEvenly) {
  struct Turning : Component {
    void OnPhysicsStep() override { object().angles({0, object().angles().y + 1, 0}); }
  };
  camera->Attach<Turning>();
  const auto seenTurn = [] { return Strides::Current().view().perspective->rotation.Angles().y; };
  Run(.1f);
  for (int frame = 0; frame < 12; ++frame) {
    const float before = seenTurn();
    Run(1 / 60.f);
    EXPECT_NEAR(seenTurn() - before, 50 / 60.f, .01f);
  }
}

}  // namespace Engine
