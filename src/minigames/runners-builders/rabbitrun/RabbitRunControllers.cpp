#include "minigames/runners-builders/rabbitrun/RabbitRunControllers.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::RabbitRun {

void RabbitRunMinigameController::OnEnableModule() {
  LinearFlowController::OnEnableModule();
  Listen(_logic->onCorrectEvent, &RabbitRunMinigameController::OnCarrotObtained);
  Listen(_logic->onErrorEvent, &RabbitRunMinigameController::OnObstacleHit);
}

void RabbitRunMinigameController::OnGameStartVisit() {
  _logic->SetupPlayers();
  _logic->GenerateComplexityPlatform();
}

void RabbitRunMinigameController::OnStartCustomPrompt() { AudioChannel::Play(_audio->prompt); }

void RabbitRunMinigameController::OnCarrotObtained() {
  _adaptivenessDriver->CorrectEvent();
  _correctnessCounter->CorrectEvent();
}

void RabbitRunMinigameController::OnObstacleHit() {
  _adaptivenessDriver->ErrorEvent();
  _correctnessCounter->ErrorEvent();
}

Routine RabbitRunMinigameController::EndRoutine() {
  co_await _logic->EndSequenceRoutine();
  LeaveGameEnd();
}

void RabbitRunOnBoardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  Listen(_logic->onDiskUp, &RabbitRunOnBoardingController::OnJumpSuccess);
  Listen(_logic->onOnboardingCarrotObtained, &RabbitRunOnBoardingController::OnCarrotObtained);
}

void RabbitRunOnBoardingController::OnboardingStartVisit() {
  _data->isOnboarding = true;
  _stage = Stage::Jump;
  _logic->SetupPlayers();
  Launch(OnboardingTutorialRoutine());
}

void RabbitRunOnBoardingController::Launch(Routine routine) {
  StopRoutine(_instruction);
  _hands->StopAll();
  _instruction = StartRoutine(std::move(routine));
}

void RabbitRunOnBoardingController::OpenDisk(bool isOpen) {
  _diskUI->canvasGroup()->interactable(isOpen);
  if (!isOpen) return;
  _diskUI->TakeRestingFingers();
  _hands->PointAt(_diskUI->disks());
}

Routine RabbitRunOnBoardingController::OnboardingTutorialRoutine() {
  co_await NextFrame();
  inputStruggleDetector->SetActive(false);
  OpenDisk(false);
  co_await AudioChannel::Say(_audio->onboardingStart);
  co_await Instruct(_audio->jumpInstruction, true);
}

Routine RabbitRunOnBoardingController::Instruct(Ref<VOXAudioEvent> instruction, bool isDiskOpenMeanwhile) {
  inputStruggleDetector->SetActive(false);
  OpenDisk(isDiskOpenMeanwhile);
  co_await AudioChannel::Say(instruction);
  inputStruggleDetector->Restart();
  if (!isDiskOpenMeanwhile) OpenDisk(true);
}

void RabbitRunOnBoardingController::OnNoInputEncountered() {
  if (_stage == Stage::Jump) Launch(Instruct(_audio->jumpRepeat, true));
  if (_stage == Stage::Carrot) Launch(Instruct(_audio->carrotRepeat, false));
}

void RabbitRunOnBoardingController::OnJumpSuccess() {
  if (_stage != Stage::Jump) return;
  _stage = Stage::Carrot;
  Launch(CarrotOnboardingRoutine());
}

Routine RabbitRunOnBoardingController::CarrotOnboardingRoutine() {
  OpenDisk(false);
  co_await AudioChannel::Say(_audio->jumpSuccess);
  _logic->GenerateCarrotPlatform();
  co_await Instruct(_audio->carrotInstruction, false);
}

void RabbitRunOnBoardingController::OnCarrotObtained() {
  if (std::exchange(_stage, Stage::Finish) != Stage::Finish) Launch(OnOnboardingFinishRoutine());
}

Routine RabbitRunOnBoardingController::OnOnboardingFinishRoutine() {
  inputStruggleDetector->SetActive(false);
  _logic->GenerateFlatPlatform();
  co_await AudioChannel::Say(_audio->carrotSuccess);
  Conclude(_audio->onboardingFinish);
}

void RabbitRunOnBoardingController::OnboardingEndVisit() {
  _hands->StopAll();
  _data->isOnboarding = false;
}

}  // namespace Tandrel::RabbitRun
