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
  /// Keeps it between 0 and 1, and writes only a change.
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

/// The other way round: its factor is any number, such as a count, and its value lies between 0 and 1.
struct IntInverseLerp : GenericMinMaxLerp<int> {
  using GenericMinMaxLerp::GenericMinMaxLerp;
  float value() const { return InverseLerp(min.value(), max.value(), lerp()); }
};

/// One of a row of values, from the first at 0 to the last at 1.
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

/// Lets one of the above stand wherever a variable is read.
template <class Form>
class LerpVariable : public GenericCustomVariable<decltype(Form().value())> {
 public:
  Form lerp;

  decltype(Form().value()) GetValue() override { return lerp.value(); }
};

using FloatMinMaxLerpVariable = LerpVariable<FloatLerp>;
using IntMinMaxLerpVariable = LerpVariable<IntLerp>;
using IntMinMaxInverseLerpVariable = LerpVariable<IntInverseLerp>;

}  // namespace Tandrel
