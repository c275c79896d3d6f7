#pragma once

#include "minigames/search-shooters/aiming/ConveyorMinigameController.h"
#include "minigames/search-shooters/balloons/RezivurArazideGameLogic.h"

namespace Tandrel::RezivurArazide {

/// Balloons come only while the disk is held: once the sky has been empty for some seconds, the hand presses
/// the disk.
class HoldReminder : public MinigameModule {
  void OnPhysicsStep() override;

  Needs<MinigameTargets> _targets{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<Aiming::AimingCoach> _coach{*this};
  float _secondsLeft = 0;
};

/// Each round is one balloon to catch. Puffin announces it, and then the balloons, over the radio.
class RezivurArazideMinigameController : public Aiming::ConveyorMinigameController {
  void OnEnableModule() override;
  void OnInitializeVisit() override { _logic->InitializeGame(); }
  void OnGameStartVisit() override;
  void OnTargetsSpawned() override { StartRoutine(Announce()); }
  void OnGameEndLeave() override { _audio->flightAmbience->Stop(); }

  Routine Announce();
  void OnDiskExecute();

  Needs<RezivurArazideGameLogic> _logic{*this};
  Needs<RezivurArazideAudio> _audio{*this};
  bool _isFirstHold = false;  // of this round
};

/// One balloon, after the hand has shown how to aim. Puffin talks the child through the first hold, and the
/// hand comes again to a child who does nothing.
class RezivurArazideOnboardingController : public Aiming::AimingOnboardingController {
  enum Instruction { Welcome, Watch, KeepHolding, LetGo, Finished };

  void OnEnableModule() override;
  void OnboardingStartVisit() override { StartRoutine(OnboardingStartRoutine()); }
  Routine OnboardingTutorialRoutine() override;
  void OnFinishCorrectEvent() override { Conclude(instruction(Finished)); }
  void OnFinishErrorEvent() override;
  void OnboardingEndVisit() override { _logic->ClearTargetsOnConveyor(); }

  Routine OnboardingStartRoutine();
  Routine TalkThroughHold();
  const Ref<VOXAudioEvent>& instruction(Instruction which) const {
    return _audio->audioInstructions.at(which);
  }

  Needs<RezivurArazideGameLogic> _logic{*this};
  Needs<RezivurArazideAudio> _audio{*this};
  RoutineHandle _talk;
  bool _isFirstHold = false;  // since the hand has shown how
};

}  // namespace Tandrel::RezivurArazide
