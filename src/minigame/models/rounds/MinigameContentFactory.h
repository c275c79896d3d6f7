#pragma once

#include "minigame/models/rounds/GameElement.h"

/// Makes the `GameElement` for a letter, a sound or a text.
namespace Tandrel::MinigameContentFactory {

/// What a sound's Lumaglyph character says: its name for `Short`, otherwise its rhyme.
enum class AudioType { Rhyme, Short, Sound };

/// A lower-case letter with its recording.
GameElementRef CreateGameElement(LetterKey letter);
/// A sound with the picture and the voice of its Lumaglyph character.
GameElementRef CreateGameElement(PhonemeKey sound, AudioType audioType = AudioType::Short);
/// A text without picture or recording.
GameElementRef CreateGameElement(GPCText text);

}  // namespace Tandrel::MinigameContentFactory
