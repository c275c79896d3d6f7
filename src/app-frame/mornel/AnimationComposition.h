#pragma once

#include <optional>

#include "engine/core/SceneObject.h"
#include "engine/core/Tween.h"
#include "foundation/Names.h"

namespace Mornel {

/// Plays tweens one after another. Once it is playing, it goes on even if this object is destroyed.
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
  /// Adds a tween that begins together with the one appended before it. The next one doesn't wait for it.
  AnimationComposition& Insert(Tween tween);
  /// Appends a fade of the target's alpha to `to`. Without `from` it starts at the alpha that it finds.
  AnimationComposition& Fade(float to, Tween tween, std::optional<float> from = {});

  /// A composition plays once: further calls do nothing until `Stop` has been called.
  void Play();
  /// Completes the tweens under way where they stand and begins none of the others.
  void Stop();
  bool isPlaying() const;

 private:
  struct Command {
    Ref<SceneObject> target;
    std::function<Tween(SceneObject&)> makeTween;
    bool isInserted = false;
  };
  struct State;

  AnimationComposition& Add(std::function<Tween(SceneObject&)> makeTween);
  static void Begin(const std::shared_ptr<State>& state, size_t index);

  Ref<SceneObject> _target;
  std::shared_ptr<State> _state;
};

}  // namespace Mornel
