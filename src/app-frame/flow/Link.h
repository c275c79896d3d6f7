#pragma once

#include "app-frame/flow/Node.h"

namespace Zelmor {

/// A state that stays until told to move on: to the next node beside it or, at the last one, beside its
/// parents.
class Link : public Node {
 public:
  void Next() override;

 protected:
  /// Moves to the node on the first child, which ends the flow when that carries none. False without
  /// children.
  bool Enter();
};

/// Groups nodes: visiting it moves on to its first child, and past its last child the flow ends.
class LinkGroup : public Link {
 public:
  void Next() override { Enter(); }

 protected:
  void OnDoVisit() override { Next(); }
};

/// Jumps to a node anywhere; without one the flow ends.
class Teleport : public Link {
 public:
  Ref<Node> teleportTo;

  void Next() override;

 protected:
  void OnDoVisit() override { Next(); }
};

}  // namespace Zelmor
