#pragma once

#include <any>
#include <functional>
#include <vector>

#include "engine/core/Ref.h"
#include "foundation/Names.h"

namespace Mornel {

class Flow;

/// One state of a Flow: a plain object, which the flow doesn't own. Its hooks run for the moves that concern
/// it.
class FlowNode : public Object {
 public:
  explicit FlowNode(Flow& flow, Ref<FlowNode> parent = {}) : _flow(flow), _parent(parent) {}

  bool enableEventCallbacks = true;

  Ref<Flow> flow() const { return _flow; }
  /// The node that this one was made under, if any.
  Ref<FlowNode> parent() const { return _parent; }

 private:
  friend class Flow;

  /// This node has been pushed on top of `lastNode`.
  virtual void OnNodePush(Ref<FlowNode> /*lastNode*/, const std::any& /*data*/) {}
  /// This node has been popped, and `newNode` is on top.
  virtual void OnNodePop(Ref<FlowNode> /*newNode*/, const std::any& /*data*/) {}
  /// This node is on top again, since `lastNode` has been taken off.
  virtual void OnNodeResume(Ref<FlowNode> /*lastNode*/, const std::any& /*data*/) {}
  /// `newNode` has been pushed on top of this node.
  virtual void OnNodeSuspend(Ref<FlowNode> /*newNode*/, const std::any& /*data*/) {}

  const Ref<Flow> _flow;
  const Ref<FlowNode> _parent;
};

/// Which hooks of the nodes are called.
struct FlowEventSwitches {
  bool enableNodePushEventCallback = true;
  bool enableNodePopEventCallback = true;
  bool enableNodeResumeEventCallback = true;
  bool enableNodeSuspendEventCallback = true;
};

/// The data and switches of a single move. They can turn hooks off, but turn none on that the flow has off.
struct FlowCommandOptions : FlowEventSwitches {
  enum class DisableFlags {
    None = 0,
    AllEventCallbacks = 1,
    PushEventCallback = 2,
    PopEventCallback = 4,
    ResumeEventCallback = 8,
    SuspendEventCallback = 16,
  };

  std::any data;

  FlowCommandOptions& SetDisableFlags(DisableFlags flag);
};

/// The conditions that hold a stepped move back when its turn has come.
struct FlowCommandStepOptions {
  std::function<bool()> waitUntil = nullptr, waitWhile = nullptr;
};

/// A stack of nodes, the top one of which is the current state. A subclass must also derive from Object.
///
/// The plain moves act at once. The `…Stepped` ones are queued, and all flows of one class together make one
/// step a frame; so a node's hook can ask for the next move while one is under way.
class Flow : public FlowEventSwitches {
 public:
  virtual ~Flow() = default;

  /// The nodes on the stack, the top one first.
  const std::vector<Ref<FlowNode>>& flowStack() const { return _flowStack; }
  Ref<FlowNode> current() const { return _flowStack.empty() ? nullptr : _flowStack.front(); }

  /// Pops every node, then pushes this one.
  void Set(Ref<FlowNode> node, const FlowCommandOptions& options = {});
  void Push(Ref<FlowNode> node, const FlowCommandOptions& options = {});
  void Pop(const FlowCommandOptions& options = {});
  void PopAll(const FlowCommandOptions& options = {});
  /// Removes the node wherever it lies on the stack, without calling its `OnNodePop`.
  void Remove(Ref<FlowNode> node, const FlowCommandOptions& options = {});

  void SetStepped(Ref<FlowNode> node, const FlowCommandStepOptions& step = {},
                  const FlowCommandOptions& options = {});
  void PushStepped(Ref<FlowNode> node, const FlowCommandStepOptions& step = {},
                   const FlowCommandOptions& options = {});
  void PopStepped(const FlowCommandStepOptions& step = {}, const FlowCommandOptions& options = {});
  /// Queues one pop for each node that is on the stack now.
  void PopAllStepped(const FlowCommandStepOptions& step = {}, const FlowCommandOptions& options = {});
  void RemoveStepped(Ref<FlowNode> node, const FlowCommandStepOptions& step = {},
                     const FlowCommandOptions& options = {});

 private:
  void Tell(const Ref<FlowNode>& node, void (FlowNode::*event)(Ref<FlowNode>, const std::any&),
            bool FlowEventSwitches::* isWanted, const Ref<FlowNode>& other,
            const FlowCommandOptions& options) const;
  void RunStep(std::function<void()> move, const FlowCommandStepOptions& options);

  std::vector<Ref<FlowNode>> _flowStack;
};

}  // namespace Mornel
