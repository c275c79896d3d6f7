#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

#include <filesystem>
#include <thread>

#include "backend/account/calls/ProgressSaver.h"
#include "engine/data/Format.h"
#include "engine/device/Settings.h"
#include "teamplay/rooms/Requests.h"
#include "teamplay/test/TeamPlayTest.h"

namespace Tandrel::Multiplayer {

/// One process holds one app, so each test starts three more of itself as the children's devices. Amira is
/// the host. The processes wait for each other by notes in the server's folder, never by the clock.
class ThreeDevicesTest : public TeamPlayTest {
 protected:
  static inline const std::vector<std::string> children{"Amira", "Ben", "Chloe"};

  /// Whose device this process is; empty in the process that has started them.
  static std::string ownChild() {
    return Settings::Get("test-notes").empty() ? "" : Settings::Get("test-learner");
  }
  static std::string Note(const std::string& name) { return Settings::Get("test-notes") + "/" + name; }
  static std::string LogOf(const TestBackEnd& backEnd) { return backEnd.folder.path + "/devices.log"; }

  static std::vector<pid_t> StartDevices(TestBackEnd& backEnd) {
    const Family family = backEnd.Register(children);
    std::vector<pid_t> devices;
    for (const std::string& child : children) devices.push_back(StartDevice(backEnd, family, child));
    return devices;
  }

  /// Answers 0 when the device's test has passed.
  static int AwaitEnd(pid_t device) {
    int status = -1;
    waitpid(device, &status, 0);
    return status;
  }

  /// Signs in and boards the host's boat. The host starts the game once so many are aboard.
  void SetSail(int crew, bool comesLate = false) {
    const bool isHost = ownChild() == children[0];
    ProgressSaver::Start();
    Play("TeamPlayFamily");
    PassUntil([] { return roomService().inLobby(); });
    if (!isHost) AwaitNote(comesLate ? "round 2" : "aboard");
    if (comesLate) return JoinOrCreateRoomRequest().SetRoomName(ReadFile(Note("aboard"))).Send();
    BoardTheLion();
    if (!isHost) return;
    WriteFile(Note("aboard"), roomService().currentRoom()->name);
    AwaitOthers([=] { return roomService().currentRoom()->playerCount() == crew; });
    Tap("Start");
  }

  /// Leaves the cores to the other processes, and no crew waits in vain because a clock runs fast.
  void AwaitOthers(const std::function<bool()>& condition) {
    PassUntil([&] {
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
      return condition();
    });
  }
  void AwaitNote(const std::string& name) {
    AwaitOthers([&] { return FileExists(Note(name)); });
  }

 private:
  static pid_t StartDevice(const TestBackEnd& backEnd, const Family& family, const std::string& child) {
    const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
    std::vector<std::string> words{"env",
                                   "-u",
                                   "GTEST_SHARD_INDEX",
                                   "-u",
                                   "GTEST_TOTAL_SHARDS",
                                   "TANDREL_BACKEND_ADDRESS=" + backEnd.server->address(),
                                   "TANDREL_TEST_EMAIL=" + family.email,
                                   std::string("TANDREL_TEST_PASSWORD=") + backEnd.password,
                                   "TANDREL_TEST_LEARNER=" + child,
                                   "TANDREL_TEST_NOTES=" + backEnd.folder.path,
                                   Format("/proc/{0}/exe", getpid()),
                                   "--gtest_brief=1",
                                   Format("--gtest_filter={0}.{1}", test.test_suite_name(), test.name())};
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t device = 0;
    posix_spawn_file_actions_t output;
    posix_spawn_file_actions_init(&output);
    posix_spawn_file_actions_addopen(&output, STDOUT_FILENO, LogOf(backEnd).c_str(),
                                     O_WRONLY | O_CREAT | O_APPEND, 0600);
    EXPECT_EQ(posix_spawnp(&device, "env", &output, nullptr, arguments.data(), environ), 0);
    posix_spawn_file_actions_destroy(&output);
    return device;
  }
};

/// The parameter is the phase in which the host's device is killed; with "late", Chloe comes in round 2.
class ThreeDevicesGameTest : public ThreeDevicesTest, public testing::WithParamInterface<std::string> {
 protected:
  void PlayAs(const std::string& child) {
    app.scenes.onLoaded += [=, this](Ref<Scene> scene) {
      if (scene->name() == "TeamSearch") Watch(child == children[0]);
    };
    SetSail(GetParam() == "late" ? 2 : 3, GetParam() == "late" && child == "Chloe");
    PassUntil([&] { return !_rounds.empty(); });
    PassUntil([&] {
      TapWhenAllAreThere();
      return IsIn("TeamPlayZone");
    });
    Pass(1);
    EXPECT_TRUE(roomService().inRoom() && Shows(child) && !Shows("Team Lion"));
    WriteFile(Note(child), Join(_rounds, "\n"));
  }

