#pragma once

#include "engine/drawing/Particles.h"
#include "minigames/runners-builders/platformer/StateControllerOf.h"

namespace Tandrel::RabbitRun {

enum class MovementState {
  Grounded,
  JumpCharged,
  JumpUp,
  FreeFall,
  SlopeDown,
  SlopeUp,
  KnockBack,
  Land,
  Panting
};

/// What a rabbit is doing. It begins on the ground, of which no listener is told.
class RabbitStateController : public Platformer::StateControllerOf<MovementState> {
 public:
  bool isGrounded() const;
  void SetGroundedState(float yMovement);
  void CheckIfFreeFallThenAssign();
  void CheckIfMovingUpThenAssign();
};

/// Plays an animation for each state on the figure beside it.
class RabbitAnimationController : public Component, public RabbitStateController::IListener {
 public:
  using Animations = std::vector<std::string>;
  Animations runAnimations{"run"}, jumpChargedAnimations{"crouch"}, jumpUpAnimations{"leap"},
      jumpDownAnimations{"fall"}, slideAnimations{"slide"}, climbAnimations{"climb"},
      knockBackAnimations{"bump"}, pantingAnimations{"pant"};

  /// Scales every animation.
  void runAnimationSpeedFactor(float value);
  void OnChangeState(MovementState movement) override;

 private:
  void OnCreate() override { OnChangeState(MovementState::Grounded); }
  void Play(const Animations& animations, bool loops);
};

/// Raises dust behind a rabbit's feet.
class RabbitParticleController : public Component, public RabbitStateController::IListener {
 public:
  RabbitParticleController();

  Ref<Particles> runParticle, climbParticle, slideParticle;

  void OnChangeState(MovementState movement) override;
  void DisableAllParticles();

 private:
  void PlayOnly(Particles& particles);
};

/// Tells when a rabbit makes a sound; `RabbitRunAudioController` plays it.
class RabbitRunCharacterSFXManager : public Component, public RabbitStateController::IListener {
 public:
  /// The way from one step to the next, so steps come faster the faster the rabbit is.
  float runInterval = 1, climbInterval = 1, jumpChargedInterval = 1;
  float moveSpeed = 0;

  Event<> onJump, onLand, onSlide, onKnockback, onRun;

  void OnChangeState(MovementState movement) override;

 private:
  void OnEnabled() override { OnChangeState(MovementState::Grounded); }
  void StartSteps(float interval) { _stepSFXRoutine = StartRoutine(StepSFXRoutine(interval)); }
  Routine StepSFXRoutine(float interval);

  RoutineHandle _stepSFXRoutine;
};

}  // namespace Tandrel::RabbitRun
