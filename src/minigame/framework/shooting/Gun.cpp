#include "minigame/framework/shooting/Gun.h"

#include "engine/core/Time.h"
#include "foundation/collections/ListExtensions.h"
#include "minigame/framework/spawning/Spawner.h"

namespace Tandrel {

void Bullet::TriggerOnHit(std::vector<Ref<SceneObject>> hits) {
  std::exchange(onHit, {})({*this, owner, object().position(), std::move(hits)});
}

void Bullet::UpdateLifetime() { _lifetimeCounter += Time::delta(); }

void Gun::Fire(Vec3 start, const Ref<SceneObject>& target, bool isHoming) {
  Launch(start, target->position(), target, isHoming);
}

void Gun::Fire(Vec3 start, Vec3 destination) { Launch(start, destination, {}, false); }

void Gun::Launch(Vec3 start, Vec3 destination, const Ref<SceneObject>& target, bool isHoming) {
  const Ref<Bullet> bullet = bulletSpawner->Spawn<Bullet>();
  bullet->object().SetParent(object());
  bullet->owner = object();
  bullet->travelSpeed = muzzleVelocity;
  bullet->start = start;
  bullet->destination = destination;
  bullet->target = target;
  bullet->isHoming = isHoming;
  bullet->onHit.Clear();  // a pooled bullet that was despawned in flight still has its handler
  bullet->onHit += {this, &Gun::OnHit};
  if (!Contains(_bulletInstances, bullet)) _bulletInstances.push_back(bullet);
  bullet->Fire();
}

void Gun::OnHit(const BulletHitResult& hit) {
  Remove(_bulletInstances, hit.bullet);
  onBulletHit(hit);
  bulletSpawner->Despawn(hit.bullet);
}

void Gun::Pause() {
  for (const Ref<Bullet>& bullet : std::vector(_bulletInstances)) {
    if (bullet) bullet->Pause();
  }
}

void Gun::Resume() {
  for (const Ref<Bullet>& bullet : std::vector(_bulletInstances)) {
    if (bullet) bullet->Resume();
  }
}

Ref<SceneObject> GunMuzzle::GetNextPoint() {
  if (points.empty()) return {};
  _currentPoint = (_currentPoint + 1) % int(points.size());
  return points[_currentPoint];
}

Ref<SceneObject> GunMuzzle::GetRandomPoint() const { return points.empty() ? nullptr : RandomItem(points); }

}  // namespace Tandrel
