#include "foundation/movement/EaseMachine.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace Zelmor {

static Routine Run(Easing easing, std::function<void(float)> onPlay, bool isContinuous, float duration) {
  float time = 0;
  while (time < duration) {
    onPlay(easing.EaseNormal(time / duration));
    time += Time::delta();
    if (isContinuous) time = std::min(time, duration - .01f);
    co_await NextFrame();
  }
}

void EaseMachine::Play(Component& runner, RoutineHandle& routine, std::function<void(float)> onPlay,
                       bool isContinuous, float duration) const {
  Stop(routine);
  const float length = duration < 0 ? defaultDuration : duration;
  routine = runner.StartRoutine(Run(easing, std::move(onPlay), isContinuous, length));
}

void EaseMachine::Stop(const RoutineHandle& routine) {
  if (routine) routine->Stop();
}

}  // namespace Zelmor
