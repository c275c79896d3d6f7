#pragma once

#include <compare>
#include <cstdint>

namespace Engine {

/// Names an object for the whole run; no later object takes it over.
struct ObjectId {
  uint32_t slot = 0, generation = 0;
  auto operator<=>(const ObjectId&) const = default;
};

/// Anything that a Ref can name: scene objects, components and assets.
class Object {
 public:
  Object();
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  ObjectId id() const { return _id; }

 protected:
  /// Makes every Ref to this object read as nothing.
  void Vanish();

 private:
  ObjectId _id;
};

/// The generation that each slot is in; it outlives every run, so an old Ref never names a new object.
extern const uint32_t* slotGenerations;

inline bool IsAlive(ObjectId id) { return slotGenerations[id.slot] == id.generation && id.slot; }

}  // namespace Engine
