#pragma once

#include "engine/core/Component.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel {

/// Keeps a row of scenery from running out while it slides past: the piece that has left the view goes to the
/// other end.
class BackgroundRepeater : public Component {
 public:
  struct Background {
    enum class BoundsSource { Renderer, Collider, Collider2D };

    Ref<SceneObject> piece;
    BoundsSource boundsSource = BoundsSource::Renderer;

    Rect bounds() const;
  };
  std::vector<Background> background;              ///< From right to left.
  Ref<SceneObject> referenceTransform = object();  ///< What slides, with the pieces on it.

 private:
  void OnFirstFrame() override { _lastX = referenceTransform->localPosition().x; }
  void OnPhysicsStep() override;

  float _lastX = 0;
};

/// Travels with something, a camera as a rule, and shifts each layer of scenery on it by its own share of the
/// way, so that some seem further off.
class ParallaxController : public Component {
 public:
  struct ParallaxBackground {
    Ref<SceneObject> background;
    FloatReference scrollFactor;  ///< 0 comes along like the moon, 1 stays where it is.
  };
  std::vector<ParallaxBackground> backgrounds;
  Ref<SceneObject> referenceTransform;
  bool isMoveOpposite = true;  ///< Else the layers hurry ahead.

 private:
  void OnFirstFrame() override { _lastPosition = drawnPosition(); }
  void OnLateFrame() override;
  /// A reference that moves in physics steps is drawn between its places, and the scenery must keep to that.
  Vec3 drawnPosition() const;

  Vec3 _lastPosition;
};

}  // namespace Tandrel
