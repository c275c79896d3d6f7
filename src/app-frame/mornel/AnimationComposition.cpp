#include "app-frame/mornel/AnimationComposition.h"

#include "app-frame/juice/JuiceAction.h"
#include "engine/core/App.h"

namespace Mornel {

struct AnimationComposition::State {
  std::vector<Command> commands;
  std::vector<TweenId> currentTweens;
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

AnimationComposition& AnimationComposition::Insert(Tween tween) {
  Append(std::move(tween));
  _state->commands.back().isInserted = true;
  return *this;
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
  if (!std::exchange(_state->isPlaying, false)) return;
  for (const TweenId tween : _state->currentTweens) App::Current().tweens.Cancel(tween, true);
}

bool AnimationComposition::isPlaying() const { return _state->isPlaying; }

void AnimationComposition::Begin(const std::shared_ptr<State>& state, size_t index) {
  if (!state->isPlaying || index == state->commands.size()) return;
  const auto start = [&](const Command& command, std::function<void()> next) {
    Tween tween = command.makeTween(*command.target);
    tween.onComplete = [=, onComplete = std::move(tween.onComplete)] {
      if (onComplete) Guard("animation", onComplete);
      if (next) next();
    };
    state->currentTweens.push_back(App::Current().tweens.Start(command.target, std::move(tween)));
  };
  const std::vector<Command> commands = state->commands;
  size_t next = index + 1;
  while (next < commands.size() && commands[next].isInserted) ++next;
  state->currentTweens.clear();
  start(commands[index], [=] { Begin(state, next); });
  for (size_t inserted = index + 1; inserted < next; ++inserted) start(commands[inserted], nullptr);
}

}  // namespace Mornel
