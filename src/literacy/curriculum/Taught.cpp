#include "literacy/curriculum/Taught.h"

#include <algorithm>

#include "literacy/curriculum/Curriculum.h"
#include "literacy/phonics/LetterLoadableSet.h"
#include "literacy/words/GameWord.h"

namespace TandrelDatabase {

static bool IsDoubledLetter(const GPC& piece) {
  return piece.grapheme.size() == 2 && piece.grapheme[0] == piece.grapheme[1];
}

bool IsSpelling(const GPCText& shown) {
  if (shown.count() == 1) return shown.text() == ToLower(shown.text());  // "I" is a word
  return shown.count() == 2 && shown[0].graphemeLength() == 1 && shown[1] == GPC{"e"};
}

Taught Taught::Before(const Curriculum& curriculum, LessonStamp step) {
  Taught taught;
  for (int index = 0; index < curriculum.levelCount() && index <= step.level; ++index) {
    const Level& level = curriculum.GetLevel(index);
    if (level.type() != Level::Type::Scripted) continue;
    taught.levelNumber = level.levelNumber();
    for (LessonStamp at{index}; at.lesson < level.lessonCount() && at < step; at = at.IncrementLesson()) {
      const Lesson lesson = curriculum.GetLesson(at.level, at.lesson);
      for (; at.step < lesson.stepCount() && at < step; ++at.step) {
        if (const auto* story = lesson.steps[at.step].As<NarrativeLessonStep>())
          taught.Learn(story->selection);
      }
    }
  }
  return taught;
}

void Taught::Learn(const Narrative::Selection& shown) {
  if (shown.letterKey != LetterKey::NONE) {
    letters.Add(shown.letterKey);
    // A q has a sound only with its u, and "qu" is a spelling of its own.
    if (shown.letterKey != LetterKey::Q)
      Learn(GPC{ToLower(ToText(shown.letterKey)), alphabet->pronunciations.at(shown.letterKey)[0]});
  }
  sounds.Add(shown.phonemeKey);
  if (IsSpelling(shown.gPCText)) {
    for (const GPC& piece : shown.gPCText) Learn(piece);
  } else if (!shown.gPCText.isEmpty()) {
    words.insert(ToLower(shown.gPCText.text()));
  }
}

void Taught::Learn(const GPC& piece) {
  spellings.insert(piece);
  sounds.Add(piece.phoneme);
  _knowsDoubledLetters |= IsDoubledLetter(piece);
}

bool Taught::CanRead(const GPC& piece) const {
  if (spellings.contains(piece)) return true;
  return _knowsDoubledLetters && IsDoubledLetter(piece) &&
         spellings.contains({piece.grapheme.substr(1), piece.phoneme});
}

bool Taught::CanSoundOut(const GPCText& text) const {
  return std::ranges::all_of(text, [this](const GPC& piece) { return CanRead(piece); });
}

bool Taught::CanRead(const GameWord& word) const {
  return word.difficultyLevel <= levelNumber && (CanSoundOut(word.pronunciation) || words.contains(word.key));
}

}  // namespace TandrelDatabase
