#pragma once

#include "app-frame/flow/Node.h"

namespace Zelmor {

/// Relays a node's events while it is enabled. `node` is a node or a NodeObject; unset, it is the node on the
/// same object.
class NodeEventListener : public Component {
 public:
  Ref<NodeHandle> node;
  Event<> onVisit, onLeave, onResume, onSuspend;

 private:
  void OnEnabled() override {
    if (!node) node = Get<Node>();
    if (!node) return;
    Listen(node->onVisit, [this] { onVisit(); });
    Listen(node->onLeave, [this] { onLeave(); });
    Listen(node->onResume, [this] { onResume(); });
    Listen(node->onSuspend, [this] { onSuspend(); });
  }
};

}  // namespace Zelmor
