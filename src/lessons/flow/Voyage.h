#pragma once

#include <string>
#include <vector>

#include "literacy/curriculum/LessonStamp.h"

namespace TandrelDatabase {
class Curriculum;
}

namespace Tandrel::Lessons {

/// The letters that a lesson introduces, as small ones; its step is passed over.
std::vector<std::string> LettersOfLesson(const Curriculum& curriculum, LessonStamp lesson);
/// Those introduced before this step, the latest last, and no more than the ship's lines hold.
std::vector<std::string> LettersFoundBefore(const Curriculum& curriculum, LessonStamp step);

}  // namespace Tandrel::Lessons
