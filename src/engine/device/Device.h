#pragma once

#include <string>

#include "engine/data/EnumNames.h"

namespace Engine {

NAMED_ENUM(Platform, Desktop, Android, IOS)
NAMED_ENUM(NetworkReachability, NotReachable, CarrierData, LocalNetwork)

/// The device that the app runs on.
struct Device {
  /// The setting "platform" lets a developer try another one's ways.
  static Platform platform();
  /// Made at random on the first run and kept with the settings, apart from the saves that it is the key to.
  static const std::string& id();
  static std::string name();
  static std::string model();
  /// With its version.
  static std::string operatingSystem();
  static std::string operatingSystemFamily();
  static int memoryMegabytes();

  /// Whether any network is attached, as of the last second; the setting "network" overrules it.
  static NetworkReachability networkReachability();

  /// Else the screen sleeps as the system has it.
  static void KeepScreenAwake(bool isAwake);

  /// Has the system's browser, or whatever else handles the address, open it.
  static bool OpenAddress(const std::string& address);
  static void CopyToClipboard(const std::string& text);
};

}  // namespace Engine
