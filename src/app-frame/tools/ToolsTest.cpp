#include "app-frame/tools/BezierPoint.h"
#include "app-frame/tools/FitRectIntoBounds.h"
#include "app-frame/tools/Hierarchy.h"
#include "app-frame/tools/HorizontalLayout.h"
#include "app-frame/tools/PhysicsCastIgnoreScope.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

class FrameToolsTest : public TestApp {};

TEST_F(FrameToolsTest, ARowStandsRoundItsPivotOrBesideIt) {
  const auto row = MakeAsset<HorizontalLayout>("Row");
  row->spacing = 5;
  const auto expect = [&](Anchor alignment, const std::vector<float>& widths,
                          const std::vector<Vec3>& places) {
    std::vector<Rect> pieces;
    for (const float width : widths) pieces.push_back({{}, {width, 1}});
    row->alignment = alignment;
    EXPECT_EQ(row->GetPositions(pieces, {0, 2, 3}), places);
  };
  expect(Centre, {10, 20, 30}, {{-30, 2, 3}, {-10, 2}, {20, 2}});
  expect(Centre, {10, 20, 10}, {{-20, 2, 3}, {0, 2}, {20, 2}});
  expect(Left, {10, 20}, {{0, 2, 3}, {20, 2}});
  expect(Centre, {}, {});
}

TEST_F(FrameToolsTest, AQueryPassesOverWhatTheScopeHides) {
  Play([](Scene& scene) {
    scene.Named("held").Add<BoxCollider>(Vec2{1, 1});
    scene.Named("below").Add<BoxCollider>(Vec2{1, 1})->isTrigger = true;
  });
  const auto found = [] {
    std::string names;
    for (const Ref<Collider>& collider : Physics::OverlapPoint({})) names += collider->object().name() + " ";
    return names;
  };
  const Ref<Collider> held = FindAll<Collider>().front();
  held->object().layer = 5;
  {
    const PhysicsCastIgnoreScope scope({held->object(), held->object()}, true);
    EXPECT_EQ(found(), "below ");
    const PhysicsCastIgnoreScope inner({}, false);
    EXPECT_EQ(found(), "");
  }
  EXPECT_EQ(found(), "held below ");
  EXPECT_EQ(held->object().layer, 5);
}

TEST_F(FrameToolsTest, FindsWhatLiesDeepBelow) {
  const Ref<Scene> scene = Play([](Scene& scene) {
    const auto ship = scene.Named("ship").Add<BoxCollider>(Vec2{1, 1});
    ship->Add("deck")->Add("mast")->Add("sail");
    ship->Add("sail");
  });
  const SceneObject& ship = *scene->root().Find("ship");
  using enum SearchType;
  const struct {
    const char* path;
    SearchType type;
    const char* above;
  } cases[] = {{"sail", BreadthFirst, "ship"},
               {"sail", DepthFirst, "mast"},
               {"mast/sail", BreadthFirst, "mast"},
               {"mast/sail", DepthFirst, ""},
               {"ship", BreadthFirst, ""}};
  for (const auto& [path, type, above] : cases) {
    const Ref<SceneObject> found = FindDeepChild(ship, path, type);
    EXPECT_EQ(found ? found->parent()->name() : "", above) << path << " " << int(type);
  }
  EXPECT_TRUE(GetComponentInRoot<Collider>(*FindDeepChild(ship, "mast")));
}

TEST(BezierPoint, GoesFromTheFirstPointToTheLast) {
  const Vec3 a, b{0, 4}, c{4, 4}, d{4, 0};
  EXPECT_EQ(CalculateQuadraticBezierPoint(a, b, c, .5f), Vec3(1, 3));
  EXPECT_EQ(CalculateCubicBezierPoint(a, b, c, d, .5f), Vec3(2, 3));
  EXPECT_EQ(CalculateCubicBezierPoint(a, b, c, d, 1), d);
}

TEST(FitRectIntoBounds, GrowsOrShrinksToTheNearerSides) {
  EXPECT_EQ(FitRectIntoBounds({4, 2}, {8, 8}), Vec2(8, 4));
  EXPECT_EQ(FitRectIntoBounds({4, 2}, {8, 1}), Vec2(2, 1));
}

}  // namespace Zelmor
