#pragma once

#include "minigame/framework/MinigameModule.h"
#include "progress/MinigameVariables.h"

namespace Tandrel {

/// The hand that the learner plays with, for games whose controls lie on one side.
class MinigameHandedness : public MinigameModule {
 public:
  bool isRightHanded() const { return MinigameVariables::isRightHanded->value(); }
  void isRightHanded(bool value) { MinigameVariables::isRightHanded->value(value); }
};

}  // namespace Tandrel
