#include "engine/test/TestApp.h"
#include "foundation/collections/CollectionAsset.h"
#include "foundation/collections/LFUObjectCache.h"
#include "foundation/collections/UniqueRandomizer.h"

namespace Zelmor {

class CollectionsTest : public TestApp {};

TEST_F(CollectionsTest, ReordersLists) {
  const struct {
    int from, to;
    std::string expected;
  } moves[] = {{1, 3, "ACDB"}, {3, 0, "DABC"}, {2, 2, "ABCD"}};
  for (const auto& [from, to, expected] : moves) {
    std::string list = "ABCD";
    Move(list, from, to);
    EXPECT_EQ(list, expected);
  }
  std::string list = "ABCD";
  EXPECT_THROW(Move(list, 1, 4), OutOfRangeError);

  Sort(list, [](char a, char b) { return a < b; });
  EXPECT_EQ(list, "DCBA");
}

TEST_F(CollectionsTest, TakesAndRemovesItems) {
  std::string list = "ABABC";
  EXPECT_EQ(TakeFirst(list), 'A');
  EXPECT_EQ(TakeLast(list), 'C');
  RemoveItemWithCondition(list, [](char item) { return item == 'B'; });
  EXPECT_EQ(list, "BA");
  EXPECT_TRUE(Remove(list, 'B'));
  EXPECT_FALSE(Remove(list, 'B'));
  RemoveItemWithCondition(list, [](char) { return true; });
  EXPECT_THROW(First(list), ArgumentError);
  EXPECT_THROW(TakeLast(list), ArgumentError);
  EXPECT_THROW(RandomItem(list), ArgumentError);
}

TEST_F(CollectionsTest, ASharedCollectionRefusesWhatLiesOutside) {
  auto& list = MakeAsset<GenericList<int>>("list")->items;
  list = {1, 2};
  list[1] = 3;
  Insert(list, 2, 4);
  RemoveAt(list, 0);
  EXPECT_EQ(list, (std::vector{3, 4}));
  for (const int outside : {-1, 2}) {
    EXPECT_THROW(list[outside], OutOfRangeError);
    EXPECT_THROW(RemoveAt(list, outside), OutOfRangeError);
  }
  EXPECT_THROW(Insert(list, 3, 0), OutOfRangeError);

  auto& queue = MakeAsset<RuntimeQueue<int>>("queue")->items;
  EXPECT_THROW(queue.back(), OutOfRangeError);
  EXPECT_THROW(queue.pop_front(), OutOfRangeError);

  auto& stack = MakeAsset<RuntimeStack<int>>("stack")->items;
  stack = {1, 2};
  EXPECT_EQ(TakeLast(stack), 2);
  auto& dictionary = MakeAsset<RuntimeDictionary<std::string, int>>("dictionary")->items;
  dictionary["a"] = 1;
  EXPECT_EQ(dictionary.At("a"), 1);
  EXPECT_THROW(dictionary.At("b"), KeyNotFoundError);
}

TEST_F(CollectionsTest, SelectsByWeight) {
  const auto itself = [](int weight) { return weight; };
  EXPECT_EQ(SelectHeaviestItemIndex(std::vector{0, 5, 5}, itself), 1);
  EXPECT_EQ(SelectHeaviestItemIndex(std::vector{-3, -1}, itself), 0);

  const std::vector weights{1, 0, 3};
  std::vector times{0, 0, 0};
  for (int i = 0; i < 1000; ++i) ++times[WeightedSelectionIndex(weights, 4, itself)];
  EXPECT_NEAR(times[0], 250, 50);
  EXPECT_EQ(times[1], 0);
  EXPECT_THROW(WeightedSelectionIndex(std::vector{0, 0}, 4, itself), ArgumentError);
}

TEST_F(CollectionsTest, ACacheForgetsWhatWasPutFirst) {
  LFUObjectCache<std::string, int> cache(2);
  cache.Put("a", 1);
  cache.Put("b", 2);
  cache.Put("a", 3);
  cache.Put("c", 4);
  EXPECT_EQ(cache.TryGet("b"), nullptr);
  EXPECT_EQ(cache.Get("a"), 3);
  EXPECT_EQ(cache.ToString(), "Key:\ta\nValue:\t3\nKey:\tc\nValue:\t4\n");
  EXPECT_THROW(cache.Get("b"), KeyNotFoundError);
}

TEST_F(CollectionsTest, DrawsNothingThatCameUpLately) {
  UniqueRandomizer<char> twoApart({'a', 'b', 'c'}, 2);
  for (char last = 0; const int i : std::views::iota(0, 50)) {
    const char next = twoApart.GetUniqueItem();
    EXPECT_NE(next, last) << i;
    last = next;
  }

  UniqueRandomizer<char> inTurn({'a', 'b', 'c'}, 3);
  std::string drawn;
  for (int i = 0; i < 6; ++i) drawn += inTurn.GetUniqueItem();
  EXPECT_EQ(drawn.substr(0, 3), drawn.substr(3));

  // A history longer than the list of items must not keep the randomizer from drawing.
  UniqueRandomizer<char> single({'a'}, 5);
  EXPECT_EQ(single.GetUniqueItem(), single.GetUniqueItem());

  // A reference to a destroyed object is never drawn.
  const Ref<Scene> scene = Play([](Scene&) {});
  const Ref<SceneObject> boat = scene->Add("boat"), raft = scene->Add("raft");
  UniqueRandomizer<Ref<SceneObject>> vessels({boat, raft, nullptr}, 1);
  raft->Destroy();
  app.Frame();
  for (int i = 0; i < 4; ++i) EXPECT_EQ(vessels.GetUniqueItem(), boat);
  boat->Destroy();
  app.Frame();
  EXPECT_THROW(vessels.GetSetWithUniqueFront(), InvalidOperationError);

  std::vector<char> set = twoApart.GetSetWithUniqueFront();
  std::ranges::sort(set);
  EXPECT_EQ(set, (std::vector{'a', 'b', 'c'}));
}

}  // namespace Zelmor
