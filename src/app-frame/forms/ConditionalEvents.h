#pragma once

#include "engine/core/Component.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel {

/// Raises one of two events whenever it is enabled or asked to.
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
