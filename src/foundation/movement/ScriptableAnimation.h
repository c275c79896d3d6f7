#pragma once

#include "engine/core/Ease.h"
#include "foundation/movement/AnimationAdapter.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// One step of an animation, as an asset. It keeps no state of a run, so several objects can play it at once.
class ScriptableAnimation : public Asset {
 public:
  FloatReference delay;

  virtual float TotalDuration() const = 0;
  /// The routine to start on the adapter's runner. With `executeImmediately` it jumps to its end after the
  /// delay.
  virtual Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const = 0;
};

using AnimationSequence = std::vector<Ref<ScriptableAnimation>>;

/// A step that changes one property over time. With a duration of 0 it still takes one frame.
class SingleAnimation : public ScriptableAnimation {
 public:
  FloatReference duration;
  Easing easing;

  float TotalDuration() const override { return delay.value() + duration.value(); }
  Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const override;

 private:
  /// Reads the start value, and returns a function that sets the property for a share of the duration.
  virtual std::function<void(float)> Begin(AnimationAdapter& adapter) const = 0;
};

/// Animates the property that the adapter's `Get` and `Set` reach. With `followsEnd` it reads `end` anew each
/// frame, otherwise once at the start.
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
  /// A float comes straight from the easing, so that a custom curve gives the value itself.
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
/// Each angle is blended without wrapping: from 350 to 10 degrees it turns backwards.
using RotateAnimation =
    PropertyAnimation<Vec3, &AnimationAdapter::GetCurrentRotation, &AnimationAdapter::SetRotation, false>;
using ScaleAnimation =
    PropertyAnimation<Vec3, &AnimationAdapter::GetCurrentScale, &AnimationAdapter::SetScale>;
using FadeAnimation =
    PropertyAnimation<float, &AnimationAdapter::GetCurrentAlpha, &AnimationAdapter::SetAlpha>;

/// Plays its steps one after the other.
class CustomAnimationSequence : public ScriptableAnimation {
 public:
  AnimationSequence animationSequence;

  float TotalDuration() const override;
  Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const override;
};

/// Plays all its steps at the same time.
class ConcurrentAnimation : public ScriptableAnimation {
 public:
  AnimationSequence animations;

  float TotalDuration() const override;
  Routine Execute(AnimationAdapter& adapter, bool executeImmediately) const override;
};

}  // namespace Zelmor
