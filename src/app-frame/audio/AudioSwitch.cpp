#include "app-frame/audio/AudioSwitch.h"

#include "engine/device/Preferences.h"

namespace Zelmor {

bool AudioSwitch::GetValue() { return !Preferences::Has(name()) || Preferences::Get(name()).integer() != 0; }

void AudioSwitch::SetValue(const bool& value) {
  Preferences::Set(name(), int(value));
  onValueChanged(value);
}

}  // namespace Zelmor
