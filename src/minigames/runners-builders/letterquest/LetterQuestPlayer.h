#pragma once

#include <optional>

#include "minigames/runners-builders/letterquest/LetterQuestCharacter.h"
#include "minigames/runners-builders/letterquest/LetterQuestTarget.h"

namespace Tandrel::LetterQuest {

/// What the hero touches.
enum class InteractableCollisionType { None, CorrectLetter, DecoyLetter, Obstacle };
using PlatformerInteractorController = Platformer::StateControllerOf<InteractableCollisionType>;

/// The frog. It hops where it is sent, and tells which letters it picks. A letter is picked when the frog
/// touches it after the child has aimed at it, so one that only lies in the way of a hop is no answer.
class LetterQuestPlayer : public LetterQuestCharacter {
 public:
  LetterQuestPlayer();

  Ref<Platformer::JumpSettings> jumpSettings;
  float invincibilityTime = 2;
  bool isAiming = false;
  float movementDistanceFactor = 0;  ///< What a seat shows as the charge of a hop; its scene sets it.

  /// The right letter also counts when the frog happens to land on it; `IsAimedAt` tells the two apart.
  Event<Ref<LetterQuestTarget>> onCorrectTargetSelected, onWrongTargetSelected;
  Event<> onObstacleHit;
  /// Tells each contact, and is back at `None` a frame later.
  PlatformerInteractorController interactorController;

  Vec2 middle() const { return object().position().xy() + Vec2{0, 1.08f}; }
  bool isInvincible() const { return _isInvincible || isTravelling(); }
  /// Whether it touches the right one.
  bool isTouchingALetter() const;

  /// Remembers where the child has pointed for the hop that follows.
  void AimAt(Vec2 place) { _aim = place; }
  void ForgetAim() { _aim.reset(); }
  bool IsAimedAt(const LetterQuestTarget& letter) const;

  /// Goes sideways towards the place, the faster the further off it is. It stops only on the ground.
  void Move(Vec2 position);
  /// Hops to that place by itself, after it has settled on the flower that it has picked. Nothing hurts it
  /// on the way.
  void TravelTo(float x);
  bool isTravelling() const { return _journey && _journey->isRunning(); }
  /// `factor` is the share of the highest jump.
  void StartJump(float factor);
  void StartKnockback(Vec3 interactablePosition);

 private:
  void OnEnabled() override;
  void OnFrame() override;
  State NextState() const override;
  void OnInteractableCollisionEnter(Ref<Platformer::IPlatformerInteractable> interactable);
  void OnInteractableCollisionStay(Ref<Platformer::IPlatformerInteractable> interactable);
  void Follow(Routine movement);
  Routine MovementRoutine(float distance);
  Routine Settle(Vec2 stand);
  Routine Travel(float x);
  void SteerTo(float x);
  bool HasLandedAt(float x) const;

  State _stateAim;
  std::optional<Vec2> _aim;
  Ref<LetterQuestTarget> _touchedLetter;
  RoutineHandle _movementRoutine, _journey;
  bool _isInvincible = false;
};

}  // namespace Tandrel::LetterQuest
