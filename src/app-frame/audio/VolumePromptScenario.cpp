#include "app-frame/audio/VolumePromptScenario.h"

#include "engine/core/App.h"
#include "engine/sound/DeviceSound.h"

namespace Tandrel {

void VolumePromptScenario::NoSoundScenario() {
  const DeviceSound& device = RunState<DeviceSound>();
  const bool isSwitchToBlame = device.isMuteSwitchOn && !device.isMuted;
  (isSwitchToBlame ? onMuteSwitch : onNoVolume)();
}

}  // namespace Tandrel
