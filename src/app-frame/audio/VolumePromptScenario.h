#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Zelmor {
class InfoModalWindowBuilder;
}

namespace Tandrel {

/// Tells somebody who hears nothing what to do about it, in a window for each cause.
class VolumePromptScenario : public Component {
 public:
  VolumePromptScenario();

  Ref<InfoModalWindowBuilder> noSoundNoVolumeScenarioModal, noSoundMuteSwitchScenarioModal;

  /// Shows the window that fits the device's state.
  void NoSoundScenario();
  void NoSoundNoVolumeScenario();
  void NoSoundMuteSwitchScenario();
};

}  // namespace Tandrel
