#pragma once

#include <variant>
#include <vector>

#include "literacy/curriculum/MinigameSelection.h"
#include "literacy/phonics/LetterKey.h"
#include "literacy/phonics/PhonemeKey.h"

namespace Zelmor {
class ContentRecord;
}

namespace TandrelDatabase {

/// Restricts a minigame's words by their letters, phonemes and length; see CompositionalQuery for main and
/// filler sets. With every field at its default, all words are allowed.
struct GameWordsContent {
  std::vector<LetterKey> mainLetterSet;
  std::vector<PhonemeKey> mainPhonemeKeySet;
  std::vector<LetterKey> fillerLetterSet;
  std::vector<PhonemeKey> fillerPhonemeKeySet;
  int minLetterCount = 0, maxLetterCount = 0;

  void Describe(ContentRecord& record);
};

struct LumaglyphCharactersContent {
  std::vector<PhonemeKey> set;

  void Describe(ContentRecord& record);
};

struct LettersContent {
  std::vector<LetterKey> set;

  void Describe(ContentRecord& record);
};

/// The words, characters or letters that a minigame step plays with; empty when the step names none.
struct LiteracyContent
    : std::variant<std::monostate, GameWordsContent, LumaglyphCharactersContent, LettersContent> {
  using variant::variant;

  /// Content of that type which allows all words, phonemes or letters.
  static LiteracyContent CreateUnrestricted(LiteracyContentType type);

  LiteracyContentType type() const { return LiteracyContentType(index()); }
  void Describe(ContentRecord& record);
};

}  // namespace TandrelDatabase
