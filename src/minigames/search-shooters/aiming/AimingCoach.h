#pragma once

#include "minigame/models/MinigameLifecycle.h"
#include "minigame/ui/MinigameAudio.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigames/search-shooters/aiming/AimingGameLogic.h"

namespace Tandrel::Aiming {

/// Shows with the tutorial's hand how to aim and what to aim at. By itself it helps a child who taps the
/// targets, or keeps tapping the disk: such a child is never idle, so no other help would come.
class AimingCoach : public MinigameModule {
 public:
  /// For a tutorial: lights up the disks and the target, points at the disks and shows twice how to aim.
  Routine Demonstrate(Mark target);

  /// The hand presses the disk, slides the ring over the target and lets go.
  Routine ShowHowToAim(Mark target, float seconds = 2.25f);

  /// The hand follows the first right target for three seconds, which counts as a shown answer.
  void PointTarget();

  void PointAtDisks(float seconds) { _handUI->PointAt(_diskUI->disks(), seconds); }

  /// Takes hand, ring and spotlights away, also from a demonstration whose routine has been stopped.
  void Stop();

 private:
  void OnEnableModule() override;
  void OnFumble();
  Routine Remind();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInfo> _info{*this};
  Needs<AimingGameLogic> _logic{*this};
  Needs<MinigameTargets> _targets{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameInputLollipopUI> _lollipopUI{*this};
  Needs<MinigameHandUI> _handUI{*this};
  Needs<MinigameSpotlightUI> _spotlightUI{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameAudio> _audio{*this};
  Ref<LollipopUI> _shownLollipop;
  RoutineHandle _reminder;
  int _fumbles = 0;  // since the last answer
};

/// Gives a game its disks with that picture, lollipops with a ring so wide, the tutorial's hand and
/// spotlights, and the coach. It comes before the game's rules and controllers.
Ref<MinigameInputLollipopUI> AddControls(Builder& game, const std::string& diskPicture, float ring);

}  // namespace Tandrel::Aiming
