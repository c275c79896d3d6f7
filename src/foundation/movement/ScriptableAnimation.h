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

/// A step that changes one thing over time. 0 seconds last until the next frame.
class SingleAnimation : public ScriptableAnimation {
 public:
  FloatReference duration;
  Easing easing;

  float TotalDuration() const override { return delay.value() + duration.value(); }
  Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const override;

 private:
  /// Looks at where the object starts, and answers what puts it where it is after a share of the time.
  virtual std::function<void(float)> Begin(AnimationAdapter& adapter) const = 0;
};

/// Follows an end that moves meanwhile, or goes to where that was at first.
template <class Value, auto Get, auto Set, bool followsEnd = true>
class PropertyAnimation : public SingleAnimation {
 public:
  GenericReference<Value> start, end;
  bool useCurrentAsStart = false;

 private:
  std::function<void(float)> Begin(AnimationAdapter& adapter) const override {
    const Value from = useCurrentAsStart ? (adapter.*Get)() : start.value();
    const GenericReference<Value> to = followsEnd ? end : GenericReference<Value>(end.value());
    return [=, this, &adapter](float share) {
      (adapter.*Set)(share == 1 ? to.value() : Between(from, to.value(), share));
    };
  }
  /// A single number comes straight from the easing: a curve of one's own gives the value itself.
  Value Between(const Value& from, const Value& to, float share) const {
    if constexpr (std::same_as<Value, float>) {
      return easing.Ease(from, to, share);
    } else {
      return Blend(from, to, easing.EaseNormal(share));
    }
  }
};

using MoveAnimation =
    PropertyAnimation<Vec2, &AnimationAdapter::GetCurrentPosition, &AnimationAdapter::SetPosition>;
/// Each angle goes its own way: from 350 to 10 degrees it turns backwards.
using RotateAnimation =
    PropertyAnimation<Vec3, &AnimationAdapter::GetCurrentRotation, &AnimationAdapter::SetRotation, false>;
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
