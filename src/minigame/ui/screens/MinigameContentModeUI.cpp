#include "minigame/ui/screens/MinigameContentModeUI.h"

namespace Tandrel {

void MinigameContentModeUI::Build(Hush& hush) {
  const auto random =
      Offer(hush, MinigameContentMode::RandomWords, "Surprise words", "game-die", 0xA9E1F5_rgb);
  const auto list = Offer(hush, MinigameContentMode::WordList, "My own list", "memo", 0xFFD57A_rgb);
  OfferWayBack(hush);
  Speak(Ask("screens.contentmode.1", {{random, "screens.randomwords.1"}, {list, "screens.wordlist.1"}}));
}

Ref<Button> MinigameContentModeUI::Offer(Hush& hush, int modeIndex, std::string name,
                                         const std::string& picture, Color sky) {
  constexpr float size = 500;
  const auto porthole = hush.LetDown({660 * (modeIndex - .5f), 40}, {size, size}, 0, .12f * modeIndex)
                            ->At(Top)
                            .Add<Porthole>(std::move(name), picture, size, sky);
  porthole->onClicked += {this, [=, this] {
                            _contentMode->modeIndex(modeIndex);
                            if (modeIndex == MinigameContentMode::RandomWords) {
                              onRandomWordsButtonClicked();
                            } else {
                              onWordListButtonClicked();
                            }
                            onButtonClicked();
                          }};
  return porthole;
}

}  // namespace Tandrel
