#include "minigames/runners-builders/island-hop/VadodErorodudeControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/View.h"

namespace Tandrel::VadodErorodude {

using Game = VadodErorodudeMinigameController;
using Tutorial = VadodErorodudeOnboardingController;

void Game::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectEvent, _logic->onErrorEvent);
}

Routine Game::SetupRoutine() {
  if (!_logic->SetupRound(roundElements)) {
    SetGameEnd();
    co_return;
  }
  co_await _logic->ShowIslands();
  LeaveRoundSetup();
}

void Game::OnStartVisualPrompt() {
  PlayTargetAudio(0);
  _logic->PauseMovements();
}

void Game::OnFinishVisualPrompt() {
  if (flow->isSweeping() || isClosing()) return;
  _logic->ResumeMovements();
  _logic->AllowNavigation(true);
  _logic->ShowTheWay();
}

void Game::OnFinishErrorEvent() {
  PlayTargetAudio(0);
  _logic->ShowTheWay();
}

void Game::OnRoundEndVisit() {
  _logic->CleanupRound();
  LeaveRoundEnd();
}

void Tutorial::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  Listen(_logic->onCorrectEvent, &Tutorial::OnCorrectEvent);
  Listen(_logic->onErrorEvent, &FlowController::ErrorEvent);
  Listen(_logic->ship->onShipCollided, [this] { StopOnboardingRoutine(); });
  Listen(_logic->ship->routeNavigator->onStartedMoving, [this] { _handUI->Hide(); });
}

void Tutorial::OnboardingStartVisit() {
  if (!SetupNextRound()) return;
  AudioChannel::Play(_audio->onboardingWelcome, {this, &Tutorial::StartOnboardingRoutine});
}

bool Tutorial::SetupNextRound() {
  _logic->AllowNavigation(false);
  if (!StepRoundElements()) return false;
  ++_archipelagos;
  _hasSeenPrompt = _hasDocked = false;
  if (_logic->SetupRound(roundElements)) return true;
  SetGameEnd();
  return false;
}

// The routine says an archipelago's word the first time, after it has introduced it.
void Tutorial::OnStartVisualPrompt() {
  if (_hasSeenPrompt) PlayTargetAudio(0);
  _logic->PauseMovements();
}

// After an archipelago's first prompt the routine opens the navigation, once it has told what to do.
void Tutorial::OnFinishVisualPrompt() {
  _logic->ResumeMovements();
  if (!std::exchange(_hasSeenPrompt, true)) return;
  _logic->AllowNavigation(true);
  _routePointer->StartMoving(_logic->correctIslandPortTransform());
}

Routine Tutorial::OnboardingTutorialRoutine() {
  co_await NextFrame();
  if (_hasDocked) {
    if (!SetupNextRound()) co_return;
    co_await _logic->ShowIslands();
  }
  const bool isFirst = _archipelagos == 1;
  if (!_hasSeenPrompt || flow->roundPrompt->isOnStack())
    co_await Introduce(isFirst ? _audio->onboardingIntroduction : _audio->onboardingPartTwoInstruction);
  for (const Ref<RouteManager> route = _logic->routeManager;;) {
    if (!route->TryPeekNextPoint()) co_await TeachDrawing();
    co_await TeachSailing();
    co_await Until([=] { return !route->TryPeekNextPoint(); });
    co_await Seconds(.5f);  // a docking ends the routine meanwhile
    co_await AudioChannel::UntilSaid(_audio->onboardingStopSailingInstruction);
  }
}

Routine Tutorial::Introduce(Ref<VOXAudioEvent> line) {
  if (!flow->roundPrompt->isOnStack()) StartPrompt();
  AudioChannel::Play(line);
  // A child who has put the board away needs no more words about it.
  co_await While([=, this] { return line->isPlaying() && flow->roundPrompt->isOnStack(); });
  PlayTargetAudio(0);
  co_await AudioChannel::UntilSaid(baseAudio->runtimeVOX());
  inputStruggleDetector->Restart();
  co_await Until([this] { return _hasSeenPrompt && !flow->roundPrompt->isOnStack(); });
}

// A child who has understood may draw while the line is still being said.
Routine Tutorial::TeachDrawing() {
  const Ref<RouteManager> route = _logic->routeManager;
  _logic->AllowNavigation(true);
  if (!route->isDrawingRoute) _routePointer->StartMoving(_logic->correctIslandPortTransform());
  const bool isFar = _navigationUI->targetPointer->isTargetOutOfView();
  AudioChannel::Play(isFar ? _audio->onboardingIslandNotVisible : _audio->onboardingDrawRouteIntro);
  inputStruggleDetector->Restart();
  co_await Until([=] { return !route->isDrawingRoute && route->TryPeekNextPoint(); });
}

Routine Tutorial::TeachSailing() {
  const Ref<Ship> ship = _logic->ship;
  if (ship->isMoving()) co_return;
  _handUI->PointAt({Mark(_navigationUI->sailButton)});
  AudioChannel::Play(_audio->onboardingStartSailingInstruction);
  inputStruggleDetector->Restart();
  co_await Until([=] { return ship->isMoving(); });
  if (!std::exchange(_hasSailed, true)) AudioChannel::Play(_audio->onboardingStopSailingInstruction);
}

void Tutorial::OnCorrectEvent() {
  inputStruggleDetector->ReportProgress();
  _hasDocked = true;
  _handUI->Hide();
  StopOnboardingRoutine();
  inputStruggleDetector->SetActive(false);
  if (_archipelagos > 1) return Conclude(_audio->onboardingFinish);
  PlayTargetAudio(0, {this, [this] { After(.8f, [this] { StartOnboardingRoutine(); }); }});
}

}  // namespace Tandrel::VadodErorodude
