#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/data/TimeSpan.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A countdown in game time that can be held, lengthened and cut short while it runs.
class TimeRunner {
 public:
  /// Run the routine on the component that owns this runner; an earlier countdown then ends without
  /// completing. `onUpdate` gets the seconds left in each frame, and `onComplete` runs in the frame after
  /// they have run out.
  Routine StartTimer(TimeSpan duration, Event<float> onUpdate = {}, Event<> onComplete = {});

  float timerSeconds() const { return _timerSeconds; }
  float durationSeconds() const { return _durationSeconds; }
  bool isPaused() const { return _isPaused; }

  void Add(float seconds) { _timerSeconds += seconds; }
  void Set(float seconds) { _timerSeconds = seconds; }
  void Reset() { _timerSeconds = _durationSeconds; }
  void Pause() { _isPaused = true; }
  void Unpause() { _isPaused = false; }
  /// Ends the countdown without completing it.
  void Stop() { ++_run; }

 private:
  float _timerSeconds = 0, _durationSeconds = 0;
  bool _isPaused = false;
  int _run = 0;
};

}  // namespace Tandrel
