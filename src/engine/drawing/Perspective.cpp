#include "engine/drawing/Perspective.h"

namespace Engine {

float Perspective::FocalLength(float fieldOfView, float height) {
  return height / 2 / std::tan(std::clamp(fieldOfView, .1f, 179.f) * pi / 360);
}

Matrix Perspective::Lens() const {
  return Matrix::Placement(position, rotation, {1 / focalLength, 1 / focalLength, 1}).Inverse();
}

std::optional<Vec2> Perspective::Flatten(Vec3 world) const {
  const Vec3 ahead = rotation.Inverse() * (world - position);
  if (ahead.z < nearest) return {};
  return ahead.xy() * (focalLength / ahead.z);
}

Vec3 Perspective::Behind(Vec2 flat, float depth) const {
  return position + rotation * Vec3(flat * (depth / focalLength), depth);
}

std::optional<Vec3> Perspective::OnSheet(Vec2 flat, const Matrix& sheet) const {
  const Vec3 normal = Cross(sheet.x, sheet.y);
  const float approach = Dot(Behind(flat, 1) - position, normal);
  const float depth = approach == 0 ? 0 : Dot(sheet.origin - position, normal) / approach;
  if (depth < nearest) return {};
  return Behind(flat, depth);
}

Vec3 Perspective::DepthAxis() const {
  const Vec3 ahead = rotation * Vec3(0, 0, 1);
  const Vec3 axes[] = {{0, 0, 1}, {0, 0, -1}, {1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
  return *std::ranges::max_element(axes, {}, [&](Vec3 axis) { return Dot(axis, ahead); });
}

}  // namespace Engine
