#include "minigame/models/MinigameCorrectnessCounter.h"

#include "minigame/models/MinigameLifecycle.h"

namespace Tandrel {

void MinigameCorrectnessCounter::OnEnableModule() {
  Listen(_lifecycle->onMinigameStart, &MinigameCorrectnessCounter::ResetTotalCounters);
  Listen(_lifecycle->onCorrectEvent, [this] {
    if (!_lifecycle->isAnswerShown()) CorrectEvent();
  });
  Listen(_lifecycle->onErrorEvent, &MinigameCorrectnessCounter::ErrorEvent);
  Listen(_lifecycle->onCloseMissEvent, &MinigameCorrectnessCounter::CloseMissEvent);
  Listen(_lifecycle->onCorrectEventLate, [this](bool isLastTask) {
    if (isLastTask || !_lifecycle->isTaskSequence()) AtEndOfFrame([this] { _task = {}; });
  });
}

void MinigameCorrectnessCounter::Count(int Counts::* kind) {
  ++(_task.*kind);
  ++(_total.*kind);
}

}  // namespace Tandrel
