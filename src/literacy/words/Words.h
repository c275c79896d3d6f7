#pragma once

#include "engine/core/Ref.h"
#include "engine/drawing/Picture.h"
#include "literacy/words/GameWordsDirectory.h"

namespace Zelmor {
class VOXAudioEvent;
}

namespace TandrelDatabase {

/// The app's own words, read once in a run: `PictureOf(Words()["cat"])`.
const GameWordsDirectory& Words();
/// The words at that address of the app's content, likewise; nothing when there are none.
const GameWordsDirectory* WordsAt(const std::string& address);

/// Nothing for a word that can't be shown; a colour is a blot of its paint.
PictureRef PictureOf(const GameWord& word);
/// The voice that says the word; everybody gets the same one.
Ref<VOXAudioEvent> VoiceOf(const GameWord& word);

}  // namespace TandrelDatabase
