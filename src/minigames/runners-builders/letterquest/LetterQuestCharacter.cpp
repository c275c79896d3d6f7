#include "minigames/runners-builders/letterquest/LetterQuestCharacter.h"

#include "engine/core/SmoothDamp.h"
#include "engine/core/Time.h"

namespace Tandrel::LetterQuest {

static constexpr float slowestRun = .1f;

ParticleStyle LandingDust() {
  return {.colors = {0xC3EA7C_rgb, 0xFFF3B0_rgb},
          .size = .16f,
          .count = 9,
          .life = .45f,
          .spread = 150,
          .gravity = 5};
}

// The way is that of the mean velocity, so a jump has the same arc at every frame rate.
Vec2 PlayerMovement::Advance(float gravity, float seconds) {
  const Vec2 before = velocity;
  velocity.x = SmoothDamp(velocity.x, _speed, _velocityXSmoothing, accelerationTime, seconds);
  velocity.y += gravity * seconds;
  return (before + velocity) * (seconds / 2);
}

LetterQuestCharacter::LetterQuestCharacter(Vec2 size, std::vector<std::string> layers) {
  object().layer = LayerNamed("Character");
  Attach<BoxCollider>(size, Vec2{0, size.y / 2})->isTrigger = true;
  Attach<Platformer::LayerSwitcher>(std::move(layers));
  _characterController = Attach<Platformer::PlatformerCharacterController>();
}

void LetterQuestCharacter::ShowOn(SceneObject& figure) {
  _animationController = figure.Attach<Platformer::PlatformerAnimationController>();
  _stateController.Subscribe(_animationController);
  _stateController.Subscribe(Attach<Platformer::PlatformerSFXController>());
  _stateController.Subscribe(Attach<Platformer::PlatformerVFXController>());
}

void LetterQuestCharacter::OnFrame() {
  if (Time::delta() == 0) return;
  Vec2& velocity = playerMovement.velocity;
  const float gravity = velocity.y > 0 ? _jump.gravity() : std::min(_jump.gravity(), weakestGravity);
  _characterController->Move(playerMovement.Advance(gravity, Time::delta()));
  if (isGrounded() || _characterController->collisions.above) velocity.y = 0;

  if (!isKnockedBack() && std::abs(velocity.x) > slowestRun) Face(velocity.x);
  if (const State state = NextState()) _stateController.currentState(state);
  if (isGrounded()) _isJumping = false;
}

LetterQuestCharacter::State LetterQuestCharacter::NextState() const {
  if (isKnockedBack()) return stateKnockBack;
  if (!isGrounded()) return playerMovement.velocity.y > 0 ? stateJump : stateFall;
  if (_isJumping) return stateLand;
  return std::abs(playerMovement.velocity.x) > slowestRun ? stateRun : stateIdle;
}

void LetterQuestCharacter::Face(float directionX) {
  using Direction = Platformer::PlatformerCharacterDirection;
  _animationController->SetDirection(directionX < 0 ? Direction::Left : Direction::Right);
}

void LetterQuestCharacter::Jump(PlayerJump jump) {
  _jump = jump;
  _isJumping = true;
  playerMovement.velocity.y = jump.upwardVelocity();
}

void LetterQuestCharacter::StartKnockBackTimer() {
  StopRoutine(_knockBackRoutine);
  _knockBackRoutine = After(Seconds(knockBackTime), [] {});
}

}  // namespace Tandrel::LetterQuest
