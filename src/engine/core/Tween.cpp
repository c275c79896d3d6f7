#include "engine/core/Tween.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Time.h"

namespace Engine {

TweenId Tweens::Start(const Ref<SceneObject>& host, Tween tween) {
  host->_hasTweens = true;
  TakeOver(*host, tween.aspect);
  auto running = std::make_shared<Running>();
  static_cast<Tween&>(*running) = std::move(tween);
  running->id = ++_lastId;
  running->host = host;
  running->startedIn = Time::frame();
  _running.push_back(std::move(running));
  return _lastId;
}

Tweens::Entry Tweens::Find(TweenId id) const {
  const auto found = std::ranges::lower_bound(_running, id, {}, [](const Entry& tween) { return tween->id; });
  return found != _running.end() && (*found)->id == id && !(*found)->isOver ? *found : nullptr;
}

bool Tweens::isRunning(TweenId id) const { return Find(id) != nullptr; }

void Tweens::Pause(TweenId id) {
  if (const Entry tween = Find(id)) tween->isPaused = true;
}

void Tweens::Resume(TweenId id) {
  if (const Entry tween = Find(id)) tween->isPaused = false;
}

std::function<void()> Tweens::onComplete(TweenId id) const {
  const Entry tween = Find(id);
  return tween ? tween->onComplete : nullptr;
}

void Tweens::onComplete(TweenId id, std::function<void()> callback) {
  if (const Entry tween = Find(id)) tween->onComplete = std::move(callback);
}

void Tweens::Cancel(TweenId id, bool completes) {
  if (const Entry tween = Find(id)) End(*tween, completes);
}

void Tweens::Finish(TweenId id) {
  const Entry tween = Find(id);
  if (!tween) return;
  if (tween->repeats >= 0) Show(*tween, tween->pingPong ? 0 : 1);
  if (!tween->isOver) End(*tween, true);
}

void Tweens::TakeOver(const SceneObject& host, Aspect aspect) {
  if (aspect == Aspect::Any) return;
  for (const Entry& tween : std::vector(_running)) {
    if (!tween->isOver && tween->host == host && tween->aspect == aspect) End(*tween, true);
  }
}

void Tweens::CutOffAllOf(const SceneObject& host) {
  for (const Entry& tween : std::vector(_running)) {
    if (tween->isOver || !(tween->host == host)) continue;
    End(*tween, false);
    if (tween->onCutOff) Guard("tween's cut", tween->onCutOff);
  }
}

void Tweens::End(Running& tween, bool completes) {
  tween.isOver = true;
  if (completes && tween.onComplete) Guard("tween's end", tween.onComplete);
}

void Tweens::Step(float seconds) {
  for (size_t i = 0, count = _running.size(); i < count; ++i) {
    const Entry tween = _running[i];
    if (tween->isOver || tween->isPaused || tween->startedIn == Time::frame()) continue;
    if (tween->host) {
      Advance(*tween, seconds);
    } else {
      tween->isOver = true;
    }
  }
  std::erase_if(_running, [](const Entry& tween) { return tween->isOver; });
}

void Tweens::BeginPrompt() {
  for (size_t i = 0; i < _running.size(); ++i) {
    const Entry tween = _running[i];
    if (tween->isPrompt && tween->startedIn == Time::frame() && !tween->isOver && !tween->isPaused) {
      Advance(*tween, 0);
    }
  }
}

void Tweens::Advance(Running& tween, float seconds) {
  tween.passed += seconds;
  const float passed = tween.passed - tween.delay;
  if (passed < 0) return;

  const float round = tween.seconds * (tween.pingPong ? 2 : 1);
  const bool isEndless = tween.repeats < 0;
  const bool isLast = !isEndless && passed >= round * tween.repeats;
  float share = tween.pingPong ? 0 : 1;
  if (!isLast && round > 0) {
    share = std::fmod(passed, round) / tween.seconds;
    if (share > 1) share = 2 - share;
  }
  Show(tween, share);
  if (isLast && !tween.isOver) End(tween, true);
}

void Tweens::Show(Running& tween, float share) {
  if (tween.step) Guard("tween", [&] { tween.step(tween.ease(share)); });
}

}  // namespace Engine
