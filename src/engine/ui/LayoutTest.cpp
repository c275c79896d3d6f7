#include "engine/ui/Layout.h"

#include "engine/drawing/Units.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Engine {

class LayoutTest : public TestApp {
 protected:
  /// Its area on the canvas.
  static Rect AreaOf(const Component& component) {
    const auto corners = WorldCorners(component.object());
    return {corners[0].xy() * canvasUnitsPerFieldUnit, corners[2].xy() * canvasUnitsPerFieldUnit};
  }
  static void ExpectArea(const Component& component, Rect expected) {
    const Rect area = AreaOf(component);
    EXPECT_LT(Length(area.min - expected.min) + Length(area.max - expected.max), .1f)
        << component.object().name() << " at " << area.min.x << ", " << area.min.y << " to " << area.max.x
        << ", " << area.max.y;
  }
};

static Ref<Panel> AddBox(const Spot& spot, float width, float height) {
  return spot.Size(width, height).Add<Panel>(Surface{});
}

TEST_F(LayoutTest, RowsAndGridsShareTheirRoom) {
  static Ref<Panel> icon, covering;
  static Ref<Label> words;
  static std::vector<Ref<Panel>> cells;
  Play([](Scene& scene) {
    auto canvas = scene.Add<Canvas>();
    auto row = canvas->Size(600, 200).Add<Row>(20.f);
    row->rect().padding = {10, 0};
    icon = AddBox(row->Named("icon"), 100, 100);
    words = row->Grow().Add<Label>("Words that need more than the one line they are given here", Theme::body);
    covering = row->Fill(5).Add<Panel>(Surface{});
    auto grid = canvas->At(TopLeft).Size(320, 210).Add<Grid>(3, 10.f);
    cells.clear();
    for (int i = 0; i < 4; ++i) cells.push_back(AddBox(grid->Named("cell"), 10, 10));
  });
  ExpectArea(*icon, {{-290, -50}, {-190, 50}});
  ExpectArea(*covering, {{-295, -95}, {295, 95}});
  EXPECT_FLOAT_EQ(AreaOf(*words).Width(), 460);  // what the icon leaves
  EXPECT_GT(AreaOf(*words).Height(), 100);       // so they break
  ExpectArea(*cells[1], {{-850, 440}, {-750, 540}});
  ExpectArea(*cells[3], {{-960, 330}, {-860, 430}});
}

TEST_F(LayoutTest, WhatChangedWhileAwayIsInPlaceOnReturn) {
  static Ref<Row> row;
  static Ref<Panel> first, second;
  Play([](Scene& scene) {
    row = scene.Add<Canvas>()->Add<Row>(0.f);
    first = AddBox(row->Named("first"), 100, 100);
    second = AddBox(row->Named("second"), 100, 100);
  });
  ExpectArea(*second, {{0, -50}, {100, 50}});
  row->SetActive(false);
  first->rect().size.x = 300;
  app.Frame();
  row->SetActive(true);
  LayOutCanvases();  // at once
  ExpectArea(*second, {{100, -50}, {200, 50}});
  first->SetActive(false);
  app.Frame();
  ExpectArea(*second, {{-50, -50}, {50, 50}});
}

TEST_F(LayoutTest, WhatIsMovedByHandStaysThere) {
  static Ref<Panel> box;
  Play([](Scene& scene) { box = AddBox(scene.Add<Canvas>()->Named("box").At(TopRight), 100, 100); });
  box->object().position({3, 2});  // pivots are where it's anchored
  EXPECT_FLOAT_EQ(box->object().anchoredPosition().x, 300 - 960);
  box->rect().size = {200, 200};
  app.Frame();
  ExpectArea(*box, {{100, 0}, {300, 200}});
  box->object().anchoredPosition({0, 0});
  ExpectArea(*box, {{760, 340}, {960, 540}});
  EXPECT_TRUE(ContainsScreenPoint(box->object(), {1919, 1079}));
  EXPECT_FALSE(ContainsScreenPoint(box->object(), {1700, 1079}));
}

}  // namespace Engine
