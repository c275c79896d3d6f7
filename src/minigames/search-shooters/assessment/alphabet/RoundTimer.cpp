#include "minigames/search-shooters/assessment/alphabet/RoundTimer.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"

namespace Tandrel::ReadingAssessor {

void RoundTimer::SetTimer(float seconds) {
  _currentTimerValue = seconds;
  if (sandglass) sandglass->SetAnimation("run");
}

void RoundTimer::TogglePause(bool value) {
  _isPaused = value;
  if (sandglass) sandglass->timeScale = value ? 0 : 1;
}

void RoundTimer::OnPhysicsStep() {
  if (_isPaused) return;
  if (timerText) timerText->text(Format(":{0:00}", _currentTimerValue));
  if (_currentTimerValue <= 0) return;
  _currentTimerValue = std::max(0.f, _currentTimerValue - Time::fixedDelta);
  if (_currentTimerValue == 0) onTimerZero();
}

}  // namespace Tandrel::ReadingAssessor
