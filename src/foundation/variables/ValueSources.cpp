#include "foundation/variables/ValueSources.h"

namespace Zelmor {

int IntArithmeticVariable::GetValue() {
  const int a = left, b = right;
  switch (mode) {
    case Mode::Add: return a + b;
    case Mode::Subtract: return a - b;
    case Mode::Multiply: return a * b;
    case Mode::Divide: return b == 0 ? a : int(int64_t(a) / b);
  }
  return 0;
}

bool IntComparisonBoolValueSource::GetValue() {
  const int a = valueA, b = valueB;
  switch (comparisonType) {
    case IntComparisonType::LessThan: return a < b;
    case IntComparisonType::LessThanOrEqual: return a <= b;
    case IntComparisonType::GreaterThan: return a > b;
    case IntComparisonType::GreaterThanOrEqual: return a >= b;
    case IntComparisonType::Equal: return a == b;
  }
  return false;
}

float FloatFluctuatingVariable::GetValue() {
  const float least = minimum, most = maximum;
  const float distance = Random::Range(least, most);
  return Random::Value() > .5f ? source - distance : source + distance;
}

std::string StringFormatter::GetValue() {
  std::vector<FormatArgument> arguments;
  for (const auto& read : _parameters) arguments.push_back(read());
  return FormatWith(format, arguments);
}

}  // namespace Zelmor
