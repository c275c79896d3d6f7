#include "minigames/runners-builders/rabbitrun/Interactables.h"

#include "engine/core/Random.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Tandrel::RabbitRun {

void Interactable::Interact() { Get<Collider>()->enabled(false); }
void Interactable::Initialize() { Get<Collider>()->enabled(true); }

CarrotJuice::CarrotJuice() {
  const auto scaling = [this](EaseType ease, bool isFromNothing) -> JuiceFlow {
    return {.duration = .22f,
            .targets = {look},
            .actions = {{.actionType = JuiceAction::ScaleUniform, .easing = ease, .isFrom = isFromNothing}}};
  };
  _onSpawn.flows = {scaling(EaseType::EaseOutBack, true)};
  _onCollect.flows = {scaling(EaseType::EaseInBack, false)};
}

void CarrotJuice::Spawn() {
  look->localScale(1);
  _onSpawn.Play(false);
  Animate({.seconds = .7f,
           .ease = EaseType::EaseInOutSine,
           .step = [this](float share) { look->localPosition({0, .14f * share}); },
           .delay = Random::Range(0.f, .7f),
           .repeats = -1,
           .pingPong = true});
}

void Item::Interact() {
  Interactable::Interact();
  myCarrotJuice->Collect();
}

void Item::Initialize() {
  Interactable::Initialize();
  myCarrotJuice->Spawn();
}

void Obstacle::Interact() {
  Interactable::Interact();
  jumpCollider->enabled(false);
  platformCollider->enabled(false);
  mySkeleton->SetAnimation(hitAnimation);
}

void Obstacle::Initialize() {
  Interactable::Initialize();
  jumpCollider->enabled(true);
  platformCollider->enabled(true);
  mySkeleton->SetAnimation(idleAnimation, true);
}

void Interactor::OnTriggerStay(Collider& other) {
  const Ref<Interactable> interactable = other.Get<Interactable>();
  if (!interactable) return;
  if (Physics::LineCast(object().position().xy(), other.object().position().xy(), blockerLayerMask)) return;
  onInteractableCollision(interactable);
  interactable->Interact();
}

void Interactor::OnTriggerExit(Collider& other) {
  if (const Ref<Interactable> interactable = other.Get<Interactable>())
    onInteractableCollisionExit(interactable);
}

}  // namespace Tandrel::RabbitRun
