#pragma once

#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/MinigameTimekeeper.h"

namespace Tandrel {

/// Tells how many of a run's right readings were fast. A close miss was read right too.
/// The rating lets a child leave a level early, and it times the prompt: so only a game whose prompt lasts
/// until the child has read it adds this.
class MinigameFastCorrectReading : public MinigameModule {
 public:
  TimeSpan fastCorrectReadingCriteria = std::chrono::seconds(3);  ///< What takes less is fast.

  /// From 0 to 1.
  float fastCorrectReadingRating() const;

  /// The same for the learner's record, where a few lucky guesses must not pass for reading: 0 unless the
  /// game was played to its end, with at least eight words and four fifths of them right at the first try.
  float reportedRating() const;

  void CorrectReading(TimeSpan readingTime);
  void Reset();

 private:
  void OnEnableModule() override;
  void CountWord(bool isRight);

  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameTimekeeper> _timekeeper{*this};
  int _totalCorrectCount = 0, _fastCorrectReadingCount = 0;
  int _wordCount = 0, _rightAtFirstTryCount = 0;
  bool _isWordCounted = false, _isPlayedToEnd = false;
};

}  // namespace Tandrel
