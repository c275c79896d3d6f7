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
/// The directory at that address of the app's content, also read once in a run; null when there is none.
const GameWordsDirectory* WordsAt(const std::string& address);

/// Null for a word without a picture. A colour's picture is a blot of that colour.
PictureRef PictureOf(const GameWord& word);
/// The voice that says the word. All callers share the same event.
Ref<VOXAudioEvent> VoiceOf(const GameWord& word);

}  // namespace TandrelDatabase
