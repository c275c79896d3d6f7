#include "minigame/framework/affirmations/MinigameAffirmationController.h"

#include "minigame/models/MinigameFastCorrectReading.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/MinigameTimekeeper.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"

namespace Tandrel {

MinigameAffirmationController::MinigameAffirmationController()
    : _system(*this),
      _info(*this),
      _lifecycle(*this),
      _timekeeper(*this),
      _timer(*this, Optional),
      _reading(*this, Optional) {}

void MinigameAffirmationController::OnEnableModule() {
  using Time = std::optional<TimeSpan>;
  Listen(_lifecycle->onMinigameStart, [this] {
    _isMinigameCompleted = false;
    _system->MinigameStart();
  });
  Listen(_lifecycle->onTaskSequenceStart, [this](int count) { _system->TaskSequenceStart(count); });
  Listen(_timekeeper->onCorrectEvent, [this](Time readingTime, Time taskTime) {
    const TimeSpan promptTime = readingTime.value_or(TimeSpan());
    _taskTime = taskTime.value_or(TimeSpan());
    // Only a prompt that is seen lasts as long as the child looks at it. A recording's length says nothing.
    const bool isSeen = _info->promptMode == MinigamePromptMode::Visual;
    _readingTime = _reading ? promptTime : isSeen ? promptTime + _taskTime : _taskTime;
  });
  Listen(_lifecycle->onCorrectEventLate, &MinigameAffirmationController::OnCorrectEventLate);
  Listen(_timekeeper->onErrorEvent, [this](Time time) { _system->ErrorEvent(time.value_or(TimeSpan())); });
  Listen(_timekeeper->onCloseMissEvent, [this] { _system->CloseMissEvent(); });
  Listen(_lifecycle->onMinigameCompleted, [this] { _isMinigameCompleted = true; });
  if (_timer) Listen(_timer->onTimeout, [this] { _system->TimeOut(); });
}

// The late event is used because only then does the timer know whether this answer completes the game.
void MinigameAffirmationController::OnCorrectEventLate(bool isLastTaskInSequence) {
  _system->CorrectEvent(_readingTime, _taskTime,
                        {.taskSequenceFinish = isLastTaskInSequence,
                         .gracePeriod = _isMinigameCompleted,
                         .forceHighKey = shouldForceHighKey});
}

}  // namespace Tandrel
