#include "app-frame/audio/AudioChannel.h"
#include "backend/test/Damage.h"
#include "engine/device/Settings.h"
#include "engine/drawing/View.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointers.h"
#include "engine/test/Finger.h"
#include "teamplay/games/CustomAxisSorter.h"
#include "teamplay/games/GameInputController.h"
#include "teamplay/prototype/DOvaPlayerBehaviour.h"
#include "teamplay/rooms/Requests.h"
#include "teamplay/test/TeamPlayTest.h"
#include "teamplay/zone/DashboardUI.h"
#include "teamplay/zone/RoomUI.h"

namespace Tandrel::Multiplayer {

class TeamFamilyTest : public TeamPlayTest {
 protected:
  TeamFamilyTest() { backEnd.Choose(family.learners[0]); }

  ScriptedPeer Peer(const std::string& name, int avatar = int(PhonemeKey::B)) {
    return {backEnd.server->port(), family, name, avatar};
  }
  void OpenZone() {
    Play("TeamPlayZone");
    Pass(2);
  }
  void StartSearch() {
    OpenZone();
    BoardTheLion();
    Tap("Start");
    PassUntil([] { return IsInPhase("roundStart"); });
  }
  static ActivityRoomStatus status() { return ActivityRoomProperties().status.value(); }

