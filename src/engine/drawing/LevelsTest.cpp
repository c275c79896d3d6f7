#include "engine/drawing/Levels.h"

#include <filesystem>

#include "engine/test/TestApp.h"

namespace Engine {

class LevelsTest : public TestApp {};

TEST_F(LevelsTest, APictureIsKeptNoLargerThanTheLevelThatShows) {
  const std::pair<float, int> cases[] = {{5000, 0}, {INFINITY, 0}, {800, 0}, {600, 1},
                                         {400, 1},  {128, 3},      {0, 10}};
  for (const auto& [shownWidth, level] : cases)
    EXPECT_EQ(Levels::NeededFor(1024, shownWidth), level) << shownWidth;
}

TEST_F(LevelsTest, StoredLevelsComeBackFromAnyOneOnAndADamagedFileIsTold) {
  Bitmap whole{21, 6, 4, std::vector<uint8_t>(21 * 6 * 4)};
  for (size_t i = 0; i < whole.bytes.size(); ++i) whole.bytes[i] = uint8_t(i * i / 7);
  const std::string file = folder.path + "/boat.levels";
  Levels::Of(whole).Write(file);
  for (const auto& [first, width, count] : {std::tuple(0, 21, 5u), {2, 5, 3u}, {9, 1, 1u}}) {
    const std::vector<Bitmap> read = Levels::Read(file, first).bitmaps;
    ASSERT_EQ(read.size(), count);
    EXPECT_EQ(read.front().width, width);
    EXPECT_EQ(read.front().bytes, Levels::Of(whole, first).bitmaps.front().bytes);
  }
  std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2);
  EXPECT_THROW(Levels::Read(file, 0), InvalidDataError);
}

}  // namespace Engine
