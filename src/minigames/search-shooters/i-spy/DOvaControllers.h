#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigames/search-shooters/aiming/AimingCoach.h"
#include "minigames/search-shooters/i-spy/DOvaDoors.h"
#include "minigames/search-shooters/i-spy/DOvaGameLogic.h"

namespace Tandrel::DOva {

enum class AffirmationCorrectness { None, Correct, Error, CloseMiss };

/// The game's own words after a search: praise, or whether the child is warm or cold.
class DOvaAffirmations : public MinigameModule {
 public:
  Event<AffirmationCorrectness> onAffirmationPlayStart, onAffirmationPlayFinish;
  Ref<VOXAudioEvent> lowAffirmation, highAffirmation;
  Ref<VOXAudioEvent> noTargetHitClose, noTargetHitFar, decoyHitClose, decoyHitFar;

  void OnCorrectTargetHit() { Play(AffirmationCorrectness::Correct, lowAffirmation); }
  void OnCorrectLastTargetHit() { Play(AffirmationCorrectness::Correct, highAffirmation); }
  void OnNoTargetHitClose() { Play(AffirmationCorrectness::Error, noTargetHitClose); }
  void OnNoTargetHitFar() { Play(AffirmationCorrectness::Error, noTargetHitFar); }
  void OnDecoyHitClose() { Play(AffirmationCorrectness::Error, decoyHitClose); }
  void OnDecoyHitFar() { Play(AffirmationCorrectness::Error, decoyHitFar); }

  /// Has the one that is being said finish at once.
  void Skip();

 private:
  void Play(AffirmationCorrectness correctness, const Ref<VOXAudioEvent>& voice);

  Ref<VOXAudioEvent> _lastVoice;
};

/// Each round is one view, which changes behind closed doors. Each find is praised and followed by the next
/// word, until the clock ends the game.
class DOvaMinigameController : public RoundFlowController {
 public:
  explicit DOvaMinigameController(const Ref<DOvaDoorTransitionController>& doors) : _doorTransition(doors) {}

 private:
  void OnEnableModule() override;
  void OnInitializeVisit() override { _doorTransition->SetToClosedImmediately(); }
  void OnGameStartVisit() override;
  void OnRoundSetupVisit() override { _changeOfView = StartRoutine(ChangeView()); }
  void OnRoundSetupLeave() override { StopRoutine(_changeOfView); }
  void StartAudioPrompt() override;
  void OnPromptLeave() override;
  void OnStartErrorEvent() override { _logic->SetActiveInput(true); }
  void OnFinishCorrectEvent() override;
  void OnStartTimeoutEvent() override;

  Routine ChangeView();
  Routine SetUpBehindDoors();
  void SpyForTarget();
  void OnCorrectEvent(bool isLastTaskInSequence);

  const Ref<DOvaDoorTransitionController> _doorTransition;
  Needs<DOvaGameLogic> _logic{*this};
  Needs<DOvaAffirmations> _affirmations{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<Aiming::AimingCoach> _coach{*this};
  Needs<MinigameInputCommitmentTracker> _inputCommitmentTracker{*this};
  RoutineHandle _changeOfView;
  bool _isFirstRound = true;
};

/// Weighs a find by its speed: a quick one makes the game harder, and a slow one makes it easier.
class DOvaGamingAdaptivenessDriver : public MinigameGamingAdaptivenessDriver {
  void OnEnableModule() override;
  void InternalOnCorrectEvent() override;

  Needs<MinigameLifecycle> _lifecycle{*this};
  double _searchBegan = 0;
};

}  // namespace Tandrel::DOva
