#pragma once

#include "minigame/models/rounds/NarrativeMinigameContentProvider.h"
#include "minigame/models/rounds/TargettingMinigameContentProvider.h"
#include "minigame/models/words/GameWordsPopulator.h"

/// Each function here gives a game its rounds: of the content that the lesson's step asks for, and outside a
/// lesson of all content. Each returns the provider or populator that it has added, for further settings.
///
///   Rounds::Pictures(*game, {.decoys = 3});
namespace Tandrel::Rounds {

struct Size {
  IntReference targets = 1;
  IntReference decoys = 0;
};

/// Letters, written and spoken.
Ref<LettersTargettingMinigame> Letters(Builder& game, Size size = {});
/// Sounds, each shown and spoken by its Lumaglyph character.
Ref<LumaglyphCharactersTargettingMinigame> Sounds(Builder& game, Size size = {});
/// Elements that the game brings itself, such as fish.
Ref<NonLiteracyTargettingMinigame> Things(Builder& game, GameElementSet things, Size size = {});

/// Words, written and spoken; their decoys are only written.
Ref<GameWordsPopulator> Words(Builder& game, Size size = {});
/// Asks before the title whether to play with random words, as `Words` makes them, or with a list that an
/// adult then types. A round has one word and no decoys, which suits a spelling game.
void WordsOrOwnList(Builder& game);
/// Words, written, spoken and shown; their decoys are only pictures.
Ref<GameWordsPopulator> Pictures(Builder& game, Size size = {});
/// Some rounds as `Words` makes them, and some as `Pictures` does.
Ref<HybridGameWordsPopulator> WordsOrPictures(Builder& game, Size size = {});
/// Words, written, spoken and shown, that begin with one of the round's few sounds.
Ref<FirstPhonemeGameWordsPopulator> FirstSounds(Builder& game, IntReference targets = 1,
                                                IntReference sounds = 1);

/// The rounds that the lesson's narrated step lists; outside a lesson, those of this game's first step in the
/// app's curriculum.
Ref<NarrativeMinigameContentProvider> Narrated(Builder& game);

}  // namespace Tandrel::Rounds
