#include "minigames/runners-builders/rabbitrun/RabbitRunPlayer.h"

#include "engine/core/SmoothDamp.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/physics/Collider.h"
#include "minigames/runners-builders/rabbitrun/Interactables.h"

namespace Tandrel::RabbitRun {

RabbitRunPlayer::RabbitRunPlayer()
    : figure(At({0, 1.44f}).Add<SkeletonAnimation>("rabbit", 3)),
      _animations(figure->Attach<RabbitAnimationController>()) {
  Attach<BoxCollider>(Vec2{.8f, 2.2f}, Vec2{0, 1.1f})->isTrigger = true;
  Attach<Platformer::LayerSwitcher>(std::vector<std::string>{groundLayer, platformLayer});
  Attach<Interactor>()->onInteractableCollision += {this, &RabbitRunPlayer::OnInteractableCollision};
  At({-.4f, .1f}).Add<RabbitParticleController>();
}

std::array<Ref<RabbitStateController::IListener>, 3> RabbitRunPlayer::listeners() const {
  return {_animations, myCharacterSFXController, GetBelow<RabbitParticleController>()};
}

void RabbitRunPlayer::OnEnabled() {
  for (const auto& listener : listeners()) _rabbitStateController.Subscribe(listener);
}

void RabbitRunPlayer::OnDisabled() {
  for (const auto& listener : listeners()) _rabbitStateController.UnSubscribe(listener);
}

void RabbitRunPlayer::ChargeJump() {
  if (!_isGameEnded) playerJump.ChargeJump();
}

void RabbitRunPlayer::StartJump() {
  if (!_isGameEnded && _body->collisions.below) playerJump.StartJump();
  playerJump.ResetChargeJump();
}

void RabbitRunPlayer::KnockBack() { _knockBackTimeLeft = playerKnockBack.knockBackTime; }

void RabbitRunPlayer::Toss(float height) {
  if (_velocity.y < 0) _tossHeight = height;
}

void RabbitRunPlayer::StartEndSequence() {
  _isGameEnded = true;
  playerJump.ResetChargeJump();
  StartRoutine(EndSequenceRoutine());
}

Routine RabbitRunPlayer::EndSequenceRoutine() {
  constexpr float keptPerSecond = .22f, slowest = .1f;
  while (_moveSpeed >= slowest) {
    co_await NextFrame();
    _moveSpeed *= std::pow(keptPerSecond, Time::delta());
  }
  _moveSpeed = 0;
  _isMovementDisabled = true;
}

void RabbitRunPlayer::OnInteractableCollision(Ref<Interactable> interactable) {
  if (interactable->Get<Carrot>()) {
    onCarrotInteraction();
  } else if (interactable->Get<CarrotBundle>()) {
    onCarrotBundleInteraction();
  } else if (interactable->Get<Obstacle>()) {
    KnockBack();
    onObstacleInteraction();
  } else if (interactable->Get<ObstacleJump>() && playerJump.isJumping) {
    onObstacleJumpInteraction();
  }
}

void RabbitRunPlayer::OnFrame() {
  if (Time::delta() == 0) return;
  if (!_isGameEnded) _moveSpeed = gameSpeed;
  if (_body->collisions.above || _body->collisions.below) _velocity.y = 0;
  _rabbitStateController.currentState(ChooseState());

  float targetVelocityX = _moveSpeed;
  HandleJump(targetVelocityX);
  Move(_isMovementDisabled ? targetVelocityX : KeepPace(targetVelocityX));

  _referenceX += _moveSpeed * Time::delta();
  _knockBackTimeLeft = std::max(0.f, _knockBackTimeLeft - Time::delta());
  _animations->runAnimationSpeedFactor(_isMovementDisabled ? 1 : _moveSpeed / playerMovement.initialSpeed);
  myCharacterSFXController->moveSpeed = _moveSpeed;
}

MovementState RabbitRunPlayer::ChooseState() const {
  using State = MovementState;
  const Platformer::CollisionInfo& met = _body->collisions;
  if (_isMovementDisabled) return State::Panting;
  if (isKnockedBack()) return State::KnockBack;
  if (met.climbingSlope) return State::SlopeUp;
  if (met.descendingSlope) return State::SlopeDown;
  if (!met.below) return _velocity.y > 0 ? State::JumpUp : State::FreeFall;
  if (playerJump.isJumping) return State::Land;
  return playerJump.isJumpCharged() ? State::JumpCharged : State::Grounded;
}

void RabbitRunPlayer::HandleJump(float& targetVelocityX) {
  if (isKnockedBack()) {
    playerJump.ResetJumpVelocity();
    playerJump.ResetChargeJump();
  } else {
    playerJump.JumpHandling(_body->collisions.below, _velocity.y, targetVelocityX);
  }
  if (const auto height = std::exchange(_tossHeight, {})) {
    _velocity.y = std::sqrt(-2 * playerJump.gravity() * std::max(0.f, *height - object().position().y));
    playerJump.isJumping = true;
  }
}

float RabbitRunPlayer::KeepPace(float target) {
  const Platformer::CollisionInfo& met = _body->collisions;
  if (isKnockedBack()) target -= playerKnockBack.knockBackDistance;
  if (met.climbingSlope && _clampPositionIndex >= 0) target *= playerMovement.slopeUpSpeedFactor;
  if (met.descendingSlope && _clampPositionIndex <= 0) target *= playerMovement.slopeDownSpeedFactor;

  const PlayerPositionClamping& band = playerPositionClamping;
  const float lead = object().position().x - _referenceX;
  _clampPositionIndex = (lead > band.maxPlayerXOffset) - (lead < band.minPlayerXOffset);
  if (_clampPositionIndex != 0) target = _moveSpeed - _clampPositionIndex * band.clampingSpeedChange;
  if (!met.below) return target;

  // The pull fades near the reference, or the rabbit would tremble around it.
  constexpr float pullPerUnit = 2.5f;
  const float mostPull = band.rubberbandSpeedFactor * _moveSpeed;
  return target - std::clamp(lead * pullPerUnit, -mostPull, mostPull);
}

float RabbitRunPlayer::NextVelocityX(float targetVelocityX) {
  return SmoothDamp(_velocity.x, targetVelocityX, _velocityXSmoothing, playerMovement.accelerationTime);
}

// The mean of the speeds before and after the frame makes a jump as high at any frame rate.
void RabbitRunPlayer::Move(float targetVelocityX) {
  const Vec2 next{NextVelocityX(targetVelocityX), _velocity.y + playerJump.gravity() * Time::delta()};
  _body->Move((std::exchange(_velocity, next) + next) / 2 * Time::delta());
}

}  // namespace Tandrel::RabbitRun
