#include "engine/drawing/Shade.h"

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Painter.h"

namespace Engine {

Shade::Shade(Color color, Color rim, float rimWidth) : rim(rim), rimWidth(rimWidth) {
  this->color = color;
  takesTouch = false;
}

void Shade::Draw(Painter& painter) const {
  Holes holes;
  for (const Ref<Hole>& hole : GetAllBelow<Hole>()) {
    if (!hole->isActiveAndEnabled() || hole->object().isDestroyed()) continue;
    const Matrix& place = hole->object().ToWorld();
    const Vec2 scale{Length(place.x), Length(place.y)}, half = hole->size * scale / 2;
    if (half.x <= 0 || half.y <= 0) continue;
    const Vec2 along = Normalized(place.x.xy());
    const float radius = std::min({hole->radius * std::min(scale.x, scale.y), half.x, half.y});
    holes.places.insert(holes.places.end(), {place.origin.x, place.origin.y, along.x, along.y});
    holes.shapes.insert(holes.shapes.end(), {half.x, half.y, radius});
  }
  painter.DrawShade(object().bounds, color, rim, rimWidth * Length(painter.place.x), holes);
}

}  // namespace Engine
