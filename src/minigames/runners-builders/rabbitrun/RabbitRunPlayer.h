#pragma once

#include <optional>

#include "foundation/variables/GenericReference.h"
#include "minigame/ui/input/MinigamePlayer.h"
#include "minigames/runners-builders/platformer/PlatformerCharacterController.h"
#include "minigames/runners-builders/rabbitrun/PlayerJump.h"
#include "minigames/runners-builders/rabbitrun/RabbitPresentation.h"

namespace Engine {
class SkeletonAnimation;
}

namespace Tandrel::RabbitRun {

class Interactable;

// The layers that a rabbit stands on: what is solid, and what holds only from above.
constexpr const char *groundLayer = "Ground", *platformLayer = "Platform";

/// No wall holds a runner back. One that has run into the ground is lifted out of it.
class RabbitCharacterController : public Platformer::PlatformerCharacterController {
 public:
  RabbitCharacterController() { isStoppedByWalls = false; }
};

/// One rabbit, with its place between its feet. It runs to the right at the game's speed, jumps when it is
/// told to, and tells what it meets.
class RabbitRunPlayer : public Component {
 public:
  RabbitRunPlayer();

  struct PlayerMovement {
    float slopeUpSpeedFactor = .5f, slopeDownSpeedFactor = 2;
    float initialSpeed = 2.5f;  ///< At this speed the animations play as they are drawn.
    float accelerationTime = .1f;
  };
  struct PlayerKnockBack {
    float knockBackDistance = 1;  ///< The speed that is lost meanwhile.
    float knockBackTime = .4f;
  };
  /// Keeps the rabbit near a reference that advances with the game's speed, as the camera does.
  struct PlayerPositionClamping {
    float minPlayerXOffset = -2, maxPlayerXOffset = 10;
    float rubberbandSpeedFactor = .2f;  ///< The most that is added on the ground, as a share of the speed.
    float clampingSpeedChange = .2f;
  };

  FloatReference gameSpeed;
  PlayerMovement playerMovement;
  PlayerJump playerJump;
  PlayerKnockBack playerKnockBack;
  PlayerPositionClamping playerPositionClamping;
  const Ref<SkeletonAnimation> figure;
  const Ref<RabbitRunCharacterSFXManager> myCharacterSFXController = Attach<RabbitRunCharacterSFXManager>();

  Event<> onCarrotInteraction, onCarrotBundleInteraction, onObstacleInteraction, onObstacleJumpInteraction;

  MovementState GetState() const { return _rabbitStateController.currentState(); }
  float GetMoveSpeed() const { return _moveSpeed; }

  void ChargeJump();
  /// In the air it only drops the charge.
  void StartJump();
  void KnockBack();
  /// Throws a falling rabbit up until its feet are at that height of the world.
  void Toss(float height);
  /// Slows it to a stop; it jumps no more.
  void StartEndSequence();

 private:
  void OnFirstFrame() override { _referenceX = object().position().x; }
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;
  void OnInteractableCollision(Ref<Interactable> interactable);

  std::array<Ref<RabbitStateController::IListener>, 3> listeners() const;
  MovementState ChooseState() const;
  void HandleJump(float& targetVelocityX);
  float KeepPace(float targetVelocityX);
  virtual float NextVelocityX(float targetVelocityX);
  void Move(float targetVelocityX);
  Routine EndSequenceRoutine();
  bool isKnockedBack() const { return _knockBackTimeLeft > 0; }

  const Ref<RabbitCharacterController> _body = Attach<RabbitCharacterController>();
  const Ref<RabbitAnimationController> _animations;
  RabbitStateController _rabbitStateController;
  Vec2 _velocity;
  float _moveSpeed = 0, _velocityXSmoothing = 0, _knockBackTimeLeft = 0, _referenceX = 0;
  int _clampPositionIndex = 0;  // -1 behind the band around the reference, 1 ahead of it
  std::optional<float> _tossHeight;
  bool _isGameEnded = false, _isMovementDisabled = false;
};

/// A rabbit that runs on the spot, in a world that moves past it.
class RabbitRunARPlayer : public RabbitRunPlayer {
  float NextVelocityX(float) override { return 0; }
};

class RabbitRunPlayerData : public MinigamePlayerData {
 public:
  Ref<RabbitRunPlayer> playerInstance;
};

}  // namespace Tandrel::RabbitRun
