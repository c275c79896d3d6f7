#include "teamplay/service/NetworkView.h"

#include "backend/rooms/RoomCore.h"
#include "engine/core/App.h"
#include "teamplay/service/RoomService.h"

namespace Tandrel::Multiplayer {

namespace {

struct Views {
  std::map<int, Ref<NetworkView>> byId;
  int created = 0;
};

Ref<SceneObject> KnownTemplate(const std::string& name, bool isForPlayer) {
  if (const auto known = FindAny<NetworkTemplates>(); known && (known->areForPlayers || !isForPlayer)) {
    for (const Ref<SceneObject>& original : known->templates) {
      if (original->blueprint()->name == name) return original;
    }
  }
  throw InvalidDataError("The scene has no such template");
}

}  // namespace

void NetworkView::OnCreate() {
  auto& views = RunState<Views>().byId;
  if (!_id) {
    while (views.contains(++_id)) {
    }
  }
  views[_id] = this;
}

void NetworkView::OnDestroyed() {
  std::erase_if(RunState<Views>().byId, [this](const auto& entry) { return entry.second == this; });
}

std::shared_ptr<Player> NetworkView::controller() const {
  const std::shared_ptr<Room>& room = roomService().currentRoom();
  if (!room) return nullptr;
  const auto found = room->players.find(_owner ? _owner : room->master);
  return found == room->players.end() ? nullptr : found->second;
}

bool NetworkView::isMine() const { return controller() == roomService().localPlayer(); }

void NetworkView::On(const std::string& name, std::function<void(const JSONNode&)> receiver) {
  _fromMaster[name] = std::move(receiver);
}

void NetworkView::OnCallToMaster(const std::string& name, std::function<void()> receiver) {
  _toMaster[name] = [receiver = std::move(receiver)](const JSONNode&) { receiver(); };
}

void NetworkView::Call(const std::string& name, const char* to, JSONNode::Elements args) const {
  const bool isToAll = to == std::string_view("all");
  if (isToAll && !roomService().isMasterClient()) return;
  roomService().Send("call", JSONNode()
                                 .Set("view", _id)
                                 .Set("name", name)
                                 .Set("args", std::move(args))
                                 .Set("to", to)
                                 .Set("keep", isToAll));
}

Ref<SceneObject> NetworkView::Instantiate(const Ref<SceneObject>& original, Vec3 position, Vec3 angles,
                                          Owner owner) {
  constexpr int perPlayer = Server::RoomCore::viewsPerPlayer;
  const int me = roomService().localPlayer()->number;
  const JSONNode spawn = JSONNode()
                             .Set("view", me * perPlayer + RunState<Views>().created++ % perPlayer)
                             .Set("template", original->blueprint()->name)
                             .Set("pos", ToWire(position))
                             .Set("rot", ToWire(angles))
                             .Set("room", owner == Owner::Room)
                             .Set("owner", owner == Owner::Room ? 0 : me);
  roomService().Send("spawn", spawn);
  return Create(spawn);
}

Ref<SceneObject> NetworkView::Create(const JSONNode& spawn) {
  const Vec3 position = FromWire<Vec3>(spawn["pos"]), angles = FromWire<Vec3>(spawn["rot"]);
  const int owner = spawn["owner"].integer();
  return Copy(KnownTemplate(spawn["template"].text(), owner != 0), {}, [&](SceneObject& copy) {
    copy.position(position);
    copy.angles(angles);
    const auto view = copy.Get<NetworkView>();
    view->_id = spawn["view"].integer();
    view->_owner = owner;
  });
}

void NetworkView::DestroyEverywhere() {
  roomService().Send("destroy", JSONNode().Set("view", _id));
  object().Destroy();
}

void NetworkView::DestroyAllOf(int player) {
  for (const auto& [id, view] : RunState<Views>().byId) {
    if (view && view->_owner == player) view->object().Destroy();
  }
}

void NetworkView::Receive(const JSONNode& message) {
  const std::string kind = message["ev"].text();
  const auto& views = RunState<Views>().byId;
  const auto found = views.find(message["view"].integer());
  if (kind == "spawn") {
    if (found != views.end() || message["view"].integer() <= 0)
      throw InvalidDataError("The view is not free");
    return void(Create(message));
  }
  if (found == views.end()) throw InvalidDataError("There is no such view");
  NetworkView& view = *found->second;
  if (kind == "destroy" && found->first >= Server::RoomCore::viewsPerPlayer) return view.object().Destroy();

  const auto& receivers = message["to"].text() == "master" ? view._toMaster : view._fromMaster;
  const auto receiver = receivers.find(message["name"].text());
  if (kind != "call" || receiver == receivers.end()) throw InvalidDataError("There is no such call");
  receiver->second(message["args"]);
}

}  // namespace Tandrel::Multiplayer
