#pragma once

#include "app-frame/juice/JuiceMachine.h"
#include "engine/core/Layers.h"

namespace Engine {
class BoxCollider;
class SkeletonAnimation;
}  // namespace Engine

namespace Tandrel::RabbitRun {

/// Something that a rabbit meets, with a collider beside it. It acts once each time that it is switched on.
class Interactable : public Component {
 public:
  virtual void Interact();
  virtual void Initialize();

 private:
  void OnEnabled() override { Initialize(); }
};

/// Lets the look of an item come, bob and go.
class CarrotJuice : public Component {
 public:
  CarrotJuice();

  const Ref<SceneObject> look = Add("Look");

  void Spawn();
  void Collect() { _onCollect.Play(false); }

 private:
  JuiceMachine _onSpawn{*this}, _onCollect{*this};
};

/// Something to collect.
class Item : public Interactable {
 public:
  const Ref<CarrotJuice> myCarrotJuice = Attach<CarrotJuice>();

  void Interact() override;
  void Initialize() override;
};

class Carrot : public Item {};
class CarrotBundle : public Item {};

/// Knocks back a rabbit that runs into it.
class Obstacle : public Interactable {
 public:
  Ref<BoxCollider> jumpCollider;      ///< That of its `ObstacleJump`.
  Ref<BoxCollider> platformCollider;  ///< Holds a rabbit that lands on top.
  Ref<SkeletonAnimation> mySkeleton;
  std::string idleAnimation, hitAnimation;

  void Interact() override;
  void Initialize() override;
};

/// An unseen zone above an obstacle, which rewards a rabbit that jumps through it.
class ObstacleJump : public Interactable {};

/// Finds the interactables inside the trigger collider beside it.
class Interactor : public Component {
 public:
  LayerMask blockerLayerMask = 0;  ///< Nothing is taken while one of these layers lies between both.

  Event<Ref<Interactable>> onInteractableCollision;  ///< Before the interactable itself acts.
  Event<Ref<Interactable>> onInteractableCollisionExit;

 private:
  void OnTriggerStay(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
};

}  // namespace Tandrel::RabbitRun
