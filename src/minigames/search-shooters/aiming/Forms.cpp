#include "minigames/search-shooters/aiming/Forms.h"

#include "minigame/Minigame.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/words/DecoyPopulatorStrategy.h"
#include "minigame/ui/screens/MinigameVisualPromptUI.h"

namespace Tandrel::Aiming {

Rounds::Size RoundSize() { return {.decoys = ByAdaptiveness(2, 4)}; }

void PlayWithWords(Minigame& game) {
  game.Add<MinigameLiteracyAdaptivenessDriver>();
  game.Add<MinigameLiteracyAnalyticsTrigger>();
  const auto words = Rounds::Words(game, RoundSize());
  words->query = {.minLetters = 3, .maxLetters = 5};
  words->decoyPopulator =
      std::make_shared<WordOrAudioDecoyPopulatorStrategy>(true);  // a hit one says its word
}

void PlayWithPictures(Minigame& game) {
  game.info->hasScoring = true;
  game.info->promptMode = MinigamePromptMode::Visual;
  game.GetBelow<MinigameVisualPromptUI>()->mode = MinigameVisualPromptUI::Mode::Image;
  Rounds::Pictures(game, RoundSize())->shouldGetGameWordsByDifficultyValue = false;
}

}  // namespace Tandrel::Aiming
