#pragma once

#include <string>
#include <vector>

#include "literacy/curriculum/LessonStamp.h"
#include "literacy/phonics/GraphemePhonemeCorrespondence.h"

namespace TandrelDatabase {
class Curriculum;
namespace Narrative {
struct Selection;
}
}  // namespace TandrelDatabase

namespace Tandrel::Lessons {

/// The letters that a story introduces, with their sound: "s", "sh" or "a-e". It has none when the story
/// shows a word or something else.
GPC SpellingOf(const Narrative::Selection& selection);

/// The letters that a lesson introduces, in lower case. The stamp's step is ignored.
std::vector<std::string> LettersOfLesson(const Curriculum& curriculum, LessonStamp lesson);
/// The letters introduced before this step, the latest last, and no more than there are pennants.
std::vector<std::string> LettersFoundBefore(const Curriculum& curriculum, LessonStamp step,
                                            size_t pennantCount = 10);

}  // namespace Tandrel::Lessons
