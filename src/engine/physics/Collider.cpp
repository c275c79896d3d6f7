#include "engine/physics/Collider.h"

#include "engine/drawing/Appearance.h"
#include "engine/physics/PhysicsWorld.h"

namespace Engine {

void Collider::Appear(Appearance& appearance) const { appearance.colliders.push_back(this); }

void Collider::OnEnabled() { PhysicsWorld::Current().Add(*this); }

void Collider::OnDisabled() { PhysicsWorld::Current().Remove(*this); }

const ColliderShape& Collider::shape() const {
  const uint32_t place = object().placeVersion();
  if (_isStale || place != _placeSeen || object().bounds != _boundsSeen) {
    _isStale = false;
    _placeSeen = place;
    _boundsSeen = object().bounds;
    _shape.points.clear();
    Lay(_shape, object().ToWorld());
    _shape.Measure();
  }
  return _shape;
}

void BoxCollider::size(Vec2 value) {
  _own = Rect::Around(offset(), value);
  OnResized();
}

void BoxCollider::offset(Vec2 value) {
  _own = Rect::Around(value, size());
  OnResized();
}

void BoxCollider::Lay(ColliderShape& shape, const Matrix& toWorld) const {
  for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
    shape.points.push_back((toWorld * box().At(corner)).xy());
  }
}

void CircleCollider::radius(float value) {
  _radius = value;
  OnResized();
}

void CircleCollider::Lay(ColliderShape& shape, const Matrix& toWorld) const {
  shape.points.push_back((toWorld * _offset).xy());
  shape.radius = _radius * std::max(Length(toWorld.x.xy()), Length(toWorld.y.xy()));
}

void PolygonCollider::points(std::vector<Vec2> value) {
  _points = std::move(value);
  OnResized();
}

void PolygonCollider::Lay(ColliderShape& shape, const Matrix& toWorld) const {
  for (const Vec2 point : _points) shape.points.push_back((toWorld * point).xy());
}

}  // namespace Engine
