#include "lessons/flow/Voyage.h"

#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/Curriculum.h"
#include "literacy/curriculum/Taught.h"
#include "literacy/phonics/LetterLoadableSet.h"

namespace Tandrel::Lessons {

GPC SpellingOf(const Narrative::Selection& selection) {
  if (const LetterKey key = selection.letterKey; key != LetterKey::NONE)
    return {{LetterKeyUtility::GetCharForLetterKey(key)}, alphabet->pronunciations.at(key).front()};
  const GPCText& text = selection.gPCText;
  if (!IsSpelling(text)) return {};
  return text.count() == 1 ? text[0] : GPC{text[0].grapheme + "-e", text[0].phoneme};
}

/// Adds the letters that the lesson's steps before `end` introduce. Only scripted lessons introduce any.
static void AddLetters(std::vector<std::string>& letters, const Curriculum& curriculum, LessonStamp at,
                       LessonStamp end) {
  if (curriculum.GetLevel(at.level).type() != Level::Type::Scripted) return;
  const Lesson lesson = curriculum.GetLesson(at.level, at.lesson);
  for (at.step = 0; at.step < lesson.stepCount() && at < end; ++at.step) {
    const auto* story = lesson.GetLessonStep(at.step).As<TandrelDatabase::NarrativeLessonStep>();
    const std::string letter = story ? SpellingOf(story->selection).grapheme : "";
    if (!letter.empty() && !Contains(letters, letter)) letters.push_back(letter);
  }
}

std::vector<std::string> LettersOfLesson(const Curriculum& curriculum, LessonStamp lesson) {
  std::vector<std::string> letters;
  AddLetters(letters, curriculum, lesson, lesson.IncrementLesson());
  return letters;
}

std::vector<std::string> LettersFoundBefore(const Curriculum& curriculum, LessonStamp step,
                                            size_t pennantCount) {
  std::vector<std::string> letters;
  for (int level = 0; level < curriculum.levelCount() && level <= step.level; ++level) {
    for (LessonStamp at{level}; at.lesson < curriculum.GetLevel(level).lessonCount() && at < step;
         ++at.lesson)
      AddLetters(letters, curriculum, at, step);
  }
  return {letters.end() - std::min(letters.size(), pennantCount), letters.end()};
}

}  // namespace Tandrel::Lessons
