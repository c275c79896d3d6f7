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
  std::vector<Background> background;              ///< The pieces, from right to left.
  Ref<SceneObject> referenceTransform = object();  ///< The object that slides; the pieces are its children.

 private:
  void OnFirstFrame() override { _lastX = referenceTransform->localPosition().x; }
  void OnPhysicsStep() override;

  float _lastX = 0;
};

/// Travels with `referenceTransform`, usually the camera, and shifts each layer of scenery by its own share
/// of the way, so that some layers seem further off.
class ParallaxController : public Component {
 public:
  struct ParallaxBackground {
    Ref<SceneObject> background;
    /// At 0 the layer travels with the reference, as the moon does; at 1 it stays in place.
    FloatReference scrollFactor;
  };
  std::vector<ParallaxBackground> backgrounds;
  Ref<SceneObject> referenceTransform;
  /// When false, the layers move ahead of the reference instead of falling behind.
  bool isMoveOpposite = true;

 private:
  void OnFirstFrame() override { _lastPosition = drawnPosition(); }
  void OnLateFrame() override;
  /// Where the reference is drawn. One that moves in physics steps is drawn between two steps, and the
  /// scenery would judder if it followed the steps.
  Vec3 drawnPosition() const;

  Vec3 _lastPosition;
};

}  // namespace Tandrel
