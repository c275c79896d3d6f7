#include "engine/core/Object.h"

#include <string>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Ref.h"

namespace Engine {

namespace {

struct Slots {
  // Slot 0 is reserved for the empty `Ref`.
  std::vector<uint32_t> generations{0};
  std::vector<uint32_t> free;
};

Slots& slots() {
  static Slots* const slots = new Slots;  // never freed: static objects may die after it would
  return *slots;
}

}  // namespace

const uint32_t* slotGenerations = slots().generations.data();

Object::Object() {
  auto& [generations, free] = slots();
  if (free.empty()) {
    free.push_back(generations.size());
    generations.push_back(1);
    slotGenerations = generations.data();
  }
  _id = {free.back(), generations[free.back()]};
  free.pop_back();
}

Object::~Object() { Vanish(); }

void Object::Vanish() {
  if (!IsAlive(_id)) return;
  auto& [generations, free] = slots();
  ++generations[_id.slot];
  free.push_back(_id.slot);
}

void ThrowNothingThere(const std::type_info& type) {
  throw NullReferenceError("Nothing there where this was expected: " + TypeName(type));
}

}  // namespace Engine
