#pragma once

#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "minigame/framework/shooting/PaintballBullet.h"
#include "minigames/search-shooters/aiming/ConveyorGameLogic.h"
#include "minigames/search-shooters/aiming/TargetFace.h"

namespace Tandrel::RezivurArazide {

/// Carries an element that the wind has blown away. It always faces the camera, so its word is never slanted.
class Balloon : public Aiming::ConveyorTarget {
 public:
  Balloon();

  void Refresh() override;
  void color(Color value) { _envelope->color = value; }

  /// A bubble bursts on it, and it wobbles as if it were tickled.
  void Giggle();

  /// Rests in a soap bubble for a moment, and floats to that place, shrinking.
  Routine FloatTo(Vec3 home);

 private:
  void OnEnabled() override;
  void OnPhysicsStep() override;

  const Ref<SceneObject> _body;
  Ref<Sprite> _envelope;
  Ref<Visual> _badge;
  Ref<Particles> _suds;
  Ref<Aiming::TargetFace> _face;
};

/// The plane's missile: a soap bubble that swells on its way, and fades if it is after no balloon.
class Bubble : public PaintballBullet {
 public:
  Bubble();

  void Fire() override;
};

}  // namespace Tandrel::RezivurArazide
