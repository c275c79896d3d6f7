#include "app-frame/audio/VolumePromptScenario.h"

#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "engine/device/Device.h"
#include "engine/sound/DeviceSound.h"

namespace Tandrel {

static const AssetOf<InfoModalWindowBuilder> noVolume("NoVolume", [](InfoModalWindowBuilder& window) {
  window.infoType = InfoModalWindow::Warning;
  window.header = "It is very quiet";
  window.body = "Turn up the sound of your device to hear the letters.";
});
static const AssetOf<InfoModalWindowBuilder> muteSwitch("MuteSwitch", [](InfoModalWindowBuilder& window) {
  window.infoType = InfoModalWindow::Warning;
  window.header = "It is very quiet";
  window.body = "A switch on the side of your device keeps it silent. Flip it to hear the letters.";
});
static const AssetOf<InfoModalWindowBuilder> noVoices("NoVoices", [](InfoModalWindowBuilder& window) {
  window.infoType = InfoModalWindow::Warning;
  window.header = "The voices are off";
  window.body = "Switch \"Voices\" on to hear the letters.";
});

VolumePromptScenario::VolumePromptScenario()
    : noSoundNoVolumeScenarioModal(noVolume), noSoundMuteSwitchScenarioModal(muteSwitch) {}

void VolumePromptScenario::NoSoundScenario() {
  const DeviceSound& device = RunState<DeviceSound>();
  if (!VOXSwitch->value()) {
    noVoices->Show();
  } else if (device.isMuteSwitchOn && !device.isMuted && Device::platform() == Platform::IOS) {
    NoSoundMuteSwitchScenario();
  } else {
    NoSoundNoVolumeScenario();
  }
}

void VolumePromptScenario::NoSoundNoVolumeScenario() { noSoundNoVolumeScenarioModal->Show(); }
void VolumePromptScenario::NoSoundMuteSwitchScenario() { noSoundMuteSwitchScenarioModal->Show(); }

}  // namespace Tandrel
