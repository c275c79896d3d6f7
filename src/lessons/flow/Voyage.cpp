#include "lessons/flow/Voyage.h"

#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/Curriculum.h"

namespace Tandrel::Lessons {

constexpr size_t pennantCount = 10;

/// Adds those of the lesson's steps before `end`. Only lessons that are written out introduce any.
static void AddLetters(std::vector<std::string>& letters, const Curriculum& curriculum, LessonStamp at,
                       LessonStamp end) {
  if (curriculum.GetLevel(at.level).type() != Level::Type::Scripted) return;
  const Lesson lesson = curriculum.GetLesson(at.level, at.lesson);
  for (at.step = 0; at.step < lesson.stepCount() && at < end; ++at.step) {
    const auto* story = lesson.GetLessonStep(at.step).As<TandrelDatabase::NarrativeLessonStep>();
    if (!story || story->selection.letterKey == LetterKey::NONE) continue;
    const std::string letter(1, LetterKeyUtility::GetCharForLetterKey(story->selection.letterKey));
    if (!Contains(letters, letter)) letters.push_back(letter);
  }
}

std::vector<std::string> LettersOfLesson(const Curriculum& curriculum, LessonStamp lesson) {
  std::vector<std::string> letters;
  AddLetters(letters, curriculum, lesson, lesson.IncrementLesson());
  return letters;
}

std::vector<std::string> LettersFoundBefore(const Curriculum& curriculum, LessonStamp step) {
  std::vector<std::string> letters;
  for (int level = 0; level < curriculum.levelCount() && level <= step.level; ++level) {
    for (LessonStamp at{level}; at.lesson < curriculum.GetLevel(level).lessonCount() && at < step;
         ++at.lesson)
      AddLetters(letters, curriculum, at, step);
  }
  return {letters.end() - std::min(letters.size(), pennantCount), letters.end()};
}

}  // namespace Tandrel::Lessons
