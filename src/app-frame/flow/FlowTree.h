#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Zelmor {

class Node;
class NodeHandle;

/// Runs a flow as a stack of the nodes below it, of which only the top one, the current one, is enabled.
class FlowTree : public Component {
 public:
  enum class SetRootOn { OnCreate, OnFirstFrame, Manual };

  Ref<Node> root;
  SetRootOn setRootOn = SetRootOn::OnCreate;

  Event<Node&> onVisitNode, onLeaveNode, onResumeNode, onSuspendNode;

  Ref<Node> current() const { return _nodeStack.back(); }
  bool IsOnStack(const Ref<Node>& node) const;
  const std::vector<Ref<Node>>& nodes() const { return _nodes; }
  /// The first node with this id, from the top of the hierarchy down.
  Ref<Node> GetNode(std::string_view id) const;

  /// Moves on from the current node.
  void Next();

  // These move the flow at the end of the frame, in the order in which they were called.
  void Set(Ref<Node> node);
  void Push(Ref<Node> node);
  void Pop();
  void PopUntilRemoved(Ref<Node> node);

  /// Leaves every node on the stack and visits this one. An empty `node` ends the flow.
  void SetImmediate(Ref<Node> node);
  void PushImmediate(Ref<Node> node);
  void PopImmediate();
  void PopUntilRemovedImmediate(Ref<Node> node);

 private:
  int creationOrder() const override;
  void OnCreate() override;
  void OnFirstFrame() override;
  // OnChildrenChanged doesn't come while the object is inactive.
  void OnActivated() override { InitializeNodes(); }
  void OnChildrenChanged() override { InitializeNodes(); }
  void OnDestroyed() override;

  void InitializeNodes();
  void Swap(Ref<Node> node);

  void Visit(Ref<Node> node);
  void Leave(Ref<Node> node);
  void Resume(Ref<Node> node);
  void Suspend(Ref<Node> node);
  void Step(Ref<Node> node, bool becomesCurrent, void (Node::*hook)(), Event<> NodeHandle::* event,
            const Event<Node&>& ownEvent);

  // Never empty: while no node is current, it holds one empty entry.
  std::vector<Ref<Node>> _nodeStack{nullptr};
  std::vector<Ref<Node>> _nodes;
};

}  // namespace Zelmor
