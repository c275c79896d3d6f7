#include "minigames/runners-builders/platformer/PlatformerInteractor.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Tandrel::Platformer {

static void TellContact(PlatformerInteractor::Contact& contact, const Collider& other,
                        void (IPlatformerInteractable::*react)()) {
  const Ref<IPlatformerInteractable> interactable = other.Get<IPlatformerInteractable>();
  if (!interactable || contact.isEmpty()) return;
  contact(interactable);
  (*interactable.*react)();
}

void PlatformerInteractor::OnTriggerEnter(Collider& other) {
  TellContact(onInteractableCollisionEnter, other, &IPlatformerInteractable::CollisionEnter);
}

void PlatformerInteractor::OnTriggerStay(Collider& other) {
  if (Physics::LineCast(object().position().xy(), other.object().position().xy(), blockerLayerMask)) return;
  TellContact(onInteractableCollisionStay, other, &IPlatformerInteractable::CollisionStay);
}

void PlatformerInteractor::OnTriggerExit(Collider& other) {
  TellContact(onInteractableCollisionExit, other, &IPlatformerInteractable::CollisionExit);
}

}  // namespace Tandrel::Platformer
