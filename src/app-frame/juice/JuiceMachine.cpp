#include "app-frame/juice/JuiceMachine.h"

#include <algorithm>
#include <limits>

#include "engine/core/App.h"
#include "engine/core/Time.h"

namespace Zelmor {

constexpr float forever = std::numeric_limits<float>::infinity();

static Tweens& tweens() { return App::Current().tweens; }

float JuiceFlow::Length() const {
  if (repeatCount < 0) return forever;
  return duration * std::max(repeatCount, 1) * (isPingPong ? 2 : 1);
}

JuiceMachine::~JuiceMachine() {
  if (!_watch) return;
  Cancel();
  tweens().Cancel(_watch);
}

void JuiceMachine::Play(bool shouldRevert, Event<> onComplete) {
  _onceComplete += std::move(onComplete);
  DropFlows();
  if (!std::exchange(_isPlaying, true)) _start = After(0, [this] { onStart(); });
  _reverts = shouldRevert;
  WatchOwner();
  const float end = Schedule();
  _completion = tweens().Start(_owner.object(),
                               {.seconds = std::max(end, Time::delta()), .onComplete = [this] { Finish(); }});
}

void JuiceMachine::WatchOwner() {
  if (tweens().isRunning(_watch)) return;
  _watch = tweens().Start(_owner.object(), {.seconds = forever, .onCutOff = [this] {
                                              const bool reverts = _isPlaying && _reverts;
                                              Cancel();
                                              if (reverts) Revert();
                                              _kept.clear();
                                            }});
}

float JuiceMachine::Schedule() {
  float end = 0, appendedAt = 0;
  for (size_t i = 0; i < flows.size(); ++i) {
    const JuiceFlow& flow = flows[i];
    const bool isAppended = flow.type == JuiceFlow::Type::Append;
    if (isAppended && std::isinf(end)) {
      Log::Warning("Endless append flow detected. Succeeding append flows won't be executed.");
      break;
    }
    const float start = flow.delay + (isAppended ? end : appendedAt);
    if (isAppended) appendedAt = start;
    _calls.push_back(After(start, [=, this] {
      if (i < flows.size()) Begin(flows[i]);
    }));
    end += flow.delay + flow.Length();
  }
  return end;
}

TweenId JuiceMachine::After(float seconds, std::function<void()> callback) {
  return tweens().Start(_owner.object(),
                        {.seconds = seconds, .onComplete = std::move(callback), .isPrompt = true});
}

void JuiceMachine::Begin(JuiceFlow flow) {
  flow.onStart();
  if (flow.targets.empty()) flow.targets = {_owner.object()};
  std::function<void()> onComplete = flow.onComplete;
  for (const JuiceAction& action : flow.actions) {
    for (const Ref<SceneObject>& target : action.targets.empty() ? flow.targets : action.targets) {
      if (target && _isPlaying) Animate(flow, action, *target, std::exchange(onComplete, nullptr));
    }
  }
}

void JuiceMachine::Animate(const JuiceFlow& flow, const JuiceAction& action, SceneObject& target,
                           std::function<void()> onComplete) {
  const Aspect aspect = action.aspect(target);
  tweens().TakeOver(target, aspect);
  const bool isKept = std::ranges::any_of(
      _kept, [&](const Kept& kept) { return kept.target == target && kept.type == action.keptType(); });
  if (!isKept) _kept.push_back({target, action.keptType(), aspect, action.Keep(target)});

  Tween tween = action.CreateTween(target);
  tween.seconds = flow.duration;
  tween.repeats = flow.repeatCount < 0 ? -1 : std::max(flow.repeatCount, 1);
  tween.pingPong = flow.isPingPong;
  tween.onComplete = std::move(onComplete);
  _tweens.push_back(tweens().Start(target, std::move(tween)));
}

void JuiceMachine::Finish() {
  _completion = 0;
  for (const TweenId tween : std::vector(_tweens)) tweens().Finish(tween);
  const bool wasChanged = !_isPlaying || _completion;  // by somebody who heard of a flow's end
  if (!wasChanged) Complete(_reverts);
}

void JuiceMachine::Complete(bool shouldRevert) {
  _isPlaying = false;
  if (shouldRevert) Revert();
  const Event<> once = std::exchange(_onceComplete, {});
  onComplete();
  once();
}

void JuiceMachine::Stop(bool shouldRevert) {
  if (!_isPlaying) return;
  tweens().Cancel(_start, true);
  DropFlows();
  Complete(shouldRevert);
}

void JuiceMachine::Cancel() {
  tweens().Cancel(_start);
  DropFlows();
  _isPlaying = false;
  _onceComplete.Clear();
}

void JuiceMachine::DropFlows() {
  tweens().Cancel(std::exchange(_completion, 0));
  for (const TweenId call : std::exchange(_calls, {})) tweens().Cancel(call);
  for (const TweenId tween : std::exchange(_tweens, {})) tweens().Cancel(tween);
}

void JuiceMachine::Pause() {
  tweens().Pause(_completion);
  for (const TweenId call : _calls) tweens().Pause(call);
  for (const TweenId tween : _tweens) tweens().Pause(tween);
}

void JuiceMachine::Resume() {
  tweens().Resume(_completion);
  for (const TweenId call : _calls) tweens().Resume(call);
  for (const TweenId tween : _tweens) tweens().Resume(tween);
}

void JuiceMachine::Revert() {
  for (const Kept& kept : std::exchange(_kept, {})) {
    if (!kept.target) continue;
    tweens().TakeOver(*kept.target, kept.aspect);
    kept.restore();
  }
}

}  // namespace Zelmor
