#pragma once

#include "engine/core/Component.h"
#include "minigame/framework/TimeRunner.h"

namespace Tandrel::Library {

/// Counts the reading time down, unseen, and then a while longer for finishing the page.
class LibraryTimer : public Component {
 public:
  enum class State { MainDuration, GracePeriod, Completed };

  Event<> onGracePeriodEnter, onTimeout;

  State state() const { return _state; }
  /// Starts with the remaining reading time, or with the configured main duration when none remains.
  void Begin();
  /// Stops the countdown and keeps what is left of the main duration for the next reading.
  void SetRemainingReadingTime();

  // These act on the countdown that runs.
  void Increase(float seconds) { _timeRunner.Add(seconds); }
  void Decrease(float seconds) { _timeRunner.Add(-seconds); }
  void Set(float seconds) { _timeRunner.Set(seconds); }
  void Resetup() { _timeRunner.Reset(); }
  void Pause() { _timeRunner.Pause(); }
  void Unpause() { _timeRunner.Unpause(); }

 private:
  void BeginGracePeriod();
  void Timeout();

  State _state = State::MainDuration;
  TimeRunner _timeRunner;
  TimeSpan _gracePeriodDuration;
};

}  // namespace Tandrel::Library
