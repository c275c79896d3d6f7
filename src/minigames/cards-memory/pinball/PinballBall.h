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

/// The ball, drawn as a pearl. It fades in inside a bubble and then moves at a constant speed: gravity only
/// bends its path.
class PinballBall : public Component {
 public:
  static constexpr float radius = .36f;

  PinballBall();

  float speed = 4, bounceSpeedIncrement = .12f;
  float spawnDelay = 1;  ///< The seconds in the bubble, before the ball moves.

  Event<> onBallHit;  ///< The ball has hit a pin.

  void Spawn();
  /// Sets whether each collision makes the ball faster.
  void ToggleSpeedIncrement(bool value) { _isBounceSpeedIncrease = value; }
  /// Freezes the ball, also while it is still in its bubble.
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
  Vec2 _velocity;  // saved during a pause
  Vec3 _lingersAt;
  float _lingersFor = 0;
};

/// Launches the balls of a round and keeps track of them.
class PinballMinigameBalls : public MinigameModule {
 public:
  PinballMinigameBalls();

  std::vector<Vec2> ballSpawnPoints{{}};  ///< Each ball starts at a random one of these.
  FloatReference speed = 4;
  int crazyBallCount = 3;
  float spawnInterval = .9f;

  Event<> onBallSpawn, onBallHit;
  Event<> onBallDespawn;  ///< A ball has left the field. Not raised by `DespawnBalls`.

  const Ref<Spawner> ballSpawner;
  bool hasBallHitFloor = false;
  bool isBallLaunched() const { return _isBallLaunched; }
  const std::vector<Ref<PinballBall>>& balls() const { return _balls; }

  void SetupBallCount();
  void SpawnBalls(Event<> onComplete = {});
  /// Removes all balls, and cancels those still to be launched.
  void DespawnBalls();
  /// Freezes the balls, and delays those still to be launched.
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
