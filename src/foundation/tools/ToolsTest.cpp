#include <filesystem>

#include "engine/test/TestApp.h"
#include "foundation/tools/Average.h"
#include "foundation/tools/DirectoryUtility.h"
#include "foundation/tools/RandomUtility.h"
#include "foundation/tools/ScriptableConfigBase.h"
#include "foundation/tools/Timer.h"

namespace Zelmor {

using namespace std::chrono_literals;

class ToolsTest : public TestApp {};

class HarbourConfig : public ScriptableConfigBase<HarbourConfig> {
 public:
  int boats = 2;
  static HarbourConfig& harbour() { return Instance(); }
};
class FleetConfig : public ScriptableConfigBase<FleetConfig> {
 public:
  int boats = 2;
  static FleetConfig& fleet() { return Instance(); }
};
static const ConfigOf<FleetConfig> fleet([](FleetConfig& fleet) { fleet.boats = 7; });

TEST_F(ToolsTest, AClassHasOneConfiguration) {
  EXPECT_EQ(FleetConfig::fleet().boats, 7);
  EXPECT_EQ(HarbourConfig::harbour().boats, 2);
  HarbourConfig::harbour().boats = 3;
  EXPECT_EQ(HarbourConfig::harbour().boats, 3);
}

TEST_F(ToolsTest, SumsUpNumbers) {
  const struct {
    std::vector<float> values;
    std::string expected;
  } cases[] = {
      {{3, 2, 1, 2}, "Averages: Mean = 2, Median = 2, Mode = 2, Range = 2"},
      {{1, 2, 1, 2}, "Averages: Mean = 1.5, Median = 1.5, Mode = 1,2, Range = 1"},
      {{5}, "Averages: Mean = 5, Median = 5, Mode = 5, Range = 0"},
      {{}, "Averages: Mean = 0, Median = 0, Mode = , Range = 0"},
  };
  for (const auto& [values, expected] : cases) EXPECT_EQ(Average(values).ToString(), expected);
}

TEST_F(ToolsTest, ShufflesNumbersInARow) {
  std::vector<int> indices = RandomUtility::GenerateShuffledIndices(3, 7);
  std::ranges::sort(indices);
  EXPECT_EQ(indices, (std::vector{3, 4, 5, 6}));
  EXPECT_TRUE(RandomUtility::GenerateShuffledIndices(2, 2).empty());
  EXPECT_THROW(RandomUtility::GenerateShuffledIndices(2, 1), OverflowError);
}

TEST_F(ToolsTest, ATimerRunsDownToExactly0) {
  static const AssetOf<Timer> timer("Timer", [](Timer& timer) { timer.defaultStartingTime = 1500ms; });
  static int completions;
  completions = 0;
  timer->ResetTime();
  EXPECT_EQ(timer->timeNormal(), 0);
  struct Host : Component {
    void OnEnabled() override {
      StartRoutine(timer->StartTimer([] { ++completions; }));
    }
  };
  Play([](Scene& scene) { scene.Add<Host>(); });
  Run(1);
  EXPECT_NEAR(timer->value(), .5f, .03f);
  EXPECT_EQ(completions, 0);
  Run(1);
  EXPECT_EQ(timer->value(), 0);
  EXPECT_EQ(timer->timeNormal(), 1);
  EXPECT_EQ(completions, 1);
}

TEST_F(ToolsTest, CopiesAndDeletesFolders) {
  const std::string harbour = folder.path + "/harbour", copy = harbour + "/old/copy";
  const auto write = [&](const std::string& text) {
    std::filesystem::create_directories(harbour + "/boats/small");
    WriteFile(harbour + "/quay.txt", text);
    WriteFile(harbour + "/boats/small/raft.txt", text);
  };
  write("1");
  DirectoryCopy(harbour, copy, true);
  EXPECT_EQ(ReadFile(copy + "/boats/small/raft.txt"), "1");
  write("2");
  DirectoryCopy(harbour, copy, false);
  EXPECT_EQ(ReadFile(copy + "/quay.txt") + ReadFile(copy + "/boats/small/raft.txt"), "21");
  EXPECT_THROW(DirectoryCopy(folder.path + "/none", copy, true), FileError);

  DeleteDirectory(copy, true, true);
  EXPECT_THROW(DeleteDirectory(copy, false, false), std::filesystem::filesystem_error);
  EXPECT_TRUE(FileExists(copy + "/quay.txt"));
  DeleteDirectory(copy, false, true);
  DeleteDirectory(copy, false, true);
  DeleteDirectory(harbour + "/old", true, false);
  EXPECT_FALSE(std::filesystem::exists(harbour + "/old"));
}

}  // namespace Zelmor
