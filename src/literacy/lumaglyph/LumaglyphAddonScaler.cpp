#include "literacy/lumaglyph/LumaglyphAddonScaler.h"

#include "engine/physics/Collider.h"

namespace Zelmor {

void LumaglyphAddonScaler::OnEnabled() {
  if (!lumaglyph) lumaglyph = GetAbove<Lumaglyph>();
  if (lumaglyph) Listen(lumaglyph->onRefresh, &LumaglyphAddonScaler::Refresh);
  Refresh();
}

void LumaglyphAddonScaler::OnLateFrame() {
  if (canScale() && (lumaglyph->object().placeVersion() != _fittedPlace || padding != _fittedPadding))
    Refresh();
}

void LumaglyphAddonScaler::Refresh() {
  if (!canScale()) return;
  const SceneObject& text = lumaglyph->object();
  const Ref<SceneObject> parent = text.parent();
  const Rect place = lumaglyph->place();
  const Vec3 inParent = text.localPosition() + text.localRotation() * Vec3(place.Centre());
  const Vec3 position = parent ? parent->ToWorld() * inParent : inParent;
  const Vec2 size = place.Size() + padding;
  for (const Ref<SceneObject>& addOn : addOns) {
    addOn->position(position);
    addOn->rect().size = size;
    addOn->bounds = Rect::Around({}, size);
    if (const auto box = addOn->Get<BoxCollider>()) box->size(size);
  }
  _fittedPlace = text.placeVersion();
  _fittedPadding = padding;
  onPositionRefresh(position.xy());
  onSizeRefresh(size);
  onScaleRefresh(parent ? parent->lossyScale().xy() : Vec2{1, 1});
}

}  // namespace Zelmor
