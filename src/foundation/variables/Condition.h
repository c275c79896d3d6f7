#pragma once

#include <functional>

#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// A comparison that a scene sets up; it reads both sides anew each time it is asked.
///
///   branch->condition = {lives, Condition::IntConditionType::GreaterThan, 0};
class Condition {
 public:
  enum class IntConditionType { GreaterThan, LessThan, Equals, NotEquals };
  enum class FloatConditionType { GreaterThan, LessThan, Approximately };
  enum class BoolConditionType { True, False };
  /// The last two ignore letter case.
  enum class StringConditionType { Equals, Contains, StartsWith, EndsWith };

  Condition(IntReference left, IntConditionType comparison, IntReference right);
  Condition(FloatReference left, FloatConditionType comparison, FloatReference right);
  Condition(BoolReference left, BoolConditionType comparison = BoolConditionType::True);
  Condition(StringReference left, StringConditionType comparison, StringReference right);

  bool result() const { return _compare(); }

 private:
  std::function<bool()> _compare;
};

}  // namespace Zelmor
