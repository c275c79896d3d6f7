#pragma once

#include "engine/drawing/Picture.h"
#include "engine/input/Pointer.h"
#include "engine/physics/Collider.h"
#include "foundation/Names.h"

namespace Engine {
class Image;
}

namespace Tandrel {

/// A picture that tells whether a tap on it lies inside its outline, which is the shape to find.
class InteractiveImage : public Component, public IPointerHandler {
 public:
  InteractiveImage();
  Event<bool> onClickIsInsideShape;

  void SetSprite(PictureRef picture);
  /// The middle of the shape, in units of the canvas.
  Vec2 GetShapeCenter() const;

 private:
  void OnPointerDown(Pointer& pointer) override;

  Ref<Engine::Image> _image;
  Ref<PolygonCollider> _polygonCollider2DCache;  // the shape
  Ref<BoxCollider> _boxCollider2DCache;          // the whole picture
};

}  // namespace Tandrel
