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
  float requiredDistanceToMove = .05f;  ///< Within this distance the agent has arrived.
  bool isMoveLocally = false;           ///< Positions are local to the parent instead of world positions.

  State state = State::Idle;
  Ref<SceneObject> follow;  ///< While this is set, its position is the destination.
  Vec2 destination;

  Event<> onMove, onStop, onArrived;

  /// Resumes the walk to the present destination.
  void Move();
  void Move(Vec3 point);
  void Move(const Ref<SceneObject>& followed);
  void Stop();

 private:
  void OnPhysicsStep() override;
  Vec3 PlaceOf(const SceneObject& object) const;
};

/// Moves along its right axis, and turns slowly towards its destination and away from what its three feeler
/// rays hit. The rays lie a unit apart, so it may graze a small obstacle. With a `movementSpeed` above 1.5
/// times `destinationThreshold` it can end up circling its destination.
class SimpleAISteeringBehaviour2D : public Component {
 public:
  float movementSpeed = 1;
  float raycastLength = 2;
  LayerMask layerMask = rayCastLayers;
  FloatReference destinationThreshold = 1;
  bool isActive = false;

  Event<> onDestinationReached;

  void SetDestination(Vec3 point) { _destination = point; }
  /// Arrival is checked only by this call. Each time that it returns true, it stops the steering and raises
  /// `onDestinationReached`.
  bool hasReachedDestination();

 private:
  void OnPhysicsStep() override;
  Vec2 PushOfFeeler(Vec2 origin) const;

  Vec3 _destination;
};

}  // namespace Tandrel
