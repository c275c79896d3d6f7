#pragma once

#include "app-frame/scenery/Ship.h"
#include "lessons/hub/ShipDashboardProfile.h"

namespace Tandrel::ShipDashboard {

/// Makes the ship on its object the learner's hub: opens the zones that their profile allows, hangs up their
/// letters and has the captain show the way.
class ShipDashboardHandler : public Component {
 public:
  ShipDashboardHandler();

  void RefreshAndApplyProfile();

 private:
  /// The way into one zone.
  struct ShipButton {
    Ref<Button> button;
    ShipDashboardProfile::Availability ShipDashboardProfile::* availability;
    std::string scene;
  };

  void OnEnabled() override;
  void OnFirstFrame() override { StartRoutine(Welcome()); }
  void OnAppPause(bool isPaused) override;

  /// Draws the library's lock and the letters from the learner's progress.
  void ShowProgress();

  Ref<Button> AddHelm();
  /// A zone's round button. It covers one of the crew's portholes, which shows while the zone is hidden.
  Ref<Button> AddWindow(const std::string& name, const std::string& picture, size_t porthole);
  ShipDashboardProfile MissingZones() const;
  void Enter(const ShipButton& zone);
  void ExplainLock();
  Routine Welcome();
  /// The line that tells a child who does nothing where to go.
  std::string Advice() const;
  void Say(const std::string& audioKey);

  const Ref<Ship> _ship = Get<Ship>();
  std::vector<ShipButton> _zones;
  ShipDashboardProfile _profile;
  bool _hasChosen = false, _isLeaving = false;
};

}  // namespace Tandrel::ShipDashboard
