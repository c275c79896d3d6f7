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
  /// Shown whole, in small letters. "Was" can be read from then on, but its "a" in no other word.
  std::set<std::string> words;
  int levelNumber = 0;  ///< Of the last level with written lessons that has begun.

  static Taught Before(const Curriculum& curriculum, LessonStamp step);

  /// A letter comes with its plainest sound.
  void Learn(const Narrative::Selection& shown);

  /// Once one pair of twins has been shown, all twins sound like their single letter, as in egg and rabbit.
  bool CanRead(const GPC& piece) const;
  bool CanSoundOut(const GPCText& text) const;
  /// No word of a later level can be read, whatever its pieces.
  bool CanRead(const GameWord& word) const;

 private:
  void Learn(const GPC& piece);

  bool _knowsTwins = false;
};

}  // namespace TandrelDatabase
