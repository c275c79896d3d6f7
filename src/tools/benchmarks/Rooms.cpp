#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "backend/lms/Messages.h"
#include "backend/server/Accounts.h"
#include "backend/test/RawClient.h"
#include "engine/data/Format.h"
#include "engine/device/Files.h"

namespace TandrelBackend {

namespace {

constexpr int roomCount = 200, roomsOfTeam = 3, playersOfRoom = 8, port = 18'097;

struct Team {
  std::string authorization;
  int id = 0;
};

std::vector<Team> RegisterTeams(const std::string& folder) {
  Server::Accounts accounts({folder}, 10);
  std::vector<Team> teams;
  while (int(teams.size()) * roomsOfTeam < roomCount) {
    const LMS::RegistrationRequestBody form{
        "Ann",    "Lee",   Format("ann{0}@example.org", teams.size()), "sea biscuits", "sea biscuits", "GB",
        "PARENT", "friend"};
    const std::string token =
        "Token " +
        accounts.Serve({"POST", "auth/registration", "", form.ToJSON().ToJSONText()}).body["key"].text();
    teams.push_back({token, accounts.Serve({"POST", "teams", token}).body["id"].integer()});
  }
  return teams;
}

/// Runs the program `server`, which lies beside the benchmarks, for as long as this object exists.
class ServerProcess {
 public:
  explicit ServerProcess(std::string folder) {
    std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("server"),
                number = ToText(port);
    char* arguments[] = {program.data(), folder.data(), number.data(), nullptr};
    if (posix_spawn(&_id, program.c_str(), nullptr, nullptr, arguments, environ))
      throw InvalidOperationError("Build the program server first");
    std::this_thread::sleep_for(std::chrono::seconds(2));
  }
  ~ServerProcess() {
    kill(_id, SIGTERM);
    waitpid(_id, nullptr, 0);
  }

  double peakMegabytes() const {
    std::ifstream status(Format("/proc/{0}/status", _id));
    double kilobytes = 0;
    for (std::string word; status >> word;) {
      if (word == "VmHWM:") status >> kilobytes;
    }
    return kilobytes / 1024;
  }

 private:
  pid_t _id = 0;
};

void ReadUntil(RawClient& client, const char* kind) {
  while (JSONNode::Parse(client.Receive().value())["ev"].text() != kind) {
  }
}

std::vector<RawClient> FillRoom(const Team& team, int number) {
  std::vector<RawClient> players;
  for (int i = 0; i < playersOfRoom; ++i) {
    RawClient& player = players.emplace_back(port);
    player.Upgrade(Format("/rooms?team={0}", team.id), team.authorization);
    player.Send(R"({"op":"hello","version":"1","nick":"Bo","props":{"_id":{"i":1},"_avc":{"b":4}}})");
    player.Send(R"({"op":"join","max":8,"name":")" + ToText(number) + "\"}");
    ReadUntil(player, "joined");
  }
  return players;
}

/// The time from a master client's call until every player of its room has received it, for each room in
/// turn.
void Rooms(benchmark::State& state) {
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = std::min<rlim_t>(files.rlim_max, 8192);
  setrlimit(RLIMIT_NOFILE, &files);

  const TemporaryFolder folder;
  const std::vector<Team> teams = RegisterTeams(folder.path);
  const ServerProcess server(folder.path);
  std::vector<std::vector<RawClient>> rooms;
  for (int i = 0; i < roomCount; ++i) rooms.push_back(FillRoom(teams[i / roomsOfTeam], i));

  std::vector<double> milliseconds;
  for (auto _ : state) {
    std::vector<RawClient>& room = rooms[milliseconds.size() % roomCount];
    const auto start = std::chrono::steady_clock::now();
    room[0].Send(
        R"({"op":"call","view":1,"name":"NextRPC","args":[{"s":"roundStart"}],"to":"all","keep":true})");
    for (RawClient& player : room) ReadUntil(player, "call");
    milliseconds.push_back(
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  std::ranges::sort(milliseconds);
  state.counters["median ms"] = milliseconds[milliseconds.size() / 2];
  state.counters["99 % ms"] = milliseconds[milliseconds.size() * 99 / 100];
  state.counters["server MB"] = server.peakMegabytes();
}
BENCHMARK(Rooms)->Name("rooms")->Iterations(25 * roomCount)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace TandrelBackend
