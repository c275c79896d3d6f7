#include "lessons/hub/ShipDashboardProfile.h"

namespace Tandrel::ShipDashboard {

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

}  // namespace Tandrel::ShipDashboard
