#pragma once

#include "engine/core/Event.h"
#include "foundation/variables/GenericCustomVariable.h"

namespace Zelmor {

/// Whether the user has one kind of sound switched on. It is kept in the Preferences under the asset's name,
/// and is on until it is first set.
class AudioSwitch : public BoolCustomVariable {
 public:
  Event<bool> onValueChanged;  ///< Raised at every write, also of the same value.

  bool isReadonly() const override { return false; }
  bool GetValue() override;
  void SetValue(const bool& value) override;
};

inline const AssetOf<AudioSwitch> BGMSwitch("settingsBGM");  ///< Music.
inline const AssetOf<AudioSwitch> SFXSwitch("settingsSFX");  ///< Effects.
inline const AssetOf<AudioSwitch> VOXSwitch("settingsVOX");  ///< Voices.

}  // namespace Zelmor
