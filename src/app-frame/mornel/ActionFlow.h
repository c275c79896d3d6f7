#pragma once

#include "app-frame/mornel/Flow.h"
#include "engine/core/Event.h"

namespace Mornel {

/// A flow without a scene object, whose ActionFlowNodes raise events instead of being subclassed.
class ActionFlow : public Object, public Flow {};

class ActionFlowNode : public FlowNode {
 public:
  using FlowNode::FlowNode;

  Event<> onPush, onPop, onResume, onSuspend;

 private:
  void OnNodePush(Ref<FlowNode>, const std::any&) override { onPush(); }
  void OnNodePop(Ref<FlowNode>, const std::any&) override { onPop(); }
  void OnNodeResume(Ref<FlowNode>, const std::any&) override { onResume(); }
  void OnNodeSuspend(Ref<FlowNode>, const std::any&) override { onSuspend(); }
};

}  // namespace Mornel
