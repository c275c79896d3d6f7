#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

class Bullet;
class Spawner;

struct BulletHitResult {
  Ref<Bullet> bullet;
  Ref<SceneObject> owner;
  Vec3 impactPoint;
  std::vector<Ref<SceneObject>> hits;  ///< Empty for a miss.
};

/// What a gun fires. A kind of bullet says how it flies and what it hits.
class Bullet : public Component {
 public:
  float lifetime = 8;  ///< After so many seconds of flight the bullet hits, even if it has not arrived.

  // The gun sets these for each shot.
  Ref<SceneObject> owner;
  float travelSpeed = 1;
  Vec3 start, destination;
  Ref<SceneObject> target;
  bool isHoming = false;

  Event<const BulletHitResult&> onHit;  ///< Its handlers are removed after each hit.

  virtual void Fire() = 0;
  virtual void Pause() = 0;
  virtual void Resume() = 0;

 protected:
  void TriggerOnHit(std::vector<Ref<SceneObject>> hits);
  /// Adds this frame's time to the time of flight.
  void UpdateLifetime();
  void ResetLifetime() { _lifetimeCounter = 0; }
  bool isLifetimeExceeded() const { return _lifetimeCounter >= lifetime; }

 private:
  float _lifetimeCounter = 0;
};

/// Fires the bullets of its spawner, tells of their hits and gives them back.
class Gun : public Component {
 public:
  explicit Gun(Ref<Spawner> bulletSpawner = {}) : bulletSpawner(bulletSpawner) {}

  Ref<Spawner> bulletSpawner;
  float muzzleVelocity = 2;

  Event<const BulletHitResult&> onBulletHit;

  /// Fires at the target's present position; a homing bullet follows the target.
  void Fire(Vec3 start, const Ref<SceneObject>& target, bool isHoming);
  void Fire(Vec3 start, Vec3 destination);
  /// Holds the bullets in flight while game time runs on.
  void Pause();
  void Resume();

 private:
  void Launch(Vec3 start, Vec3 destination, const Ref<SceneObject>& target, bool isHoming);
  void OnHit(const BulletHitResult& hit);

  std::vector<Ref<Bullet>> _bulletInstances;
};

/// The points from which a gun's shots leave. Without points, both getters return nothing.
class GunMuzzle : public Component {
 public:
  std::vector<Ref<SceneObject>> points;

  /// Returns the points in turn, and starts again after the last.
  Ref<SceneObject> GetNextPoint();
  Ref<SceneObject> GetRandomPoint() const;

 private:
  int _currentPoint = -1;
};

}  // namespace Tandrel
