#pragma once

#include "engine/drawing/Picture.h"
#include "engine/sound/AudioClip.h"
#include "literacy/words/KnownSpellings.h"

namespace TandrelDatabase {
struct GameWord;
}

namespace Tandrel {

/// One thing to play with: a letter, a sound or a word, with what can be seen and heard of it.
struct GameElement {
  std::string name;  ///< Only for things that are no letter, sound or word.
  PhonemeKey phonemeKey = PhonemeKey::NONE;
  LetterKey letterKey = LetterKey::NONE;
  GPCText gPCText;  ///< Empty when there is nothing to read.
  Ref<AudioClip> audio;
  PictureRef image;
  Color imageColor = white;
  std::string asInPhrase;
  int difficultyLevel = 0;
  float difficultyValue = 0;

  /// Also resets `imageColor` to white.
  void SetImage(PictureRef picture);
  void SetGameWordData(const TandrelDatabase::GameWord& word);
  /// The element's phonemes; a letter counts as its usual sound.
  PhonemeSequence sounds() const;
  /// Whether the two sound the same, as c and k do. No round offers both as choices.
  bool SoundsLike(const GameElement& other) const;
  std::string ToString() const { return gPCText.ToString(); }
};

/// An element is shared by its round and by whatever shows it.
using GameElementRef = std::shared_ptr<GameElement>;
using GameElementSet = std::vector<GameElementRef>;

/// `MakeGameElement({.gPCText = GPCText::Parse("c-c/a-a1/t-t")})`
GameElementRef MakeGameElement(GameElement element = {});

/// What the learner must find, and the wrong answers that stand beside it.
struct Target {
  GameElementRef target;
  GameElementSet decoys;
};

/// What one round is about. The first of its targets is the one that is prompted.
struct RoundElements {
  std::vector<PhonemeKey> phonemeKeys;  ///< The choices of a round about sounds.
  std::vector<Target> targets;
  Ref<AudioClip> completedAudio;
  KnownSpellings knownSpellings;  ///< The spellings that decoys added to this round must keep to.
};

using MinigameElementSet = std::vector<RoundElements>;

}  // namespace Tandrel
