#pragma once

#include "app-frame/flow/Node.h"

namespace Zelmor {

/// Answers a node's moves while it is enabled: those of the node on its own object unless the scene names
/// another one, or an asset that stands for one.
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
