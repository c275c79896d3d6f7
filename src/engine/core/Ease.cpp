#include "engine/core/Ease.h"

#include <algorithm>

#include "engine/core/Math.h"

namespace Engine {

using enum EaseType;

static float BounceOut(float t) {
  constexpr float width = 2.75f, steepness = 7.5625f;
  if (t < 1 / width) return steepness * t * t;
  const float middle = t < 2 / width ? 1.5f : t < 2.5f / width ? 2.25f : 2.625f;
  const float height = t < 2 / width ? .75f : t < 2.5f / width ? .9375f : .984375f;
  t -= middle / width;
  return steepness * t * t + height;
}

/// The ease-in equation, from which the out and in-out forms are derived. `isHalf` is for the in-out form, in
/// which two equations use other constants.
static float EaseIn(EaseType type, float t, bool isHalf) {
  switch (type) {
    case EaseInQuad: return t * t;
    case EaseInCubic: return t * t * t;
    case EaseInQuart: return t * t * t * t;
    case EaseInQuint: return t * t * t * t * t;
    case EaseInSine: return 1 - std::cos(t * pi / 2);
    case EaseInExpo: return std::exp2(10 * (t - 1));
    case EaseInCirc: return 1 - std::sqrt(1 - t * t);
    case EaseInBack: {
      const float back = 1.70158f * (isHalf ? 1.525f : 1);
      return t * t * ((back + 1) * t - back);
    }
    case EaseInElastic: {
      if (t <= 0 || t >= 1) return t;
      const float period = isHalf ? .45f : .3f;
      return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi / period);
    }
    default: return 1 - BounceOut(1 - t);
  }
}

float Eased(EaseType type, float t) {
  t = Clamp01(t);
  switch (type) {
    case Linear: return t;
    case EaseSpring: return 1 - std::exp2(-9 * t) * std::cos(t * pi * 4.5f);
    case EaseShake: return std::exp2(-4 * t) * std::sin(t * pi * 12);
    case EasePunch: return std::exp2(-5 * t) * std::sin(t * pi * 3);
    default: break;
  }
  const int place = int(type) - 1, ending = place % 3;
  const EaseType in = EaseType(place - ending + 1);
  if (ending == 0) return EaseIn(in, t, false);
  if (ending == 1) return 1 - EaseIn(in, 1 - t, false);
  return t < .5f ? EaseIn(in, 2 * t, true) / 2 : 1 - EaseIn(in, 2 - 2 * t, true) / 2;
}

float AnimationCurve::operator()(float time) const {
  if (keys.empty()) return 0;
  if (time <= keys.front().time) return keys.front().value;
  const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (next == keys.end()) return keys.back().value;
  const Key &from = *(next - 1), &to = *next;
  const float length = to.time - from.time, t = (time - from.time) / length;
  const float rest = 1 - t;
  return from.value * (1 + 2 * t) * rest * rest + to.value * t * t * (3 - 2 * t) +
         length * t * rest * (from.slopeAfter * rest - to.slopeBefore * t);
}

float Easing::operator()(float t) const {
  if (_curve) return (*_curve)(t);
  const bool isExpo = _type >= EaseInExpo && _type <= EaseInOutExpo;
  // The exponential equations would miss both ends by a little.
  return isExpo && (t <= 0 || t >= 1) ? t : Eased(_type, t);
}

float Easing::Ease(float start, float end, float t) const {
  if (!_curve) return start + (end - start) * Eased(_type, t);
  float length = 0;
  for (const auto& key : _curve->keys) length += key.time;
  return (*_curve)(length * t);
}

}  // namespace Engine
