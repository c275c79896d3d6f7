#include "foundation/movement/EaseMachine.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace Zelmor {

static Routine Run(EaseMachine machine, std::function<void(float)> onPlay, bool isContinuous,
                   float duration) {
  float time = 0;
  while (time < duration) {
    machine.Play(time, onPlay, duration);
    time += Time::delta();
    if (isContinuous) time = std::min(time, duration - .01f);
    co_await NextFrame();
  }
}

void EaseMachine::Play(Component& runner, RoutineHandle& routine, std::function<void(float)> onPlay,
                       bool isContinuous, float duration) const {
  Stop(routine);
  routine = runner.StartRoutine(Play(std::move(onPlay), isContinuous, duration));
}

Routine EaseMachine::Play(std::function<void(float)> onPlay, bool isContinuous, float duration) const {
  return Run(*this, std::move(onPlay), isContinuous, GetDuration(duration));
}

float EaseMachine::Play(float time, const std::function<void(float)>& onPlay, float duration) const {
  const float length = GetDuration(duration);
  const float value = easing.EaseNormal(length > 0 ? GetTime(time, length) / length : 1);
  if (onPlay) onPlay(value);
  return value;
}

float EaseMachine::GetTime(float time, float duration) const {
  return std::clamp(time, 0.f, GetDuration(duration));
}

}  // namespace Zelmor
