#pragma once

#include "engine/core/Component.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel {

/// Raises `trueEvent` or `falseEvent` by its condition, each time it is enabled or triggered.
class ConditionalEvents : public Component {
 public:
  BoolReference condition;
  Event<> trueEvent, falseEvent;

  void TriggerConditionalEvent() {
    if (condition.value()) {
      trueEvent();
    } else {
      falseEvent();
    }
  }

 private:
  void OnEnabled() override { TriggerConditionalEvent(); }
};

}  // namespace Tandrel
