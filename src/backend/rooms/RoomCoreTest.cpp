#include "backend/rooms/RoomCore.h"

#include "backend/test/Damage.h"
#include "engine/test/TestApp.h"

namespace TandrelBackend::Server {

class RoomCoreTest : public TestApp {
 protected:
  using Texts = std::vector<std::string>;
  static constexpr SocketService::Identity family{1, 5};

  RoomCoreTest() {
    rooms.send = [this](auto peer, std::string_view text) { heard[int(peer)].emplace_back(text); };
    rooms.close = [this](auto peer) { closed.insert(int(peer)); };
  }

  int Open(SocketService::Identity identity = family, const std::string& version = "1") {
    rooms.OnOpened(++_last, identity);
    Say(_last, R"({"op":"hello","nick":"Bo","version":")" + version + "\"}");
    heard[_last].clear();
    return _last;
  }
  void Say(int peer, const std::string& text) { rooms.OnMessage(peer, text); }
  int Join(int peer, const std::string& name = "lion") {
    Say(peer,
        R"({"op":"join","max":3,"props":{"C0":{"i":1},"C1":{"i":5},"secret":{"i":9}},"listed":["C0"],"name":")" +
            name + "\"}");
    return peer;
  }
  JSONNode Last(int peer) { return JSONNode::Parse(heard[peer].back()); }
  /// The kinds of what the peer has heard since the last call.
  Texts Take(int peer) {
    Texts kinds;
    for (const std::string& text : std::exchange(heard[peer], {}))
      kinds.push_back(JSONNode::Parse(text)["ev"].text());
    return kinds;
  }
  JSONNode::Elements List(int peer, const std::string& filter = "C0 == 1 AND C1 == 5") {
    Say(peer, R"({"op":"rooms","where":")" + filter + "\"}");
    return Last(peer)["list"].elements();
  }

  RoomCore rooms;
  std::map<int, Texts> heard;
  std::set<int> closed;

 private:
  int _last = 0;
};

TEST_F(RoomCoreTest, ALatecomerHearsWhatStillHoldsAndTheOldestPlayerBecomesMaster) {
  const int host = Join(Open()), guest = Join(Open());
  Say(host, R"({"op":"call","name":"Before","to":"all","keep":true})");
  Say(host, R"({"op":"scene","name":"Game"})");
  Say(host, R"({"op":"spawn","view":1001,"template":"Gone","room":true})");
  Say(host, R"({"op":"spawn","view":1002,"template":"Stays","room":true})");
  Say(host, R"({"op":"spawn","view":1003,"template":"Own"})");
  Say(host, R"({"op":"call","name":"Kept","to":"all","keep":true})");
  Say(guest, R"({"op":"call","name":"Tap","to":"master"})");
  Say(guest, R"({"op":"destroy","view":1002})");
  Say(host, R"({"op":"destroy","view":1001})");
  EXPECT_EQ(Take(host), (Texts{"joined", "enter", "call", "scene", "call", "call"}));
  rooms.OnClosed(host);
  EXPECT_EQ(Last(guest)["master"].integer(), 2);
  EXPECT_EQ(Take(guest),
            (Texts{"joined", "call", "scene", "spawn", "spawn", "spawn", "call", "destroy", "exit"}));

  const int late = Join(Open());
  EXPECT_EQ(JSONNode::Parse(heard[late][0])["scene"].text(), "Game");
  EXPECT_EQ(JSONNode::Parse(heard[late][1])["template"].text(), "Stays");
  EXPECT_EQ(Take(late), (Texts{"joined", "spawn", "call"}));

  Join(Open());
  EXPECT_EQ(Last(Join(Open()))["msg"].text(), "Room is full.");
}

