#pragma once

#include "backend/lms/Records.h"

namespace Tandrel {

/// One of the orders in which a list shows its children.
struct LearnerListSortCondition {
  const char* label;
  /// Whether `lhs` may stand before `rhs`.
  bool (*Evaluate)(const LMS::LearnerProfile& lhs, const LMS::LearnerProfile& rhs);

  /// Children whom the condition ranks alike stay in their order.
  void Sort(std::vector<LMS::LearnerProfile>& learners) const;

  /// The conditions by first name, last name, age and level, each ascending and then descending.
  static const std::vector<LearnerListSortCondition> all;
};

}  // namespace Tandrel
