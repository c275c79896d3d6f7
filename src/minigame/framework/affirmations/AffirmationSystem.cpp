#include "minigame/framework/affirmations/AffirmationSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"

namespace Tandrel {

AffirmationTone AffirmationTypeToTone(AffirmationType type) {
  switch (type) {
    using enum AffirmationType;
    case LowKey: return AffirmationTone::LowKey;
    case MediumKey:
    case LongTaskUplift:
    case MinigameStart:
    case CorrectedError: return AffirmationTone::MediumKey;
    case HighKey:
    case MinigameFinish: return AffirmationTone::HighKey;
    case TaskConclusion:
    case FirstTaskConclusion:
    case TimeOut: return AffirmationTone::TaskConclusion;
    default: return AffirmationTone::Error;
  }
}

AffirmationCorrectness AffirmationTypeToCorrectness(AffirmationType type) {
  switch (type) {
    using enum AffirmationType;
    case MinigameFinish:
    case TimeOut: return AffirmationCorrectness::None;
    case SlowError:
    case FastError:
    case MultipleError: return AffirmationCorrectness::Error;
    case CloseMiss: return AffirmationCorrectness::CloseMiss;
    default: return AffirmationCorrectness::Correct;
  }
}

void AffirmationSystem::TaskSequenceStart(int taskSequenceCount) {
  _memory.sequenceCount = taskSequenceCount;
  _memory.stepCounter = 0;
}

void AffirmationSystem::CorrectEvent(TimeSpan readingTime, TimeSpan taskTime, CorrectFlags flags) {
  ++_memory.stepCounter;
  const AffirmationType type = EvaluateCorrectEvent(readingTime, taskTime, flags);
  _memory.wasLastAnswerCorrect = true;
  _memory.fastErrors = 0;
  InvokeEvents(type);
}

AffirmationType AffirmationSystem::EvaluateCorrectEvent(TimeSpan readingTime, TimeSpan taskTime,
                                                        CorrectFlags flags) {
  using enum AffirmationType;
  if (!_memory.wasLastAnswerCorrect.has_value()) return MinigameStart;
  const bool isLastTask = _memory.sequenceCount == _memory.stepCounter;
  const bool isSequenceEnd = isLastTask || flags.taskSequenceFinish;
  if (flags.gracePeriod && (isSequenceEnd || !_memory.sequenceCount)) return MinigameFinish;
  if (isSequenceEnd) {
    if (isLastTask != flags.taskSequenceFinish) Log::Warning("Last Task flag and counter did not match!");
    return std::exchange(_memory.hasConcludedSequence, true) ? TaskConclusion : FirstTaskConclusion;
  }
  if (!*_memory.wasLastAnswerCorrect) return CorrectedError;
  if (shouldTriggerLongTaskUplift()) return LongTaskUplift;
  if (flags.forceHighKey || (readingTime > TimeSpan() && readingTime < highKeyTime)) return HighKey;
  return taskTime < mediumKeyTime ? MediumKey : LowKey;
}

bool AffirmationSystem::shouldTriggerLongTaskUplift() const {
  constexpr int shortestLongTask = 3;
  const int count = _memory.sequenceCount.value_or(0);
  if (count < std::max(longTaskMinimumStep, shortestLongTask)) return false;
  const int start = int(std::ceil(longTaskUpliftFactor * float(count)));
  return _memory.stepCounter >= (start == count ? count - 1 : start);
}

void AffirmationSystem::ErrorEvent(TimeSpan errorTime) {
  _memory.wasLastAnswerCorrect = false;
  _memory.fastErrors = errorTime <= fastErrorInterval ? _memory.fastErrors + 1 : 0;
  if (_memory.fastErrors == 0) return InvokeEvents(AffirmationType::SlowError);
  if (_memory.fastErrors < multipleErrorTriggerCount) return InvokeEvents(AffirmationType::FastError);
  InvokeEvents(AffirmationType::MultipleError);
  onMultipleError();
}

void AffirmationSystem::CloseMissEvent() {
  _memory.wasLastAnswerCorrect = false;
  _memory.fastErrors = 0;
  InvokeEvents(AffirmationType::CloseMiss);
}

void AffirmationSystem::InvokeEvents(AffirmationType type) {
  onAffirmation(type);
  onAffirmationTone(AffirmationTypeToTone(type));
}

}  // namespace Tandrel
