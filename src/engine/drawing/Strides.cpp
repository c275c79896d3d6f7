#include "engine/drawing/Strides.h"

#include "engine/core/App.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/View.h"

namespace Engine {

/// Set during a step only, so that all other moves cost nothing.
static Strides* stepping = nullptr;

Strides& Strides::Current() { return RunState<Strides>(); }

void Strides::BeginStep() {
  _strides.clear();
  stepping = this;
}

void Strides::EndStep() { stepping = nullptr; }

void Strides::Note(const SceneObject& object, Vec3 offset) {
  if (!stepping) return;
  if (const Ref<SceneObject> parent = object.parent()) offset = parent->ToWorld().Turn(offset);
  if (Length(offset) <= longest) stepping->_strides[&object] += offset;
}

void Strides::Forget(const SceneObject& object) {
  if (stepping) stepping->_strides.erase(&object);
}

Vec3 Strides::LagOf(const SceneObject& object) const {
  if (_strides.empty()) return {};
  if (object.isOnCanvas()) {
    const Ref<SceneObject> parent = object.parent();
    if (!parent || !parent->isOnCanvas()) return CameraLag();  // a canvas goes along with the camera
  }
  const auto stride = _strides.find(&object);
  return stride == _strides.end() ? Vec3() : stride->second * (share - 1);
}

Vec3 Strides::CameraLag() const {
  const Ref<Camera> camera = Camera::main();
  if (!camera) return {};
  Vec3 lag;
  for (Ref<SceneObject> object = camera->object(); object && !object->isOnCanvas();
       object = object->parent()) {
    lag += LagOf(*object);
  }
  return lag;
}

View Strides::view() const {
  View view = View::Current();
  view.centre += CameraLag().xy();
  return view;
}

}  // namespace Engine
