#include "foundation/movement/ScriptableAnimation.h"

#include "engine/core/Time.h"

namespace Zelmor {

Routine SingleAnimation::Execute(AnimationAdapter& adapter, bool executeImmediately) const {
  if (delay > 0) co_await Seconds(delay);
  const std::function<void(float)> show = Begin(adapter);
  float elapsed = 0;
  while (!executeImmediately && elapsed < duration) {
    show(elapsed / duration);
    co_await NextFrame();
    elapsed += Time::delta();
  }
  show(1);
  if (!executeImmediately && duration <= 0) co_await NextFrame();
}

float CustomAnimationSequence::TotalDuration() const {
  float total = delay;
  for (const auto& animation : animationSequence) total += animation->TotalDuration();
  return total;
}

Routine CustomAnimationSequence::Execute(AnimationAdapter& adapter, bool executeImmediately) const {
  if (delay > 0) co_await Seconds(delay);
  const AnimationSequence steps = animationSequence;  // the asset may change while they run
  for (const auto& animation : steps) co_await animation->Execute(adapter, executeImmediately);
}

float ConcurrentAnimation::TotalDuration() const {
  float longest = delay;
  for (const auto& animation : animations) longest = std::max(longest, animation->TotalDuration());
  return longest;
}

namespace {

/// The routines of a ConcurrentAnimation's steps. They are stopped when its own routine is stopped early.
struct StepsBeside {
  ~StepsBeside() {
    for (const RoutineHandle& step : running) step->Stop();
  }
  std::vector<RoutineHandle> running;
};

}  // namespace

Routine ConcurrentAnimation::Execute(AnimationAdapter& adapter, bool executeImmediately) const {
  if (delay > 0) co_await Seconds(delay);
  StepsBeside steps;
  for (const auto& animation : animations) {
    steps.running.push_back(
        adapter.animationRunner.StartRoutine(animation->Execute(adapter, executeImmediately)));
  }
  if (!executeImmediately) co_await Seconds(TotalDuration());
  steps.running.clear();
}

}  // namespace Zelmor
