#pragma once

#include "minigame/framework/affirmations/AffirmationSystem.h"

namespace Tandrel {

class MinigameFastCorrectReading;
class MinigameInfo;
class MinigameLifecycle;
class MinigameTimekeeper;
class MinigameTimerWithGracePeriod;

/// Tells the `AffirmationSystem` of each answer with its times, and of the timer's timeout.
class MinigameAffirmationController : public MinigameModule {
 public:
  MinigameAffirmationController();

  bool shouldForceHighKey = false;

 private:
  void OnEnableModule() override;
  void OnCorrectEventLate(bool isLastTaskInSequence);

  Needs<AffirmationSystem> _system;
  Needs<MinigameInfo> _info;
  Needs<MinigameLifecycle> _lifecycle;
  Needs<MinigameTimekeeper> _timekeeper;
  Needs<MinigameTimerWithGracePeriod> _timer;
  Needs<MinigameFastCorrectReading> _reading;
  TimeSpan _readingTime, _taskTime;
  bool _isMinigameCompleted = false;
};

}  // namespace Tandrel
