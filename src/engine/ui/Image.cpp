#include "engine/ui/Image.h"

#include "engine/core/App.h"
#include "engine/drawing/Painter.h"

namespace Engine {

Image::Image(const std::string& picture, float height, Color color) : _picture(FindPicture(picture)) {
  this->color = color;
  if (height > 0) rect().size.y = height;
}

void Image::picture(PictureRef value) {
  if (value == _picture) return;
  _picture = std::move(value);
  App::Current().layoutVersion++;
}

Vec2 Image::Measure(float) const {
  const float height = rect().size.y > 0 ? rect().size.y : 128;
  return _picture ? Vec2{height * _picture->aspect(), height} : Vec2{};
}

void Image::Draw(Painter& painter) const {
  if (!_picture) return;
  const Rect area = object().bounds;
  const float aspect = _picture->aspect();
  const float height = covers ? std::max(area.Height(), area.Width() / aspect)
                              : std::min(area.Height(), area.Width() / aspect);
  Rect shown = Rect::Around(area.Centre(), {height * aspect, height}), source = _picture->source();
  shown.max.x = shown.min.x + shown.Width() * fillAmount;
  source.max.x = source.min.x + source.Width() * fillAmount;
  painter.Draw(_picture->texture(), shown, source, color);
}

}  // namespace Engine
