#include "engine/device/Device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <filesystem>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/data/Crypto.h"
#include "engine/data/Text.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/device/x11/ScreenSaver.h"

namespace Engine {

namespace {

utsname System() {
  utsname system{};
  uname(&system);
  return system;
}

struct Identity {
  std::string id = Find();

  static std::string Find() {
    if (std::string given = Settings::Get("device-id"); !given.empty()) return given;
    const std::string path = Settings::folder() + "/device-id";
    if (FileExists(path)) return Read(path);
    const std::string former = DataFolder::path() + "/device-id";  // the saves of earlier versions need it
    const std::string id = FileExists(former) ? Read(former) : Make(path);
    try {
      std::filesystem::create_directories(Settings::folder());
      WriteFile(path, id);
      std::filesystem::remove(former);
    } catch (const std::exception&) {  // phones have no such folder, and let nobody else into the app's data
      WriteFile(former, id);
    }
    return id;
  }

  /// A new id would cost the accounts that the app has kept itself, once somebody has signed in.
  static std::string Make(const std::string& path) {
    if (!FileExists(DataFolder::path() + "/user.sav") || !Settings::Get("backend-address").empty())
      return ToHex(RandomBytes(16));
    throw FileError(
        "The accounts on this device can't be opened, since a file is missing:\n" + path + "\n\n" +
        "It may be in a backup, or where XDG_CONFIG_HOME pointed last time (~/.config if it was unset).\n" +
        "Please put it back.\n\nTo begin anew instead, move this folder away:\n" + DataFolder::path());
  }

  /// An empty file is never replaced by a new id: that would cost all that was saved under the old one.
  static std::string Read(const std::string& path) {
    std::string id = ReadFile(path);
    if (!IsBlank(id)) return id;
    throw FileError(
        path + " is empty, and nothing saved here can be read without it.\n" +
        "Put it back from a backup. To begin anew instead, delete it and move this folder away:\n" +
        DataFolder::path());
  }
};

NetworkReachability LookForNetwork() {
  if (const auto given = EnumNames<NetworkReachability>::Parse(Settings::Get("network"))) return *given;
  ifaddrs* all;
  // Without a list of interfaces a network is assumed; a request will tell.
  if (getifaddrs(&all) != 0) return NetworkReachability::LocalNetwork;
  bool isAttached = false;
  for (const ifaddrs* one = all; one; one = one->ifa_next)
    isAttached |= (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
  freeifaddrs(all);
  return isAttached ? NetworkReachability::LocalNetwork : NetworkReachability::NotReachable;
}

}  // namespace

Platform Device::platform() {
  if (const auto given = EnumNames<Platform>::Parse(Settings::Get("platform"))) return *given;
#if defined(__ANDROID__)
  return Platform::Android;
#elif defined(__IPHONEOS__)
  return Platform::IOS;
#else
  return Platform::Desktop;
#endif
}

const std::string& Device::id() { return RunState<Identity>().id; }
std::string Device::name() { return System().nodename; }

std::string Device::model() {
  const std::string file = "/sys/devices/virtual/dmi/id/product_name";
  return FileExists(file) ? std::string(Trim(ReadFile(file))) : System().machine;
}

std::string Device::operatingSystem() {
  const utsname system = System();
  return std::string(system.sysname) + " " + system.release;
}

std::string Device::operatingSystemFamily() { return SDL_GetPlatform(); }
int Device::memoryMegabytes() { return SDL_GetSystemRAM(); }

NetworkReachability Device::networkReachability() {
  struct Seen {
    NetworkReachability value;
    double until = -1;
  };
  Seen& seen = RunState<Seen>();
  if (Time::unscaledNow() >= seen.until) seen = {LookForNetwork(), Time::unscaledNow() + 1};
  return seen.value;
}

void Device::KeepScreenAwake(bool isAwake) {
  if (isAwake) {
    SDL_DisableScreenSaver();
  } else {
    SDL_EnableScreenSaver();
    ResumeX11ScreenSaver();
  }
}

bool Device::OpenAddress(const std::string& address) {
  if (SDL_OpenURL(address.c_str()) == 0) return true;
  Log::Warning("Nothing on this device opens the address");
  return false;
}

void Device::CopyToClipboard(const std::string& text) {
  if (SDL_SetClipboardText(text.c_str()) != 0) Log::Warning("This device has no clipboard");
}

}  // namespace Engine
