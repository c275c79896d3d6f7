#pragma once

#include "engine/physics/Collider.h"
#include "minigames/runners-builders/platformer/JumpSettings.h"
#include "minigames/runners-builders/platformer/PlatformerCharacterController.h"
#include "minigames/runners-builders/platformer/PlatformerState.h"

namespace Tandrel::LetterQuest {

/// The hero's floor and walls, the stands that hold it from above, and a floor without walls for creatures.
inline const std::string groundLayer = "Ground", standLayer = "Platform", pathLayer = "Path";
constexpr float groundY = -3.3f;

/// What a landing stirs up.
ParticleStyle LandingDust();

struct PlayerMovement {
  float moveSpeed = 2.5f, accelerationTime = .1f;
  Vec2 velocity;

  /// `factor` is the share of `moveSpeed`; a negative one goes left.
  void SetSpeed(float factor) { _speed = moveSpeed * factor; }
  void StopMovement() { _speed = 0; }
  /// Updates the velocity, and answers the way that is gone in that time.
  Vec2 Advance(float gravity, float seconds);

 private:
  float _speed = 0, _velocityXSmoothing = 0;
};

/// The arc of a jump: it rises to `height` in `apexTime` seconds.
struct PlayerJump {
  float height = 2.7f, apexTime = .5f;

  float gravity() const { return -2 * height / (apexTime * apexTime); }
  float upwardVelocity() const { return 2 * height / apexTime; }
};

/// What the hero and the creatures share: they run, jump and fall through the level, and show and sound the
/// state that this puts them in. The object stands between the character's feet.
class LetterQuestCharacter : public Component {
 public:
  using State = Ref<Platformer::PlatformerState>;

  /// A state that is left empty isn't shown.
  State stateIdle, stateRun, stateJump, stateFall, stateLand, stateKnockBack;
  PlayerMovement playerMovement;
  float knockBackTime = .4f;

  State GetState() const { return _stateController.currentState(); }
  Platformer::PlatformerCharacterController& GetCharacterController() const { return *_characterController; }
  bool isGrounded() const { return _characterController->collisions.below; }
  bool isKnockedBack() const { return _knockBackRoutine && _knockBackRoutine->isRunning(); }
  void Face(float directionX);

 protected:
  LetterQuestCharacter(Vec2 size, std::vector<std::string> layers);

  void OnFrame() override;
  /// Shows the states on this object, which is drawn facing right.
  void ShowOn(SceneObject& figure);
  void Jump(PlayerJump jump);
  void StartKnockBackTimer();
  virtual State NextState() const;

  float weakestGravity = 0;  ///< No fall is slower, however small the jump before it was.

 private:
  PlayerJump _jump;
  bool _isJumping = false;
  RoutineHandle _knockBackRoutine;
  Platformer::PlatformerStateController _stateController;
  Ref<Platformer::PlatformerCharacterController> _characterController;
  Ref<Platformer::PlatformerAnimationController> _animationController;
};

}  // namespace Tandrel::LetterQuest
