#include "engine/drawing/JPEG.h"

#include "engine/data/Crypto.h"
#include "engine/drawing/Picture.h"
#include "engine/test/TestApp.h"

namespace Engine {

TEST(JPEGTest, APictureIsReadByItsContent) {
  const std::string orange = FromBase64(
      "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAAEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEB"
      "AQEBAQEBAQEBAQEBAQEBAQH/2wBDAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEB"
      "AQEBAQEBAQEBAQEBAQH/wAARCAACAAMDAREAAhEBAxEB/8QAFAABAAAAAAAAAAAAAAAAAAAACP/EABQQAQAAAAAAAAAAAAAA"
      "AAAAAAD/xAAUAQEAAAAAAAAAAAAAAAAAAAAK/8QAFBEBAAAAAAAAAAAAAAAAAAAAAP/aAAwDAQACEQMRAD8AXAq5KD//2Q==");
  EXPECT_EQ(MakePicture("orange.png", orange)->area.Size(), Vec2(3, 2));
  const std::vector<uint8_t> pixels = JPEG("orange", orange).Read().bytes;
  ASSERT_EQ(pixels.size(), 3u * 2 * 4);
  for (size_t i = 0; i < pixels.size(); ++i) EXPECT_NEAR(pixels[i], (std::array{255, 128, 0, 255})[i % 4], 2);
  EXPECT_THROW(MakePicture("cut off", orange.substr(0, 40)), InvalidDataError);
}

}  // namespace Engine
