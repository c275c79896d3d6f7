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

  void CorrectReading(TimeSpan readingTime);
  void Reset() { _totalCorrectCount = _fastCorrectReadingCount = 0; }

 private:
  void OnEnableModule() override;

  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameTimekeeper> _timekeeper{*this};
  int _totalCorrectCount = 0, _fastCorrectReadingCount = 0;
};

}  // namespace Tandrel
