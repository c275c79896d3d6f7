#pragma once

#include "engine/core/App.h"
#include "foundation/Names.h"

namespace Mornel {

/// The component T of that name in the persistent scene. It is made at its first use, on an object of its
/// own, and lives for the whole run.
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
