/*
 * Relays JSON messages between devices that share a room, and keeps the state a later member needs
 * to catch up. OnOpened registers a peer, and OnMessage passes its text to Handle, which picks one
 * method by the request's "op". Those methods change the room and answer through Tell and TellAll,
 * which also count the bytes that Handle then charges to the peer and its account. A broken rule
 * is thrown as an error and ends the connection, while a mere lack of space is refused without
 * one. Peers and rooms point at each other, so a peer has to pass through Remove before it is
 * erased. The state has no lock, so calls must come one after another.
 */
#include "backend/rooms/RoomCore.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/data/JSONText.h"

namespace TandrelBackend::Server {

// The error ends the request, but nothing undoes what the request has already changed in a room.
// Rules are therefore checked before the room is touched.
static void Require(bool condition, const char* rule) {
  if (!condition) throw InvalidDataError(rule);
}

static JSONNode Message(const char* kind) { return JSONNode::Object().Set("ev", kind); }

static std::string Bracketed(char opening, const std::vector<std::string>& parts, char closing) {
  return opening + Join(parts, ",") + closing;
}

// A missing name fails as well, but an empty one passes. The length counts bytes, not characters.
static std::string NameIn(const JSONNode& node) {
  Require(node.isText() && node.text().size() <= RoomCore::longestName, "A name is a short text.");
  return node.text();
}

// With 4 levels, {"a":{"b":{"c":{"d":1}}}} still passes; a fifth object or array inside it passes
// only if it is empty. The recursion itself goes no deeper than the levels allow.
static bool IsNestedWithin(const JSONNode& node, int levels) {
  const auto fits = [&](const JSONNode& part) { return levels > 0 && IsNestedWithin(part, levels - 1); };
  if (node.isArray()) return std::ranges::all_of(node.elements(), fits);
  return !node.isObject() || std::ranges::all_of(node.members(), fits, &JSONNode::Members::Entry::second);
}

static constexpr char tooLarge[] = "The properties are too large.";

bool RoomCore::Properties::Merge(const JSONNode& changes, size_t limit) {
  // Properties are passed on inside deeper messages, which the other devices must still be able to read.
  Require(IsNestedWithin(changes, 4), "The properties are nested too deep.");
  std::vector<std::pair<std::string, std::string>> texts;
  // The size starts at 2 for the braces, and each property adds its text and 1 for a comma.
  // Setting "a":1 in an empty set gives 2 + 5 + 1 = 8; changing it to "a":10 gives 8 - 6 + 7 = 9.
  size_t size = _size, added = 0;
  for (const auto& [name, value] : changes.members()) {
    texts.emplace_back(name, JSONNode(name).ToJSONText() + ":" + value.ToJSONText());
    const std::string* before = _texts.Find(name);
    added += texts.back().second.size() + 1;
    size -= before ? before->size() + 1 : 0;
  }
  size += added;
  Require(added <= limit, tooLarge);
  // A set that is already over the limit may still change as long as it doesn't grow. This matters
  // for members, whose limit is half of the master's: in a room of 10,000 bytes they can replace a
  // value by one of the same length.
  if (size > limit && size > _size) return false;
  // Nothing is stored before this point, so a refused change leaves the old properties whole.
  for (auto& [name, text] : texts) _texts[name] = std::move(text);
  _size = size;
  return true;
}

// Parses only the one property, wrapped in braces to make it a document of its own.
JSONNode RoomCore::Properties::operator[](const std::string& name) const {
  const std::string* text = _texts.Find(name);
  return text ? JSONNode::Parse("{" + *text + "}")[name] : JSONNode();
}

std::string RoomCore::Properties::ToJSONText() const {
  std::vector<std::string> all;
  for (const auto& [name, text] : _texts) all.push_back(text);
  return Bracketed('{', all, '}');
}

std::string RoomCore::Properties::ToJSONText(const JSONNode& names) const {
  std::vector<std::string> chosen;
  for (const JSONNode& name : names.elements()) {
    if (const std::string* text = _texts.Find(name.text())) chosen.push_back(*text);
  }
  return Bracketed('{', chosen, '}');
}

bool RoomCore::Room::Merge(const JSONNode& changes, size_t limit) {
  if (!properties.Merge(changes, limit)) return false;
  // ListRooms compares this text exactly, so its form must match what devices send. It is built
  // from the merged properties rather than from the changes, so that a change of C0 alone keeps
  // the earlier C1.
  if (family.empty() || !changes["C0"].isMissing() || !changes["C1"].isMissing())
    family = "C0 == " + properties["C0"]["i"].text() + " AND C1 == " + properties["C1"]["i"].text();
  return true;
}

static JSONNode WithListed(JSONNode listed, const JSONNode& request) {
  constexpr size_t mostListed = 16;
  for (const JSONNode& key : request["listed"].elements()) {
    // A key that is listed already costs nothing, even when the list is full. The list only grows,
    // and it is a copy, which the caller stores once the rest of the request has succeeded.
    if (std::ranges::count(listed.elements(), key)) continue;
    Require(listed.elements().size() < mostListed, "Too many properties are listed.");
    listed.Add(NameIn(key));
  }
  return listed;
}

std::string RoomCore::Peer::Describe() const {
  const JSONNode described = JSONNode::Object().Set("number", number).Set("nick", nick);
  return WithMember(described.ToJSONText(), "props", properties.ToJSONText());
}

void RoomCore::OnOpened(Connection connection, std::optional<Identity> identity) {
  const Identity who = identity.value_or(Identity());
  Account& account = _accounts[who.user];
  // A refused connection never enters _peers, so a later OnClosed for it returns early and doesn't
  // lower the count. All guests share the account of user 0, and so its limit.
  if (account.peers == mostPeersOfAccount) {
    send(connection, Message("bye").Set("cause", "There are too many devices.").ToJSONText());
    return close(connection);
  }
  ++account.peers;
  _peers[connection] = {.connection = connection, .lobby = {who.user, who.team, ""}};
}

void RoomCore::OnMessage(Connection connection, std::string_view text) {
  const auto found = _peers.find(connection);
  if (found == _peers.end()) return;
  try {
    Handle(found->second, text);
  } catch (const Error& error) {
    // The order matters: Tell needs the peer that OnClosed erases. By the time the connection is
    // closed the peer is gone, so another OnClosed for it does nothing.
    Tell(found->second, Message("bye").Set("cause", std::string(error.what()).substr(0, longestName)));
    OnClosed(connection);
    close(connection);
  }
}

void RoomCore::OnClosed(Connection connection) {
  const auto found = _peers.find(connection);
  if (found == _peers.end()) return;
  // Remove comes first because the room still points at this peer. The entry is erased last
  // because its user is needed to find the account.
  Remove(found->second);
  const auto account = _accounts.find(found->second.lobby.user);
  if (--account->second.peers == 0) _accounts.erase(account);
  _peers.erase(found);
}

void RoomCore::Handle(Peer& peer, std::string_view text) {
  struct Operation {
    void (RoomCore::*run)(Peer&, const JSONNode&);
    bool needsRoom = false;
  };
  // Methods marked as needing a room use peer.room without testing it, so a new operation that
  // does the same must be marked too.
  static const std::map<std::string, Operation> operations{
      {"hello", {&RoomCore::Greet}},
      {"lobby", {&RoomCore::JoinLobby}},
      {"rooms", {&RoomCore::ListRooms}},
      {"join", {&RoomCore::Join}},
      {"ping", {&RoomCore::Ping}},
      {"playerProps", {&RoomCore::SetPlayerProperties}},
      {"leave", {&RoomCore::Leave, true}},
      {"roomProps", {&RoomCore::SetRoomProperties, true}},
      {"call", {&RoomCore::Call, true}},
      {"spawn", {&RoomCore::Spawn, true}},
      {"destroy", {&RoomCore::Destroy, true}},
      {"event", {&RoomCore::RaiseEvent, true}},
      {"scene", {&RoomCore::LoadScene, true}}};

  // A flood would hold up all rooms, and fill the queues of the other members until the port drops them.
  if (const auto now = std::chrono::steady_clock::now(); now - _secondBegan > std::chrono::seconds(1)) {
    // One window serves everybody. It starts anew with the first message that comes more than a
    // second after its beginning.
    _secondBegan = now;
    for (auto& [connection, each] : _peers) each.bytesThisSecond = each.trafficThisSecond = 0;
    for (auto& [user, account] : _accounts) account.trafficThisSecond = 0;
  }
  // The request is charged and measured before it is parsed, so an oversized text never reaches
  // the parser.
  peer.bytesThisSecond += text.size();
  Require(text.size() <= longestRequest && peer.bytesThisSecond <= mostPerSecond,
          "That is too much at once.");

  const JSONNode request = JSONNode::Parse(text);
  const auto found = operations.find(NameIn(request["op"]));
  Require(found != operations.end(), "There is no such operation.");
  // The two sides must differ: before the greeting only "hello" passes, and after it everything
  // but "hello".
  Require(peer.hasGreeted != (found->first == "hello"), "A connection begins with one hello.");
  // What a device sent before it heard that it has left is no offence.
  if (!peer.room && found->second.needsRoom) return;
  // The traffic starts with the request's size, but _written starts at 0, since the request has
  // already been added to bytesThisSecond.
  _written = 0;
  _traffic = text.size();
  (this->*found->second.run)(peer, request);
  // What the answer wrote is tested against mostPerSecond only when the peer's next request
  // arrives.
  peer.bytesThisSecond += _written;
  peer.trafficThisSecond += _traffic;
  Account& account = _accounts.at(peer.lobby.user);
  account.trafficThisSecond += _traffic;
  // With 4 devices, an account over 8 MiB loses a sender that has passed 2 MiB itself; the others
  // go on. The request has already run by now, so its effects on the room remain.
  Require(account.trafficThisSecond <= mostPerSecondOfAccount ||
              peer.trafficThisSecond <= mostPerSecondOfAccount / account.peers,
          "That is too much at once.");
}

void RoomCore::Greet(Peer& peer, const JSONNode& request) {
  // The version completes the key of the peer's lobby. Remove finds the room by that key, so it
  // must not change afterwards, which the rule of a single hello ensures.
  peer.lobby.version = NameIn(request["version"]);
  peer.nick = NameIn(request["nick"]);
  Require(peer.properties.Merge(request["props"], largestPlayer), tooLarge);
  peer.hasGreeted = true;
  Tell(peer, Message("welcome").Set("region", "local"));
}

// Only echoes the name. The peer's lobby, which decides what rooms it sees, stays the same.
void RoomCore::JoinLobby(Peer& peer, const JSONNode& request) {
  Tell(peer, Message("lobby").Set("name", NameIn(request["name"])));
}

void RoomCore::Ping(Peer& peer, const JSONNode& request) {
  Tell(peer, Message("pong").Set("t", request["t"].integer()));
}

/// A filter is only ever compared with the one text that would select the room; nothing interprets it.
void RoomCore::ListRooms(Peer& peer, const JSONNode& request) {
  // Several families may be asked for at once, separated by semicolons; an empty text takes every
  // family.
  const std::vector<std::string> families = Split(NameIn(request["where"]), ";");
  const bool takesAll = request["where"].text().empty();
  std::vector<std::string> list;
  if (const auto lobby = _lobbies.find(peer.lobby); lobby != _lobbies.end()) {
    for (const auto& [name, room] : lobby->second) {
      if (!takesAll && !std::ranges::count(families, room.family)) continue;
      const std::string listed = room.properties.ToJSONText(room.listed);
      if (listed.size() > largestListing) continue;
      const JSONNode shown = JSONNode::Object()
                                 .Set("name", name)
                                 .Set("players", room.players.size())
                                 .Set("max", room.maxPlayers);
      list.push_back(WithMember(shown.ToJSONText(), "props", listed));
    }
  }
  Tell(peer, WithMember(Message("rooms").ToJSONText(), "list", Bracketed('[', list, ']')));
}

void RoomCore::Join(Peer& peer, const JSONNode& request) {
  const auto refuse = [&](const char* kind, JoinFailure code, const char* why) {
    Tell(peer, Message(kind).Set("code", int(code)).Set("msg", why));
  };
  if (peer.room) return refuse("joinFailed", JoinFailure::AlreadyInRoom, "Already in a room.");
  const std::string name = NameIn(request["name"]);
  const auto lobby = _lobbies.find(peer.lobby);
  // The test keeps the brackets in the next line from adding an empty room.
  const bool exists = lobby != _lobbies.end() && lobby->second.contains(name);
  Room* room = exists ? &lobby->second[name] : Create(peer, request);
  if (!room) {
    for (const char* kind : {"createFailed", "joinFailed"})
      refuse(kind, JoinFailure::NotAllowed, "There are too many rooms.");
    return;
  }
  // A new room always takes its creator, because Create sets room for at least one player.
  if (int(room->players.size()) >= room->maxPlayers)
    return refuse("joinFailed", JoinFailure::Full, "Room is full.");
  Admit(peer, *room);
}

bool RoomCore::HasSpaceFor(const Lobby& lobby) const {
  size_t ofAccount = 0, ofTeam = 0;
  // Lobbies are sorted by user first, so those of one account lie side by side. The whole lobby is
  // compared for ofTeam, so two versions of the app count separately there but together in
  // ofAccount.
  for (auto each = _lobbies.lower_bound({.user = lobby.user}); each != _lobbies.end(); ++each) {
    if (each->first.user != lobby.user) break;
    ofAccount += each->second.size();
    if (each->first == lobby) ofTeam = each->second.size();
  }
  return _roomCount < mostRooms && ofAccount < mostRoomsOfAccount && ofTeam < mostRoomsOfTeam;
}

/// Nothing when there are too many.
RoomCore::Room* RoomCore::Create(const Peer& creator, const JSONNode& request) {
  Room room{.name = request["name"].text(),
            .maxPlayers = std::clamp(request["max"].integer(), 1, mostPlayers),
            .listed = WithListed(JSONNode::Array(), request)};
  // Even the creator, soon the master, may fill only half of the space at first. The rules are
  // checked before the space, so a bad request is an offence even when there are too many rooms.
  Require(room.Merge(request["props"], largestProperties / 2), tooLarge);
  if (!HasSpaceFor(creator.lobby)) return nullptr;
  ++_roomCount;
  // Peers keep a pointer to the room, which stays valid because a std::map doesn't move its
  // elements when others come or go.
  return &(_lobbies[creator.lobby][room.name] = room);
}

void RoomCore::Admit(Peer& peer, Room& room) {
  peer.room = &room;
  // Numbers are never given twice in a room, so the views and kept messages of a member who left
  // can't be taken for a newcomer's.
  peer.number = ++room.lastNumber;
  // Sent before the peer is added, so that it doesn't hear of its own arrival. The master is read
  // only after adding it, since master() needs at least one player.
  TellAll(room, WithMember(Message("enter").ToJSONText(), "player", peer.Describe()));
  room.players[peer.number] = &peer;

  std::vector<std::string> players;
  for (const auto& [number, player] : room.players) players.push_back(player->Describe());
  const JSONNode joined = Message("joined")
                              .Set("name", room.name)
                              .Set("max", room.maxPlayers)
                              .Set("created", peer.number == 1)
                              .Set("me", peer.number)
                              .Set("master", room.master())
                              .Set("scene", room.scene)
                              .Set("history", room.history.size());
  Tell(peer, WithMember(WithMember(joined.ToJSONText(), "props", room.properties.ToJSONText()), "players",
                        Bracketed('[', players, ']')));
  // The "history" count in the message before tells the device how many of these follow.
  for (const Kept& kept : room.history) Tell(peer, kept.message);
}

void RoomCore::Leave(Peer& peer, const JSONNode&) {
  Remove(peer);
  Tell(peer, Message("left"));
}

void RoomCore::Remove(Peer& peer) {
  // Clearing the pointer first makes a second call harmless, such as when a peer leaves and then
  // disconnects.
  Room* room = std::exchange(peer.room, nullptr);
  if (!room) return;
  room->players.erase(peer.number);
  if (!room->players.empty()) {
    // Only objects owned by the player go. Kept calls and events have owner 0 and stay for
    // latecomers.
    std::erase_if(room->history, [&](const Kept& kept) { return kept.owner == peer.number; });
    // The player is already erased, so this names the new master, the lowest number left: when 1
    // leaves 1, 3 and 4, it is 3.
    return TellAll(*room,
                   Message("exit").Set("player", peer.number).Set("master", room->master()).ToJSONText());
  }
  auto& rooms = _lobbies[peer.lobby];
  // Erased by iterator, because the name belongs to the room that is being destroyed.
  rooms.erase(rooms.find(room->name));
  --_roomCount;
  if (rooms.empty()) _lobbies.erase(peer.lobby);
}

/// What the lobby doesn't list is the state of the game, which only the master changes.
void RoomCore::SetRoomProperties(Peer& peer, const JSONNode& request) {
  Room& room = *peer.room;
  const auto isListed = [&](const auto& entry) {
    return std::ranges::count(room.listed.elements(), JSONNode(entry.first));
  };
  // A single unlisted property makes the whole request of an ordinary member go unheeded, without
  // an answer.
  if (!peer.isMaster() && !std::ranges::all_of(request["props"].members(), isListed)) return;
  const JSONNode listed = peer.isMaster() ? WithListed(room.listed, request) : room.listed;
  // What earlier members have filled the room with is no offence of this one.
  if (!room.Merge(request["props"], peer.ShareOf(largestProperties))) return;
  room.listed = listed;
  TellAll(room, Message("roomProps").Set("props", request["props"]).ToJSONText());
}

/// Players set only their own properties.
void RoomCore::SetPlayerProperties(Peer& peer, const JSONNode& request) {
  if (request["nick"]) peer.nick = NameIn(request["nick"]);
  Require(peer.properties.Merge(request["props"], largestPlayer), tooLarge);
  // Outside a room the properties are only stored; Admit shows them to the others when the peer
  // enters.
  if (!peer.room) return;
  TellAll(*peer.room, Message("playerProps")
                          .Set("player", peer.number)
                          .Set("nick", peer.nick)
                          .Set("props", request["props"])
                          .ToJSONText());
}

void RoomCore::Call(Peer& peer, const JSONNode& request) {
  const Room& room = *peer.room;
  const std::string message = Message("call")
                                  .Set("view", request["view"].integer())
                                  .Set("name", NameIn(request["name"]))
                                  .Set("args", request["args"].elements())
                                  .Set("to", NameIn(request["to"]))
                                  .ToJSONText();
  // A call to the master goes to that one device and is never kept, whatever "keep" says. Any
  // other "to" is only passed on in the message, and everybody gets it, the sender included.
  if (request["to"].text() == "master") return Tell(*room.players.at(room.master()), message);
  Require(peer.isMaster(), "Only the master calls everybody.");
  // A call that finds no space in the history reaches nobody, so present and later members don't
  // come to differ.
  if (!request["keep"].boolean() || Keep(peer, {message})) TellAll(room, message);
}

void RoomCore::Spawn(Peer& peer, const JSONNode& request) {
  const int view = request["view"].integer(), owner = request["room"].boolean() ? 0 : peer.number;
  Require(owner || peer.isMaster(), "Only the master creates the room's objects.");
  // Player 2 may use views 2000 to 2999, since 2999 / 1000 = 2. Views below 1000 give 0, which is
  // no player's number. The creator's number counts even for an object that the room owns.
  Require(view / viewsPerPlayer == peer.number && !std::ranges::count(peer.room->history, view, &Kept::view),
          "The view is not free.");
  const std::string message = Message("spawn")
                                  .Set("view", view)
                                  .Set("owner", owner)
                                  .Set("template", NameIn(request["template"]))
                                  .Set("pos", request["pos"])
                                  .Set("rot", request["rot"])
                                  .ToJSONText();
  if (Keep(peer, {message, view, owner})) TellAll(*peer.room, message, &peer);
}

void RoomCore::Destroy(Peer& peer, const JSONNode& request) {
  const int view = request["view"].integer();
  const auto isDoomed = [&](const Kept& kept) {
    // Kept calls and events have view 0, so testing the view first protects them. Objects of the
    // room have owner 0, which leaves them to the master.
    return view && kept.view == view && (kept.owner == peer.number || peer.isMaster());
  };
  // Others hear of it only if something was removed, so a repeated request stays silent.
  if (std::erase_if(peer.room->history, isDoomed))
    TellAll(*peer.room, Message("destroy").Set("view", view).ToJSONText(), &peer);
}

void RoomCore::RaiseEvent(Peer& peer, const JSONNode& request) {
  const std::string message =
      Message("event").Set("code", request["code"].integer()).Set("data", request["data"]).ToJSONText();
  if (!request["keep"].boolean() || Keep(peer, {message})) TellAll(*peer.room, message);
}

void RoomCore::LoadScene(Peer& peer, const JSONNode& request) {
  Require(peer.isMaster(), "Only the master changes the scene.");
  peer.room->scene = NameIn(request["name"]);
  // Latecomers learn the scene from "joined", so the messages of the earlier scene are dropped.
  // The room's properties stay.
  peer.room->history.clear();
  TellAll(*peer.room, Message("scene").Set("name", peer.room->scene).ToJSONText());
}

/// Answers false when other members have used up the space, which is no offence of the sender.
bool RoomCore::Keep(Peer& sender, Kept kept) {
  size_t all = kept.message.size(), own = all;
  for (const Kept& earlier : sender.room->history) {
    all += earlier.message.size();
    if (earlier.sender == sender.number) own += earlier.message.size();
  }
  // Going over one's own allowance is an offence, but a room filled by others is not. When the
  // room holds 32,700 bytes, another 100 from an ordinary member would pass its half of 32,768, so
  // the answer is false.
  Require(own <= (sender.isMaster() ? longestHistory : mostKeptOfMember), "The room's history is too long.");
  if (all > sender.ShareOf(longestHistory)) return false;
  kept.sender = sender.number;
  sender.room->history.push_back(std::move(kept));
  return true;
}

void RoomCore::Tell(const Peer& peer, const std::string& message) {
  _written += message.size();
  _traffic += message.size();
  send(peer.connection, message);
}

void RoomCore::TellAll(const Room& room, const std::string& message, const Peer* except) {
  _written += message.size();
  // A message of 1,000 bytes to 16 players counts as 1,000 written but 16,000 of traffic. The
  // player in "except" is counted too.
  _traffic += message.size() * room.players.size();
  for (const auto& [number, player] : room.players) {
    if (player != except) send(player->connection, message);
  }
}

}  // namespace TandrelBackend::Server
