#pragma once

#include "literacy/lumaglyph/DelayedLumaglyph.h"
#include "minigame/framework/MinigameModule.h"
#include "progress/MinigameVariables.h"

namespace Tandrel {

/// Holds back the cues of the Lumaglyph on its object, in lessons that ask for it. They fade in by game time,
/// so a pause holds them too.
class MinigameDelayedLumaglyphController : public MinigameModule {
 public:
  const Ref<DelayedLumaglyph> delayedLumaglyph = GetOrAttach<DelayedLumaglyph>();

 private:
  void OnEnableModule() override {
    Listen(MinigameVariables::shouldUseDelayedLumaglyph->onValueChanged,
           &MinigameDelayedLumaglyphController::Follow);
    Follow();
  }
  void Follow() { delayedLumaglyph->enabled(MinigameVariables::shouldUseDelayedLumaglyph->value()); }
};

}  // namespace Tandrel
