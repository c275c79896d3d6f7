#include "minigames/search-shooters/aiming/Lob.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Panel.h"
#include "foundation/movement/Gestures.h"
#include "minigame/models/rounds/GameTarget.h"
#include "minigame/ui/actors/MinigameGun.h"
#include "minigame/ui/input/DiskMechanics.h"

namespace Tandrel::Aiming {

static constexpr float reach = .45f;  // around the middle of the ring
static constexpr float flightSeconds = .45f;
static constexpr int overTargets = 200;

static Vec3 OnTheWay(Vec3 from, Vec3 to, float share) {
  return Gestures::Arc(from, to, .2f * Length(to - from), share);
}

/// The right target if the ring touches it, else the nearest that the ring touches.
static Ref<GameTarget> TargetUnder(Vec3 ring) {
  const auto distance = [=](const Ref<GameTarget>& each) { return Length(each->object().position() - ring); };
  Ref<GameTarget> nearest;
  for (const Ref<Collider>& collider : Physics::OverlapCircle(ring.xy(), reach)) {
    const Ref<GameTarget> target = collider->Get<GameTarget>();
    if (target && target->isRightTarget) return target;
    if (target && (!nearest || distance(target) < distance(nearest))) nearest = target;
  }
  return nearest;
}

Lob::Lob() {
  sprite->order = overTargets;
  sprite->takesTouch = false;
  hitRadius = reach;
  isSplatOnGround = false;
  bulletTravel.flows = {{.duration = flightSeconds}};
}

void Lob::Fire() {
  PaintballBullet::Fire();
  const Ref<GameTarget> aimed = TargetUnder(start);
  const Vec3 offMiddle = aimed ? (start - aimed->object().position()) * .4f : Vec3();
  const auto fly = [=, this](float share) {
    if (aimed && aimed->isActiveAndEnabled()) start = aimed->object().position() + offMiddle;
    object().position(OnTheWay(owner->position(), start, share));
    object().localScale(1 + .5f * std::sin(share * pi));
  };
  fly(0);
  Animate({.seconds = flightSeconds, .step = fly});
}

Thrower::Thrower(const Ref<SceneObject>& lob) : _way(Add("Way")) {
  Attach<Gun>(MakeAsset<SimpleSpawner>("Lobs", lob));
  Attach<MinigameGun>();
  Attach<DiskShooterMechanic>();

  _way->SetActive(false);
  for (float alpha = .95f; alpha > .5f; alpha -= .05f) {
    const auto dot = _way->Size(.2f, .2f).Add<Panel>(Surface{.top = white, .radius = 99});
    dot->order = overTargets - 1;
    dot->color.a = alpha;
    _dots.push_back(dot);
  }
  _drops = Add<Particles>(ParticleStyle{.size = .22f, .count = 12, .life = .5f, .speed = 5, .gravity = 9});
  _drops->order = overTargets;
}

void Thrower::OnEnableModule() {
  for (const auto& [side, lollipop] : _lollipopUI->orientationLookup) lollipop->detectionRadius = reach;
  Listen(_diskUI->onExecute, [this] { _way->SetActive(true); });
  Listen(_diskUI->onUp, [this] { _way->SetActive(false); });
  Listen(_diskUI->onCutOff, [this] { _way->SetActive(false); });
  Listen(Get<Gun>()->onBulletHit, &Thrower::Splash);
}

void Thrower::OnLateFrame() {
  if (!_way->activeSelf()) return;
  const Vec3 ring = _lollipopUI->orientationLookup[_diskUI->orientation()]->reticleWorldPosition();
  for (size_t i = 0; i < _dots.size(); ++i) {
    _dots[i]->object().position(OnTheWay(object().position(), ring, .8f * (i + 1) / _dots.size()));
  }
}

void Thrower::Splash(const BulletHitResult& hit) {
  _drops->object().position(hit.impactPoint);
  _drops->style.colors = {hit.bullet->Get<Sprite>()->color};
  _drops->Play();
}

}  // namespace Tandrel::Aiming
