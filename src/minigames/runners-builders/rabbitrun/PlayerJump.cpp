#include "minigames/runners-builders/rabbitrun/PlayerJump.h"

#include "engine/core/Math.h"
#include "engine/core/Time.h"

namespace Tandrel::RabbitRun {

float PlayerJump::gravity() const {
  const float height = Blend(settings->minHeight, settings->maxHeight, _jumpChargeFactor);
  return -2 * height * _factor / (settings->apexTime * settings->apexTime * _jumpChargeFactor);
}

void PlayerJump::ChargeJump() {
  _isJumpCharging = true;
  _currentJumpChargeTime = 0;
}

void PlayerJump::StartJump() {
  constexpr float leastCharge = .5f;  // so that a tap is a hop, however short
  _jumpChargeFactor = std::max(_currentJumpChargeTime / settings->jumpChargeTime, leastCharge);
  _canApplyJumpVelocity = true;
}

void PlayerJump::ResetChargeJump() {
  _isJumpCharging = false;
  _currentJumpChargeTime = 0;
}

void PlayerJump::JumpHandling(bool isGrounded, float& velocityY, float& targetVelocityX) {
  if (_factorCooldownTime > 0) CoolDown();
  if (_isJumpCharging)
    _currentJumpChargeTime = std::min(_currentJumpChargeTime + Time::delta(), settings->jumpChargeTime);
  if (isJumping && isGrounded) {
    _factor = std::clamp(_factor - settings->factorDecreasePerJump, settings->factorMin, settings->factorMax);
    isJumping = false;
  }
  if (std::exchange(_canApplyJumpVelocity, false)) TakeOff(velocityY);
  if (isJumping) targetVelocityX += settings->forwardDistance;
}

void PlayerJump::CoolDown() {
  _factorCooldownTime = std::max(0.f, _factorCooldownTime - Time::delta());
  if (_factorCooldownTime == 0) _factor = settings->factorMax;
}

void PlayerJump::TakeOff(float& velocityY) {
  velocityY = -gravity() * settings->apexTime * _jumpChargeFactor;
  _factorCooldownTime = std::min(_factorCooldownTime + settings->factorCooldownTimeAddedPerJump,
                                 settings->factorCooldownTimeMax);
  isJumping = true;
}

}  // namespace Tandrel::RabbitRun
