#include "minigame/models/MinigameFastCorrectReading.h"

namespace Tandrel {

void MinigameFastCorrectReading::OnEnableModule() {
  const auto note = [this] {
    _readingTime = std::max(_readingTime, _timekeeper->promptTime().value_or(TimeSpan()));
  };
  const auto count = [=, this] {
    note();
    if (!_lifecycle->isAnswerShown()) CorrectReading(_readingTime);
  };
  Listen(_lifecycle->onMinigameStart, &MinigameFastCorrectReading::Reset);
  Listen(_lifecycle->onTaskStart, note);
  Listen(_lifecycle->onPause, note);  // the help may cut the prompt off
  Listen(_timekeeper->onCorrectEvent, count);
  Listen(_timekeeper->onCloseMissEvent, count);
  Listen(_lifecycle->onErrorEvent, [this] { CountWord(false); });
  Listen(_lifecycle->onCorrectEvent, [this] {
    CountWord(!_lifecycle->isAnswerShown());
    _isWordCounted = false;
  });
  Listen(_lifecycle->onCorrectEventLate, [this] { _readingTime = {}; });
  Listen(_lifecycle->onMinigameFinish, [this] { _isPlayedToEnd = true; });
}

void MinigameFastCorrectReading::Reset() {
  _totalCorrectCount = _fastCorrectReadingCount = _wordCount = _rightAtFirstTryCount = 0;
  _isWordCounted = _isPlayedToEnd = false;
  _readingTime = {};
}

void MinigameFastCorrectReading::CountWord(bool isRight) {
  if (std::exchange(_isWordCounted, true)) return;
  ++_wordCount;
  if (isRight) ++_rightAtFirstTryCount;
}

float MinigameFastCorrectReading::reportedRating() const {
  constexpr int fewestWords = 8;
  const bool hasRead =
      _wordCount >= fewestWords && 100 * _rightAtFirstTryCount >= leastRightPercent * _wordCount;
  return _isPlayedToEnd && hasRead ? fastCorrectReadingRating() : 0;
}

float MinigameFastCorrectReading::fastCorrectReadingRating() const {
  return _totalCorrectCount > 0 ? float(_fastCorrectReadingCount) / _totalCorrectCount : 0;
}

void MinigameFastCorrectReading::CorrectReading(TimeSpan readingTime) {
  ++_totalCorrectCount;
  if (readingTime < fastCorrectReadingCriteria) ++_fastCorrectReadingCount;
}

}  // namespace Tandrel
