#include "app-frame/flow/NodeHandle.h"

#include "app-frame/flow/FlowTree.h"
#include "app-frame/flow/Node.h"

namespace Zelmor {

bool NodeHandle::isCurrent() const {
  const Ref<Node> named = node();
  return named && named->tree()->current() == named;
}

bool NodeHandle::isOnStack() const {
  const Ref<Node> named = node();
  return named && named->tree() && named->tree()->IsOnStack(named);
}

void NodeHandle::Set() { Move(&FlowTree::Set); }
void NodeHandle::Push() { Move(&FlowTree::Push); }
void NodeHandle::PopUntilRemoved() { Move(&FlowTree::PopUntilRemoved); }
void NodeHandle::SetImmediate() { Move(&FlowTree::SetImmediate); }
void NodeHandle::PushImmediate() { Move(&FlowTree::PushImmediate); }
void NodeHandle::PopUntilRemovedImmediate() { Move(&FlowTree::PopUntilRemovedImmediate); }

void NodeHandle::Move(void (FlowTree::*move)(Ref<Node>)) {
  if (const Ref<Node> named = node()) (*named->tree().*move)(named);
}

}  // namespace Zelmor
