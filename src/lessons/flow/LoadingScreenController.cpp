#include "lessons/flow/LoadingScreenController.h"

#include "engine/core/Time.h"
#include "engine/ui/Layout.h"

namespace Tandrel::Lessons {

constexpr float secondsToCome = .4f, secondsToFill = .25f, secondsToGo = .7f;
constexpr int beforeGames = 1000;

LoadingScreenController::LoadingScreenController() : group(Attach<CanvasGroup>()) {
  Attach<Canvas>(Layer::Modal, beforeGames);
  SetActive(false);
}

void LoadingScreenController::Show(Event<> onComplete) {
  if (!std::exchange(_isVisible, true)) {
    _come = _gone = _shownProgress = _progress = _unitsDone = 0;
    _units = 1;
    SetActive(true);
    Pose(0, 0, 0);
  }
  if (_come == 1) return onComplete();
  _onShown.Once(std::move(onComplete));
}

void LoadingScreenController::Hide() {
  _isVisible = false;
  _progress = 1;
}

void LoadingScreenController::HideImmediately() {
  _isVisible = false;
  _onShown.Clear();
  SetActive(false);
}

// The screen moves on real time, since a game behind it may have stopped game time.
void LoadingScreenController::OnFrame() {
  const auto advance = [](float& share, float seconds, float most = 1) {
    share = std::min(most, share + Time::unscaledDelta() / seconds);
  };
  advance(_shownProgress, secondsToFill, _progress);
  if (_isVisible) {
    advance(_come, secondsToCome);
  } else {
    advance(_gone, secondsToGo);
  }

  group->blocksRaycasts = _gone == 0;
  Pose(_shownProgress, _come, _gone);
  if (_gone == 1) return HideImmediately();
  if (_isVisible && _come == 1) _onShown();
}

void LoadingScreenController::StartLoading(ILoadingScreenControllerLoadable& loadable, Event<> onComplete) {
  Begin(
      [this, &loadable] {
        _unitsDone += float(loadable.loadableCount());
        _units += float(loadable.loadableCount());
        return loadable.Load([self = Ref(this)](float units) {
          if (self) self->Report(units);
        });
      },
      std::move(onComplete));
}

void LoadingScreenController::StartLoading(SceneOperationHandle operation, Event<> onComplete) {
  Begin([=, this] { return WaitForScene(operation); }, std::move(onComplete));
}

void LoadingScreenController::StopLoading() { StopRoutine(_loading); }

void LoadingScreenController::Begin(std::function<Routine()> wait, Event<> onComplete) {
  Show({this, [=, this] { _loading = StartRoutine(Follow(wait(), onComplete)); }});
}

Routine LoadingScreenController::Follow(Routine wait, Event<> onComplete) {
  co_await std::move(wait);
  onComplete();
}

Routine LoadingScreenController::WaitForScene(SceneOperationHandle operation) {
  do {
    co_await RealSeconds(0);
    Report(_unitsDone + operation->progress);
  } while (!operation->isDone);
}

void LoadingScreenController::Report(float units) {
  _progress = units / _units;
  onProgress(_progress);
}

}  // namespace Tandrel::Lessons
