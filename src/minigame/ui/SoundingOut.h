#pragma once

#include "literacy/phonics/GPCText.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel {

/// The recording of a sound alone. A letter without a sound, as in "kite", is called the quiet one.
Ref<AudioClip> SoundOf(PhonemeKey sound);

/// Says a word's sounds one by one and then the word, aside. `pointOut` gets the index of each piece as it is
/// said, and of all pieces with the word.
Routine SoundOutWord(Ref<MinigameAudio> audio, GameElementRef word, std::function<void(int)> pointOut);
/// How many seconds that takes.
float SecondsToSoundOut(const GameElement& word);

}  // namespace Tandrel
