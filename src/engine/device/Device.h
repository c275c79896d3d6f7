#pragma once

#include <string>

#include "engine/data/EnumNames.h"

namespace Engine {

NAMED_ENUM(Platform, Desktop, Android, IOS)
NAMED_ENUM(NetworkReachability, NotReachable, CarrierData, LocalNetwork)

/// The device that the app runs on.
struct Device {
  /// The setting "platform" overrules it, so that a developer can try a phone's behaviour on a desktop.
  static Platform platform();
  /// The device's id: random, made on the first run. It is kept with the settings, away from the saves whose
  /// key is derived from it.
  static const std::string& id();
  static std::string name();
  static std::string model();
  /// The system's name and version.
  static std::string operatingSystem();
  static std::string operatingSystemFamily();
  static int memoryMegabytes();

  /// Whether any network is attached, as of the last second; the setting "network" overrules it.
  static NetworkReachability networkReachability();

  /// With false, the screen sleeps as the system's settings say.
  static void KeepScreenAwake(bool isAwake);

  /// Has the system's browser, or whatever else handles the address, open it.
  static bool OpenAddress(const std::string& address);
  static void CopyToClipboard(const std::string& text);
};

}  // namespace Engine
