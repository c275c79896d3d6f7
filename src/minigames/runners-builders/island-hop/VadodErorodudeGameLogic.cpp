#include "minigames/runners-builders/island-hop/VadodErorodudeGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/drawing/View.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::VadodErorodude {

using Logic = VadodErorodudeGameLogic;

static constexpr float secondsUntilCovered = .6f, secondsInvulnerable = 2;
/// A finger that bounces presses once more within that time.
static constexpr double secondsOfBouncing = .5;
static constexpr int piecesKeptBehind = 3;
/// Of a route, from the archipelago's middle. Any further, the ship could end up under the sail button, where
/// no finger can draw from it.
static constexpr float furthestRight = 6;

void Logic::OnEnableModule() {
  routeManager->DisableDrawingRoute();  // until the game opens the navigation
  ListenToScreens();
  Listen(ship->routeNavigator->onStartedMoving, [this] { _routePointer->StopMoving(); });
  Listen(ship->routeNavigator->onStoppedMoving, &Logic::OnShipStoppedSailing);
  Listen(ship->onShipDocked, &Logic::OnShipDocked);
  Listen(ship->onShipCollided, &Logic::OnShipCollided);
  Listen(routeManager->onStartedCreatingRoute, [this] { _routePointer->StopMoving(); });
  Listen(routeManager->onContinuedCreatingRoute, [this] { _inputStruggleDetector->Restart(); });
  Listen(routeManager->onStoppedCreatingRoute, [this] {
    _inputStruggleDetector->Restart();
    NoteTouch();
    if (!routeManager->TryPeekNextPoint()) return;
    AudioChannel::Play(_audio->buoy);
    Gestures::Swell(_navigationUI->sailButton->object(), .6f, .15f);
  });
  Listen(_flow->onInterrupted, [this](bool isInterrupted) {
    if (isInterrupted) _wasNavigationAllowed = _navigationUI->isShown();
    if (_wasNavigationAllowed) AllowNavigation(!isInterrupted);
    if (isInterrupted) return _audio->PauseSailingSFX();
    if (ship->isMoving()) _audio->PlaySailingSFX();
  });
  Listen(_quickHelp->onInstructionsPlayed, [this] { _hasHeardHelp = true; });
  for (const Ref<Node>& end : {_flow->onBoardingEnd, _flow->gameEnd}) Listen(end->onVisit, &Logic::StopPlay);
}

void Logic::StopPlay() {
  ship->routeNavigator->StopMoving();
  ship->isHeld = true;
  AllowNavigation(false);
  _visualPromptUI->Hide();
  _postObstacleHitScreen->Hide();
}

void Logic::ListenToScreens() {
  ListenToButton(_navigationUI->sailButton, &Logic::OnSailButtonPressed);
  ListenToButton(_navigationUI->stopButton, &Logic::OnPauseButtonPressed);
  Listen(_navigationUI->onShowCallback, &Logic::NoteTouch);
  Listen(_navigationUI->shipPointer->onPointerClicked, [this] {
    if (!IsBounce()) LookAt(ship->object().position().x);
  });
  Listen(_navigationUI->targetPointer->onPointerClicked, [this] {
    if (IsBounce()) return;
    LookAt(archipelago()->correctIsland()->object().position().x);
    _lifecycle->MarkAnswerShown();
  });
  Listen(_visualPromptUI->onNextButtonClicked, &Logic::OnPromptUINextButtonClicked);
  Listen(_postObstacleHitScreen->onNext, &Logic::HidePostObstacleHitScreen);
}

// The two buttons take turns in one place, where a finger that bounces would press them both.
void Logic::ListenToButton(const Ref<Button>& button, void (Logic::*command)()) {
  Listen(button->onClicked, [=, this] {
    const double now = Time::now();
    if (now - std::exchange(_lastPress, now) >= secondsOfBouncing) (this->*command)();
  });
}

void Logic::NoteTouch() { _lastTouch = Time::now(); }

bool Logic::IsBounce() {
  const bool isBounce = routeManager->isDrawingRoute || Time::now() - _lastTouch < secondsOfBouncing;
  NoteTouch();
  return isBounce;
}

bool Logic::SetupRound(const RoundElements& roundElements) {
  CleanupRound();
  const Ref<LevelPiece> piece = levelGenerator2D->GetPiece(++_currentRoundIndex);
  if (!piece) {
    Log::Error("There is no archipelago for the round");
    return false;
  }
  _curRoundArchipelago = piece->Get<Archipelago>();
  archipelago()->SetActive(true);
  archipelago()->SetupIslands(roundElements);
  archipelago()->ToggleStaticObstacles(_complexity->index() >= MinigameComplexity::Tricky);
  archipelago()->ToggleMovingObstacles(_complexity->index() >= MinigameComplexity::Crazy);
  archipelago()->onIslandSelected += {this, &Logic::OnIslandSelected};
  _navigationUI->targetPointer->targetTransform = archipelago()->correctIsland()->object();
  _mistakes = _bumps = 0;
  _hasHeardHelp = false;
  if (_currentRoundIndex > piecesKeptBehind)
    levelGenerator2D->GetPiece(_currentRoundIndex - piecesKeptBehind)->object().Destroy();

  // The view keeps ahead of the ship until the whole archipelago is in it, and routes stay within that
  // archipelago and the one before.
  const float middle = archipelago()->object().position().x;
  cameraFollower->clamp.max.x = middle - viewAhead;
  routeManager->waters.min.x = std::max(middle - Archipelago::size.x, 0.f) - viewAhead;
  routeManager->waters.max.x = middle + furthestRight;
  routeManager->checkpoint = archipelago()->checkpoint();
  return true;
}

