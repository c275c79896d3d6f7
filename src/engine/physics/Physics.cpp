#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"

namespace Engine {

namespace {

template <class Visit>
void VisitAll(LayerMask layers, Visit visit) {
  const PhysicsWorld& world = PhysicsWorld::Current();
  for (Collider* collider : world.colliders()) {
    if (collider->isTrigger && !world.queriesHitTriggers) continue;
    if (layers >> collider->object().layer & 1) visit(*collider);
  }
}

std::vector<Ref<Collider>> Overlap(const ColliderShape& shape, LayerMask layers) {
  std::vector<Ref<Collider>> found;
  VisitAll(layers, [&](Collider& collider) {
    if (collider.shape().Overlaps(shape)) found.push_back(collider);
  });
  return found;
}

}  // namespace

std::vector<Ref<Collider>> Physics::OverlapPoint(Vec2 point, LayerMask layers) {
  return OverlapCircle(point, 0, layers);
}

std::vector<Ref<Collider>> Physics::OverlapCircle(Vec2 centre, float radius, LayerMask layers) {
  return Overlap(ColliderShape::Disc(centre, radius), layers);
}

std::vector<Ref<Collider>> Physics::OverlapBox(Vec2 centre, Vec2 size, float degrees, LayerMask layers) {
  return Overlap(ColliderShape::Box(centre, size, degrees), layers);
}

std::vector<RayHit> Physics::RayCastAll(Vec2 origin, Vec2 direction, float distance, LayerMask layers,
                                        size_t most) {
  direction = Normalized(direction);
  std::vector<RayHit> hits;
  VisitAll(layers, [&](Collider& collider) {
    if (const auto hit = collider.shape().Cast(origin, direction, distance)) {
      hits.push_back({collider, origin + direction * hit->distance, hit->normal, hit->distance});
    }
  });
  std::ranges::stable_sort(hits, {}, &RayHit::distance);
  if (hits.size() > most) hits.resize(most);
  return hits;
}

RayHit Physics::RayCast(Vec2 origin, Vec2 direction, float distance, LayerMask layers) {
  const std::vector<RayHit> hits = RayCastAll(origin, direction, distance, layers, 1);
  return hits.empty() ? RayHit() : hits.front();
}

RayHit Physics::LineCast(Vec2 from, Vec2 to, LayerMask layers) {
  return RayCast(from, to - from, Length(to - from), layers);
}

bool Physics::queriesHitTriggers() { return PhysicsWorld::Current().queriesHitTriggers; }
void Physics::queriesHitTriggers(bool value) { PhysicsWorld::Current().queriesHitTriggers = value; }

}  // namespace Engine
