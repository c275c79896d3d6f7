#pragma once

#include <set>

#include "literacy/curriculum/LessonStamp.h"
#include "literacy/words/GameWordsQuery.h"

namespace TandrelDatabase {

class Curriculum;
struct GameWord;
namespace Narrative {
struct Selection;
}

/// Whether a story step that shows the text teaches a spelling, such as "sh" or "a-e", rather than one word.
bool IsSpelling(const GPCText& shown);

/// What the story steps of a curriculum have shown a learner so far.
struct Taught {
  LetterKeyFlags letters;
  PhonemeKeyFlags sounds;
  std::set<GPC> spellings;
  /// Words that were taught whole, in lower case. Teaching "was" makes that word readable, but not its odd
  /// "a" in other words.
  std::set<std::string> words;
  int levelNumber = 0;  ///< The number of the last scripted level that the learner has begun.

  static Taught Before(const Curriculum& curriculum, LessonStamp step);

  /// Adds what one story step shows. A letter is learned with its commonest phoneme.
  void Learn(const Narrative::Selection& shown);

  /// Once any doubled letter has been taught, all count as readable whose single letter is known, as in egg
  /// and rabbit.
  bool CanRead(const GPC& piece) const;
  bool CanSoundOut(const GPCText& text) const;
  /// A word whose `difficultyLevel` is above `levelNumber` is never readable, even if all its GPCs are known.
  bool CanRead(const GameWord& word) const;

 private:
  void Learn(const GPC& piece);

  bool _knowsDoubledLetters = false;
};

}  // namespace TandrelDatabase
