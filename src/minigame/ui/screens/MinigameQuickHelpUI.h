#pragma once

#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// The puffin offers to explain the game, and goes when that's done or declined.
class MinigameQuickHelpUI : public MinigameHushUI {
 public:
  MinigameQuickHelpUI() : MinigameHushUI(Help) {}

  Ref<VOXAudioEvent> instructionVOX;

  Event<> onInstructionsPlayed;

  /// Says the instructions. A tutorial can call this while the screen is hidden.
  void PlayInstructions() { Speak(Explain()); }

 private:
  void OnEnableModule() override { ShowDuring(flow->helpScreen); }
  void Build(Hush& hush) override;
  Routine Offer();
  Routine Explain();

  Ref<Puffin> _puffin;
  Ref<Button> _yes, _no;
};

}  // namespace Tandrel