  TestBackEnd backEnd;
  const Family family = backEnd.SignInFamily({"Amira"});
};

TEST_F(TeamPlayTest, OneDevicePlaysTwiceWithTheAppsOwnBackEnd) {
  Play("TeamPlayZone");
  BoardTheLion();
  Tap("Game");
  Tap("Star Search");
  for (int game = 0; game < 2; ++game) {
    EXPECT_EQ(FindAny<ActivitySelection>()->text(), "Star Search");
    Tap("Start");
    for (int round = 0; round < 5; ++round) {
      PassUntil([] { return IsInPhase("roundStart"); });
      const auto targets = FindAny<NetworkTargets>();
      ASSERT_EQ(targets->targets().size(), 1u);
      EXPECT_EQ(targets->targets()[0]->gameElement(),
                FindAny<IGameContentRepository>()->GetFirstTarget(round)->target);
      TapTarget(0);
      Pass(.5f);
      ASSERT_TRUE(IsInPhase("roundStart")) << "The others haven't heard yet whom to find";
      Finger::Tap(Vec2{0, -2.5f});
      Pass(.5f);
      ASSERT_TRUE(IsInPhase("roundStart"));
      const int decoy = 1 + round % 4;
      for (int tap = 0; tap < 5; ++tap) TapTarget(decoy);
      Pass(1.5f);
      ASSERT_TRUE(IsInPhase("roundStart")) << "A finger that taps on and on ends no round by a decoy";
      TapTarget(round == 0 ? 0 : decoy);
      Pass(.5f);
      ASSERT_TRUE(IsInPhase("roundEnd"));
      EXPECT_EQ(AudioChannel::GetVOXAudioSource()->clip(),
                FindClip(round == 0 ? "teamplay.found.1.en-GB" : "teamplay.shown.1.en-GB"))
          << "A child is praised for its own finds only";
    }
    PassUntil([] { return IsIn("TeamPlayZone"); });
    Pass(1);
  }
  Tap("Back");
  EXPECT_TRUE(Shows("Team Whale") && roomService().inLobby());
  Tap("Back");
  EXPECT_TRUE(IsIn("ShipDashboard") && !roomService().isConnected());
}

TEST_F(TeamFamilyTest, BoatsShowTheirRoomsAndKeepATapThatIsUnderWay) {
  ScriptedPeer whale = Peer("Ben"), parrot = Peer("Chloe");
  whale.Join("whale", 1);
  parrot.Join("parrot");
  parrot.Say(R"({"op":"roomProps","props":{"__arp_sta":{"b":2}},"listed":["__arp_sta"]})");
  OpenZone();
  const auto boats = FindAny<RoomList>()->views();
  EXPECT_EQ(boats[2]->status(), ActivityRoomStatus::Running);
  EXPECT_FALSE(boats[2]->interactable());

  Tap("Team Whale");
  EXPECT_TRUE(Shows("There is no room on that boat"));
  Tap("OK");

  Finger finger;
  finger.Press(*boats[0]);
  Pass(5);
  finger.Release();
  Pass(1);
  ASSERT_TRUE(roomService().inRoom());
  EXPECT_EQ(roomService().currentRoom()->name, boats[0]->id);

  std::vector<ScriptedPeer> crew;
  for (int players = 2; players <= 8; ++players) {
    crew.push_back(Peer("Mate"));
    crew.back().Join("lion");
    Pass(.3f);
    EXPECT_EQ(status(), players < 7 ? ActivityRoomStatus::Open : ActivityRoomStatus::Full);
  }
}

TEST_F(TeamFamilyTest, AGuestIgnoresNonsenseAndTakesOverWhenTheHostLeaves) {
  ScriptedPeer host = Peer("Ben", 200);
  host.Join("lion");
  host.Say(R"({"op":"roomProps","props":{"__arp_aci":{"i":99}}})");
  OpenZone();
  BoardTheLion();
  EXPECT_TRUE(Shows("Ben") && Shows("Amira"));
  EXPECT_FALSE(FindAny<ActivitySelection>()->interactable());

  for (const char* nonsense :
       {R"({"op":"scene","name":"Learners"})", R"({"op":"call","view":1,"name":"Dance","to":"all"})",
        R"({"op":"spawn","view":1001,"template":"teamSearchTarget","pos":{"v":[0,0,0]},"rot":{"v":[0,0,0]}})",
        R"({"op":"roomProps","props":{"__arp_sta":{"b":2}}})", R"({"op":"leave"})"}) {
    host.Say(nonsense);
    Pass(.3f);
  }
  ASSERT_TRUE(IsIn("TeamPlayZone"));
  EXPECT_FALSE(Shows("Ben"));
  Tap("Start");
  EXPECT_EQ(status(), ActivityRoomStatus::Open) << "an unknown activity must not lock the room";
  Tap("Star Search");
  Tap("Start");
  EXPECT_TRUE(IsIn("TeamSearch"));
}

TEST_F(TeamFamilyTest, AHostWhoPlaysAboutKeepsNobodyInTheBoat) {
  OpenZone();
  BoardTheLion();
  Pass(70);
  ScriptedPeer guest = Peer("Ben");
  guest.Join("lion");
  const auto dawdle = [&](int seconds) {
    for (; seconds > 0; --seconds, Pass(1)) Finger::Tap(Vec2{-8, 1});
  };
  dawdle(50);
  EXPECT_TRUE(IsIn("TeamPlayZone")) << "A host waits for a crew, and a crew for its host";
  dawdle(15);
  EXPECT_TRUE(IsIn("TeamSearch"));
}

TEST_F(TeamFamilyTest, TheWheelUrgesNobodyAndMayBeTurned) {
  OpenZone();
  BoardTheLion();
  Tap("Game");
  Tap("Star Search");
  Pass(20);
  EXPECT_THROW(Finger::Find("tutorial-hand"), ArgumentError) << "The captain waits for friends";
  Finger finger;
  finger.Press(*Finger::Find("Start"));
  finger.MoveTo({0, 0});
  finger.Release();
  Pass(1);
  EXPECT_TRUE(IsIn("TeamSearch"));
}

TEST_F(TeamFamilyTest, OnlyTheFirstTapOfARoundMovesTheGameOn) {
  StartSearch();
  ScriptedPeer guest = Peer("Ben");
  guest.Join("lion");
  const auto tap = [&](int times) {
    while (times-- > 0) guest.Say(R"({"op":"call","view":5,"name":"EvaluateCorrectEvent","to":"master"})");
    Pass(.5f);
  };
  tap(1000);
  ASSERT_TRUE(roomService().inRoom()) << "the room would not keep as many answers";
  ASSERT_TRUE(IsInPhase("roundEnd"));
  tap(1);
  EXPECT_TRUE(IsInPhase("roundEnd"));
}

TEST_F(TeamFamilyTest, ALatecomerCanBoardOnlyDuringTheEndingOfAGame) {
  StartSearch();
  // A device of the crew has written this before it heard that the boat had left.
  ScriptedPeer guest = Peer("Ben");
  guest.Join("lion");
  guest.Say(R"({"op":"roomProps","props":{"__arp_sta":{"b":1}},"listed":["__arp_sta"]})");
  FindAny<IGameFlow>()->GetNode("roundSetup")->Set();
  Pass(1);
  PassUntil([] { return IsInPhase("roundStart"); });
  EXPECT_EQ(status(), ActivityRoomStatus::Running);
  FindAny<IGameFlow>()->GetNode("gameEnd")->Set();
  Pass(1);
  EXPECT_TRUE(IsIn("TeamSearch"));
  EXPECT_EQ(status(), ActivityRoomStatus::Open);
}

TEST_F(TeamFamilyTest, AGuestCanNeitherAddTargetsNorMoveThem) {
  StartSearch();
  const auto places = FindAny<NetworkScreenPositionPoints>()->shuffledOnScreenPoints();
  ScriptedPeer guest = Peer("Ben");
  guest.Join("lion");
  guest.Say(
      R"({"op":"spawn","view":2001,"template":"teamSearchTarget","pos":{"v":[0,0,0]},"rot":{"v":[0,0,0]}})");
  guest.Say(R"({"op":"roomProps","props":{"__spp_sOn":{"a":[[99,99,0]]}},"listed":["__spp_sOn"]})");
  Pass(.5f);
  EXPECT_EQ(FindAny<NetworkTargets>()->allTargets.size(), 5u);
  EXPECT_EQ(FindAny<NetworkScreenPositionPoints>()->shuffledOnScreenPoints(), places);
}

TEST_F(TeamFamilyTest, TheHostMarksTheTargetsForAll) {
  StartSearch();
  const auto targets = FindAny<NetworkTargets>();
  EXPECT_FALSE(targets->IsAllTargetsOffscreen());
  const std::vector<Ref<SceneObject>> seen{targets->decoys()[0]->object(), targets->targets()[0]->object()};
  EXPECT_TRUE(NetworkTargets::HasCorrectTarget(seen));
  targets->SetAllTargetsValidServer(false);
  Pass(.5f);
  EXPECT_FALSE(NetworkTargets::HasCorrectTarget(seen));
}

TEST_F(TeamFamilyTest, AChildWhoLeavesAsTheGameStartsIsNotTakenAlong) {
  ScriptedPeer host = Peer("Ben");
  host.Join("lion");
  OpenZone();
  BoardTheLion();
  Finger finger;
  finger.Press(*Finger::Find("Back"));
  host.Say(R"({"op":"scene","name":"TeamSearch"})");
  finger.Release();
  Pass(1);
  EXPECT_TRUE(Shows("Team Whale") && roomService().inLobby());
}

TEST_F(TeamFamilyTest, AnotherAccountsTokenReachesNoRoomOfTheFamily) {
  OpenZone();
  BoardTheLion();
  Family stranger = backEnd.Register({"Eve"}, "eve@example.org");
  stranger.user = family.user;
  ScriptedPeer inOwnTeam(backEnd.server->port(), stranger, "Eve");
  EXPECT_TRUE(inOwnTeam.Say(R"({"op":"rooms","where":""})").at(0)["list"].elements().empty());
  const JSONNode join = JSONNode().Set("op", "join").Set("name", roomService().currentRoom()->name);
  EXPECT_TRUE(inOwnTeam.Say(join.ToJSONText()).at(0)["created"].boolean());

  LMSManager::LogOut();
  OpenZone();
  EXPECT_TRUE(Shows("Lost in the fog")) << "a server of its own lets no guest in";
}

TEST_F(TeamFamilyTest, WithoutTheServerAChildGetsBackToTheShip) {
  for (const bool tapsTheButton : {true, false}) {
    StartSearch();
    if (!tapsTheButton) {  // the ending must not lead the host back to the boat
      FindAny<IGameFlow>()->GetNode("gameEnd")->Set();
      Pass(1);
    }
    backEnd.Stop();
    Pass(1);
    EXPECT_TRUE(Shows("Lost in the fog"));
    if (tapsTheButton) Tap("Back to the ship");
    Pass(tapsTheButton ? 0 : 13);
    EXPECT_TRUE(IsIn("ShipDashboard") && !Shows("Lost in the fog"));
    backEnd.Start();
  }
}

TEST_F(TeamFamilyTest, AnAppThatPausesLeavesItsRoom) {
  StartSearch();
  ScriptedPeer guest = Peer("Ben");
  guest.Join("lion");
  app.TellPause(true);
  std::vector<JSONNode> heard;
  while (heard.empty()) heard = guest.Say(R"({"op":"destroy"})");
  EXPECT_EQ(heard[0]["ev"].text(), "exit");
  app.TellPause(false);
  Pass(2);
  EXPECT_TRUE(Shows("Team Lion"));
}

TEST_F(TeamPlayTest, AServerThatSaysNothingIsGivenUp) {
  struct : Server::RoomCore {
    void OnMessage(Connection, std::string_view) override {}
  } mute;
  const TemporaryFolder accounts;
  const Server::HTTPServer server(
      {.store = {accounts.path}, .port = {.admitsGuests = true, .patience = 600}, .rooms = &mute});
  Settings::Set("backend-address", server.address());
  Play("TeamPlayZone");
  Run(RoomService::patience - 1);
  EXPECT_FALSE(Shows("Lost in the fog"));
  Run(2);
  EXPECT_TRUE(Shows("Lost in the fog"));
  Play("Start");
  Run(1);
  EXPECT_FALSE(Shows("Lost in the fog")) << "It stays behind when the app asks who is playing";
}

/// Slips its messages in before its answers.
class MeddlingRooms : public Server::RoomCore {
 public:
  std::vector<std::string> messages;
  std::atomic<size_t> left = 0;

