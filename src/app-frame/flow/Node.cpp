#include "app-frame/flow/Node.h"

#include "app-frame/flow/FlowTree.h"
#include "app-frame/flow/NodeObject.h"

namespace Zelmor {

void Node::OnDestroyed() {
  if (nodeObject) nodeObject->Deregister(this);
}

}  // namespace Zelmor
