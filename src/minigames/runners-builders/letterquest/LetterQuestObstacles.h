#pragma once

#include "minigames/runners-builders/letterquest/LetterQuestCharacter.h"
#include "minigames/runners-builders/platformer/PlatformerInteractor.h"
#include "minigames/runners-builders/platformer/StaticObstacleController.h"

namespace Tandrel::LetterQuest {

/// Makes the collider beside it knock the hero back.
class LetterQuestObstacle : public Component, public Platformer::IPlatformerInteractable {
 public:
  void CollisionEnter() override;
  Vec3 GetPosition() const override { return object().position(); }
};

/// An animal that is in the hero's way. It walks a path that no barrier closes.
class LetterQuestCreature : public LetterQuestCharacter {
 protected:
  /// The picture faces left.
  LetterQuestCreature(const std::string& picture, float height);
};

/// The monkey: it hops about at random while it is seen, and else hurries after the camera. A scene can also
/// steer it.
class LetterQuestMovingObstacle : public LetterQuestCreature {
 public:
  LetterQuestMovingObstacle();

  Ref<Platformer::JumpSettings> jumpSettings;

  /// `factor` scales the time to the jump's top, and its cube the height. It doesn't jump while knocked back.
  void StartJump(float factor);
  void KnockBack() { StartKnockBackTimer(); }
  /// Charges a move until `StartMovement`: the longer, the faster. The directions are numbered from 0, right,
  /// to 4, left; 5, 6 and 7 are hops to the left, up and to the right.
  void MovementCharge(int direction);
  void StartMovement();

 private:
  void OnEnabled() override { StartRoutine(MovingObstacleRoutine()); }
  void OnFrame() override;
  Routine MovingObstacleRoutine();
  Routine MovementRoutine(float speedFactor);
  void ChooseMovement();

  float _movementDistanceFactor = 0;
  bool _startMovementCharge = false;
  int _movementDirection = 0;
  RoutineHandle _movementRoutine;
};

/// The hedgehog: it paces to and fro around the place where it starts.
class LetterQuestSentryObstacle : public LetterQuestCreature {
 public:
  LetterQuestSentryObstacle();

  float patrolAreaWidth = 1;  ///< To each side.

 private:
  void OnFirstFrame() override { _initXPosition = object().position().x; }
  void OnFrame() override;

  float _initXPosition = 0, _movementDirection = 1;
};

/// A hazard in the ground that hurts during its attack only.
class GroundObstacle : public Platformer::StaticObstacleController {
 protected:
  explicit GroundObstacle(Vec2 size);
  void OnIdle() override;
  void OnAttack() override;

 private:
  void OnEnabled() override { StartObstacleRoutine(); }
  void OnDisabled() override { StopObstacleRoutine(); }

  Ref<Collider> _collider;
};

/// A vent that smokes, and then spits fire.
class FireObstacle : public GroundObstacle {
 public:
  FireObstacle();

 private:
  void OnIdle() override;
  void OnWarning() override;
  void OnAttack() override;

  Ref<Particles> _fireWarningVFX, _fireAttackVFX;
};

/// Thorns that tremble, and then shoot up.
class SpikeObstacle : public GroundObstacle {
 public:
  SpikeObstacle();

  float stabYOffset = .8f, stabDuration = .25f;

 private:
  void OnIdle() override;
  void OnWarning() override;
  void OnAttack() override;
  void MoveSpike(float y);

  Ref<SceneObject> _spike;
};

}  // namespace Tandrel::LetterQuest
