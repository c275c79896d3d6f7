#include "engine/drawing/Strides.h"

#include "engine/core/App.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/View.h"

namespace Engine {

/// Set during a step only, so that all other moves cost nothing.
static Strides* stepping = nullptr;

Strides& Strides::Current() { return RunState<Strides>(); }

static Quaternion CameraRotation() {
  const Ref<Camera> camera = Camera::main();
  return camera ? camera->object().rotation() : Quaternion();
}

void Strides::BeginStep() {
  _strides.clear();
  _cameraBefore = CameraRotation();
  stepping = this;
}

void Strides::EndStep() {
  stepping = nullptr;
  const Quaternion after = CameraRotation();
  const bool isStride = after != _cameraBefore && Angle(_cameraBefore, after) <= widestTurn;
  _cameraTurn = isStride ? after * _cameraBefore.Inverse() : Quaternion();
  _isInDepth = View::Current().perspective.has_value();
}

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
    if (!parent || !parent->isOnCanvas()) {
      return _isInDepth ? Vec3() : CameraLag();  // a canvas goes along with a flat camera
    }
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
  if (view.perspective) {
    view.perspective->position += CameraLag();
    view.perspective->rotation = Slerp(_cameraTurn.Inverse(), {}, share) * view.perspective->rotation;
  } else {
    view.centre += CameraLag().xy();
  }
  return view;
}

}  // namespace Engine
