#include "engine/input/Pointer.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Time.h"
#include "engine/drawing/View.h"

namespace Engine {

Vec3 Pointer::worldPosition() const { return View::Current().ToWorld(position); }

bool Pointer::wentDown() const { return _downFrame == Time::frame(); }

bool Pointer::HasMoved(float distance) const {
  return Length(position - _start) > distance * View::Current().pixelsPerUnit();
}

bool Pointer::hasSlid() const { return HasMoved(.8f); }
bool Pointer::isResting() const { return Time::unscaledNow() - _downTime > 2 && !hasSlid(); }

bool Pointer::isOn(const SceneObject& object) const {
  return _touched && (_touched == object || _touched->isBelow(object));
}

}  // namespace Engine
