#include "minigames/cards-memory/egg-bounce/RiziEgg.h"

#include "engine/core/Random.h"
#include "engine/core/Scene.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "minigame/framework/spawning/Killzone.h"
#include "minigames/cards-memory/egg-bounce/RiziPaddle.h"

namespace Tandrel::Rizi {

static float Sign(float value) { return value < 0 ? -1 : 1; }

RiziEggJuice::RiziEggJuice() {
  for (int i = 0; i < 16; ++i) {
    _shimmer.push_back(Add<Sprite>("glow", 1.7f - i * .085f));
    _shimmer.back()->color = (0xFFBE3C_rgb).Alpha(.6f - i * .034f);
  }
  const Ref<Sprite> shell = Add<Sprite>("spotted-egg", height);
  shell->order = 1;
  shell->edge = edge;
}

void RiziEggJuice::Shrink(Event<> onComplete) {
  Animate({.seconds = .15f,
           .step = [this](float share) { object().localScale(1 - .95f * share); },
           .onComplete = onComplete,
           .aspect = Aspect::Size});
}

void RiziEggJuice::Unshrink(Event<> onComplete) {
  _way.clear();
  object().localScale(.05f);
  Animate({.seconds = .35f,
           .ease = EaseType::EaseOutBack,
           .step = [this](float share) { object().localScale(.05f + .95f * share); },
           .onComplete = onComplete,
           .aspect = Aspect::Size});
}

void RiziEggJuice::OnPhysicsStep() {
  _way.insert(_way.begin(), object().position());
  _way.resize(_shimmer.size(), _way.back());
}

void RiziEggJuice::OnLateFrame() {
  for (size_t i = 0; i < _shimmer.size(); ++i) {
    _shimmer[i]->object().position(_way.empty() ? object().position() : _way[i]);
  }
}

RiziEgg::RiziEgg() : _body(Attach<RigidBody>()), _juice(Add<RiziEggJuice>()) {
  _body->gravityScale = 0;
  const Ref<Collider> shell = Attach<CircleCollider>(.6f);
  shell->friction = 0;
  shell->bounciness = 1;
  Attach<Killable>();
}

void RiziEgg::StartMovement() {
  const float side = Random::Value() < .5f ? 1 : -1;
  _body->isKinematic = false;
  _body->AddImpulse(Normalized(Vec2{side, Random::Range(-1.f, 1.f)}) * _speed);
  _body->AddTorque(Random::Range(-10.f, 10.f));
  _isMoving = shouldMove = true;
}

// Pausing twice is ignored: it would save a velocity of zero, and the egg would never move again.
void RiziEgg::PauseMovement(bool isPaused) {
  if (std::exchange(_isPaused, isPaused) == isPaused) return;
  _body->isKinematic = isPaused;
  shouldMove = !isPaused;
  if (isPaused) {
    _velocity = std::exchange(_body->velocity, {});
    _angularVelocity = std::exchange(_body->angularVelocity, 0);
  } else {
    _body->velocity = _velocity;
    _body->angularVelocity = _angularVelocity;
  }
}

void RiziEgg::Teleport(Ref<SceneObject> target) {
  _juice->Shrink({this, [=, this] {
                    object().position(target->position());
                    _juice->Unshrink();
                  }});
}

Vec2 RiziEgg::SidewaysMovementBias(float biasStrength) const {
  const Vec2 velocity = _body->velocity;
  const float sideways = std::max(std::abs(velocity.x), std::abs(velocity.y) / biasStrength);
  return Normalized(Vec2{sideways * Sign(velocity.x), velocity.y});
}

void RiziEgg::OnFrame() {
  _lastPlace = object().position();
  if (shouldMove) _body->velocity = Normalized(_body->velocity) * _speed;
}

void RiziEgg::OnDisabled() {
  shouldMove = _isMoving = _isPaused = _body->isKinematic = false;
  _consecutivePaddleHitsCounter = 0;
  _body->velocity = {};
  _body->angularVelocity = 0;
  object().localAngles({});
  if (!scene().isLeaving()) onDespawn(this);
}

void RiziEgg::OnCollisionEnter(Collider& other) {
  const Ref<RiziPaddle> paddle = other.Get<RiziPaddle>();
  _consecutivePaddleHitsCounter = paddle ? _consecutivePaddleHitsCounter + 1 : 0;
  if (paddle) {
    onPaddleHit();
  } else if (other.Get<RiziEgg>()) {
    if (shouldMove) StartMovement();
    onEggHit();
  } else {
    onCaveHit();
  }
  CorrectBounce();
}

void RiziEgg::CorrectBounce() {
  Vec2 direction = SidewaysMovementBias(alternateMovementRestrictions ? 1.5f : 1);
  if (enableConsecutivePaddleBounceModifier && _consecutivePaddleHitsCounter > consecutivePaddleHitsMax &&
      direction.y < .17f) {
    direction.y += consecutivePaddleHitsForce * Sign(direction.y);
  }
  _body->velocity = Normalized(direction) * _speed;
}

}  // namespace Tandrel::Rizi
