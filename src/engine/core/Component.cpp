#include "engine/core/Component.h"

#include "engine/core/App.h"

namespace Engine {

Component::Component() : _object(std::exchange(SceneObject::underConstruction, nullptr)) {
  if (!_object) throw InvalidOperationError("Components are made by Add and Attach");
}

Component::~Component() = default;

void Component::OnFrame() { App::Current()._frameHooks.DropCurrent(); }
void Component::OnLateFrame() { App::Current()._lateFrameHooks.DropCurrent(); }
void Component::OnPhysicsStep() { App::Current()._physicsHooks.DropCurrent(); }

RoutineHandle Component::StartRoutine(Routine routine) { return _life.Start(std::move(routine)); }

void Component::StopRoutine(const RoutineHandle& routine) {
  if (routine) routine->Stop();
}

static Routine CallAfter(Wait wait, std::function<void()> callback) {
  co_await wait;
  callback();
}

RoutineHandle Component::After(Wait wait, std::function<void()> callback) {
  return StartRoutine(CallAfter(std::move(wait), std::move(callback)));
}

TweenId Component::After(float seconds, std::function<void()> callback) {
  return Animate({.seconds = seconds, .onComplete = std::move(callback)});
}

TweenId Component::Animate(Tween tween) { return App::Current().tweens.Start(*_object, std::move(tween)); }

void Component::Destroy() { App::Current()._leavingComponents.push_back(*this); }

}  // namespace Engine
