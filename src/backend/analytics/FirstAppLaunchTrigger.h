#pragma once

#include "engine/core/Component.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// Raises its event when the app runs for the first time on this device.
class FirstAppLaunchTrigger : public Component {
 public:
  bool shouldTriggerOnStart = true;
  BoolReference isFirstAppLaunch;

  Event<> onFirstAppLaunch;

  void Trigger() {
    if (isFirstAppLaunch) onFirstAppLaunch();
  }

 private:
  void OnFirstFrame() override {
    if (shouldTriggerOnStart) Trigger();
  }
};

}  // namespace Zelmor
