#pragma once

#include "engine/core/App.h"
#include "foundation/Names.h"

namespace Mornel {

/// The T of that name that lives for the whole run, whatever scenes come and go. It's made at its first use,
/// on an object of its own.
template <class T>
Ref<T> ComponentSingleton(const std::string& name = ShortTypeName(typeid(T))) {
  Scene& kept = App::Current().scenes.persistent();
  for (const auto& object : kept.root().children()) {
    if (object->name() != name) continue;
    if (const Ref<T> found = object->Get<T>()) return found;
  }
  return kept.Named(name).Add<T>();
}

}  // namespace Mornel
