#include "app-frame/flow/Link.h"

#include "app-frame/flow/FlowTree.h"

namespace Zelmor {

static Ref<Node> GetNextNode(const SceneObject& object) {
  const auto& siblings = object.parent()->children();
  const size_t next = object.siblingIndex() + 1;
  return next < siblings.size() ? siblings[next]->Get<Node>() : nullptr;
}

void Link::Next() {
  Ref<SceneObject> level = object();
  Ref<Node> next;
  do {
    next = GetNextNode(*level);
    level = level->parent();
  } while (!next && level != tree()->object() && !level->Get<LinkGroup>());
  tree()->Set(next);
}

bool Link::Enter() {
  const auto& children = object().children();
  if (children.empty()) return false;
  tree()->Set(children.front()->Get<Node>());
  return true;
}

void Teleport::Next() { tree()->Set(teleportTo); }

}  // namespace Zelmor
