#pragma once

#include "foundation/variables/GenericReference.h"

namespace Tandrel::ShipDashboard {

/// Whether the learner has come so far: to a lesson of a level, both counted from 0.
class LessonProgressCondition : public BoolCustomVariable {
 public:
  IntReference level, lesson;

  bool GetValue() override;
};

}  // namespace Tandrel::ShipDashboard
