#include "minigames/cards-memory/pinball/PinballControllers.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::Pinball {

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnEnableModule() {
  Controller::OnEnableModule();
  this->Listen(logic->OnCorrectTarget, &FlowController::CorrectEvent);
  this->Listen(logic->OnErrorTarget, &FlowController::ErrorEvent);
  this->Listen(logic->OnCupGrab, &PinballController::OnCupHold);
  this->Listen(this->flow->onInterrupted, [this](bool) {
    if (const Ref<PinballCup> cup = logic->pinballCups->held()) cup->Drop();
  });
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnPromptVisit() {
  logic->pinballBalls->PauseBalls(true);
  Controller::OnPromptVisit();
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnPromptLeave() {
  Controller::OnPromptLeave();
  logic->pinballBalls->PauseBalls(false);
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnFinishErrorEvent() {
  this->StartPrompt();
  logic->pinballWalls->EnableWalls();
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnGameEndVisit() {
  StopPlay();
  Controller::OnGameEndVisit();
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::StopPlay() {
  logic->Stop();
  handUI->Hide();
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::Ask(AudioClips clips) {
  const Ref<RuntimeVOXAudioEvent> voice = this->baseAudio->runtimeVOX();
  voice->Stop();  // or the end of the question before would free the cups
  logic->pinballCups->SetEnabled(false);
  std::erase(clips, nullptr);
  AudioChannel::PlayInARow(voice, std::move(clips), {this, [this] {
                                                       if (!this->isClosing()) OnAsked();
                                                     }});
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnAsked() {
  logic->pinballCups->SetEnabled(true);
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnCupHold(PinballCupType) {
  handUI->Hide();
  this->LeavePrompt();
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::ShowTheWay(PinballCupType cupType) {
  const Ref<PinballCup> cup = logic->pinballCups->cup(cupType);
  const Vec3 home = cup->object().position() + Vec3(0, .5f);
  handUI->Show();
  handUI->hand().StartMove(Mark::InWorld(home), Mark::InWorld({home.x / 5, home.y}), 100, 1.8f);
}

template <class Logic>
void PinballRoundController<Logic>::OnEnableModule() {
  PinballController<RoundFlowController, Logic>::OnEnableModule();
  this->Listen(this->logic->OnFallThrough, [this] {
    if (!this->isClosing()) this->LeaveRoundStart();
  });
}

template <class Logic>
void PinballRoundController<Logic>::OnGameStartVisit() {
  this->logic->GameStartSetup();
  this->LeaveGameStart();
}

template <class Logic>
void PinballRoundController<Logic>::SetupRound() {
  this->logic->SetupRound(this->roundElements);
  this->LeaveRoundSetup();
}

template class PinballController<RoundFlowController, FunPinballGameLogic>;
template class PinballController<RoundFlowController, VoroDuvaruvGameLogic>;
template class PinballController<OnboardingFlowController, VoroDuvaruvGameLogic>;
template class PinballRoundController<FunPinballGameLogic>;
template class PinballRoundController<VoroDuvaruvGameLogic>;

void FunPinballMinigameController::OnFinishCustomPrompt() {
  if (isClosing()) return;
  logic->pinballCups->SetEnabled(true);
  if (std::exchange(_hasJustCaught, false)) return;
  AudioChannel::Play(logic->audio->catchThePearl);
  ShowTheWay(PinballCupType::Tick);
}

void FunPinballMinigameController::OnFinishCorrectEvent() {
  _hasJustCaught = true;
  LeaveRoundStart();
}

void VoroDuvaruvMinigameController::OnEnableModule() {
  PinballRoundController::OnEnableModule();
  Listen(logic->OnCorrectRoundSuccess, [this] { _needsContent = true; });
}

void VoroDuvaruvMinigameController::OnGameStartVisit() {
  logic->ShuffleRoundElementSequence();
  PinballRoundController::OnGameStartVisit();
}

void VoroDuvaruvMinigameController::OnRoundSetupVisit() {
  if (!std::exchange(_needsContent, false) || StepRoundElements()) SetupRound();
}

void VoroDuvaruvMinigameController::OnStartVisualPrompt() {
  logic->SetHUDButtonsInteractable(false);
  Ask({logic->audio->isThisTheWord, roundElements.targets.front().target->audio});
}

void VoroDuvaruvOnboardingController::OnboardingStartVisit() {
  roundElements.targets = {words};
  logic->SetRoundElementSequence({1, 0});
  StartRound();
}

void VoroDuvaruvOnboardingController::StartRound() {
  logic->SetupRound(roundElements);
  StartOnboardingRoutine();
}

Routine VoroDuvaruvOnboardingController::OnboardingTutorialRoutine() {
  co_await NextFrame();
  StartPrompt();
}

void VoroDuvaruvOnboardingController::OnStartVisualPrompt() {
  AtEndOfFrame([this] { inputStruggleDetector->SetActive(false); });
  handUI->Hide();
  if (std::exchange(_shouldPlayInstruction, false)) return Ask({logic->audio->onboardingStart});
  Ask({logic->audio->isThisTheWord, words.target->audio});
}

void VoroDuvaruvOnboardingController::OnAsked() {
  PinballController::OnAsked();
  inputStruggleDetector->Restart();
  ShowTheWay(logic->isTargetShown() ? PinballCupType::Tick : PinballCupType::Cross);
}

void VoroDuvaruvOnboardingController::OnCupHold(PinballCupType cupType) {
  const auto& lines =
      cupType == PinballCupType::Tick ? logic->audio->tickCupTouched : logic->audio->crossCupTouched;
  AudioChannel::Play(lines.at(_roundIndex));
  PinballController::OnCupHold(cupType);
}

void VoroDuvaruvOnboardingController::OnFinishCorrectEvent() {
  if (++_roundIndex < roundCount) return StartRound();
  AtEndOfFrame([this] {
    AudioChannel::Play(logic->audio->onboardingFinish,
                       {this, &OnboardingFlowController::LeaveOnBoardingStart});
  });
}

void VoroDuvaruvOnboardingController::OnNoInputEncountered() {
  if (_roundIndex >= roundCount) return;
  StopPrompt();
  _shouldPlayInstruction = true;
  StartOnboardingRoutine();
}

}  // namespace Tandrel::Pinball
