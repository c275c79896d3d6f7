#pragma once

namespace Engine {

/// Has X11's own screen saver run again. SDL stops it where the desktop offers no service for that, and then
/// never lets it go on. Elsewhere this does nothing.
void ResumeX11ScreenSaver();

}  // namespace Engine
