#pragma once

#include "engine/core/Component.h"
#include "engine/core/Ease.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Plays an easing over time for whoever wants each frame's value.
struct EaseMachine {
  Easing easing;
  float defaultDuration = 1;

  /// Replaces what runs in the routine's slot. The value at the very end is never told; a continuous play
  /// stays close before it until it is stopped. A negative duration means the default one.
  void Play(Component& runner, RoutineHandle& routine, std::function<void(float)> onPlay,
            bool isContinuous = false, float duration = -1) const;
  static void Stop(const RoutineHandle& routine) { Component::StopRoutine(routine); }
  /// The same play for the caller to run.
  Routine Play(std::function<void(float)> onPlay, bool isContinuous = false, float duration = -1) const;
  /// Tells and answers the value at one moment.
  float Play(float time, const std::function<void(float)>& onPlay = nullptr, float duration = -1) const;

  float GetDuration(float duration) const { return duration < 0 ? defaultDuration : duration; }
  /// Held between the start and the end.
  float GetTime(float time, float duration) const;
};

}  // namespace Zelmor
