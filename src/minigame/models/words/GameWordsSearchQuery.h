#pragma once

#include "literacy/curriculum/LiteracyContent.h"
#include "literacy/words/GameWordsQuery.h"

namespace Tandrel {

/// Which words a game may use: those made of main and filler sounds and letters, with at least one that is
/// main. One in which nothing is set allows all.
struct GameWordsSearchQuery {
  int minLetters = 0, maxLetters = 0;
  std::vector<PhonemeKey> mainPhonemes;
  std::vector<LetterKey> mainLetters;
  std::vector<PhonemeKey> fillerPhonemes;
  std::vector<LetterKey> fillerLetters;

  bool isEmpty() const { return *this == GameWordsSearchQuery(); }
  /// The main ones, then the fillers; each once.
  std::vector<PhonemeKey> allPhonemes() const;
  std::vector<LetterKey> allLetters() const;

  CompositionalQuery GetCompositionalQuery() const;
  LengthLimitParameter GetLengthLimitParameter() const;
  /// Takes over what a lesson asks for. A lesson of sounds or letters names only the main ones: the rest
  /// stays as it is set, and allows anything where nothing is.
  void LoadContents(const LiteracyContent& content);
  std::string ToString() const;

  bool operator==(const GameWordsSearchQuery&) const = default;
};

/// What must come with a word.
struct SearchParameter {
  bool hasAudio = false, hasImage = false;

  ExternalQuery GetExternalQuery() const;
};

}  // namespace Tandrel
