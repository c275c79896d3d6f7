#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/physics/ColliderShape.h"

class b2Body;
class b2Fixture;
class b2World;

namespace Engine {

class Collider;
class RigidBody;

using ColliderPair = std::pair<Collider*, Collider*>;

/// Moves rigid bodies and has them bounce off each other and off every other solid collider.
class Solver {
 public:
  Solver();
  ~Solver();

  void Add(RigidBody& rigid);
  void Remove(RigidBody& rigid);
  void Remove(Collider& collider);

  /// Answers which solid colliders touched during the step or still do.
  std::vector<ColliderPair> Step(const std::vector<Collider*>& colliders);

 private:
  class TouchRecorder;
  struct Body {
    RigidBody* rigid;
    b2Body* body;
    uint32_t placeSeen = 0;
    Vec2 position = {};
    float angle = 0;
  };
  struct Part {
    b2Body* body = nullptr;
    b2Fixture* fixture = nullptr;  // nothing for a shape that is nearly empty
    ColliderShape shape = {};      // in the body's own coordinates
  };

  static void Place(Body& body);
  void Fit(Collider& collider);
  static void Drive(Body& body);
  static void TakeBack(Body& body);

  std::unique_ptr<TouchRecorder> _touches;
  std::unique_ptr<b2World> _world;
  b2Body* _ground;
  std::vector<Body> _bodies;
  std::unordered_map<const Collider*, Part> _parts;
};

}  // namespace Engine
