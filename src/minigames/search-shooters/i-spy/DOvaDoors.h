#pragma once

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/juice/JuiceUIScreen.h"
#include "engine/drawing/SkeletonAnimation.h"

namespace Tandrel::DOva {

/// A cover over the whole screen that fades in and out, and keeps fingers away while it is there.
class MinigameSimpleFadeTransition : public JuiceUIScreen {
 public:
  MinigameSimpleFadeTransition();

  bool shouldHideImmediatelyOnAwake = true;

  // `onComplete` runs once, at the end of that fade.
  void FadeIn(std::function<void()> onComplete = {});
  void FadeIn(float delaySeconds, std::function<void()> onComplete);
  void FadeOut(std::function<void()> onComplete = {});
  void FadeOut(float delaySeconds, std::function<void()> onComplete);

  void ShowImmediate() { SetThere(true); }
  void HideImmediate() { SetThere(false); }

 private:
  void OnCreate() override;
  void OnDoShow() override { ShowImmediate(); }
  void SetThere(bool value);

  std::vector<std::function<void()>> _afterShow, _afterHide;
};

/// Plays one animation at a time on all the figures below it.
class SkeletonUIController : public Component {
 public:
  std::string defaultAnimation;
  bool shouldRevertToDefault = true;  ///< Once any other animation has ended.

  /// Answers how many seconds it takes.
  float SetAnimation(const std::string& animation);
  void SetDefault() { SetAnimation(defaultAnimation); }

 private:
  void OnEnabled() override;
};

/// The doors that hide the change of view, with one of the chameleon's eyes at each window. They go on a
/// canvas that covers the screen.
class DOvaDoorTransitionController : public Component {
 public:
  DOvaDoorTransitionController();

  bool shouldOpenImmediately = true;  ///< A full transition keeps the doors closed while this is false.

  /// Closes the doors, runs `behindDoors` to its end, and opens them after a pause.
  Routine TransitionRoutine(Routine behindDoors);
  Routine CloseTransitionOnly();
  Routine OpenTransitionOnly();
  /// With nobody at the windows yet, since the game's title hangs before them.
  void SetToClosedImmediately();
  void Peep() { _skeletonController->SetAnimation("closed"); }

 private:
  Ref<MinigameSimpleFadeTransition> _fadeTransition;
  Ref<SkeletonUIController> _skeletonController;
};

}  // namespace Tandrel::DOva
