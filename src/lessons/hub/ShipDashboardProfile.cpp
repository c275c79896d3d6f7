#include "lessons/hub/ShipDashboardProfile.h"

#include "backend/devtools/DeveloperModeConfig.h"
#include "progress/LessonProgressCondition.h"

namespace Tandrel::ShipDashboard {

/// The first book needs the letters of the first level.
static const AssetOf<LessonProgressCondition> libraryOpens("Library opens",
                                                           [](auto& condition) { condition.level = 1; });

static ShipDashboardProfile Developer() {
  ShipDashboardProfile developer;
  developer.name = "Developer";
  developer.priority = 99;
  const ShipDashboardProfile::Availability open{ItemAvailability::Available};
  for (auto* zone : developer.parameters()) {
    zone->TakeValueOf(open);
    zone->priority = developer.priority;
  }
  return developer;
}

ShipDashboardProfile ShipDashboardProfile::Create(bool isLessonProgressAdequate, bool isDeveloper) {
  ShipDashboardProfile learner;
  learner.libraryAvailability = isLessonProgressAdequate ? Available : ProgressLocked;
  learner.friendZoneAvailability = Available;
  std::vector profiles{learner};
  if (isDeveloper) profiles.push_back(Developer());
  return Profile::Create(profiles);
}

ShipDashboardProfile ShipDashboardProfile::OfLearner() {
  return Create(libraryOpens->GetValue(), DeveloperModeConfig::Instance().isDeveloperModeEnabled);
}

}  // namespace Tandrel::ShipDashboard
