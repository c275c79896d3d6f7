#pragma once

#include "engine/core/Component.h"
#include "teamplay/service/Room.h"
#include "teamplay/service/Wire.h"

namespace Tandrel::Multiplayer {

/// Makes its object one and the same on all devices of a room, so that they can call each other on it. The
/// views of a scene are numbered in the order of their creation, which is the same everywhere.
///
///   _view->On("ScoreRPC", this, &Board::ScoreRPC);
///   _view->CallAll("ScoreRPC", 3);
class NetworkView : public Component {
 public:
  /// The player that has created the object, or the master client for the room's and the scene's objects.
  std::shared_ptr<Player> controller() const;
  bool isMine() const;

  /// Names the receiver of a call that the master client makes to all.
  void On(const std::string& name, std::function<void(const JSONNode& args)> receiver);
  template <class Self, class... Args>
  void On(const std::string& name, Self* self, void (Self::*method)(Args...)) {
    static_assert(sizeof...(Args) <= 1);
    On(name, [=]([[maybe_unused]] const JSONNode& args) { (self->*method)(FromWire<Args>(args[0])...); });
  }
  /// Names the receiver of a call that any device may make to the master client.
  void OnCallToMaster(const std::string& name, std::function<void()> receiver);

  /// Reaches every device by way of the server, this one and latecomers included. Only the master client's
  /// calls are sent.
  template <class... Args>
  void CallAll(const std::string& name, const Args&... args) const {
    Call(name, "all", JSONNode::Elements{ToWire(args)...});
  }
  void CallMaster(const std::string& name) const { Call(name, "master", {}); }

  enum class Owner { LocalPlayer, Room };
  /// Copies one of the scene's `NetworkTemplates` on every device, and here at once. An object of a player
  /// leaves with that player.
  static Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, Vec3 position, Vec3 angles,
                                      Owner owner);
  void DestroyEverywhere();

 private:
  friend class RoomService;

  void OnCreate() override;
  void OnDestroyed() override;

  void Call(const std::string& name, const char* to, JSONNode::Elements args) const;
  static void Receive(const JSONNode& message);
  static Ref<SceneObject> Create(const JSONNode& spawn);
  static void DestroyAllOf(int player);

  int _id = 0, _owner = 0;
  std::map<std::string, std::function<void(const JSONNode&)>> _fromMaster, _toMaster;
};

/// The templates that devices may have each other copy into this scene. Each carries a `NetworkView`.
class NetworkTemplates : public Component {
 public:
  explicit NetworkTemplates(std::vector<Ref<SceneObject>> templates) : templates(std::move(templates)) {}

  const std::vector<Ref<SceneObject>> templates;
  /// Whether each player may have copies of its own. Else there are only the room's, which the master client
  /// makes.
  bool areForPlayers = false;
};

}  // namespace Tandrel::Multiplayer
