#pragma once

#include "foundation/variables/GenericReference.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/framework/spawning/Spawner.h"

namespace Engine {
class Particles;
class RigidBody;
class Sprite;
}  // namespace Engine

namespace Tandrel {
class MinigameComplexity;
}

namespace Tandrel::Pinball {

/// The pearl. It grows in a bubble and then keeps one speed: gravity only bends its way.
class PinballBall : public Component {
 public:
  static constexpr float radius = .36f;

  PinballBall();

  float speed = 4, bounceSpeedIncrement = .12f;
  float spawnDelay = 1;  ///< How long it stays in its bubble.

  Event<> onBallHit;  ///< It has bumped a pin.

  void Spawn();
  /// Has each bump make it faster.
  void ToggleSpeedIncrement(bool value) { _isBounceSpeedIncrease = value; }
  /// Holds it where it is, in its bubble too.
  void PauseMovement(bool isPaused);

  bool isFalling() const;
  float finalSpeed() const { return speed + _bounceSpeedTotal; }

 private:
  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnCollisionEnter(Collider& other) override;
  void Grow(float seconds);
  void StartMovement();
  void Head(Vec2 direction);
  void LeapFromFloor();
  void KeepFromSticking();

  const Ref<RigidBody> _body;
  const Ref<Sprite> _pearl, _bubble;
  const Ref<Particles> _trail;
  bool _isBounceSpeedIncrease = false, _isMoving = false, _isPaused = false;
  float _age = 0, _bounceSpeedTotal = 0;
  Vec2 _velocity;  // while it is paused
  Vec3 _lingersAt;
  float _lingersFor = 0;
};

/// The pearls of a round.
class PinballMinigameBalls : public MinigameModule {
 public:
  PinballMinigameBalls();

  std::vector<Vec2> ballSpawnPoints{{}};  ///< Each pearl starts at one of these, by chance.
  FloatReference speed = 4;
  int crazyBallCount = 3;
  float spawnInterval = .9f;

  Event<> onBallSpawn, onBallHit;
  Event<> onBallDespawn;  ///< A pearl has been lost; not for those that `DespawnBalls` takes.

  const Ref<Spawner> ballSpawner;
  bool hasBallHitFloor = false;
  bool isBallLaunched() const { return _isBallLaunched; }
  const std::vector<Ref<PinballBall>>& balls() const { return _balls; }

  void SetupBallCount();
  void SpawnBalls(Event<> onComplete = {});
  /// Also those that are still to come.
  void DespawnBalls();
  /// Holds the launch as well.
  void PauseBalls(bool value);

 private:
  void OnFrame() override;
  Routine Launch(Event<> onComplete);
  void SpawnBall();

  Needs<MinigameComplexity> _complexity{*this};
  std::vector<Ref<PinballBall>> _balls;
  RoutineHandle _spawnRoutine;
  int _ballCount = 1;
  bool _isBallLaunched = false, _isPaused = false;
};

}  // namespace Tandrel::Pinball
