#include "minigames/runners-builders/letterquest/LetterQuestObstacles.h"

#include <array>

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/Moving.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/View.h"
#include "engine/input/Keyboard.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::LetterQuest {

void LetterQuestObstacle::CollisionEnter() { AudioChannel::Play(FindEffect("letterquest-bump")); }

// Only its middle hurts, so that a near miss is none.
LetterQuestCreature::LetterQuestCreature(const std::string& picture, float height)
    : LetterQuestCharacter({height / 2, height / 2}, {pathLayer}) {
  Attach<LetterQuestObstacle>();
  Attach<SortingGroup>(Layer::Field, 10);
  const Ref<SceneObject> figure = At({0, height * .42f}).Add("Figure");
  const Ref<Sprite> body = figure->Add<Sprite>(picture, height);
  body->object().localScale({-1, 1, 1});
  body->Attach<Moving>(Moving::Way{.turn = 4, .seconds = .25f});
  ShowOn(*figure);
}

LetterQuestMovingObstacle::LetterQuestMovingObstacle() : LetterQuestCreature("monkey", 1.7f) {
  playerMovement.moveSpeed = 9;
  stateLand = AssetOf<Platformer::PlatformerState>("LetterQuest monkey land");
  stateLand->particleEffects = LandingDust();
  stateIdle = AssetOf<Platformer::PlatformerState>("LetterQuest monkey idle");
}

void LetterQuestMovingObstacle::OnFrame() {
  if (Keyboard::Current().wentDown(Key::Space) && isGrounded()) StartJump(1);
  if (_startMovementCharge)
    _movementDistanceFactor = std::clamp(_movementDistanceFactor + Time::delta(), .1f, 1.f);
  LetterQuestCreature::OnFrame();
}

void LetterQuestMovingObstacle::StartJump(float factor) {
  if (isKnockedBack()) return;
  Jump({jumpSettings->maxHeight * factor * factor * factor, jumpSettings->apexTime * factor});
}

Routine LetterQuestMovingObstacle::MovingObstacleRoutine() {
  for (;;) {
    ChooseMovement();
    StartMovement();
    co_await Seconds(Random::Range(3.f, 4.f));
  }
}

void LetterQuestMovingObstacle::ChooseMovement() {
  constexpr std::array inView{0, 4, 5, 6, 7};
  const View view = View::Current();
  const Vec2 place = object().position().xy();
  const bool isSeen = view.area().Contains(place);
  _movementDirection = isSeen ? RandomItem(inView) : view.centre.x > place.x ? 0 : 4;
  _movementDistanceFactor = isSeen ? Random::Range(.35f, .75f) : 1;
}

void LetterQuestMovingObstacle::MovementCharge(int direction) {
  _startMovementCharge = true;
  _movementDirection = direction;
}

void LetterQuestMovingObstacle::StartMovement() {
  constexpr std::array shares{1.f, .25f, 0.f, -.25f, -1.f, -.25f, 0.f, .25f};
  if (_movementDirection > 4) StartJump(Random::Range(.75f, 1.2f));
  StopRoutine(_movementRoutine);
  _movementRoutine = StartRoutine(
      MovementRoutine(shares.at(_movementDirection) * std::exchange(_movementDistanceFactor, 0.f)));
  _startMovementCharge = false;
}

Routine LetterQuestMovingObstacle::MovementRoutine(float speedFactor) {
  playerMovement.SetSpeed(speedFactor);
  co_await Seconds(.5f);
  co_await Until([this] { return isGrounded(); });
  playerMovement.StopMovement();
}

LetterQuestSentryObstacle::LetterQuestSentryObstacle() : LetterQuestCreature("hedgehog", 1.3f) {
  playerMovement.moveSpeed = 1.2f;
}

void LetterQuestSentryObstacle::OnFrame() {
  const float offset = object().position().x - _initXPosition;
  if (std::abs(offset) >= patrolAreaWidth) _movementDirection = offset > 0 ? -1 : 1;
  playerMovement.SetSpeed(_movementDirection);
  LetterQuestCreature::OnFrame();
}

GroundObstacle::GroundObstacle(Vec2 size) {
  idleDuration = 2.5f;  // long enough for a child to aim and cross
  Attach<LetterQuestObstacle>();
  _collider = Attach<BoxCollider>(size, Vec2{0, size.y / 2});
  _collider->isTrigger = true;
}

void GroundObstacle::OnIdle() {
  StaticObstacleController::OnIdle();
  _collider->enabled(false);
}

void GroundObstacle::OnAttack() {
  StaticObstacleController::OnAttack();
  _collider->enabled(true);
}

FireObstacle::FireObstacle() : GroundObstacle({.5f, 1.3f}) {
  Attach<SortingGroup>(Layer::Field, 5);
  _fireWarningVFX = At({0, .5f}).Add<Particles>(ParticleStyle{.colors = {(0x6E6480_rgb).Alpha(.6f)},
                                                              .size = .25f,
                                                              .growth = 2,
                                                              .count = 7,
                                                              .seconds = .8f,
                                                              .life = .8f,
                                                              .speed = 2,
                                                              .spread = 40});
  _fireAttackVFX =
      At({0, .4f}).Add<Particles>(ParticleStyle{.colors = {0xFFC93C_rgb, 0xFF8A3C_rgb, 0xF2573C_rgb},
                                                .size = .7f,
                                                .growth = .3f,
                                                .count = 60,
                                                .isEndless = true,
                                                .life = .45f,
                                                .speed = 4.5f,
                                                .spread = 24});
  At({0, .25f}).Add<Sprite>("jungle-vent", .75f)->order = 1;
}

void FireObstacle::OnIdle() {
  GroundObstacle::OnIdle();
  _fireAttackVFX->Stop();
}

void FireObstacle::OnWarning() {
  GroundObstacle::OnWarning();
  _fireWarningVFX->Play();
}

void FireObstacle::OnAttack() {
  GroundObstacle::OnAttack();
  _fireAttackVFX->Play();
}

SpikeObstacle::SpikeObstacle() : GroundObstacle({.8f, .9f}) {
  _spike = Add("Spike");
  _spike->At({0, -.3f}).Add<Sprite>("jungle-thorns", 1.5f)->order = 3;  // behind the floor
}

void SpikeObstacle::OnIdle() {
  GroundObstacle::OnIdle();
  MoveSpike(0);
}

void SpikeObstacle::OnWarning() {
  GroundObstacle::OnWarning();
  Gestures::Bump(*_spike, warningDuration, .3f);
}

void SpikeObstacle::OnAttack() {
  GroundObstacle::OnAttack();
  MoveSpike(stabYOffset);
}

void SpikeObstacle::MoveSpike(float y) {
  const float from = _spike->localPosition().y;
  Animate({.seconds = stabDuration,
           .step = [=, this](float share) { _spike->localPosition({0, Blend(from, y, share)}); }});
}

}  // namespace Tandrel::LetterQuest
