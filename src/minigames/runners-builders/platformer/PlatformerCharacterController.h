#pragma once

#include "engine/physics/Physics.h"
#include "minigames/runners-builders/platformer/LayerSwitcher.h"

namespace Tandrel::Platformer {

/// What a character met in its latest move.
struct CollisionInfo {
  bool above = false, below = false, left = false, right = false;
  bool climbingSlope = false, descendingSlope = false;
  float slopeAngle = 0, slopeAngleOld = 0;  ///< In degrees: of this move and the one before.
  Vec3 velocityOld;                         ///< The move as it was asked for.

  void Reset() { *this = {.slopeAngleOld = slopeAngle, .velocityOld = velocityOld}; }
};

/// Where rays start: on the character's box, a skin's width inside.
struct RaycastOrigins {
  Vec2 topLeft, topRight, bottomLeft, bottomRight, bottomCenter;
};

/// Moves a character without a physics body: rays from its box stop it at walls, land it on floors and lead
/// it along slopes. A `BoxCollider` and a `LayerSwitcher` stand beside it.
class PlatformerCharacterController : public Component {
 public:
  static constexpr float CollisionSkinWidth = .1f;

  LayerMask collisionMask = 0;  ///< The one layer of the latest move.
  int horizontalRayCount = 4, verticalRayCount = 4;
  CollisionInfo collisions;
  float maxClimbAngle = 80, maxDescendAngle = 80;

  /// `velocity` is the displacement of one step. The character goes as far as the level lets it.
  void Move(Vec3 velocity);
  /// For so many seconds only the base layer holds the character.
  void PlatformDrop(float time);
  void RestPlatformDrop() { _isPlatformDropping = false; }

 protected:
  /// Else a wall is only reported, unless it is met on the way up a slope.
  bool isStoppedByWalls = true;

 private:
  void OnCreate() override { CalculateRaySpacing(); }
  void OnDeactivated() override { RestPlatformDrop(); }

  Rect innerBox() const;
  void CalculateRaySpacing();
  void UpdateRaycastOrigins();
  Vec2 LeadingFoot(float directionX) const;
  RayHit Cast(Vec2 origin, Vec2 direction, float length) const;

  void HorizontalCollisions(Vec3& velocity);
  void VerticalCollisions(Vec3& velocity);
  void MeetSlope(Vec3& velocity, const RayHit& hit, float directionX);
  void ClimbSlope(Vec3& velocity, float slopeAngle);
  void DescendSlope(Vec3& velocity);
  void MeetChangeOfSlope(Vec3& velocity);

  float _horizontalRaySpacing = 0, _verticalRaySpacing = 0;
  RaycastOrigins _raycastOrigins;
  bool _isPlatformDropping = false;
};

}  // namespace Tandrel::Platformer
