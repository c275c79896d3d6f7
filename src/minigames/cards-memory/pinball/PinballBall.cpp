#include "minigames/cards-memory/pinball/PinballBall.h"

#include "engine/core/Random.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/pool/Pool.h"
#include "minigame/framework/spawning/Killzone.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigames/cards-memory/pinball/PinballWall.h"

namespace Tandrel::Pinball {

constexpr float usualGravityScale = 1.5f;

static const ParticleStyle trail{.colors = {white.Alpha(.5f)},
                                 .size = .13f,
                                 .growth = 1.8f,
                                 .count = 16,
                                 .isEndless = true,
                                 .life = .9f,
                                 .speed = .5f,
                                 .gravity = -1.6f};

TEMPLATE(pinballPearl, PinballBall&) {}

PinballBall::PinballBall()
    : _body(Attach<RigidBody>()),
      _pearl(Add<Sprite>("pearl", 2.25f * radius)),
      _bubble(Add<Sprite>("soap-bubble", 4 * radius)),
      _trail(Add<Particles>(trail)) {
  const auto collider = Attach<CircleCollider>(radius);
  collider->bounciness = 1;
  collider->friction = 0;
  Attach<Killable>();
  _trail->order = 7;
  _pearl->order = _bubble->order = 8;
}

void PinballBall::Spawn() {
  _isMoving = _isPaused = false;
  _age = _bounceSpeedTotal = _lingersFor = 0;
  _body->isKinematic = true;
  _body->velocity = {};
  _bubble->SetActive(true);
  Grow(0);
}

void PinballBall::PauseMovement(bool isPaused) {
  if (std::exchange(_isPaused, isPaused) == isPaused || !_isMoving) return;
  _body->isKinematic = isPaused;
  if (isPaused) {
    _velocity = std::exchange(_body->velocity, {});
  } else {
    _body->velocity = _velocity;
    _body->gravityScale = usualGravityScale;
  }
}

bool PinballBall::isFalling() const { return _body->velocity.y < 0; }

void PinballBall::OnFrame() {
  if (_isMoving || _isPaused) return;
  Grow(Time::delta());
  if (_age >= spawnDelay) StartMovement();
}

void PinballBall::Grow(float seconds) {
  _age += seconds;
  const float share = Clamp01(_age / spawnDelay);
  _pearl->color = white.Alpha(share);
  _bubble->object().localScale(.7f + .3f * std::sqrt(share));
}

void PinballBall::StartMovement() {
  _isMoving = true;
  _bubble->SetActive(false);
  _trail->Play();
  _body->isKinematic = false;
  _body->gravityScale = usualGravityScale;
  Head({Random::Range(-5.f, 5.f), Random::Range(-5.f, 5.f)});
}

void PinballBall::Head(Vec2 direction) {
  if (Approximately(direction.x, 0)) direction.x = 1;
  _body->velocity = Normalized(direction) * finalSpeed();
}

void PinballBall::OnPhysicsStep() {
  if (!_isMoving || _isPaused) return;
  Head(_body->velocity);
  KeepFromSticking();
}

// Nudges a ball that has hardly moved for a while: it can balance on a pin, or be wedged in by other balls.
void PinballBall::KeepFromSticking() {
  const Vec3 here = object().position();
  _lingersFor += Time::fixedDelta;
  if (Length(here - _lingersAt) > 2 * radius) {
    _lingersAt = here;
    _lingersFor = 0;
  } else if (_lingersFor > .6f) {
    _lingersFor = 0;
    Head({Random::Value() < .5f ? -1.f : 1.f, Random::Range(-.5f, 1.f)});
  }
}

void PinballBall::OnCollisionEnter(Collider& other) {
  if (!_isMoving || _isPaused) return;
  if (other.Get<PinballPin>()) {
    _body->gravityScale = usualGravityScale;
    if (_body->velocity.y >= 1) Head({_body->velocity.x, -1});
    onBallHit();
  } else if (const Ref<PinballWall> wall = other.Get<PinballWall>()) {
    _body->gravityScale = finalSpeed() / 5;
    if (wall->wallType == PinballWallType::Floor) LeapFromFloor();
  }
  if (_isBounceSpeedIncrease) _bounceSpeedTotal += bounceSpeedIncrement;
}

// The ball leaves the floor almost straight up. A flat bounce would keep it below the cups' rims for ever,
// and a vertical one would keep it in one place.
void PinballBall::LeapFromFloor() {
  _lingersFor = 0;  // rising along the path of the fall isn't being stuck
  const float lean = Random::Range(.07f, .13f);
  Head({std::copysign(lean, _body->velocity.x), 1});
}

PinballMinigameBalls::PinballMinigameBalls()
    : ballSpawner(MakeAsset<SimpleSpawner>("Pinball pearls", pinballPearl)) {
  ballSpawner->poolHolder = MakeAsset<PoolHolder>("Pinball pool");
  ballSpawner->poolHolder->pool = Add<Pool>();
}

void PinballMinigameBalls::SetupBallCount() {
  _ballCount = _complexity->index() < MinigameComplexity::Crazy ? 1 : crazyBallCount;
}

void PinballMinigameBalls::SpawnBalls(Event<> onComplete) {
  _isBallLaunched = true;
  _spawnRoutine = StartRoutine(Launch(std::move(onComplete)));
}

Routine PinballMinigameBalls::Launch(Event<> onComplete) {
  for (int left = _ballCount; left > 0; --left) {
    SpawnBall();
    for (float waited = 0; waited < spawnInterval; waited += _isPaused ? 0 : Time::delta()) {
      co_await NextFrame();
    }
  }
  onComplete();
}

void PinballMinigameBalls::SpawnBall() {
  const Ref<PinballBall> ball = _balls.emplace_back(ballSpawner->Spawn<PinballBall>());
  ball->object().SetParent(object());
  ball->object().localPosition(RandomItem(ballSpawnPoints));
  ball->speed = speed;
  ball->onBallHit = {this, [this] { onBallHit(); }};
  ball->ToggleSpeedIncrement(_complexity->index() > MinigameComplexity::Tricky);
  ball->Spawn();
  ball->PauseMovement(_isPaused);
  onBallSpawn();
}

void PinballMinigameBalls::DespawnBalls() {
  StopRoutine(_spawnRoutine);
  _balls.clear();
  ballSpawner->DespawnAll();
  _isBallLaunched = false;
}

void PinballMinigameBalls::PauseBalls(bool value) {
  _isPaused = value;
  for (const Ref<PinballBall>& ball : _balls) ball->PauseMovement(value);
}

// Lost balls are found by polling: an event raised by a disabled ball would also fire when the scene is
// unloaded.
void PinballMinigameBalls::OnFrame() {
  if (std::erase_if(_balls, [](const auto& ball) { return !ball->isActiveAndEnabled(); })) onBallDespawn();
}

}  // namespace Tandrel::Pinball
