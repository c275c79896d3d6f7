#pragma once

#include "literacy/curriculum/LiteracyContent.h"
#include "literacy/words/GameWordsQuery.h"

namespace Tandrel {

/// Which words a game may use: those made only of the main and filler sounds and letters, with at least one
/// main sound and one main letter where any are named. An empty query allows all words.
struct GameWordsSearchQuery {
  int minLetters = 0, maxLetters = 0;
  std::vector<PhonemeKey> mainPhonemes;
  std::vector<LetterKey> mainLetters;
  std::vector<PhonemeKey> fillerPhonemes;
  std::vector<LetterKey> fillerLetters;

  bool isEmpty() const { return *this == GameWordsSearchQuery(); }
  /// The main keys, then the fillers, each once.
  std::vector<PhonemeKey> allPhonemes() const;
  std::vector<LetterKey> allLetters() const;

  CompositionalQuery GetCompositionalQuery() const;
  LengthLimitParameter GetLengthLimitParameter() const;
  /// Takes over what a lesson asks for. A lesson of sounds or letters sets only the main keys; the other
  /// fields stay as they are, or allow any word if the query was empty.
  void LoadContents(const LiteracyContent& content);
  std::string ToString() const;

  bool operator==(const GameWordsSearchQuery&) const = default;
};

/// The media that a word must have.
struct SearchParameter {
  bool hasAudio = false, hasImage = false;

  ExternalQuery GetExternalQuery() const;
};

}  // namespace Tandrel
