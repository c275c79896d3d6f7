#pragma once

#include <any>
#include <functional>
#include <vector>

#include "engine/core/Ref.h"
#include "foundation/Names.h"

namespace Mornel {

class Flow;

/// One state of a flow: a plain object that belongs to whoever made it. It hears of the moves that touch it.
class FlowNode : public Object {
 public:
  explicit FlowNode(Flow& flow, Ref<FlowNode> parent = {}) : _flow(flow), _parent(parent) {}

  bool enableEventCallbacks = true;

  Ref<Flow> flow() const { return _flow; }
  /// The node that it was made for, or nothing.
  Ref<FlowNode> parent() const { return _parent; }

 private:
  friend class Flow;

  /// It lies on top now, and the last node below it.
  virtual void OnNodePush(Ref<FlowNode> /*lastNode*/, const std::any& /*data*/) {}
  /// It was taken off; the new node is on top.
  virtual void OnNodePop(Ref<FlowNode> /*newNode*/, const std::any& /*data*/) {}
  /// It's on top again, since the last node was taken off.
  virtual void OnNodeResume(Ref<FlowNode> /*lastNode*/, const std::any& /*data*/) {}
  /// The new node covers it.
  virtual void OnNodeSuspend(Ref<FlowNode> /*newNode*/, const std::any& /*data*/) {}

  const Ref<Flow> _flow;
  const Ref<FlowNode> _parent;
};

/// Which events reach the nodes that a move touches.
struct FlowEventSwitches {
  bool enableNodePushEventCallback = true;
  bool enableNodePopEventCallback = true;
  bool enableNodeResumeEventCallback = true;
  bool enableNodeSuspendEventCallback = true;
};

/// What a single move tells its nodes. It can leave out events, but bring back none that the flow leaves out.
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

/// What a step waits for when its turn has come.
struct FlowCommandStepOptions {
  std::function<bool()> waitUntil = nullptr, waitWhile = nullptr;
};

/// A stack of nodes, the top one of which is the current state. Its class must also be an Object.
///
/// A move acts at once. As a step it takes its turn: all flows of one class together make one step a frame.
/// So a node may choose the next one in the middle of a move.
class Flow : public FlowEventSwitches {
 public:
  virtual ~Flow() = default;

  /// The top one first.
  const std::vector<Ref<FlowNode>>& flowStack() const { return _flowStack; }
  Ref<FlowNode> current() const { return _flowStack.empty() ? nullptr : _flowStack.front(); }

  /// Pops every node, then pushes this one.
  void Set(Ref<FlowNode> node, const FlowCommandOptions& options = {});
  void Push(Ref<FlowNode> node, const FlowCommandOptions& options = {});
  void Pop(const FlowCommandOptions& options = {});
  void PopAll(const FlowCommandOptions& options = {});
  /// Takes the node out wherever it lies, without telling it.
  void Remove(Ref<FlowNode> node, const FlowCommandOptions& options = {});

  void SetStepped(Ref<FlowNode> node, const FlowCommandStepOptions& step = {},
                  const FlowCommandOptions& options = {});
  void PushStepped(Ref<FlowNode> node, const FlowCommandStepOptions& step = {},
                   const FlowCommandOptions& options = {});
  void PopStepped(const FlowCommandStepOptions& step = {}, const FlowCommandOptions& options = {});
  /// A step for each node that lies on the stack now.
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
