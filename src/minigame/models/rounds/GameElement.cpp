#include "minigame/models/rounds/GameElement.h"

#include "literacy/phonics/LetterLoadableSet.h"
#include "literacy/phonics/PhonicsUtility.h"
#include "literacy/words/GameWord.h"

namespace Tandrel {

void GameElement::SetImage(PictureRef picture) {
  image = std::move(picture);
  imageColor = white;
}

void GameElement::SetGameWordData(const TandrelDatabase::GameWord& word) {
  asInPhrase = word.asInPhrase;
  difficultyLevel = word.difficultyLevel;
  difficultyValue = word.difficultyValue;
}

PhonemeSequence GameElement::sounds() const {
  if (letterKey != LetterKey::NONE) return {alphabet->pronunciations.at(letterKey).front()};
  PhonemeSequence sounds = PhonicsUtility::GetSounds(gPCText);
  std::ranges::replace(sounds, PhonemeKey::K, PhonemeKey::C);
  return sounds;
}

bool GameElement::SoundsLike(const GameElement& other) const {
  const PhonemeSequence own = sounds();
  return !own.empty() && own == other.sounds();
}

GameElementRef MakeGameElement(GameElement element) {
  return std::make_shared<GameElement>(std::move(element));
}

}  // namespace Tandrel
