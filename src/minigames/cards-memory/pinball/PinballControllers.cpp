#include "minigames/cards-memory/pinball/PinballControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "literacy/characters/SoundFriends.h"

namespace Tandrel::Pinball {

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnEnableModule() {
  Controller::OnEnableModule();
  this->ListenForAnswers(logic->onCorrectTarget, logic->onErrorTarget);
  this->Listen(logic->onCupGrab, &PinballController::OnCupHold);
  this->Listen(logic->onUnattendedBounce, &PinballController::OnUnattendedBounce);
  this->Listen(this->flow->onInterrupted, [this](bool) {
    for (const Ref<PinballCup>& cup : logic->pinballCups->cups) cup->Drop();
  });
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnPromptVisit() {
  handUI->Hide();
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
  voice->Stop();  // else the previous question's end would enable the cups
  logic->pinballCups->SetEnabled(false);
  std::erase(clips, nullptr);
  AudioChannel::PlayInARow(voice, std::move(clips), {this, [this] {
                                                       if (!this->isClosing()) OnAsked();
                                                     }});
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnAsked() {
  logic->pinballCups->SetEnabled(true);
  this->inputStruggleDetector->wordsToRead = 1;  // the round's words are shown one by one
  this->inputStruggleDetector->Restart();        // the time to read begins only now
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnCupHold(PinballCupType cupType) {
  cupToShow = cupType;
  handUI->Hide();
  this->LeavePrompt();
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::OnUnattendedBounce() {
  if (handUI->isShown()) return;
  ShowTheWay(cupToShow, 5);
  logic->audio->SayIfQuiet(logic->audio->keepSliding);
}

template <class Controller, class Logic>
void PinballController<Controller, Logic>::ShowTheWay(PinballCupType cupType, int times) {
  const Ref<PinballCup> cup = logic->pinballCups->cup(cupType);
  const Vec3 home = cup->object().position() + Vec3(0, .5f);
  handUI->ShowDrag(Mark::InWorld(home), Mark::InWorld({home.x / 5, home.y}), times, 1.8f,
                   {this, [this] { handUI->Hide(); }});
}

template <class Logic>
void PinballRoundController<Logic>::OnEnableModule() {
  PinballController<RoundFlowController, Logic>::OnEnableModule();
  this->Listen(this->logic->onFallThrough, [this] {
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
  if (!logic->pinballCups->held()) ShowTheWay(PinballCupType::Tick);
}

void FunPinballMinigameController::OnFinishCorrectEvent() {
  _hasJustCaught = true;
  LeaveRoundStart();
}

void VoroDuvaruvMinigameController::OnEnableModule() {
  PinballRoundController::OnEnableModule();
  Listen(logic->onCorrectRoundSuccess, [this] { _needsContent = true; });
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
  const PinballAudio& audio = *logic->audio;
  AudioClips clips;
  if (logic->mistakes() > 0) {
    clips = {audio.soundItOut, audio.breath};
    for (const GPC& piece : logic->targetDisplayUI->gameElement()->gPCText) {
      if (piece.phoneme == PhonemeKey::NONE) continue;
      clips.insert(clips.end(), {soundFriends->Item(piece.phoneme).soundAudio, audio.breath});
    }
    clips.push_back(audio.breath);
  }
  clips.insert(clips.end(), {audio.isThisTheWord, roundElements.targets.at(0).target->audio});
  Ask(std::move(clips));
}

void VoroDuvaruvMinigameController::OnAsked() {
  PinballController::OnAsked();
  if (logic->mistakes() < 2) return;
  lifecycle->MarkAnswerShown();
  ShowTheWay(logic->rightCup());
}

// The reading time runs until the child grabs the cup that makes the catch, so a change of cup extends it.
void VoroDuvaruvMinigameController::OnCupHold(PinballCupType cupType) {
  if (cupType != cupToShow) _timekeeper->ExtendPromptTime();
  PinballController::OnCupHold(cupType);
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
  const PinballAudio& audio = *logic->audio;
  if (!std::exchange(_shouldPlayInstruction, false)) return Ask({audio.isThisTheWord, words.target->audio});
  const AudioClips& lines = audio.onboardingStart;
  Ask({lines[0], audio.breath, lines[1], audio.breath, lines[2]});
  StartRoutine(IntroduceCups());
}

Routine VoroDuvaruvOnboardingController::IntroduceCups() {
  handUI->Show();
  for (const auto& [line, cupType] : {std::pair(0, PinballCupType::Tick), {1, PinballCupType::Cross}}) {
    const Ref<AudioClip> clip = logic->audio->onboardingStart[line];
    if (!clip) continue;
    const float seconds = clip->length() + logic->audio->breath->length();
    handUI->hand().StartPoint(Mark(logic->pinballCups->cup(cupType)).Shifted({0, -45}), seconds);
    co_await Seconds(seconds);
  }
}

void VoroDuvaruvOnboardingController::OnAsked() {
  PinballController::OnAsked();
  ShowTheWay(logic->rightCup());
}

void VoroDuvaruvOnboardingController::OnCupHold(PinballCupType cupType) {
  const auto& lines =
      cupType == PinballCupType::Tick ? logic->audio->tickCupTouched : logic->audio->crossCupTouched;
  AudioChannel::Play(lines.at(_roundIndex));
  PinballController::OnCupHold(cupType);
  cupToShow = logic->rightCup();
  if (cupType != cupToShow) ShowTheWay(cupToShow);
}

void VoroDuvaruvOnboardingController::OnFinishCorrectEvent() {
  if (++_roundIndex < roundCount) return StartRound();
  AtEndOfFrame([this] { Conclude(logic->audio->onboardingFinish); });
}

void VoroDuvaruvOnboardingController::OnNoInputEncountered() {
  if (_roundIndex >= roundCount) return;
  StopPrompt();
  _shouldPlayInstruction = true;
  StartOnboardingRoutine();
}

}  // namespace Tandrel::Pinball
