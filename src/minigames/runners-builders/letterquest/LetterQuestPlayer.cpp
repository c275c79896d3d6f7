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

LetterQuestCharacter::State LetterQuestPlayer::NextState() const {
  return isAiming && isGrounded() && !isKnockedBack() ? _stateAim : LetterQuestCharacter::NextState();
}

bool LetterQuestPlayer::IsAimedAt(const LetterQuestTarget& letter) const {
  constexpr Vec2 leeway{3.1f, 4};  // up to the neighbouring stands, and down to the letter's own
  return _aim && Rect::Around(letter.GetPosition().xy(), leeway).Contains(*_aim);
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
  const float x = stand.x, climb = stand.y - object().position().y;
  if (climb > .05f) StartJump((climb + .5f) / jumpSettings->maxHeight);
  do {
    playerMovement.SetSpeed(std::clamp((x - object().position().x) / 2, -1.f, 1.f));
    co_await NextFrame();
  } while (!isGrounded() || std::abs(x - object().position().x) > .3f);
  playerMovement.StopMovement();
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
  if (_isInvincible) return;
  StartKnockback(interactable->GetPosition());
  if (dynamic_cast<LetterQuestObstacle*>(interactable.Get())) onObstacleHit();
}

void LetterQuestPlayer::OnInteractableCollisionStay(Ref<IPlatformerInteractable> interactable) {
  auto* letter = dynamic_cast<LetterQuestTarget*>(interactable.Get());
  if (!letter) return;
  if (letter->isRightTarget) _touchedLetter = letter;
  const bool isPicked = IsAimedAt(*letter);
  const bool hasStopped = isGrounded() && std::abs(playerMovement.velocity.x) < 1;
  if (!isPicked && !hasStopped) return;
  if (letter->isRightTarget) {
    Follow(Settle(letter->GetPosition().xy() - Vec2{0, LetterQuestTarget::heightAboveStand}));
    onCorrectTargetSelected(letter);
  } else if (!_isInvincible) {
    StartKnockback(letter->GetPosition());
    letter->ShakeNo();
    if (isPicked) onWrongTargetSelected(letter);
  }
}

}  // namespace Tandrel::LetterQuest
