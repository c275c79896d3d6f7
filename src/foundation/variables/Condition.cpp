#include "foundation/variables/Condition.h"

#include "engine/data/Text.h"

namespace Zelmor {

static bool Compare(int left, Condition::IntConditionType comparison, int right) {
  switch (comparison) {
    case Condition::IntConditionType::GreaterThan: return left > right;
    case Condition::IntConditionType::LessThan: return left < right;
    case Condition::IntConditionType::Equals: return left == right;
    case Condition::IntConditionType::NotEquals: return left != right;
  }
  return false;
}

static bool Compare(float left, Condition::FloatConditionType comparison, float right) {
  switch (comparison) {
    case Condition::FloatConditionType::GreaterThan: return left > right;
    case Condition::FloatConditionType::LessThan: return left < right;
    case Condition::FloatConditionType::Approximately: return Approximately(left, right);
  }
  return false;
}

static bool Compare(const std::string& left, Condition::StringConditionType comparison,
                    const std::string& right) {
  switch (comparison) {
    case Condition::StringConditionType::Equals: return left == right;
    case Condition::StringConditionType::Contains: return left.find(right) != left.npos;
    case Condition::StringConditionType::StartsWith: return ToLower(left).starts_with(ToLower(right));
    case Condition::StringConditionType::EndsWith: return ToLower(left).ends_with(ToLower(right));
  }
  return false;
}

template <class T, class Comparison>
static std::function<bool()> Comparing(GenericReference<T> left, Comparison comparison,
                                       GenericReference<T> right) {
  return [=] {
    const T first = left.value();
    return Compare(first, comparison, right.value());
  };
}

Condition::Condition(IntReference left, IntConditionType comparison, IntReference right)
    : _compare(Comparing(std::move(left), comparison, std::move(right))) {}

Condition::Condition(FloatReference left, FloatConditionType comparison, FloatReference right)
    : _compare(Comparing(std::move(left), comparison, std::move(right))) {}

Condition::Condition(BoolReference left, BoolConditionType comparison)
    : _compare([=] { return left.value() == (comparison == BoolConditionType::True); }) {}

Condition::Condition(StringReference left, StringConditionType comparison, StringReference right)
    : _compare(Comparing(std::move(left), comparison, std::move(right))) {}

}  // namespace Zelmor
