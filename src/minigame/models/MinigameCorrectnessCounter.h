#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

class MinigameLifecycle;

/// Counts the answers of a run, and those of the task or sequence under way.
class MinigameCorrectnessCounter : public MinigameModule {
 public:
  /// The counts of the task or sequence. They are cleared only after `onCorrectEventLate`, so that its
  /// listeners can read them.
  int correctEventCount() const { return _task.correct; }
  int errorEventCount() const { return _task.errors; }
  int closeMissCount() const { return _task.closeMisses; }

  int totalCorrectEventCount() const { return _total.correct; }
  int totalErrorEventCount() const { return _total.errors; }
  int totalCloseMissCount() const { return _total.closeMisses; }

  // The lifecycle's events call these; a game calls them only for answers that bypass the lifecycle.
  void CorrectEvent() { Count(&Counts::correct); }
  void ErrorEvent() { Count(&Counts::errors); }
  void CloseMissEvent() { Count(&Counts::closeMisses); }
  void ResetTotalCounters() { _task = _total = {}; }

 private:
  struct Counts {
    int correct = 0, errors = 0, closeMisses = 0;
  };

  void OnEnableModule() override;
  void Count(int Counts::* kind);

  Needs<MinigameLifecycle> _lifecycle{*this};
  Counts _task, _total;
};

}  // namespace Tandrel
