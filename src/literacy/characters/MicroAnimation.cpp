#include "literacy/characters/MicroAnimation.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

namespace Zelmor {

MicroAnimationTimer::MicroAnimationTimer(MicroAnimation animation, Ref<SkeletonAnimation> figure,
                                         int trackIndex)
    : _animation(std::move(animation)), _figure(figure), _trackIndex(trackIndex) {
  if (_animation.playOnStart) Play();
  RandomizeIntervalTime();
}

void MicroAnimationTimer::Step() {
  _timeLeft -= Time::delta();
  if (_timeLeft >= 0) return;
  RandomizeIntervalTime();
  Play();
}

void MicroAnimationTimer::Play() {
  if (_figure) _figure->SetAnimation(_animation.microAnimation, false, _trackIndex);
}

void MicroAnimationTimer::RandomizeIntervalTime() {
  _timeLeft = Random::Range(_animation.leastInterval, _animation.mostInterval);
}

void MicroAnimationSetPlayer::OnFrame() {
  if (animations != _playing) Initialize();
  for (MicroAnimationTimer& timer : _timers) timer.Step();
}

void MicroAnimationSetPlayer::Initialize() {
  _playing = animations;
  _timers.clear();
  if (!animations) return;
  for (const MicroAnimation& animation : animations->items) {
    _timers.emplace_back(animation, Get<SkeletonAnimation>(), int(_timers.size()) + 1);
  }
}

}  // namespace Zelmor
