#include "minigame/framework/motion/Boids.h"

#include "engine/core/Noise.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

void Boid2D::OnFirstFrame() { _noiseOffset = Random::Range(0.f, 10.f); }

void Boid2D::OnPhysicsStep() {
  if (!controller) return;
  Movement();
  if (controller->isEnableBounds) MovementBounds();
  Drift();
  Rotation();
}

std::vector<Ref<Boid2D>> Boid2D::GetNearbyBoids(float detectionRadius) const {
  std::vector<Ref<Boid2D>> boids;
  for (const Ref<Collider>& collider : Physics::OverlapCircle(place(), detectionRadius)) {
    if (const Ref<Boid2D> boid = collider->GetBelow<Boid2D>(); boid && boid != this) boids.push_back(boid);
  }
  return boids;
}

void Boid2D::Movement() {
  const float mood = 2 * SmoothNoise({float(Time::now()), _noiseOffset}) - 1;
  const float speed = controller->velocity * (1 + mood * controller->velocityVariation);
  object().position(object().position() + steerTransform->up() * speed * Time::fixedDelta);
}

void Boid2D::MovementBounds() {
  const Rect bounds = controller->bounds();
  object().position({std::clamp(place().x, bounds.min.x, bounds.max.x),
                     std::clamp(place().y, bounds.min.y, bounds.max.y), controller->object().position().z});
}

void Boid2D::Drift() {
  Vec2 away;
  for (const Ref<Boid2D>& other : GetNearbyBoids(controller->driftDetectionRadius)) {
    away += place() - other->place();
  }
  object().position(object().position() + Normalized(away) * controller->driftMultiplier * Time::fixedDelta);
}

void Boid2D::Rotation() {
  // In the averages the flock's centre stands in for this boid.
  const Vec2 centre = controller->center->position().xy();
  Vec2 separation, headings = controller->center->up().xy(), places = centre;
  float count = 1;
  for (const Ref<Boid2D>& other : GetNearbyBoids(controller->neighborDistance)) {
    separation += place() - other->place();
    headings += other->steerTransform->up().xy();
    places += other->place();
    ++count;
  }
  const Vec2 way = headings / count + separation * controller->neighborDistance +
                   Normalized(places / count - place()) + (centre - place());
  const Quaternion wanted = Quaternion::FromAngles({0, 0, std::atan2(-way.x, way.y) * 180 / pi});
  steerTransform->rotation(
      RotateTowards(steerTransform->rotation(), wanted, controller->rotationSpeed * Time::fixedDelta));
}

std::vector<Ref<Boid2D>> Boid2DController::boids() const {
  std::vector<Ref<Boid2D>> living = _boids;
  std::erase(living, Ref<Boid2D>());
  return living;
}

void Boid2DController::AddBoid(const Ref<Boid2D>& boid) {
  _boids = boids();
  if (!Contains(_boids, boid)) _boids.push_back(boid);
  boid->controller = this;
}

void Boid2DController::RemoveBoid(const Ref<Boid2D>& boid) {
  boid->controller = {};
  Remove(_boids, boid);
}

void Boid2DController::EnableBoids(bool value) {
  for (const Ref<Boid2D>& boid : boids()) boid->enabled(value);
}

}  // namespace Tandrel
