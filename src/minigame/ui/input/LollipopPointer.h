#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Engine {
class Sprite;
}
namespace Zelmor {
class Draggable;
}

namespace Tandrel {

/// A ring on a stick that lies in the play field, for the child to pick up by its knob.
class LollipopPointer : public Component {
 public:
  LollipopPointer();

  Color color() const;
  void color(Color value);
  /// How many degrees the stick leans to the left.
  float reticlePivotRotationAngle() const { return _pivot->localAngles().z; }
  void reticlePivotRotationAngle(float degrees) {
    _pivot->localAngles({_pivot->localAngles().xy(), degrees});
  }
  float reticleDistanceToCenter() const { return reticle().localPosition().y; }
  void reticleDistanceToCenter(float value);

  SceneObject& reticle() const;
  const Ref<Draggable>& draggable() const { return _draggable; }

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnAppFocus(bool hasFocus) override;
  void OnAppPause(bool isPaused) override { OnAppFocus(!isPaused); }

  const Ref<Draggable> _draggable;
  const Ref<SceneObject> _pivot;
  const Ref<Sprite> _stick, _reticle;
};

}  // namespace Tandrel
