#include "minigame/models/MinigameTimekeeper.h"

#include "engine/core/Time.h"
#include "minigame/models/MinigameLifecycle.h"

namespace Tandrel {

void MinigameTimekeeper::OnEnableModule() {
  Listen(_lifecycle->onMinigameStart, [this] { _taskSequenceTime.reset(); });
  Listen(_lifecycle->onTaskSequenceStart, [this] { _taskSequenceTime = TimeSpan(); });
  Listen(_lifecycle->onPromptStart, [this] { _promptTimer.Start(); });
  Listen(_lifecycle->onTaskStart, &MinigameTimekeeper::TaskStart);
  Listen(_lifecycle->onCorrectEvent, &MinigameTimekeeper::CorrectEvent);
  Listen(_lifecycle->onCloseMissEvent, [this] { onCloseMissEvent(promptTime(), taskTime()); });
  Listen(_lifecycle->onErrorEvent, &MinigameTimekeeper::ErrorEvent);
  Listen(_lifecycle->onCorrectEventLate, [this] { AtEndOfFrame([this] { ClearFinished(); }); });
}

void MinigameTimekeeper::TaskStart() {
  _promptTimer.Stop();
  _taskTimer.Start();
  _errorTimer.Start();
}

void MinigameTimekeeper::CorrectEvent() {
  _taskTimer.Stop();
  _errorTimer.Stop();
  const Span taken = taskTime();
  onCorrectEvent(promptTime(), taken);
  if (_taskSequenceTime && taken) *_taskSequenceTime += *taken;
}

void MinigameTimekeeper::ErrorEvent() {
  onErrorEvent(timerForError());
  _errorTimer.Start();
}

void MinigameTimekeeper::ClearFinished() {
  for (Stopwatch* timer : {&_promptTimer, &_taskTimer, &_errorTimer}) timer->ClearIfStopped();
}

void MinigameTimekeeper::Stopwatch::Start() {
  _started = Time::now();
  _stopped.reset();
}

void MinigameTimekeeper::Stopwatch::Stop() {
  if (_started && !_stopped) _stopped = Time::now();
}

void MinigameTimekeeper::Stopwatch::Extend() {
  if (_stopped) _stopped = Time::now();
}

void MinigameTimekeeper::Stopwatch::ClearIfStopped() {
  if (_stopped) *this = {};
}

MinigameTimekeeper::Span MinigameTimekeeper::Stopwatch::activeTime() const {
  if (!_started) return {};
  return TimeSpan::FromSeconds(_stopped.value_or(Time::now()) - *_started);
}

}  // namespace Tandrel
