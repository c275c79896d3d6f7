#include "engine/input/Pointer.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Time.h"
#include "engine/drawing/View.h"

namespace Engine {

Vec3 Pointer::worldPosition() const { return View::Current().ToWorld(position); }

bool Pointer::wentDown() const { return _downFrame == Time::frame(); }

bool Pointer::HasLeft(Vec2 place, float distance) const {
  return Length(position - place) > distance * View::Current().pixelsPerUnit();
}

constexpr double secondsToRest = 2;

bool Pointer::hasSlid() const { return HasLeft(_start, .8f); }
bool Pointer::isSliding() const { return hasSlid() && Time::unscaledNow() - _movedAt < secondsToRest; }
bool Pointer::isResting() const { return !hasSlid() && Time::unscaledNow() - _downTime > secondsToRest; }

bool Pointer::isOn(const SceneObject& object) const {
  return _touched && (_touched == object || _touched->isBelow(object));
}

}  // namespace Engine
