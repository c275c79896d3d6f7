#include "app-frame/selection/SemirandomSelector.h"

#include <set>

#include "engine/device/Preferences.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

class SemirandomSelectorTest : public TestApp {
 protected:
  template <class List>
  std::vector<int> Pick(const List& list, int times) {
    std::vector<int> picks;
    for (int i = 0; i < times; ++i) picks.push_back(selector.SelectItem(list));
    return picks;
  }

  const Ref<HistoryQueueSelectionBuilder> history = MakeAsset<HistoryQueueSelectionBuilder>("history");
  const Ref<FrogLeapSelectionBuilder> frog = MakeAsset<FrogLeapSelectionBuilder>("frog");
  const Ref<RuntimeCacheStorage> cache = MakeAsset<RuntimeCacheStorage>("cache");
  SemirandomSelector selector{history, cache};
  const std::vector<int> four{10, 20, 30, 40};
};

TEST_F(SemirandomSelectorTest, HoldsTheLatestPicksBack) {
  history->usedQueueSize = 9;
  const std::vector<int> picks = Pick(four, 8);
  EXPECT_EQ(std::set(picks.begin(), picks.begin() + 4).size(), 4u);
  EXPECT_TRUE(std::equal(picks.begin(), picks.begin() + 4, picks.begin() + 4));

  history->usedQueueSize = 1;
  std::vector<int> many = Pick(four, 100);
  EXPECT_EQ(std::ranges::adjacent_find(many), many.end());
  EXPECT_EQ(std::set(many.begin(), many.end()).size(), 4u);
  EXPECT_EQ(history->ToString({4, {2, 3}}), "History Queue:\t\n{\n\t3,\n}");
  EXPECT_THROW(selector.SelectItem(std::vector<int>()), ArgumentError);
}

TEST_F(SemirandomSelectorTest, LeapsLikeAFrog) {
  selector.selectionBuilder = frog;
  frog->randomMin = 3;  // the bounds may come in either order
  frog->randomMax = 1;
  const std::vector<int> places{0, 1, 2, 3, 4};
  const std::vector<int> picks = Pick(places, 50);
  for (size_t i = 1; i < picks.size(); ++i) {
    const int leap = (picks[i] - picks[i - 1] + 5) % 5;
    EXPECT_TRUE(leap == 1 || leap == 2) << leap;
  }
  frog->randomMin = frog->randomMax = 0;
  EXPECT_EQ(selector.SelectItem(places), selector.SelectItem(places));
  EXPECT_EQ(Pick(std::vector{7}, 3), (std::vector{7, 7, 7}));
}

TEST_F(SemirandomSelectorTest, RemembersOnTheDevice) {
  history->usedQueueSize = 3;
  selector.storage = MakeAsset<PreferencesStorage>("voices");
  const std::vector<int> picks = Pick(four, 4);
  selector.storage = MakeAsset<PreferencesStorage>("voices");
  EXPECT_EQ(Pick(four, 4), picks);

  for (const char* stored : {R"({"collectionSize": 4, "usedIndexes": [9, -1]})", R"("?")",
                             R"({"usedIndexes": 3})", R"({"collectionSize": 2})"}) {
    Preferences::Set("Semirandom : voices", JSONNode::Parse(stored));
    const std::vector<int> anew = Pick(four, 4);
    EXPECT_EQ(std::set(anew.begin(), anew.end()).size(), 4u) << stored;
  }
}

}  // namespace Zelmor
