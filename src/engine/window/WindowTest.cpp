#include "engine/window/Window.h"

#include "engine/drawing/Graphics.h"
#include "engine/drawing/PixelSource.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"

// Graphics drivers leak a little. These are missing in a build without sanitizers.
extern "C" [[gnu::weak]] void __lsan_disable();
extern "C" [[gnu::weak]] void __lsan_enable();

namespace Engine {

class WindowTest : public TestApp {
 protected:
  WindowTest() {
    if (__lsan_disable) __lsan_disable();
  }
  ~WindowTest() override {
    if (__lsan_enable) __lsan_enable();
  }
};

TEST_F(WindowTest, ALaterWindowShowsTheSameLetters) {
  Play([](Scene& scene) { scene.Add<Label>("Ahoy", Theme::title); });
  const auto picture = [&] {
    Window window("", Window::Kind::Hidden, 192, 108);
    window.SavePicture(folder.path + "/ahoy.png");
    return ReadFile(folder.path + "/ahoy.png");
  };
  const std::string first = picture();
  EXPECT_TRUE(picture() == first);
}

TEST_F(WindowTest, APictureIsLoadedNoLargerThanTheDriverTakes) {
  Play([](Scene& scene) { scene.Add<Canvas>()->Add<Image>("", 100.f); });
  const std::string file = folder.path + "/wide.png";
  PNG::Write({64, 4, 4, std::vector<uint8_t>(64 * 4 * 4, 255)}, file);
  FindAny<Image>()->picture(MakePicture("wide", ReadFile(file)));
  Window window("", Window::Kind::Hidden, 1920, 1080);
  RunState<Graphics>().maxTextureSize = 16;
  window.Draw();
  EXPECT_EQ(PixelSource::loadedBytes(), 4u * (16 + 8 + 4 + 2 + 1));
}

}  // namespace Engine
