#pragma once

#include <functional>
#include <vector>

#include "engine/core/Random.h"
#include "engine/data/Format.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

class RandomBoolValueSource : public BoolCustomVariable {
 public:
  float chanceToReturnTrue = .5f;

  bool GetValue() override { return Random::Value() <= chanceToReturnTrue; }
};

class RandomFloatValueSource : public FloatCustomVariable {
 public:
  float minimumValue = 0, maximumValue = 0;

  float GetValue() override { return Random::Range(minimumValue, maximumValue); }
};

/// Gives `startingValue` at the first read and `incrementValue` more at each further one.
template <class T>
class IncrementalValueSource : public GenericCustomVariable<T> {
 public:
  T startingValue{}, incrementValue{};
  T runtimeValue{};

  T GetValue() override { return std::exchange(runtimeValue, runtimeValue + incrementValue); }
  void Reset() { runtimeValue = startingValue; }

 private:
  void OnLoaded() override { Reset(); }
};
using IncrementalIntValueSource = IncrementalValueSource<int>;
using IncrementalFloatValueSource = IncrementalValueSource<float>;

class IntArithmeticVariable : public IntCustomVariable {
 public:
  enum class Mode { Add, Subtract, Multiply, Divide };

  IntReference left;
  Mode mode = Mode::Add;
  IntReference right;

  /// A division by 0 gives `left`.
  int GetValue() override;
};

class IntComparisonBoolValueSource : public BoolCustomVariable {
 public:
  enum class IntComparisonType { LessThan, LessThanOrEqual, GreaterThan, GreaterThanOrEqual, Equal };

  IntReference valueA, valueB;
  IntComparisonType comparisonType = IntComparisonType::LessThan;

  bool GetValue() override;
};

class IntToFloatVariable : public FloatCustomVariable {
 public:
  IntReference intValue;

  float GetValue() override { return intValue.value(); }
};

/// Gives `source` plus or minus a random distance between `minimum` and `maximum`.
class FloatFluctuatingVariable : public FloatCustomVariable {
 public:
  FloatReference source, minimum, maximum = 1;

  float GetValue() override;
};

class ComposedVector3ValueSource : public Vector3CustomVariable {
 public:
  FloatReference x, y, z;

  Vec3 GetValue() override { return {x.value(), y.value(), z.value()}; }
};

/// Fills a format with the values of other assets.
class StringFormatter : public StringCustomVariable {
 public:
  std::string format;

  /// Adds the argument for the next placeholder, {0} first: any asset with a `value()`.
  template <class Source>
  void Add(const Source& source) {
    _parameters.push_back([source] { return FormatArgument(source->value()); });
  }

  std::string GetValue() override;

 private:
  std::vector<std::function<FormatArgument()>> _parameters;
};

}  // namespace Zelmor
