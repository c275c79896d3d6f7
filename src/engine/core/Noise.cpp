#include "engine/core/Noise.h"

namespace Engine {

/// The height at `place` of the slope that runs through a corner of the grid.
static float SlopeAt(Vec2 corner, Vec2 place) {
  uint32_t hash = uint32_t(int(corner.x)) * 0x9E3779B1u ^ uint32_t(int(corner.y)) * 0x85EBCA77u;
  hash = (hash ^ hash >> 15) * 0xC2B2AE3Du;
  const float angle = float(hash >> 16) / 0x10000 * 2 * pi;
  return Dot(Vec2{std::cos(angle), std::sin(angle)}, place - corner);
}

float SmoothNoise(Vec2 place) {
  const Vec2 corner{std::floor(place.x), std::floor(place.y)};
  const auto smooth = [](float t) { return t * t * (3 - 2 * t); };
  const auto row = [&](float y) {
    return Blend(SlopeAt({corner.x, y}, place), SlopeAt({corner.x + 1, y}, place),
                 smooth(place.x - corner.x));
  };
  constexpr float highest = .70711f;
  return Clamp01(.5f + Blend(row(corner.y), row(corner.y + 1), smooth(place.y - corner.y)) / (2 * highest));
}

}  // namespace Engine
