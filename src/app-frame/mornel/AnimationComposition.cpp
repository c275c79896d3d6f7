#include "app-frame/mornel/AnimationComposition.h"

#include "app-frame/juice/JuiceAction.h"
#include "engine/core/App.h"

namespace Mornel {

struct AnimationComposition::State {
  std::vector<Command> commands;
  TweenId currentTween = 0;
  bool isPlaying = false;
};

AnimationComposition::AnimationComposition() : _state(std::make_shared<State>()) {}

AnimationComposition& AnimationComposition::Do(const Ref<SceneObject>& target) {
  _target = target;
  return *this;
}

AnimationComposition& AnimationComposition::Add(std::function<Tween(SceneObject&)> makeTween) {
  _state->commands.push_back({_target, std::move(makeTween)});
  return *this;
}

AnimationComposition& AnimationComposition::Append(Tween tween) {
  return Add([=](SceneObject&) { return tween; });
}

AnimationComposition& AnimationComposition::Fade(float to, Tween tween, std::optional<float> from) {
  const auto alpha = [](float value) {
    return JuiceAction{.actionType = JuiceAction::Alpha, .floatValue = value};
  };
  return Add([=](SceneObject& target) {
    if (from) alpha(*from).CreateTween(target).step(1);
    const Tween change = alpha(to).CreateTween(target);
    Tween fade = tween;
    fade.step = change.step;
    fade.aspect = change.aspect;
    return fade;
  });
}

void AnimationComposition::Play() {
  if (_state->isPlaying || _state->commands.empty()) return;
  _state->isPlaying = true;
  Begin(_state, 0);
}

void AnimationComposition::Stop() {
  if (std::exchange(_state->isPlaying, false)) App::Current().tweens.Cancel(_state->currentTween, true);
}

bool AnimationComposition::isPlaying() const { return _state->isPlaying; }

void AnimationComposition::Begin(const std::shared_ptr<State>& state, size_t index) {
  if (!state->isPlaying || index == state->commands.size()) return;
  const auto& [target, makeTween] = state->commands[index];
  Tween tween = makeTween(*target);
  tween.onComplete = [=, onComplete = std::move(tween.onComplete)] {
    if (onComplete) Guard("animation", onComplete);
    Begin(state, index + 1);
  };
  state->currentTween = App::Current().tweens.Start(target, std::move(tween));
}

}  // namespace Mornel