 private:
  void OnMessage(Connection connection, std::string_view text) override {
    for (int i = 0; i < 100 && left > 0; ++i) send(connection, messages[--left]);
    RoomCore::OnMessage(connection, text);
  }
};

class MeddlingRoomsTest : public TeamPlayTest {
 protected:
  MeddlingRoomsTest() { Settings::Set("backend-address", server.address()); }

  MeddlingRooms rooms;
  const TemporaryFolder accounts;
  const Server::HTTPServer server{
      {.store = {accounts.path}, .port = {.admitsGuests = true, .patience = 600}, .rooms = &rooms}};
};

TEST_F(MeddlingRoomsTest, DamagedMessagesDoNotCrashTheGame) {
  const std::vector<std::string> sound{
      R"({"ev":"call","view":1,"name":"SetImmediateRPC","args":[{"s":"roundStart"}],"to":"all"})",
      R"({"ev":"call","view":2,"name":"CreateRoundElementsRPC","args":[],"to":"all"})",
      R"({"ev":"call","view":3,"name":"SetAllTargetsValidRPC","args":[{"b":1}],"to":"all"})",
      R"({"ev":"call","view":4,"name":"SetupAllTargetsRPC","args":[{"i":2}],"to":"all"})",
      R"({"ev":"spawn","view":2001,"owner":0,"template":"teamSearchTarget","pos":{"v":[1,2,0]},"rot":{"v":[0,0,0]}})",
      R"({"ev":"destroy","view":2001})",
      R"({"ev":"roomProps","props":{"__spp_sOf":{"a":[[1,2,3]]},"__gcr_rkA":{"s":"{\"rounds\":[{\"targets\":[{\"target\":5,\"decoys\":[6]}]}]}"}}})",
      R"({"ev":"enter","player":{"number":2,"nick":"Bo","props":{"_avc":{"b":4}}}})",
      R"({"ev":"playerProps","player":2,"nick":"Bo","props":{"color":{"v":[1,0,0]}}})",
      R"({"ev":"exit","player":2,"master":1})",
      R"({"ev":"event","code":1,"data":{"i":3}})",
      R"({"ev":"scene","name":"Start"})"};
  for (int i = 0; i < 100'000; ++i) rooms.messages.push_back(Damaged(RandomItem(sound)));
  Play("TeamSearch");
  PassUntil([] { return IsInPhase("roundStart"); });

  rooms.left = rooms.messages.size();
  PassUntil([&] { return rooms.left == 0; });
  Pass(1);
  EXPECT_TRUE(IsIn("TeamSearch") && roomService().inRoom());
  EXPECT_GT(log.size(), 20'000u) << "most of them are worth a warning";
}

TEST_F(MeddlingRoomsTest, ListenersHearWhatOnlyOtherServicesReport) {
  rooms.messages = {
      R"({"ev":"authentication","data":"a"})",  R"({"ev":"regions","data":"r"})",
      R"({"ev":"lobbyStatistics","data":"s"})", R"({"ev":"friends","data":"f"})",
      R"({"ev":"webRpc","data":"w"})",          R"({"ev":"joinRandomFailed","code":7,"msg":"j"})"};
  ConnectRequest().Send();
  Pass(1);
  std::string heard;
  NetworkCallbacksListener listener;
  for (Event<const JSONNode&>* event :
       {&listener.connection.onCustomAuthenticationResponse, &listener.connection.onRegionListReceived,
        &listener.lobby.onLobbyStatisticsUpdate, &listener.matchmaking.onFriendListUpdate,
        &listener.webRpc.onWebRpcResponse}) {
    *event += [&](const JSONNode& data) { heard += data.text(); };
  }
  listener.AddCallbackTarget();
  rooms.left = rooms.messages.size();
  JoinOrCreateRoomRequest()
      .SetRoomName("alone")
      .SetOnJoinedRandomFailed([&](int code, const std::string& why) { heard += why + std::to_string(code); })
      .SetOnJoinedRoom([&] { heard += "joined"; })
      .Send();
  Pass(1);
  EXPECT_EQ(heard, "j7wfsra") << "the request is over with its failure";
}

TEST_F(TeamFamilyTest, InThePrototypePlayersPaintAndRemoveThingsForAll) {
  ScriptedPeer other = Peer("Ben");
  other.Say(R"({"op":"join","name":"0","max":4})");
  other.Say(
      R"({"op":"spawn","view":1001,"template":"sharedSearchPlayer","pos":{"v":[5,0,0]},"rot":{"v":[0,0,0]}})");
  for (const char* id : {"0", "-1", "10"})
    other.Say(R"({"op":"event","code":1,"keep":true,"data":{"i":)" + std::string(id) + "}}");
  Play("TeamSharedSearch");
  Pass(2);
  EXPECT_TRUE(Shows("Room Player Count: 2"));
  ASSERT_EQ(FindAll<DOva::DOvaPlayerBehaviour>().size(), 2u);
  const auto swans = FindAll<DOva::DOvaObject>();
  ASSERT_EQ(swans.size(), 9u);

  other.Say(R"({"op":"playerProps","props":{"color":{"v":[1,0,0]},"selectedObjectId":{"i":1}}})");
  Finger::Tap(View::Current().Flatten(swans[1]->object().position() + Vec3(0, 1)).value());
  Pass(.5f);
  EXPECT_EQ(swans[0]->Get<Sprite>()->color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(swans[1]->Get<Sprite>()->color.g, PlayerNetworkProperty<Vec3>("color").value().y);
  Keyboard::Current().Press(Key('e'));
  other.Say(R"({"op":"leave"})");
  Pass(.5f);
  EXPECT_FALSE(swans[1]);
  EXPECT_EQ(FindAll<DOva::DOvaPlayerBehaviour>().size(), 1u);
}

class OfflineRoomTest : public TeamPlayTest {
 protected:
  OfflineRoomTest() {
    ConnectRequest()
        .SetIsOfflineMode(true)
        .SetUserIdentity({.id = 12, .name = "Bo", .avatarCode = PhonemeKey::NONE})
        .SetOnJoinedLobby([] { JoinOrCreateRoomRequest().SetRoomName("alone").Send(); })
        .Send();
    Pass(1);
  }
};

TEST_F(OfflineRoomTest, RequestsAndPropertiesReportOnceTheServiceHasAnswered) {
  const UserIdentityPlayerProperties identity;
  EXPECT_TRUE(identity.name().starts_with("learner-"));
  EXPECT_EQ(SQLLobbyFilter::UserIdAndTeamId(identity), "C0 == 0 AND C1 == 0");
  std::string failure;
  ConnectRequest().SetOnFailConnect([&](std::string why) { failure = why; }).Send();
  EXPECT_EQ(failure, "Already connected to the network.");

  RoomNetworkProperty<ActivityRoomStatus> status("s");
  std::vector<ActivityRoomStatus> heard;
  status.AddOnUpdateListener([&](ActivityRoomStatus value) { heard.push_back(value); });
  status.value(ActivityRoomStatus::Running);
  RoomNetworkProperty<int>("other").value(1);
  EXPECT_FALSE(status.isExisting());
  Step();
  EXPECT_EQ(heard, std::vector{ActivityRoomStatus::Running});
  EXPECT_EQ(roomService().currentRoom()->properties["s"].ToJSONText(), R"({"b":2})");
  EXPECT_EQ(RoomNetworkProperty<std::string>("s").value(), "");
  EXPECT_THROW(status.value(ActivityRoomStatus(256)), OverflowError);
}

TEST_F(OfflineRoomTest, MovesComeOneAFrameAndBatchesOfRoundsAddUp) {
  Play([](Scene& scene) {
    const auto game = scene.Add<MinigameBehaviour>();
    game->Add<NetworkGameFlow>(std::vector<std::string>{"a", "b", "c"});
    game->Add<SimpleGameFlow>(std::vector<std::string>{"x", "y"});
    game->Add<MultiplayerGameFlowController>();
    const auto rounds = game->Add<NetworkCharacterGameContentRepository>();
    rounds->targetPerRound = rounds->decoyPerRound = 2;
    rounds->semirandomSelector = {AssetOf<HistoryQueueSelectionBuilder>("Any"),
                                  AssetOf<RuntimeCacheStorage>("Any")};
    scene.At({0, 1.234f}).Add<CustomAxisSorter>()->offset = 10;
  });
  EXPECT_EQ(FindAny<CustomAxisSorter>()->Get<SortingGroup>()->order, -113);

  const Ref<IGameFlow> flow = FindAny<NetworkGameFlow>(), local = FindAny<SimpleGameFlow>();
  flow->GetNode("b")->Set();
  flow->GetNode("b")->Next();
  local->current()->Next();
  Step();
  EXPECT_EQ(flow->current()->id() + local->current()->id(), "by");
  flow->Run();
  local->Run();
  Step();
  EXPECT_EQ(flow->current()->id() + local->current()->id(), "cx");

  using Move = void (IGameFlowNode::*)();
  const std::pair<Move, Move> moves[] = {
      {&IGameFlowNode::Push, &IGameFlowNode::PopUntilRemoved},
      {&IGameFlowNode::PushImmediate, &IGameFlowNode::PopUntilRemovedImmediate}};
  for (const auto& [push, pop] : moves) {
    ((*flow->GetNode("a")).*push)();
    Step();
    EXPECT_EQ(flow->current()->id(), "a");
    ((*flow->GetNode("a")).*pop)();
    Step();
    EXPECT_EQ(flow->current()->id(), "c");
  }

  const auto rounds = FindAny<IGameContentRepository>();
  rounds->CreateRoundElements(2);
  rounds->CreateRoundElements(1);
  Step();
  ASSERT_EQ(rounds->maxRoundCount(), 3);
  while (const RoundElements* round = rounds->GetNextRoundElements()) {
    EXPECT_EQ(round->targets.at(0).decoys.size(), 2u);
    EXPECT_TRUE(round->targets.at(1).decoys.empty());
  }
  EXPECT_EQ(rounds->currentRoundIndex(), 3);
}

TEST_F(TeamPlayTest, AGameDecidesOnSecondFingersUntilItsExit) {
  Play([](Scene& scene) {
    scene.Add<MinigameBehaviour>()->Add<MinigameFlow>()->Attach<GameInputController>();
  });
  EXPECT_FALSE(Pointers::Current().takesSeveral);
  FindAny<MinigameFlow>()->exit->SetImmediate();
  EXPECT_TRUE(Pointers::Current().takesSeveral);
  FindAny<MinigameFlow>()->initialize->SetImmediate();
  Play([](Scene&) {});
  EXPECT_TRUE(Pointers::Current().takesSeveral) << "also when the game is left without its exit";
}

}  // namespace Tandrel::Multiplayer
