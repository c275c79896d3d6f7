#pragma once

#include "minigame/models/rounds/GameElement.h"

/// Makes the element for a letter, a sound or a text.
namespace Tandrel::MinigameContentFactory {

/// What a sound's friend says: its name for Short, else its verse.
enum class AudioType { Rhyme, Short, Sound };

/// Written small, and spoken by its name.
GameElementRef CreateGameElement(LetterKey letter);
/// With the picture and the voice of its friend.
GameElementRef CreateGameElement(PhonemeKey sound, AudioType audioType = AudioType::Short);
/// Only written.
GameElementRef CreateGameElement(GPCText text);

}  // namespace Tandrel::MinigameContentFactory
