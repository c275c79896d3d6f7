#pragma once

#include "engine/core/Event.h"
#include "foundation/Names.h"

namespace Zelmor {

class FlowTree;
class Node;

/// The events and moves that a Node and the NodeObject that names it have in common.
class NodeHandle {
 public:
  Event<> onVisit, onLeave, onResume, onSuspend;

  virtual ~NodeHandle() = default;
  /// The node itself. Empty while a NodeObject names none; the moves then do nothing.
  virtual Ref<Node> node() const = 0;
  bool isCurrent() const;
  /// Whether the node is current or suspended below pushed ones.
  bool isOnStack() const;

  /// Moves the flow on to what follows the node.
  virtual void Next() = 0;

  // Each calls the FlowTree's operation of the same name with this node.
  virtual void Set();
  virtual void Push();
  virtual void PopUntilRemoved();
  void SetImmediate();
  void PushImmediate();
  void PopUntilRemovedImmediate();

 private:
  void Move(void (FlowTree::*move)(Ref<Node>));
};

}  // namespace Zelmor
