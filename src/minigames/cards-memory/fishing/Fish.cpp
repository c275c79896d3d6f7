#include "minigames/cards-memory/fishing/Fish.h"

#include "engine/core/MoveTowards.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "foundation/movement/Sway.h"
#include "literacy/lumaglyph/Lumaglyph.h"

namespace Tandrel::Fishing {

FishBody::FishBody() : _phase(Random::Range(0.f, 2 * pi)) {
  _glow = Add<Sprite>("halo", 3.3f);
  _shape = Add("Shape");
  _tail = _shape->At({-.82f, -.03f}).Add<Sprite>("fish-tail", 1.3f, Vec2{.96f, .5f});
  _skin = _shape->Add<Sprite>("fish-skin", 2.1f);
  _shape->Add<Sprite>("fish-face", 2.1f);
  _belly = Add("Belly");
  _star = _belly->Add<Sprite>("star", .75f);
  _letters = _belly->Add<Lumaglyph>(GPCText(), TextStyle{.size = 104, .bold = true, .color = Theme::ink});
  _letters->modifier = LumaglyphModifiers::lettersOnly;
  _letters->coloursGraphemes = false;
}

void FishBody::letters(const GPCText& value) {
  _star->SetActive(value.isEmpty());
  _letters->gPCText(value);
  const float width = _letters->SizeOf(value.text()).x;
  _letters->object().localScale(width > .92f ? .92f / width : 1);
}

void FishBody::color(Color value) { _tail->color = _skin->color = value; }

void FishBody::LookLike(const FishBody& other) {
  color(other._skin->color);
  if (_letters->gPCText() != other._letters->gPCText()) letters(other._letters->gPCText());
  facing = other.facing;
  _phase = other._phase;
}

void FishBody::ShakeHead() {
  Animate({.seconds = .6f, .ease = EaseType::EaseShake, .step = [this](float share) { _shake = share; }});
}

void FishBody::OnLateFrame() {
  _shape->localScale({facing, 1, 1});
  _shape->localAngles({0, 45 * _shake, 14 * _shake + 3 * Sway(2, _phase)});
  _tail->object().localAngles({0, 38 * Sway(7, _phase), 0});
  _belly->localScale({std::abs(facing), 1, 1});
  _belly->localPosition({.05f * facing, -.05f});
  _glow->SetActive(isGlowing);
  _glow->object().localScale(1 + .07f * Sway(6));
}

void FishOrientationController::Head(bool toTheRight) {
  _isFlipped = toTheRight;
  referenceTransform->localAngles({0, 0, toTheRight ? 270.f : 90.f});
  body->facing = toTheRight ? 1 : -1;
}

void FishOrientationController::OnFrame() {
  const float heading = referenceTransform->localRotation().Angles().z;
  const auto isBetween = [=](float low, float high) { return low < heading && heading < high; };
  if (isBetween(0, 60) || isBetween(120, 180)) _isFlipped = false;
  if (isBetween(180, 240) || isBetween(320, 360)) _isFlipped = true;
  body->facing = MoveTowards(body->facing, _isFlipped ? 1 : -1, 7 * Time::delta());
}

Fish::Fish() {
  Attach<CircleCollider>(radius)->isTrigger = true;
  Attach<SortingGroup>(Layer::Field, 10);
  boid = Attach<Boid2D>();
  boid->steerTransform = Add("Heading");
  body = Add<FishBody>();
  orientation = Attach<FishOrientationController>();
  orientation->referenceTransform = boid->steerTransform;
  orientation->body = body;
}

std::optional<GPC> Fish::piece() const {
  if (!gameElement() || gameElement()->gPCText.isEmpty()) return {};
  return gameElement()->gPCText[0];
}

void Fish::Refresh() {
  body->SetActive(opacity() > 0);
  if (piece()) body->letters(*piece());
}

void Fish::Emerge() {
  body->object().localScale(0);
  Animate({.seconds = .5f,
           .ease = EaseType::EaseOutBack,
           .step = [this](float share) { body->object().localScale(share); },
           .delay = Random::Range(0.f, .4f)});
}

void Fish::Vanish() {
  Animate({.seconds = .35f, .ease = EaseType::EaseInBack, .step = [this](float share) {
             body->object().localScale(1 - share);
           }});
}

Ref<Fish> Fish::Under(Vec2 place) {
  const auto distance = [=](const Ref<Fish>& fish) { return Length(fish->object().position().xy() - place); };
  Ref<Fish> nearest;
  for (const Ref<Collider>& collider : Physics::OverlapPoint(place)) {
    const Ref<Fish> fish = collider->Get<Fish>();
    if (fish && fish->enabled() && (!nearest || distance(fish) < distance(nearest))) nearest = fish;
  }
  return nearest;
}

Shoal::Shoal() {
  center = Add("Centre");
  boundsOffset = {};
  boundsSize = {11.4f, 3.4f};
  velocityVariation = .3f;
  neighborDistance = 1;
  driftDetectionRadius = 1.3f;
}

// Turning, drift and roaming all scale with the velocity, so that a faster shoal swims the same paths.
void Shoal::OnFrame() {
  rotationSpeed = 57 * velocity;
  driftMultiplier = 1.1f * velocity;
  _phase = std::fmod(_phase + .42f * velocity * Time::delta(), 2 * pi);
  center->localPosition(lure.value_or(Vec2{9 * std::sin(_phase), .9f * std::sin(2 * _phase)}));
}

// Pushes close fish apart, until none hides another's face. The flock's own drift weighs far neighbours most,
// so it would never part two that overlap.
void Shoal::OnPhysicsStep() {
  constexpr Vec2 room{3, 1.7f};
  constexpr float partingSpeed = 2;
  const std::vector<Ref<Boid2D>> all = boids();
  for (const Ref<Boid2D>& one : all) {
    for (const Ref<Boid2D>& other : all) {
      const Vec3 place = one->object().position();
      const Vec2 apart = place.xy() - other->object().position().xy(),
                 away{apart.x / room.x, apart.y / room.y};
      if (one == other || Length(away) > 1) continue;
      one->object().position(place + Normalized(away) * partingSpeed * Time::fixedDelta);
    }
  }
}

}  // namespace Tandrel::Fishing
