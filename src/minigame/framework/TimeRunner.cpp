#include "minigame/framework/TimeRunner.h"

#include "engine/core/Time.h"

namespace Tandrel {

Routine TimeRunner::StartTimer(TimeSpan duration, Event<float> onUpdate, Event<> onComplete) {
  _timerSeconds = _durationSeconds = float(duration.totalSeconds());
  _isPaused = false;
  for (const int run = ++_run; run == _run; co_await NextFrame()) {
    if (_isPaused || Time::scale() == 0) continue;  // a paused countdown doesn't complete either
    if (_timerSeconds <= 0) {
      onComplete();
      co_return;
    }
    _timerSeconds -= Time::delta();
    onUpdate(_timerSeconds);
  }
}

}  // namespace Tandrel
