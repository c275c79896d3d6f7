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
  bool gracePeriod = false;  ///< This answer completes the game.
  bool forceHighKey = false;
};

/// Chooses what a child hears after an answer, by how fast it came and what went before.
class AffirmationSystem : public MinigameModule {
 public:
  TimeSpan highKeyTime = std::chrono::seconds(2);        ///< A faster reading earns `HighKey`.
  TimeSpan mediumKeyTime = std::chrono::seconds(4);      ///< A slower answer earns only `LowKey`.
  TimeSpan fastErrorInterval = std::chrono::seconds(1);  ///< An error within this time counts as a guess.
  int multipleErrorTriggerCount = 3;  ///< So many guesses in a row raise `onMultipleError`.
  int longTaskMinimumStep = 5;        ///< The fewest tasks of a sequence that earns `LongTaskUplift`.
  float longTaskUpliftFactor = .5f;   ///< The share of such a sequence after which the uplift begins.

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
    std::optional<bool> wasLastAnswerCorrect;  // empty before the first answer
    std::optional<int> sequenceCount;
    int stepCounter = 0, fastErrors = 0;
    bool hasConcludedSequence = false;
  } _memory;
};

}  // namespace Tandrel
