#pragma once

#include "foundation/movement/ScriptableAnimation.h"

namespace Zelmor {

/// A sequence of animation steps, with the events that are raised before and after it.
struct AnimationInfo {
  AnimationSequence animationSequence;
  Event<> onAnimationStart, onAnimationFinish;
};

/// Plays sequences of animation steps on its object, one sequence at a time.
class AnimationController : public Component {
 public:
  bool IsPlaying() const { return _routine && _routine->isRunning(); }
  /// Stops the sequence that is playing, without running its `onComplete`, and plays this one.
  void Play(AnimationSequence sequence, Event<> onComplete = {});
  /// Stops the sequence and leaves the object as it is at that moment.
  void Stop();

 protected:
  virtual AnimationAdapter& adapter() = 0;

 private:
  virtual Routine WaitUntilReady() { co_return; }
  Routine Run(AnimationSequence sequence, Event<> onComplete);

  RoutineHandle _routine;
};

/// An AnimationController with a default sequence, which `Play()` plays.
template <class Adapter>
class ObjectAnimationController : public AnimationController {
 public:
  AnimationInfo defaultAnimationInfo;

  using AnimationController::Play;
  void Play() { Play(defaultAnimationInfo); }
  /// Keeps a reference to `info`, which must outlive the play.
  void Play(const AnimationInfo& info) {
    info.onAnimationStart();
    Play(info.animationSequence, [&info] { info.onAnimationFinish(); });
  }

 private:
  AnimationAdapter& adapter() override { return _adapter; }

  Adapter _adapter{*this};
};

/// For a sprite in the field.
using ObjectSpriteAnimationController = ObjectAnimationController<ObjectSpriteAnimationAdapter>;
/// For an element of a canvas that is animated without being shown or hidden.
using UIAnimationPlayer = ObjectAnimationController<UIAnimationAdapter>;

/// Shows and hides a part of a canvas with `inAnimation` and `outAnimation`. A sequence that is started
/// before the first frame waits for it.
class UIAnimationController : public AnimationController {
 public:
  bool hideOnAwake = false;  ///< Moves the object far away at creation, until a step brings it back.
  bool showOnStart = false;  ///< Whether the first frame shows it; otherwise it hides it at once.
  std::optional<Vec2> customStartPosition;
  AnimationInfo inAnimation, outAnimation;

  void Show(Event<> onComplete = {}) {
    Play(inAnimation, inAnimation.animationSequence, std::move(onComplete));
  }
  void Hide(Event<> onComplete = {}) {
    Play(outAnimation, outAnimation.animationSequence, std::move(onComplete));
  }
  // These play other steps, with the usual start and finish events.
  void Show(const AnimationSequence& steps) { Play(inAnimation, steps); }
  void Hide(const AnimationSequence& steps) { Play(outAnimation, steps); }
  void ShowImmediately() { PlayImmediately(inAnimation); }
  void HideImmediately() { PlayImmediately(outAnimation); }

  using AnimationController::Play;
  /// Takes every step to its end at once, or as soon as its delay is over.
  void PlayImmediately(const AnimationSequence& steps);

 protected:
  void OnCreate() override;

 private:
  AnimationAdapter& adapter() override { return _adapter; }
  Routine WaitUntilReady() override;
  void OnFirstFrame() override;
  void Play(const AnimationInfo& info, const AnimationSequence& steps, Event<> onComplete = {});
  void PlayImmediately(const AnimationInfo& info);

  UIAnimationAdapter _adapter{*this};
  bool _isInitialized = false;
};

/// For a whole panel: it takes no input unless it is fully shown, and its Canvas is disabled while it is
/// hidden.
class UICanvasAnimationController : public UIAnimationController {
  void OnEnabled() override;
};

/// For one element of a panel: it is interactable only while it is fully shown.
class UIElementAnimationController : public UIAnimationController {
 public:
  bool isHandleRaycastBlocker = false;
  /// Decides whether the element is interactable once it is shown. Unset: as its CanvasGroup was at creation.
  std::function<bool(UIElementAnimationController&)> onInteractable;

 private:
  void OnCreate() override;
  void OnEnabled() override;
  void Open(bool isInteractable, bool blocksRaycasts);

  bool _isInteractable = true;
};

}  // namespace Zelmor
