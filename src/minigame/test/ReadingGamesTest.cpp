#include <gtest/gtest.h>

#include "engine/core/Scene.h"
#include "literacy/curriculum/MinigameSelection.h"

namespace Tandrel {

static bool IsThereATestNamed(const std::string& name) {
  const testing::UnitTest& all = *testing::UnitTest::GetInstance();
  for (int suite = 0; suite < all.total_test_suite_count(); ++suite) {
    const testing::TestSuite& tests = *all.GetTestSuite(suite);
    for (int test = 0; test < tests.total_test_count(); ++test) {
      if (tests.GetTestInfo(test)->name() == name) return true;
    }
  }
  return false;
}

TEST(ReadingGames, EachThatALessonCanOpenIsPlayedByTheFourChildren) {
  using TandrelDatabase::MinigameSelection;
  for (const Engine::SceneEntry& scene : Engine::SceneEntry::all()) {
    if (!EnumNames<MinigameSelection>::Parse(scene.name)) continue;
    EXPECT_TRUE(IsThereATestNamed("ReadingPaysIn" + scene.name))
        << scene.name << " needs a test of that name, which calls MinigameTest::ExpectThatReadingPays";
  }
}

}  // namespace Tandrel
