#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

// clang-format off
enum class MinigameRuntimePlatform {
  Default = -1,
  OSXEditor = 0, OSXPlayer = 1, WindowsPlayer = 2, OSXWebPlayer = 3, OSXDashboardPlayer = 4,
  WindowsWebPlayer = 5, WindowsEditor = 7, IPhonePlayer = 8, Android = 11, NaCl = 12, WebGLPlayer = 17,
  MetroPlayerX86 = 18, WSAPlayerX86 = 18, MetroPlayerX64 = 19, WSAPlayerX64 = 19,
  MetroPlayerARM = 20, WSAPlayerARM = 20, WP8Player = 21,
};
// clang-format on

/// A game's settings for one kind of device; a game derives its own.
class MinigamePlatformSpecificData : public Component {
 public:
  MinigameRuntimePlatform platform = MinigameRuntimePlatform::Default;
  bool isEnableMultiplayerMode = false;
};

/// Picks the settings for the device that the game runs on. An entry that is not of the type asked for is an
/// error.
class MinigamePlatformSpecific : public MinigameModule {
 public:
  std::vector<Ref<MinigamePlatformSpecificData>> platformSpecifics;

  template <class T>
  std::vector<Ref<T>> GetData() const {
    std::vector<Ref<T>> all;
    for (const Ref<MinigamePlatformSpecificData>& data : platformSpecifics) all.push_back(*As<T>(data));
    return all;
  }
  template <class T>
  Ref<T> GetDataForCurrentPlatform() const {
    const Ref<MinigamePlatformSpecificData> data = GetDataFor(currentPlatform());
    return data ? Ref<T>(*As<T>(data)) : nullptr;
  }
  /// The first entry for the platform, else the first `Default` entry, else nothing.
  Ref<MinigamePlatformSpecificData> GetDataFor(MinigameRuntimePlatform platform) const;

 private:
  static MinigameRuntimePlatform currentPlatform();
};

}  // namespace Tandrel
