#pragma once

#include <optional>

#include "teamplay/service/NetworkView.h"
#include "teamplay/service/RoomService.h"

namespace Tandrel::Multiplayer {

/// One key of a player's or a room's properties, as a T. A key that is missing reads as T's default, and so
/// does, with a warning, a value of another type.
template <class T>
class NetworkProperty {
 public:
  explicit NetworkProperty(std::string key) : key(std::move(key)) {}
  virtual ~NetworkProperty() = default;

  std::string key;

  bool isExisting() const { return !table()[key].isMissing(); }
  T value() const { return ValueIn(table()).value_or(T()); }
  /// Listeners hear of it only when the service reports the change.
  void value(const T& value) { SetProperty(JSONNode().Set(key, ToWire(value))); }

  virtual void AddOnUpdateListener(const typename Event<T>::Entry& listener) {
    _callbacks.AddCallbackTarget();
    _onUpdate += listener;
  }
  virtual void RemoveOnUpdateListeners(const typename Event<T>::Entry& listener) {
    _onUpdate -= listener;
    if (_onUpdate.isEmpty()) _callbacks.RemoveCallbackTarget();
  }

 protected:
  virtual const PropertyTable& table() const = 0;
  virtual void SetProperty(const PropertyTable& change) = 0;

  void InvokeOnUpdate(const PropertyTable& changes) const {
    if (const std::optional<T> changed = ValueIn(changes)) _onUpdate(*changed);
  }

  InRoomCallbacksListener _callbacks;

 private:
  std::optional<T> ValueIn(const PropertyTable& properties) const {
    if (properties[key].isMissing()) return std::nullopt;
    try {
      return FromWire<T>(properties[key]);
    } catch (const InvalidCastError&) {
      Log::Warning("The network property \"" + key + "\" holds a value of another type");
      return std::nullopt;
    }
  }

  Event<T> _onUpdate;
};

/// Only the local player's can be written.
template <class T>
class PlayerNetworkProperty : public NetworkProperty<T> {
 public:
  explicit PlayerNetworkProperty(std::string key)
      : PlayerNetworkProperty(roomService().localPlayer(), std::move(key)) {}
  PlayerNetworkProperty(const NetworkView& view, std::string key)
      : PlayerNetworkProperty(view.controller(), std::move(key)) {}
  PlayerNetworkProperty(std::shared_ptr<Player> player, std::string key)
      : NetworkProperty<T>(std::move(key)), _player(player ? std::move(player) : std::make_shared<Player>()) {
    this->_callbacks.onPlayerPropertiesUpdate += [this](const Player& changed, const PropertyTable& changes) {
      if (&changed == _player.get()) this->InvokeOnUpdate(changes);
    };
  }

 private:
  const PropertyTable& table() const override { return _player->properties; }
  void SetProperty(const PropertyTable& change) override {
    if (_player != roomService().localPlayer())
      throw InvalidOperationError("A device sets only its own player's properties");
    roomService().SetPlayerProperties(change);
  }

  const std::shared_ptr<Player> _player;
};

/// A write does nothing once this device has left the room. The service takes it from any member only where
/// the lobby lists the key already, and else from the master client alone.
template <class T>
class RoomNetworkProperty : public NetworkProperty<T> {
 public:
  explicit RoomNetworkProperty(std::string key, bool isVisibleInLobby = false)
      : RoomNetworkProperty(roomService().currentRoom(), std::move(key), isVisibleInLobby) {}
  RoomNetworkProperty(std::shared_ptr<Room> room, std::string key, bool isVisibleInLobby)
      : NetworkProperty<T>(std::move(key)),
        _room(room ? std::move(room) : std::make_shared<Room>()),
        _isVisibleInLobby(isVisibleInLobby) {
    this->_callbacks.onRoomPropertiesUpdate +=
        [this](const PropertyTable& changes) { this->InvokeOnUpdate(changes); };
  }

 private:
  const PropertyTable& table() const override { return _room->properties; }
  void SetProperty(const PropertyTable& change) override {
    if (_room != roomService().currentRoom()) return;
    std::vector<std::string> listed;
    if (_isVisibleInLobby) listed.push_back(this->key);
    roomService().SetRoomProperties(change, listed);
  }

  const std::shared_ptr<Room> _room;
  const bool _isVisibleInLobby;
};

/// Of a room in the lobby's list, which can only be read.
template <class T>
class RoomInfoNetworkProperty : public NetworkProperty<T> {
 public:
  RoomInfoNetworkProperty(RoomInfo roomInfo, std::string key)
      : NetworkProperty<T>(std::move(key)), _roomInfo(std::move(roomInfo)) {}

  void AddOnUpdateListener(const typename Event<T>::Entry&) override { Refuse("add listener"); }
  void RemoveOnUpdateListeners(const typename Event<T>::Entry&) override { Refuse("remove listener"); }

 private:
  const PropertyTable& table() const override { return _roomInfo.properties; }
  void SetProperty(const PropertyTable&) override { Refuse("set property"); }
  static void Refuse(const std::string& what) {
    Log::Warning("Can't " + what + " as [RoomInfo] properties as they are read-only. Use [Room] instead.");
  }

  const RoomInfo _roomInfo;
};

}  // namespace Tandrel::Multiplayer
