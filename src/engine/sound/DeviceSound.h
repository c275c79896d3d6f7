#pragma once

namespace Engine {

/// Why the device itself may keep the app silent: RunState<DeviceSound>(). The platform's side keeps it up to
/// date; a desktop tells nothing.
struct DeviceSound {
  bool isMuted = false;         ///< The device's volume is at zero.
  bool isMuteSwitchOn = false;  ///< The switch on the side of some phones.
};

}  // namespace Engine
