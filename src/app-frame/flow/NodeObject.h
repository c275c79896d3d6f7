#pragma once

#include "app-frame/SceneName.h"
#include "app-frame/flow/Node.h"

namespace Zelmor {

/// Names a node for code outside its scene, from the creation of the node's tree until that has gone.
class NodeObject : public SceneName<Node>, public NodeHandle {
 public:
  Ref<Node> node() const override { return named(); }
  void Next() override;

 private:
  /// Drops all handlers, so that those of an old scene don't hear the next scene's node.
  void OnDeregistered() override;
};

}  // namespace Zelmor
