#pragma once

#include <variant>

#include "literacy/ContentNode.h"
#include "literacy/curriculum/MinigameSelection.h"
#include "literacy/phonics/LetterKey.h"
#include "literacy/phonics/PhonemeKey.h"

namespace TandrelDatabase {

/// The words to play with: some main letters and sounds, perhaps filled up with others. Nothing set means
/// all.
struct GameWordsContent {
  std::vector<LetterKey> mainLetterSet;
  std::vector<PhonemeKey> mainPhonemeKeySet;
  std::vector<LetterKey> fillerLetterSet;
  std::vector<PhonemeKey> fillerPhonemeKeySet;
  int minLetterCount = 0, maxLetterCount = 0;
};

struct LumaglyphCharactersContent {
  std::vector<PhonemeKey> set;
};

struct LettersContent {
  std::vector<LetterKey> set;
};

/// What a minigame plays with, or nothing when its lesson doesn't say.
using LiteracyContent =
    std::variant<std::monostate, GameWordsContent, LumaglyphCharactersContent, LettersContent>;

LiteracyContent ReadLiteracyContent(const ContentNode& json);
/// All words, sounds or letters.
LiteracyContent UnrestrictedLiteracyContent(LiteracyContentType type);

}  // namespace TandrelDatabase