TEST_F(RoomCoreTest, RoomsAreKeptApartByAccountTeamAndVersion) {
  const int host = Join(Open());
  ASSERT_EQ(List(Open()).size(), 1u);
  EXPECT_EQ(List(Open())[0]["props"].ToJSONText(), R"({"C0":{"i":1}})");
  EXPECT_TRUE(List(Open(), "C0 == 1 AND C1 == 6 OR 1").empty());
  for (const int stranger : {Open({2, 5}), Open({1, 6}), Open({}), Open(family, "2")}) {
    EXPECT_TRUE(List(stranger).empty());
    EXPECT_TRUE(Last(Join(stranger))["created"].boolean());
  }
  EXPECT_EQ(Take(host), Texts{"joined"});
  Say(host, R"({"op":"leave"})");
  EXPECT_TRUE(List(host).empty());

  for (int i = 0; i < RoomCore::mostRoomsOfTeam; ++i) Join(Open(), ToText(i));
  EXPECT_EQ(Take(Join(Open())), (Texts{"createFailed", "joinFailed"}));
}

TEST_F(RoomCoreTest, AnAccountHasSoManyRoomsAndDevicesWhateverItCallsThem) {
  int rooms = 0, devices = 0;
  while (Last(Join(Open({1, rooms % 5}, ToText(rooms))))["ev"].text() == "joined") ++rooms;
  EXPECT_EQ(rooms, RoomCore::mostRoomsOfAccount);
  for (devices = rooms + 1; closed.empty(); ++devices) Open({1, 5}, ToText(devices));
  EXPECT_EQ(devices, RoomCore::mostPeersOfAccount + 1);
  EXPECT_EQ(Last(Join(Open({2, 5})))["ev"].text(), "joined");
}

TEST_F(RoomCoreTest, AnOffenceCostsOnlyTheOffenderItsConnection) {
  const std::string much(RoomCore::largestProperties * 2 / 3, 'x');
  const std::string kept = R"({"op":"event","keep":true,"data":")" + much + "\"}";
  const std::vector<Texts> offences{{"]"},
                                    {R"({"op":"dance"})"},
                                    {R"({"op":"hello","nick":"","version":"2"})"},
                                    {R"({"op":"scene","name":"Game"})"},
                                    {R"({"op":"call","name":"NextRPC","to":"all"})"},
                                    {R"({"op":"spawn","view":2001,"template":"T","room":true})"},
                                    {R"({"op":"spawn","view":1001,"template":"T"})"},
                                    {R"({"op":"playerProps","props":{"a":[[[[[1]]]]]}})"},
                                    {R"({"op":"playerProps","props":{"a":")" + much + "\"}}"},
                                    {R"({"op":"roomProps","props":{"C0":")" + much + "\"}}"},
                                    {R"({"op":"event","data":")" + much + much + "\"}"},
                                    {kept, kept, kept, kept}};
  for (const Texts& offence : offences) {
    SCOPED_TRACE(offence[0].substr(0, 60));
    const int host = Join(Open()), offender = Join(Open());
    for (const std::string& text : offence) Say(offender, text);
    EXPECT_TRUE(closed.contains(offender));
    EXPECT_EQ(Last(host)["ev"].text(), "exit");
    Say(host, R"({"op":"call","name":"NextRPC","to":"all","keep":true})");
    EXPECT_EQ(Last(host)["ev"].text(), "call");
    rooms.OnClosed(host);
  }
}

TEST_F(RoomCoreTest, ShortRequestsThatMakeMuchWorkCountAsAFlood) {
  const std::string much(RoomCore::largestProperties * 2 / 3, 'x');
  const int host = Join(Open()), guest = Open();
  Say(host, R"({"op":"roomProps","props":{"C0":")" + much + "\"}}");
  EXPECT_TRUE(List(guest, "").empty()) << "a list of padded rooms would be long";
  for (int i = 0; i < 10'000 && !closed.contains(guest); ++i, heard.clear()) {
    Join(guest);
    Say(guest, R"({"op":"leave"})");
  }
  EXPECT_TRUE(closed.contains(guest));
}

TEST_F(RoomCoreTest, ManyDevicesOfAnAccountCantFloodTogether) {
  const std::string event = R"({"op":"event","data":")" + std::string(12'000, 'x') + "\"}";
  const int sibling = Join(Open()), neighbour = Join(Open({2, 5}));
  std::vector<int> crowd;
  for (int i = 0; i < 5 * RoomCore::mostPlayers; ++i) {
    crowd.push_back(Open());
    Say(crowd[i], R"({"op":"join","max":16,"name":"crowd )" + ToText(i / RoomCore::mostPlayers) + "\"}");
  }
  for (const int device : crowd) Say(device, event);
  EXPECT_FALSE(closed.empty());
  Say(sibling, R"({"op":"scene","name":"Game"})");
  Say(neighbour, event);
  EXPECT_FALSE(closed.contains(sibling) || closed.contains(neighbour));
}

