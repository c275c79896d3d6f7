#include "engine/drawing/Sprite.h"

#include "engine/drawing/Painter.h"

namespace Engine {

Sprite::Sprite(PictureRef picture, float height, std::optional<Vec2> pivot) : _pivot(pivot) {
  rect().size = {0, height};
  this->picture(std::move(picture));
}

void Sprite::picture(PictureRef value) {
  _picture = std::move(value);
  if (!_picture) return;
  RectTransform& held = rect();
  held.pivot = _pivot.value_or(_picture->pivot);
  const Vec2 size = held.size.x > 0   ? held.size
                    : held.size.y > 0 ? Vec2{held.size.y * _picture->aspect(), held.size.y}
                                      : _picture->size();
  object().bounds = Rect{{}, size}.Moved(-(size * held.pivot));
}

void Sprite::Draw(Painter& painter) const {
  if (!_picture) return;
  painter.staysInCutouts = staysInCutouts;
  painter.Draw(_picture->texture(), object().bounds, _picture->source(), color);
  painter.staysInCutouts = false;
}

void Cutout::Draw(Painter& painter) const {
  if (picture()) painter.Cut(picture()->texture(), object().bounds, picture()->source());
}

}  // namespace Engine
