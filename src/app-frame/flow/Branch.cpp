#include "app-frame/flow/Branch.h"

#include <algorithm>

namespace Zelmor {

bool MultiConditionBranch::ConditionResult() const {
  if (conditions.empty()) return false;
  return type == Type::AND ? std::ranges::all_of(conditions, &Condition::result)
                           : std::ranges::any_of(conditions, &Condition::result);
}

}  // namespace Zelmor
