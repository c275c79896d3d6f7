#include "minigames/search-shooters/aiming/Forms.h"

#include "minigame/Minigame.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/rounds/MinigameContentFactory.h"
#include "minigame/models/words/DecoyPopulatorStrategy.h"
#include "minigame/ui/screens/MinigameVisualPromptUI.h"
#include "progress/LessonPosition.h"

namespace Tandrel::Aiming {

static const AssetOf<IntMinMaxLerpVariable> decoyCount("Aiming decoys", [](IntMinMaxLerpVariable& count) {
  count.lerp = {2, 4, MinigameVariables::gamingAdaptiveness};
});

Rounds::Size RoundSize() { return {.decoys = decoyCount}; }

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
  Rounds::Pictures(game, RoundSize());
}

template <class Key>
static void PlayNarrated(Minigame& game, const std::vector<Key>& examples) {
  const auto rounds = Rounds::Narrated(game);
  if (TandrelBackend::LessonPosition::isLessonRunning->value()) return;
  for (const Key asked : examples) {
    Target round{MinigameContentFactory::CreateGameElement(asked)};
    for (const Key other : examples) {
      if (other != asked) round.decoys.push_back(MinigameContentFactory::CreateGameElement(other));
    }
    rounds->AddRound({.targets = {round}});
  }
}

void PlayWithNarratedLetters(Minigame& game) {
  PlayNarrated<LetterKey>(game, {LetterKey::S, LetterKey::A, LetterKey::T});
}

void PlayWithNarratedSounds(Minigame& game) {
  PlayNarrated<PhonemeKey>(game, {PhonemeKey::S, PhonemeKey::A1, PhonemeKey::T});
}

}  // namespace Tandrel::Aiming
