#pragma once

#include "app-frame/flow/FlowTree.h"
#include "app-frame/flow/Link.h"
#include "minigame/framework/MinigameModule.h"
#include "teamplay/service/NetworkView.h"

namespace Tandrel::Multiplayer {

/// A state of a game, whether this device alone moves the flow or the room does.
class IGameFlowNode {
 public:
  /// One way to move a flow, and the remote call that asks for it.
  struct Move {
    const char* call;
    void (NodeHandle::*apply)();
    bool isImmediate = false;
  };

  explicit IGameFlowNode(Ref<Node> node) : _node(node) {}
  virtual ~IGameFlowNode() = default;

  Event<>& onVisit() const { return _node->onVisit; }
  Event<>& onLeave() const { return _node->onLeave; }
  Event<>& onResume() const { return _node->onResume; }
  Event<>& onSuspend() const { return _node->onSuspend; }
  const std::string& id() const { return _node->id; }
  bool isCurrent() const { return _node && _node->isCurrent(); }

  void Next();
  void Set();
  void SetImmediate();
  void Push();
  void PushImmediate();
  void PopUntilRemoved();
  void PopUntilRemovedImmediate();

 protected:
  virtual void Make(const Move& move) = 0;

  const Ref<Node> _node;
};

using GameFlowNodeRef = std::shared_ptr<IGameFlowNode>;

/// The flow of a game, which waits for `Run`.
class IGameFlow : public MinigameModule {
 public:
  /// A link for each id, one after the other.
  explicit IGameFlow(const std::vector<std::string>& ids = {});

  Ref<LinkGroup> linkGroup;  ///< May be a template.

  /// Nothing while no node is current.
  GameFlowNodeRef current();
  /// Nothing when there is no such node.
  GameFlowNodeRef TryGetNodeInfo(std::string_view id) const;
  virtual GameFlowNodeRef GetNode(std::string_view id) { return Wrap(_tree->GetNode(id)); }
  /// Starts at the root.
  virtual void Run();

 protected:
  virtual GameFlowNodeRef Wrap(Ref<Node> node) const = 0;

  const Ref<FlowTree> _tree = Attach<FlowTree>();

 private:
  GameFlowNodeRef _current;
};

/// Moves on this device alone.
class SimpleGameFlow : public IGameFlow {
 public:
  using IGameFlow::IGameFlow;

 private:
  GameFlowNodeRef Wrap(Ref<Node> node) const override;
};

/// Moves alike on all devices of the room. Only the master client's moves count, and they take effect when
/// they come back from the server.
class NetworkGameFlow : public IGameFlow {
 public:
  explicit NetworkGameFlow(const std::vector<std::string>& ids = {});

  /// Also runs the flow.
  GameFlowNodeRef GetNode(std::string_view id) override;
  /// Only the first call does anything.
  void Run() override;

 private:
  GameFlowNodeRef Wrap(Ref<Node> node) const override;
  void Receive(const IGameFlowNode::Move& move, const std::string& id);

  const Ref<NetworkView> _view = Attach<NetworkView>();
  bool _isRunning = false;
};

/// Runs every flow of its scene. For testers, the key E moves the networked ones on.
class MultiplayerGameFlowController : public MinigameModule {
  void OnEnableModule() override { _gameFlows = minigameBehaviour().GetManyModel<IGameFlow>(); }
  void OnFirstFrame() override;
  void OnFrame() override;

  std::vector<Ref<IGameFlow>> _gameFlows;
};

}  // namespace Tandrel::Multiplayer
