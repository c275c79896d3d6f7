#pragma once

namespace Engine {

/// What the device can draw, as `RunState<Graphics>()`. All is 0 until a window has opened.
struct Graphics {
  int maxTextureSize = 0;
  int shaderLevel = 0;      ///< 32 for version 3.2.
  int memoryMegabytes = 0;  ///< Stays 0 where the driver doesn't tell.

  static Graphics AskDriver();
  /// Returns when all that the driver has been told is drawn.
  static void AwaitDriver();
};

}  // namespace Engine
