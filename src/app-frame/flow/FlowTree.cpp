#include "app-frame/flow/FlowTree.h"

#include <algorithm>

#include "app-frame/flow/NodeObject.h"
#include "engine/data/Text.h"
#include "foundation/CreationOrder.h"

namespace Zelmor {

static const std::string currentNodePrefix = "[Current] ";

int FlowTree::creationOrder() const { return CreationOrder::flow; }

void FlowTree::OnCreate() {
  InitializeNodes();
  if (setRootOn == SetRootOn::OnCreate) SetImmediate(root);
}

void FlowTree::OnFirstFrame() {
  if (setRootOn == SetRootOn::OnFirstFrame) SetImmediate(root);
}

void FlowTree::OnDestroyed() {
  for (const Ref<Node>& node : _nodes) {
    if (!node || node->tree() != this) continue;
    if (node->nodeObject) node->nodeObject->Deregister(node);
    node->enabled(false);
  }
}

void FlowTree::InitializeNodes() {
  _nodes = GetAllBelow<Node>();
  for (const Ref<Node>& node : _nodes) {
    if (node->tree() == this || node == current()) continue;
    node->_tree = this;
    if (node->nodeObject) node->nodeObject->Register(node);
    node->enabled(false);
  }
}

Ref<Node> FlowTree::GetNode(std::string_view id) const {
  const auto found = std::ranges::find_if(_nodes, [&](Ref<Node> node) { return node && node->id == id; });
  return found == _nodes.end() ? nullptr : *found;
}

bool FlowTree::IsOnStack(const Ref<Node>& node) const { return node && std::ranges::count(_nodeStack, node); }

void FlowTree::Next() {
  if (current()) current()->Next();
}

void FlowTree::Set(Ref<Node> node) {
  AtEndOfFrame([=, this] { SetImmediate(node); });
}
void FlowTree::Push(Ref<Node> node) {
  AtEndOfFrame([=, this] { PushImmediate(node); });
}
void FlowTree::Pop() {
  AtEndOfFrame([this] { PopImmediate(); });
}
void FlowTree::PopUntilRemoved(Ref<Node> node) {
  AtEndOfFrame([=, this] { PopUntilRemovedImmediate(node); });
}

void FlowTree::SetImmediate(Ref<Node> node) {
  while (_nodeStack.size() > 1) PopImmediate();
  Swap(node);
}

void FlowTree::PushImmediate(Ref<Node> node) {
  if (current() == node) return;
  if (!current()) return Swap(node);
  Suspend(current());
  _nodeStack.push_back(node);
  Visit(node);
}

void FlowTree::PopImmediate() {
  if (_nodeStack.size() == 1) return Swap(nullptr);
  const size_t depth = _nodeStack.size();
  Leave(current());
  if (_nodeStack.size() != depth) return;  // a handler of the leave has moved the flow
  _nodeStack.pop_back();
  Resume(current());
}

void FlowTree::PopUntilRemovedImmediate(Ref<Node> node) {
  while (IsOnStack(node)) PopImmediate();
}

void FlowTree::Swap(Ref<Node> node) {
  const Ref<Node> before = current();
  if (before == node) return;
  Leave(before);
  if (current() != before) return;  // a handler of the leave has moved the flow
  _nodeStack.back() = node;
  Visit(node);
}

void FlowTree::Visit(Ref<Node> node) {
  Step(node, true, &Node::OnDoVisit, &NodeHandle::onVisit, onVisitNode);
}
void FlowTree::Leave(Ref<Node> node) {
  Step(node, false, &Node::OnDoLeave, &NodeHandle::onLeave, onLeaveNode);
}
void FlowTree::Resume(Ref<Node> node) {
  Step(node, true, &Node::OnDoResume, &NodeHandle::onResume, onResumeNode);
}
void FlowTree::Suspend(Ref<Node> node) {
  Step(node, false, &Node::OnDoSuspend, &NodeHandle::onSuspend, onSuspendNode);
}

void FlowTree::Step(Ref<Node> node, bool becomesCurrent, void (Node::*hook)(), Event<> NodeHandle::* event,
                    const Event<Node&>& ownEvent) {
  if (!node) return;
  const std::string name = Replace(node->object().name(), currentNodePrefix, "");
  node->object().name(becomesCurrent ? currentNodePrefix + name : name);
  node->enabled(becomesCurrent);
  Guard("flow node", [&] { ((*node).*hook)(); });
  if (node->nodeObject) ((*node->nodeObject).*event)();
  ((*node).*event)();
  ownEvent(*node);
}

}  // namespace Zelmor
