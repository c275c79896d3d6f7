#include "minigames/runners-builders/rabbitrun/RabbitPresentation.h"

#include "engine/drawing/SkeletonAnimation.h"

namespace Tandrel::RabbitRun {

bool RabbitStateController::isGrounded() const {
  using enum MovementState;
  return currentState() == Grounded || currentState() == SlopeDown || currentState() == SlopeUp;
}

void RabbitStateController::SetGroundedState(float yMovement) {
  using enum MovementState;
  switch (currentState()) {
    case KnockBack: return;
    case FreeFall: return currentState(SlopeDown);
    case JumpUp: return currentState(SlopeUp);
    default:
      if (yMovement == 0) currentState(Grounded);
  }
}

void RabbitStateController::CheckIfFreeFallThenAssign() {
  if (currentState() != MovementState::SlopeDown) currentState(MovementState::FreeFall);
}

void RabbitStateController::CheckIfMovingUpThenAssign() {
  if (currentState() != MovementState::SlopeUp) currentState(MovementState::JumpUp);
}

void RabbitAnimationController::runAnimationSpeedFactor(float value) {
  Get<SkeletonAnimation>()->timeScale = value;
}

void RabbitAnimationController::OnChangeState(MovementState movement) {
  using enum MovementState;
  switch (movement) {
    case Grounded: return Play(runAnimations, true);
    case JumpCharged: return Play(jumpChargedAnimations, true);
    case JumpUp: return Play(jumpUpAnimations, false);
    case FreeFall: return Play(jumpDownAnimations, false);
    case SlopeDown: return Play(slideAnimations, true);
    case SlopeUp: return Play(climbAnimations, true);
    case KnockBack: return Play(knockBackAnimations, true);
    case Panting: return Play(pantingAnimations, true);
    case Land: return;
  }
}

void RabbitAnimationController::Play(const Animations& animations, bool loops) {
  Get<SkeletonAnimation>()->SetAnimation(RandomItem(animations), loops);
}

RabbitParticleController::RabbitParticleController() {
  ParticleStyle dust = ParticleStyles::dust;
  runParticle = Add<Particles>(dust);
  dust.count *= 2;
  climbParticle = Add<Particles>(dust);
  dust.colors = {0xB4E27A_rgb, 0x7CC65C_rgb};
  dust.speed *= 3;
  slideParticle = Add<Particles>(dust);
}

void RabbitParticleController::OnChangeState(MovementState movement) {
  using enum MovementState;
  switch (movement) {
    case Grounded: return PlayOnly(*runParticle);
    case SlopeDown: return PlayOnly(*slideParticle);
    case SlopeUp: return PlayOnly(*climbParticle);
    case JumpUp:
    case FreeFall:
    case KnockBack:
    case Panting: return DisableAllParticles();
    case JumpCharged:
    case Land: return;
  }
}

void RabbitParticleController::DisableAllParticles() {
  for (const Ref<Particles>& particles : {runParticle, climbParticle, slideParticle}) particles->Stop();
}

void RabbitParticleController::PlayOnly(Particles& particles) {
  DisableAllParticles();
  particles.Play();
}

void RabbitRunCharacterSFXManager::OnChangeState(MovementState movement) {
  using enum MovementState;
  StopRoutine(_stepSFXRoutine);
  switch (movement) {
    case Grounded: return StartSteps(runInterval);
    case JumpCharged: return StartSteps(jumpChargedInterval);
    case SlopeUp: return StartSteps(climbInterval);
    case JumpUp: return onJump();
    case SlopeDown: return onSlide();
    case KnockBack: return onKnockback();
    case Land: return onLand();
    case FreeFall:
    case Panting: return;
  }
}

Routine RabbitRunCharacterSFXManager::StepSFXRoutine(float interval) {
  for (;;) {
    while (moveSpeed <= 0) co_await NextFrame();
    co_await Seconds(interval / moveSpeed);
    onRun();
  }
}

}  // namespace Tandrel::RabbitRun
