#pragma once

#include <limits>
#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Layers.h"

namespace Engine {

struct Ray {
  Vec3 origin, direction{0, 0, 1};

  Vec3 GetPoint(float distance) const { return origin + Normalized(direction) * distance; }
  /// The line of sight through a point of the screen. It begins at a perspective camera, or else 5 units
  /// before the play field.
  static Ray Through(Vec2 screen);
};

/// A body in space that queries find. It follows its object at once, and nothing bumps into it.
class Collider3D : public Component {
 public:
  bool isTrigger = false;

  /// The point of the body that lies nearest; the point itself when it lies inside.
  virtual Vec3 ClosestPoint(Vec3 point) const = 0;
  /// What it covers in the world, seen from the front.
  virtual Rect bounds() const = 0;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
};

/// Covers what its object shows, as a flat sheet, until it is given a size of its own.
class BoxCollider3D : public Collider3D {
 public:
  BoxCollider3D() = default;
  explicit BoxCollider3D(Vec3 size, Vec3 offset = {}) : size(size), offset(offset) {}
  std::optional<Vec3> size;
  Vec3 offset;

  Vec3 ClosestPoint(Vec3 point) const override;
  Rect bounds() const override;

 private:
  /// In the world: the centre, and the ways from there to three of the faces.
  Matrix halfEdges() const;
};

/// Stays round: the largest of the object's scales counts.
class SphereCollider3D : public Collider3D {
 public:
  explicit SphereCollider3D(float radius = .5f, Vec3 offset = {}) : radius(radius), offset(offset) {}
  float radius;
  Vec3 offset;

  Vec3 ClosestPoint(Vec3 point) const override;
  Rect bounds() const override;

 private:
  float worldRadius() const;
};

struct RayHit3D {
  Ref<Collider3D> collider;
  Vec3 point;
  float distance = 0;

  explicit operator bool() const { return bool(collider); }
};

/// Finds bodies in space as they lie at this very moment. Overlaps come in the order in which the colliders
/// were switched on, hits from the nearest to the furthest.
struct Physics3D {
  /// Whether a query sees triggers; as usual means as `Physics::queriesHitTriggers` says.
  enum class Triggers { AsUsual, Ignore, Collide };

  static std::vector<Ref<Collider3D>> OverlapSphere(Vec3 centre, float radius,
                                                    LayerMask layers = rayCastLayers,
                                                    Triggers triggers = Triggers::AsUsual);
  /// Sweeps a sphere along the ray, or with radius 0 a point. What it touches from the start, it meets at
  /// distance 0.
  static std::vector<RayHit3D> SphereCastAll(const Ray& ray, float radius,
                                             float distance = std::numeric_limits<float>::infinity(),
                                             LayerMask layers = rayCastLayers,
                                             Triggers triggers = Triggers::AsUsual);
};

}  // namespace Engine
