#pragma once

#include "engine/core/Event.h"
#include "foundation/variables/GenericCustomVariable.h"

namespace Zelmor {

/// Whether one kind of sound is on: the player's choice, kept on the device. A toggle of the settings screen
/// binds to it.
class AudioSwitch : public BoolCustomVariable {
 public:
  Event<bool> onValueChanged;  ///< Comes with every choice, also with the same one again.

  bool isReadonly() const override { return false; }
  bool GetValue() override;
  void SetValue(const bool& value) override;
};

inline const AssetOf<AudioSwitch> BGMSwitch("settingsBGM");  ///< Music.
inline const AssetOf<AudioSwitch> SFXSwitch("settingsSFX");  ///< Effects.
inline const AssetOf<AudioSwitch> VOXSwitch("settingsVOX");  ///< Voices.

}  // namespace Zelmor
