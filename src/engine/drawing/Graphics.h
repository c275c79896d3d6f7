#pragma once

namespace Engine {

/// What the device can draw, as `RunState<Graphics>()`. All is 0 until a window has opened.
struct Graphics {
  int maxTextureSize = 0;
  int shaderLevel = 0;      ///< 32 for version 3.2.
  int memoryMegabytes = 0;  ///< Stays 0 where the driver doesn't tell.
  int windowCount = 0;      ///< How many windows have opened so far. A window takes its textures with it.

  static Graphics AskDriver();
  /// Returns once the driver has finished all the drawing that it was given.
  static void AwaitDriver();
};

}  // namespace Engine
