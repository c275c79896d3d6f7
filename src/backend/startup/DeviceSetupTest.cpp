#include "backend/startup/DeviceSetup.h"

#include <SDL.h>

#include "engine/input/Pointers.h"
#include "engine/test/TestApp.h"

namespace Tandrel {

class DeviceSetup : public TestApp {
 protected:
  DeviceSetup() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_Init(SDL_INIT_VIDEO);
  }
  ~DeviceSetup() override { SDL_Quit(); }

  /// Whether the screen may go dark after so many more seconds.
  bool MaySleep(float seconds = 0) {
    app.Frame(seconds);
    return SDL_IsScreenSaverEnabled();
  }
};

TEST_F(DeviceSetup, ABookKeepsTheScreenAwakeOnlyWhileSomebodyIsThere) {
  EXPECT_TRUE(MaySleep());
  Play([](Scene& scene) { scene.Add<SleepTimeoutHandler>(); });
  EXPECT_FALSE(MaySleep(590));
  EXPECT_TRUE(MaySleep(20));
  Pointers::Current().Press(1, {});
  EXPECT_FALSE(MaySleep());

  app.TellPause(true);
  EXPECT_TRUE(SDL_IsScreenSaverEnabled());
  app.TellPause(false);
  EXPECT_FALSE(MaySleep());
  Play([](Scene&) {});
  EXPECT_TRUE(MaySleep());
}

}  // namespace Tandrel
