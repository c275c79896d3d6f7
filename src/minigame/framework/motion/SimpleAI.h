#pragma once

#include "engine/core/Component.h"
#include "engine/core/Layers.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel {

/// Walks straight to a point of the play field, or after something.
class SimpleAIAgent2D : public Component {
 public:
  enum class State { Idle, Move };

  float moveSpeed = 5;
  float requiredDistanceToMove = .05f;  ///< Any nearer, it has arrived.
  bool isMoveLocally = false;           ///< Places count within the parent, not in the world.

  State state = State::Idle;
  Ref<SceneObject> follow;  ///< While it is set, its place is the destination.
  Vec2 destination;

  Event<> onMove, onStop, onArrived;

  /// Goes on to where it was bound.
  void Move();
  void Move(Vec3 point);
  void Move(const Ref<SceneObject>& followed);
  void Stop();

 private:
  void OnPhysicsStep() override;
  Vec3 PlaceOf(const SceneObject& object) const;
};

/// Sails the way it faces, which is its right, and turns slowly to its destination and away from what its
/// three feelers touch. They lie a unit apart, so it may graze a small rock. One that goes more than half
/// again its threshold in a second can end up circling.
class SimpleAISteeringBehaviour2D : public Component {
 public:
  float movementSpeed = 1;
  float raycastLength = 2;
  LayerMask layerMask = rayCastLayers;
  FloatReference destinationThreshold = 1;
  bool isActive = false;

  Event<> onDestinationReached;

  void SetDestination(Vec3 point) { _destination = point; }
  /// Arrival is noticed only here: each time that it answers yes, it stops and raises the event.
  bool hasReachedDestination();

 private:
  void OnPhysicsStep() override;
  Vec2 PushOfFeeler(Vec2 origin) const;

  Vec3 _destination;
};

}  // namespace Tandrel
