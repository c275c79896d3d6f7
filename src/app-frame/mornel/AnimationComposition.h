#pragma once

#include <optional>

#include "engine/core/SceneObject.h"
#include "engine/core/Tween.h"
#include "foundation/Names.h"

namespace Mornel {

/// Plays tweens one after another. Build it, then play it; it plays on without whoever built it.
///
///   AnimationComposition()
///       .Do(sign->object())
///       .Fade(1, {.seconds = .3f}, 0)
///       .Append({.seconds = 2})  // a wait
///       .Fade(0, {.seconds = .3f, .onComplete = [=] { sign->SetActive(false); }})
///       .Play();
class AnimationComposition {
 public:
  AnimationComposition();

  /// Names the object of the tweens that are added from now on.
  AnimationComposition& Do(const Ref<SceneObject>& target);
  AnimationComposition& Append(Tween tween);
  /// Changes how much of the target shows, from what it is when its turn comes or from what is given.
  AnimationComposition& Fade(float to, Tween tween, std::optional<float> from = {});

  /// Does nothing until `Stop` when it has been played already.
  void Play();
  /// Completes the tween under way where it stands and begins none of the others.
  void Stop();
  bool isPlaying() const;

 private:
  struct Command {
    Ref<SceneObject> target;
    std::function<Tween(SceneObject&)> makeTween;
  };
  struct State;

  AnimationComposition& Add(std::function<Tween(SceneObject&)> makeTween);
  static void Begin(const std::shared_ptr<State>& state, size_t index);

  Ref<SceneObject> _target;
  std::shared_ptr<State> _state;
};

}  // namespace Mornel
