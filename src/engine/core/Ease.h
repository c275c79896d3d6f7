#pragma once

#include <optional>
#include <vector>

namespace Engine {

/// The standard equations, by which a movement speeds up and slows down. The last two end where they began.
// clang-format off
enum class EaseType {
  Linear,
  EaseInQuad, EaseOutQuad, EaseInOutQuad,
  EaseInCubic, EaseOutCubic, EaseInOutCubic,
  EaseInQuart, EaseOutQuart, EaseInOutQuart,
  EaseInQuint, EaseOutQuint, EaseInOutQuint,
  EaseInSine, EaseOutSine, EaseInOutSine,
  EaseInExpo, EaseOutExpo, EaseInOutExpo,
  EaseInCirc, EaseOutCirc, EaseInOutCirc,
  EaseInBack, EaseOutBack, EaseInOutBack,
  EaseInElastic, EaseOutElastic, EaseInOutElastic,
  EaseInBounce, EaseOutBounce, EaseInOutBounce,
  EaseSpring, EaseShake, EasePunch,
};
// clang-format on

/// How far a movement has come after the share `t` of its time.
float Eased(EaseType type, float t);

/// A smooth line through given points, level beyond both ends.
struct AnimationCurve {
  struct Key {
    float time, value;
    float slopeBefore = 0, slopeAfter = 0;
  };
  std::vector<Key> keys;

  float operator()(float time) const;
};

/// A standard equation or a curve of one's own.
class Easing {
 public:
  Easing(EaseType type = EaseType::Linear) : _type(type) {}
  Easing(AnimationCurve curve) : _curve(std::move(curve)) {}

  /// The eased progress of a tween after the share `t` of its time.
  float operator()(float t) const;
  /// The value between `start` and `end`. A curve ignores both and gives its own value, over a time that is
  /// the sum of its keys' times.
  float Ease(float start, float end, float t) const;
  float EaseNormal(float t) const { return Ease(0, 1, t); }

 private:
  EaseType _type = EaseType::Linear;
  std::optional<AnimationCurve> _curve;
};

}  // namespace Engine
