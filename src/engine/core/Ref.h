#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <typeinfo>

#include "engine/core/Object.h"

namespace Engine {

[[noreturn]] void ThrowNothingThere(const std::type_info& type);

/// Names an object without keeping it; reads as nothing once the object is gone.
/// T may also be an interface that some objects implement.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T& object) : Ref(&object) {}
  Ref(T* object) : _object(object) {
    if constexpr (std::derived_from<T, Object>) {
      if (object) _id = object->Object::id();
    } else if (const Object* named = dynamic_cast<const Object*>(object)) {
      _id = named->id();
    }
  }
  template <class U>
    requires std::convertible_to<U*, T*>
  Ref(const Ref<U>& other) : _object(other._object), _id(other._id) {}

  T* Get() const { return IsAlive(_id) ? _object : nullptr; }
  ObjectId id() const { return _id; }
  /// Whether it ever named an object, gone or not.
  bool wasSet() const { return _id.slot; }
  explicit operator bool() const { return IsAlive(_id); }
  T& operator*() const { return *operator->(); }
  T* operator->() const {
    if (T* object = Get()) return object;
    ThrowNothingThere(typeid(T));
  }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, const T& b) { return a.Get() == &b; }

 private:
  template <class>
  friend class Ref;

  T* _object = nullptr;
  ObjectId _id;
};

/// The same object seen as another type, or nothing when it isn't one.
template <class T, class U>
Ref<T> As(const Ref<U>& object) {
  return dynamic_cast<T*>(object.Get());
}

}  // namespace Engine

template <>
struct std::hash<Engine::ObjectId> {
  size_t operator()(Engine::ObjectId id) const { return size_t(id.slot) << 32 | id.generation; }
};
template <class T>
struct std::hash<Engine::Ref<T>> {
  size_t operator()(const Engine::Ref<T>& ref) const { return std::hash<Engine::ObjectId>()(ref.id()); }
};
