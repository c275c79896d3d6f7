#include <malloc.h>
#include <sys/resource.h>
#include <termios.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <iostream>

#include "backend/server/Commands.h"
#include "backend/server/HTTPServer.h"
#include "engine/device/Files.h"

using namespace TandrelBackend;
using namespace TandrelBackend::Server;

static constexpr char help[] =
    R"(Runs the back end by itself, for several copies of the app or behind a web server.

  server FOLDER [PORT]

It keeps its accounts in the folder and listens on this machine alone, on port 8090 unless another is named.
docs/server.md tells its settings.

  server FOLDER COMMAND

changes the accounts, also while the server runs:

)";

static int Help() {
  std::cerr << help << commandsHelp;
  return 2;
}

/// A setting from the environment or from settings.json in the server's folder, named as the app's settings
/// are.
static std::string Setting(const std::string& folder, const std::string& name,
                           const std::string& usual = {}) {
  const char* given = std::getenv(ToUpper("tandrel_" + Replace(name, "-", "_")).c_str());
  if (given && *given) return given;
  const std::string file = folder + "/settings.json";
  try {
    const JSONNode all = FileExists(file) ? JSONNode::Parse(ReadFile(file)) : JSONNode();
    return all[name] ? all[name].text() : usual;
  } catch (const FormatError&) {
    throw FormatError("The settings can't be read: " + file);  // the error itself may quote a secret
  }
}

/// The usual limit of 1,024 open files is soon reached by connections that stall.
static void AllowManyConnections() {
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = std::min<rlim_t>(files.rlim_max, 65'536);
  setrlimit(RLIMIT_NOFILE, &files);
}

/// Without this, the C library would keep the memory of long bodies and records for later.
static void ReturnLargeMemory() { mallopt(M_MMAP_THRESHOLD, 256 << 10); }

static int Serve(const Store::Options& store, int port) {
  HTTPServer::Options options{
      .store = store,
      .port = {.address = Setting(store.folder, "listen-address", Port::loopback),
               .number = port,
               .certificate = Setting(store.folder, "certificate"),
               .key = Setting(store.folder, "certificate-key"),
               .proxy = Setting(store.folder, "proxy-address", Port::loopback)},
      .contentFolder = std::filesystem::read_symlink("/proc/self/exe").replace_filename("content/")};
  AllowManyConnections();
  ReturnLargeMemory();

  sigset_t endings;
  sigemptyset(&endings);
  for (const int signal : {SIGINT, SIGTERM}) sigaddset(&endings, signal);
  pthread_sigmask(SIG_BLOCK, &endings, nullptr);
  const HTTPServer server(options);
  std::cerr << "Give the app the setting backend-address = "
            << Replace(server.address(), "//0.0.0.0:", "//THIS-MACHINE:") << "\n";
  int signal;
  return sigwait(&endings, &signal);
}

/// Keeps what is typed at a terminal from being shown, for as long as it exists.
class HiddenTyping {
 public:
  HiddenTyping() {
    if (tcgetattr(STDIN_FILENO, &_before) != 0) return;
    termios hidden = _before;
    hidden.c_lflag = (hidden.c_lflag & ~tcflag_t(ECHO)) | ECHONL;
    tcsetattr(STDIN_FILENO, TCSANOW, &hidden);
    std::cerr << "New password: ";
  }
  ~HiddenTyping() { tcsetattr(STDIN_FILENO, TCSANOW, &_before); }

 private:
  termios _before{};
};

/// The id that the app has given this device for its user; the key of the app's own store comes from it.
static std::string DeviceId() {
  const auto environment = [](const char* name) -> std::string {
    const char* value = std::getenv(name);
    return value ? value : "";
  };
  const std::string given = environment("XDG_CONFIG_HOME"),
                    folder = (given.empty() ? environment("HOME") + "/.config" : given) + "/tandrel",
                    set = Setting(folder, "device-id");
  return set.empty() ? ReadFile(folder + "/device-id") : set;
}

static int Visit(Store::Options store, const std::vector<std::string>& words) {
  store.isVisit = true;
  if (FileExists(store.folder + "/sealed.db")) store.cipherKey = Store::KeyOfDevice(DeviceId());
  Accounts accounts(store, Accounts::usualPasswordIterations);
  std::optional<HiddenTyping> typing;
  if (words[0] == "set-password") typing.emplace();
  return RunCommand(accounts, words, std::cin, std::cout) ? 0 : Help();
}

int main(int count, char** arguments) {
  if (count < 2 || arguments[1][0] == '-') return Help();
  try {
    const Store::Options store{.folder = arguments[1], .postgreSQL = Setting(arguments[1], "database")};
    if (count > 3) return Visit(store, {arguments + 2, arguments + count});
    const std::optional<int> port = count == 3 ? ParseNumber<int>(arguments[2]) : 8090;
    return port && *port >= 0 && *port <= 65'535 ? Serve(store, *port) : Help();
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
