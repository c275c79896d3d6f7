#include "engine/window/Window.h"

#include "engine/test/TestApp.h"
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

}  // namespace Engine
