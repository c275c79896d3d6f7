#pragma once

#include <optional>

#include "engine/data/EnumNames.h"
#include "engine/data/TimeSpan.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

NAMED_ENUM(AffirmationType, LowKey, MediumKey, HighKey, LongTaskUplift, TaskConclusion, FirstTaskConclusion,
           MinigameStart, MinigameFinish, SlowError, FastError, CorrectedError, CloseMiss, MultipleError,
           TimeOut)
enum class AffirmationTone { LowKey, MediumKey, HighKey, TaskConclusion, Error };
/// The kind of answer that an affirmation follows; none for the last words of a game.
enum class AffirmationCorrectness { None, Correct, Error, CloseMiss };

AffirmationTone AffirmationTypeToTone(AffirmationType type);
AffirmationCorrectness AffirmationTypeToCorrectness(AffirmationType type);

struct CorrectFlags {
  bool taskSequenceFinish = false;
  bool gracePeriod = false;  ///< The game is closing.
  bool forceHighKey = false;
};

/// Chooses what a child hears after an answer, by how fast it came and what went before.
class AffirmationSystem : public MinigameModule {
 public:
  TimeSpan highKeyTime = std::chrono::milliseconds(500);  ///< Reading faster earns the highest praise.
  TimeSpan mediumKeyTime = std::chrono::seconds(4);       ///< Answering more slowly earns the quietest.
  TimeSpan fastErrorInterval = std::chrono::seconds(1);   ///< A mistake up to here was a guess.
  int multipleErrorTriggerCount = 3;                      ///< So many guesses in a row call for help.
  int longTaskMinimumStep = 5;                            ///< A sequence from this length on is cheered on,
  float longTaskUpliftFactor = .5f;                       ///< once this share of it is done.

  Event<AffirmationType> onAffirmation;
  Event<AffirmationTone> onAffirmationTone;
  Event<> onMultipleError;

  void MinigameStart() { _memory = {}; }
  void TaskSequenceStart(int taskSequenceCount);
  void CorrectEvent(TimeSpan readingTime, TimeSpan taskTime, CorrectFlags flags = {});
  void ErrorEvent(TimeSpan errorTime);
  void CloseMissEvent();
  void TimeOut() { InvokeEvents(AffirmationType::TimeOut); }
  void InvokeEvents(AffirmationType type);

 private:
  AffirmationType EvaluateCorrectEvent(TimeSpan readingTime, TimeSpan taskTime, CorrectFlags flags);
  bool shouldTriggerLongTaskUplift() const;

  struct Memory {
    std::optional<bool> wasLastAnswerCorrect;  // nothing before the first
    std::optional<int> sequenceCount;
    int stepCounter = 0, fastErrors = 0;
    bool hasConcludedSequence = false;
  } _memory;
};

}  // namespace Tandrel
