#include "minigame/framework/shooting/PaintballBullet.h"

#include "engine/core/MoveTowards.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Physics3D.h"

namespace Tandrel {

static Ref<Sprite> FirstShownSprite(const SceneObject& object) {
  for (const Ref<Sprite>& sprite : object.GetAllBelow<Sprite>()) {
    if (sprite->isActiveAndEnabled()) return sprite;
  }
  return {};
}

void PaintballBullet::Fire() {
  object().position(start);
  sprite->color = colorGradient.At(Random::Value());
  ResetLifetime();
  _isInFlight = true;
  _isPaused = false;
  if (mode == Mode::TwoD) bulletTravel.Play(false);
}

void PaintballBullet::Pause() {
  _isPaused = true;
  bulletTravel.Pause();
}

void PaintballBullet::Resume() {
  _isPaused = false;
  bulletTravel.Resume();
}

void PaintballBullet::OnFrame() {
  if (!_isInFlight || _isPaused || Time::delta() == 0) return;
  UpdateLifetime();
  const bool hasArrived = mode == Mode::TwoD ? !bulletTravel.isPlaying() : Fly();
  if (hasArrived || isLifetimeExceeded()) Hit();
}

bool PaintballBullet::Fly() {
  if (isHoming && target && target->activeInHierarchy()) destination = target->position();
  const float factor = travelSpeedAdaptiveFactor;
  const float step = travelSpeed * (factor == 0 ? 1 : factor) * Time::delta();
  const Vec3 place = MoveTowards(object().position(), destination, step);
  const bool hasArrived = Length(destination - place) < distToConsiderHit || isLifetimeExceeded();
  object().position(hasArrived ? destination : place);
  return hasArrived;
}

void PaintballBullet::Hit() {
  _isInFlight = false;
  std::vector<Ref<SceneObject>> hits;
  const auto take = [&](const auto& colliders) {
    for (const auto& collider : colliders) hits.push_back(collider->object());
  };
  const Vec3 place = object().position();
  mode == Mode::TwoD ? take(Physics::OverlapCircle(place.xy(), hitRadius))
                     : take(Physics3D::OverlapSphere(place, hitRadius));
  for (const Ref<SceneObject>& hit : hits) CreateSplat(FirstShownSprite(*hit));
  if (isSplatOnGround) CreateSplat({});
  TriggerOnHit(std::move(hits));
}

void PaintballBullet::CreateSplat(const Ref<Sprite>& spriteToSplat) {
  if (!splatSpawner) return;
  const Ref<PaintSplat> splat = splatSpawner->Spawn<PaintSplat>();
  splat->spawner = splatSpawner;
  splat->Splat(object().position(), spriteToSplat, sprite->color);
}

}  // namespace Tandrel
