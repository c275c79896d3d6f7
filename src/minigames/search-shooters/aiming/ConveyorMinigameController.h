#pragma once

#include "minigames/search-shooters/aiming/AimingControllers.h"
#include "minigames/search-shooters/aiming/ConveyorGameLogic.h"

namespace Tandrel::Aiming {

/// Puts each round's targets on the conveyors. After the round's second error the right one glows.
class ConveyorMinigameController : public AimingMinigameController {
 protected:
  /// The round's targets are on the conveyors, and wait for `LeaveRoundSetup`.
  virtual void OnTargetsSpawned() { LeaveRoundSetup(); }
  void OnGameEndVisit() override;

 private:
  void SetupRound() override;
  void OnFinishErrorEvent() override;

  Needs<ConveyorGameLogic> _conveyorLogic{*this};
  int _errors = 0;  // in this round
};

}  // namespace Tandrel::Aiming
