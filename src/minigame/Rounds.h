#pragma once

#include "minigame/models/rounds/NarrativeMinigameContentProvider.h"
#include "minigame/models/rounds/TargettingMinigameContentProvider.h"
#include "minigame/models/words/GameWordsPopulator.h"

/// Gives a game its rounds: of what its lesson's step asks for, and outside a lesson of all there is. Each
/// answers what makes them, for a game that wants to set more.
///
///   Rounds::Pictures(*game, {.decoys = 3});
namespace Tandrel::Rounds {

struct Size {
  IntReference targets = 1;
  IntReference decoys = 0;
};

/// Letters, written and spoken.
Ref<LettersTargettingMinigame> Letters(Builder& game, Size size = {});
/// The friends of sounds, shown and spoken.
Ref<LumaglyphCharactersTargettingMinigame> Sounds(Builder& game, Size size = {});
/// The game's own things.
Ref<NonLiteracyTargettingMinigame> Things(Builder& game, GameElementSet things, Size size = {});

/// Words, written and spoken; their decoys are only written.
Ref<GameWordsPopulator> Words(Builder& game, Size size = {});
/// Words, written, spoken and shown; their decoys are only pictures.
Ref<GameWordsPopulator> Pictures(Builder& game, Size size = {});
/// Now the one, now the other: a target that has a picture has pictures as decoys.
Ref<HybridGameWordsPopulator> WordsOrPictures(Builder& game, Size size = {});
/// Words, written, spoken and shown, that begin with one of the round's few sounds.
Ref<FirstPhonemeGameWordsPopulator> FirstSounds(Builder& game, IntReference targets = 1,
                                                IntReference sounds = 1);

/// What the lesson's step writes out; outside a lesson, what the first such step of the app's curriculum
/// does.
Ref<NarrativeMinigameContentProvider> Narrated(Builder& game);

}  // namespace Tandrel::Rounds
