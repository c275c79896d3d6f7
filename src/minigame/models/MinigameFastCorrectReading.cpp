#include "minigame/models/MinigameFastCorrectReading.h"

namespace Tandrel {

void MinigameFastCorrectReading::OnEnableModule() {
  using Span = MinigameTimekeeper::Span;
  const auto count = [this](Span readingTime, Span) { CorrectReading(readingTime.value_or(TimeSpan())); };
  Listen(_lifecycle->onMinigameStart, &MinigameFastCorrectReading::Reset);
  Listen(_timekeeper->onCorrectEvent, count);
  Listen(_timekeeper->onCloseMissEvent, count);
}

float MinigameFastCorrectReading::fastCorrectReadingRating() const {
  return _totalCorrectCount > 0 ? float(_fastCorrectReadingCount) / _totalCorrectCount : 0;
}

void MinigameFastCorrectReading::CorrectReading(TimeSpan readingTime) {
  ++_totalCorrectCount;
  if (readingTime < fastCorrectReadingCriteria) ++_fastCorrectReadingCount;
}

}  // namespace Tandrel
