#pragma once

#include "foundation/Names.h"
#include "lessons/hub/Profile.h"

namespace Tandrel::ShipDashboard {

enum class ItemAvailability { Available, Unavailable, ProgressLocked };

/// Which zones of the ship a learner sees, and may enter.
class ShipDashboardProfile : public TandrelBackend::Profiles::Profile {
 public:
  using enum ItemAvailability;
  using Availability = Parameter<ItemAvailability>;

  Availability lessonsAvailability = Available;
  Availability libraryAvailability = Unavailable;
  Availability progressCheckerAvailability = Unavailable;
  Availability funGamesAvailability = Unavailable;
  Availability teamPlayAvailability = Unavailable;
  Availability friendZoneAvailability = Unavailable;

  static ShipDashboardProfile Create(bool isLessonProgressAdequate, bool isDeveloper);
  /// What the current learner has earned.
  static ShipDashboardProfile OfLearner();

  std::vector<IParameter*> parameters() override {
    return {&lessonsAvailability,  &libraryAvailability,  &progressCheckerAvailability,
            &funGamesAvailability, &teamPlayAvailability, &friendZoneAvailability};
  }
};

}  // namespace Tandrel::ShipDashboard
