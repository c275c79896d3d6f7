#pragma once

#include <vector>

#include "engine/core/Log.h"
#include "foundation/tools/Lerp.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel {

/// A setting that follows a factor, as a game's speed follows its adaptiveness.
///
///   FloatLerp speed{2, 6, MinigameVariables::gamingAdaptiveness};
class BaseLerp {
 public:
  explicit BaseLerp(FloatReference factor) : _lerp(std::move(factor)) {}

  float lerp() const { return _lerp; }
  /// Clamps the factor to 0..1, and writes it only when it changes.
  void lerp(float value) {
    if (Clamp01(value) != lerp()) _lerp.value(Clamp01(value));
  }

 private:
  FloatReference _lerp;
};

template <class Bound>
struct GenericMinMaxLerp : BaseLerp {
  GenericMinMaxLerp(GenericReference<Bound> min = {}, GenericReference<Bound> max = {},
                    FloatReference factor = {})
      : BaseLerp(std::move(factor)), min(std::move(min)), max(std::move(max)) {}

  GenericReference<Bound> min, max;
};

struct FloatLerp : GenericMinMaxLerp<float> {
  using GenericMinMaxLerp::GenericMinMaxLerp;
  float value() const { return Lerp(min, max, lerp()); }
};

/// Drops the fraction, so only a factor of 1 reaches `max`.
struct IntLerp : GenericMinMaxLerp<int> {
  using GenericMinMaxLerp::GenericMinMaxLerp;
  int value() const { return int(Lerp(min.value(), max.value(), lerp())); }
};

/// Tells where its factor, any number such as a count, lies between `min` and `max`: from 0 to 1.
struct IntInverseLerp : GenericMinMaxLerp<int> {
  using GenericMinMaxLerp::GenericMinMaxLerp;
  float value() const { return InverseLerp(min.value(), max.value(), lerp()); }
};

/// Picks an item of the array: the first at a factor of 0, the last at 1.
template <class T>
struct GenericArrayLerp : BaseLerp {
  GenericArrayLerp(std::vector<T> array = {}, FloatReference factor = {})
      : BaseLerp(std::move(factor)), array(std::move(array)) {}

  std::vector<T> array;

  T value() const {
    if (!array.empty()) return array.at(size_t(Lerp(0, array.size() - 1, lerp())));
    Log::Error("[Lerp Variable] Array is empty!");
    return {};
  }
};

/// Makes a lerp into a variable asset, for settings that take a `FloatReference` or an `IntReference`.
template <class Form>
class LerpVariable : public GenericCustomVariable<decltype(Form().value())> {
 public:
  Form lerp;

  decltype(Form().value()) GetValue() override { return lerp.value(); }
};

using FloatMinMaxLerpVariable = LerpVariable<FloatLerp>;
using IntMinMaxLerpVariable = LerpVariable<IntLerp>;
using IntMinMaxInverseLerpVariable = LerpVariable<IntInverseLerp>;

// A setting that goes from `easiest` to `hardest` as the learner's gaming adaptiveness goes from 0 to 1.
FloatReference ByAdaptiveness(float easiest, float hardest);
IntReference ByAdaptiveness(int easiest, int hardest);

}  // namespace Tandrel
