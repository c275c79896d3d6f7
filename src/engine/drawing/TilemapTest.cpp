#include "engine/drawing/Tilemap.h"

#include "engine/core/Scene.h"
#include "engine/test/TestApp.h"

namespace Engine {

using TilemapTest = TestApp;

TEST_F(TilemapTest, UsedCellsAreWalkedColumnByColumnAndFitTheirBounds) {
  const Ref<Tilemap> map = Play([](Scene&) {})->Add<Tilemap>(Vec2{2, 1});
  const Ref<Tile> rock = MakeAsset<Tile>("rock"), sand = MakeAsset<Tile>("sand");
  map->SetTiles({"r.s", "s.r"}, {{'r', rock}, {'s', sand}});
  map->SetTile({-1, 3}, rock);
  map->SetTile({2, 0}, nullptr);

  std::vector<std::pair<std::string, Cell>> walked;
  map->ForEachUsedCell([&](Tile& tile, Cell cell) { walked.emplace_back(tile.name(), cell); });
  EXPECT_EQ(walked,
            (decltype(walked){{"rock", {-1, 3}}, {"sand", {0, 0}}, {"rock", {0, 1}}, {"sand", {2, 1}}}));

  const CellBounds bounds = map->cellBounds();
  EXPECT_EQ(bounds.size, (Cell{4, 4, 1}));
  EXPECT_EQ(map->GetTile(bounds.Absolute({3, 1})), sand);
  EXPECT_EQ(bounds.Flatten({3, 1}), 7);
  EXPECT_EQ(map->GetCellCenterLocal({-1, 3}), Vec3(-1, 3.5f));
}

}  // namespace Engine
