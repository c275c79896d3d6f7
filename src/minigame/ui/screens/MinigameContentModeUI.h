#pragma once

#include "minigame/models/rounds/MinigameVariableContentProvider.h"
#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// Offers random words or a word list of the player's own, and stores the choice in `MinigameContentMode`.
/// Whoever adds this screen shows and hides it.
class MinigameContentModeUI : public MinigameHushUI {
 public:
  Event<> onRandomWordsButtonClicked, onWordListButtonClicked;
  Event<> onButtonClicked;  ///< Raised after either of the events above.

 private:
  void Build(Hush& hush) override;
  Ref<Button> Offer(Hush& hush, int modeIndex, std::string name, const std::string& picture, Color sky);

  Needs<MinigameContentMode> _contentMode{*this};
};

}  // namespace Tandrel
