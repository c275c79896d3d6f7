#pragma once

#include "foundation/movement/ScriptableAnimation.h"

namespace Zelmor {

/// Steps to play one after the other, and what the scene does before and after.
struct AnimationInfo {
  AnimationSequence animationSequence;
  Event<> onAnimationStart, onAnimationFinish;
};

/// Takes its object through one sequence of steps at a time.
class AnimationController : public Component {
 public:
  bool IsPlaying() const { return _routine && _routine->isRunning(); }
  /// Instead of what plays now, whose completion never comes.
  void Play(AnimationSequence sequence, Event<> onComplete = {});
  /// Leaves everything where it is.
  void Stop();

 protected:
  virtual AnimationAdapter& adapter() = 0;

 private:
  virtual Routine WaitUntilReady() { co_return; }
  Routine Run(AnimationSequence sequence, Event<> onComplete);

  RoutineHandle _routine;
};

/// Has a sequence of its own to play.
template <class Adapter>
class ObjectAnimationController : public AnimationController {
 public:
  AnimationInfo defaultAnimationInfo;

  using AnimationController::Play;
  void Play() { Play(defaultAnimationInfo); }
  /// The information must last as long as the play.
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
/// For something on a canvas that stays.
using UIAnimationPlayer = ObjectAnimationController<UIAnimationAdapter>;

/// Brings a part of a canvas in and out, and closes it to fingers meanwhile. What is asked for before its
/// first frame waits for that.
class UIAnimationController : public AnimationController {
 public:
  bool hideOnAwake = false;  ///< Far out of sight until it is first shown.
  bool showOnStart = false;  ///< Else it is hidden at once.
  std::optional<Vec2> customStartPosition;
  AnimationInfo inAnimation, outAnimation;

  void Show(Event<> onComplete = {}) {
    Play(inAnimation, inAnimation.animationSequence, std::move(onComplete));
  }
  void Hide(Event<> onComplete = {}) {
    Play(outAnimation, outAnimation.animationSequence, std::move(onComplete));
  }
  // The same with other steps.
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

/// For a whole panel: while it is out, its canvas isn't drawn.
class UICanvasAnimationController : public UIAnimationController {
  void OnEnabled() override;
};

/// For one element of a panel.
class UIElementAnimationController : public UIAnimationController {
 public:
  bool isHandleRaycastBlocker = false;
  /// Decides whether fingers may use it once it is in; else it is as it was made.
  std::function<bool(UIElementAnimationController&)> onInteractable;

 private:
  void OnCreate() override;
  void OnEnabled() override;
  void Open(bool isInteractable, bool blocksRaycasts);

  bool _isInteractable = true;
};

}  // namespace Zelmor
