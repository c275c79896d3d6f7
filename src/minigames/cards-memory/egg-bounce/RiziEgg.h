#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Engine {
class RigidBody;
class Sprite;
}  // namespace Engine

namespace Tandrel::Rizi {

/// The look of an egg: its shell, and the golden trail that it leaves.
class RiziEggJuice : public Component {
 public:
  static constexpr float height = 1.5f, edge = .04f;

  RiziEggJuice();

  void Shrink(Event<> onComplete = {});
  void Unshrink(Event<> onComplete = {});

 private:
  void OnEnabled() override { Unshrink(); }
  void OnPhysicsStep() override;
  void OnLateFrame() override;

  std::vector<Ref<Sprite>> _shimmer;
  std::vector<Vec3> _way;  // the egg's recent positions, latest first, one for each trail sprite
};

/// An egg that bounces through the cave at a constant speed. It sits still until it's launched or struck by
/// another egg.
class RiziEgg : public Component {
 public:
  RiziEgg();

  bool shouldMove = false;                     ///< The egg keeps its speed, and other eggs can set it going.
  bool alternateMovementRestrictions = false;  ///< The egg may fly steeper than 45 degrees.
  /// Nudges an egg that goes from paddle to paddle on a level line.
  bool enableConsecutivePaddleBounceModifier = false;
  int consecutivePaddleHitsMax = 2;
  float consecutivePaddleHitsForce = .07f;

  Event<> onPaddleHit, onEggHit, onCaveHit;
  Event<Ref<RiziEgg>> onDespawn;

  const Ref<RigidBody>& rigidbody2D() const { return _body; }
  float speed() const { return _speed; }
  /// Whether the egg has been launched and is in play.
  bool isMoving() const { return _isMoving; }

  /// The egg's last position in the world, which is still known after it has gone back to its pool.
  Vec3 lastPlace() const { return _lastPlace; }

  void StartMovement();
  void PauseMovement(bool isPaused);
  void SetSpeed(float speed) { _speed = speed; }
  void SetSize(float size) { object().localScale(size); }
  void Teleport(Ref<SceneObject> target);
  /// The egg's direction, flattened until it rises by no more than `biasStrength` for each unit sideways.
  Vec2 SidewaysMovementBias(float biasStrength) const;

 private:
  void OnFrame() override;
  void OnDisabled() override;
  void OnCollisionEnter(Collider& other) override;
  void CorrectBounce();

  const Ref<RigidBody> _body;
  const Ref<RiziEggJuice> _juice;
  Vec3 _lastPlace;
  Vec2 _velocity;
  float _speed = 0, _angularVelocity = 0;
  int _consecutivePaddleHitsCounter = 0;
  bool _isMoving = false, _isPaused = false;
};

}  // namespace Tandrel::Rizi
