#pragma once

#include "literacy/words/GameWord.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::ReadingAssessor {

/// The app's own recording with that key; nothing when there is none.
Ref<AudioClip> ClipOf(const std::string& audioKey);

/// A word that is written and spoken.
GameElementRef SpokenWord(const TandrelDatabase::GameWord& word);
/// The same with its picture.
GameElementRef PicturedWord(const TandrelDatabase::GameWord& word);
/// A letter that is spoken by its name, not by its sound.
GameElementRef NamedLetter(LetterKey letter);

}  // namespace Tandrel::ReadingAssessor
