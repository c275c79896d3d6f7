#include "minigames/runners-builders/platformer/PlatformerCharacterController.h"

#include <numbers>

#include "engine/physics/Collider.h"
#include "minigames/runners-builders/platformer/Angles.h"

namespace Tandrel::Platformer {

static float SignOf(float value) { return value < 0 ? -1 : 1; }

static float SlopeAngleOf(const RayHit& hit) {
  return std::atan2(std::abs(hit.normal.x), hit.normal.y) * 180 / pi;
}

static float RiseOver(float distanceX, float slopeAngle) {
  return std::tan(slopeAngle * pi / 180) * std::abs(distanceX);
}

/// The step along a slope for a sideways one. At 45 degrees the character loses no sideways speed.
static Vec2 AlongSlope(float distanceX, float slopeAngle) {
  return DirectionFromAngle(slopeAngle) * Vec2{distanceX, std::abs(distanceX)} * std::numbers::sqrt2_v<float>;
}

/// How far the box can go until it touches what was hit.
static float RoomBefore(const RayHit& hit) {
  return hit.distance - PlatformerCharacterController::CollisionSkinWidth;
}

void PlatformerCharacterController::Move(Vec3 velocity) {
  UpdateRaycastOrigins();
  collisions.Reset();
  collisions.velocityOld = velocity;
  const Ref<LayerSwitcher> layers = Get<LayerSwitcher>();
  collisionMask = _isPlatformDropping ? layers->GetBaseLayer() : layers->GetCurrentLayer(velocity.y);

  if (velocity.y < 0) DescendSlope(velocity);
  if (velocity.x != 0) HorizontalCollisions(velocity);
  if (velocity.y != 0) VerticalCollisions(velocity);
  object().position(object().position() + velocity);
}

void PlatformerCharacterController::PlatformDrop(float time) {
  _isPlatformDropping = true;
  After(time, [this] { RestPlatformDrop(); });
}

Rect PlatformerCharacterController::innerBox() const {
  return Get<BoxCollider>()->bounds().Grown(-CollisionSkinWidth);
}

void PlatformerCharacterController::CalculateRaySpacing() {
  horizontalRayCount = std::max(horizontalRayCount, 2);
  verticalRayCount = std::max(verticalRayCount, 2);
  _horizontalRaySpacing = innerBox().Height() / (horizontalRayCount - 1);
  _verticalRaySpacing = innerBox().Width() / (verticalRayCount - 1);
}

void PlatformerCharacterController::UpdateRaycastOrigins() {
  const Rect box = innerBox();
  _raycastOrigins = {box.At({0, 1}), box.max, box.min, box.At({1, 0}), box.At({.5f, 0})};
}

Vec2 PlatformerCharacterController::LeadingFoot(float directionX) const {
  return directionX < 0 ? _raycastOrigins.bottomLeft : _raycastOrigins.bottomRight;
}

RayHit PlatformerCharacterController::Cast(Vec2 origin, Vec2 direction, float length) const {
  return Physics::RayCast(origin, direction, length, collisionMask);
}

void PlatformerCharacterController::HorizontalCollisions(Vec3& velocity) {
  const float directionX = SignOf(velocity.x);
  float rayLength = std::abs(velocity.x) + CollisionSkinWidth;
  const auto stopAt = [&](const RayHit& hit) {
    velocity.x = RoomBefore(hit) * directionX;
    rayLength = hit.distance;
  };
  for (int i = 0; i < horizontalRayCount; ++i) {
    const Vec2 origin = LeadingFoot(directionX) + Vec2{0, i * _horizontalRaySpacing};
    const RayHit hit = Cast(origin, {directionX, 0}, rayLength);
    if (!hit) continue;
    if (isStoppedByWalls) stopAt(hit);
    const bool isWall = SlopeAngleOf(hit) > maxClimbAngle;
    if (i == 0 && !isWall) MeetSlope(velocity, hit, directionX);
    if (collisions.climbingSlope) {
      if (!isWall) continue;
      stopAt(hit);
      velocity.y = RiseOver(velocity.x, collisions.slopeAngle);
    }
    (directionX < 0 ? collisions.left : collisions.right) = true;
  }
}

void PlatformerCharacterController::MeetSlope(Vec3& velocity, const RayHit& hit, float directionX) {
  if (std::exchange(collisions.descendingSlope, false)) velocity = collisions.velocityOld;
  const float slopeAngle = SlopeAngleOf(hit);
  const float toSlopeStart = slopeAngle == collisions.slopeAngleOld ? 0 : RoomBefore(hit) * directionX;
  velocity.x -= toSlopeStart;
  ClimbSlope(velocity, slopeAngle);
  velocity.x += toSlopeStart;
}

void PlatformerCharacterController::ClimbSlope(Vec3& velocity, float slopeAngle) {
  const Vec2 climb = AlongSlope(velocity.x, slopeAngle);
  if (velocity.y > climb.y) return;  // a jump rises faster than the slope
  velocity = {climb, velocity.z};
  collisions.below = collisions.climbingSlope = true;
  collisions.slopeAngle = slopeAngle;
}

void PlatformerCharacterController::DescendSlope(Vec3& velocity) {
  const float directionX = SignOf(velocity.x);
  const RayHit hit = Cast(LeadingFoot(-directionX), {0, -1}, Physics::noLimit);
  if (!hit) return;
  const float slopeAngle = SlopeAngleOf(hit);
  if (slopeAngle == 0 || slopeAngle > maxDescendAngle || SignOf(hit.normal.x) != directionX) return;
  if (RoomBefore(hit) > RiseOver(velocity.x, slopeAngle)) return;
  const Vec2 descent = AlongSlope(velocity.x, slopeAngle);
  velocity.x = descent.x;
  velocity.y -= descent.y;
  collisions.below = collisions.descendingSlope = true;
  collisions.slopeAngle = slopeAngle;
}

void PlatformerCharacterController::VerticalCollisions(Vec3& velocity) {
  const float directionY = SignOf(velocity.y);
  const Vec2 corner = directionY < 0 ? _raycastOrigins.bottomLeft : _raycastOrigins.topLeft;
  float rayLength = std::abs(velocity.y) + CollisionSkinWidth;
  for (int i = 0; i < verticalRayCount; ++i) {
    const RayHit hit =
        Cast(corner + Vec2{i * _verticalRaySpacing + velocity.x, 0}, {0, directionY}, rayLength);
    if (!hit) continue;
    velocity.y = RoomBefore(hit) * directionY;
    rayLength = hit.distance;
    if (collisions.climbingSlope) {
      velocity.x = velocity.y / RiseOver(1, collisions.slopeAngle) * SignOf(velocity.x);
    }
    (directionY < 0 ? collisions.below : collisions.above) = true;
  }
  if (collisions.climbingSlope) MeetChangeOfSlope(velocity);
}

void PlatformerCharacterController::MeetChangeOfSlope(Vec3& velocity) {
  const float directionX = SignOf(velocity.x);
  const RayHit hit = Cast(LeadingFoot(directionX) + Vec2{0, velocity.y}, {directionX, 0},
                          std::abs(velocity.x) + CollisionSkinWidth);
  if (!hit || SlopeAngleOf(hit) == collisions.slopeAngle) return;
  velocity.x = RoomBefore(hit) * directionX;
  collisions.slopeAngle = SlopeAngleOf(hit);
}

}  // namespace Tandrel::Platformer
