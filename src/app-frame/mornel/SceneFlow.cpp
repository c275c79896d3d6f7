#include "app-frame/mornel/SceneFlow.h"

#include "foundation/collections/ListExtensions.h"

namespace Mornel {

SceneFlowNode::SceneFlowNode(SceneFlow& flow, Ref<FlowNode> parent) : FlowNode(flow, parent) {
  flow.AddToFlowNodeList(this);
}

void SceneFlow::AddToFlowNodeList(const Ref<SceneFlowNode>& node) {
  if (!Contains(_flowList, node)) _flowList.push_back(node);
}

void SceneFlow::RemoveFromFlowNodeList(const Ref<SceneFlowNode>& node) { std::erase(_flowList, node); }

SceneFlowNodeSite SceneFlow::GetFlowNodeSite(const Ref<FlowNode>& node) const {
  if (node == current()) return SceneFlowNodeSite::Current;
  if (Contains(flowStack(), node)) return SceneFlowNodeSite::OnStack;
  if (Contains(_flowList, node)) return SceneFlowNodeSite::OnList;
  throw InvalidOperationError("[" + ShortTypeName(typeid(*this)) + "] Flow node site invalid.");
}

void SceneFlow::PassOn(const std::function<void(SceneFlowNode&, SceneFlowNodeSite)>& hook) const {
  for (const Ref<SceneFlowNode>& node : std::vector(_flowList)) {
    if (!node || !Contains(_flowList, node)) continue;
    Guard("flow node", [&] { hook(*node, GetFlowNodeSite(node)); });
  }
}

}  // namespace Mornel
