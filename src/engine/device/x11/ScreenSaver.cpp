#include "engine/device/x11/ScreenSaver.h"

#include <SDL.h>
// These define common words as macros, so this file has a folder of its own.
#include <SDL_syswm.h>
#ifdef SDL_VIDEO_DRIVER_X11
#include <X11/extensions/scrnsaver.h>
#endif

namespace Engine {

void ResumeX11ScreenSaver() {
#ifdef SDL_VIDEO_DRIVER_X11
  SDL_SysWMinfo system;
  SDL_VERSION(&system.version);
  if (!SDL_GetWindowWMInfo(SDL_GL_GetCurrentWindow(), &system) || system.subsystem != SDL_SYSWM_X11) return;
  // Only the connection that has stopped the saver can undo it: SDL's own. SDL has loaded the library too.
  static void* const library = SDL_LoadObject("libXss.so.1");
  static const auto askVersion =
      decltype(&XScreenSaverQueryVersion)(SDL_LoadFunction(library, "XScreenSaverQueryVersion"));
  static const auto suspend =
      decltype(&XScreenSaverSuspend)(SDL_LoadFunction(library, "XScreenSaverSuspend"));
  Display* const display = system.info.x11.display;
  int major = 0, minor = 0;
  if (!askVersion || !suspend || !askVersion(display, &major, &minor)) return;
  // An older server would end the app for a request that it doesn't know.
  if (major > 1 || (major == 1 && minor >= 1)) suspend(display, False);
#endif
}

}  // namespace Engine
