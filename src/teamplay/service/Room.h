#pragma once

#include <map>
#include <memory>

#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace Tandrel::Multiplayer {

/// Values by key, each in the form that `ToWire` gives it.
using PropertyTable = JSONNode;

/// A device in a room, or this device wherever it is.
struct Player {
  int number = 0;  ///< Counts from 1 within a room.
  std::string nickName;
  PropertyTable properties = JSONNode::Object();
};

/// A room as the lobby shows it, with only its listed properties.
struct RoomInfo {
  std::string name;
  int playerCount = 0, maxPlayers = 0;
  PropertyTable properties = JSONNode::Object();
};

/// The room that this device is in.
struct Room {
  std::string name;
  int maxPlayers = 0, master = 0;
  PropertyTable properties = JSONNode::Object();
  std::map<int, std::shared_ptr<Player>> players;

  int playerCount() const { return int(players.size()); }
};

}  // namespace Tandrel::Multiplayer
