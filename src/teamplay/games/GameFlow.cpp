#include "teamplay/games/GameFlow.h"

#include "engine/core/Template.h"
#include "engine/input/Keyboard.h"
#include "teamplay/service/RoomService.h"

namespace Tandrel::Multiplayer {

namespace {

namespace Moves {
constexpr IGameFlowNode::Move next{"NextRPC", &NodeHandle::Next}, set{"SetRPC", &NodeHandle::Set},
    push{"PushRPC", &NodeHandle::Push}, pop{"PopUntilRemovedRPC", &NodeHandle::PopUntilRemoved},
    setNow{"SetImmediateRPC", &NodeHandle::SetImmediate, true},
    pushNow{"PushImmediateRPC", &NodeHandle::PushImmediate, true},
    popNow{"PopUntilRemovedImmediateRPC", &NodeHandle::PopUntilRemovedImmediate, true};
constexpr IGameFlowNode::Move all[] = {next, set, push, pop, setNow, pushNow, popNow};
}  // namespace Moves

class SimpleGameFlowNode : public IGameFlowNode {
 public:
  using IGameFlowNode::IGameFlowNode;

 private:
  void Make(const Move& move) override { ((*_node).*move.apply)(); }
};

class NetworkGameFlowNode : public IGameFlowNode {
 public:
  NetworkGameFlowNode(Ref<Node> node, Ref<NetworkView> view) : IGameFlowNode(node), _view(view) {}

 private:
  void Make(const Move& move) override { _view->CallAll(move.call, id()); }

  const Ref<NetworkView> _view;
};

}  // namespace

void IGameFlowNode::Next() { Make(Moves::next); }
void IGameFlowNode::Set() { Make(Moves::set); }
void IGameFlowNode::SetImmediate() { Make(Moves::setNow); }
void IGameFlowNode::Push() { Make(Moves::push); }
void IGameFlowNode::PushImmediate() { Make(Moves::pushNow); }
void IGameFlowNode::PopUntilRemoved() { Make(Moves::pop); }
void IGameFlowNode::PopUntilRemovedImmediate() { Make(Moves::popNow); }

IGameFlow::IGameFlow(const std::vector<std::string>& ids) {
  _tree->setRootOn = FlowTree::SetRootOn::Manual;
  if (!ids.empty()) linkGroup = Add<LinkGroup>();
  for (const std::string& id : ids) linkGroup->Named(id).Add<Link>()->id = id;
}

GameFlowNodeRef IGameFlow::current() {
  if (!_tree->current()) return nullptr;
  if (!_current || !_current->isCurrent()) _current = Wrap(_tree->current());
  return _current;
}

GameFlowNodeRef IGameFlow::TryGetNodeInfo(std::string_view id) const {
  const Ref<Node> node = _tree->GetNode(id);
  return node ? Wrap(node) : nullptr;
}

void IGameFlow::Run() {
  if (!linkGroup->object().isInScene()) {
    const std::string name = linkGroup->object().name();
    linkGroup = Copy(linkGroup, object());
    linkGroup->object().name(name);
  }
  _tree->root = linkGroup;
  _tree->SetImmediate(linkGroup);
}

GameFlowNodeRef SimpleGameFlow::Wrap(Ref<Node> node) const {
  return std::make_shared<SimpleGameFlowNode>(node);
}

NetworkGameFlow::NetworkGameFlow(const std::vector<std::string>& ids) : IGameFlow(ids) {
  for (const IGameFlowNode::Move& move : Moves::all)
    _view->On(move.call, [=, this](const JSONNode& args) { Receive(move, FromWire<std::string>(args[0])); });
}

GameFlowNodeRef NetworkGameFlow::GetNode(std::string_view id) {
  Run();
  return IGameFlow::GetNode(id);
}

void NetworkGameFlow::Run() {
  if (!std::exchange(_isRunning, true)) IGameFlow::Run();
}

GameFlowNodeRef NetworkGameFlow::Wrap(Ref<Node> node) const {
  return std::make_shared<NetworkGameFlowNode>(node, _view);
}

// Most moves take effect at the end of the frame. All later messages wait for that, so that a device which is
// behind sees objects come and go, and the master change, in the same states as the others did.
void NetworkGameFlow::Receive(const IGameFlowNode::Move& move, const std::string& id) {
  const Ref<Node> node = id.empty() ? nullptr : _tree->GetNode(id);
  if (!node) throw InvalidDataError("The flow has no such node");
  ((*node).*move.apply)();
  if (!move.isImmediate) roomService().HoldMessages();
}

void MultiplayerGameFlowController::OnFirstFrame() {
  for (const Ref<IGameFlow>& flow : _gameFlows) flow->Run();
}

void MultiplayerGameFlowController::OnFrame() {
  if (!Keyboard::Current().wentDown(Key('e'))) return;
  for (const Ref<IGameFlow>& flow : _gameFlows) {
    if (As<NetworkGameFlow>(flow) && flow->current()) flow->current()->Next();
  }
}

}  // namespace Tandrel::Multiplayer
