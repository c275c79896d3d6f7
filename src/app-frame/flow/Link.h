#pragma once

#include "app-frame/flow/Node.h"

namespace Zelmor {

/// A node that stays current until `Next`, which moves to its next sibling. From the last sibling the flow
/// moves to its parent's next sibling, and so on upwards, but never out of a LinkGroup.
class Link : public Node {
 public:
  void Next() override;

 protected:
  /// Moves to the node on the first child; a child without a node ends the flow. Returns false if there is no
  /// child.
  bool Enter();
};

/// Groups nodes: visiting it moves on to its first child, and past its last child the flow ends.
class LinkGroup : public Link {
 public:
  void Next() override { Enter(); }

 protected:
  void OnDoVisit() override { Next(); }
};

/// Jumps to `teleportTo` when it is visited; without a target the flow ends.
class Teleport : public Link {
 public:
  Ref<Node> teleportTo;

  void Next() override;

 protected:
  void OnDoVisit() override { Next(); }
};

}  // namespace Zelmor
