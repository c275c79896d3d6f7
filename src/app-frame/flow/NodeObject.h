#pragma once

#include "app-frame/flow/Node.h"
#include "engine/core/Asset.h"

namespace Zelmor {

/// Names a node for code outside its scene, from the creation of the node's tree until that has gone.
class NodeObject : public Asset, public NodeHandle {
 public:
  Ref<Node> node() const override { return _node; }
  void Next() override;

  void Use(Ref<Node> node) { _node = node; }
  /// Forgets the node, with all who listen; unless another one has taken the name over.
  void Clear(Ref<Node> node);

 private:
  Ref<Node> _node;
};

}  // namespace Zelmor
