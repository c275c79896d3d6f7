#pragma once

#include <cstdint>

namespace Engine {

/// The engine's clock, in seconds since the run began. Game time stands still while `scale` is 0.
struct Time {
  static double now();
  static float delta();
  static double unscaledNow();
  static float unscaledDelta();
  static float scale();
  static void scale(float value);
  /// The length of a physics step.
  static constexpr float fixedDelta = .02f;
  static int frame();
};

/// The wall clock: 100-nanosecond ticks since the start of the year 1, in universal time.
/// Tests put a date of their own here. Any thread may ask while the app runs.
struct WallClock {
  static int64_t utcTicks();
  /// How far local time is ahead of universal time at that moment.
  static int64_t localOffsetTicks(int64_t utcTicks);
  static void Set(int64_t utcTicks, int64_t localOffsetTicks = 0);
};

}  // namespace Engine
