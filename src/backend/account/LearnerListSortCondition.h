#pragma once

#include "backend/lms/Records.h"

namespace Tandrel {

/// One of the orders in which a list shows its children.
struct LearnerListSortCondition {
  const char* label;
  /// Whether the first may stand before the second.
  bool (*Evaluate)(const LMS::LearnerProfile& lhs, const LMS::LearnerProfile& rhs);

  /// Children between whom it doesn't decide stay in their order.
  void Sort(std::vector<LMS::LearnerProfile>& learners) const;

  /// By first name, last name, age and level, each upwards and then downwards.
  static const std::vector<LearnerListSortCondition> all;
};

}  // namespace Tandrel
