#pragma once

#include "minigames/runners-builders/platformer/JumpSettings.h"

namespace Tandrel::RabbitRun {

/// A rabbit's jump: the longer it is charged, the higher and longer it gets, and jumps in quick succession
/// get lower.
class PlayerJump {
 public:
  Ref<Platformer::JumpSettings> settings;

  bool isJumping = false;  ///< From the take-off until the landing has been handled.
  bool isJumpCharged() const { return _currentJumpChargeTime >= settings->jumpChargeTime; }
  float GetFactor() const { return _factor; }
  void SetFactor(float value) { _factor = value; }
  /// A negative acceleration, for the last jump's charge and the present factor.
  float gravity() const;

  void ChargeJump();
  /// Arms the jump for the next handling. A press in the air charges the next one and changes nothing of
  /// this.
  void StartJump();
  void ResetChargeJump();
  void ResetJumpVelocity() { _canApplyJumpVelocity = false; }

  /// Once a frame: rests, charges, lands and takes off.
  void JumpHandling(bool isGrounded, float& velocityY, float& targetVelocityX);

 private:
  void CoolDown();
  void TakeOff(float& velocityY);

  float _factor = 1, _factorCooldownTime = 0;
  float _currentJumpChargeTime = 0, _jumpChargeFactor = 1;
  bool _isJumpCharging = false, _canApplyJumpVelocity = false;
};

}  // namespace Tandrel::RabbitRun
