#pragma once

#include "engine/data/DateTime.h"
#include "engine/ui/Label.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Counts down to the time when something may be done again: the next lesson, the next book.
class CooldownUI : public Component {
 public:
  Ref<Label> timerLabel;
  // The formats for an hour or more, for a minute or more, and for less.
  std::string timeFormatHMS = "{0}:{1:00}:{2:00}", timeFormatMS = "{0}:{1:00}", timeFormatS = "{0}";
  std::optional<DateTime> availability;

  Event<TimeSpan> onTick;  ///< Raised each frame with the time that is left.
  Event<> onCooldownEnded;

  /// Restarts the countdown. If `availability` is unset or past, `onCooldownEnded` is raised inside the call.
  void StartCooldown();
  /// Restarts the countdown at 30 seconds.
  void FastForward();

 private:
  double secondsByTheClock() const;
  void Track(double seconds);
  Routine TrackCooldown(double seconds);
  std::string TextOf(TimeSpan left) const;

  RoutineHandle _cooldownRoutine;
};

}  // namespace Tandrel
