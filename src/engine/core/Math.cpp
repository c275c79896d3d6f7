#include "engine/core/Math.h"

namespace Engine {

static float Turned(float degrees) {
  const float turned = std::fmod(degrees, 360.f);
  return turned < 0 ? turned + 360 : turned;
}

Quaternion Quaternion::operator*(const Quaternion& b) const {
  return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y + y * b.w + z * b.x - x * b.z,
          w * b.z + z * b.w + x * b.y - y * b.x, w * b.w - x * b.x - y * b.y - z * b.z};
}

Vec3 Quaternion::operator*(Vec3 v) const {
  const Vec3 axis{x, y, z};
  const Vec3 across = Cross(axis, v) * 2;
  return v + across * w + Cross(axis, across);
}

Vec3 Quaternion::Angles() const {
  const float sinX = 2 * (w * x - y * z);
  const float degrees = 180 / pi;
  if (std::abs(sinX) > .99999f) {  // looking straight up or down: y alone tells the rest
    return {Turned(std::copysign(90.f, sinX)), Turned(2 * std::atan2(y, w) * degrees), 0};
  }
  return {Turned(std::asin(sinX) * degrees),
          Turned(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * degrees),
          Turned(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * degrees)};
}

Quaternion Quaternion::AngleAxis(float degrees, Vec3 axis) {
  const float half = degrees * pi / 360;
  const Vec3 part = Normalized(axis) * std::sin(half);
  return {part.x, part.y, part.z, std::cos(half)};
}

Quaternion Quaternion::FromAngles(Vec3 degrees) {
  if (degrees == Vec3()) return {};
  return AngleAxis(degrees.y, {0, 1, 0}) * AngleAxis(degrees.x, {1, 0, 0}) * AngleAxis(degrees.z, {0, 0, 1});
}

Quaternion Quaternion::FromTo(Vec3 from, Vec3 to) {
  from = Normalized(from);
  to = Normalized(to);
  const float cosine = std::clamp(Dot(from, to), -1.f, 1.f);
  Vec3 axis = Cross(from, to);
  if (Length(axis) < 1e-5f) axis = std::abs(from.x) < .9f ? Cross(from, {1, 0, 0}) : Cross(from, {0, 1, 0});
  return AngleAxis(std::acos(cosine) * 180 / pi, axis);
}

Quaternion Quaternion::Look(Vec3 forward, Vec3 up) {
  const Vec3 z = Normalized(forward);
  if (z == Vec3()) return {};
  const Vec3 side = Cross(up, z);
  const float yaw = Length(side) < 1e-5f ? 0 : std::atan2(z.x, z.z) * 180 / pi;
  const float pitch = std::asin(std::clamp(-z.y, -1.f, 1.f)) * 180 / pi;
  const Quaternion level = FromAngles({pitch, yaw, 0});
  if (up == Vec3(0, 1, 0)) return level;
  const Vec3 wanted = Normalized(Cross(z, side));
  const Vec3 now = level * Vec3(0, 1, 0);
  const float roll = std::atan2(Dot(Cross(now, wanted), z), Dot(now, wanted)) * 180 / pi;
  return AngleAxis(roll, z) * level;
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
  float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
  const float sign = cosine < 0 ? -1 : 1;
  cosine *= sign;
  float partA = 1 - t, partB = t;
  if (cosine < .9995f) {
    const float angle = std::acos(cosine), sine = std::sin(angle);
    partA = std::sin(partA * angle) / sine;
    partB = std::sin(partB * angle) / sine;
  }
  partB *= sign;
  Quaternion mixed{a.x * partA + b.x * partB, a.y * partA + b.y * partB, a.z * partA + b.z * partB,
                   a.w * partA + b.w * partB};
  const float length =
      std::sqrt(mixed.x * mixed.x + mixed.y * mixed.y + mixed.z * mixed.z + mixed.w * mixed.w);
  return {mixed.x / length, mixed.y / length, mixed.z / length, mixed.w / length};
}

float Angle(const Quaternion& a, const Quaternion& b) {
  const float cosine = std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
  return cosine > .999999f ? 0 : 2 * std::acos(cosine) * 180 / pi;
}

Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees) {
  const float angle = Angle(from, to);
  return angle <= degrees ? to : Slerp(from, to, degrees / angle);
}

Matrix Matrix::Inverse() const {
  const Vec3 yz = Cross(y, z), zx = Cross(z, x), xy = Cross(x, y);
  const float volume = Dot(x, yz);
  if (volume == 0) return {{}, {}, {}, {}};  // squashed flat: every point is the middle
  const Vec3 a = yz / volume, b = zx / volume, c = xy / volume;
  Matrix inverse{{a.x, b.x, c.x}, {a.y, b.y, c.y}, {a.z, b.z, c.z}, {}};
  inverse.origin = -inverse.Turn(origin);
  return inverse;
}

Matrix Matrix::Placement(Vec3 position, const Quaternion& rotation, Vec3 scale) {
  if (rotation == Quaternion()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
  return {rotation * Vec3(scale.x, 0, 0), rotation * Vec3(0, scale.y, 0), rotation * Vec3(0, 0, scale.z),
          position};
}

}  // namespace Engine
