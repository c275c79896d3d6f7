#pragma once

#include "engine/core/SceneObject.h"
#include "foundation/Names.h"

namespace Zelmor {

enum class SearchType {
  BreadthFirst,  ///< Follows a path such as "a/b" from the object, or else from each child in turn.
  DepthFirst,    ///< Compares whole names, each object before its children.
};

/// Finds a descendant at any depth; empty if there is none.
Ref<SceneObject> FindDeepChild(const SceneObject& object, std::string_view path,
                               SearchType type = SearchType::BreadthFirst);

/// The T on the object's topmost ancestor, or on the object itself if it has no parent.
template <class T>
Ref<T> GetComponentInRoot(const SceneObject& object) {
  const Ref<SceneObject> above = object.parent();
  return above ? GetComponentInRoot<T>(*above) : object.Get<T>();
}

}  // namespace Zelmor