// The ship's own view shows either all islands or none, or a button might hide one that the edge cuts off.
Routine Logic::ShowIslands() {
  constexpr float seconds = 3;
  const float middle = archipelago()->object().position().x, ahead = ship->object().position().x + viewAhead;
  LookAt(middle);
  if (ahead >= middle) co_return;
  co_await Seconds(seconds);
  LookAt(std::min(ahead, middle - Archipelago::islandsReach - View::Current().size().x / 2));
}

void Logic::CleanupRound() {
  _routePointer->StopMoving();
  _navigationUI->targetPointer->targetTransform = nullptr;
  if (!archipelago()) return;
  archipelago()->CleanupIslands();
  archipelago()->ToggleMovingObstacles(false);
}

void Logic::LookAt(float x) { cameraFollower->object().position({x - viewAhead, 0}); }

void Logic::AllowNavigation(bool value) {
  if (!value) {
    _navigationUI->Hide();
    return routeManager->DisableDrawingRoute();
  }
  _navigationUI->Show();
  if (!ship->isMoving()) routeManager->EnableDrawingRoute();
}

void Logic::PauseMovements() {
  _isIslandShown = false;
  _visualPromptUI->gameElement(archipelago()->correctIsland()->gameElement());
  archipelago()->MoveObstacles(false);
  ship->isHeld = true;
  _wasShipMovingWhenPaused = ship->isMoving();
  ship->routeNavigator->PauseMoving();
  _audio->PauseSailingSFX();
  AllowNavigation(false);
}

void Logic::ResumeMovements() {
  archipelago()->MoveObstacles(true);
  ship->isHeld = false;
  if (std::exchange(_wasShipMovingWhenPaused, false)) OnSailButtonPressed();
}

void Logic::SetSailing(bool isSailing) {
  cameraFollower->isActive = isSailing;
  if (isSailing) {
    _navigationUI->ShowSailingHUD();
    routeManager->DisableDrawingRoute();
    _inputStruggleDetector->HoldForInput();
  } else {
    _navigationUI->ShowStoppedHUD();
    routeManager->EnableDrawingRoute();
    _inputStruggleDetector->Restart();
  }
}

void Logic::OnSailButtonPressed() {
  if (!routeManager->TryPeekNextPoint()) {
    Gestures::Swell(ship->object(), .6f, .2f);
    return _audio->SayIfQuiet(_audio->onboardingDrawRouteIntro);
  }
  SetSailing(true);
  ship->destination = routeManager->lastWaypoint()->object().position().xy();
  ship->routeNavigator->StartMoving();
  _audio->PlaySailingSFX();
}

void Logic::OnPauseButtonPressed() {
  SetSailing(false);
  ship->routeNavigator->PauseMoving();
  ship->destination = ship->bow();
  _audio->PauseSailingSFX();
}

void Logic::OnShipStoppedSailing() {
  routeManager->ClearRoute();
  SetSailing(false);
  _audio->StopSailingSFX();
}

void Logic::OnShipDocked(GameElementRef gameElement) {
  const Ref<Island> correctIsland = archipelago()->correctIsland();
  if (gameElement != correctIsland->gameElement()) {
    ++_mistakes;
    return onErrorEvent();
  }
  OnPromptUINextButtonClicked();
  routeManager->ClearRoute();
  AllowNavigation(false);
  archipelago()->MoveObstacles(false);
  AudioChannel::Play(_audio->bell);
  correctIsland->Cheer();
  onCorrectEvent();
}

void Logic::ShowTheWay() {
  if (!_hasHeardHelp && std::max(_mistakes, _bumps) < 2) return;
  _routePointer->StartMoving(correctIslandPortTransform());
  _lifecycle->MarkAnswerShown();
}

void Logic::OnShipCollided() {
  ++_bumps;
  OnPromptUINextButtonClicked();
  ship->isHeld = true;
  ship->routeNavigator->StopMoving();
  archipelago()->MoveObstacles(false);
  _inputStruggleDetector->HoldForInput();
  AudioChannel::Play(_audio->bump);
  _postObstacleHitScreen->Show();
  After(secondsUntilCovered, [this] {
    ship->object().position(archipelago()->checkpoint());
    ship->object().angles({});
    ship->isHeld = false;
    routeManager->ClearRoute();
    LookAt(archipelago()->object().position().x);
  });
}

void Logic::HidePostObstacleHitScreen() {
  NoteTouch();
  _postObstacleHitScreen->Hide();
  archipelago()->MoveObstacles(true);
  ship->EnableVulnerabilityOnDelay(secondsInvulnerable);
  _inputStruggleDetector->Restart();
  ShowTheWay();
}

void Logic::OnIslandSelected(GameElementRef gameElement) {
  if (IsBounce() || !_navigationUI->isShown()) return;
  _isIslandShown = true;
  _visualPromptUI->gameElement(std::move(gameElement));
  _visualPromptUI->Show();
  _navigationUI->Hide();
}

// A round's own prompt is closed by the flow.
void Logic::OnPromptUINextButtonClicked() {
  if (!std::exchange(_isIslandShown, false)) return;
  _visualPromptUI->Hide();
  _navigationUI->Show();
}

}  // namespace Tandrel::VadodErorodude
