#pragma once

#include <optional>

#include "engine/data/TimeSpan.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

class MinigameLifecycle;

/// Measures how long the learner reads a prompt and takes for a task. It goes by game time, so pauses don't
/// count.
class MinigameTimekeeper : public MinigameModule {
 public:
  /// A measured time; empty when nothing has been measured.
  using Span = std::optional<TimeSpan>;

  /// The arguments are the reading time and the task time.
  Event<Span, Span> onCorrectEvent, onCloseMissEvent;
  Event<Span> onErrorEvent;  ///< The argument is `timerForError`.

  /// A finished task's times are cleared only after `onCorrectEventLate`, so that its listeners can read
  /// them.
  Span promptTime() const { return _promptTimer.activeTime(); }
  Span taskTime() const { return _taskTimer.activeTime(); }
  /// The sum of a sequence's finished tasks; without a sequence, the task's time.
  Span taskSequenceTime() const { return _taskSequenceTime ? _taskSequenceTime : taskTime(); }
  /// The time since the task began, or since its last error.
  Span timerForError() const { return _errorTimer.activeTime(); }

  // The same times in seconds, with 0 where nothing has been measured.
  float promptTimeSeconds() const { return InSeconds(promptTime()); }
  float taskTimeSeconds() const { return InSeconds(taskTime()); }
  float taskSequenceTimeSeconds() const { return InSeconds(taskSequenceTime()); }

  /// Lets the reading time last until now, for a child who changes their mind after the prompt.
  void ExtendPromptTime() { _promptTimer.Extend(); }

 private:
  class Stopwatch {
   public:
    void Start();
    void Stop();
    /// If the stopwatch has been stopped, moves its stop to the present.
    void Extend();
    /// A stopwatch that has been started again meanwhile runs on.
    void ClearIfStopped();
    Span activeTime() const;

   private:
    std::optional<double> _started, _stopped;
  };

  static float InSeconds(Span span) { return span ? float(span->totalSeconds()) : 0; }

  void OnEnableModule() override;
  void TaskStart();
  void CorrectEvent();
  void ErrorEvent();
  void ClearFinished();

  Needs<MinigameLifecycle> _lifecycle{*this};
  Stopwatch _promptTimer, _taskTimer, _errorTimer;
  Span _taskSequenceTime;
};

}  // namespace Tandrel
