#pragma once

#include "engine/core/Component.h"
#include "engine/physics/ColliderShape.h"

namespace Engine {

/// A flat area that queries find and that others touch. It follows its object, turned, scaled or mirrored,
/// at once. Without a RigidBody beside it, it stands like a wall.
class Collider : public Component {
 public:
  /// A trigger stops nothing, and reports overlaps by `OnTriggerEnter`, `Stay` and `Exit`.
  bool isTrigger = false;
  float friction = .4f;
  float bounciness = 0;  ///< At 1, a body leaves as fast as it came.

  /// What it covers in the world now.
  const ColliderShape& shape() const;
  Rect bounds() const { return shape().bounds; }

 protected:
  void OnResized() { _isStale = true; }

 private:
  friend class PhysicsWorld;

  void OnEnabled() override;
  void OnDisabled() override;
  void Appear(Appearance& appearance) const override;
  /// Fills in points and radius.
  virtual void Lay(ColliderShape& shape, const Matrix& toWorld) const = 0;

  mutable ColliderShape _shape;
  mutable uint32_t _placeSeen = 0;
  mutable Rect _boundsSeen;
  mutable bool _isStale = true;
  int _order = 0;
};

/// Covers what its object shows, until it is given a size of its own.
class BoxCollider : public Collider {
 public:
  BoxCollider() = default;
  explicit BoxCollider(Vec2 size, Vec2 offset = {}) : _own(Rect::Around(offset, size)) {}

  Vec2 size() const { return box().Size(); }
  void size(Vec2 value);
  Vec2 offset() const { return box().Centre(); }
  void offset(Vec2 value);

 private:
  void Lay(ColliderShape& shape, const Matrix& toWorld) const override;
  const Rect& box() const { return _own ? *_own : object().bounds; }

  std::optional<Rect> _own;
};

/// Stays round: the larger of the object's two scales counts.
class CircleCollider : public Collider {
 public:
  explicit CircleCollider(float radius = .5f, Vec2 offset = {}) : _radius(radius), _offset(offset) {}

  float radius() const { return _radius; }
  void radius(float value);

 private:
  void Lay(ColliderShape& shape, const Matrix& toWorld) const override;

  float _radius;
  Vec2 _offset;
};

/// Any outline that doesn't cross itself. It can be a wall, but no RigidBody can carry it.
class PolygonCollider : public Collider {
 public:
  explicit PolygonCollider(std::vector<Vec2> points = {}) : _points(std::move(points)) {}

  const std::vector<Vec2>& points() const { return _points; }
  void points(std::vector<Vec2> value);

 private:
  void Lay(ColliderShape& shape, const Matrix& toWorld) const override;

  std::vector<Vec2> _points;
};

}  // namespace Engine
