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

  /// Takes the tint away as well.
  void SetImage(PictureRef picture);
  void SetGameWordData(const TandrelDatabase::GameWord& word);
  /// How it sounds when it is said; a letter is said by its usual sound.
  PhonemeSequence sounds() const;
  /// Whether no ear tells the two apart, as c and k. No round offers such a choice.
  bool SoundsLike(const GameElement& other) const;
  std::string ToString() const { return gPCText.ToString(); }
};

/// Rounds and whatever shows an element share it; it goes with the last of them.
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
  std::vector<PhonemeKey> phonemeKeys;  ///< Those that a round about sounds offers.
  std::vector<Target> targets;
  Ref<AudioClip> completedAudio;
  KnownSpellings knownSpellings;  ///< For whoever adds decoys to it.
};

using MinigameElementSet = std::vector<RoundElements>;

}  // namespace Tandrel
