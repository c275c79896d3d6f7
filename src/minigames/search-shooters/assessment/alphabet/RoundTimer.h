#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "engine/ui/Label.h"
#include "foundation/Names.h"

namespace Tandrel::ReadingAssessor {

/// Counts a round's seconds down in game time, so it stands still under the pause and the help.
class RoundTimer : public Component {
 public:
  // Either may show the time that is left.
  Ref<Label> timerText;
  Ref<SkeletonAnimation> sandglass;

  Event<> onTimerZero;  ///< Once for each time that is set.

  float secondsLeft() const { return _currentTimerValue; }
  void SetTimer(float seconds);
  void TogglePause(bool value);

 private:
  void OnPhysicsStep() override;

  float _currentTimerValue = 0;
  bool _isPaused = true;
};

}  // namespace Tandrel::ReadingAssessor
