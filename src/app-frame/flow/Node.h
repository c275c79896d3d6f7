#pragma once

#include "app-frame/flow/NodeHandle.h"
#include "engine/core/Component.h"

namespace Zelmor {

class NodeObject;

/// One state of a flow, enabled while it is the current one.
class Node : public Component, public NodeHandle {
 public:
  std::string id;              ///< For FlowTree::GetNode.
  Ref<NodeObject> nodeObject;  ///< Names the node for code outside the scene.

  Ref<Node> node() const override { return const_cast<Node*>(this); }
  /// The tree that the node is part of, from that tree's creation on.
  Ref<FlowTree> tree() const { return _tree; }
  void Next() override {}

 protected:
  virtual void OnDoVisit() {}
  virtual void OnDoLeave() {}
  virtual void OnDoResume() {}
  virtual void OnDoSuspend() {}

  void OnDestroyed() override;

 private:
  friend class FlowTree;

  Ref<FlowTree> _tree;
};

}  // namespace Zelmor
