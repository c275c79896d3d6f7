#include "minigame/framework/shooting/PaintballBullet.h"

#include "engine/core/MoveTowards.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Physics3D.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace Tandrel {

/// The object's first visible sprite or panel, to put paint on. A word's cues and earlier splats don't count.
static Ref<Visual> SurfaceOf(const SceneObject& object) {
  for (const Ref<Visual>& part : object.GetAllBelow<Visual>()) {
    if (!part->isActiveAndEnabled() || part->GetAbove<Label>() || As<PaintSplat>(part)) continue;
    if (As<Sprite>(part) || As<Panel>(part)) return part;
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
  if (mode == Mode::TwoD) {
    take(Physics::OverlapCircle(place.xy(), hitRadius));
  } else {
    take(Physics3D::OverlapSphere(place, hitRadius));
  }
  for (const Ref<SceneObject>& hit : hits) CreateSplat(SurfaceOf(*hit));
  if (isSplatOnGround) CreateSplat({});
  TriggerOnHit(std::move(hits));
}

void PaintballBullet::CreateSplat(const Ref<Visual>& surface) {
  if (!splatSpawner) return;
  const Ref<PaintSplat> splat = splatSpawner->Spawn<PaintSplat>();
  splat->spawner = splatSpawner;
  splat->Splat(object().position(), surface, sprite->color);
}

}  // namespace Tandrel
