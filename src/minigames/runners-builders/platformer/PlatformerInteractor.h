#pragma once

#include "engine/core/Component.h"
#include "engine/core/Layers.h"
#include "foundation/Names.h"

namespace Tandrel::Platformer {

/// Something that a character can touch; it stands beside its collider.
class IPlatformerInteractable {
 public:
  virtual ~IPlatformerInteractable() = default;
  virtual void CollisionEnter() {}
  virtual void CollisionStay() {}
  virtual void CollisionExit() {}
  virtual Vec3 GetPosition() const = 0;
};

/// Tells its character what the trigger collider beside it touches, and then the thing itself. A kind of
/// contact that nobody listens for doesn't reach the thing either.
class PlatformerInteractor : public Component {
 public:
  using Contact = Event<Ref<IPlatformerInteractable>>;
  Contact onInteractableCollisionEnter, onInteractableCollisionStay, onInteractableCollisionExit;
  LayerMask blockerLayerMask = 0;  ///< No stay is told while one of these layers lies between both.

 private:
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerStay(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
};

}  // namespace Tandrel::Platformer
