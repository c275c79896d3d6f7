#pragma once

#include "literacy/phonics/GPCText.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel {

/// The recording of a single sound. For a silent letter, as in "kite", it is a line that calls the letter
/// quiet.
Ref<AudioClip> SoundOf(PhonemeKey sound);

/// Says a word's sounds one by one and then the word, by `SayAside`. `pointOut` is called with the index of
/// each piece as it is said, and with every index when the word is said.
Routine SoundOutWord(Ref<MinigameAudio> audio, GameElementRef word, std::function<void(int)> pointOut);
/// How many seconds `SoundOutWord` takes for this word.
float SecondsToSoundOut(const GameElement& word);

}  // namespace Tandrel
