#pragma once

#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/MinigameTimekeeper.h"

namespace Tandrel {

/// Rates what share of a run's right readings were fast; a close miss counts as a right reading. The rating
/// lets a child leave a level early. It measures how long the prompt lasts, and of a word's prompts the
/// longest, so only a game whose prompt lasts until the child has read it adds this module.
class MinigameFastCorrectReading : public MinigameModule {
 public:
  /// A reading that takes less than this is fast.
  TimeSpan fastCorrectReadingCriteria = std::chrono::seconds(3);
  /// The share of words that a reader gets right at the first try. Ask for more where a guess often succeeds.
  int leastRightPercent = 80;

  /// The share of right readings that were fast, from 0 to 1.
  float fastCorrectReadingRating() const;

  /// The rating for the learner's record, where a few lucky guesses must not pass for reading: 0 unless the
  /// game was played to its end, with at least eight words and `leastRightPercent` right at the first try.
  float reportedRating() const;

  void CorrectReading(TimeSpan readingTime);
  void Reset();

 private:
  void OnEnableModule() override;
  void CountWord(bool isRight);

  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameTimekeeper> _timekeeper{*this};
  TimeSpan _readingTime;  // the longest so far of the present word
  int _totalCorrectCount = 0, _fastCorrectReadingCount = 0;
  int _wordCount = 0, _rightAtFirstTryCount = 0;
  bool _isWordCounted = false, _isPlayedToEnd = false;
};

}  // namespace Tandrel
