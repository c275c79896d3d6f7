#include "minigame/framework/levels/LevelGenerator.h"

#include "engine/core/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Visual.h"
#include "engine/test/TestApp.h"
#include "minigame/framework/levels/LevelPieceProvider.h"

namespace Tandrel {
namespace {

using enum LevelPiece::Direction;

const AssetOf<UniqueLevelPieceProvider> planks("Test planks"), tiles("Test tiles");

TEMPLATE(plank, LevelPiece& plank) {
  plank.boundsSize = {2, 2};
  plank.neighborsToGenerate = {{LevelPiece::Direction::Right, planks}};
}

TEMPLATE(tile, LevelPiece& tile) {
  tile.boundsSize = {4, 2};
  for (int side = 0; side < 8; ++side) tile.neighborsToGenerate[LevelPiece::Direction(side)] = tiles;
}

class LevelGeneratorTest : public TestApp {
 protected:
  LevelGeneratorTest() {
    planks->pieces = {plank};
    tiles->pieces = {tile};
  }
  template <class Kind = LevelGenerator2D>
  Ref<Kind> AddGenerator(const Template<LevelPiece>& root, Rect area) {
    const Ref<Kind> generator = scene->Add<Kind>();
    generator->rootPieces = {generator->Add(root)};
    generator->generationArea = area;
    generator->isGenerateImmediatelyAtStart = true;
    return generator;
  }
  size_t pieceCount() const { return scene->root().GetAllBelow<LevelPiece>().size(); }

  const Ref<Scene> scene = app.scenes.Create("Level");
};

TEST_F(LevelGeneratorTest, FillsEachCellOfItsAreaOnce) {
  const Ref<LevelGenerator2D> generator = AddGenerator(tile, {{-1, 0}, {2, 2}});
  generator->rootPieces.push_back(tile);
  generator->isInfiniteAtRuntime = false;
  Run(.2f);
  EXPECT_EQ(TakeErrors(), 1) << "a template can't be a root";
  EXPECT_EQ(pieceCount(), 12u);
  const Ref<LevelPiece> corner = generator->GetPiece({2, 2});
  EXPECT_EQ(corner->object().position(), Vec3(8, 4));
  EXPECT_EQ(corner->object().name(), "tile");
  EXPECT_EQ(corner->neighbors[Down], generator->GetPiece({2, 1}));

  const Ref<LevelPiece> spare = scene->Add<LevelPiece>();
  generator->ReplacePiece(corner, spare);
  corner->object().Destroy();
  EXPECT_EQ(generator->GetPiece({2, 1})->neighbors[Up], spare);
  generator->Clear();
  generator->GenerateImmediately();
  Run(.2f);
  EXPECT_EQ(TakeErrors(), 1);
  EXPECT_EQ(pieceCount(), 12u);
}

TEST_F(LevelGeneratorTest, GrowsWithTheViewAndRestsWhatItHasLeft) {
  const Ref<LevelGenerator2D> generator = AddGenerator(plank, {{0, 0}, {3, 0}});
  const Ref<Camera> camera = scene->Add<Camera>();
  const auto travel = [&](std::initializer_list<float> stops) {
    for (const float x : stops) {
      camera->object().position({x, 0});
      Run(.3f);
    }
  };
  const auto isOn = [&](int index) { return generator->GetPiece(index)->object().activeSelf(); };
  travel({0, 10, 20});
  EXPECT_EQ(generator->GetPiece(16)->object().position(), Vec3(32, 0));
  EXPECT_FALSE(generator->GetPiece(17));
  EXPECT_TRUE(isOn(0) && !isOn(1) && !isOn(3) && isOn(4));
  travel({10, 0});
  EXPECT_TRUE(isOn(1) && !isOn(16));
  EXPECT_EQ(pieceCount(), 17u);
  travel({50});
  EXPECT_TRUE(isOn(25)) << "it catches up with a leap";
}

TEST_F(LevelGeneratorTest, ASmallPieceBesideALargeOneWaitsUntilItIsSeen) {
  const Ref<LevelGenerator2D> generator = AddGenerator(plank, {});
  generator->rootPieces[0]->boundsSize = {60, 2};
  scene->At({18, 0}).Add<Camera>();
  Run(.3f);
  EXPECT_EQ(pieceCount(), 2u);
}

TEST_F(LevelGeneratorTest, GrowsOnlyWhereItsWindowShowsIt) {
  const Ref<LevelGenerator3D> generator = AddGenerator<LevelGenerator3D>(plank, {});
  generator->bounds = generator->object();
  generator->Attach<Visual>()->size({5, 5});
  Run(.3f);
  EXPECT_EQ(pieceCount(), 3u);
}

TEST_F(LevelGeneratorTest, ProvidersGoByAVariableOrByKind) {
  const Ref<IntVariable> round = MakeAsset<IntVariable>("Round");
  const Ref<IndexBasedLevelPieceProvider> byRound = MakeAsset<IndexBasedLevelPieceProvider>("By round");
  byRound->index = round;
  byRound->pieces = {{0, planks}, {1, tiles}};
  round->value(1);
  EXPECT_EQ(byRound->GetLevelPiece()->object().name(), "tile");
  round->value(2);
  EXPECT_THROW(byRound->GetLevelPiece(), KeyNotFoundError);

  const Ref<LevelPieceSet> set = MakeAsset<LevelPieceSet>("Floors");
  set->types = {{"stone", {tile}}, {"wood", {plank}}};
  EXPECT_EQ(set->GetRandomPiece("wood")->object().name(), "plank");
  EXPECT_FALSE(set->GetRandomPiece("Wood"));
}

}  // namespace
}  // namespace Tandrel
