#pragma once

#include "engine/data/DateTime.h"
#include "engine/ui/Label.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Counts down to the time when something may be done again: the next lesson, the next book.
class CooldownUI : public Component {
 public:
  Ref<Label> timerLabel;
  // From an hour on, from a minute on, and below that.
  std::string timeFormatHMS = "{0}:{1:00}:{2:00}", timeFormatMS = "{0}:{1:00}", timeFormatS = "{0}";
  std::optional<DateTime> availability;

  Event<TimeSpan> onTick;  ///< With what is left, each frame.
  Event<> onCooldownEnded;

  /// Begins anew; with nothing to wait for it ends inside the call.
  void StartCooldown();
  /// Shows the last 30 seconds.
  void FastForward();

 private:
  double secondsByTheClock() const;
  void Track(double seconds);
  Routine TrackCooldown(double seconds);
  std::string TextOf(TimeSpan left) const;

  RoutineHandle _cooldownRoutine;
};

}  // namespace Tandrel
