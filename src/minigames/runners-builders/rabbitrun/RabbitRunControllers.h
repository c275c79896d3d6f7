#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunGameLogic.h"

namespace Tandrel::RabbitRun {

/// Lets the rabbits run until time is up. What they meet is counted and moves the difficulty, but the run
/// doesn't stop for an affirmation.
class RabbitRunMinigameController : public LinearFlowController {
  void OnEnableModule() override;
  void OnInitializeVisit() override { _logic->GenerateFlatPlatform(); }
  void OnGameStartVisit() override;
  void OnStartCustomPrompt() override;
  void OnGameEndVisit() override { StartRoutine(EndRoutine()); }
  void OnCarrotObtained();
  void OnObstacleHit();
  Routine EndRoutine();

  Needs<RabbitRunGameLogic> _logic{*this};
  Needs<RabbitRunAudio> _audio{*this};
  Needs<MinigameGamingAdaptivenessDriver> _adaptivenessDriver{*this};
  Needs<MinigameCorrectnessCounter> _correctnessCounter{*this};
};

/// Has the child jump, and then jump for a carrot. Each instruction is repeated until that is done.
class RabbitRunOnBoardingController : public OnboardingFlowController {
  enum class Stage { Jump, Carrot, Finish };

  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnNoInputEncountered() override;
  void OnboardingEndVisit() override;
  void OnJumpSuccess();
  void OnCarrotObtained();

  /// In place of the one that runs.
  void Launch(Routine routine);
  /// Says it, and then waits for the child with a hand on the disk.
  Routine Instruct(Ref<VOXAudioEvent> instruction, bool isDiskOpenMeanwhile);
  Routine CarrotOnboardingRoutine();
  Routine OnOnboardingFinishRoutine();
  void OpenDisk(bool isOpen);

  Needs<RabbitRunGameLogic> _logic{*this};
  Needs<RabbitRunMinigameData> _data{*this};
  Needs<RabbitRunAudio> _audio{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameHandUI> _hands{*this};
  Stage _stage = Stage::Jump;
  RoutineHandle _instruction;
};

}  // namespace Tandrel::RabbitRun
