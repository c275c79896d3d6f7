#pragma once

#include "engine/core/Ease.h"
#include "engine/drawing/Camera.h"
#include "foundation/Names.h"
#include "minigame/ui/input/InputOrientation.h"

namespace Tandrel::RezivurArazide {

/// Turns the camera towards where the child aims, and back when the finger has let go.
class CockpitView : public Component {
 public:
  Ref<SceneObject> leftViewPoint, rightViewPoint;  ///< On a canvas: what it follows for each hand.
  bool isUpdateRotation = false;                   ///< Else it turns to the idle point.
  Ref<PerspectiveCamera> renderCamera;
  Vec2 idleViewPoint;       ///< In shares of the screen, from its lower left corner.
  float rotationSpeed = 5;  ///< Degrees a second.
  float rotationFalloffAngle = 15;
  /// Scales the speed: read at 0 from the falloff angle on, and at 1 when the camera has arrived.
  AnimationCurve rotationCurve;
  /// Degrees from the screen's lower to its upper edge for x, and from its left to its right one for y and z.
  Vec2 rotationXRange, rotationYRange, rotationZRange;

  void SetViewPoint(InputOrientation orientation);
  /// One physics step's turn towards that share of the screen.
  void UpdateView(Vec2 viewPoint);

 private:
  void OnPhysicsStep() override;

  Ref<SceneObject> _activeViewPoint;
};

}  // namespace Tandrel::RezivurArazide
