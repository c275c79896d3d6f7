#include "engine/physics/Physics3D.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/drawing/View.h"
#include "engine/physics/Physics.h"

namespace Engine {

namespace {

struct Space {
  std::vector<Ref<Collider3D>> colliders;
};

std::vector<Ref<Collider3D>> SeenBy(LayerMask layers, Physics3D::Triggers triggers) {
  using enum Physics3D::Triggers;
  const bool seesTriggers = triggers == AsUsual ? Physics::queriesHitTriggers() : triggers == Collide;
  std::vector<Ref<Collider3D>> seen = RunState<Space>().colliders;
  std::erase_if(seen, [=](const Ref<Collider3D>& collider) {
    return (collider->isTrigger && !seesTriggers) || !(layers >> collider->object().layer & 1);
  });
  return seen;
}

/// A body without dents lies wholly behind the plane through its nearest point, so the sphere can go on to
/// that plane at each step without passing anything.
RayHit3D Sweep(const Ref<Collider3D>& collider, const Ray& ray, float radius, float distance) {
  constexpr float touching = 1e-4f;
  constexpr int mostSteps = 32;
  float passed = 0;
  for (int step = 0; step < mostSteps && passed <= distance; ++step) {
    const Vec3 centre = ray.GetPoint(passed), nearest = collider->ClosestPoint(centre);
    const float gap = Length(nearest - centre) - radius;
    if (gap <= touching) return {collider, nearest, passed};
    const float approach = Dot(Normalized(nearest - centre), Normalized(ray.direction));
    if (approach <= 0) break;
    passed += gap / approach;
  }
  return {};
}

}  // namespace

Ray Ray::Through(Vec2 screen) {
  const View view = View::Current();
  const Vec2 flat = view.ToWorld(screen);
  if (!view.perspective) return {.origin = {flat, -5}};
  const Vec3 eye = view.perspective->position;
  return {eye, Normalized(view.Behind(flat, 1) - eye)};
}

void Collider3D::OnEnabled() { RunState<Space>().colliders.push_back(this); }
void Collider3D::OnDisabled() { std::erase(RunState<Space>().colliders, Ref(this)); }

Matrix BoxCollider3D::halfEdges() const {
  const Matrix& toWorld = object().ToWorld();
  const Vec3 half = size.value_or(object().bounds.Size()) / 2;
  const Vec3 centre = toWorld * (size ? offset : offset + object().bounds.Centre());
  return {toWorld.x * half.x, toWorld.y * half.y, toWorld.z * half.z, centre};
}

Vec3 BoxCollider3D::ClosestPoint(Vec3 point) const {
  const auto [x, y, z, centre] = halfEdges();
  Vec3 closest = centre;
  for (const Vec3 edge : {x, y, z}) {
    const float reach = Dot(edge, edge);
    if (reach > 0) closest += edge * std::clamp(Dot(point - centre, edge) / reach, -1.f, 1.f);
  }
  return closest;
}

Rect BoxCollider3D::bounds() const {
  const auto [x, y, z, centre] = halfEdges();
  Vec2 half;
  for (const Vec3 edge : {x, y, z}) half += {std::abs(edge.x), std::abs(edge.y)};
  return Rect::Around(centre.xy(), half * 2);
}

float SphereCollider3D::worldRadius() const {
  const Matrix& toWorld = object().ToWorld();
  return radius * std::max({Length(toWorld.x), Length(toWorld.y), Length(toWorld.z)});
}

Vec3 SphereCollider3D::ClosestPoint(Vec3 point) const {
  const Vec3 centre = object().ToWorld() * offset;
  const float reach = worldRadius();
  return Length(point - centre) <= reach ? point : centre + Normalized(point - centre) * reach;
}

Rect SphereCollider3D::bounds() const {
  return Rect::Around((object().ToWorld() * offset).xy(), {}).Grown(worldRadius());
}

std::vector<Ref<Collider3D>> Physics3D::OverlapSphere(Vec3 centre, float radius, LayerMask layers,
                                                      Triggers triggers) {
  std::vector<Ref<Collider3D>> found = SeenBy(layers, triggers);
  std::erase_if(found, [=](const Ref<Collider3D>& each) { return !Sweep(each, {centre}, radius, 0); });
  return found;
}

std::vector<RayHit3D> Physics3D::SphereCastAll(const Ray& ray, float radius, float distance, LayerMask layers,
                                               Triggers triggers) {
  std::vector<RayHit3D> hits;
  for (const Ref<Collider3D>& collider : SeenBy(layers, triggers)) {
    if (const RayHit3D hit = Sweep(collider, ray, radius, distance)) hits.push_back(hit);
  }
  std::ranges::stable_sort(hits, {}, &RayHit3D::distance);
  return hits;
}

}  // namespace Engine
