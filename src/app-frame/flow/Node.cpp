#include "app-frame/flow/Node.h"

#include "app-frame/flow/FlowTree.h"

namespace Zelmor {

void Node::OnDestroyed() {
  if (nodeObject) nodeObject->Deregister(this);
}

}  // namespace Zelmor
