#include "library/selection/LibraryTimer.h"

#include "library/selection/LibraryAssessor.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

using LibraryVariables::remainingReadingTime;

void LibraryTimer::Begin() {
  const auto configuration = LibraryRemoteConfigurables::Current();
  const float left = remainingReadingTime->value();
  _gracePeriodDuration = configuration.readingTimeGraceDuration;
  _state = State::MainDuration;
  StartRoutine(
      _timeRunner.StartTimer(left > 0 ? TimeSpan::FromSeconds(left) : configuration.readingTimeMainDuration,
                             {}, {this, &LibraryTimer::BeginGracePeriod}));
}

void LibraryTimer::BeginGracePeriod() {
  _state = State::GracePeriod;
  onGracePeriodEnter();
  StartRoutine(_timeRunner.StartTimer(_gracePeriodDuration, {}, {this, &LibraryTimer::Timeout}));
}

void LibraryTimer::Timeout() {
  remainingReadingTime->value(0);
  _state = State::Completed;
  onTimeout();
}

void LibraryTimer::SetRemainingReadingTime() {
  _timeRunner.Stop();
  if (_state == State::GracePeriod) {
    remainingReadingTime->value(0);
  } else if (_state == State::MainDuration && _timeRunner.timerSeconds() > 0) {
    remainingReadingTime->value(_timeRunner.timerSeconds());
  }
}

}  // namespace Tandrel::Library
