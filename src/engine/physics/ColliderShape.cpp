#include "engine/physics/ColliderShape.h"

namespace Engine {

namespace {

struct Edge {
  Vec2 from, to;
};

constexpr float closeEnough = 1e-5f;

float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

Edge EdgeTo(const ColliderShape& shape, size_t i) {
  return {shape.points[i > 0 ? i - 1 : shape.points.size() - 1], shape.points[i]};
}

float Distance(Vec2 point, Edge edge) {
  const Vec2 along = edge.to - edge.from;
  const float squared = Dot(along, along);
  const float t = squared > 0 ? Clamp01(Dot(point - edge.from, along) / squared) : 0;
  return Length(point - edge.from - along * t);
}

bool Crosses(Edge a, Edge b) {
  const Vec2 alongA = a.to - a.from, alongB = b.to - b.from;
  return Cross(alongA, b.from - a.from) * Cross(alongA, b.to - a.from) < 0 &&
         Cross(alongB, a.from - b.from) * Cross(alongB, a.to - b.from) < 0;
}

float Distance(Edge a, Edge b) {
  if (Crosses(a, b)) return 0;
  return std::min(std::min(Distance(a.from, b), Distance(a.to, b)),
                  std::min(Distance(b.from, a), Distance(b.to, a)));
}

bool Surrounds(const ColliderShape& shape, Vec2 point) {
  bool isInside = false;
  for (size_t i = 0; i < shape.points.size(); ++i) {
    const auto [from, to] = EdgeTo(shape, i);
    if ((from.y > point.y) == (to.y > point.y)) continue;
    if (point.x < from.x + (to.x - from.x) * (point.y - from.y) / (to.y - from.y)) isInside = !isInside;
  }
  return isInside;
}

std::optional<ColliderShape::Hit> CastOnDisc(Vec2 toCentre, float radius, Vec2 direction) {
  const float nearest = Dot(toCentre, direction);
  const float aside = Cross(toCentre, direction);
  const float depth = radius * radius - aside * aside;
  if (nearest < 0 || depth < 0) return {};
  const float distance = nearest - std::sqrt(depth);
  return ColliderShape::Hit{distance, Normalized(direction * distance - toCentre)};
}

std::optional<ColliderShape::Hit> CastOnEdge(Vec2 origin, Vec2 direction, Edge edge) {
  const Vec2 along = edge.to - edge.from, toEdge = edge.from - origin;
  const float slant = Cross(direction, along);
  if (slant == 0) return {};
  const float distance = Cross(toEdge, along) / slant, share = Cross(toEdge, direction) / slant;
  // A little over both ends, so that no ray slips through between two colliders that touch.
  if (distance < 0 || share < -closeEnough || share > 1 + closeEnough) return {};
  const Vec2 normal = Normalized(Vec2{along.y, -along.x});
  return ColliderShape::Hit{distance, Dot(normal, direction) > 0 ? -normal : normal};
}

}  // namespace

void ColliderShape::Measure() {
  if (points.empty()) return;
  bounds = {points.front(), points.front()};
  for (const Vec2 point : points) bounds = bounds.Joined({point, point});
  bounds = bounds.Grown(radius);
}

bool ColliderShape::Contains(Vec2 point) const {
  if (points.empty() || !bounds.Grown(closeEnough).Contains(point)) return false;
  if (Surrounds(*this, point)) return true;
  for (size_t i = 0; i < points.size(); ++i) {
    if (Distance(point, EdgeTo(*this, i)) <= radius + closeEnough) return true;
  }
  return false;
}

bool ColliderShape::Overlaps(const ColliderShape& other) const {
  if (points.empty() || other.points.empty() || !bounds.Overlaps(other.bounds)) return false;
  if (Surrounds(*this, other.points.front()) || Surrounds(other, points.front())) return true;
  for (size_t i = 0; i < points.size(); ++i) {
    for (size_t j = 0; j < other.points.size(); ++j) {
      if (Distance(EdgeTo(*this, i), EdgeTo(other, j)) <= radius + other.radius) return true;
    }
  }
  return false;
}

std::optional<ColliderShape::Hit> ColliderShape::Cast(Vec2 origin, Vec2 direction, float distance) const {
  if (Contains(origin)) return Hit{0, -direction};
  if (direction == Vec2()) return {};
  if (points.size() == 1) {
    const auto hit = CastOnDisc(points.front() - origin, radius, direction);
    return hit && hit->distance <= distance ? hit : std::nullopt;
  }
  std::optional<Hit> first;
  for (size_t i = 0; i < points.size(); ++i) {
    const auto hit = CastOnEdge(origin, direction, EdgeTo(*this, i));
    if (!hit || hit->distance > distance) continue;
    distance = hit->distance;
    first = hit;
  }
  return first;
}

ColliderShape ColliderShape::Disc(Vec2 centre, float radius) {
  ColliderShape disc{.points = {centre}, .radius = radius};
  disc.Measure();
  return disc;
}

ColliderShape ColliderShape::Box(Vec2 centre, Vec2 size, float degrees) {
  const Vec2 across = Vec2{std::cos(degrees * pi / 180), std::sin(degrees * pi / 180)} * (size.x / 2);
  const Vec2 up = Vec2{-std::sin(degrees * pi / 180), std::cos(degrees * pi / 180)} * (size.y / 2);
  ColliderShape box{
      .points = {centre - across - up, centre + across - up, centre + across + up, centre - across + up}};
  box.Measure();
  return box;
}

}  // namespace Engine
