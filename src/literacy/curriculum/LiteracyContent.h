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

/// The words to play with: some main letters and sounds, perhaps filled up with others. Nothing set means
/// all.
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

/// What a minigame plays with, or nothing when its lesson doesn't say.
struct LiteracyContent
    : std::variant<std::monostate, GameWordsContent, LumaglyphCharactersContent, LettersContent> {
  using variant::variant;

  /// All words, sounds or letters.
  static LiteracyContent CreateUnrestricted(LiteracyContentType type);

  LiteracyContentType type() const { return LiteracyContentType(index()); }
  void Describe(ContentRecord& record);
};

}  // namespace TandrelDatabase
