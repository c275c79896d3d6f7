#pragma once

#include "engine/core/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/Names.h"

namespace Tandrel::Lessons {

/// What a loading screen can wait for besides a scene.
class ILoadingScreenControllerLoadable {
 public:
  virtual ~ILoadingScreenControllerLoadable() = default;
  virtual int loadableCount() const = 0;
  /// Reports how many of its items are loaded, fractions included.
  virtual Routine Load(std::function<void(float)> onProgress) = 0;
};

/// Covers everything while a lesson loads, and shows the progress. It is hidden at first. A derived class
/// builds its scenery in its constructor.
class LoadingScreenController : public Component {
 public:
  /// From 0 to 1, over all that it waits for while it's shown: the loadables, then one scene.
  Event<float> onProgress;

  bool isVisible() const { return _isVisible; }
  /// Completes once nothing behind it can be seen; at once when that's so already.
  void Show(Event<> onComplete = {});
  void Hide();
  void HideImmediately();

  // Both forms show the screen before they begin to load.
  void StartLoading(ILoadingScreenControllerLoadable& loadable, Event<> onComplete);
  void StartLoading(SceneOperationHandle operation, Event<> onComplete);
  void StopLoading();

 protected:
  LoadingScreenController();

  /// Draws the progress, which follows the real one smoothly, and how far the screen has come and gone again.
  virtual void Pose(float progress, float come, float gone) = 0;

  const Ref<CanvasGroup> group;

 private:
  void OnFrame() override;
  void Begin(std::function<Routine()> wait, Event<> onComplete);
  Routine Follow(Routine wait, Event<> onComplete);
  Routine WaitForScene(SceneOperationHandle operation);
  void Report(float units);

  bool _isVisible = false;
  float _come = 0, _gone = 0, _shownProgress = 0, _progress = 0;
  float _unitsDone = 0, _units = 1;
  Event<> _onShown;
  RoutineHandle _loading;
};

}  // namespace Tandrel::Lessons
