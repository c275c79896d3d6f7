#pragma once

#include <chrono>
#include <compare>
#include <map>
#include <unordered_map>
#include <vector>

#include "backend/server/port/SocketService.h"
#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace TandrelBackend::Server {

/// The rooms in which devices play together. It puts all that the members of a room say into one order, and
/// keeps what a latecomer needs. A peer that breaks the rules in this folder's README is disconnected.
class RoomCore : public SocketService {
 public:
  static constexpr int mostPlayers = 16, mostRoomsOfTeam = 16, mostRooms = 20'000;
  /// An account's limits hold for all its teams and versions together. So twenty classes of a school may
  /// share an account, with three boats for each.
  static constexpr int mostRoomsOfAccount = 64, mostPeersOfAccount = 8 * mostRoomsOfAccount;
  // In bytes. Members other than the master may together fill only half of a room's properties and history,
  // so that they can't use up what the master needs. `mostPerSecond` counts a peer's requests and what they
  // make the service write. A room that lists more than `largestListing` isn't shown: devices ask for the
  // list again and again.
  static constexpr size_t longestName = 128, longestRequest = 16 << 10, largestPlayer = 1 << 10,
                          largestProperties = 16 << 10, largestListing = 1 << 10, longestHistory = 64 << 10,
                          mostKeptOfMember = 4 << 10, mostPerSecond = 512 << 10;
  /// What an account's devices together may make the service take in and send out, in bytes. Beyond it,
  /// whoever has more than an equal part is disconnected. All devices of a school stay far below it.
  static constexpr size_t mostPerSecondOfAccount = 8 << 20;
  /// An object's view is its creator's number times this, plus a count. Smaller views belong to the scene.
  static constexpr int viewsPerPlayer = 1000;

  enum class JoinFailure { Full = 2, NotAllowed = 3, AlreadyInRoom = 4 };

  void OnOpened(Connection connection, std::optional<Identity> identity) override;
  void OnMessage(Connection connection, std::string_view text) override;
  void OnClosed(Connection connection) override;

 private:
  /// What keeps rooms apart: a peer sees only those of its own lobby. Guests are user 0 of team 0.
  struct Lobby {
    int user = 0, team = 0;
    std::string version;  // of the app

    auto operator<=>(const Lobby&) const = default;
  };
  struct Peer;

  /// Properties by name. They are kept and told as JSON text, since a tree can take a hundred times the
  /// memory and the time.
  class Properties {
   public:
    /// Answers false, and changes nothing, when there is no space left for the changes. Fails with an
    /// InvalidDataError for changes that are larger than the limit by themselves.
    bool Merge(const JSONNode& changes, size_t limit);
    JSONNode operator[](const std::string& name) const;
    std::string ToJSONText() const;
    std::string ToJSONText(const JSONNode& names) const;

   private:
    OrderedMap<std::string, std::string> _texts;  // such as "a":1 for a
    size_t _size = 2;                             // of all, as JSON
  };

  struct Kept {
    std::string message;
    int view = 0;   // of the object that the message creates
    int owner = 0;  // the player with whom that object leaves; 0 is the room
    int sender = 0;
  };
  struct Room {
    std::string name, scene;
    int maxPlayers = 0, lastNumber = 0;
    Properties properties;
    std::string family;  // what a filter has to name, to find the room
    JSONNode listed = JSONNode::Array();
    std::map<int, Peer*> players;  // by number
    std::vector<Kept> history;

    int master() const { return players.begin()->first; }
    bool Merge(const JSONNode& changes, size_t limit);
  };
  struct Peer {
    Connection connection = 0;
    Lobby lobby;
    bool hasGreeted = false;
    std::string nick;
    Properties properties;
    Room* room = nullptr;
    int number = 0;
    size_t bytesThisSecond = 0, trafficThisSecond = 0;

    bool isMaster() const { return room->master() == number; }
    size_t ShareOf(size_t limit) const { return isMaster() ? limit : limit / 2; }
    std::string Describe() const;
  };

  struct Account {
    int peers = 0;
    size_t trafficThisSecond = 0;
  };

  void Handle(Peer& peer, std::string_view text);
  void Greet(Peer& peer, const JSONNode& request);
  void JoinLobby(Peer& peer, const JSONNode& request);
  void ListRooms(Peer& peer, const JSONNode& request);
  void Join(Peer& peer, const JSONNode& request);
  void Leave(Peer& peer, const JSONNode& request);
  void Ping(Peer& peer, const JSONNode& request);
  void SetRoomProperties(Peer& peer, const JSONNode& request);
  void SetPlayerProperties(Peer& peer, const JSONNode& request);
  void Call(Peer& peer, const JSONNode& request);
  void Spawn(Peer& peer, const JSONNode& request);
  void Destroy(Peer& peer, const JSONNode& request);
  void RaiseEvent(Peer& peer, const JSONNode& request);
  void LoadScene(Peer& peer, const JSONNode& request);

  bool HasSpaceFor(const Lobby& lobby) const;
  Room* Create(const Peer& creator, const JSONNode& request);
  void Admit(Peer& peer, Room& room);
  void Remove(Peer& peer);
  static bool Keep(Peer& sender, Kept kept);
  void Tell(const Peer& peer, const std::string& message);
  void Tell(const Peer& peer, const JSONNode& message) { Tell(peer, message.ToJSONText()); }
  void TellAll(const Room& room, const std::string& message, const Peer* except = nullptr);

  std::unordered_map<Connection, Peer> _peers;
  std::unordered_map<int, Account> _accounts;
  std::map<Lobby, std::map<std::string, Room>> _lobbies;
  int _roomCount = 0;
  std::chrono::steady_clock::time_point _secondBegan;
  // In bytes, for the request that is being handled. The traffic counts a message for each who gets it.
  size_t _written = 0, _traffic = 0;
};

}  // namespace TandrelBackend::Server