  /// Notes what each round shows where, and kills the host in its phase.
  void Watch(bool isHost) {
    const auto flow = FindAny<IGameFlow>();
    flow->GetNode("roundStart")->onVisit() += [=, this] {
      std::string& round = _rounds.emplace_back();
      for (const Ref<GameTarget>& target : FindAny<NetworkTargets>()->allTargets) {
        const Vec3 place = target->object().position();
        round += Format("{0} {1} at {2:0.0},{3:0.0};", target->object().name(), int(target->isRightTarget),
                        place.x, place.y);
      }
      if (isHost && _rounds.size() == 2) WriteFile(Note("round 2"), "");
    };
    if (!isHost || GetParam() == "late") return;
    flow->GetNode(GetParam())->onVisit() += [this] {
      if (GetParam() != "gameStart" && _rounds.size() < 2) return;
      roomService().CatchUp();  // what it has begun of the phase reaches the others
      std::filesystem::remove_all(folder.path);
      raise(SIGKILL);
    };
  }

  /// All devices tap as soon as they can, so most rounds get several taps.
  void TapWhenAllAreThere() {
    if (!IsInPhase("roundStart") || roomService().isReplaying()) return;
    const bool awaitsChloe = GetParam() == "late" && roomService().currentRoom()->playerCount() < 3;
    if (awaitsChloe && (_rounds.size() == 2 || (_rounds.size() == 1 && !roomService().isMasterClient())))
      return;
    TapTarget(_rounds.size() % 2);
    Pass(1.2f);  // a decoy ends the round only after a pause
  }

 private:
  std::vector<std::string> _rounds;
};

TEST_P(ThreeDevicesGameTest, PlayFiveEqualRoundsAndComeBackToTheirBoat) {
  if (!ownChild().empty()) return PlayAs(ownChild());

  TestBackEnd backEnd;
  const std::vector<pid_t> devices = StartDevices(backEnd);
  for (const pid_t device : devices) {
    EXPECT_EQ(AwaitEnd(device), device == devices[0] && GetParam() != "late" ? SIGKILL : 0)
        << ReadFile(LogOf(backEnd));
  }

  const auto roundsOf = [&](const char* child) {
    return Split(ReadFile(backEnd.folder.path + "/" + child), "\n");
  };
  std::vector<std::string> rounds = roundsOf("Ben");
  ASSERT_EQ(std::set(rounds.begin(), rounds.end()).size(), 5u);
  for (const std::string& round : rounds) EXPECT_EQ(std::ranges::count(round, ';'), 5) << round;
  if (GetParam() == "late") {
    EXPECT_EQ(roundsOf("Amira"), rounds);
    rounds[0].clear();  // its targets were gone before Chloe came
  }
  EXPECT_EQ(roundsOf("Chloe"), rounds);
}

INSTANTIATE_TEST_SUITE_P(Cases, ThreeDevicesGameTest,
                         testing::Values("late", "gameStart", "roundSetup", "roundStart", "roundEnd",
                                         "gameEnd"),
                         [](const auto& info) { return info.param; });

TEST_F(ThreeDevicesTest, AllGetBackToTheShipWhenTheServerGoes) {
  if (!ownChild().empty()) {
    SetSail(3);
    PassUntil([] { return IsInPhase("roundStart"); });
    WriteFile(Note(ownChild()), "");
    AwaitOthers([] { return Shows("Lost in the fog"); });
    Pass(13);
    EXPECT_TRUE(IsIn("ShipDashboard") && !Shows("Lost in the fog"));
    return;
  }

  TestBackEnd backEnd;
  const std::vector<pid_t> devices = StartDevices(backEnd);
  for (const std::string& child : children)
    AwaitOthers([&] { return FileExists(backEnd.folder.path + "/" + child); });
  backEnd.Stop();
  for (const pid_t device : devices) EXPECT_EQ(AwaitEnd(device), 0) << ReadFile(LogOf(backEnd));
}

}  // namespace Tandrel::Multiplayer
