#include "minigame/models/rounds/GameElement.h"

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

GameElementRef MakeGameElement(GameElement element) {
  return std::make_shared<GameElement>(std::move(element));
}

}  // namespace Tandrel
