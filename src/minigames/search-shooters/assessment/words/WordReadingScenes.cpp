#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/core/Scene.h"
#include "literacy/words/Words.h"
#include "minigames/search-shooters/assessment/Section.h"
#include "minigames/search-shooters/assessment/words/GameWordReadingControllers.h"
#include "minigames/search-shooters/assessment/words/WordLadder.h"

namespace Tandrel::ReadingAssessor {

template <class Logic>
static Ref<WordLadder> AddWordGame(Minigame& game, const GameWordsDirectory& words, const std::string& help) {
  game.info->promptMode = MinigamePromptMode::Visual;
  game.Explain(help);
  game.GetBelow<MinigameHUDUI>()->enabled(false);
  game.Add<GameWordReadingHUDController>();
  game.Add<EnvelopeUI>();
  game.Add<GameWordReadingUI>();
  game.Add<GameWordReadingAudio>();
  game.Add<Logic>();
  game.Add<GameWordReadingController>();
  return game.Add<WordLadder>(words, Logic::answersInAll);
}

SCENE(WordReading) {
  const auto game = AddPostOfficeGame(scene, "Read the Post");
  MakeSection(*game);
  game->Add<GameWordsGridUI>();
  AddWordGame<WordReadingLogic>(*game, Words(), "post-words.help.1")->hasPictureRounds = true;
  game->AddTutorial<WordReadingOnboardingController>();
}

SCENE(NonsenseWordReading) {
  const GameWordsDirectory* names =
      WordsAt(Localize("nonsense-gamewords", LocalizationType::NonLocalizedFallbackPrimaryLanguage));
  if (!names) throw FileError("The app's nonsense words are missing");
  const auto game = AddPostOfficeGame(scene, "Funny Names", "islander");
  MakeSection(*game);
  AddWordGame<NonsenseWordReadingLogic>(*game, *names, "post-names.help.1");
  game->AddTutorial<NonsenseWordReadingOnboardingController>();
}

SCENE(EyeTracking) {
  AddWordGame<EyeTrackingLogic>(*AddPostOfficeGame(scene, "Small Print"), Words(), "post-words.help.1");
}

}  // namespace Tandrel::ReadingAssessor
