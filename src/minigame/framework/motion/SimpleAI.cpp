#include "minigame/framework/motion/SimpleAI.h"

#include "engine/core/MoveTowards.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Tandrel {

void SimpleAIAgent2D::Move() {
  state = State::Move;
  onMove();
}

void SimpleAIAgent2D::Move(Vec3 point) {
  destination = point.xy();
  Move();
}

void SimpleAIAgent2D::Move(const Ref<SceneObject>& followed) {
  follow = followed;
  Move();
}

void SimpleAIAgent2D::Stop() {
  state = State::Idle;
  onStop();
}

Vec3 SimpleAIAgent2D::PlaceOf(const SceneObject& object) const {
  return isMoveLocally ? object.localPosition() : object.position();
}

void SimpleAIAgent2D::OnPhysicsStep() {
  if (state != State::Move) return;
  if (follow) destination = PlaceOf(*follow).xy();
  const Vec3 from = PlaceOf(object()), goal = destination;
  const bool hasArrived = Length(goal - from) <= requiredDistanceToMove;
  const Vec3 to = hasArrived ? goal : MoveTowards(from, goal, moveSpeed * Time::fixedDelta);
  if (isMoveLocally) {
    object().localPosition(to);
  } else {
    object().position(to);
  }
  if (!hasArrived) return;
  state = State::Idle;
  onArrived();
}

bool SimpleAISteeringBehaviour2D::hasReachedDestination() {
  if (Length(_destination - object().position()) > destinationThreshold) return false;
  isActive = false;
  onDestinationReached();
  return true;
}

Vec2 SimpleAISteeringBehaviour2D::PushOfFeeler(Vec2 origin) const {
  constexpr float dread = 50;  // an obstacle far outweighs the pull of the destination
  for (const RayHit& hit : Physics::RayCastAll(origin, object().right().xy(), raycastLength, layerMask)) {
    if (&hit.collider->object() != &object()) return hit.normal * dread;
  }
  return {};
}

void SimpleAISteeringBehaviour2D::OnPhysicsStep() {
  if (!isActive) return;
  const Vec3 place = object().position();
  Vec2 way = Normalized(_destination - place).xy();
  for (const float above : {0, 1, -1}) way += PushOfFeeler({place.x, place.y + above});

  const Vec2 facing = object().right().xy();
  const float offCourse = std::atan2(Cross(facing, way).z, Dot(facing, way));
  object().angles({0, 0, (std::atan2(facing.y, facing.x) + offCourse * Time::fixedDelta) * 180 / pi});
  object().position(place + object().right() * movementSpeed * Time::fixedDelta);
}

}  // namespace Tandrel