TEST_F(RoomCoreTest, WhatAGuestPadsCostsNobodyElseTheConnection) {
  const std::string padding(RoomCore::largestProperties / 3, 'x');
  const int host = Join(Open()), guest = Join(Open());
  Say(guest, R"({"op":"roomProps","props":{"C0":")" + padding + "\"}}");
  // The app answers each change of the crew with the room's status.
  for (int i = 0; i < 200; ++i) Say(host, R"({"op":"roomProps","props":{"C1":{"i":5}}})");
  EXPECT_TRUE(closed.empty());
}

TEST_F(RoomCoreTest, AHistoryThatOthersHaveFilledCostsNobodyTheConnection) {
  const std::string event = R"({"op":"event","keep":true,"data":")" + std::string(1000, 'x') + "\"}";
  const int host = Join(Open());
  for (size_t kept = 0; kept < RoomCore::longestHistory; kept += event.size()) {
    const int guest = Join(Open());
    Say(guest, event);
    Say(guest, R"({"op":"leave"})");
  }
  Say(host, event);
  EXPECT_EQ(Last(host)["ev"].text(), "event");
  EXPECT_TRUE(closed.empty());
}

TEST_F(RoomCoreTest, WhatAHostHasFilledCostsTheNextOneNoConnection) {
  const std::string thousand(1000, 'x');
  const int host = Join(Open()), heir = Join(Open());
  for (int i = 0; i < 60; ++i) {
    Say(host, R"({"op":"roomProps","props":{"a)" + ToText(i) + R"(":")" + thousand + "\"}}");
    Say(host, R"({"op":"event","keep":true,"data":")" + thousand + "\"}");
  }
  Say(host, R"({"op":"leave"})");
  for (int i = 0; i < 10; ++i) {
    Say(heir, R"({"op":"roomProps","props":{"b":")" + thousand + "\"}}");
    Say(heir, R"({"op":"event","keep":true,"data":")" + thousand + "\"}");
  }
  EXPECT_TRUE(closed.empty());
}

TEST_F(RoomCoreTest, DamagedMessagesHarmNobodyElse) {
  const Texts sound{R"({"op":"hello","nick":"Bo","version":"1","props":{"_id":{"i":1}}})",
                    R"({"op":"lobby","name":"sqlLobby"})",
                    R"({"op":"rooms","where":"C0 == 1 AND C1 == 5"})",
                    R"({"op":"join","name":"whale","max":8,"props":{"C0":{"i":1}},"listed":["C0"]})",
                    R"({"op":"leave"})",
                    R"({"op":"roomProps","props":{"a":{"a":[[1,2,3]]}},"listed":["a"]})",
                    R"({"op":"playerProps","nick":"Al","props":{"color":{"v":[1,2,3]}}})",
                    R"({"op":"call","view":3,"name":"NextRPC","args":[{"s":"a"}],"to":"all","keep":true})",
                    R"({"op":"spawn","view":1001,"template":"T","pos":{"v":[1,2,3]},"room":true})",
                    R"({"op":"destroy","view":1001})",
                    R"({"op":"event","code":1,"data":{"i":3},"keep":true})",
                    R"({"op":"scene","name":"Game"})"};
  const int bystander = Join(Open());
  int guest = Join(Open()), master = Join(Open(), "own");
  for (int i = 0; i < 100'000; ++i) {
    int& peer = i % 2 ? guest : master;
    Say(peer, Damaged(RandomItem(sound)));
    if (closed.erase(peer)) peer = Join(Open(), i % 2 ? "lion" : "own");
    // A new scene empties the history, which each new guest would otherwise be told again.
    if (i % 200 == 0) Say(bystander, R"({"op":"scene","name":"Game"})");
    heard.clear();
  }
  Say(bystander, R"({"op":"call","name":"NextRPC","to":"all","keep":true})");
  EXPECT_EQ(Last(bystander)["name"].text(), "NextRPC");
}

}  // namespace TandrelBackend::Server
