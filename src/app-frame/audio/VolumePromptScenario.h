#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Finds the right help for somebody who hears nothing. The scene binds a window to each.
class VolumePromptScenario : public Component {
 public:
  Event<> onNoVolume, onMuteSwitch;

  void NoSoundScenario();
};

}  // namespace Tandrel
