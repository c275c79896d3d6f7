#include "minigames/search-shooters/assessment/office/SectionControllers.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Random.h"

namespace Tandrel::ReadingAssessor {

bool SectionLogic::DrawYes() {
  constexpr int longestLead = 3;
  const bool isYes = std::abs(_leadOfYes) < longestLead ? Random::Value() < .5f : _leadOfYes < 0;
  _leadOfYes += isYes ? 1 : -1;
  return isYes;
}

void SectionLogic::Judge(bool isRight) {
  office->React(isRight);
  (isRight ? onCorrectTarget : onErrorTarget)();
}

void SectionController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_rules->onCorrectTarget, _rules->onErrorTarget);
}

void SectionController::OnPromptVisit() {
  FallSilent();
  if (!isClosing()) RoundFlowController::OnPromptVisit();
}

void SectionController::CloseRound() {
  FallSilent();
  _rules->Close();
}

void SectionController::OnRoundEndVisit() {
  CloseRound();
  if (_rules->isDone()) flow->isLastRound = true;
  After(.6f, [this] { LeaveRoundEnd(); });  // the stamp is still to be seen
}

void SectionController::OnGameEndVisit() {
  CloseRound();
  RoundFlowController::OnGameEndVisit();
}

void SectionController::Speak(Routine speech) {
  StopRoutine(_speech);
  _speech = StartRoutine(RestBarDuring(std::move(speech)));
}

Routine SectionController::RestBarDuring(Routine speech) {
  RestBar(true);
  co_await std::move(speech);
  RestBar(false);
}

void SectionController::FallSilent() {
  StopRoutine(_speech);
  RestBar(false);
  _hands->StopAll();
}

void SectionController::RestBar(bool value) {
  _hud->SetPromptButtonActive(!value);
  _hud->SetHelpButtonActive(!value);
}

void SectionController::ShowAnswer(const Mark& answer) {
  lifecycle->MarkAnswerShown();
  _hands->PointAt({answer});
}

void SectionTutorial::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  Listen(_rules->onCorrectTarget, [this] {
    _answer = true;
    inputStruggleDetector->ReportProgress();
  });
  Listen(_rules->onErrorTarget, [this] { _answer = false; });
}

void SectionTutorial::OnboardingStartVisit() {
  _answer.reset();
  StartOnboardingRoutine();
}

void SectionTutorial::OnboardingStartLeave() {
  StopOnboardingRoutine();
  hands->StopAll();
  _rules->Close();
}

void SectionTutorial::OnNoInputEncountered() {
  if (_isWaiting) baseAudio->SayIfQuiet(FindVoice(reminder));
}

Routine SectionTutorial::Tell(std::string audioKey) {
  reminder = audioKey;
  co_await office->Say(audioKey);
}

Routine SectionTutorial::WaitForChild(std::function<bool()> hasActed) {
  _isWaiting = true;
  inputStruggleDetector->Restart();
  co_await Until(hasActed);
  _isWaiting = false;
  hands->StopAll();
}

Routine SectionTutorial::WaitForAnswer() {
  co_await WaitForChild([this] { return hasAnswer(); });
  isAnswerRight = *std::exchange(_answer, {});
}

}  // namespace Tandrel::ReadingAssessor
