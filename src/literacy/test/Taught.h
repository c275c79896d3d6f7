#pragma once

#include <gtest/gtest.h>

#include <set>

#include "engine/data/Text.h"
#include "literacy/curriculum/Curriculum.h"
#include "literacy/phonics/LetterLoadableSet.h"
#include "literacy/phonics/PhonicsUtility.h"
#include "literacy/words/Words.h"

namespace TandrelDatabase {

/// What a child has been shown so far.
struct Taught {
  LetterKeyFlags letters;
  PhonemeKeyFlags sounds;
  std::set<GPC> spellings;

  /// A letter comes with its plainest sound; a word may bring one new spelling of letters that are known.
  void Learn(const Narrative::Selection& shown) {
    if (shown.letterKey != LetterKey::NONE) {
      const std::string letter = ToLower(ToText(shown.letterKey));
      letters.Add(shown.letterKey);
      Learn(GPC{letter == "q" ? "qu" : letter, alphabet->pronunciations.at(shown.letterKey)[0]});
    }
    const auto isNew = [&](const GPC& piece) { return !CanRead(piece) && piece.phoneme != PhonemeKey::NONE; };
    EXPECT_LE(std::ranges::count_if(shown.gPCText, isNew), 1) << shown.gPCText.text();
    EXPECT_TRUE(LettersOf(shown.gPCText).IsWithin(letters)) << shown.gPCText.text();
    for (const GPC& piece : shown.gPCText) Learn(piece);
  }

  void Learn(const GPC& piece) {
    spellings.insert(piece);
    sounds.Add(piece.phoneme);
  }

  /// Twins, as in egg and rabbit, sound like one of them.
  bool CanRead(const GPC& piece) const {
    const std::string& letters = piece.grapheme;
    const bool areTwins = letters.size() == 2 && letters[0] == letters[1];
    return spellings.contains(piece) || (areTwins && spellings.contains({letters.substr(1), piece.phoneme}));
  }

  void ExpectKnown(LetterKeyFlags used) const { EXPECT_TRUE(used.IsWithin(letters)) << used.ToString(); }
  void ExpectKnown(PhonemeKeyFlags used) const { EXPECT_TRUE(used.IsWithin(sounds)) << used.ToString(); }
};

}  // namespace TandrelDatabase
