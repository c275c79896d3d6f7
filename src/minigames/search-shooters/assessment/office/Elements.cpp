#include "minigames/search-shooters/assessment/office/Elements.h"
#include "app-frame/localisation/LocalizationSettings.h"
#include "literacy/words/Words.h"
#include "minigame/models/rounds/MinigameContentFactory.h"

namespace Tandrel::ReadingAssessor {

Ref<AudioClip> ClipOf(const std::string& audioKey) {
  return TryFindClip(Localize(audioKey, LocalizationType::NonLocalizedFallback));
}

GameElementRef SpokenWord(const TandrelDatabase::GameWord& word) {
  const GameElementRef element =
      MakeGameElement({.gPCText = word.pronunciation, .audio = ClipOf("wordaudios." + word.key + ".1")});
  element->SetGameWordData(word);
  return element;
}

GameElementRef PicturedWord(const TandrelDatabase::GameWord& word) {
  const GameElementRef element = SpokenWord(word);
  element->SetImage(PictureOf(word));
  return element;
}

GameElementRef NamedLetter(LetterKey letter) {
  const GameElementRef element = MinigameContentFactory::CreateGameElement(letter);
  element->audio =
      ClipOf(std::string("letter-names.") + LetterKeyUtility::GetCharForLetterKey(letter) + ".1");
  return element;
}

}  // namespace Tandrel::ReadingAssessor
