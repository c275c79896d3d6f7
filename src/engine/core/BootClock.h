#pragma once

namespace Engine {

/// The seconds since the device was switched on, those of its sleep included. Unlike the `WallClock`, nobody
/// puts it right. Tests put a time of their own here.
struct BootClock {
  static double now();
  static void Set(double seconds);
};

}  // namespace Engine
