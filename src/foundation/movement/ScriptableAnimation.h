#pragma once

#include "engine/core/Ease.h"
#include "foundation/movement/AnimationAdapter.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// A scripted step of movement that any number of objects can be taken through, also at the same time.
class ScriptableAnimation : public Asset {
 public:
  FloatReference delay;

  virtual float TotalDuration() const = 0;
  /// To be run by the adapter's runner. At once means: after the delay it jumps to its end.
  virtual Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const = 0;
};

using AnimationSequence = std::vector<Ref<ScriptableAnimation>>;

/// A step that changes one thing over time.
class SingleAnimation : public ScriptableAnimation {
 public:
  FloatReference duration;
  Easing easing;

  float TotalDuration() const override { return delay.value() + duration.value(); }
  Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const override;

 private:
  /// Looks at where the object starts, and answers what puts it as far as the eased share says.
  virtual std::function<void(float)> Begin(AnimationAdapter& adapter) const = 0;
};

template <class Value, auto Get, auto Set>
class PropertyAnimation : public SingleAnimation {
 public:
  GenericReference<Value> start, end;
  bool useCurrentAsStart = false;

 private:
  std::function<void(float)> Begin(AnimationAdapter& adapter) const override {
    const Value from = useCurrentAsStart ? (adapter.*Get)() : start.value();
    return [=, this, &adapter](float share) {
      (adapter.*Set)(share == 1 ? end.value() : Blend(from, end.value(), share));
    };
  }
};

using MoveAnimation =
    PropertyAnimation<Vec2, &AnimationAdapter::GetCurrentPosition, &AnimationAdapter::SetPosition>;
/// Each angle goes its own way: from 350 to 10 degrees it turns backwards.
using RotateAnimation =
    PropertyAnimation<Vec3, &AnimationAdapter::GetCurrentRotation, &AnimationAdapter::SetRotation>;
using ScaleAnimation =
    PropertyAnimation<Vec3, &AnimationAdapter::GetCurrentScale, &AnimationAdapter::SetScale>;
using FadeAnimation =
    PropertyAnimation<float, &AnimationAdapter::GetCurrentAlpha, &AnimationAdapter::SetAlpha>;

/// One step after the other.
class CustomAnimationSequence : public ScriptableAnimation {
 public:
  AnimationSequence animationSequence;

  float TotalDuration() const override;
  Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const override;
};

/// All steps at once.
class ConcurrentAnimation : public ScriptableAnimation {
 public:
  AnimationSequence animations;

  float TotalDuration() const override;
  Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const override;
};

}  // namespace Zelmor
