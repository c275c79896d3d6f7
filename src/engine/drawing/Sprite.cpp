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

std::vector<Sprite::Piece> Sprite::Pieces() const {
  if (!_picture) return {};
  const Rect area = object().bounds, source = _picture->source();
  const Vec2 own = _picture->size(), scales{area.Width() / own.x, area.Height() / own.y};
  const float scale = keptEnds.y == 0 ? scales.y : keptEnds.x == 0 ? scales.x : std::min(scales.x, scales.y);
  const Vec2 wanted = own * keptEnds * scale;
  const Vec2 end{std::min(wanted.x, area.Width() / 2), std::min(wanted.y, area.Height() / 2)};
  const Vec2 cuts[] = {area.min, area.min + end, area.max - end, area.max};
  const Vec2 sourceCuts[] = {source.min, source.At(keptEnds), source.At(Vec2{1, 1} - keptEnds), source.max};
  std::vector<Piece> pieces;
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const auto cell = [&](const Vec2* at) {
        return Rect{{at[column].x, at[row].y}, {at[column + 1].x, at[row + 1].y}};
      };
      if (cell(cuts).Width() > 0 && cell(cuts).Height() > 0) pieces.push_back({cell(cuts), cell(sourceCuts)});
    }
  }
  return pieces;
}

void Sprite::Draw(Painter& painter) const {
  if (!_picture) return;
  painter.staysInCutouts = staysInCutouts;
  if (edge > 0) {
    const Color dark = (0x43304F_rgb).Alpha(color.a);
    painter.DrawEdge(_picture->texture(), object().bounds, _picture->source(), dark, edge);
  }
  if (keptEnds == Vec2{}) {
    painter.Draw(_picture->texture(), object().bounds, _picture->source(), color);
  } else {
    for (const auto& [area, source] : Pieces()) painter.Draw(_picture->texture(), area, source, color);
  }
  painter.staysInCutouts = false;
}

void Cutout::Draw(Painter& painter) const {
  for (const auto& [area, source] : Pieces()) painter.Cut(picture()->texture(), area, source);
}

}  // namespace Engine
