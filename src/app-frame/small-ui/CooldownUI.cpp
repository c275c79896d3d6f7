#include "app-frame/small-ui/CooldownUI.h"

#include "engine/core/Time.h"
#include "engine/data/Format.h"

namespace Tandrel {

void CooldownUI::StartCooldown() {
  Track(availability ? (*availability - DateTime::Now()).totalSeconds() : 0);
}

void CooldownUI::FastForward() { Track(30); }

// No frames pass while the app is away.
void CooldownUI::OnAppPause(bool isPaused) {
  if (!isPaused && _cooldownRoutine && _cooldownRoutine->isRunning()) StartCooldown();
}

void CooldownUI::Track(double seconds) {
  StopRoutine(_cooldownRoutine);
  _cooldownRoutine = StartRoutine(TrackCooldown(seconds));
}

Routine CooldownUI::TrackCooldown(double seconds) {
  for (; seconds > 0; seconds -= Time::unscaledDelta()) {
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
