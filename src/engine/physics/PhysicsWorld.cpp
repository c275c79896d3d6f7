#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/physics/Collider.h"

namespace Engine {

PhysicsWorld& PhysicsWorld::Current() { return RunState<PhysicsWorld>(); }

bool PhysicsWorld::InOrder::operator()(const ColliderPair& a, const ColliderPair& b) const {
  return std::pair(a.first->_order, a.second->_order) < std::pair(b.first->_order, b.second->_order);
}

void PhysicsWorld::Add(Collider& collider) {
  if (collider._order == 0) collider._order = ++_lastOrder;
  _colliders.insert(std::ranges::upper_bound(_colliders, collider._order, {}, &Collider::_order), &collider);
}

void PhysicsWorld::Remove(Collider& collider) {
  std::erase(_colliders, &collider);
  solver.Remove(collider);
  auto isItsOwn = [&](const ColliderPair& pair) {
    return pair.first == &collider || pair.second == &collider;
  };
  std::erase_if(_touching, isItsOwn);

  std::vector<ColliderPair> ended;
  std::ranges::copy_if(_overlapping, std::back_inserter(ended), isItsOwn);
  std::erase_if(_overlapping, isItsOwn);
  if (collider.scene().isLeaving()) return;
  for (const auto& [first, second] : ended) {
    Tell(*first, &Component::OnTriggerExit, *second);
    Tell(*second, &Component::OnTriggerExit, *first);
  }
}

void PhysicsWorld::Step() {
  Pairs touching;
  for (auto [first, second] : solver.Step(_colliders)) {
    if (first->_order > second->_order) std::swap(first, second);
    touching.emplace(first, second);
  }
  TellCollisions(touching);
  TellTriggers(FindOverlaps());
}

PhysicsWorld::Pairs PhysicsWorld::FindOverlaps() const {
  Pairs found;
  std::vector<const ColliderShape*> shapes;  // asked for once, since each looks whether its object has moved
  for (const Collider* collider : _colliders) shapes.push_back(&collider->shape());
  for (size_t i = 0; i < shapes.size(); ++i) {
    Collider& first = *_colliders[i];
    for (size_t j = i + 1; j < shapes.size(); ++j) {
      if (!shapes[i]->bounds.Overlaps(shapes[j]->bounds)) continue;
      Collider& second = *_colliders[j];
      if (!first.isTrigger && !second.isTrigger) continue;
      if (&first.object() != &second.object() && shapes[i]->Overlaps(*shapes[j]))
        found.emplace(&first, &second);
    }
  }
  return found;
}

void PhysicsWorld::TellCollisions(const Pairs& now) {
  std::erase_if(_touching, [&](const ColliderPair& pair) { return !now.contains(pair); });
  for (const ColliderPair& pair : now) {
    if (!pair.first->isActiveAndEnabled() || !pair.second->isActiveAndEnabled()) continue;
    if (_touching.insert(pair).second) TellBoth(_touching, pair, &Component::OnCollisionEnter);
  }
}

void PhysicsWorld::TellTriggers(const Pairs& now) {
  for (const ColliderPair& pair : Pairs(_overlapping)) {
    if (now.contains(pair) || !_overlapping.erase(pair)) continue;
    Tell(*pair.first, &Component::OnTriggerExit, *pair.second);
    Tell(*pair.second, &Component::OnTriggerExit, *pair.first);
  }
  for (const ColliderPair& pair : now) {
    if (!pair.first->isActiveAndEnabled() || !pair.second->isActiveAndEnabled()) continue;
    const bool isNew = _overlapping.insert(pair).second;
    TellBoth(_overlapping, pair, isNew ? &Component::OnTriggerEnter : &Component::OnTriggerStay);
  }
}

void PhysicsWorld::TellBoth(const Pairs& current, ColliderPair pair, Hook hook) {
  Tell(*pair.first, hook, *pair.second);
  if (current.contains(pair)) Tell(*pair.second, hook, *pair.first);
}

void PhysicsWorld::Tell(const Collider& collider, Hook hook, Collider& other) {
  const auto& components = collider.object().components();
  for (size_t i = 0; i < components.size(); ++i) {
    Component& component = *components[i];
    if (!component._life.isCreated()) continue;
    try {
      (component.*hook)(other);
    } catch (...) {
      Log::CaughtIn("contact of " + TypeName(typeid(component)));
    }
  }
}

}  // namespace Engine
