#pragma once

#include "app-frame/mornel/Flow.h"
#include "engine/core/Component.h"

namespace Mornel {

class SceneFlow;

/// Where a node stands in its flow.
enum class SceneFlowNodeSite {
  Current,
  OnStack,  ///< Covered by another node.
  OnList,   ///< Known to the flow, but not on its stack.
};

/// A node that also gets the hooks of its flow's component, whether it is current or not.
class SceneFlowNode : public FlowNode {
 public:
  /// The node adds itself to the flow's list.
  explicit SceneFlowNode(SceneFlow& flow, Ref<FlowNode> parent = {});

 private:
  friend class SceneFlow;

  virtual void OnFlowCreate(SceneFlowNodeSite) {}
  virtual void OnFlowFirstFrame(SceneFlowNodeSite) {}
  virtual void OnFlowEnabled(SceneFlowNodeSite) {}
  virtual void OnFlowDisabled(SceneFlowNodeSite) {}
  virtual void OnFlowFrame(SceneFlowNodeSite) {}
  virtual void OnFlowPhysicsStep(SceneFlowNodeSite) {}
  virtual void OnFlowLateFrame(SceneFlowNodeSite) {}
  virtual void OnFlowAppFocus(SceneFlowNodeSite, bool /*focus*/) {}
  virtual void OnFlowAppPause(SceneFlowNodeSite, bool /*pause*/) {}
  virtual void OnFlowAppQuit(SceneFlowNodeSite) {}
};

/// A node that knows the class of its flow.
template <class TFlow>
class SceneFlowNodeOf : public SceneFlowNode {
 public:
  explicit SceneFlowNodeOf(TFlow& flow, Ref<FlowNode> parent = {}) : SceneFlowNode(flow, parent) {}

  Ref<TFlow> flow() const { return static_cast<TFlow*>(SceneFlowNode::flow().Get()); }
};

/// A Flow as a component. A subclass has its nodes as members and makes its first move in its first frame:
///
///   class ZoneFlow : public SceneFlow {
///    public:
///     GameListNode gameList{*this};
///     ClosedNode closed{*this};
///
///    private:
///     void OnFirstFrame() override {
///       SceneFlow::OnFirstFrame();  // tells the nodes
///       SetStepped(gameList);
///     }
///   };
class SceneFlow : public Component, public Flow {
 public:
  void AddToFlowNodeList(const Ref<SceneFlowNode>& node);
  /// From then on the node gets the `OnNode…` hooks only, and no `OnFlow…` hooks.
  void RemoveFromFlowNodeList(const Ref<SceneFlowNode>& node);
  /// Fails for a node that is neither on the stack nor on the list.
  SceneFlowNodeSite GetFlowNodeSite(const Ref<FlowNode>& node) const;

 protected:
  void OnCreate() override { PassOn(&SceneFlowNode::OnFlowCreate); }
  void OnFirstFrame() override { PassOn(&SceneFlowNode::OnFlowFirstFrame); }
  void OnEnabled() override { PassOn(&SceneFlowNode::OnFlowEnabled); }
  void OnDisabled() override { PassOn(&SceneFlowNode::OnFlowDisabled); }
  void OnFrame() override { PassOn(&SceneFlowNode::OnFlowFrame); }
  void OnPhysicsStep() override { PassOn(&SceneFlowNode::OnFlowPhysicsStep); }
  void OnLateFrame() override { PassOn(&SceneFlowNode::OnFlowLateFrame); }
  void OnAppFocus(bool focus) override {
    PassOn([=](SceneFlowNode& node, SceneFlowNodeSite site) { node.OnFlowAppFocus(site, focus); });
  }
  void OnAppPause(bool pause) override {
    PassOn([=](SceneFlowNode& node, SceneFlowNodeSite site) { node.OnFlowAppPause(site, pause); });
  }
  void OnAppQuit() override { PassOn(&SceneFlowNode::OnFlowAppQuit); }

 private:
  /// Calls the hook of each listed node. Nodes may be added and removed meanwhile; an added one waits for the
  /// next hook.
  void PassOn(const std::function<void(SceneFlowNode&, SceneFlowNodeSite)>& hook) const;

  std::vector<Ref<SceneFlowNode>> _flowList;
};

}  // namespace Mornel
