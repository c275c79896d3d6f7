#pragma once

#include <set>

#include "engine/core/Component.h"
#include "engine/physics/Solver.h"

namespace Engine {

/// Knows every collider that is on, and tells the components of both objects when two of them meet.
class PhysicsWorld {
 public:
  static PhysicsWorld& Current();

  const std::vector<Collider*>& colliders() const { return _colliders; }
  void Add(Collider& collider);
  /// Ends its contacts while everything on its object can still be read.
  void Remove(Collider& collider);

  /// Moves the bodies, then delivers what touched.
  void Step();

  bool queriesHitTriggers = true;
  Solver solver;

 private:
  using Hook = void (Component::*)(Collider& other);
  struct InOrder {
    bool operator()(const ColliderPair& a, const ColliderPair& b) const;
  };
  using Pairs = std::set<ColliderPair, InOrder>;

  Pairs FindOverlaps() const;
  void TellCollisions(const Pairs& now);
  void TellTriggers(const Pairs& now);
  /// Calls the hook on both colliders' objects, unless the first call ends the contact.
  static void TellBoth(const Pairs& current, ColliderPair pair, Hook hook);
  static void Tell(const Collider& collider, Hook hook, Collider& other);

  std::vector<Collider*> _colliders;
  Pairs _touching, _overlapping;
  int _lastOrder = 0;
};

}  // namespace Engine
