#include "app-frame/small-ui/CooldownUI.h"

#include "engine/core/Time.h"
#include "engine/data/Format.h"

namespace Tandrel {

void CooldownUI::StartCooldown() { Track(secondsByTheClock()); }

void CooldownUI::FastForward() { Track(30); }

double CooldownUI::secondsByTheClock() const {
  return availability ? (*availability - DateTime::Now()).totalSeconds() : 0;
}

void CooldownUI::Track(double seconds) {
  StopRoutine(_cooldownRoutine);
  _cooldownRoutine = StartRoutine(TrackCooldown(seconds));
}

// The time left is the lesser of two: by the date, since no frames pass while the device sleeps, and by the
// frames, so that putting the device's clock back doesn't lengthen the wait.
Routine CooldownUI::TrackCooldown(double seconds) {
  for (; seconds > 0; seconds = std::min(seconds - Time::unscaledDelta(), secondsByTheClock())) {
    const TimeSpan left = TimeSpan::FromSeconds(seconds);
    if (const std::string text = TextOf(left); text != timerLabel->text()) timerLabel->text(text);
    onTick(left);
    co_await RealSeconds(0);
  }
  onCooldownEnded();
}

std::string CooldownUI::TextOf(TimeSpan left) const {
  if (left.totalMinutes() < 1) return Format(timeFormatS, left.seconds());
  if (left.totalHours() < 1) return Format(timeFormatMS, left.minutes(), left.seconds());
  return Format(timeFormatHMS, int(left.totalHours()), left.minutes(), left.seconds());
}

}  // namespace Tandrel
