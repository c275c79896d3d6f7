#pragma once

#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/MinigameScorer.h"
#include "minigame/ui/actors/Spyglass.h"
#include "minigame/ui/input/DiskMechanic.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/search-shooters/aiming/AimingGameLogic.h"
#include "minigames/search-shooters/i-spy/DOvaContentProvider.h"

namespace Tandrel::DOva {

class DOvaMinigameData : public MinigameModule {
 public:
  explicit DOvaMinigameData(const Ref<DOvaEnvironment>& environment) : environment(environment) {}

  const Ref<DOvaEnvironment> environment;
  int subRoundsCount = 10;  ///< The most targets that one round asks for.
  Ref<DOvaGameTarget> currentTarget;
  int currentRoundsTargetNumber = 0;  ///< How many this round has asked for, the current one included.
};

/// I spy: one target of the view after another is asked for, and searched with the looking glass. A find
/// scores the target's difficulty. After a miss the hand shows the target, which is then worth one point.
class DOvaGameLogic : public Aiming::AimingGameLogic {
 public:
  Event<const DOvaView&> onRoundSetUp;
  Event<> onCorrectEvent;
  /// What a miss was: on another target or on none, and close to the one that is asked for or far from it.
  Event<> onNoTargetHitClose, onNoTargetHitFar, onDecoyHitClose, onDecoyHitFar;
  Event<> onIncorrectEvent;  ///< Follows each of those four.

  Needs<DOvaMinigameData> data{*this};
  Needs<DOvaContentProvider> contentProvider{*this};

  int curRoundTargetCount() const { return _curRoundTargetCount; }
  /// Whether the round is over after this find. Its last two targets are never asked for.
  bool isNextRound() const;

  /// Takes the camera to the next round's view and shows its targets. False when there is no round.
  [[nodiscard]] bool SetupRound();
  /// Chooses the next target to ask for.
  void SpyForTarget();

 private:
  void OnEnableModule() override;
  void OnTargetSearch(const SpyglassHit& hitInfo);
  void OnFound();
  void OnMissed();

  Needs<MinigameScorer> _scorer{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameSpyglass> _spyglass{*this};
  Needs<MinigameHandUI> _handUI{*this};
  Ref<DOvaView> _curView;
  DOvaGameTargets _curTargets;  // not yet asked for
  Vec2 _searchPoint;
  int _curRoundTargetCount = 0;
  bool _hasHandHelped = false, _isSearching = false;
};

/// Searches the room along the line of sight through the ring, where the finger lets it go.
class DOvaSpyglassMechanic : public DiskMechanic {
  void OnRelease(LollipopUI& lollipop, InputOrientation) override;

  Needs<MinigameSpyglass> _spyglass{*this};
};

}  // namespace Tandrel::DOva
