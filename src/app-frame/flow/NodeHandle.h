#pragma once

#include "engine/core/Event.h"
#include "foundation/Names.h"

namespace Zelmor {

class FlowTree;
class Node;

/// What a flow can be moved to and what tells of its moves: a node, or an asset that names one.
class NodeHandle {
 public:
  Event<> onVisit, onLeave, onResume, onSuspend;

  virtual ~NodeHandle() = default;
  /// Nothing while the asset names none; a move then does nothing either.
  virtual Ref<Node> node() const = 0;
  bool isCurrent() const;
  /// Whether it is the current one or waits below nodes that were pushed.
  bool isOnStack() const;

  /// Moves the flow on to what follows the node.
  virtual void Next() = 0;

  // The operation of the node's tree with the same name.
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
