#pragma once

#include "engine/core/SceneObject.h"
#include "foundation/Names.h"

namespace Zelmor {

enum class SearchType {
  BreadthFirst,  ///< What the path "a/b" leads to from the object, else from the first child that has it.
  DepthFirst,    ///< The first object of that very name, each before its children.
};

/// Something below the object, however deep; nothing when there is none.
Ref<SceneObject> FindDeepChild(const SceneObject& object, std::string_view path,
                               SearchType type = SearchType::BreadthFirst);

/// The T on the topmost object above, which may be the object itself.
template <class T>
Ref<T> GetComponentInRoot(const SceneObject& object) {
  const Ref<SceneObject> above = object.parent();
  return above ? GetComponentInRoot<T>(*above) : object.Get<T>();
}

}  // namespace Zelmor
