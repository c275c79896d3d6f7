#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Engine {

constexpr float pi = 3.14159265f;

struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
  constexpr Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
  constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  constexpr bool operator==(const Vec2&) const = default;
};

struct Vec3 {
  float x = 0, y = 0, z = 0;

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  constexpr Vec2 xy() const { return {x, y}; }

  constexpr Vec3 operator+(Vec3 b) const { return {x + b.x, y + b.y, z + b.z}; }
  constexpr Vec3 operator-(Vec3 b) const { return {x - b.x, y - b.y, z - b.z}; }
  constexpr Vec3 operator-() const { return {-x, -y, -z}; }
  constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
  constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
  constexpr Vec3 operator*(Vec3 b) const { return {x * b.x, y * b.y, z * b.z}; }
  constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
  constexpr Vec3& operator-=(Vec3 b) { return *this = *this - b; }
  constexpr bool operator==(const Vec3&) const = default;
};

constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vec3 Cross(Vec3 a, Vec3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Length(Vec2 v) { return std::sqrt(Dot(v, v)); }
inline float Length(Vec3 v) { return std::sqrt(Dot(v, v)); }
/// The same direction with length 1; a zero vector stays zero.
template <class V>
V Normalized(V v) {
  const float length = Length(v);
  return length > 1e-5f ? v / length : V{};
}

/// Whether the numbers are equal but for rounding errors.
inline bool Approximately(float a, float b) {
  return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 1e-44f);
}

constexpr float Clamp01(float t) { return t < 0 ? 0 : t > 1 ? 1 : t; }
/// From `a` at 0 to `b` at 1, and on beyond both ends.
template <class V>
constexpr V Blend(V a, V b, float t) {
  return a + (b - a) * t;
}

struct Color {
  float r = 0, g = 0, b = 0, a = 0;

  constexpr Color Alpha(float alpha) const { return {r, g, b, a * alpha}; }
  constexpr Color operator+(Color c) const { return {r + c.r, g + c.g, b + c.b, a + c.a}; }
  constexpr Color operator-(Color c) const { return {r - c.r, g - c.g, b - c.b, a - c.a}; }
  constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
  constexpr Color operator*(Color c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
  constexpr bool operator==(const Color&) const = default;
};

constexpr Color white{1, 1, 1, 1};

constexpr Color operator""_rgb(unsigned long long hex) {
  return {((hex >> 16) & 255) / 255.f, ((hex >> 8) & 255) / 255.f, (hex & 255) / 255.f, 1};
}

/// A rectangle, y up.
struct Rect {
  Vec2 min, max;

  constexpr float Width() const { return max.x - min.x; }
  constexpr float Height() const { return max.y - min.y; }
  constexpr Vec2 Size() const { return max - min; }
  constexpr Vec2 Centre() const { return (min + max) * .5f; }
  constexpr Vec2 At(Vec2 fraction) const { return min + Size() * fraction; }
  constexpr Rect Grown(float by) const { return {min - Vec2{by, by}, max + Vec2{by, by}}; }
  constexpr Rect Moved(Vec2 by) const { return {min + by, max + by}; }
  constexpr Rect Joined(Rect b) const {
    return {{std::min(min.x, b.min.x), std::min(min.y, b.min.y)},
            {std::max(max.x, b.max.x), std::max(max.y, b.max.y)}};
  }
  constexpr bool Contains(Vec2 p) const {
    return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y;
  }
  constexpr bool Overlaps(Rect b) const {
    return min.x <= b.max.x && b.min.x <= max.x && min.y <= b.max.y && b.min.y <= max.y;
  }
  constexpr bool operator==(const Rect&) const = default;
  static constexpr Rect Around(Vec2 centre, Vec2 size) { return {centre - size * .5f, centre + size * .5f}; }
};

/// A turn in space. Angles are in degrees: about z first, then x, then y.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  Quaternion operator*(const Quaternion& b) const;
  Vec3 operator*(Vec3 v) const;
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  /// Each angle from 0 up to 360.
  Vec3 Angles() const;
  bool operator==(const Quaternion&) const = default;

  static Quaternion FromAngles(Vec3 degrees);
  static Quaternion AngleAxis(float degrees, Vec3 axis);
  /// The shortest turn that brings one direction to the other.
  static Quaternion FromTo(Vec3 from, Vec3 to);
  /// Turns +z to `forward` and +y as near to `up` as that allows.
  static Quaternion Look(Vec3 forward, Vec3 up = {0, 1, 0});
};

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);
/// The angle between two rotations, in degrees.
float Angle(const Quaternion& a, const Quaternion& b);
/// From `from` towards `to`, by at most so many degrees.
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees);

/// Turns, scales and moves points: three axes and an origin.
struct Matrix {
  Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

  constexpr Vec3 Turn(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
  constexpr Vec3 operator*(Vec3 p) const { return origin + Turn(p); }
  constexpr Matrix operator*(const Matrix& m) const {
    return {Turn(m.x), Turn(m.y), Turn(m.z), *this * m.origin};
  }
  constexpr bool operator==(const Matrix&) const = default;
  Matrix Inverse() const;

  static Matrix Placement(Vec3 position, const Quaternion& rotation, Vec3 scale);
};

}  // namespace Engine
