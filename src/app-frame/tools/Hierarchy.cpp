#include "app-frame/tools/Hierarchy.h"

namespace Zelmor {

Ref<SceneObject> FindDeepChild(const SceneObject& object, std::string_view path, SearchType type) {
  const bool isDepthFirst = type == SearchType::DepthFirst;
  if (!isDepthFirst) {
    if (const Ref<SceneObject> found = object.Find(path)) return found;
  }
  for (const auto& child : object.children()) {
    if (isDepthFirst && child->name() == path) return child.get();
    if (const Ref<SceneObject> found = FindDeepChild(*child, path, type)) return found;
  }
  return {};
}

}  // namespace Zelmor
