#include "library/common/InteractiveImage.h"

#include "app-frame/tools/FitRectIntoBounds.h"
#include "engine/drawing/Units.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

namespace Tandrel {

InteractiveImage::InteractiveImage()
    : _image(Attach<Engine::Image>()),
      _polygonCollider2DCache(Attach<PolygonCollider>()),
      _boxCollider2DCache(Attach<BoxCollider>()) {
  _polygonCollider2DCache->isTrigger = _boxCollider2DCache->isTrigger = true;
}

void InteractiveImage::SetSprite(PictureRef picture) {
  _image->picture(picture);
  LayOutCanvases();  // the colliders are sized from the laid-out bounds
  const Rect place = object().bounds;
  const Vec2 pixels = picture ? picture->area.Size() : Vec2(),
             shown = picture ? FitRectIntoBounds(pixels, place.Size()) : Vec2();
  std::vector<Vec2> outline =
      picture && !picture->outline.empty() ? picture->outline.front() : std::vector<Vec2>();
  for (Vec2& point : outline) {
    point = place.Centre() + (point - pixels / 2) * (shown.x / pixels.x);
  }
  _polygonCollider2DCache->points(std::move(outline));
  _boxCollider2DCache->size(shown);
  _boxCollider2DCache->offset(place.Centre());
}

Vec2 InteractiveImage::GetShapeCenter() const {
  return _polygonCollider2DCache->bounds().Centre() * canvasUnitsPerFieldUnit;
}

void InteractiveImage::OnPointerDown(Pointer& pointer) {
  if (!isActiveAndEnabled()) return;
  const auto hits = Physics::OverlapPoint(pointer.worldPosition().xy());
  const auto isHit = [&](const Ref<Collider>& collider) {
    return std::ranges::find(hits, collider) != hits.end();
  };
  if (isHit(_polygonCollider2DCache)) {
    onClickIsInsideShape(true);
  } else if (isHit(_boxCollider2DCache)) {
    onClickIsInsideShape(false);
  }
}

}  // namespace Tandrel
