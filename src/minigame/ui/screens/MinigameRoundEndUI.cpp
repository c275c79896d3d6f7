#include "minigame/ui/screens/MinigameRoundEndUI.h"

#include "app-frame/scenery/PlayButton.h"

namespace Tandrel {

MinigameRoundEndUI::MinigameRoundEndUI() : nextButton(At(BottomRight).Add<PlayButton>()) {}

void MinigameRoundEndUI::OnEnableModule() {
  ShowDuring(_flow->roundEnd);
  Listen(_flow->onInterrupted, [this](bool isInterrupted) { nextButton->interactable(!isInterrupted); });
  Listen(nextButton->onClicked, [this] { _flow->roundEnd->Next(); });
}

}  // namespace Tandrel
