#pragma once

#include "minigame/models/rounds/MinigameVariableContentProvider.h"
#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// Offers any words, or a list of the player's own. The game that adds it shows it, and says what follows.
class MinigameContentModeUI : public MinigameHushUI {
 public:
  Event<> onRandomWordsButtonClicked, onWordListButtonClicked;
  Event<> onButtonClicked;  ///< After either of them.

 private:
  void Build(Hush& hush) override;
  Ref<Button> Offer(Hush& hush, int modeIndex, std::string name, const std::string& picture, Color sky);

  Needs<MinigameContentMode> _contentMode{*this};
};

}  // namespace Tandrel
