#include "engine/drawing/DrawnArea.h"

#include "engine/drawing/PixelSource.h"

namespace Engine {

Rect DrawnArea(const Picture& picture) {
  constexpr float fineEnough = 128;
  constexpr uint8_t leastOpacity = 40;  // less is a shadow or a soft edge
  const Vec2 whole = picture.pixels->size();
  const Bitmap pixels = picture.pixels->Read(Levels::NeededFor(int(whole.x), fineEnough)).bitmaps.front();
  const Vec2 pixel{whole.x / float(pixels.width), whole.y / float(pixels.height)};

  Vec2 min = picture.area.max, max = picture.area.min;
  for (int row = 0; row < pixels.height; ++row) {
    for (int column = 0; column < pixels.width; ++column) {
      const Vec2 corner{float(column) * pixel.x, float(pixels.height - 1 - row) * pixel.y};
      if (pixels.bytes[size_t(row * pixels.width + column) * 4 + 3] < leastOpacity) continue;
      if (!picture.area.Contains(corner + pixel * .5f)) continue;
      min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
      max = {std::max(max.x, corner.x + pixel.x), std::max(max.y, corner.y + pixel.y)};
    }
  }
  if (max.x <= min.x) return {{}, {1, 1}};
  const Vec2 origin = picture.area.min, size = picture.area.Size();
  return {{(min.x - origin.x) / size.x, (min.y - origin.y) / size.y},
          {(max.x - origin.x) / size.x, (max.y - origin.y) / size.y}};
}

Vec2 DrawnOffset(const Picture& picture) { return DrawnArea(picture).Centre() - Vec2{.5f, .5f}; }

}  // namespace Engine
