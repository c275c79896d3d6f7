#include "app-frame/mornel/Flow.h"

#include <deque>
#include <map>

#include "app-frame/mornel/RoutineRunner.h"
#include "engine/core/App.h"
#include "foundation/collections/ListExtensions.h"

namespace Mornel {

namespace {

/// Runs the stepped moves of all flows of one class, one a frame.
class StepRunner {
 public:
  struct Step {
    Ref<Flow> flow;
    std::function<void()> move;
    FlowCommandStepOptions options;

    bool isHeldBack() const {
      const auto& [waitUntil, waitWhile] = options;
      return flow && ((waitUntil && !waitUntil()) || (waitWhile && waitWhile()));
    }
  };

  void Add(Step step) {
    _steps.push_back(std::move(step));
    if (!std::exchange(_isRunning, true)) RoutineRunner::Start("IFlow", Run());
  }

 private:
  Routine Run() {
    for (;;) {
      if (!_steps.empty()) co_await Make(TakeFirst(_steps));
      co_await NextFrame();
    }
  }

  /// A step that throws, or whose flow is gone, is dropped, so that the queue goes on.
  static Routine Make(Step step) {
    try {
      bool isHeldBack = step.isHeldBack();
      while (isHeldBack) {
        isHeldBack = step.isHeldBack();
        co_await NextFrame();  // the move comes in the frame after its conditions have been met
      }
      if (step.flow) step.move();
    } catch (...) {
      Log::CaughtIn("flow step");
    }
  }

  std::deque<Step> _steps;
  bool _isRunning = false;
};

}  // namespace

FlowCommandOptions& FlowCommandOptions::SetDisableFlags(DisableFlags flag) {
  const auto disable = [&](DisableFlags own, bool& isEnabled) {
    if (flag == own || flag == DisableFlags::AllEventCallbacks) isEnabled = false;
  };
  disable(DisableFlags::PushEventCallback, enableNodePushEventCallback);
  disable(DisableFlags::PopEventCallback, enableNodePopEventCallback);
  disable(DisableFlags::ResumeEventCallback, enableNodeResumeEventCallback);
  disable(DisableFlags::SuspendEventCallback, enableNodeSuspendEventCallback);
  return *this;
}

void Flow::Set(Ref<FlowNode> node, const FlowCommandOptions& options) {
  PopAll(options);
  Push(node, options);
}

void Flow::Push(Ref<FlowNode> node, const FlowCommandOptions& options) {
  const Ref<FlowNode> last = current();
  _flowStack.insert(_flowStack.begin(), node);
  Tell(node, &FlowNode::OnNodePush, &FlowEventSwitches::enableNodePushEventCallback, last, options);
  Tell(last, &FlowNode::OnNodeSuspend, &FlowEventSwitches::enableNodeSuspendEventCallback, node, options);
}

void Flow::Pop(const FlowCommandOptions& options) {
  if (_flowStack.empty()) return;
  const Ref<FlowNode> last = TakeFirst(_flowStack), next = current();
  Tell(next, &FlowNode::OnNodeResume, &FlowEventSwitches::enableNodeResumeEventCallback, last, options);
  Tell(last, &FlowNode::OnNodePop, &FlowEventSwitches::enableNodePopEventCallback, next, options);
}

void Flow::PopAll(const FlowCommandOptions& options) {
  while (!_flowStack.empty()) Pop(options);
}

void Flow::Remove(Ref<FlowNode> node, const FlowCommandOptions& options) {
  const Ref<FlowNode> last = current();
  std::erase(_flowStack, node);
  if (current() == last) return;
  Tell(current(), &FlowNode::OnNodeResume, &FlowEventSwitches::enableNodeResumeEventCallback, last, options);
}

void Flow::Tell(const Ref<FlowNode>& node, void (FlowNode::*event)(Ref<FlowNode>, const std::any&),
                bool FlowEventSwitches::* isWanted, const Ref<FlowNode>& other,
                const FlowCommandOptions& options) const {
  if (!node || !node->enableEventCallbacks || !(this->*isWanted) || !(options.*isWanted)) return;
  Guard("flow node", [&] { ((*node).*event)(other, options.data); });
}

void Flow::SetStepped(Ref<FlowNode> node, const FlowCommandStepOptions& step,
                      const FlowCommandOptions& options) {
  PopAllStepped(step, options);
  PushStepped(node, step, options);
}

void Flow::PushStepped(Ref<FlowNode> node, const FlowCommandStepOptions& step,
                       const FlowCommandOptions& options) {
  RunStep([=, this] { Push(node, options); }, step);
}

void Flow::PopStepped(const FlowCommandStepOptions& step, const FlowCommandOptions& options) {
  RunStep([=, this] { Pop(options); }, step);
}

void Flow::PopAllStepped(const FlowCommandStepOptions& step, const FlowCommandOptions& options) {
  for (size_t left = _flowStack.size(); left > 0; --left) PopStepped(step, options);
}

void Flow::RemoveStepped(Ref<FlowNode> node, const FlowCommandStepOptions& step,
                         const FlowCommandOptions& options) {
  RunStep([=, this] { Remove(node, options); }, step);
}

void Flow::RunStep(std::function<void()> move, const FlowCommandStepOptions& options) {
  RunState<std::map<std::string, StepRunner>>()[TypeName(typeid(*this))].Add(
      {this, std::move(move), options});
}

}  // namespace Mornel
