#include "minigame/ui/actors/MinigamePlatformSpecific.h"

#include "engine/device/Device.h"

namespace Tandrel {

Ref<MinigamePlatformSpecificData> MinigamePlatformSpecific::GetDataFor(
    MinigameRuntimePlatform platform) const {
  for (const MinigameRuntimePlatform wanted : {platform, MinigameRuntimePlatform::Default}) {
    for (const Ref<MinigamePlatformSpecificData>& data : platformSpecifics) {
      if (data->platform == wanted) return data;
    }
  }
  return {};
}

MinigameRuntimePlatform MinigamePlatformSpecific::currentPlatform() {
  switch (Device::platform()) {
    case Platform::Android: return MinigameRuntimePlatform::Android;
    case Platform::IOS: return MinigameRuntimePlatform::IPhonePlayer;
    default: return MinigameRuntimePlatform::Default;
  }
}

}  // namespace Tandrel
