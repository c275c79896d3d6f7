#pragma once

#include <chrono>

#include "literacy/curriculum/LessonStep.h"

namespace Tandrel::Lessons {

/// How long a lesson lets the step's game run: the fewer its letters, sounds or words, the sooner it ends,
/// and even with many it ends before it grows dull.
std::chrono::seconds PracticeTime(const TandrelDatabase::MinigameLessonStep& step);

}  // namespace Tandrel::Lessons
