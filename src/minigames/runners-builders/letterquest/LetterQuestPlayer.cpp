#include "minigames/runners-builders/letterquest/LetterQuestPlayer.h"

#include "engine/drawing/SkeletonAnimation.h"
#include "minigames/runners-builders/letterquest/LetterQuestObstacles.h"

namespace Tandrel::LetterQuest {

using Platformer::IPlatformerInteractable;
using Platformer::PlatformerState;

static Ref<PlatformerState> FrogState(const std::string& animation, bool loops,
                                      const char* effect = nullptr) {
  const Ref<PlatformerState> state = AssetOf<PlatformerState>("LetterQuest frog " + animation);
  state->animations = {animation};
  state->isAnimationLooping = loops;
  if (effect) state->audioEvent = FindEffect(effect);
  return state;
}

LetterQuestPlayer::LetterQuestPlayer() : LetterQuestCharacter({1.2f, 1.7f}, {groundLayer, standLayer}) {
  Attach<Platformer::PlatformerInteractor>();
  Attach<SortingGroup>(Layer::Field, 20);
  ShowOn(At({0, 1.08f}).Add<SkeletonAnimation>("frog", 2.35f)->object());
  stateIdle = FrogState("idle", true);
  stateRun = FrogState("run", true);
  stateJump = FrogState("jump", false, "letterquest-jump");
  stateFall = FrogState("fall", false);
  stateKnockBack = FrogState("bump", false);
  _stateAim = FrogState("aim", true, "letterquest-tongue");
  stateLand = AssetOf<PlatformerState>("LetterQuest frog land");
  stateLand->audioEvent = FindEffect("letterquest-land");
  stateLand->particleEffects = LandingDust();
}

void LetterQuestPlayer::OnEnabled() {
  weakestGravity = PlayerJump{jumpSettings->maxHeight, jumpSettings->apexTime}.gravity();
  const Ref<Platformer::PlatformerInteractor> interactor = Get<Platformer::PlatformerInteractor>();
  Listen(interactor->onInteractableCollisionEnter, &LetterQuestPlayer::OnInteractableCollisionEnter);
  Listen(interactor->onInteractableCollisionStay, &LetterQuestPlayer::OnInteractableCollisionStay);
}

void LetterQuestPlayer::OnFrame() {
  LetterQuestCharacter::OnFrame();
  interactorController.currentState(InteractableCollisionType::None);
}

LetterQuestCharacter::State LetterQuestPlayer::NextState() const {
  return isAiming && isGrounded() && !isKnockedBack() ? _stateAim : LetterQuestCharacter::NextState();
}

bool LetterQuestPlayer::IsAimedAt(const LetterQuestTarget& letter) const {
  constexpr float reach = 1.5f;  // the tongue's tip then touches the flower
  return _aim && Length(letter.GetPosition().xy() - *_aim) <= reach;
}

bool LetterQuestPlayer::isTouchingALetter() const {
  return _touchedLetter && _touchedLetter->isActiveAndEnabled() &&
         _touchedLetter->Get<Collider>()->bounds().Overlaps(Get<Collider>()->bounds());
}

void LetterQuestPlayer::Move(Vec2 position) { Follow(MovementRoutine(position.x - object().position().x)); }

void LetterQuestPlayer::Follow(Routine movement) {
  StopRoutine(_movementRoutine);
  _movementRoutine = StartRoutine(std::move(movement));
}

Routine LetterQuestPlayer::MovementRoutine(float distance) {
  constexpr float distanceForFullSpeed = 5;
  const float goal = object().position().x + distance;
  const Platformer::CollisionInfo& met = GetCharacterController().collisions;
  playerMovement.SetSpeed(std::clamp(distance / distanceForFullSpeed, -1.f, 1.f));
  co_await NextFrame();
  co_await Until([&] {
    const bool hasArrived = (object().position().x - goal) * distance >= 0;
    return (hasArrived && met.below) || (distance < 0 ? met.left : met.right);
  });
  playerMovement.StopMovement();
}

// The frog holds on to the flower that it has picked, instead of flying past its stand or falling short.
Routine LetterQuestPlayer::Settle(Vec2 stand) {
  const float climb = stand.y - object().position().y;
  if (climb > .05f) StartJump((climb + .5f) / jumpSettings->maxHeight);
  do {
    SteerTo(stand.x);
    co_await NextFrame();
  } while (!HasLandedAt(stand.x));
  playerMovement.StopMovement();
}

void LetterQuestPlayer::TravelTo(float x) {
  if (!isTravelling()) _journey = StartRoutine(Travel(x));
}

Routine LetterQuestPlayer::Travel(float x) {
  co_await While([this] { return _movementRoutine && _movementRoutine->isRunning(); });
  while (!HasLandedAt(x)) {
    if (isGrounded()) StartJump(.2f);
    SteerTo(x);
    co_await NextFrame();
  }
  playerMovement.StopMovement();
  co_await Until([this] { return std::abs(playerMovement.velocity.x) < .1f; });
  Face(1);  // to the next letters
}

void LetterQuestPlayer::SteerTo(float x) {
  playerMovement.SetSpeed(std::clamp((x - object().position().x) / 2, -1.f, 1.f));
}

bool LetterQuestPlayer::HasLandedAt(float x) const {
  return isGrounded() && std::abs(x - object().position().x) <= .3f;
}

void LetterQuestPlayer::StartJump(float factor) {
  const float timeFactor = std::clamp(factor, jumpSettings->factorMin, jumpSettings->factorMax);
  Jump({jumpSettings->maxHeight * factor, jumpSettings->apexTime * timeFactor});
}

void LetterQuestPlayer::StartKnockback(Vec3 interactablePosition) {
  constexpr float distance = 2, secondsToTheGround = .9f;
  if (std::exchange(_isInvincible, true)) return;
  After(invincibilityTime, [this] { _isInvincible = false; });
  ForgetAim();
  playerMovement.velocity = {};
  StartJump(.2f);
  GetCharacterController().PlatformDrop(secondsToTheGround);  // so that it lands at no other letter
  Follow(MovementRoutine(object().position().x < interactablePosition.x ? -distance : distance));
  StartKnockBackTimer();
}

void LetterQuestPlayer::OnInteractableCollisionEnter(Ref<IPlatformerInteractable> interactable) {
  if (dynamic_cast<LetterQuestTarget*>(interactable.Get())) return OnInteractableCollisionStay(interactable);
  if (isInvincible()) return;
  StartKnockback(interactable->GetPosition());
  const bool isObstacle = bool(dynamic_cast<LetterQuestObstacle*>(interactable.Get()));
  interactorController.currentState(isObstacle ? InteractableCollisionType::Obstacle
                                               : InteractableCollisionType::DecoyLetter);
  if (isObstacle) onObstacleHit();
}

void LetterQuestPlayer::OnInteractableCollisionStay(Ref<IPlatformerInteractable> interactable) {
  auto* letter = dynamic_cast<LetterQuestTarget*>(interactable.Get());
  if (!letter) return;
  if (letter->isRightTarget) _touchedLetter = letter;
  const bool isPicked = IsAimedAt(*letter);
  const bool hasStopped = isGrounded() && std::abs(playerMovement.velocity.x) < 1;
  if (!isPicked && !hasStopped) return;
  if (letter->isRightTarget) {
    interactorController.currentState(InteractableCollisionType::CorrectLetter);
    Follow(Settle(letter->GetPosition().xy() - Vec2{0, LetterQuestTarget::heightAboveStand}));
    onCorrectTargetSelected(letter);
  } else if (!isInvincible()) {
    interactorController.currentState(InteractableCollisionType::DecoyLetter);
    StartKnockback(letter->GetPosition());
    letter->ShakeNo();
    if (isPicked) onWrongTargetSelected(letter);
  }
}

}  // namespace Tandrel::LetterQuest
