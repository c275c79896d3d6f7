#include "minigame/framework/MinigameApplicationController.h"

#include "app-frame/windows/LoadingModalWindow.h"
#include "engine/core/Time.h"
#include "engine/input/Pointers.h"
#include "minigame/models/rounds/MinigameContentProvider.h"
#include "progress/LessonPosition.h"

namespace Tandrel {

static const AssetOf<LoadingModalWindowBuilder> exitWindow("Minigame exit window");

static bool IsInLesson() { return TandrelBackend::LessonPosition::isLessonRunning->value(); }

void MinigameApplicationController::OnEnableModule() {
  Listen(_flow->gameStart->onVisit, [this] { _hasGameStarted = true; });
  Listen(_flow->exit->onVisit, [this] { StartRoutine(Exit()); });
  Listen(_flow->quit->onVisit, &MinigameApplicationController::Quit);
}

void MinigameApplicationController::OnAppPause(bool isPaused) {
  if (isPaused && _hasGameStarted && !_flow->helpScreen->isCurrent()) _flow->gamePause->Push();
}

// A tutorial shows the way again and again. It stops once the child must have gone away.
void MinigameApplicationController::OnFrame() {
  constexpr float longestSilence = 300;
  const Pointer& finger = Pointers::Current().latest();
  const bool isTouched = finger.isDown() || finger.wentDown();
  const bool isTaught = _flow->onBoardingStart->isOnStack() && !_flow->isInterrupted();
  _secondsAlone = isTaught && !isTouched ? _secondsAlone + Time::unscaledDelta() : 0;
  if (_secondsAlone > longestSilence) _flow->gamePause->Push();
}

Routine MinigameApplicationController::Exit() {
  co_await NextFrame();  // the results are reported first
  const auto provider = minigameBehaviour().GetModel<MinigameContentProviderBase>();
  const auto isLoading = [provider] { return provider && provider->isLoadingRounds(); };
  if (isLoading()) {
    exitWindow->Show();
    co_await While(isLoading);
    exitWindow->Hide();
  }
  const bool isInLesson = IsInLesson();
  _lessonStep->EndLessonStep();
  if (!isInLesson) _handler->GoBack();
}

void MinigameApplicationController::Quit() {
  if (IsInLesson()) {
    _handler->LoadLearnerDashboardScene();
  } else {
    _handler->GoBack();
  }
}

}  // namespace Tandrel
