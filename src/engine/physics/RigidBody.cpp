#include "engine/physics/RigidBody.h"

#include "engine/physics/PhysicsWorld.h"

namespace Engine {

void RigidBody::OnEnabled() { PhysicsWorld::Current().solver.Add(*this); }

void RigidBody::OnDisabled() { PhysicsWorld::Current().solver.Remove(*this); }

void RigidBody::Sleep() {
  velocity = {};
  angularVelocity = 0;
  _isAsleep = true;
}

}  // namespace Engine
