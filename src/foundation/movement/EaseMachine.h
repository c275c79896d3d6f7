#pragma once

#include "engine/core/Component.h"
#include "engine/core/Ease.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Plays an easing over time and hands each frame's value to a callback.
struct EaseMachine {
  Easing easing;
  float defaultDuration = 1;

  /// Stops `routine` and stores the new play there. `onPlay` never gets the value at the very end; a
  /// continuous play repeats the value just before it until it is stopped. A negative duration means
  /// `defaultDuration`.
  void Play(Component& runner, RoutineHandle& routine, std::function<void(float)> onPlay,
            bool isContinuous = false, float duration = -1) const;
  static void Stop(const RoutineHandle& routine) { Component::StopRoutine(routine); }
  /// The same play as a routine that the caller starts.
  Routine Play(std::function<void(float)> onPlay, bool isContinuous = false, float duration = -1) const;
  /// Returns the value at `time`, and hands it to `onPlay` too.
  float Play(float time, const std::function<void(float)>& onPlay = nullptr, float duration = -1) const;

  float GetDuration(float duration) const { return duration < 0 ? defaultDuration : duration; }
  /// Clamps `time` to the duration.
  float GetTime(float time, float duration) const;
};

}  // namespace Zelmor
